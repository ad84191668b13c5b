/*
 * Plays the train race through its screens: the icon, the invitation, the progress popup, the
 * chest, the cooldown, the content download and the ticket's flight within a level. Tests tap by
 * name, let game time pass, and then compare what is seen with the record that the rules keep.
 * Some call the rules directly to reach a state quickly, either with the home screen listening or
 * through a helper that silences it and loads the home screen anew. Popups that open by themselves
 * take a turn in the home screen's queue, and several tests check that the turn is given back. The
 * last tests carry a race over a restart and check that a chest pays once.
 */
#include "engine/content/Templates.h"
#include "engine/scene/Stage.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "game/attempt/LostLevel.h"
#include "game/attempt/PlayingHandle.h"
#include "game/board/BoardManager.h"
#include "game/dashboard/autoopen/DashboardAutoOpen.h"
#include "game/developer/HintPlayer.h"
#include "game/events/trainrace/TrainRaceDashboardIcon.h"
#include "game/events/trainrace/TrainRaceDownloadManager.h"
#include "game/events/trainrace/TrainRaceEventController.h"
#include "game/events/trainrace/TrainRaceStreakMeterOverlay.h"
#include "game/events/trainrace/TrainRaceUIController.h"
#include "game/events/trainrace/TrainRaceWalletTicketDisplay.h"
#include "game/match/StreakReward.h"
#include "game/match/StreakRewardManager.h"
#include "game/playerdata/NetworkData.h"
#include "game/playerdata/record/LevelEndProgressData.h"
#include "game/playerdata/record/UserLevelPlayData.h"
#include "game/rewards/TimedPeriod.h"
#include "tests/game/events/trainrace/WithRace.h"
#include "tests/game/rewards/PaidOnce.h"

using namespace Racing;
using namespace WithAds;
using Controller = TrainRaceEventController;
using IconState = TrainRaceIconState;

namespace {

// Has to match the path that the game requests, or the failure set up for it would never happen.
constexpr auto Bundle = "/content/bundles/trainrace.zip";

TrainRaceUIController& Screens() { return *Controller::Instance->UIController; }
IconState Icon() { return Screens().eventIcon->State(); }
// The object must exist and carry a Text, so let enough time pass for it to appear first.
std::string TextOf(Game& game, const char* name) { return game.Find(name)->Get<Text>()->Content(); }

// The wait lets a popup load and settle before the next tap or check.
void TapAndWait(Game& game, const char* name, double seconds = 1) {
    game.Tap(name);
    game.Pass(seconds);
}

// What the player did in a level, where the home screen can't hear it.
void Elsewhere(Game& game, const std::function<void()>& deeds) {
    // A disabled controller doesn't react to the outcomes, so no screen opens for them until the
    // home screen is loaded again.
    Controller::Instance->SetEnabled(false);
    deeds();
    // Needed here too, because a caller may come without the fixture that sets it.
    Record().HasSeenHowToPlay = true;
    // The home screen is loaded as after a launch, so that it looks for waiting popups again.
    // Objects found before this belong to the old scene.
    ProcessConfig::Instance->SetCurrentTrigger(TriggerName::APP_LAUNCH);
    ProcessConfig::Instance->LoadScene("Dashboard", true);
    EXPECT_TRUE(game.Until([] { return !ProcessConfig::Instance->IsSceneUpdating; }));
}

// The cast trusts the caller that the member is a string setting. A name that matches no member
// changes nothing.
void ChangeSetting(Component& component, const std::string& name, const std::string& value) {
    for (const ComponentMember& member : component.Type().members)
        if (member.name == name) *static_cast<Setting<std::string>*>(member.In(component)) = value;
}

// Level 44 picks the same bucket that the rules' tests use. The how-to-play is marked as seen so
// that it doesn't come between a tap and the popup a test waits for.
struct TrainRaceAtHome : testing::Test {
    Game game;

