#include "tests/game/events/Challenger.h"

#include "engine/Engine.h"
#include "engine/Journey.h"
#include "engine/motion/Animator.h"
#include "engine/net/Http.h"

#include "engine/draw/Markup.h"
#include "game/events/royalchallenge/Protocol.h"
#include "game/events/royalchallenge/VozudChallengeManager.h"
#include "game/foundation/FileHandler.h"
#include "game/foundation/GameClock.h"
#include "game/foundation/Settings.h"
#include "game/foundation/TimeManager.h"
#include "game/rewards/Payment.h"
#include "game/rewards/RewardKind.h"
#include "game/rewards/TimedPeriod.h"
#include "game/screens/InputController.h"
#include "game/screens/StackManager.h"
#include "game/social/UserProfileInfo.h"
#include "game/social/board/GroupBoard.h"
#include "game/social/board/LeaderboardUserRow.h"
#include "tests/backend/GameClient.h"
#include "tests/game/rewards/PaidOnce.h"

namespace {

struct VozudChallenge : testing::Test {
    Game game;
};

int Owned(const char* reward) { return RewardKind::Of(reward).Balance(); }
GroupBoard& Board(const Game& game) { return *game.Find("Standings")->Get<GroupBoard>(); }

void AnswerOnce(std::string ending, std::string text) {
    Http::AnswerWith([=, isUsed = false](const HttpRequest& request) mutable -> std::optional<Http::Reply> {
        if (!request.Url.ends_with(ending) || std::exchange(isUsed, true)) return {};
        HttpAnswer answer;
        answer.Result = HttpResult::Success, answer.Status = 200, answer.Text = text;
        return Http::Reply{answer};
    });
}

}

// ---- Joining ----

TEST_F(VozudChallenge, TheFirstWinJoinsAndItsGiftGivesTheQueueBack) {
    Challenger me(game, Challenger::Second);
    EXPECT_TRUE(game.Sees("VozudChallengeIcon/Jewel"));
    EXPECT_FALSE(Controller::HeldRoster());
    Controller::Instance->GetVozudChallengeEvent()->EntryReward = {{.DefaultRewardItem = {{"coins", 250}}}};
    Controller::Instance->GetVozudChallengeEvent()->SetRewardsForUser(UserType::None);
    const int coins = Owned("coins");

    me.ComeFromAWin(2);
    ASSERT_TRUE(me.Appears("LeaderboardEntryReward/ClaimBtn"));
    EXPECT_EQ(Payment::CoinsOnTheirWay(), 250);
    me.Rest();
    EXPECT_EQ(Owned("coins"), coins + 250);
    EXPECT_EQ(Payment::CoinsOnTheirWay(), 0);
    EXPECT_EQ(TotalTrophies(), 2);
    EXPECT_EQ(me.WordsOf("VozudChallengeIcon/RankText"), std::to_string(me.Roster().currentPosition));
    const auto started = Told("vozud_challenge", "start", "002");
    ASSERT_EQ(started.size(), 2u);
    EXPECT_EQ(started[0], (EventProperties{.kingdom = "start",
                                           .phylum = "002",
                                           .order = "50",
                                           .family = "2",
                                           .value = 15,
                                           .value2 = me.Roster().currentPosition}));
    EXPECT_EQ(started[1].analyticsClass, "add_bots");
    EXPECT_EQ(started[1].value, me.Roster().currentPosition - 1);

    me.Win(1);
    EXPECT_EQ(Owned("coins"), coins + 250);
    EXPECT_EQ(TotalTrophies(), 3);
}

TEST_F(VozudChallenge, OfflineTheFirstWinDoesNotCountAndPlayTellsWhy) {
    Challenger me(game, Challenger::Second);
    Device::SetInternet(false);
    NetworkData::SetIsOnline(false);
    me.Win(1);
    EXPECT_EQ(TotalTrophies() + PendingTrophies(), 0);
    game.Tap("VozudChallengeIcon");
    game.Pass(1);
    game.Tap("PlayButton");
    EXPECT_TRUE(me.Appears("You need an internet connection to start the Vozud Challenge!"));
}

TEST_F(VozudChallenge, AJoinThatFailsIsMadeUpForAtTheNextVisit) {
    Challenger me(game, Challenger::Second);
    const int undos = Owned("undo");
    game.Backend().Misbehave({.Path = "/vozud-challenge/v2/start", .Connection = Server::Cut::After});
    me.Win(1);
    EXPECT_EQ(State().Slug, "");
    me.Win(2);
    EXPECT_EQ(me.Roster().users[me.Roster().OwnIndex()].baseTrophies, 3);
    EXPECT_EQ(Owned("undo"), undos + 1);
}

