/*
 * Drives the train race's rules by direct calls and reads the result from the player's record, the
 * rivals' scores and the reported analytics. A station is entered, levels are won, lost or quit,
 * and the outcome that follows is either collected as a chest or committed as a cooldown. The
 * fixture fixes the date, the player's level and the rivals' noise, so scores and end times can be
 * compared exactly. Tests change the loaded race config in place, and usually do so before
 * entering the station that is to follow it. Time moves only where a test skips or passes it.
 */
#include <climits>

#include "engine/scene/Stage.h"
#include "game/events/davi/DaviDailyPuzzleController.h"
#include "game/events/trainrace/TrainRaceRewards.h"
#include "game/playerdata/SavedRecord.h"
#include "game/playerdata/record/ConstantUpdatedData.h"
#include "game/playerdata/record/EventUserProgressCollection.h"
#include "game/playerdata/record/ServerData.h"
#include "game/rewards/RewardKind.h"
#include "game/rewards/TimedPeriod.h"
#include "tests/game/events/WithEvents.h"
#include "tests/game/events/trainrace/WithRace.h"

using namespace Racing;
using TrainRaceRewardGranter::TryGrantStageReward;

namespace {

// On a Friday, a day into the window, in an empty scene: no screen answers the rules.
struct TrainRaceRules : testing::Test {
    // The rules pick buckets and windows from this level and time. The window that is open now
    // ends on the 10th of March at 08:00, exactly five days later, which the tests about its end
    // count on.
    AtHome home{44, [] { GameClock::SetTime(DateTime(2027, 3, 5, 8, 0, 0, DateTime::Kind::Utc)); }};

    void SetUp() override {
        WithEvents(home, {"train_race"});
        while (Stage::Scene().ChildCount() > 0) SceneObject::Destroy(Stage::Scene().Child(0));
        // Without noise the rivals' scores depend on the play alone, so whole lists of them can be
        // compared.
        Race().Bot->Noise = 0;
    }
    // Hands out the live config rather than a copy, so a change made through it reaches the rules.
    // The level must be the home's 44, or another bucket might be changed than the one being raced
    // in.
    static TrainRaceStageConfig& FirstStation() { return *Race().GetStageConfig(0, 44); }
    // Doesn't wait for the fetch to end. Callers pass some game time before they look at the
    // record.
    static void Refetch() {
        EventManager::Instance->FetchAndPrepareEvents([](bool) {});
    }
};

}

TEST(TrainRaceEvent, ChoosesABucketByLevel) {
    // The first station mixes closed ranges, a null and two buckets without a range. The second
    // has no bucket without a range, and the third is null altogether.
    const auto race = FromJson<TrainRaceEvent>(R"({"Stages": [
        {"Buckets": [{"LevelStart": 10, "LevelEnd": 20, "TicketTarget": 1}, null, {"TicketTarget": 2},
                     {"LevelStart": 15, "LevelEnd": 40, "TicketTarget": 3}, {"TicketTarget": 4}]},
        {"Buckets": [null, {"LevelStart": 10, "LevelEnd": 20, "TicketTarget": 5}, {"LevelStart": 21, "LevelEnd": 40}]},
        null]})");
    // Both ends of a range belong to it, so 10 and 20 give target 1, while 21 falls through to the
    // range from 15 to 40. Levels 5 and -1 fit no range and get the first bucket without one,
    // target 2 and not 4. Station 1 has no such bucket, so level 5 gets its first usable one,
    // target 5. Stations 2, 3 and -1 yield 0.
    const struct {
        int stage, level, target;
    } cases[] = {{0, 10, 1}, {0, 20, 1}, {0, 21, 3}, {0, 5, 2}, {0, -1, 2}, {1, 5, 5}, {2, 15, 0}, {3, 15, 0}, {-1, 15, 0}};
    for (const auto& [stage, level, target] : cases) {
        const auto bucket = race.GetStageConfig(stage, level);
        EXPECT_EQ(bucket ? bucket->TicketTarget : 0, target) << stage << " at " << level;
    }
    // Parts that the JSON leaves out stay null, and a null station has no popup to offer.
    EXPECT_FALSE(race.Bot);
    EXPECT_FALSE(race.GetStagePopup(2));
}

