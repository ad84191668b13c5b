#include "backend/Server.h"
#include "engine/device/Device.h"
#include "engine/outside/NotificationPermission.h"
#include "engine/ui/Button.h"
#include "engine/ui/Image.h"
#include "engine/ui/ProgressBar.h"
#include "engine/ui/Text.h"
#include "game/developer/Words.h"
#include "game/device/NotificationConsole.h"
#include "game/device/PendingNotification.h"
#include "game/events/davi/AffectionMeterController.h"
#include "game/events/davi/AffectionNodeUI.h"
#include "game/events/davi/DaviDownloadManager.h"
#include "game/events/davi/DaviTimer.h"
#include "game/playerdata/remoteconfig/DaviDailyPuzzleLevels.h"
#include "game/playerdata/remoteconfig/StaticRemoteData.h"
#include "tests/game/events/davi/WithPuzzles.h"

// The daily puzzle at home: its streak, its popup and its downloads.

using namespace Davi;

namespace {

constexpr auto FirstPack = "/levels/puzzles/1-30.zip";

DaviDownloadManager::Pack& Pack(int index) { return *FirebaseConfig::Instance->FirebaseStaticData->DaviDailyPuzzles[index]; }
bool Has(int level) { return !DaviDownloadManager::ReadLevel(level).empty(); }

// The pack counts as being there, but its files are gone.
void WithoutFiles() {
    WithStreak(1);
    DaviDownloadManager::SaveLevelPackageVersion(Pack(0));
}

void ExpectFreeHome(Game& game) {
    EXPECT_TRUE(game.Until([] { return !ProcessConfig::IsBusy() && !DashboardAutoOpen::Instance->CheckAnyEventPending(); }, 3))
        << game.Seen();
}

}

// ---- The streak ----

TEST(PuzzleStreak, FallsToItsSafePointWhenADayIsMissed) {
    AtHome home(30, [] { WithStreak(0); });
    const struct {
        const char* points;
        int streak, limit, expected;
    } cases[] = {{"[0,5,10]", 12, 0, 10}, {"[0,5,10]", 10, -3, 10}, {"[10,0,5]", 4, 0, 0}, {"[5,10]", 3, 0, 3}, {"[0]", 4, 1, 4}};
    for (const auto& [points, streak, limit, expected] : cases) {
        SCOPED_TRACE(std::string(points) + std::to_string(streak));
        UsePayload("davi_daily_puzzle", std::string(R"({"IsEnabled": true, "ssp": )") + points + "}");
        Progress() = {.CurrentStreak = streak,
                      .FailedAttemptsOnDay = 2,
                      .LastLevelWonDate = Day(limit - 2),
                      .StreakChanceDateLimit = Day(limit)};
        home.Arrive(AtHome::Quiet);
        home.game.Pass(1.5);
        EXPECT_EQ(Progress().CurrentStreak, expected);
        EXPECT_EQ(Progress().StreakChanceDateLimit, Day(1));
        EXPECT_EQ(Progress().FailedAttemptsOnDay, limit > 0 ? 2 : 0);
        EXPECT_EQ(home.game.Sees("sadStateIconDog"), limit > 0);
    }
    EXPECT_EQ(LastTold("ui_viewed", "streak_loss").analyticsClass, "3");
}

TEST(PuzzleStreak, ANewDayBringsTheNextPuzzleAndTheOneAfterItBreaksTheStreak) {
    AtHome home(30, [] {
        WithStreak(5);
        Progress().LastLevelWonDate = Day(0), Progress().StreakChanceDateLimit = Day(2);
    });
    EXPECT_FALSE(home.game.Sees("DailyPuzzleEventIcon"));
    SetTimeOfDay(24 + 23.5);
    home.game.Pass(2.5);
    EXPECT_TRUE(home.game.Sees("Puzzle") && !home.game.Sees("PuzzleTimer/Words")) << "they take turns";
    home.game.Pass(3);
    EXPECT_TRUE(home.game.Find("PuzzleTimer/Words")->Get<Text>()->Content().starts_with("29:5")) << home.game.Seen();
    EXPECT_EQ(Progress().CurrentStreak, 5);
    SetTimeOfDay(24);
    home.game.Pass(4.5);
    EXPECT_EQ(home.game.Find("currentPuzzleStreakText")->Get<Text>()->Content(), "3");
    EXPECT_EQ(LastTold("ui_viewed", "streak_loss").phylum, "3");
}

TEST(PuzzleStreak, AFailedAttemptShowsWhereItWouldFall) {
    AtHome home(30, [] { WithStreak(6), Progress().FailedAttemptsOnDay = 1; });
    const Ref<Text> label = home.game.Find("currentPuzzleStreakText")->Get<Text>();
    for (const char* number : {"3", "6", "3"}) EXPECT_TRUE(home.game.Until([&] { return label->Content() == number; }, 3));
    EXPECT_EQ(Progress().CurrentStreak, 6);
}