TEST_F(VozudChallenge, AJoinAnswerWithoutTheLatestWinDoesNotLowerThePlayer) {
    Challenger me(game, Challenger::Second);
    me.Record().TotalTrophies = 1;
    const Running joining = Start(AsTask(Controller::Instance->StartEvent()));
    me.Record().TotalTrophies = 90;
    ASSERT_TRUE(game.Until([&] { return !joining; }));
    EXPECT_EQ(me.Roster().users[me.Roster().OwnIndex()].baseTrophies, 90);
    EXPECT_EQ(me.Roster().currentPosition, 1);
}

TEST_F(VozudChallenge, AWinThatOutlastsAnUnjoinedWeekJoinsTheNext) {
    Challenger me(game, Challenger::Second);
    const int undos = Owned("undo");
    const int listener = DashboardAutoOpen::OnVisitEnds.Add([] { Engine::BeAway(TimeSpan::FromDays(7)); });
    me.ComeFromAWin(2);
    DashboardAutoOpen::OnVisitEnds.Remove(listener);
    EXPECT_TRUE(me.Appears("LeaderboardEntryReward/ClaimBtn"));
    me.Rest();
    ASSERT_TRUE(RunningProgress());
    EXPECT_FALSE(RunningProgress()->IsEventTimeOver());
    EXPECT_EQ(TotalTrophies(), 2);
    EXPECT_EQ(Owned("undo"), undos + 1);
    EXPECT_TRUE(game.Sees("VozudChallengeIcon/RankText"));
}

TEST_F(VozudChallenge, TrophiesCountOnceHoweverEarlyThePlayerLeaves) {
    Challenger me(game, Challenger::Second);
    me.ComeFromAWin(2);
    ASSERT_TRUE(me.Appears("DooberText"));
    me.ComeHome();
    me.Rest();
    EXPECT_EQ(TotalTrophies(), 2) << "during the very first flight";
    me.ComeFromAWin(3);
    me.ComeHome();
    EXPECT_EQ(TotalTrophies(), 5) << "before it";
}

TEST_F(VozudChallenge, DoubledTrophiesShowHalfAndThenAll) {
    Challenger me(game, Challenger::Second);
    TimedPeriod::DoubleRewards.Grant(600);
    Preferences::SetInt(Constants::PlayerPrefsKeys::IS_2X_INFINITE, 1);
    me.ComeFromAWin(6);
    ASSERT_TRUE(me.Appears("DooberText"));
    EXPECT_EQ(me.WordsOf("DooberText"), "3");
    game.Pass(1.2);
    EXPECT_EQ(me.WordsOf("DooberText"), "6");
    EXPECT_TRUE(game.Until(
        [&] { return game.Find("VozudChallengeIcon/IconAnimator")->Get<Animator>()->Current() == "Trophy_Spin_Jump"; }, 2));
}

// ---- The board ----

TEST_F(VozudChallenge, TheClimbIsShownOnceWithTheInputLocked) {
    Challenger me(game, Challenger::Second);
    me.Win(1);
    const int seen = me.Roster().currentPosition;
    me.Win(99);
    EXPECT_TRUE(game.Sees("VozudChallengeIcon/Jewel"));
    game.Tap("VozudChallengeIcon");
    ASSERT_TRUE(game.Until([&] { return game.Sees("Standings") && !InputController::IsInputEnabled(); }));
    EXPECT_EQ(Board(game).currentUserIndex, seen - 1);
    ASSERT_TRUE(game.Until(InputController::IsInputEnabled, 3));
    for (int index = 0; index < 15; index++) {
        const LeaderboardUserRow& row = *Board(game).userRows[index];
        EXPECT_EQ(row.userRank, index + 1);
        EXPECT_EQ(row.user.Id, me.Roster().users[index].uniqueId);
        EXPECT_FLOAT_EQ(row.Object().Position().y, -116 * (index + 0.5f));
    }
    EXPECT_EQ(Board(game).userRows[0]->user.Score, 100);
    EXPECT_FALSE(game.Sees("OwnRow"));

    game.Back();
    game.Pass(1);
    EXPECT_FALSE(game.Sees("VozudChallengeIcon/Jewel"));
    game.Tap("VozudChallengeIcon");
    EXPECT_FALSE(game.Until([] { return !InputController::IsInputEnabled(); }, 3));
}