    void SetUp() override {
        Serve(game);
        ComeHome(game, AdNetworkType::AppLovin, 44);
        Record().HasSeenHowToPlay = true;
    }
};

struct TrainRaceInLevel : TrainRaceAtHome {
    void SetUp() override {
        TrainRaceAtHome::SetUp();
        // Must come before the level starts, since streaks of a player who hasn't joined earn no
        // tickets.
        EnterStage(0);
        Await(game, Words::Enter());
    }
    // Taps whatever card the hint suggests until a streak is complete. If there is no card to tap
    // and the board is stuck, it enters a level anew. The wait after each tap ends as soon as the
    // ticket counts, so the caller still finds the ticket in flight. The number of taps is bounded
    // so that a meter that never fills fails the test instead of hanging it.
    void PlayUntilATicket() {
        for (int taps = 0; taps < 3000 && InLevelTicketsCollected() == 0; taps++) {
            if (!HintPlayer::TapNextCard() && HintPlayer::IsStuck()) Await(game, Words::Enter());
            game.Until([] { return InLevelTicketsCollected() > 0; }, 2);
        }
        ASSERT_EQ(InLevelTicketsCollected(), 1);
    }
};

}

TEST_F(TrainRaceAtHome, InvitesOnceAndThenByTheCadence) {
    // The invitation already came and was dismissed while the fixture brought the player home.
    EXPECT_EQ(LastTold("ui_viewed", "event_intro").value, 1);
    EXPECT_EQ(LastTold("ui_action", "event_intro").value3, "dismiss");
    EXPECT_EQ(Icon(), IconState::Start);
    // The check comes before each level's end, so the tenth one still sees only nine levels. The
    // invitation is due again after ten, and only for the first station.
    for (int level = 1; level <= 10; level++) {
        EXPECT_FALSE(Controller::ShouldAutoOpenEntryPopup(0)) << level;
        ProcessConfig::OnLevelEndTrigger();
    }
    EXPECT_TRUE(Controller::ShouldAutoOpenEntryPopup(0));
    EXPECT_FALSE(Controller::ShouldAutoOpenEntryPopup(1));
}

TEST_F(TrainRaceAtHome, JoiningBringsNamedRivalsOfThePlayersBucketAndLeadsToTheLevel) {
    // Two far rivals bring the field to four instead of the usual three.
    Race().GetStageConfig(0, 44)->Bot->FarCount = 2;
    // Without a stored roster, joining has to ask the server for one. The ids met so far are noted
    // first, since none of them may come again.
    Record().PendingBots.clear();
    const List<std::string> met = GetUsedBotIds();
    TapAndWait(game, "TrainRaceIcon");
    TapAndWait(game, "StartBtn");
    ASSERT_EQ(Record().Bots.Count(), 4);
    for (const TrainRaceBot& bot : Record().Bots) EXPECT_FALSE(bot.Name.empty() || met.Contains(bot.BotId));
    EXPECT_FALSE(game.Sees("TrainRaceEntry"));
    // One number for each racer, the player and four rivals, all still at the start.
    EXPECT_EQ(LastTold("ui_viewed", "progress_popup").value3, "0/0/0/0/0");
    TapAndWait(game, "TrainRacePopup/CloseBtn");
    EXPECT_TRUE(game.Sees("LevelStart"));
    EXPECT_EQ(Icon(), IconState::Started);
}

TEST_F(TrainRaceAtHome, WithoutTheServersRosterTheRivalsAreNameless) {
    Record().PendingBots.clear();
    // Two failed answers are enough for the game to give up on names. The player still gets into
    // the race, with the usual three rivals.
    game.Backend().Misbehave({.Path = "/train-race/bots", .Times = 2, .Status = 503});
    TapAndWait(game, "TrainRaceIcon");
    TapAndWait(game, "StartBtn");
    EXPECT_TRUE(game.Sees("TrainRacePopup"));
    EXPECT_EQ(Record().Bots.Count(), 3);
    EXPECT_EQ(Record().Bots[0].Name, "");
}

TEST_F(TrainRaceAtHome, OfflineNobodyJoins) {
    TapAndWait(game, "TrainRaceIcon");
    // Goes offline with the invitation already open, so joining itself has to check the connection
    // and not just the icon.
    Device::SetInternet(false);
    TapAndWait(game, "StartBtn");
    EXPECT_TRUE(game.Sees("You need an Internet connection to compete in this challenge!"));
    TapAndWait(game, "TrainRaceIcon");
    EXPECT_FALSE(game.Sees("TrainRaceEntry"));
    EXPECT_FALSE(Record().IsEventStarted);
}