TEST(PuzzleStreak, TellsListenersTheTimeAndCountsInALoopWhenAsked) {
    AtHome home(30, [] { WithStreak(6); });
    std::string told;
    DaviDailyPuzzleController::Instance->OnTimerUpdate.Add([&](bool isOn, std::string text) { told = isOn ? text : ""; });
    SetTimeOfDay(12.5);
    const Ref<Text> label = home.game.Find("currentPuzzleStreakText")->Get<Text>();
    DaviDailyPuzzleController::Instance->PlayCountdown(label, 9, 7, 1, true);
    for (const char* number : {"7", "9", "7"}) EXPECT_TRUE(home.game.Until([&] { return label->Content() == number; }, 2));
    EXPECT_TRUE(told.starts_with("11:29:")) << told;
}

TEST(PuzzleStreak, RemindsTomorrowWithMorningTextsInTurn) {
    AtHome home(30, [] { UsePayload("davi_daily_puzzle", R"({"nmt": 930, "net": 2015})"); });
    NotificationPermission::Set(true);
    NotificationConsole::Instance->CancelAllNotifications();
    for (const char* title : {"Davi is on", "Daily Paws", "Whistle Home", "Davi is on"}) {
        DaviDailyPuzzleController::ScheduleDaviDailyPuzzleNotifications();
        const auto& planned = NotificationConsole::Instance->GetPendingNotifications();
        ASSERT_EQ(planned.size(), 2u);
        EXPECT_TRUE(planned[0].Notification.Title.starts_with(title)) << planned[0].Notification.Title;
        EXPECT_EQ(planned[0].DeliveryTime, Today().AddHours(24 + 9.5));
        EXPECT_EQ(planned[1].DeliveryTime, Today().AddHours(24 + 20.25));
    }
}

TEST(PuzzleStreak, TheMeterKeepsTheNextDayInItsMiddle) {
    AtHome home(30, [] { WithStreak(0); });
    for (const auto [streak, first, fill] : {std::tuple{0, 1, 0.f}, {1, 1, 0.25f}, {2, 1, 0.5f}, {3, 2, 0.5f}, {6, 5, 0.5f}}) {
        SCOPED_TRACE(streak);
        Progress().CurrentStreak = streak;
        OpenPuzzlePopup(home.game);
        int day = first;
        for (const SceneObject* node : home.game.Find("DaviLevelStart/nodes")->Children()) {
            EXPECT_EQ(node->Get<AffectionNodeUI>()->LevelNumber(), day);
            EXPECT_EQ(node->Find("prevLevelIndicator")->IsActive(), day == streak + 1);
            EXPECT_EQ(node->Find("checkpointFrame")->IsActive(), day == 3 || day == 7);
            EXPECT_EQ(node->Find("normalFrame")->Get<Image>()->Sprite().ends_with("locked"), day > streak + 1);
            day++;
        }
        EXPECT_EQ(home.game.Find("levelProgressSlider")->Get<ProgressBar>()->Share(), fill);
        home.game.Back();
        home.game.Pass(0.6);
    }
    OpenPuzzlePopup(home.game);
    const Ref<SceneObject> nodes = home.game.Find("DaviLevelStart/nodes");
    nodes->Parent()->Get<AffectionMeterController>()->OnLevelCompleted();
    EXPECT_EQ(nodes->Child(2)->Get<AffectionNodeUI>()->LevelNumber(), 8);
}

// ---- The day ----

TEST(PuzzleDay, TellsTheTimeLeft) {
    Game game("");
    for (const auto [hours, text] : {std::pair{23.0, "01:00:00"}, {23.5, "30:00"}, {23.9999, "Over"}, {0.25, "23:45:00"}}) {
        SetTimeOfDay(hours);
        EXPECT_EQ(DaviTimer::GetRemainingTimeText(), text);
    }
    EXPECT_EQ(DaviDailyPuzzleController::RemainingTime(TimeSpan::FromHours(30)), "30:00:00");
}

TEST(PuzzleDay, EndsAlsoForWhoWasAwayAtMidnightAndLetsThemOutOfTheExplanation) {
    AtHome home(30, [] { WithStreak(0), Progress().HasSeenDaviPreLevelFTUE = false; });
    OpenPuzzlePopup(home.game);
    home.game.Back();
    home.game.Pass(0.6);
    ASSERT_TRUE(home.game.Sees("FTUE_For_Pre_Level_Popup"));

    SetTimeOfDay(25);
    ASSERT_TRUE(Meets(home.game, "Over", 2));
    EXPECT_FALSE(home.game.Find("SolveButton")->Get<Button>()->IsInteractable());
    home.game.Tap("DaviLevelStart/CloseBtn");
    home.game.Pass(0.6);
    OpenPuzzlePopup(home.game);
    home.game.Pass(2);
    EXPECT_TRUE(home.game.Find("SolveButton")->Get<Button>()->IsInteractable());
    EXPECT_FALSE(DaviTimer::IsExpired());
}