TEST_F(TrainRaceRules, EveryShippedStationCanBeWonLostAndCollected) {
    ASSERT_EQ(Race().StageCount(), 3);
    for (const auto& station : Race().Stages) {
        // The last bucket is open to every level, so nobody is left without a station.
        EXPECT_EQ(station->Buckets.back()->LevelStart, -1);
        for (const auto& bucket : station->Buckets) {
            // The player takes one of the seats, hence the 1 on top of the rivals.
            EXPECT_EQ(bucket->PlayerCount, 1 + BuildInitialBots(bucket).Count());
            // Clamping leaves a number unchanged only if it is within the range, so this demands 3
            // to 5 racers and prints the odd count if it fails.
            EXPECT_EQ(bucket->PlayerCount, std::clamp(bucket->PlayerCount, 3, 5));
            EXPECT_GE(bucket->Bot->NearCount, 1) << "somebody has to win a lost race";
            EXPECT_GE(std::min(bucket->MaxWins, bucket->MaxLosses), 2);
            const List<Reward> rewards = TrainRaceRewardFlatten::BuildPackRewards(bucket->Reward.value());
            EXPECT_FALSE(rewards.empty());
            // A misspelt reward name in the config would come out as Unknown here.
            for (const Reward& reward : rewards) EXPECT_NE(RewardKind::Of(reward.Name).Is, RewardKind::Unknown) << reward.Name;
        }
    }
}

TEST_F(TrainRaceRules, AStreakCountsOnceAndUndoTakesBackWhatItGave) {
    OnStreakCompleted(1, 1);
    EXPECT_EQ(InLevelTicketsCollected(), 0) << "not joined";
    EnterStage(0);
    Race().TicketsPerStreak = 3;
    OnLevelStart();
    // Five calls give 9 tickets, so three of them counted at 3 each. The repeated 1 adds nothing,
    // and -4 and 0 together add only one streak.
    for (const int ordinal : {1, 1, 2, -4, 0}) OnStreakCompleted(1, ordinal);
    EXPECT_EQ(InLevelTicketsCollected(), 9);
    // Only the first undo of 2 takes its 3 tickets back. The second finds nothing left to undo,
    // and 7 was never earned.
    for (const int ordinal : {2, 2, 7}) OnStreakReverted(ordinal);
    EXPECT_EQ(InLevelTicketsCollected(), 6);

    // A restored buffer is a bare number that no streak is tied to, so undoing streak 1 can't take
    // from it.
    RestoreInLevelTicketBuffer(6);
    OnStreakReverted(1);
    EXPECT_EQ(InLevelTicketsCollected(), 6) << "earned before the interruption";
    OnLevelWin();
    // A second win for the same level changes nothing. The tickets are banked once, the win is
    // counted once and the buffer is empty afterwards.
    OnLevelWin();
    EXPECT_EQ(Record().TicketsInStage, 6);
    EXPECT_EQ(Record().PendingDooberTickets, 6);
    EXPECT_EQ(Record().WinCount, 1);
    EXPECT_EQ(InLevelTicketsCollected(), 0);
    EXPECT_EQ(LastTold("doober_collected", "event").family, "n_1_s1");
    // The sum stops at the largest int, where plain addition would overflow.
    EXPECT_EQ(SafeAdd(INT_MAX - 1, 5), INT_MAX);
}

TEST_F(TrainRaceRules, ALostLevelIsSavedAtOnce) {
    EnterStage(0);
    OnLevelStart();
    OnLevelLose();
    // Reads the stored copy instead of the live record, and no save is asked for in between. A
    // player who closes the game right after losing still has the loss.
    EXPECT_EQ(SavedRecord::ReadLocal()->ConstantData->UserEventProgressList->TrainRace->LossCount, 1);
}

