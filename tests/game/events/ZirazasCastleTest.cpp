#include <gtest/gtest.h>

#include <filesystem>
#include <fstream>
#include <set>

#include "engine/content/Content.h"
#include "engine/content/Templates.h"
#include "engine/data/Files.h"
#include "engine/data/Preferences.h"
#include "engine/device/Device.h"
#include "engine/motion/Animator.h"
#include "engine/ui/Image.h"
#include "game/analytics/AnalyticsSDK.h"
#include "game/attempt/GivingUp.h"
#include "game/attempt/LevelExit.h"
#include "game/attempt/LostLevel.h"
#include "game/board/BoardManager.h"
#include "game/dashboard/DashboardUI.h"
#include "game/dashboard/autoopen/DashboardAutoOpen.h"
#include "game/developer/Words.h"
#include "game/events/zirazascastle/ZerirarCastleEvent.h"
#include "game/events/zirazascastle/ZerirarCastleEventController.h"
#include "game/events/zirazascastle/ZerirarCastleEventUserProgress.h"
#include "game/events/zirazascastle/ZerirarCastleRewardView.h"
#include "game/foundation/GameClock.h"
#include "game/foundation/constants/PreferenceKeys.h"
#include "game/foundation/constants/Resources.h"
#include "game/hud/GameUIManager.h"
#include "game/playerdata/FirebaseConfig.h"
#include "game/playerdata/NetworkData.h"
#include "game/playerdata/ServerDataConfig.h"
#include "game/playerdata/record/ConstantUpdatedData.h"
#include "game/playerdata/record/CurrentUpdatedData.h"
#include "game/playerdata/record/EventUserProgressCollection.h"
#include "game/playerdata/record/LevelEndProgressData.h"
#include "game/playerdata/record/ServerData.h"
#include "game/screens/InputController.h"
#include "game/screens/ProcessConfig.h"
#include "tests/game/Watching.h"
#include "tests/game/events/WithEvents.h"
#include "tests/game/events/stamps/WithStamps.h"
#include "tests/game/rewards/PaidOnce.h"

// The event runs from Tuesday to Sunday. A run lasts a day, the cool-off eight hours after a win and half an hour after a fall.

namespace {

using Controller = ZerirarCastleEventController;

const DateTime Wednesday = *DateTime::Parse("2027-03-03 10:00", "yyyy-MM-dd HH:mm");

ZerirarCastleEvent& Definition() { return *EventManager::Instance->GetZerirarCastleEvent(); }
int Has(const char* reward) { return EventManager::GetRewardCurrentCount(reward); }

void StandAt(int platform, int remaining, int winners) {
    if (!Climb().HasJoined()) Controller::Instance->JoinEvent();
    Climb().CurrentPlatform = platform;
    Climb().CurrentEventRemainingParticipantsCount = remaining;
    Climb().CurrentEventFinalParticipantsCount = winners;
}

void NoteWin() {
    const auto result = MakeShared<ServerDataConfig::LevelEndProgressData>();
    result->LevelPlayData = MakeShared<UserLevelPlayData>(UserLevelPlayData{.HasWonLevel = true});
    ServerDataConfig::Data()->ConstantData->LevelEndProgressData = result;
}

void OweThePrize(int winners) {
    Climb().CurrentPlatform = 7;
    Climb().HasUserWonEvent = true;
    Climb().CurrentEventFinalParticipantsCount = winners;
    Climb().SetCurrentEventCoolOffPeriodEndTime(GameClock::Now().AddMinutes(480));
}

std::vector<EventProperties> Logged(const std::string& kingdom) {
    std::vector<EventProperties> found;
    for (const auto& event : AnalyticsSDK::Reported())
        if (event.Properties.kingdom == kingdom) found.push_back(event.Properties);
    return found;
}

void Spoil(const std::string& popup) {
    const std::string root = Files::Folder() + "/spoilt", folder = root + "/templates/Popups/ZerirarCastle/";
    std::filesystem::create_directories(folder);
    std::ofstream(folder + popup + ".xml") << "<object";
    Content::AddRoot(root);
    Problems::Expect("Popups/ZerirarCastle/" + popup);
}

struct ZirazasCastle : testing::Test {
    AtHome home{45, [] { Device::SetClock(Wednesday); }};
    Game& game = home.game;

