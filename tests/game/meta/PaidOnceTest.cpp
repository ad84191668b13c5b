/*
 * Checks that bonuses, credits and gifts reach the balance once, and that a lost level costs one
 * life, however often the game is started on the same data. Most tests hand ExpectPaidOnce a
 * Prepare step that makes something due, a Take step that walks home and collects it, and the
 * amounts expected. The gift tests at the end string several Game::Live runs together themselves,
 * because what one run leaves in the record or on the server decides what the next one finds.
 */
#include "tests/game/meta/Meta.h"

#include <filesystem>

#include "backend/Server.h"
#include "engine/data/Files.h"
#include "engine/data/JsonDocument.h"
#include "engine/data/Preferences.h"
#include "engine/data/Problem.h"
#include "game/developer/Words.h"
#include "game/foundation/StaticData.h"
#include "game/meta/spin/SpinWheelConfig.h"
#include "game/playerdata/FirebaseData.h"
#include "game/playerdata/ServerConfig.h"
#include "game/playerdata/record/CurrentUpdatedData.h"
#include "game/playerdata/record/DailyBonus.h"
#include "game/playerdata/record/LivesData.h"
#include "game/playerdata/remoteconfig/DailyBonusData.h"
#include "game/rewards/RewardController.h"
#include "tests/game/rewards/PaidOnce.h"

using namespace Meta;

// From the start of the real game to its home screen, again and again on the same data.

namespace {

// The walk runs while the game is polled, so its handle has to live until the wait is over. A walk
// that takes longer than 120 seconds fails with what was on the screen.
void Rest(Game& game) {
    const Running walk = Start(Words::Home());
    EXPECT_TRUE(game.Until([&] { return !walk; }, 120)) << game.Seen();
}

void ComeHome(Game& game) {
    ProcessConfig::Instance->LoadScene("Dashboard", false);
    // Gives the load time to begin. Asked at once, IsSceneUpdating could still be false from
    // before and end the wait too early.
    game.Pass(0.5);
    EXPECT_TRUE(game.Until([] { return !ProcessConfig::Instance->IsSceneUpdating; }, 30));
}

void TakeAllAtHome(Game& game) {
    ComeHome(game);
    Rest(game);
}

// A start may lead into a level or to the dashboard, so either scene counts, once it has stopped
// updating.
void Arrive(Game& game) {
    ASSERT_TRUE(game.Until(
        [] {
            return (ProcessConfig::IsGameSceneActive() || ProcessConfig::IsDashboardSceneActive()) &&
                   !ProcessConfig::Instance->IsSceneUpdating;
        },
        30));
}

void MakeSecondDayDue(Game&) {
    Words::BringPlayerTo(7);
    // The stamp is a DateTime in binary form, written as text. One day back makes the second day's
    // bonus due.
    ServerDataConfig::Data()->DailyBonusData->LastLoginTime = std::to_string(GameClock::Now().AddDays(-1).ToBinary());
}

// A player on level 5, who finds the gift with the next start
void SendGift(Game& game) {
    Arrive(game);
    Words::BringPlayerTo(5);
    // The level is saved before the gift is given, so the next start finds a player on level 5.
    // This run doesn't collect the gift; it ends with the gift waiting on the server.
    ServerConfig::Instance->SaveLocalData();
    EXPECT_EQ(game.Backend().GiveToAll("wild=7"), 1);
}

}

TEST(PaidOnce, DailyBonus) { ExpectPaidOnce({.Prepare = MakeSecondDayDue, .Take = TakeAllAtHome, .Pays = {{"undo", 2}}}); }

TEST(LongPaidOnce, TheFirstCredits) {
    const auto prepare = [](Game&) {
        Words::BringPlayerTo(4);
        Preferences::SetInt("IsCreditTutorialCompleted", 0);
        ServerDataConfig::Data()->ConstantData->IsCreditActivated = true;
    };
    ExpectPaidOnce({.Prepare = prepare, .Take = TakeAllAtHome, .Pays = {{"coins", 500}}});
}