TEST_F(TrainRaceAtHome, AnInvitationEndsWithTheEvent) {
    TapAndWait(game, "TrainRaceIcon");
    ASSERT_TRUE(game.Sees("TrainRaceEntry"));
    GameClock::SetTime(Race().GetEventEndTime().ToUtc());
    const Ref<Controller> controller = Controller::Instance;
    // No time has passed since the clock was moved, so the popup is still up, as for a player who
    // taps in the last moment. Joining has to check the end by itself.
    Await(game, controller->EnterStage(0, false));
    EXPECT_FALSE(Record().IsEventStarted) << "a tap just before it closes";
    game.Pass(2);
    EXPECT_FALSE(game.Sees("TrainRaceEntry") || game.Sees("TrainRaceIcon"));
}

TEST_F(TrainRaceAtHome, ShowsHowItStandsOnceAndOnlyToWhoRaces) {
    Race().GetStageConfig(0, -1)->MaxLosses = 1;
    EXPECT_FALSE(Controller::ShouldAutoOpenProgressPopup(0));
    EnterStage(0);
    // One loss would end this race, but having just joined is no reason to show the progress.
    EXPECT_FALSE(Controller::ShouldAutoOpenProgressPopup(0));
    // Four wins are set by hand to leave a single one, which makes the popup due.
    Record().WinCount = 4;
    EXPECT_TRUE(Controller::ShouldAutoOpenProgressPopup(0)) << "one win is left";

    Elsewhere(game, [] {
        EnterStage(0);
        WinLevel(4);
        Skip(TimeSpan::FromMinutes(5));
    });
    ASSERT_TRUE(Appears(game, "TrainRacePopup"));
    const Ref<SceneObject> train = game.Find("Tracks")->Child(0)->Find("Train");
    // Read at once, before the train has moved. It starts where the player last saw it and then
    // travels 430 units for the 4 new tickets.
    EXPECT_EQ(train->Position().x, -680);
    game.Pass(4);
    EXPECT_NEAR(train->Position().x, -250, 0.01);
    // The popup notes the tickets it has shown and uses up those waiting to fly to the icon, so
    // neither is shown twice.
    EXPECT_EQ(Record().LastViewedPlayerTickets, 4);
    EXPECT_EQ(Record().PendingDooberTickets, 0);
    EXPECT_FALSE(Controller::ShouldAutoOpenProgressPopup(0));
    TapAndWait(game, "TrainRacePopup/CloseBtn");
    EXPECT_FALSE(DashboardAutoOpen::IsCurrent(PopupName::TRAIN_RACE_PROGRESS_STAGE_1));
}

TEST_F(TrainRaceAtHome, DoubledTicketsFlyAsHalfAndThenAsAll) {
    EnterStage(0);
    // The doubling is read from the data of the level just ended, so both objects have to exist
    // before the flag can be set.
    Player().LevelEndProgressData = MakeShared<ServerDataConfig::LevelEndProgressData>();
    Player().LevelEndProgressData->LevelPlayData = MakeShared<UserLevelPlayData>();
    Player().LevelEndProgressData->LevelPlayData->Is2xPowerActivated = true;
    Record().PendingDooberTickets = 12;
    Start(Controller::Instance->ShowEventProgressOnGameStart());
    game.Pass(0.4);
    // At 0.4 seconds the label shows half of the 12, and a second later the full number. The game
    // counts as busy until the flight is over.
    EXPECT_EQ(TextOf(game, "TrainRaceIcon/DooberText"), "6");
    EXPECT_TRUE(ProcessConfig::Instance->InProcess(false));
    game.Pass(1);
    EXPECT_EQ(TextOf(game, "TrainRaceIcon/DooberText"), "12");
    game.Pass(2);
    EXPECT_FALSE(game.Sees("TrainRaceIcon/DooberParent"));
    EXPECT_FALSE(ProcessConfig::Instance->InProcess(false));
    EXPECT_EQ(Record().PendingDooberTickets, 0);
}

TEST_F(TrainRaceAtHome, ALossMustBeAnsweredAndTheCooldownEndsByItself) {
    Elsewhere(game, [] {
        EnterStage(0);
        WinLevel(3);
        // Four losses are enough to lose the station.
        for (int i = 0; i < 4; i++) OnLevelLose();
    });
    ASSERT_TRUE(Appears(game, "OkButton", 15));
    EXPECT_EQ(Icon(), IconState::Failed);
    // Back must not dismiss the loss. Only the button commits it, which is why the icon still
    // shows Failed before the tap and Cooldown after it.
    game.Back();
    game.Pass(1);
    EXPECT_FALSE(game.Sees("TrainRacePopup/CloseBtn"));
    game.Tap("OkButton");
    Await(game, Words::Home());
    EXPECT_EQ(Icon(), IconState::Cooldown);

    TapAndWait(game, "TrainRaceIcon");
    EXPECT_EQ(TextOf(game, "TicketsLost"), "3");
    // The whole cooldown passes while its popup is open. The popup closes and the icon offers a
    // new start without a tap.
    Skip(TimeSpan::FromMinutes(30));
    game.Pass(1.5);
    EXPECT_FALSE(game.Sees("TrainRaceCooldown"));
    EXPECT_EQ(Icon(), IconState::Start);
}