    void SetUp() override {
        Controller::MarkStartPopupShown();
        GameClock::SetTime(Wednesday);
        FirebaseConfig::Instance->IsGameActivated = true;
        WithEvents(home, {"zerirar_castle"}, AtHome::WithPopups);
        home.Rest();  // past the daily bonus
    }
    testing::AssertionResult Comes(const char* name, double seconds = 15) {
        if (!Meets(game, name, seconds)) return testing::AssertionFailure() << game.Seen();
        game.Pass(0.3);
        return testing::AssertionSuccess();
    }
    // As when the game was ended before the castle could be shown in the level
    void ComeHomeAfter(bool isWon) {
        const int listener = DashboardAutoOpen::OnVisitBegins.Add([isWon] {
            if (isWon) NoteWin();
            ServerDataConfig::Data()->CurrentData->HasUserStartedLevel = !isWon;
        });
        home.Arrive();
        DashboardAutoOpen::OnVisitBegins.Remove(listener);
    }
    void EnterLevel() {
        const Running walk = Start(Words::Enter());
        ASSERT_TRUE(game.Until([&] { return !walk; }, 60));
    }
    void LeaveLevelAsWinner() {
        NoteWin();
        LevelExit::Instance->HandleSceneChange(true, "Dashboard", LevelWinIntertitialAdType::NONE, false);
    }
    bool GetsHome() {
        return game.Until([] { return DashboardUI::Instance && !ProcessConfig::Instance->IsSceneUpdating; }, 20);
    }
    int Shown(const char* name) {
        int count = 0;
        for (const Ref<Image>& image : game.Find("ZerirarCastleScreen")->GetAllBelow<Image>())
            count += image->Name() == "Avatar" && image->Object().IsActiveInScene() && image->Object().Parent()->Name() == name;
        return count;
    }
};

}

// ---- Rules ----

TEST(ZirazasCastlePause, LastsAsLongWhereverThePlayerTravels) {
    Game game("");
    Device::SetTimeZone("UTC-2");
    ZerirarCastleEventUserProgress climb;
    climb.SetCurrentEventCoolOffPeriodEndTime(GameClock::Now().AddMinutes(30));
    for (const char* zone : {"UTC-2", "UTC-9", "UTC+8"}) {
        Device::SetTimeZone(zone);
        EXPECT_NEAR((climb.CurrentEventCoolOffPeriodEndTime() - GameClock::Now()).TotalMinutes(), 30, 1) << zone;
    }
    climb.CurrentEventCoolOffPeriodEndTimeInString = GameClock::Now().AddMinutes(30).ToText("yyyy-MM-dd HH:mm:ss");
    EXPECT_TRUE(climb.IsCooldownTimerRunning()) << "as older versions have left it";
    climb.SetCurrentEventCoolOffPeriodEndTime(DateTime::Min);
    EXPECT_EQ(climb.CurrentEventCoolOffPeriodEndTime(), DateTime::Min);
}

TEST_F(ZirazasCastle, TheShippedNumbersFitTheClimbAndThePrizeScreen) {
    for (const auto* bands : {&Definition().NewPlayerProabilityMappingRange, &Definition().OldPlayerProabilityMappingRange}) {
        float sum = 0;
        for (const PlayerProbabilityMapping& band : *bands) {
            sum += band.Probability;
            EXPECT_GE(band.MinPlayers, 1);
            EXPECT_LE(
                band.MaxPlayers,
                Templates::Find("Popups/ZerirarCastle/RewardView")->Find("Prize/RewardView/Panel/Winners")->ChildCount() + 1);
        }
        EXPECT_EQ(sum, 1);
    }
    namespace Names = Constants::Resources::Images::ZerirarCastle;
    for (int number = 1; number <= 152; number++)
        EXPECT_TRUE(Content::Exists("sprites/ZerirarCastle/Profile_Images/" + Names::GetProfileAvtarSpriteName(number) + ".svg"));
    for (int number = 0; number < 50; number++)
        EXPECT_TRUE(Content::Exists("sprites/ZerirarCastle/Emoticons/" + Names::GetEmoticonSpriteName(number) + ".svg"));
}

TEST_F(ZirazasCastle, TheFieldShrinksWithinItsBands) {
    const struct {
        int platform, remaining, winners, least, most;
    } cases[] = {{0, 100, 5, 85, 94}, {1, 90, 5, 76, 85},  {2, 80, 5, 60, 67}, {3, 60, 5, 45, 50},
                 {4, 40, 10, 11, 25}, {5, 11, 10, 11, 11}, {6, 12, 10, 12, 12}};
    for (const auto& one : cases) {
        StandAt(one.platform, one.remaining, one.winners);
        std::set<int> counts;
        for (int draw = 0; draw < 500; draw++) counts.insert(Controller::Instance->GetNewPlayersCount());
        EXPECT_EQ(std::pair(*counts.begin(), *counts.rbegin()), std::pair(one.least, one.most)) << one.platform;
    }
}