// ---- The popup ----

TEST(PuzzlePopup, ComesByItselfAfterAFewLevelsAndGivesItsTurnBack) {
    AtHome home(30, [] { WithStreak(1); });
    Progress().PreLevelPopupLevelsToday = 3;
    ProcessConfig::Instance->TriggerName = TriggerName::LEVEL_WIN;
    home.Arrive();
    const Running walk = Start(Words::Home());
    ASSERT_TRUE(Meets(home.game, "SolveButton", 60)) << home.game.Seen();
    EXPECT_TRUE(DashboardAutoOpen::IsCurrent(PopupName::PRE_DAVI_LEVEL_AUTO_OPEN_POPUP));
    EXPECT_TRUE(home.game.Until([&] { return !walk; }, 60)) << home.game.Seen();
}

TEST(PuzzlePopup, AFileThatWentBadMeanwhileIsFetchedAnewAndStartsNothing) {
    AtHome home(30, [] { WithStreak(1); });
    OpenPuzzlePopup(home.game);
    WriteFirstPuzzle("no JSON");
    home.game.Tap("SolveButton");
    home.game.Pass(0.1);
    EXPECT_FALSE(DaviDailyPuzzleController::IsDaviPuzzleLevel());
    EXPECT_TRUE(home.game.Until([] { return Has(1); }));
    home.game.Pass(2);
    EXPECT_TRUE(home.game.Sees("SolveButton")) << home.game.Seen();
}

// ---- Downloads ----

TEST(PuzzleDownloads, FetchesThePacksBehindThePlayerAndTheNextInTime) {
    AtHome home(14, [] { WithStreak(0); });
    const auto fetch = [&](int puzzle) {
        Progress().CurrentLevel = puzzle;
        DaviDownloadManager::Instance->StartDownloadDaviLevels();
        home.game.Pass(0.5);
        return std::pair(Has(1), Has(31));
    };
    EXPECT_EQ(fetch(40), std::pair(false, false));
    Player().CurrentLevelIndex = 15;
    EXPECT_EQ(fetch(15), std::pair(true, false));
    EXPECT_EQ(fetch(16), std::pair(true, true));
    EXPECT_EQ(Preferences::GetInt("DaviLevelPackage_31_60_1"), 1);

    WriteFirstPuzzle("");
    EXPECT_EQ(fetch(40), std::pair(false, true));
    Pack(0).version++;
    EXPECT_EQ(fetch(40), std::pair(true, true));
}

TEST(PuzzleDownloads, TriesTwiceAndThenAsksThePlayer) {
    Problems::Expect("TryRedownloadCurrentLevel");
    AtHome home(30, WithoutFiles);
    home.game.Backend().Misbehave({.Path = FirstPack, .Times = 2, .Status = 503});
    home.game.Tap("DailyPuzzleEventIcon");
    ASSERT_TRUE(Meets(home.game, "Retry")) << home.game.Seen();
    home.game.Pass(2);
    EXPECT_FALSE(Has(1));
    home.game.Tap("Retry");
    EXPECT_TRUE(Meets(home.game, "SolveButton")) << home.game.Seen();
}

TEST(PuzzleDownloads, APackWithoutAnAddressEndsInTheErrorPopupAlsoUnderGuidance) {
    AtHome home(30, [] { WithStreak(0), Pack(0).url.clear(), Player().shouldShowDaviLostPopup = true; }, AtHome::WithPopups);
    ASSERT_TRUE(Meets(home.game, "DaviLostPopup")) << home.game.Seen();
    home.game.Pass(0.5);
    home.game.Tap("OkButton");
    ASSERT_TRUE(Meets(home.game, "DaviFTUE"));
    home.game.Tap("DailyPuzzleEventIcon");
    ASSERT_TRUE(Meets(home.game, "Retry")) << home.game.Seen();
    home.game.Pass(1);
    home.game.Tap("CloseBtn");
    home.Rest();
    EXPECT_FALSE(Preferences::Has("DaviLevelPackage_1_30_1"));
}

TEST(PuzzleDownloads, WaitsForTheNetwork) {
    AtHome home(30, WithoutFiles);
    Device::SetInternet(false);
    home.game.Tap("DailyPuzzleEventIcon");
    home.game.Pass(1);
    home.game.Tap("NoInternet/CloseBtn");
    home.game.Pass(0.5);
    ExpectFreeHome(home.game);
    home.game.Tap("DailyPuzzleEventIcon");
    for (bool isOnline : {false, true}) {
        home.game.Pass(1.5);
        Device::SetInternet(isOnline);
        home.game.Tap("TryAgainButton");
    }
    EXPECT_TRUE(Meets(home.game, "SolveButton")) << home.game.Seen();
}