TEST_F(VozudChallenge, RowsShowTheirPrizesAndCardsAndThePinnedOneLeadsToThePlayer) {
    Challenger me(game, Challenger::Second);
    me.Win(1);
    me.OpenBoard();
    game.Tap("Row1/GiftBox");
    game.Pass(0.3);
    EXPECT_TRUE(game.Sees("120m"));
    game.Tap("OwnRow/GiftBox");
    game.Pass(0.3);
    EXPECT_TRUE(game.Sees("200") && !game.Sees("120m"));
    game.Back();
    game.Pass(0.5);
    EXPECT_TRUE(game.Sees("Standings") && !game.Sees("RewardTooltip")) << "the back key takes the tooltip first";

    FirebaseData::GetVozudChallengeConfig()->CanViewOtherUserProfile = false;
    game.Tap("Row2/ProfileButton");
    game.Pass(0.3);
    EXPECT_FALSE(game.Sees("ViewProfileButton"));
    EXPECT_EQ(Told("ui_action", "profile_icon").back(), (EventProperties{.kingdom = "profile_icon",
                                                                         .phylum = "002",
                                                                         .analyticsClass = "vozud_challenge",
                                                                         .order = "bot",
                                                                         .family = "1",
                                                                         .value = 2,
                                                                         .value2 = me.Roster().currentPosition,
                                                                         .value3 = me.Roster().users[1].uniqueId}));
    game.Tap("OwnRow");
    game.Pass(1.2);
    EXPECT_FALSE(game.Sees("OwnRow"));

    game.Tap("InfoButton");
    ASSERT_TRUE(me.Appears("Collect trophies"));
    game.Pass(0.5);
    game.Back();
    EXPECT_TRUE(me.Appears("Row1"));
}

TEST_F(VozudChallenge, OfflineTheStandingsLastAnHour) {
    Challenger me(game, Challenger::Second);
    me.Win(1);
    Device::SetInternet(false);
    NetworkData::SetIsOnline(false);
    for (const auto& [minutes, isKnown] : {std::pair(59, true), {61, false}}) {
        Preferences::SetText(PREVIOUS_FETCH_TIME, std::to_string(GameClock::UtcNow().AddMinutes(-minutes).ToBinary()));
        me.OpenBoard();
        EXPECT_EQ(game.Sees("Row1"), isKnown);
        EXPECT_EQ(game.Sees("No Internet!"), !isKnown);
        me.Rest();
    }
}

TEST_F(VozudChallenge, ASignInFromTheBoardComesBackToIt) {
    Challenger me(game, Challenger::Second);
    me.Win(1);
    me.OpenBoard();
    game.Tap("GoogleButton");
    ASSERT_TRUE(me.Appears("Ann Archer"));
    game.Pass(0.5);
    game.Tap("Ann Archer");
    EXPECT_TRUE(game.Until([&] { return !game.Sees("Standings"); }));
    EXPECT_TRUE(me.Appears("Row1", 30)) << game.Seen();
    EXPECT_EQ(TotalTrophies(), 1);
}

TEST_F(VozudChallenge, ASignInThatIsGivenUpLeavesNoSettingsBeneathTheBoard) {
    Challenger me(game, Challenger::Second);
    me.Win(1);
    me.OpenBoard();
    Device::SetInternet(false);
    game.Tap("GoogleButton");
    game.Pass(1);
    game.Tap("NoInternet/CloseBtn");
    game.Pass(1);
    EXPECT_EQ(StackManager::Instance->PeekScreen(), game.Find("LeaderBoard"));
}

TEST_F(VozudChallenge, ASignInThatFailsInTheProfileDoesNotBringTheBoardWhereAnotherWasGivenUp) {
    Challenger me(game, Challenger::Second);
    me.Win(1);
    me.OpenBoard();
    const auto tap = [&](std::initializer_list<const char*> buttons) {
        for (const char* button : buttons) {
            game.Tap(button);
            game.Pass(1);
        }
    };
    Device::SetInternet(false);
    tap({"GoogleButton", "NoInternet/CloseBtn", "LeaderBoard/CloseBtn"});
    Device::SetInternet(true);
    ServerDataConfig::Player().hasSeenSocialFTUI = true;
    tap({"ProfileBtn", "EditButton", "Avatar_FB_button", "Fail", "SignInFailed/CloseBtn"});
    EXPECT_EQ(StackManager::Instance->PeekScreen()->Name(), "EditProfile");
}