TEST_F(ZirazasCastle, TheWinnersAreDrawnFromThePlayersTable) {
    Definition().NewPlayerThreshold = 1;
    Definition().NewPlayerProabilityMappingRange = {{3, 3, 1}};
    Definition().OldPlayerProabilityMappingRange = {{4, 4, 0}, {9, 9, 1}};
    for (const int winners : {3, 9}) {
        Controller::Instance->JoinEvent();
        EXPECT_EQ(Climb().CurrentEventFinalParticipantsCount, winners);
    }
    EXPECT_EQ(Climb().CurrentEventEntryCount, 2);
    EXPECT_EQ(Controller::GetRandomPlayerCountFromProbabilityMapping({{6, 8, 0}, {20, 30, 0}}), 6);
    EXPECT_EQ(Controller::GetRandomPlayerCountFromProbabilityMapping({}), 1);
}

TEST_F(ZirazasCastle, ABeginnerGetsTheDefaultPrize) {
    auto& variants = *Definition().EventRewardV2->RewardByUserType;
    variants.EarlyLevelsWithLives = variants.NoBuyInUserWithLives = {.RewardName = "coins", .MilestoneRewardQuantity = 7};
    Definition().SetRewardsForUser(UserType::NO_BUY_IN_WITH_LIVES);
    EXPECT_EQ(Controller::Instance->GetRewardCount(), 7);
    Definition().SetRewardsForUser(UserType::EARLY_LEVELS_WITH_LIVES);
    EXPECT_EQ(Controller::Instance->GetRewardCount(), 10000);
}

TEST_F(ZirazasCastle, ARunOutlastsTheEventButNoNewOneBegins) {
    game.BeAway(4 * 24 + 13);  // an hour before the end
    StandAt(2, 80, 5);
    game.BeAway(2);
    home.Arrive(AtHome::Quiet);
    EXPECT_TRUE(Climb().IsClimbing());
    EXPECT_TRUE(Climb().HasEventEndedOnServer);

    Controller::Instance->FailedEvent(false);
    game.Tap("ZerirarCastleIcon");
    ASSERT_TRUE(Comes("Ziraza's Castle is now closed,\nbut it will open again soon!"));
    game.Back();
    game.Pass(0.5);
    home.Arrive(AtHome::Quiet);
    EXPECT_FALSE(game.Sees("ZerirarCastleIcon"));
}

// ---- Joining ----

TEST_F(ZirazasCastle, TheInvitationComesOnceAndAgainAfterTenLevels) {
    Controller::ResetStartPopupSessionState();
    home.Arrive();
    ASSERT_TRUE(Comes("StartBtn"));
    EXPECT_EQ(Logged("event_intro").at(0).analyticsClass, "auto");
    home.Rest();
    for (int level = 1; level <= 10; level++) {
        EXPECT_FALSE(Controller::Instance->ShouldShowEventStartPopup()) << level;
        ProcessConfig::OnLevelEndTrigger();
    }
    EXPECT_TRUE(Controller::Instance->ShouldShowEventStartPopup());
}

TEST_F(ZirazasCastle, NobodyJoinsOnceTheEventIsOver) {
    NetworkData::SetIsOnline(true);
    for (const bool hasAccepted : {false, true}) {
        GameClock::SetTime(Wednesday);
        home.Arrive(AtHome::Quiet);
        game.Tap("ZerirarCastleIcon");
        ASSERT_TRUE(Comes("StartBtn"));
        if (hasAccepted) {
            game.Tap("StartBtn");
            ASSERT_TRUE(Comes("TapToContinueBtn")) << game.Seen();
        }
        GameClock::SetTime(Climb().EndTime().As(DateTime::Kind::Utc).AddSeconds(1));
        if (hasAccepted) game.Tap("TapToContinueBtn");
        EXPECT_TRUE(Comes("Ziraza's Castle is now closed,\nbut it will open again soon!"));
        EXPECT_FALSE(Climb().HasJoined() || game.Sees("StartBtn"));
        game.Picture("climb-too-late.png");
        home.Rest();
    }
}

