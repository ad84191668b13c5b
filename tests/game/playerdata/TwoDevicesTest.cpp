/*
 * Plays one account on two devices in turn and checks that progress, purchases and gifts come
 * together as they should. OwnDevice gives each device a folder of its own and moves it into the
 * game's data folder for the length of a visit. Ben does the playing: Begin signs in for the first
 * time, Arrive waits for a device that has been used before. At the end of a visit Play returns
 * the player's Wealth, and the tests compare it with what the next device shows.
 */
#include <fmt/format.h>
#include <gtest/gtest.h>

#include <filesystem>
#include <fstream>

#include "backend/Server.h"
#include "engine/Engine.h"
#include "engine/data/Files.h"
#include "engine/data/Preferences.h"
#include "engine/device/Device.h"
#include "game/experiments/StorePack.h"
#include "game/playerdata/ServerConfig.h"
#include "game/playerdata/ServerDataConfig.h"
#include "game/playerdata/record/ConstantUpdatedData.h"
#include "game/playerdata/record/ServerData.h"
#include "game/rewards/RewardKind.h"
#include "game/social/signin/GoogleLogin.h"
#include "tests/game/events/Visitor.h"
#include "tests/game/store/Shopping.h"

// Ben plays on his phone and on his tablet, always with the same account. Each device has its own data, and both have one server.

namespace fs = std::filesystem;

namespace {

constexpr auto Pack = "dozarodev_dynasty_pack";

// Play writes this to a file byte by byte and reads it back the same way, so it must hold plain
// values: no strings, pointers or containers.
struct Wealth {
    int level = 0, stars = 0, coins = 0, wild = 0, undo = 0, dice = 0;
    bool operator==(const Wealth&) const = default;
};
// GoogleTest finds this by its name and uses it to show both sides when a comparison fails.
void PrintTo(const Wealth& wealth, std::ostream* to) {
    *to << fmt::format("level {}, {} stars, {} coins, {} wild cards, {} undos, {} dice", wealth.level, wealth.stars, wealth.coins,
                       wealth.wild, wealth.undo, wealth.dice);
}
Wealth Own() {
    const auto balance = [](const char* reward) { return RewardKind::Of(reward).Balance(); };
    const ServerDataConfig::ConstantUpdatedData& player = *ServerDataConfig::Data()->ConstantData;
    return {player.CurrentLevelIndex, player.TotolStars, balance("coins"),
            balance("wild"),          balance("undo"),   balance("lucky_dice")};
}

bool IsChangingAccount() { return Preferences::GetInt("IsUserInSignInProcess") == 1; }

struct Ben : Visitor {
    void Begin(int level) const {
        Await(Words::BecomePlayer(level));
        ComeHome();
        Rest();
        GoogleLogin::OnSignIn();
        EXPECT_TRUE(game.Until([&] { return game.Sees("Ben Baker"); })) << game.Seen();
        game.Pass(0.4);
        game.Tap("Ben Baker");
        // The change of account must be seen to begin before Arrive waits for its end. Otherwise
        // the dashboard that is still open would pass for the arrival.
        EXPECT_TRUE(game.Until(IsChangingAccount)) << game.Seen();
        Arrive();
    }
    void Arrive() const {
        const auto isThere = [] {
            // A dashboard alone is not enough: the account change and the scene's update must be
            // over too, or the values read next could still be the old ones.
            return ProcessConfig::IsDashboardSceneActive() && !IsChangingAccount() && !ProcessConfig::Instance->IsSceneUpdating;
        };
        EXPECT_TRUE(game.Until(isThere, 60)) << game.Seen();
        Rest();
    }
    void Buy() const {
        Shopping::SetUpStore(game);
        Shopping::Ask(game, Pack);
        Shopping::PayAndCollect(game);
        game.Pass(3);
    }
};

class OwnDevice {
public:
    // Keeps the pointer and not a copy, so the name must outlive the device, as a literal does.
    explicit OwnDevice(const char* name) : name_(name) {}

    // From the start of the game until Ben puts it away; tells what he has then.
    Wealth Play(const std::function<void(const Ben&)>& visit) const {
        static const fs::path folder = DataFolder();
        const fs::path own = folder / name_, result = folder / "wealth";
        fs::create_directories(own);
        // The game has one data folder, so one device at a time can be in place and visits must
        // not be nested. The parts are moved back after the visit, which clears the way for the
        // other device.
        Move(own, folder);
        Game::Live([&](Game& game) {
            const auto isSaved = [] { return !ServerConfig::Instance->IsRequestActive; };
            visit({game});
            // Lets a running save end first, then pauses as when the game is put away. The wealth
            // is read after that, so it includes whatever the pause changes.
            game.Until(isSaved);
            Engine::Pause(true);
            const Wealth wealth = Own();
            std::ofstream(result).write(reinterpret_cast<const char*>(&wealth), sizeof wealth);
        });
        Move(folder, own);
        Wealth wealth;
        std::ifstream(result).read(reinterpret_cast<char*>(&wealth), sizeof wealth);
        return wealth;
    }

private:
    static void Move(const fs::path& from, const fs::path& to) {
        // A new device has none of these parts yet, so missing ones are passed over. fs::rename
        // fails on a target directory that is not empty, which is why the previous device's parts
        // must be out of the way.
        for (const char* part : {"files", "preferences", "device"})
            if (fs::exists(from / part)) fs::rename(from / part, to / part);
    }
    static fs::path DataFolder() {
        static const fs::path note = fs::temp_directory_path() / fmt::format("two-devices-{}", getpid());
        // A first life without a visit finds out where the game keeps its data and passes the path
        // on through a file. What that life left there is removed afterwards, so the first device
        // starts empty.
        Game::Live([](Game&) { std::ofstream(note) << fs::path(Files::Folder()).parent_path().string(); }, "");
        std::string folder;
        std::ifstream(note) >> folder;
        fs::remove(note);
        for (const char* part : {"files", "preferences", "device"}) fs::remove_all(fs::path(folder) / part);
        return folder;
    }

