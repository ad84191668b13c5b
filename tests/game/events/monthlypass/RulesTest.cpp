/*
 * Checks the pass's arithmetic and conditions by direct calls, without tapping through screens:
 * gems become milestones and then bank coins, and the state of the pass decides what is paid or
 * offered. The tests change shared state through Record() for the month's progress, Definition()
 * for milestones and banks, and Player() for what outlasts the month, then ask MonthlyPassRules or
 * the event objects. Many expected figures rest on the shipped definition, so a change to it
 * alters them too. SetClock moves the date for the checks that depend on time.
 */
#include "engine/data/Json.h"
#include "game/events/shared/MilestoneRewards.h"
#include "game/experiments/StorePack.h"
#include "game/foundation/constants/Store.h"
#include "game/playerdata/Ask.h"
#include "game/rewards/RewardKind.h"
#include "game/screens/ProcessConfig.h"
#include "game/store/StoreConfig.h"
#include "tests/game/events/monthlypass/PassTest.h"

using namespace Pass;
using PassRules = AtHomeTest;

// Keeps the list's order, so a comparison also fixes the order of merged rewards. Each entry ends
// with a space, hence the one at the end of the expected strings.
static std::string Listed(const List<Milestone>& rewards) {
    std::string text;
    for (const Milestone& reward : rewards)
        text += reward.MilestoneReward + "=" + std::to_string(reward.MilestoneRewardQuantity) + " ";
    return text;
}

// Gems left over from one milestone go on to the next. From nothing, 5 gems give 1 to the first, 2
// to the second and leave 2 in the third. With 29 reached, 15 gems give 10 to the last milestone
// and 5 to the bank.
TEST_F(PassRules, GemsFillMilestonesAndThenTheBankUntilItIsFull) {
    // A step costs 20 gems and brings 100 coins. The limit of 250 stops further steps but doesn't
    // cut the one that crosses it: at 200 coins a third step is still paid, so the bank ends at
    // 300.
    Definition().BonusBankForNoBuyIn = Definition().BonusBankForBuyIn = BonusBankDetails{20, 100, 250};
    const struct {
        int reached, gems, order, achieved, coins, bankStep, bankGems;
    } cases[] = {{0, 1, 2, 0, 0, 1, 0},      {0, 5, 3, 2, 0, 1, 0},       {2, 2, 3, 2, 0, 1, 0},       {29, 15, 31, 0, 0, 1, 5},
                 {30, 20, 31, 0, 100, 2, 0}, {30, 60, 31, 0, 300, 4, 20}, {30, 999, 31, 0, 300, 4, 20}};
    // This has to be a copy, since ProcessEventProgress writes into the record and each case
    // starts from the same state.
    const MonthlyPassEventUserProgress fresh = Record();
    for (const auto& one : cases) {
        Record() = fresh;
        Reach(one.reached, 0);
        MonthlyPassRules::ProcessEventProgress(Definition(), one.gems);
        const MonthlyPassEventUserProgress& run = Record();
        EXPECT_EQ(std::tuple(run.CurrentMilestoneOrder, run.MilestoneRequirementAchieved, run.TotalCoinsCollectedInBonusBank,
                             run.CurrentBonusBankMilestoneOrder, run.GemsRequirementAchievedForBonusBank),
                  std::tuple(one.order, one.achieved, one.coins, one.bankStep, one.bankGems))
            << one.gems << " gems after " << one.reached;
        // Reach with 0 leaves no reward waiting, so those counted here come from this call alone.
        EXPECT_EQ(std::ranges::count(run.VIPRewardsStatus, ACHIEVED), one.order - 1 - one.reached);
    }
    // The stored order has run to 31, one past the end, yet CurrentMilestone still answers with
    // the last one.
    EXPECT_EQ(Definition().CurrentMilestone().MilestoneOrder, 30);
}

// Twenty minutes are about six wins. The 2x power is left out.
TEST_F(PassRules, TwentyMinutesADayFinishTheTrackInThreeWeeksAndNearlyFillTheBank) {
    int level = 40, lastDayOnTrack = 0;
    for (int day = 1; day <= 30; day++) {
        // Read before the day's wins, so the day that finishes the track still counts.
        if (!Record().HasUserCompletedAllMilestones()) lastDayOnTrack = day;
        for (int win = 0; win < 6; win++) {
            UserLevelPlayData won;
            won.MultiplyLevelDataForDifficulty(Ask::RewardMultiplierOfLevel(level++));
            MonthlyPassRules::ProcessEventProgress(Definition(), won.NumberOfGemsReward);
        }
    }
    EXPECT_NEAR(lastDayOnTrack, 22, 1);
    EXPECT_NEAR(Definition().BonusBankFill(), 0.85, 0.1);
}

