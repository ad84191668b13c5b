/*
 * Turns gems into milestones and bank steps, pays out rewards, and decides what can be bought or
 * offered. TakeInLevel() feeds the gems of a level through ProcessEventProgress(), which fills the
 * track first and the bank after it. Completed milestones become ACHIEVED; Claim() then pays a
 * single reward, and CloseTrack() all that are left, after which it starts the XL run if that is
 * owed. The state they share is the player's progress in the pass, and changes that belong
 * together, such as a payment and its status, are made within one Pay() or OneSave.
 */
#include "game/events/monthlypass/MonthlyPassRules.h"

#include "engine/data/Preferences.h"
#include "game/events/EventAnalytics.h"
#include "game/events/EventManager.h"
#include "game/events/monthlypass/MonthlyPassEvent.h"
#include "game/events/shared/MilestoneRewards.h"
#include "game/foundation/constants/AnalyticsWords.h"
#include "game/foundation/constants/PreferenceKeys.h"
#include "game/foundation/constants/Resources.h"
#include "game/foundation/constants/Rewards.h"
#include "game/playerdata/OneSave.h"
#include "game/playerdata/ServerDataConfig.h"
#include "game/playerdata/record/ConstantUpdatedData.h"
#include "game/playerdata/record/LevelEndProgressData.h"
#include "game/social/UserProfileInfo.h"

using enum MilestoneRewardStatus;
using enum MonthlyPassRewardType;
using Progress = MonthlyPassEventUserProgress;