TEST_F(TrainRaceAtHome, TheQueueOpensTheCooldownByNameAndGetsItsTurnBack) {
    EnterStage(0);
    for (int i = 0; i < 4; i++) OnLevelLose();
    CommitPendingLossCooldown();
    // The rules were called directly, so the controller is told to look at the new cooldown before
    // the queue asks it for the popup.
    Controller::Instance->RefreshTimerNow();
    DashboardAutoOpen::Instance->ForceNondelayableEventOpen(PopupName::TRAIN_RACE_COOLDOWN);
    ASSERT_TRUE(Appears(game, "TrainRaceCooldown"));
    game.Pass(1);
    game.Back();
    game.Pass(1);
    EXPECT_FALSE(game.Sees("TrainRaceCooldown"));
    EXPECT_FALSE(DashboardAutoOpen::IsCurrent(PopupName::TRAIN_RACE_COOLDOWN));
}

TEST_F(TrainRaceAtHome, AWinWithoutItsScreensIsPaidOnceAndLeadsOn) {
    Problems::Expect("TrainRaceUIController");
    Problems::Expect("Gone");
    // Neither the race popup nor the chest can be shown with these names, so the reward has to be
    // paid without them.
    ChangeSetting(Screens(), "racePopup", "TrainRace/Gone");
    ChangeSetting(Screens(), "rewardChest", "TrainRace/Wheels");
    const int coins = Player().TotolCoins;
    EnterStage(0);
    // Station index 1 is the second one. Its 600 coins come once, and the third station is offered
    // next.
    WinStation(1);
    ASSERT_TRUE(Appears(game, "Station 3"));
    EXPECT_EQ(Player().TotolCoins, coins + 600);
    EXPECT_TRUE(TimedPeriod::Slicer.IsOn());
}

TEST_F(TrainRaceAtHome, TheLastChestComesBeforeANewInvitation) {
    const int coins = Player().TotolCoins;
    Elsewhere(game, [] {
        WinLastStation();
        // With the win sequence marked as already opened, the chest waits for a tap on the icon.
        // The cooldown ends right now and the session's invitation is reset, so the waiting chest
        // is the only thing that still holds a new invitation back.
        Record().HasAutoOpenedWinSequence = true;
        Record().CooldownEndUtcString = GameClock::UtcNow().ToRoundTrip();
        Controller::ResetEntryPopupSessionState();
    });
    EXPECT_FALSE(Controller::ShouldAutoOpenEntryPopup(0));
    Await(game, Words::Home());
    EXPECT_EQ(Icon(), IconState::Open);
    TapAndWait(game, "TrainRaceIcon");
    EXPECT_TRUE(game.Sees("Completed"));
    game.Tap("Chest");
    ASSERT_TRUE(Appears(game, "TapOpenButton", 3)) << "a tap on the chest cuts the show short";
    EXPECT_EQ(game.Find("ChestBoxLid")->Get<Image>()->Sprite(), "TrainRace/Station3/lid_4");
    Await(game, Words::Home());
    EXPECT_EQ(Player().TotolCoins, coins + 1500);
    // The same question as before the chest, and now the answer is yes.
    EXPECT_TRUE(Controller::ShouldAutoOpenEntryPopup(0));
}

TEST_F(TrainRaceAtHome, ASecondRequestDuringALoadIsAnswered) {
    // Only started, not awaited, so the popup is still loading when the second request comes. That
    // one has to return false instead of waiting forever, and the first still opens its popup.
    Start(AsTask(Screens().OpenEntryPopup(0, false)));
    EXPECT_FALSE(Await(game, Screens().OpenEntryPopup(0, false)));
    EXPECT_TRUE(Appears(game, "TrainRaceEntry"));
}