TEST(LongPaidOnce, TheCheckpoint) {
    const auto prepare = [](Game&) {
        Words::BringPlayerTo(10);
        ServerDataConfig::Data()->CurrentData->CheckPointClearIndex = 0;
    };
    ExpectPaidOnce({.Prepare = prepare, .Take = TakeAllAtHome, .Pays = {{"coins", 1000}}});
}

// Also when the game ends in the middle of it
TEST(LongPaidOnce, ALostLevelCostsOneLife) {
    // Reads the record anew at each call, since a new start loads a new one.
    const auto lives = [] { return ServerDataConfig::GetLivesData()->Lives; };
    const auto giveUp = [&](Game& game) {
        TakeAllAtHome(game);
        // Take can run again on data where the level is already lost. Then there are 4 lives, no
        // further level is played, and the check below would catch a second charge as 3. If the
        // game ended before the charge, there are still 5 and the level is entered again.
        if (lives() == 5) {
            const Running entering = Start(Words::Enter());
            EXPECT_TRUE(game.Until([&] { return !entering; }, 120)) << game.Seen();
            for (const char* button : {"PauseBtn", "pauseGiveUpBtn", "GaveUp"}) Tap(game, button);
            game.Pass(2);
            Rest(game);
        }
        EXPECT_EQ(lives(), 4);
    };
    // No Pays here, as the result is a loss; giveUp checks the lives itself.
    ExpectPaidOnce({.Prepare = [](Game&) { Words::BringPlayerTo(20); }, .Take = giveUp});
}

TEST(LongPaidOnce, SevenDays) {
    const auto start = [](Game& game) {
        // Patched before the game arrives, so that the start already fetches it. The assertion
        // below proves that the new version is in use.
        game.Backend().PatchPayload("daily_bonus", Json::Parse(R"({"Version": 1})"));
        Arrive(game);
        ASSERT_EQ(FirebaseData::GetDailyBonusData()->Version, 1);
    };
    ExpectPaidOnce({.Start = start, .Prepare = MakeSecondDayDue, .Take = TakeAllAtHome, .Pays = {{"undo", 2}}});
}

TEST(LongPaidOnce, FreeSpin) {
    const auto spin = [](Game& game) {
        TakeAllAtHome(game);
        // Once the free spin is used, the kind is no longer Free, so a repeated Take ends here
        // without a second spin.
        if (ServerDataConfig::SpinIndexElement() != SpinIndex::Free) return;
        // A single slot with a chance of 100 fixes the prize at 3 undos, whatever the draw.
        RewardController::SaveSpinData({{"Undo", FirebaseData::SpecialPowers::Undo, 3, 100}});
        Tap(game, "SpinBtn");
        Tap(game, "FreeSpinBtn");
        Rest(game);
    };
    ExpectPaidOnce({.Prepare = [](Game&) { Words::BringPlayerTo(9); }, .Take = spin, .Pays = {{"undo", 3}}});
}

TEST(LongPaidOnce, WelcomeBack) {
    const auto prepare = [](Game&) {
        Words::BringPlayerTo(5);
        Preferences::SetInt("claimLapserPending", 1);
    };
    ExpectPaidOnce({.Prepare = prepare, .Take = TakeAllAtHome, .Pays = {{"wild", 2}}});
}

TEST(LongPaidOnce, AGiftOfTheServer) {
    const auto prepare = [](Game& game) {
        SendGift(game);
        // Fetches the gift within the same run, so that it is already known to the game when Take
        // begins.
        const Running login = Start(ServerConfig::Instance->RequestDataAsync());
        EXPECT_TRUE(game.Until([&] { return !login; }));
    };
    ExpectPaidOnce({.Prepare = prepare, .Take = TakeAllAtHome, .Pays = {{"wild", 7}}});
}

