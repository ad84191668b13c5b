#include <fmt/format.h>

#include <random>
#include <set>

#include "engine/data/Preferences.h"
#include "engine/time/Clock.h"
#include "game/attempt/GivingUp.h"
#include "game/attempt/PlayOnOffer.h"
#include "game/attempt/PlayingHandle.h"
#include "game/events/EventManager.h"
#include "game/events/movienight/MovieNightEventUserProgress.h"
#include "game/foundation/GameClock.h"
#include "game/meta/spin/SpinWheelTimeHandle.h"
#include "game/playerdata/FirebaseConfig.h"
#include "game/playerdata/FirebaseData.h"
#include "game/playerdata/record/EventUserProgressCollection.h"
#include "game/playerdata/record/LivesData.h"
#include "game/playerdata/record/PowersData.h"
#include "game/playerdata/remoteconfig/Economy.h"
#include "game/playerdata/remoteconfig/GoogleAD.h"
#include "game/playerdata/remoteconfig/SpinRewardData.h"
#include "game/rewards/RewardController.h"
#include "tests/game/TapAnywhere.h"
#include "tests/game/ads/WithAds.h"
#include "tests/game/board/Table.h"
#include "tests/game/specials/Blockers.h"

using namespace WithAds;

// Every place that offers an advert for a reward, every mishap of a network, and a player who can't wait: what was watched is
// paid once, and the game goes on.

namespace {

constexpr int Level = 55;

int Coins() { return Player().TotolCoins + Preferences::GetInt("levelRewardCoins"); }
int Lives() { return ServerDataConfig::GetLivesData()->Lives; }
int Undos() { return ServerDataConfig::UndoData()->Counts; }
int Films() { return EventManager::AllProgress().MovieNight->CurrentRewardOrder; }
int ThreeCards() { return Player().ExtraCardWatchAdsCounts; }

int CoinsBeforeLevel() { return FirebaseData::GetLevelCostData(Level).RewardAds; }
int One() { return 1; }
int Three() { return 3; }

void SetLives(int lives) {
    ServerDataConfig::GetLivesData()->Lives = lives;
    ServerDataConfig::GetLivesData()->LastTimeLivesDecreasedFromMaxTimeStamp = GameClock::Now();
}
void ServeWheel(Table*) {
    SpinWheelTimeHandle::Instance->OnResetFreeSpinTime();
    ServerDataConfig::SetSpinIndex(SpinIndex::FreeWithAds);
    RewardController::SaveSpinData({{"Undo", FirebaseData::SpecialPowers::Undo, 3, 100}});
}
void RunOutOfCards(Table*) { PlayOnOffer::Instance->ShowWantToContinuePopup(false, nullptr); }
void Lose(Table*) { GivingUp::Instance->OnExitButtonClick(false, true); }
void LoseLastLife(Table* table) {
    Lose(table);
    SetLives(0);
}

struct Place {
    const char *name, *button;
    bool isInLevel;
    void (*prepare)(Table*);
    std::vector<const char*> way;  // what is tapped before it
    int (*balance)();
    int (*pays)();
};
const Place places[] = {
    {"BeforeALevel", "RewardKeychain", false, [](Table*) {}, {"LevelBtn"}, Coins, CoinsBeforeLevel},
    {"WithoutLives", "WatchAdsButton", false, [](Table*) { SetLives(0); }, {"LevelBtn", "LevelStart/PlayBtn"}, Lives, One},
    {"AtTheWheel", "AdSpinBtn", false, ServeWheel, {"SpinBtn"}, Undos, Three},
    {"AtTheMovies", "Pack1/TakeBtn", false, [](Table*) {}, {"MovieNightIcon"}, Films, One},
    {"OutOfCards", "WatchAdButton", true, RunOutOfCards, {}, ThreeCards, One},
    {"AfterALoss", "WTEGameOverAdButton", true, Lose, {}, Coins, PlayingHandle::CoinsForAd},
    {"AfterTheLastLife", "WatchAdsButton", true, LoseLastLife, {"LevelFailPlayButton"}, Lives, One},
    {"AfterAWin", "Coins500", true, [](Table* table) { table->PlayToTheEnd(); }, {}, Coins, PlayingHandle::CoinsForAd},
};

void PrintTo(const Place& place, std::ostream* to) { *to << place.name; }

// Each case has its own luck, and the same each time.
std::mt19937 OfThisTest() {
    const std::string_view name = testing::UnitTest::GetInstance()->current_test_info()->name();
    std::seed_seq seed(name.begin(), name.end());
    return std::mt19937(seed);
}

class AdMishaps : public testing::TestWithParam<std::tuple<Place, AdMishap, int>> {
protected:
    const Place& place = std::get<0>(GetParam());
    const AdMishap mishap = std::get<1>(GetParam());
    Game game;
    std::optional<Table> table;
    std::mt19937 dice = OfThisTest();
    int balance = 0, shown = 0;
    size_t payments = 0;
    std::set<int> watched;
    std::string adSpace, story;