// A refused call leaves the stored win in place, and the accepted one uses it up. Of its 2 gems, 1
// fills the first milestone and 1 goes to the second.
TEST_F(PassRules, ALevelCountsOnceAndOnlyForWhoHasSeenThePass) {
    Player().LevelEndProgressData = WonLevel(2);
    Record().HasSeenEventStartPopup = false;
    EXPECT_FALSE(MonthlyPassRules::TakeInLevel(Definition()));
    Introduce();
    Definition().LevelStart = 40;
    EXPECT_FALSE(MonthlyPassRules::TakeInLevel(Definition())) << "the win that opens it";
    Definition().LevelStart = 39;
    EXPECT_TRUE(MonthlyPassRules::TakeInLevel(Definition()));
    EXPECT_FALSE(MonthlyPassRules::TakeInLevel(Definition()));
    EXPECT_EQ(std::pair(Record().CurrentMilestoneOrder, Record().MilestoneRequirementAchieved), std::pair(2, 1));
}

// The third milestone is marked as claimed, so four of five still wait. The first brings 200 coins
// and the chest at the fifth 300, which makes 500.
TEST_F(PassRules, UnclaimedRewardsAreMergedByNameWithChestsOpened) {
    Reach(6, 5);
    Record().FreeRewardsStatus[2] = Record().VIPRewardsStatus[2] = CLAIMED;
    EXPECT_EQ(Listed(MonthlyPassRules::GetListOfUnclaimedRewards(Definition())), "coins=500 undo=2 lucky_dice=1 ");
    EXPECT_EQ(MonthlyPassRules::GetNumberOfUnclaimedRewardMilestones(Definition()), 4);
    Record().HasPurchasedPass = true;
    EXPECT_EQ(Listed(MonthlyPassRules::GetListOfUnclaimedRewards(Definition())),
              "coins=2500 undo=5 lucky_dice=3 wild=1 five_cards=1 ");
    // Merging must add up in copies. Summing into the definition's own milestone would raise these
    // 200 for good.
    EXPECT_EQ(Definition().GetFreeMilestones()[0].MilestoneRewardQuantity, 200);
}

TEST_F(PassRules, TheTrackInForceFollowsThePlayerAndOtherEvents) {
    MonthlyPassEvent& pass = Definition();
    const auto prepare = [&](UserType type) {
        pass.SetRewardsForUser(type);
        pass.UpdateDataForEvent();
        return pass.GetFreeMilestones()[2].MilestoneReward;
    };
    EXPECT_EQ(prepare(UserType::EARLY_LEVELS_WITH_LIVES), "coins");
    EXPECT_EQ(prepare(UserType::NO_BUY_IN_WITH_LIVES), "infinite_life");
    EXPECT_EQ(pass.GetFreeMilestones()[5].MilestoneReward, "coins") << "there is no album";

    // 003 is the pass's own event, which is running, so the conditions now hold.
    for (OptionalMilestone& optional : pass.OptionalMilestones) optional.Condition->EventId = "003";
    // Preparing twice must change nothing more: optional rewards added again would make the nested
    // list below longer than three.
    prepare(UserType::NO_BUY_IN), prepare(UserType::NO_BUY_IN);
    EXPECT_EQ(pass.GetFreeMilestones()[5].MilestoneReward, "brown_envelope");
    EXPECT_EQ(pass.GetFreeMilestones()[9].NestedRewards, (List<std::string>{"coins", "wild", "jigsaw_puzzle_piece"}));

    Record().IsXLVersionRunning = true;
    EXPECT_EQ(pass.GetVIPMilestones()[0].MilestoneRewardQuantity, 2000);
    EXPECT_EQ(pass.BonusBankMaxLimit(), 10000);
    // Without an XL bank the limit falls back to the ordinary bank's 5000.
    pass.XLBonusBankForNoBuyIn.reset();
    EXPECT_EQ(pass.BonusBankMaxLimit(), 5000);
}

TEST_F(PassRules, TheShippedDefinitionIsWhole) {
    const MonthlyPassEvent& pass = Definition();
    for (const auto* track : {&pass.MilestonesV2, &pass.VIPMilestonesV2, &pass.XLMilestones, &pass.VIPXLMilestones}) {
        ASSERT_EQ(track->Count(), pass.GetMilestonesCount());
        for (int order = 1; const Milestone& step : *track) {
            EXPECT_EQ(step.MilestoneOrder, order++);
            EXPECT_EQ(step.IsRewardTypeOfCollection(), step.MilestoneRewardType == EventRewardCollectionType::Chest);
            for (const Reward& reward : Reward::AllOf(step))
                EXPECT_NE(RewardKind::Of(reward.Name).Is, RewardKind::Unknown) << reward.Name;
        }
    }
    // A limit that isn't a whole number of steps would be overshot, as 250 with steps of 100 is in
    // the first test.
    for (const auto& bank :
         {pass.BonusBankForBuyIn, pass.BonusBankForNoBuyIn, pass.XLBonusBankForBuyIn, pass.XLBonusBankForNoBuyIn})
        EXPECT_EQ(bank.value().MaxLimit % bank->CoinsPerMilestone, 0);
}