TEST(PaidOnce, AGiftWhoseAcknowledgementFailedIsAcknowledgedLater) {
    Game::Live(SendGift);
    // One start of the game. The balance is read after arriving and before the walk home, so paid
    // is what that walk brought in.
    const auto visit = [](int leftToAcknowledge, int paid, bool isRefused) {
        Game::Live([=](Game& game) {
            if (isRefused) {
                Problems::Expect("AcknowledgeReward");
                // Set before Arrive, so that no acknowledgement slips through during the start.
                // The expected problem keeps the refusals from failing the test.
                game.Backend().Misbehave({.Path = "/users/v2/acknowledgeReward", .Times = 9, .Status = 503});
            }
            Arrive(game);
            const int before = Balance("wild");
            Rest(game);
            const auto isHeard = [=] { return ServerDataConfig::Player().UnacknowledgedGifts.Count() == leftToAcknowledge; };
            EXPECT_TRUE(game.Until(isHeard));
            EXPECT_EQ(Balance("wild") - before, paid);
        });
    };
    // The first visit pays 7 and keeps one gift on the list, as the server refused. The second
    // pays nothing but gets the acknowledgement through. The third shows that nothing comes back.
    visit(1, 7, true);
    visit(0, 0, false);
    visit(0, 0, false);
}

TEST(PaidOnce, AGiftThatAnOlderVersionOfTheGameHasPaidIsNotPaidAgain) {
    Game::Live(SendGift);
    Game::Live([](Game& game) {
        Problems::Expect("AcknowledgeReward");
        game.Backend().Misbehave({.Path = "/users/v2/acknowledgeReward", .Times = 9, .Status = 503});
        Arrive(game);
        Rest(game);
        ServerDataConfig::Player().CollectedGifts.clear();  // it knows only the other list
        // Saves a record in which the gift stands among the unacknowledged but not among the
        // collected, then gives the save a second to finish.
        ServerConfig::Instance->SaveGlobalData();
        game.Pass(1);
    });
    // The first visit has to take the unacknowledged list as proof of payment. The second shows
    // that emptying this list doesn't bring the gift back.
    for (int visit = 0; visit < 2; ++visit)
        Game::Live([](Game& game) {
            Arrive(game);
            const int before = Balance("wild");
            EXPECT_TRUE(game.Until([] { return ServerDataConfig::Player().UnacknowledgedGifts.empty(); }));
            TakeAllAtHome(game);
            EXPECT_EQ(Balance("wild"), before);
        });
}

// The server offers a gift that was acknowledged to no older version of the game any more.
TEST(PaidOnce, AGiftIsAcknowledgedOnlyOnceItIsOnTheDisk) {
    // The acknowledgement is recognised by the analytics report that goes with it, not by asking
    // the server.
    const auto isAcknowledged = [] {
        return std::ranges::any_of(Reports("dev_event", "SyncDecision"),
                                   [](const auto& report) { return report.Properties.analyticsClass == "acknowledgeReward"; });
    };
    Game::Live(SendGift);
    Game::Live([&](Game& game) {
        Arrive(game);
        const int before = Balance("wild");
        Problems::Expect("SaveToJSON");
        // The record is moved aside and something else put in its place, so the save fails. The
        // gift is then in the balance but not on the disk, and must not be acknowledged yet.
        const std::string place = Files::FullPath(StaticData::ServerData), aside = place + "-aside";
        std::filesystem::rename(place, aside);
        Files::Write(place, "in the way of the record");
        Rest(game);
        EXPECT_EQ(Balance("wild") - before, 7);
        EXPECT_FALSE(isAcknowledged());
        // The obstacle has to go before the record can return to its place. The next walk home can
        // save again: the balance stays at 7 more than before, and now the acknowledgement goes
        // out.
        Files::Delete(place);
        std::filesystem::rename(aside, place);
        TakeAllAtHome(game);
        EXPECT_EQ(Balance("wild") - before, 7);
        EXPECT_TRUE(isAcknowledged());
    });
}