TEST_F(TrainRaceRules, TheDogsPuzzleLeavesTheRaceAlone) {
    EnterStage(0);
    // Comparing the whole record as text catches a change to any field that is written out, not
    // just to the tickets.
    const std::string before = ToJson(Record());
    DaviDailyPuzzleController::SetIsDaviPuzzleLevel(true);
    OnStreakCompleted(1, 1);
    EXPECT_EQ(InLevelTicketsCollected(), 0);
    OnLevelWin();
    OnLevelLose();
    OnLevelQuit();
    EXPECT_EQ(ToJson(Record()), before);
}

TEST_F(TrainRaceRules, RivalsFollowThePlayerButOnlyArriveAfterALoss) {
    FirstStation().TicketTarget = 30;
    // With one loss allowed, the quit below decides the station.
    FirstStation().MaxLosses = 1;
    EnterStage(0);
    WinLevel(4);
    EXPECT_EQ(GetCurrentBotScores(), (List<int>{5, 3, 2}));
    WinLevel(6);
    EXPECT_EQ(GetCurrentBotScores(), (List<int>{8, 6, 3})) << "halves go to the even number";
    OnLevelQuit();
    // Quitting counts as a loss. Only then does the leader reach the target of 30, so that the
    // lost race has a winner.
    EXPECT_EQ(GetCurrentBotScores(), (List<int>{30, 22, 9}));

    EnterStage(0);
    WinLevel(40);
    // The player is past the target with 40, yet the best rival stops at 29, one short of it.
    EXPECT_EQ(GetCurrentBotScores(), (List<int>{29, 23, 13}));
}

TEST_F(TrainRaceRules, DecidesAStationAfterEachLevel) {
    FirstStation().MaxWins = FirstStation().MaxLosses = 2;
    const struct {
        List<int> levels;  // the streaks of a won one; -1 is lost
        // The target is 8 tickets. 4 and 4 reach it with the last win allowed, while 4 and 3 make
        // 7 and run out of wins. In the third case the second loss ends the station, so the win
        // with 5 streaks after it is ignored and the tally stays at one win.
        StageOutcome outcome;
        const char *reported, *tally;
    } cases[] = {{{4, -1, 4}, StageOutcome::Win, "win", "2W1L"},
                 {{4, -1, 3}, StageOutcome::Loss, "loss_win_budget", "2W1L"},
                 {{-1, 7, -1, 5}, StageOutcome::Loss, "loss_loss_budget", "1W2L"}};
    for (const auto& [levels, outcome, reported, tally] : cases) {
        EnterStage(0);
        for (const int streaks : levels) streaks < 0 ? OnLevelLose() : WinLevel(streaks);
        EXPECT_EQ(GetCurrentOutcome(), outcome) << reported;
        EXPECT_FALSE(IsRaceActive());
        EXPECT_EQ(LastTold("event", "stage_end").analyticsClass, reported);
        EXPECT_EQ(LastTold("event", "stage_end").value3, tally);
    }

    // Until this call the lost station keeps its tickets for the screens to show. Committing moves
    // the 7 of the last case to TicketsLost and starts the cooldown.
    CommitPendingLossCooldown();
    EXPECT_EQ(CooldownLeft(), TimeSpan::FromMinutes(30));
    EXPECT_EQ(Record().TicketsInStage, 0);
    EXPECT_EQ(Record().TicketsLost, 7);
    EXPECT_EQ(Record().RunNumber, 2);
}