    void Play();

    void Tell(std::string_view what) { story += fmt::format("{:.1f} {}\n", Clock::RealNow(), what); }

    void Arrive() {
        Words::OnlyEvents(game.Backend(), "movie_night");
        if (place.isInLevel) {
            Begin(game, AdNetworkType::AppLovin, Level);
            table.emplace(game, SideBySide({2, 3}, {1, 1}), [] { Player().hasUserSeenPlayOnPopup = true; });
            FirebaseConfig::AD()->ADEnableLevelIndex = 1;
        } else {
            ComeHome(game, AdNetworkType::AppLovin, Level);
        }
        place.prepare(table ? &*table : nullptr);
        for (const char* button : place.way) Tap(button);
        ASSERT_TRUE(game.Until(AdManager::IsRewardedEnable));
    }

    void Tap(const char* button) {
        game.Pass(1);
        ASSERT_TRUE(game.Until([&] { return Words::TapIfReachable(button); }, 30)) << button << " among " << game.Seen();
    }

    // At least so long, and to the end of the ad that is on the screen then
    void Pass(double seconds) {
        for (double passed = 0; passed < seconds || Service().IsOnScreen(); passed += 0.1) {
            game.Pass(0.1);
            if (Words::TapIfReachable("CloseAdBtn")) Tell("closes the ad");
            const int now = place.balance();
            if (now - std::exchange(balance, now) == place.pays()) ++payments, Tell("gets the reward");
        }
    }

    void TapAround() {
        const int whim = dice() % 4;
        if (whim == 0)
            game.Back(), Tell("goes back");
        else if (whim == 1 && Words::TapIfReachable(place.button))
            Tell("taps it again");
        else if (const std::string tapped = TapAnywhere(dice); !tapped.empty())
            Tell("taps " + tapped);
    }
};
struct LongAdMishaps : AdMishaps {};

}

void AdMishaps::Play() {
    Problems::Expect("The ad could not be shown");
    Arrive();
    if (HasFatalFailure()) return;
    Service().Displayed.Add([this](AdKind, const Ads::Ad&) {
        if (shown++ == 0) adSpace = Service().LastAdSpace;
    });
    // There may be another offer on the way home.
    Service().Rewarded.Add([this] {
        if (Service().LastAdSpace == adSpace) watched.insert(shown), Tell("has watched it");
    });
    balance = place.balance();
    LocalAds::Mishap = mishap;
    Tap(place.button);
    for (int i = 0; i < 6; ++i) {
        Pass(0.1 * (dice() % 40));
        TapAround();
    }
    Pass(8);
    for (int i = 0; i < 15 && payments < watched.size(); ++i) Pass(1);  // the wheel turns
    LocalAds::Mishap = AdMishap::None;
    EXPECT_EQ(payments, watched.size()) << story;
    Await(game, Words::Home());
    EXPECT_EQ(Clock::Scale(), 1);
    game.Tap("LevelBtn");
    EXPECT_TRUE(Appears(game, "LevelStart")) << story << game.Seen();
}

TEST_P(AdMishaps, PayOnceWhatWasWatchedAndLetThePlayerGoOn) { Play(); }
TEST_P(LongAdMishaps, PayOnceWhatWasWatchedAndLetThePlayerGoOn) { Play(); }

constexpr AdMishap mishaps[] = {AdMishap::None,           AdMishap::DisplayFails,     AdMishap::DisplayLate,
                                AdMishap::ShowUnanswered, AdMishap::CloseUnreported,  AdMishap::EndUnreported,
                                AdMishap::RewardEarly,    AdMishap::RewardAfterClose, AdMishap::RewardMuchLater,
                                AdMishap::ReportsTwice};
auto Cases(int firstSeed, int count) {
    return testing::Combine(testing::ValuesIn(places), testing::ValuesIn(mishaps), testing::Range(firstSeed, firstSeed + count));
}
std::string NameOfCase(const testing::TestParamInfo<std::tuple<Place, AdMishap, int>>& info) {
    return fmt::format("{}_{}_{}", std::get<0>(info.param).name, NameOf(std::get<1>(info.param)), std::get<2>(info.param));
}
INSTANTIATE_TEST_SUITE_P(, AdMishaps, Cases(0, 1), NameOfCase);
INSTANTIATE_TEST_SUITE_P(, LongAdMishaps, Cases(1, 5), NameOfCase);