TEST_F(TrainRaceAtHome, TheTurnComesBackFromAPopupThatIsDestroyed) {
    Elsewhere(game, Controller::ResetEntryPopupSessionState);
    ASSERT_TRUE(Appears(game, "TrainRaceEntry"));
    game.Pass(0.5);
    // Destroyed without being closed, so no close button or Back gives the turn back. If it were
    // kept, later popups in the queue would have to wait behind it.
    SceneObject::Destroy(game.Find("TrainRaceEntry"));
    game.Pass(1);
    EXPECT_FALSE(DashboardAutoOpen::IsCurrent(PopupName::TRAIN_RACE_ENTRY_STAGE_1));
}

TEST(TrainRaceDownload, WithoutItsContentATapDownloadsAndMayTryAgain) {
    Game game;
    Serve(game);
    for (const char* expected : {"TrainRaceDownloadManager", "Addressables"}) Problems::Expect(expected);
    // Set before coming home, because the content is first asked for on the way there.
    game.Backend().Misbehave({.Path = Bundle, .Times = 3, .Status = 404});
    ComeHome(game, AdNetworkType::AppLovin, 44);
    ASSERT_FALSE(Controller::AreTrainRaceAssetsReady());
    // The invitation couldn't be shown, so it must not count as seen.
    EXPECT_FALSE(Record().HasSeenEntryPopup);

    TapAndWait(game, "TrainRaceIcon", 2);
    TapAndWait(game, "NewContent/CloseBtn");
    EXPECT_FALSE(game.Sees("NewContent"));

    Device::SetInternet(false);
    TapAndWait(game, "TrainRaceIcon");
    TapAndWait(game, "TryAgainButton");
    ASSERT_TRUE(game.Sees("NoInternet"));
    Device::SetInternet(true);
    // The game keeps its own idea of being online beside the device's, and the next try needs
    // both.
    NetworkData::SetIsOnline(true);
    TapAndWait(game, "TryAgainButton", 2);
    TapAndWait(game, "NewContent/PrimaryBtn", 2);
    EXPECT_FALSE(game.Sees("NewContent"));
    EXPECT_TRUE(game.Sees("TrainRaceEntry")) << game.Seen();
}

TEST(TrainRaceDownload, TheFirstStationIsCachedFromThirtyLevelsAhead) {
    Game game;
    Serve(game);
    Arrive(game, AdNetworkType::AppLovin, 14);
    GoHome(game);
    TrainRaceDownloadManager& downloads = *TrainRaceDownloadManager::EnsureInstance();
    // Asks for the caching and then whether the station is stored, so each call is a complete
    // attempt at the player's current level. Level 14 is one too low and 15 is enough.
    const auto isOnDevice = [&] {
        Await(game, downloads.CacheStationAssetsAsync());
        return Await(game, AddressablesRequestManager::Instance->IsAssetCachedAsync(downloads.GetStationAssetReference(0)));
    };
    EXPECT_FALSE(isOnDevice());
    Words::BringPlayerTo(15);
    EXPECT_TRUE(isOnDevice());
    // Stored on the device only. It isn't loaded into memory this early.
    EXPECT_FALSE(downloads.GetCachedStation(0));
}

TEST_F(TrainRaceInLevel, AStreaksTicketFliesToTheWalletAndUndoBringsItBack) {
    PlayUntilATicket();
    // The ticket counts from the moment the streak is complete, while its picture is still flying.
    // Until it lands, the wallet stays hidden.
    EXPECT_TRUE(ProcessConfig::IsTrainRaceTicketAnimationBlocking());
    EXPECT_FALSE(game.Sees("TicketWallet/DisplayRoot"));
    game.Pass(4);
    EXPECT_EQ(TextOf(game, "TicketWallet/TicketCount"), "1");
    EXPECT_EQ(LostOnQuit().value().icon, "trainrace/ticket_1");

    TapAndWait(game, "UndoBtn", 3);
    // With its only ticket gone the wallet hides again, and the meter shows the ticket as still to
    // be earned.
    EXPECT_EQ(InLevelTicketsCollected(), 0);
    EXPECT_FALSE(game.Sees("TicketWallet/DisplayRoot"));
    EXPECT_TRUE(game.Sees("MeterTicket/TicketIcon"));
    EXPECT_FALSE(ProcessConfig::IsTrainRaceTicketAnimationBlocking());
}