TEST_F(ZirazasCastle, NobodyJoinsWithoutAConnection) {
    game.Tap("ZerirarCastleIcon");
    ASSERT_TRUE(Comes("StartBtn"));
    NetworkData::SetIsOnline(false);
    game.Tap("StartBtn");
    EXPECT_TRUE(Comes("You need an internet connection to start Ziraza's Castle!"));
    home.Rest();
    EXPECT_FALSE(Climb().HasJoined());
}

TEST_F(ZirazasCastle, ThePlatformsAheadTellWhatItTakes) {
    StandAt(2, 77, 5);
    game.Tap("ZerirarCastleIcon");
    ASSERT_TRUE(Comes("77/100"));
    EXPECT_EQ(Shown("Climber"), 9);
    const auto tap = [&](const char* platform) { game.Tap(platform), game.Pass(0.6); };
    tap("PlatformButton2");
    EXPECT_TRUE(game.Sees("There are 77 players in the challenge"));
    tap("PlatformButton5");
    EXPECT_TRUE(game.Sees("Beat levels on your first try to advance"));
    game.Picture("climb-tip.png");
    tap("PlatformButton5");
    EXPECT_FALSE(game.Sees("PlatformTooltip"));
    tap("PlatformButton1");
    EXPECT_FALSE(game.Sees("PlatformTooltip"));
}

// ---- After a level ----

TEST_F(ZirazasCastle, AWinClimbsOnePlatformAndPaysWhatWaitsThere) {
    OptionalMilestone& waiting = Definition().OptionalMilestones[0];
    waiting.MilestoneOrder = 4, waiting.Condition->EventId = "004";
    waiting.RewardByUserType->Default = {.RewardName = "undo", .MilestoneRewardQuantity = 2};
    Definition().SetRewardsForUser(UserType::None);
    StandAt(3, 80, 5);
    const int undos = Has("undo");
    ComeHomeAfter(true);
    ASSERT_TRUE(Comes("x2"));
    game.Picture("climb-reward.png");
    EXPECT_EQ(Shown("Climber"), 7);
    game.Back();  // not while they jump
    ASSERT_TRUE(Comes("TapToContinue"));

    const int remaining = Climb().CurrentEventRemainingParticipantsCount;
    EXPECT_LT(remaining, 80);
    EXPECT_TRUE(game.Sees(std::to_string(remaining) + "/100"));
    EXPECT_EQ(Logged("milestone_move"),
              (std::vector<EventProperties>{{"milestone_move", "zerirar_castle", "3", "45", "80", remaining, 80.0f, "5"}}));
    home.Rest();
    home.Arrive();
    home.Rest();
    EXPECT_EQ(Climb().CurrentPlatform, 4);
    EXPECT_EQ(Has("undo"), undos + 2);
}

TEST_F(ZirazasCastle, TheClimbEndsAlsoWhenNoPlaceIsFreeForABubble) {
    StandAt(1, 90, 5);
    ComeHomeAfter(true);
    ASSERT_TRUE(Comes("ZerirarCastleScreen"));
    for (const Ref<Animator>& part : game.Find("ZerirarCastleScreen")->GetAllBelow<Animator>())
        if (part->Name() == "Bubbles")
            for (SceneObject* slot : part->Object().Children()) slot->Find("Bubble")->SetActive(true);
    ASSERT_TRUE(game.Sees("Bubble"));
    EXPECT_TRUE(Comes("TapToContinue"));
}

TEST_F(ZirazasCastle, ALostLevelEndsTheRunUntilTheCoolOffIsOver) {
    StandAt(0, 100, 5);
    ComeHomeAfter(false);
    ASSERT_TRUE(Comes("You failed the challenge. Better luck next time!"));
    EXPECT_FALSE(game.Sees("SuccessUser"));
    EXPECT_EQ(Logged("milestone_drop").at(0).analyticsClass, "0");
    home.Rest();
    EXPECT_TRUE(Climb().IsCooldownTimerRunning());
    EXPECT_FALSE(Controller::Instance->ShouldShowEventStartPopup());

    game.BeAway(0.5);
    EXPECT_TRUE(Comes("START"));
    EXPECT_EQ(Climb().CurrentEventRemainingParticipantsCount, 100);
    EXPECT_EQ(Climb().CurrentEventFinalParticipantsCount, 0);
}