TEST_F(VozudChallenge, TheBoardTakesNoTapsBehindAFailedSignIn) {
    Challenger me(game, Challenger::Second);
    me.Win(1);
    me.OpenBoard();
    game.Tap("GoogleButton");
    game.Pass(1);
    game.Tap("Fail");
    game.Pass(1);
    EXPECT_NE(Journey::TapOn("FacebookButton"), "");
    game.Tap("SignInFailed/CloseBtn");
    game.Pass(1);
    EXPECT_EQ(Journey::TapOn("FacebookButton"), "");
}

// ---- Keeping the group ----

static void ExpectUnsavedTrophiesToStay(const Challenger& me) {
    me.Win(1);
    me.Record().TotalTrophies = 300;
    Controller::UpdateUserWithLocalData();
    me.Await(AsTask(Controller::Instance->Fetch(true)));
    EXPECT_EQ(me.Roster().currentPosition, 1);
    EXPECT_EQ(me.Roster().users[me.Roster().OwnIndex()].baseTrophies, 300);
}

TEST_F(VozudChallenge, AServerThatIsBehindDoesNotLowerThePlayer) { ExpectUnsavedTrophiesToStay({game, Challenger::Second}); }
TEST_F(VozudChallenge, NorDoesItUnderTheThirdProtocol) { ExpectUnsavedTrophiesToStay({game, Challenger::Third}); }

TEST_F(VozudChallenge, AnotherGameJoinsTheGroupAndEachSeesTheOthersWins) {
    Challenger me(game, Challenger::Second);
    me.Win(1);
    const std::string& server = Settings::Text("game_server");
    GameClient other{std::stoi(server.substr(server.rfind(':') + 1)), "tablet"};
    other.Login(Json::Parse(
        R"({"ConstantData": {"CurrentLevelIndex": 40, "TotalTrophies": 70}, "UserProfileData": {"UserName": "<u>Ann"}})"));
    const StartEventRequest joining{
        15, 10, {0}, RunningProgress()->EventStartTimeInUTCString, RunningProgress()->EventEndTimeInUTCString, 1, {1, 50}};
    ASSERT_EQ(other.Post("/vozud-challenge/v2/start", ToJson(joining)).Status, 200);
    me.Win(2);
    me.OpenBoard();
    EXPECT_EQ(me.WordsOf("Row1/Score"), "70");
    EXPECT_EQ(me.WordsOf("Row1/PlainName"), Markup::Escape("<u>Ann"));
    auto seen =
        FromJson<VozudChallengeResponse>(other.Post("/vozud-challenge/v2", ToJson(GetEventRequest{State().Slug})).Body).data;
    EXPECT_EQ(seen->users[seen->OwnIndex()].baseTrophies, 3);
}

TEST_F(VozudChallenge, ALeaderGetsNewRivalsJustAhead) {
    Challenger me(game, Challenger::Second);
    me.Win(100);
    FirebaseData::GetVozudChallengeConfig()->ExpandTriggerChances = {{{1, 2}}};
    FirebaseData::GetVozudChallengeConfig()->ExpandSlotsChances = {{{2, 2}}};
    me.Record().TotalTrophies = 200;
    Controller::UpdateUserWithLocalData();
    ServerConfig::Instance->SaveGlobalData();
    game.Pass(0.1);
    me.ComeHome();
    EXPECT_EQ(me.Roster().users.Count(), 18) << "two, and one for the trophies that the server hadn't seen";
    EXPECT_EQ(me.WordsOf("VozudChallengeIcon/RankText"), "4");
    const auto told = Told("vozud_challenge", "expansion");
    ASSERT_EQ(told.size(), 2u);
    EXPECT_EQ(told[1].order, "1");
    EXPECT_EQ(told[1].value, 3);
}

TEST_F(VozudChallenge, ALostRosterFileIsRebuiltWithTheBotsOfTheRecord) {
    Challenger me(game, Challenger::Third);
    me.Win(3);
    EXPECT_EQ(me.Roster().users[me.Roster().OwnIndex()].baseTrophies, 3);
    EXPECT_EQ(Told("game_action", "vozud_challenge", "constructed").at(0).value3, "A:2,B:4,C:6,D:8,bot:3,bfbot:7");
    V3().Bots[0].baseTrophies = 77;
    FileHandler::SaveFile("{broken", "vozud_challenge_data.dat", "ABTestData");
    VozudChallengeManager::Instance->LoadVozudChallengeData();
    ASSERT_FALSE(Controller::HeldRoster());
    me.ComeHome();
    VozudChallengeManager::Instance->LoadVozudChallengeData();
    EXPECT_EQ(me.Roster().users.Count(), 30);
    EXPECT_EQ(me.Roster().users[0].baseTrophies, 77);
    EXPECT_NE(me.Roster().users[0].avatarId, "");
    EXPECT_EQ(me.Roster().currentPosition, me.Roster().OwnIndex() + 1);
}