// The cards that the meter gives take their time. The level may be won, or the game put away, before they lie in the talon.
TEST_F(TrainRaceInLevel, TheLastMatchOfALevelEarnsItsTicketAtOnce) {
    StreakRewardManager& meter = *StreakRewardManager::Instance;
    const int tickets = GetTicketRewardMultiplier();
    for (const StreakReward::Kind kind : {StreakReward::ExtraCards, StreakReward::WildCard}) {
        // Puts a reward of the wanted kind into the meter by hand instead of playing until one
        // comes up.
        meter.Current_Reward = Templates::Make(meter.Rewards.Get()[kind], meter.Rewards_Parent);
        meter.Current_Reward->Get<StreakReward>()->SetNewRewardData(3);
        OnLevelStart();
        // No time passes between the reward and the win, so a ticket that waited for the cards'
        // animation would be missing.
        meter.Reward(nullptr);
        OnLevelWin();
        // Emptied after reading, so that the second kind is measured from zero.
        EXPECT_EQ(std::exchange(Record().TicketsInStage, 0), tickets) << int(kind);
        game.Pass(4);
    }
}

TEST_F(TrainRaceInLevel, ATicketThatCannotFlyBlocksNothing) {
    // With the wallet switched off the ticket has nowhere to land. The flag that marks a flight
    // must still be cleared, or the level would wait for it.
    TrainRaceWalletTicketDisplay::Instance->Object().SetActive(false);
    OnStreakCompleted(1, 1);
    game.Pass(0.1);
    EXPECT_FALSE(TrainRaceStreakMeterOverlay::IsTicketAnimationInFlight);
}

TEST_F(TrainRaceInLevel, EachTryCostsOneLossHoweverOftenItsPopupComesBack) {
    const Ref<PlayingHandle> firstTry = PlayingHandle::Instance;
    LostLevel::Instance->OnGameOver();
    game.Pass(1);
    // The same try reports its end twice, as when the popup returns, and is charged once.
    LostLevel::Instance->OnGameOver();
    EXPECT_EQ(Record().LossCount, 1);

    game.Pass(1);
    game.Tap("LevelFailPlayButton");
    // The old handle turns null once its scene is gone, which shows that a new try has really
    // begun. Only then may another loss count.
    ASSERT_TRUE(game.Until([&] { return !firstTry && PlayingHandle::Instance && !ProcessConfig::Instance->IsSceneUpdating; }, 60))
        << game.Seen();
    LostLevel::Instance->OnGameOver();
    EXPECT_EQ(Record().LossCount, 2);
}

TEST_F(TrainRaceInLevel, DoubleRewardsDoubleTheTickets) {
    // Taken before the doubling is switched on, so that it can't already contain it.
    const int plain = GetTicketRewardMultiplier();
    BoardManager::Instance->LevelPlayData->Is2xPowerActivated = true;
    OnStreakCompleted(1, 1);
    OnLevelWin();
    EXPECT_EQ(Record().TicketsInStage, 2 * plain);
}

// The two Live blocks are two runs of the game, and the second starts from what the first saved.
// Pausing stands for putting the game away in the middle of a level with two tickets, which have
// to be in the wallet again afterwards.
TEST(TrainRaceResume, ALevelGoesOnWithItsTickets) {
    Game::Live([](Game& game) {
        Serve(game);
        ComeHome(game, AdNetworkType::AppLovin, 44);
        EnterStage(0);
        Await(game, Words::Enter());
        OnStreakCompleted(1, 7);
        OnStreakCompleted(1, 8);
        HintPlayer::TapNextCard();
        game.Pass(3);
        Stage::Pause(true);
    });
    Game::Live([](Game& game) {
        ASSERT_TRUE(Appears(game, "TicketWallet/DisplayRoot", 30)) << game.Seen();
        EXPECT_EQ(TextOf(game, "TicketWallet/TicketCount"), "2");
        EXPECT_TRUE(game.Sees("MeterTicket/TicketIcon"));
    });
}

TEST(LongPaidOnce, AStationsChest) {
    ExpectPaidOnce({.Prepare =
                        [](Game& game) {
                            Serve(game);
                            Arrive(game, AdNetworkType::AppLovin, 44);  // without ads: their network is drawn by now
                            GoHome(game);
                            Elsewhere(game, [] { WinStation(0); });
                        },
                    .Take =
                        [](Game& game) {
                            Await(game, Words::Home());
                            // Taking may be repeated after an interruption, so the icon is tapped
                            // only while the chest is still uncollected. Once it is paid, this
                            // step just goes home.
                            if (HasUncollectedStageWin()) TapAndWait(game, "TrainRaceIcon");
                            Await(game, Words::Home());
                        },
                    .Pays = {{"coins", 300}, {"undo", 1}}});
}