TEST_F(ZirazasCastle, ARunWhoseTimeIsUpSaysFinishedUntilThePlayerHasLooked) {
    StandAt(2, 80, 5);
    game.BeAway(48);
    ASSERT_TRUE(game.Until([] { return !Climb().HasJoined(); }));
    home.Rest();
    EXPECT_TRUE(game.Sees("Finished"));
    game.Tap("ZerirarCastleIcon");
    ASSERT_TRUE(Comes("You failed the challenge!\nZiraza's Castle will open in:"));
    game.Pass(1);
    EXPECT_FALSE(game.Sees("Finished"));
}

TEST_F(ZirazasCastle, TheSeventhWinCountsAlsoWhenTheTimeRanOutBeforeItWasShown) {
    StandAt(6, 12, 3);
    const int coins = Has("coins");
    Climb().SetJoinTime(GameClock::UtcNow().AddDays(-2));
    ComeHomeAfter(true);
    ASSERT_TRUE(Comes("3335", 20));
    EXPECT_TRUE(game.Sees("Sharing this reward with 2 others!"));
    home.Rest();
    EXPECT_EQ(Has("coins"), coins + 3335);
    EXPECT_EQ(Climb().CurrentPlatform, 7);
}

TEST_F(ZirazasCastle, OneOtherWinnerIsNotSeveral) {
    StandAt(6, 12, 2);
    ComeHomeAfter(true);
    EXPECT_TRUE(Comes("Sharing this reward with one other!", 20));
}

TEST_F(ZirazasCastle, InTheLevelTheFallComesBeforeTheOfferToTryAgain) {
    StandAt(4, 50, 5);
    EnterLevel();
    EXPECT_EQ(Logged("level_difficulty_increment").size(), 1);
    LostLevel::Instance->OnGameOver();
    ASSERT_TRUE(Comes("TapToContinue"));
    EXPECT_FALSE(game.Sees("GameOver"));
    game.Back();
    EXPECT_TRUE(Comes("GameOver"));
    EXPECT_EQ(Climb().CurrentPlatform, 0);
}

TEST_F(ZirazasCastle, ALostTryCountsOnceThoughTheFallIsShownInBetween) {
    StandAt(4, 50, 5);
    EnterLevel();
    BoardManager::Instance->Deck_Cards.clear();
    GivingUp::Instance->OnExitButtonClick(false, false);
    ASSERT_TRUE(Comes("TapToContinue"));
    game.Back();
    EXPECT_TRUE(Comes("GameOver"));
    EXPECT_EQ(ServerDataConfig::CurrentLevelRetries(), 1);
}

TEST_F(ZirazasCastle, AClimbWhoseEventWasTakenBackIsNotAskedAboutALostLevel) {
    StandAt(4, 50, 5);
    EnterLevel();
    Definition().IsEnabled = false;
    LostLevel::Instance->OnGameOver();
    EXPECT_TRUE(Comes("GameOver"));
    EXPECT_EQ(Climb().CurrentPlatform, 4);
}

// The level has no album to open it into.
TEST_F(ZirazasCastle, AnEnvelopeThatIsReachedInTheLevelOpensAtHome) {
    Stamps::Join();
    home.Arrive();
    home.Rest();
    StandAt(3, 50, 5);
    EnterLevel();
    LeaveLevelAsWinner();
    ASSERT_TRUE(Comes("TapToContinue"));
    EXPECT_EQ(Stamps::Progress().RewardEnvelopeDetailsList.Count(), 1);
    game.Tap("TapAnywhereButton");
    ASSERT_TRUE(GetsHome());
    Stamps::OpenEnvelope(game);
    home.Rest();
    EXPECT_EQ(Stamps::Progress().CurrentCollectedStamps, 2);
    EXPECT_TRUE(Stamps::IsFree());
}

TEST_F(ZirazasCastle, WithoutItsScreenALostLevelStillCountsAndGoesOn) {
    Spoil("MainEventScreen");
    StandAt(2, 80, 5);
    EnterLevel();
    LostLevel::Instance->OnGameOver();
    EXPECT_TRUE(Comes("GameOver"));
    EXPECT_FALSE(Climb().HasJoined());
}

TEST_F(ZirazasCastle, WithoutAnyScreenTheWinnerGetsHomeAndKeepsThePrize) {
    Spoil("MainEventScreen");
    Spoil("RewardView");
    StandAt(6, 12, 4);
    EnterLevel();
    LeaveLevelAsWinner();
    ASSERT_TRUE(GetsHome());
    home.Rest();
    game.BeAway(10 * 24);  // past the cool-off and the event
    game.Pass(3);
    home.Arrive(AtHome::Quiet);
    EXPECT_TRUE(Climb().IsPrizeOwed());
}

