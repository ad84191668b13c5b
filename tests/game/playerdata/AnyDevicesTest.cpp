#include <algorithm>
#include <random>

#include "game/experiments/StorePack.h"
#include "game/meta/gifts/ServerGifts.h"
#include "game/playerdata/Made.h"
#include "game/playerdata/OneSave.h"
#include "game/playerdata/PaidOrders.h"
#include "game/playerdata/record/InAppPurchasingData.h"
#include "game/playerdata/record/LevelEndProgressData.h"
#include "game/playerdata/record/RewardGrantData.h"
#include "tests/game/playerdata/StartTest.h"

// Ann plays on three devices with one account, in any order. They sleep and go on with what they knew, answers get lost, she
// signs out, and devices break. In the end she has all that she has paid for or was given, once.
class AnyDevicesTest : public StartTest, public testing::WithParamInterface<int> {
protected:
    std::mt19937 dice{static_cast<unsigned>(GetParam())};
    std::string device, story;
    List<std::string> owed;

    bool OneIn(int chances) { return dice() % chances == 0; }
    std::string Folder() const { return folder + "/" + device; }

    // A game that lay in the background does what one does that starts without a network and then finds it.
    void TakeUp(const std::string& next, bool isFromSleep = false) {
        Kill();
        Workers::Finish();  // what still writes to the old device's disk
        device = next;
        isFromSleep = isFromSleep && std::filesystem::exists(Folder() + "/files");
        story += "\n" + device + (isFromSleep ? " goes on" : " starts");
        std::filesystem::create_directories(Folder());
        std::ofstream(Folder() + "/device") << R"({"Id":")" + device + R"("})";
        Device::Open(Folder());
        Open(!isFromSleep);
        Player().SignIn(ServerDataConfig::LoginType::Google, "Ann", "", "ann");
        EXPECT_EQ(LogIn(), "");
        Device::SetInternet(true);
        NetworkData::SetIsOnline(true);
        Save([] {});
    }
    void Save(const std::function<void()>& changes) {
        OneSave::Of(changes);
        FinishSaves();
    }
    void Buy() {
        const std::string order = owed.emplace_back(std::to_string(owed.size()));
        story += ", buys " + order;
        Save([&] {
            Constant().PendingPurchasePack.Add(MakeShared<StorePack>(StorePack{.id = order}));
            PaidOrders::Add(*Player().ServerData, {order, GameClock::UtcNow().ToUnixSeconds(), order});
        });
    }
    void GetGift() {
        const std::string coins = owed.emplace_back("coins=" + std::to_string(owed.size() + 1));
        story += ", is sent " + coins;
        server.GiveToAll(coins);
    }
    // As the home screen does. What she has had stands in a list that nothing else uses here.
    static List<std::string>& Had() { return Made(Constant().LevelEndProgressData)->ActiveEventIdsAtLevelEnd; }
    void HandOver() {
        List<Shared<StorePack>>& pending = Constant().PendingPurchasePack;
        while (!pending.empty())
            Save([&] {
                Had().Add(pending[0]->id);
                pending.RemoveAt(0);
            });
        while (const auto gift = ServerGifts::Next())
            Save([&] {
                Had().Add("coins=" + std::to_string(gift->Rewards[0].rewardQuantity));
                ServerGifts::MarkCollected(gift->Id);
            });
        Finish(::Start(ServerGifts::Acknowledge()));
    }
    void SignOut() {
        story += ", signs out";
        bool isSaved = false;
        Finish(::Start([](bool* isSaved) -> Task<> { *isSaved = co_await ServerDataConfig::SetProfile(); }(&isSaved)));
        EXPECT_TRUE(isSaved);
        LoseDevice();
    }
    void LoseDevice() {
        story += ", is empty";
        Kill();
        std::filesystem::remove_all(Folder());
    }
    void LoseAnAnswer() {
        server.Misbehave({.Path = "/users/v2/syncSave", .Connection = OneIn(2) ? Server::Cut::Before : Server::Cut::After});
    }
};

TEST_P(AnyDevicesTest, LoseNothingThatWasPaidForOrGivenAndGiveNothingTwice) {
    Problems::Expect("AcknowledgeReward");  // by a device that another has overtaken
    const std::string devices[] = {"phone", "tablet", "laptop"};
    for (int visit = 0; visit < 14; ++visit) {
        TakeUp(devices[dice() % std::size(devices)], OneIn(2));
        for (int steps = dice() % 4; steps > 0; --steps) {
            if (OneIn(4)) LoseAnAnswer();
            OneIn(2) ? Buy() : Save([] { ++Constant().CurrentLevelIndex; });
        }
        if (OneIn(4)) GetGift();
        if (!OneIn(3)) HandOver();
        if (OneIn(8)) {
            SignOut();
        } else if (OneIn(8)) {
            Save([] {});
            LoseDevice();
        }
    }
    for (const std::string& device : devices) TakeUp(device);  // what a lost answer has kept back is told now
    std::ranges::sort(owed);
    for (const std::string& device : devices) {
        TakeUp(device);
        HandOver();
        std::ranges::sort(Had());
        EXPECT_EQ(Had(), owed) << story;
    }
}
INSTANTIATE_TEST_SUITE_P(Play, AnyDevicesTest, testing::Range(0, 10));