TEST_F(TrainRaceRules, IdlenessCountsFromTheLastLevelsEndAndCostsNoCooldown) {
    Race().IdleTimeoutMinutes = 30;
    EnterStage(0);
    // 29 minutes is just short of the limit, and the win then restarts the count. Starting a level
    // doesn't, so 29 more minutes and the one during the level make 30, and the second win comes
    // too late for its ticket.
    Skip(TimeSpan::FromMinutes(29));
    WinLevel(1);
    Skip(TimeSpan::FromMinutes(29));
    OnLevelStart();
    OnStreakCompleted(1, 1);
    Skip(TimeSpan::FromMinutes(1));
    OnLevelWin();
    EXPECT_EQ(Record().TicketsInStage, 1);
    EXPECT_EQ(LastTold("event", "stage_end").analyticsClass, "loss_idle_timeout");
    CommitPendingLossCooldown();
    // The cooldown is written down but is already over, so the player may join again at once.
    EXPECT_TRUE(HasCooldownRecord());
    EXPECT_FALSE(IsInCooldown());

    // Zero turns the timeout off, so even a whole day doesn't end the station.
    Race().IdleTimeoutMinutes = 0;
    EnterStage(0);
    Skip(TimeSpan::FromDays(1));
    EXPECT_FALSE(ResolveIdleIfExpired());
}

TEST_F(TrainRaceRules, TheLastWinStartsItsCooldownEvenWhenAListenerThrows) {
    Problems::Expect("TrainRaceLogic.StartWinSequence");
    OnStageOutcome.Add([](StageOutcome, LossReason) { throw std::runtime_error("a broken screen"); });
    // Static, because the listener stays registered after this function returns and would
    // otherwise write to a dead local.
    static int heard = 0;
    OnStageOutcome.Add([](StageOutcome, LossReason) { ++heard; });
    WinLastStation();
    EXPECT_EQ(heard, 1) << "by the listener after it";
    EXPECT_TRUE(IsInCooldown());
    // The record is already back at the first station, while the display calls still describe the
    // finished one, with its 16 tickets and four rivals, so that its chest can be shown.
    EXPECT_EQ(Record().CurrentStageIndex, 0);
    EXPECT_EQ(GetDisplayStationIndex(), 2);
    EXPECT_EQ(GetDisplayPlayerTickets(), 16);
    EXPECT_EQ(GetCurrentBots().Count(), 4);

    WinLastStation();
    EXPECT_EQ(AnalyticsSDK::Reported("event_end").size(), 1u) << "once in a window";
    EXPECT_EQ(LastTold("event_end", "player").value, 3);
}

TEST_F(TrainRaceRules, TheLastChestIsThatOfTheRunsBucketAndIsPaidOnce) {
    Race().GetStageConfig(2, 44)->Reward = MilestoneReward{.RewardName = "infinite_life", .MilestoneRewardQuantity = 600};
    WinLastStation();
    const auto paid = TryGrantStageReward(2);
    EXPECT_EQ(paid.value().Rewards(), (List<Reward>{{"infinite_life", 600}})) << "and no envelope without stamps";
    EXPECT_TRUE(TimedPeriod::Lives.IsOn());
    EXPECT_EQ(LastTold("reward_granted", "event").family, "n_1_s3");
    // Paying drops the level that fixed the bucket for this run, and a second call finds nothing
    // to pay.
    EXPECT_EQ(Record().BucketLevel, -1);
    EXPECT_FALSE(TryGrantStageReward(2));
}

TEST_F(TrainRaceRules, AChestPaysWhatIsSoundOfIt) {
    WinStation(0);
    Problems::Expect("bailed out");
    EXPECT_FALSE(TryGrantStageReward(3));
    MilestoneReward& chest = *FirstStation().Reward;
    chest.NestedRewards = {"", "undo", "wild"};
    // Nothing here can be paid: the first entry has no name, the second has quantity 0 and the
    // third has no quantity. The grant is refused and the win stays uncollected instead of being
    // used up.
    chest.NestedRewardsQuantity = {5, 0};
    EXPECT_FALSE(TryGrantStageReward(0));
    EXPECT_TRUE(HasUncollectedStageWin());

    chest.NestedRewardsQuantity = {5, 2};
    FirstStation().OptionalRewards = FromJson<List<OptionalMilestone>>(R"([
        {"Condition": {"EventId": "013"}, "RewardByUserType": {"Default": {"RewardName": "coins", "MilestoneRewardQuantity": 9}}},
        {"Condition": {"EventId": "006"}, "RewardByUserType": {"Default": {"RewardName": "wild", "MilestoneRewardQuantity": 1}}},
        {"Condition": {"EventId": "013"}}])");
    // The nameless 5 and the wild without a quantity are skipped. Of the optional rewards only the
    // coins for event 013 are added; the last entry names no reward.
    EXPECT_EQ(TryGrantStageReward(0).value().Rewards(), (List<Reward>{{"undo", 2}, {"coins", 9}}));
}