// ---- The prize ----

TEST_F(ZirazasCastle, TheShareIsRoundedUpAndEveryPlaceIsFilled) {
    const struct {
        int winners, share, faces;
    } cases[] = {{1, 10000, 0}, {3, 3335, 2}, {40, 250, 14}, {0, 0, 0}};
    for (const auto& one : cases) {
        OweThePrize(one.winners);
        Climb().HasUserClaimedRewards = false;
        const int coins = Has("coins");
        home.Arrive();
        ASSERT_TRUE(Comes("WillShare"));
        ZerirarCastleRewardView::Instance->Show(5, 1);  // changes nothing
        game.Pass(2.6);
        EXPECT_EQ(game.Sees("You are the only winner of the entire grand prize!"), one.winners < 2);
        const auto hasFace = [](const SceneObject* place) {
            return place->IsActive() && !place->Find("Avatar")->Get<Image>()->Sprite().ends_with("Frame_BG");
        };
        const auto winners = ZerirarCastleRewardView::Instance->Object().Find("RewardView/Panel/Winners");
        EXPECT_EQ(std::ranges::count_if(winners->Children(), hasFace), one.faces);
        if (one.faces == 14) game.Picture("climb-many-winners.png");
        home.Rest();
        EXPECT_EQ(Has("coins"), coins + one.share);
        EXPECT_TRUE(InputController::CanInput);
    }
}

TEST_F(ZirazasCastle, AFlightThatFailsLeavesThePrizePaidAndTheInputFree) {
    OweThePrize(4);
    const int coins = Has("coins");
    home.Arrive();
    ASSERT_TRUE(Comes("WillShare"));
    Problems::Expect("GiveRewardToUser");
    SceneObject::Destroy(ZerirarCastleRewardView::Instance->Object().Find("Duplicate/DuplicateCoins"));
    game.Pass(0.1);
    game.Back();
    game.Pass(0.5);
    EXPECT_EQ(Logged("GiveRewardToUser").size(), 1);
    EXPECT_TRUE(InputController::CanInput);
    home.Rest();
    home.Arrive();
    home.Rest();
    EXPECT_EQ(Has("coins"), coins + 2500);
}

TEST_F(ZirazasCastle, AReturningWinnerGetsTheShareWithoutAShowAndNoInvitationToLastWeeksEvent) {
    OweThePrize(3);
    const int coins = Has("coins");
    game.BeAway(8 * 24);
    Controller::ResetStartPopupSessionState();
    Preferences::SetInt(Constants::PlayerPrefsKeys::IS_LAPSER_V2_SESSION, 1);
    home.Arrive();
    EXPECT_EQ(Has("coins"), coins + 3335);
    home.Rest();
    EXPECT_FALSE(ZerirarCastleRewardView::Instance);
    EXPECT_TRUE(Logged("event_intro").empty());

    home.Arrive();
    home.Rest();
    EXPECT_EQ(Logged("event_intro").size(), 1) << "the next visit finds this week's";
    EXPECT_FALSE(Climb().IsEventOver());
}

TEST(LongPaidOnce, TheCastlesGrandPrize) {
    const auto start = [](Game& game) {
        Device::SetClock(Wednesday);
        Words::OnlyEvents(game.Backend(), "zerirar_castle");
        ASSERT_TRUE(game.Until(
            [] { return (DashboardUI::Instance || GameUIManager::Instance) && !ProcessConfig::Instance->IsSceneUpdating; }, 60));
    };
    const auto prepare = [](Game& game) {
        Words::BringPlayerTo(18);
        ProcessConfig::Instance->LoadScene("Dashboard", false);
        ASSERT_TRUE(game.Until([&] { return game.Sees("ZerirarCastleIcon") && !ProcessConfig::Instance->IsSceneUpdating; }));
        StandAt(6, 12, 4);
        NoteWin();
    };
    const auto take = [](Game& game) {
        DashboardAutoOpen::Instance->AddNondelayableEvent(PopupName::ZERIRAR_CASTLE_PROGRESSION);
        const Running walk = Start(Words::Home());
        EXPECT_TRUE(game.Until([&] { return !walk; }, 120));
    };
    ExpectPaidOnce({.Start = start, .Prepare = prepare, .Take = take, .Pays = {{"coins", 2500}}});
}