namespace MonthlyPassRules {

using ServerDataConfig::Player;

// ---- Gems ----

// Each of the two takes what its step still needs, and tells whether that completes it.
static bool FillMilestone(const MonthlyPassEvent& pass, Progress& run, int& gems) {
    // With 7 of 10 gems there, 5 more complete the step and leave 2 over; 2 more would only make
    // it 9 of 10 and leave none.
    const int needed = pass.CurrentMilestone().MilestoneRequirement - run.MilestoneRequirementAchieved;
    if (gems < needed) {
        // Emptying gems here is what ends the caller's loop.
        run.MilestoneRequirementAchieved += std::exchange(gems, 0);
        return false;
    }
    gems -= needed;
    // The rewards are marked before the order moves on, while it still names the completed step.
    // The VIP one is marked whether or not the pass is bought, so that a later purchase finds it
    // achieved.
    for (const auto row : {FREE, VIP}) run.SetStatus(row, run.CurrentMilestoneOrder, ACHIEVED);
    ++run.CurrentMilestoneOrder;
    run.MilestoneRequirementAchieved = 0;
    return true;
}

static bool FillBankStep(const MonthlyPassEvent& pass, Progress& run, int& gems) {
    const BonusBankDetails& bank = pass.BonusBank();
    const int used = std::min(gems, bank.MilestoneRequirement - run.GemsRequirementAchievedForBonusBank);
    gems -= used;
    run.GemsRequirementAchievedForBonusBank += used;
    if (run.GemsRequirementAchievedForBonusBank < bank.MilestoneRequirement) return false;
    // The coins go in before the bank is asked below whether it is full, so that this step counts
    // too.
    run.TotalCoinsCollectedInBonusBank += bank.CoinsPerMilestone;
    ++run.CurrentBonusBankMilestoneOrder;
    if (!pass.IsBonusBankFull()) run.GemsRequirementAchievedForBonusBank = 0;  // a full bank shows its last step as complete
    return true;
}

GemProgress ProcessEventProgress(MonthlyPassEvent& pass, int gems) {
    Progress& run = *pass.MonthlyPassProgress();
    GemProgress progress{.Gems = gems};
    // FillMilestone() has moved on by the time it returns true, so the order just completed is one
    // less. If the last milestone lacks 3 gems and an empty bank needs 20 a step, 30 gems complete
    // both and leave 7 in the second step.
    while (gems > 0 && !run.HasUserCompletedAllMilestones())
        if (FillMilestone(pass, run, gems)) progress.Milestones.Add(run.CurrentMilestoneOrder - 1);
    // Gems left once the bank is full are dropped. A bank whose steps pay nothing takes none, as
    // coins could never fill it.
    while (gems > 0 && !pass.IsBonusBankFull() && pass.BonusBank().CoinsPerMilestone > 0)
        if (FillBankStep(pass, run, gems)) progress.BankSteps.Add(run.CurrentBonusBankMilestoneOrder - 1);
    return progress;
}

bool HasLevelFor(const MonthlyPassEvent& pass) {
    const auto& levelEnd = Player().LevelEndProgressData;
    // The id stays in this list until TakeInLevel() has counted the level for this pass.
    return levelEnd && levelEnd->ActiveEventIdsAtLevelEnd.Contains(pass.Id);
}

std::optional<GemProgress> TakeInLevel(MonthlyPassEvent& pass) {
    // The start level itself doesn't count: with a LevelStart of 20, index 21 is the first that
    // does.
    const bool takesPart =
        ServerDataConfig::CurrentLevelIndex() > pass.LevelStart && pass.MonthlyPassProgress()->HasSeenEventStartPopup;
    // HasLevelFor() also makes sure that there is a LevelEndProgressData, which the next line
    // dereferences.
    if (!HasLevelFor(pass) || !takesPart || pass.IsBonusBankFull()) return {};
    ServerDataConfig::LevelEndProgressData& levelEnd = *Player().LevelEndProgressData;
    if (levelEnd.LevelPlayData->NumberOfGemsReward < 1) return {};

    GemProgress progress;
    // The gems go in and the id goes out in one save; if only the first were kept, the same level
    // would count again.
    OneSave::Of([&] {
        progress = ProcessEventProgress(pass, levelEnd.LevelPlayData->NumberOfGemsReward);
        levelEnd.ActiveEventIdsAtLevelEnd.Remove(pass.Id);
    });
    // Only passed on to the caller: the gems above were counted without any doubling.
    progress.AreDoubled = levelEnd.LevelPlayData->Is2xPowerActivated;
    for (const int order : progress.Milestones) EventAnalytics::LogMilestoneCompletedEvent(pass, order);
    return progress;
}

// ---- Rewards ----

static List<Milestone> UnclaimedMilestones(const MonthlyPassEvent& pass) {
    List<Milestone> unclaimed;
    for (const auto row : {FREE, VIP})
        for (const Milestone& step : row == FREE ? pass.GetFreeMilestones() : pass.GetVIPMilestones())
            if (pass.MonthlyPassProgress()->CanClaim(row, step.MilestoneOrder)) unclaimed.Add(step);
    return unclaimed;
}

List<Milestone> GetListOfUnclaimedRewards(const MonthlyPassEvent& pass) {
    return MilestoneRewards::MergedByName(UnclaimedMilestones(pass));
}
// Counts milestones before they are merged: two unclaimed coin rewards are one entry in the list
// above, but 2 here.
int GetNumberOfUnclaimedRewardMilestones(const MonthlyPassEvent& pass) { return UnclaimedMilestones(pass).Count(); }
List<Milestone> GetAllVipRewards(const MonthlyPassEvent& pass) { return MilestoneRewards::MergedByName(pass.GetVIPMilestones()); }

static void LogClaim(const MonthlyPassEvent& pass, const Milestone& step, bool wasLeftOver) {
    for (const Reward& reward : Reward::AllOf(step))
        EventAnalytics::LogRewardClaimedEconomy(
            pass, {reward.Name, reward.Quantity, step.MilestoneRewardType, reward.Quantity, wasLeftOver ? 1 : 0},
            step.MilestoneOrder);
}

std::optional<Payment> Claim(MonthlyPassEvent& pass, MonthlyPassRewardType row, const Milestone& step) {
    Progress& run = *pass.MonthlyPassProgress();
    if (!run.CanClaim(row, step.MilestoneOrder)) return {};
    // The status changes as part of the payment, so that a second call finds nothing to claim and
    // returns empty.
    const Payment paid = Pay(Reward::AllOf(step), [&] { run.SetStatus(row, step.MilestoneOrder, CLAIMED); });
    LogClaim(pass, step, false);
    return paid;
}

Payment ClaimBonusBank(MonthlyPassEvent& pass) {
    using Constants::Rewards::COINS;
    // A reference into the record. The payment is given the amount before the lambda sets it to 0,
    // which is why the log below asks the payment and not the bank.
    int& banked = pass.MonthlyPassProgress()->TotalCoinsCollectedInBonusBank;
    const Payment paid = Pay({{COINS, banked}}, [&] { banked = 0; });
    EventAnalytics::LogRewardClaimedEconomy(
        pass, {COINS, paid.Coins(), EventRewardCollectionType::BonusBank, ServerDataConfig::TotalCoins(), 1},
        pass.CurrentMilestone().MilestoneOrder);
    return paid;
}

static void ResetUserProgressForXLVersion(MonthlyPassEvent& pass) {
    Progress& run = *pass.MonthlyPassProgress();
    // Logged before the counters are reset, while they still describe the run that ends; the start
    // is logged once the new run is in place.
    EventAnalytics::LogEventEndWithoutLevel(pass, Constants::AnalyticsConstants::Home::ALL_MILESTONE_COMPLETE,
                                            run.NumberOfMilestonesCompleted());
    // Orders count from 1, unlike the amounts and the LastViewed fields, which start at 0.
    run.CurrentMilestoneOrder = run.CurrentBonusBankMilestoneOrder = 1;
    run.MilestoneRequirementAchieved = run.GemsRequirementAchievedForBonusBank = run.TotalCoinsCollectedInBonusBank = 0;
    run.LastViewedMilestoneValue = 0;
    run.LastViewedBonusBankMilestoneProgress = run.LastViewedBonusBankMilestoneGemsProgress = 0;
    run.LastViewedTotalCoinsCollectedInBonusBank = 0;
    run.RestartCount = 2;
    // With IsXLVersionRunning set, IsXLOwed() turns false, so the next CloseTrack() won't reset
    // the XL run.
    run.IsXLVersionRunning = run.HasGotVipFrame = true;
    run.HasCollectedUnclaimedRewards = false;
    run.FreeRewardsStatus = run.VIPRewardsStatus = List<MilestoneRewardStatus>(pass.GetMilestonesCount(), UNACHIEVED);
    EventAnalytics::LogEventStart(pass);
}

Payment CloseTrack(MonthlyPassEvent& pass) {
    Progress& run = *pass.MonthlyPassProgress();
    // Gathered before the payment, because both the reset and the marking below change what can be
    // claimed.
    const List<Milestone> unclaimed = GetListOfUnclaimedRewards(pass);
    List<Reward> rewards;
    for (const Milestone& reward : unclaimed) rewards.AddAll(Reward::AllOf(reward));
    return Pay(rewards, [&] {
        for (const Milestone& reward : unclaimed) LogClaim(pass, reward, true);
        // The reset has put each status back to UNACHIEVED, so nothing is left to mark, and the
        // new run must not be closed as claimed.
        if (IsXLOwed(pass)) return ResetUserProgressForXLVersion(pass);
        for (const auto row : {FREE, VIP})
            for (int order = 1; order < run.CurrentMilestoneOrder; order++)
                if (run.CanClaim(row, order)) run.SetStatus(row, order, CLAIMED);
        run.MarkUserHasClaimedRewards();
    });
}

// ---- Envelopes ----

static List<Milestone> ClaimedEnvelopes(const MonthlyPassEvent& pass) {
    const Progress& run = *pass.MonthlyPassProgress();
    List<Milestone> envelopes;
    for (const auto row : {FREE, VIP})
        for (const Milestone& step : row == FREE ? pass.OptionalMilestones : pass.VIPOptionalMilestones) {
            // A VIP envelope counts only with the pass, whatever its status says.
            const bool isClaimed = run.StatusOf(row, step.MilestoneOrder) == CLAIMED && (row == FREE || run.HasPurchasedPass);
            if (isClaimed && step.IsRewardTypeEnvelope()) envelopes.Add(step);
        }
    return envelopes;
}

bool HasMissedEnvelopeRewards(const MonthlyPassEvent& pass) {
    return !pass.UserProgress->IsEventOver() && !ClaimedEnvelopes(pass).empty();
}

void GrantPendingEnvelopeRewards(MonthlyPassEvent& pass) {
    OneSave::Of([&] {
        // Cleared in the same save as the payments. The flag isn't read here, and the envelopes
        // stay CLAIMED, so each call pays them: it is for the caller to ask first.
        pass.MonthlyPassProgress()->HasPendingEnvelopeRewards = false;
        for (const Milestone& step : ClaimedEnvelopes(pass)) {
            const std::string& name = step.MilestoneReward;
            Pay(Reward::AllOf(step));
            // Logged after the payment, so the current count already includes it.
            EventAnalytics::LogRewardClaimedEconomy(
                pass,
                {name, step.MilestoneRewardQuantity, step.MilestoneRewardType, EventManager::GetRewardCurrentCount(name), 1}, {});
        }
    });
}

// ---- VIP and XL ----

bool CanTakePurchase(bool isXL) {
    const auto pass = EventManager::Instance ? EventManager::Instance->GetMonthlyPassEvent() : nullptr;
    if (!pass || pass->UserProgress->IsEventOver()) return false;
    const Progress& run = *pass->MonthlyPassProgress();
    // The two passes are sold independently of each other, each as long as its own flag is unset.
    return isXL ? !run.HasPurchasedXLPass : !run.HasPurchasedPass;
}

bool IsEligibleForXLVersion(const MonthlyPassEvent& pass) {
    const Progress& run = *pass.MonthlyPassProgress();
    // A buyer who hasn't got the VIP frame yet, or who is already in the XL run, gets no offer.
    const bool isPlainVip = run.HasPurchasedPass && run.HasGotVipFrame && !run.IsXLVersionRunning;
    return isPlainVip && pass.IsBonusBankFull() && EventManager::ShouldStartXLEvent(pass);
}

bool IsXLOwed(const MonthlyPassEvent& pass) {
    const Progress& run = *pass.MonthlyPassProgress();
    // Bought but not begun. Once the event's timer has ended nothing is owed, and CloseTrack()
    // closes the run for good.
    return run.HasPurchasedXLPass && !run.IsXLVersionRunning && !run.HasEventTimerEnded();
}

void AddVipAssetToProfileCollection(Progress& run, bool isXLVersion) {
    using namespace Constants::Resources::Images::Social;
    using namespace Constants::Resources::FontStyles::Social;
    UserProfileInfo& profile = *ServerDataConfig::GetCurrentUserProfileInfo();
    OneSave::Of([&] {
        // Must come before the new look is set. A player who takes VIP and then XL keeps the look
        // from before VIP as the previous one, since the second call skips this.
        if (!run.HasGotVipFrame) {  // else it is the VIP look that the player wears now
            profile.PreviousFrameID = profile.FrameID;
            profile.PreviousNameStyleID = profile.NameStyleID;
        }
        profile.FrameID = isXLVersion ? XL_VIP_FRAME_1 : VIP_FRAME_1;
        profile.NameStyleID = isXLVersion ? XL_VIP_NAME_1 : VIP_NAME_1;
        profile.PremiumFramesCollected.Add({profile.FrameID, run.EventEndTimeInUTCString});
        profile.PremiumNameStylesCollected.Add({profile.NameStyleID, run.EventEndTimeInUTCString});
        run.HasGotVipFrame = true;
        run.HasGotVipXLFrame = isXLVersion;
        if (isXLVersion) Player().lastSeenBonusBankProgessPopup = 0;
    });
}

// ---- Pauses ----

namespace Keys = Constants::PlayerPrefsKeys;

// A float holds such a number of seconds to about a minute, which is near enough.
static void StartCooldown(const char* key, int seconds) {
    Preferences::SetFloat(key, static_cast<float>(DateTime::UtcNow().ToUnixSeconds() + seconds));
}
static bool IsOver(const char* key) {
    // The pause is over in the very second it was set to end.
    return static_cast<int64_t>(Preferences::GetFloat(key)) <= DateTime::UtcNow().ToUnixSeconds();
}

void StartCooldownTimerAfterMonthlyPassAutoPopup(const MonthlyPassEvent& pass) {
    StartCooldown(Keys::MONTHLY_PASS_PROGRESSION_AUTOPOPUP_COOLDOWNENDTIME, pass.GetCooldownPeriodForAutoPopupInSeconds());
}
bool IsCoolDownTimerCompleted() { return IsOver(Keys::MONTHLY_PASS_PROGRESSION_AUTOPOPUP_COOLDOWNENDTIME); }

void StartBonusBankPopupCooldownTimer(const MonthlyPassEvent& pass) {
    StartCooldown(Keys::BONUS_BANK_COOLDOWN, pass.GetBonusBankCooldown());
}

bool IsBonusBankOfferDue(const MonthlyPassEvent& pass) {
    if (pass.MonthlyPassProgress()->HasPurchasedPass) return false;
    const float threshold = pass.BonusBankThreshold();
    // Due whenever the threshold differs from the one last seen: after 0.5 was seen, 0.5 stays
    // quiet and 0.75 is due. At 1 the offer also returns after it was seen, once for each pause
    // that has run out, provided the caller starts the next one.
    return threshold != Player().lastSeenBonusBankProgessPopup || (threshold == 1 && IsOver(Keys::BONUS_BANK_COOLDOWN));
}

}