TEST_F(VozudChallenge, AClockThatCannotBeTrustedHidesItButKeepsGroupAndTrophies) {
    Challenger me(game, Challenger::Second);
    me.Win(4);
    Device::SetInternet(false);
    NetworkData::SetIsOnline(false);
    TimeManager::Instance->SetTestingMode(false);
    me.ComeHome();
    ASSERT_FALSE(TimeManager::Instance->IsTimeReliable());
    EXPECT_FALSE(game.Sees("VozudChallengeIcon"));
    EXPECT_EQ(TotalTrophies(), 4);
    EXPECT_TRUE(Controller::HeldRoster());
}

// ---- The end ----

TEST_F(VozudChallenge, AfterALevelTheFinishedBoardOpensAndTheClaimLetsTheQueueGoOn) {
    Challenger me(game, Challenger::Second);
    me.Win(1), me.Win(500);
    me.LetTheWeekEnd();
    ASSERT_TRUE(State().IsCompleted);
    EXPECT_EQ(TotalTrophies(), 0);
    me.ComeFromAWin(1);
    ASSERT_TRUE(me.Appears("LeaderBoard/ClaimBtn", 20)) << game.Seen();
    EXPECT_EQ(TotalTrophies(), 0) << "too late for this one";
    game.Pass(5);
    game.Back();
    game.Pass(1);
    const int coins = Owned("coins");
    game.Tap("LeaderBoard/ClaimBtn");
    ASSERT_TRUE(me.Appears("Tap to claim"));
    EXPECT_EQ(Owned("coins"), coins);
    me.Rest();
    EXPECT_EQ(Owned("coins"), coins + 3000);
    EXPECT_EQ(ServerDataConfig::GetCurrentUserProfileInfo()->LeaderboardWins, 1);

    EXPECT_EQ(TotalTrophies(), 1) << "the next has begun";
    EXPECT_EQ(me.Roster().users.Count(), 15);
    EXPECT_FALSE(me.Roster().isCompleted);
}

TEST_F(VozudChallenge, ACompletionWithoutStandingsOrWithoutASaveIsTriedAgain) {
    Challenger me(game, Challenger::Second);
    me.Win(5);
    Problems::Expect("SaveDataWithAction");
    AnswerOnce("/complete", R"({"status": "success"})");
    me.LetTheWeekEnd();
    EXPECT_FALSE(State().IsCompleted);
    EXPECT_EQ(TotalTrophies(), 5);

    Device::SetInternet(false);  // and the game hasn't noticed yet
    game.Tap("VozudChallengeIcon");
    game.Pass(1);
    EXPECT_TRUE(game.Sees("LeaderBoard") && !game.Sees("LoadingSpinner"));
    Device::SetInternet(true);
    NetworkData::SetIsOnline(true);
    game.Back();
    game.Pass(1);
    me.OpenBoard();
    EXPECT_TRUE(game.Sees("LeaderBoard/ClaimBtn"));
}

TEST_F(VozudChallenge, ARankWithoutAnyPrizeEndsTheChallengeToo) {
    Challenger me(game, Challenger::Second);
    me.Win(1);
    me.LetTheWeekEnd();
    Controller::Instance->GetVozudChallengeEvent()->ParticipationRewardsV2.clear();
    Controller::Instance->GetVozudChallengeEvent()->Duration = 1;  // the next one is over as well
    me.OpenBoard();
    game.Tap("LeaderBoard/ClaimBtn");
    game.Pass(1);
    EXPECT_TRUE(State().IsRewardCollected);
    EXPECT_FALSE(game.Sees("LeaderBoard"));
    me.OpenBoard();
    EXPECT_TRUE(game.Sees("Result/Tick") && !game.Sees("LeaderBoard/ClaimBtn"));
    Device::SetInternet(false);
    NetworkData::SetIsOnline(false);
    me.Rest();
    me.OpenBoard();
    EXPECT_EQ(me.WordsOf("NoInternetPanel/Score"), "1") << game.Seen();
}