    const char* name_;
};

}

TEST(TwoDevices, TakeTurns) {
    const OwnDevice phone("phone"), tablet("tablet");
    Wealth last = phone.Play([](const Ben& ben) { ben.Begin(12); });
    // Carries the wealth from one visit to the next: what the last device had at its end must be
    // there on arrival, before anything is played.
    const auto goOn = [&last](const OwnDevice& device, const std::function<void(const Ben&)>& play) {
        last = device.Play([&](const Ben& ben) {
            ben.Arrive();
            EXPECT_EQ(Own(), last);
            play(ben);
        });
    };
    last = tablet.Play([&](const Ben& ben) {
        ben.Begin(3);
        // Signing in replaces the tablet's level 3 start with the account's record, so it shows
        // what the phone had.
        EXPECT_EQ(Own(), last);
        ben.Await(Words::Win(1));
    });
    goOn(phone, [](const Ben& ben) { ben.Buy(); });
    goOn(tablet, [](const Ben& ben) {
        ben.game.BeAway(25);
        ben.Rest();
    });
    goOn(phone, [](const Ben& ben) { ben.Await(Words::Win(1)); });
    // Nothing is played here; the visit is for the check on arrival, that the phone's win came
    // over.
    goOn(tablet, [](const Ben&) {});
}

// Whoever got further goes on, and has what was bought on the other.
TEST(TwoDevices, AtTheSameTimeLoseNothingThatWasBought) {
    const OwnDevice phone("phone"), tablet("tablet");
    phone.Play([](const Ben& ben) { ben.Begin(12); });
    tablet.Play([](const Ben& ben) { ben.Begin(3); });
    // Two wins are made without a connection, so the server doesn't know of them while the tablet
    // buys and wins once.
    const Wealth offline = phone.Play([](const Ben& ben) {
        Device::SetInternet(false);
        ben.Arrive();
        ben.Await(Words::Win(1));
        ben.Await(Words::Win(1));
    });
    tablet.Play([](const Ben& ben) {
        ben.Arrive();
        ben.Buy();
        ben.Await(Words::Win(1));
    });
    // The phone comes a second time to show that the merge has settled: the pack must not be added
    // twice.
    for (const OwnDevice& device : {phone, tablet, phone})
        device.Play([&](const Ben& ben) {
            ben.Arrive();
            ben.game.Pass(5);
            ben.Rest();
            // Starts from the phone, which won twice against the tablet's once. Level and stars
            // stay the phone's, and the tablet adds just the contents of its pack, not the coins
            // of its win.
            Wealth expected = offline;
            const Shared<StorePack> pack = StoreConfig::FindPack(Pack);
            for (const PackItem& item : pack->items) {
                if (item.name.starts_with("coin")) expected.coins += item.quantity;
                if (item.name == "wild") expected.wild += item.quantity;
                if (item.name == "undo") expected.undo += item.quantity;
                if (item.name == "lucky_dice") expected.dice += item.quantity;
            }
            EXPECT_EQ(Own(), expected);
        });
}

// The phone's last saves don't reach the server.
TEST(TwoDevices, AGiftCollectedOnOneIsInTheAccount) {
    const OwnDevice phone("phone"), tablet("tablet");
    phone.Play([](const Ben& ben) { ben.Begin(12); });
    const Wealth before = tablet.Play([](const Ben& ben) {
        ben.Begin(3);
        EXPECT_GT(ben.game.Backend().GiveToAll("wild=7"), 0);
    });
    const Wealth after = phone.Play([](const Ben& ben) {
        // Saves are refused with 503 while other calls still get through, so the gift can reach
        // the phone but the phone's own record can't be stored.
        ben.game.Backend().Misbehave({.Path = "/users/v2/syncSave", .Times = 99, .Status = 503});
        ben.Arrive();
    });
    EXPECT_EQ(after.wild, before.wild + 7);
    tablet.Play([&](const Ben& ben) {
        ben.Arrive();
        // An equal count of wild cards means two things: the gift is in the account without the
        // phone's saves, and the tablet doesn't receive the 7 once more.
        EXPECT_EQ(Own(), after);
    });
}