TEST_F(PassRules, TheMonthIsThePlayersOwn) {
    Device::SetTimeZone("UTC+5");  // behind UTC
    EventManager::AllProgress().MonthlyPass = nullptr;
    Definition().JoinEvent();
    EXPECT_EQ(Record().EventStartTimeInUTCString, "2027-03-01 05:00:00");
    // Five hours behind, this is 22:00 on 31 March. Up to 23:59:59 that leaves 119 whole minutes.
    SetClock(4, 1, 3);
    EXPECT_FALSE(Record().HasEventTimerEnded());
    EXPECT_EQ(static_cast<int>(Definition().RemainingPlayableEventTime1().TotalMinutes()), 119);
    EXPECT_TRUE(EventManager::Instance->ShouldShowVIPStorePass());
    SetClock(4, 1, 5);
    EXPECT_TRUE(Record().HasEventTimerEnded());
    EXPECT_FALSE(Record().IsEventOver()) << "it isn't paid out yet";
    EXPECT_FALSE(EventManager::Instance->ShouldShowVIPStorePass());
}

// The pending pack is held back, not handed out, while this month's pass is already owned.
TEST_F(PassRules, APassThatWasBoughtTwiceWaitsForTheNextMonth) {
    const auto bought = MakeShared<StorePack>(StorePack{.id = Constants::Store::Products::MonthlyPassID});
    ServerDataConfig::Data()->ConstantData->PendingPurchasePack = {bought};
    EXPECT_EQ(StoreConfig::GetPendingPurchaseFromUserData(), bought);
    EXPECT_FALSE(EventManager::Instance->ShouldShowVIPStorePass()) << "it is paid for";
    Record().HasPurchasedPass = true;
    EXPECT_FALSE(StoreConfig::GetPendingPurchaseFromUserData());
}

TEST_F(PassRules, XLIsForAVipWithAFullBankAndFiveDaysLeft) {
    BeVipWithFullBank(0);
    EXPECT_TRUE(MonthlyPassRules::IsEligibleForXLVersion(Definition()));
    for (bool* needed : {&Record().HasPurchasedPass, &Record().HasGotVipFrame}) {
        *needed = false;
        EXPECT_FALSE(MonthlyPassRules::IsEligibleForXLVersion(Definition()));
        *needed = true;
    }
    // The flags are true again by now, so only the date can refuse: less than five full days are
    // left.
    SetClock(3, 27, 0);
    EXPECT_FALSE(MonthlyPassRules::IsEligibleForXLVersion(Definition()));
}

// Of 5000 coins, 1000 are a fifth and reach no quarter, while 3000 have passed the half. They are
// due after an offer at 0.25 but not after one at 0.5. A full bank comes again once the pause is
// over.
TEST_F(PassRules, TheBankIsOfferedAtEachQuarterAndWhenFullAfterAPause) {
    const auto isDueAt = [](int coins, float lastOffered) {
        Record().TotalCoinsCollectedInBonusBank = coins;
        Player().lastSeenBonusBankProgessPopup = lastOffered;
        return MonthlyPassRules::IsBonusBankOfferDue(Definition());
    };
    EXPECT_FALSE(isDueAt(1000, 0));
    EXPECT_TRUE(isDueAt(3000, 0.25f));
    EXPECT_FALSE(isDueAt(3000, 0.5f));
    MonthlyPassRules::StartBonusBankPopupCooldownTimer(Definition());
    EXPECT_FALSE(isDueAt(5000, 1));
    SetClock(3, 10, 18, 2);
    EXPECT_TRUE(isDueAt(5000, 1));
    Record().HasPurchasedPass = true;
    EXPECT_FALSE(isDueAt(5000, 0));
}

TEST_F(PassRules, ANewMonthsEmptyBankIsNotOfferedForWhatTheLastOneHeld) {
    // The last offered fill is kept with the player, so dropping the month's record doesn't clear
    // it.
    Player().lastSeenBonusBankProgessPopup = 0.5f;
    EventManager::AllProgress().MonthlyPass = nullptr;
    Definition().JoinEvent();
    EXPECT_FALSE(MonthlyPassRules::IsBonusBankOfferDue(Definition()));
}

TEST_F(PassRules, OpensItselfAfterALevelWhenEnoughWaits) {
    const auto isDue = [] { return MonthlyPassEventController::Instance->ShouldShowProgression(); };
    Reach(3, 3);
    EXPECT_FALSE(isDue()) << "at the start of the game";
    ProcessConfig::Instance->TriggerName = TriggerName::LEVEL_LOSE;
    EXPECT_TRUE(isDue());
    // With this switch on, a level in which no power-up or booster was used doesn't open the pass.
    Definition().ConsiderPowerupUsageInLevelForAutoPopup = true;
    EXPECT_FALSE(isDue());
    ProcessConfig::Instance->MonthlyPassAutoPopupPowerUpsAndBoostersCount = 1;
    MonthlyPassRules::StartCooldownTimerAfterMonthlyPassAutoPopup(Definition());
    EXPECT_FALSE(isDue());
    SetClock(3, 11, 7, 50);
    EXPECT_FALSE(isDue()) << "it rests for twenty hours";
    SetClock(3, 11, 8, 10);
    EXPECT_TRUE(isDue());
    // The rest is over here, so it is the count that refuses: two waiting milestones are too few,
    // three were enough.
    Reach(3, 2);
    EXPECT_FALSE(isDue());
}