TEST_F(VozudChallenge, OneThatWasNeverJoinedOrLeftForFifteenDaysMakesRoomForTheNext) {
    Challenger me(game, Challenger::Second);
    me.LetTheWeekEnd();
    EXPECT_TRUE(game.Sees("VozudChallengeIcon") && !game.Sees("Finished"));
    me.Win(2);
    const DateTime end = RunningProgress()->EndTime();
    GameClock::SetTime(end.AddDays(15));
    EXPECT_FALSE(Controller::Instance->HasUserMissedActivityWindow());
    GameClock::SetTime(end.AddDays(15).AddSeconds(1));
    EXPECT_TRUE(Controller::Instance->HasUserMissedActivityWindow());
}

// The first life makes the player; the later ones find them at home.
static void Begin(Game& game) {
    if (!Preferences::Has("is_challenger")) Challenger(game, Challenger::Second);
    Preferences::SetInt("is_challenger", 1);
    game.Until([] { return Controller::Instance && !ProcessConfig::Instance->IsSceneUpdating; }, 30);
}

TEST(LongVozudChallenge, ThePrizeIsPaidOnce) {
    const auto prepare = [](Game& game) {
        Challenger me(game);
        me.Win(1), me.Win(500);
        me.LetTheWeekEnd();
    };
    const auto take = [](Game& game) {
        Challenger me(game);
        me.Rest();
        if (!game.Sees("OPEN")) return;
        me.OpenBoard();
        me.Rest();
    };
    ExpectPaidOnce({.Start = Begin, .Prepare = prepare, .Take = take, .Pays = {{"coins", 3000}, {"wild", 3}}});
}

TEST(LongVozudChallenge, TheEntryRewardIsPaidOnce) {
    const auto prepare = [](Game& game) {
        Challenger me(game);
        Preferences::SetInt(StaticData::NumOfTrophyCollected, 1);
        me.Record().LevelEndProgressData = MakeShared<ServerDataConfig::LevelEndProgressData>();
    };
    const auto take = [](Game& game) {
        DashboardAutoOpen::Instance->AddNondelayableEvent(PopupName::CHECK_EVENT_PROGRESS);
        DashboardAutoOpen::Instance->DequeEvent();
        Challenger(game).Rest();
    };
    ExpectPaidOnce({.Start = Begin, .Prepare = prepare, .Take = take, .Pays = {{"undo", 1}}});
}

// Six wins a day, one of them hard, with the rivals that the game itself asks for or moves.
static void ExpectTwentyMinutesADayToReachTheUpperHalf(Game& game, Challenger::Protocol protocol) {
    Challenger me(game, protocol);
    constexpr int Weeks = 4;
    double shareAhead = 0;
    for (int week = 0; week < Weeks; week++) {
        for (int day = 0; day < 7; day++) {
            for (const int trophies : {1, 1, 1, 2, 1, 1}) me.Win(trophies), game.BeAway(3.0 / 60);
            game.BeAway(23.7);
        }
        game.Pass(3);
        me.Rest();
        ASSERT_TRUE(State().IsCompleted);
        const VozudChallengeData& roster = me.Roster();
        shareAhead += double(roster.currentPosition - 1) / roster.users.Count() / Weeks;
        me.OpenBoard();
        me.Rest();
        me.ComeHome();
        me.Rest();
    }
    EXPECT_LT(shareAhead, 0.5);
    EXPECT_GT(shareAhead, 0.05) << "winning takes more than that";
}

TEST(LongVozudChallenge, TwentyMinutesADayReachTheUpperHalf) {
    Game game;
    ExpectTwentyMinutesADayToReachTheUpperHalf(game, Challenger::Second);
}

TEST(LongVozudChallenge, SoTheyDoUnderTheThirdProtocol) {
    Game game;
    ExpectTwentyMinutesADayToReachTheUpperHalf(game, Challenger::Third);
}

TEST(VozudChallengeTrophies, CountOnceWhereverTheGameEnds) {
    const auto prepare = [](Game&) {
        RewardController::SetTrophiesWaiting(3);
        Challenger::Record().LevelEndProgressData = MakeShared<ServerDataConfig::LevelEndProgressData>();
    };
    const auto take = [](Game& game) {
        const Challenger me(game);
        me.ComeHome();
        me.Rest();
        EXPECT_EQ(TotalTrophies(), 3);
    };
    ExpectPaidOnce({.Start = Begin, .Prepare = prepare, .Take = take});
}