TEST_F(TrainRaceRules, ARosterServesOnlyItsOwnStation) {
    // Entering station 0 throws away a roster meant for station 1, and its rivals stay nameless.
    StorePendingBots(1, {{"a", "Ann"}, {"", "Nobody"}});
    EnterStage(0);
    EXPECT_EQ(Record().Bots[0].Name, "");
    EXPECT_FALSE(HasPendingBotsForStage(1));
    // Ignored, since the current station is 0. That is why b isn't among the used ids below, while
    // a is, though Ann never raced.
    InstallBotsForCurrentStage(1, {{"b", "Ben"}});
    StorePendingBots(1, {{"c", "Cy"}});
    EnterStage(1);
    EXPECT_EQ(Record().Bots[0].Name, "Cy");
    EXPECT_EQ(GetUsedBotIds(), (List<std::string>{"a", "c"}));
}

TEST_F(TrainRaceRules, ARunOutlivesItsWindowUntilItsChestIsCollected) {
    WinStation(0);
    const std::string end = Record().EventEndTimeInUTCString;
    EXPECT_EQ(end, "2027-03-10 08:00:00");
    // Five days lead to the very moment the window ends, and two more to the 12th, inside the next
    // one. Neither fetch may replace the run while its chest is waiting.
    for (const int days : {5, 2}) {  // the pause, then the next window
        Skip(TimeSpan::FromDays(days));
        Refetch();
        home.game.Pass(0.2);
        ASSERT_TRUE(HasUncollectedStageWin());
        EXPECT_TRUE(IsEventWindowOver(Race()));
        EXPECT_EQ(Record().EventEndTimeInUTCString, end);
    }
    EXPECT_TRUE(TryGrantStageReward(0));
    EXPECT_TRUE(Record().IsEventOver());
    // With the chest paid, the same fetch starts a fresh run that takes the new window's end.
    Refetch();
    home.game.Pass(0.2);
    EXPECT_FALSE(IsEventWindowOver(Race()));
    EXPECT_FALSE(Record().HasCollectedStageReward);
    EXPECT_EQ(Record().EventEndTimeInUTCString, "2027-03-17 08:00:00");
}

TEST_F(TrainRaceRules, ALossAfterTheWindowLeavesNoCooldown) {
    EnterStage(0);
    // This is twelve hours past the end. Coming to the foreground settles the open race as lost,
    // and the event stays visible only until that loss is committed.
    Skip(TimeSpan::FromDays(5.5));
    OnAppForeground();
    EXPECT_TRUE(ShouldKeepEventVisibleAfterTimeOver(Race()));
    CommitPendingLossCooldown();
    EXPECT_FALSE(HasCooldownRecord());
    EXPECT_TRUE(Record().IsEventOver());
    EXPECT_FALSE(ShouldKeepEventVisibleAfterTimeOver(Race()));
}

TEST_F(TrainRaceRules, AFreshStartForgetsTheRunButNotTheRules) {
    WinLastStation();
    Record().HasSeenHowToPlay = true;
    ResetProgressFresh(Race(), Record());
    EXPECT_FALSE(Record().IsEventStarted || HasCooldownRecord() || HasUncollectedStageWin());
    EXPECT_TRUE(Record().HasSeenHowToPlay);
}
