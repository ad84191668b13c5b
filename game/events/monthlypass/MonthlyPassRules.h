#pragma once

#include <optional>

#include "game/events/Milestone.h"
#include "game/events/monthlypass/MonthlyPassEventUserProgress.h"
#include "game/rewards/Payment.h"

struct MonthlyPassEvent;

// All that changes the player's record of the pass. Each change is one save, made before anything is shown.
namespace MonthlyPassRules {

// ---- Gems ----

// What the gems of one level have done, for the icon to play back
struct GemProgress {
    int Gems = 0;
    bool AreDoubled = false;
    List<int> Milestones, BankSteps;  // the orders of those that they completed
};
GemProgress ProcessEventProgress(MonthlyPassEvent& pass, int gems);  // those for which a full bank has no room are dropped

bool HasLevelFor(const MonthlyPassEvent& pass);                  // one was won while it ran, and isn't taken in yet
std::optional<GemProgress> TakeInLevel(MonthlyPassEvent& pass);  // none when the level doesn't count

// ---- Rewards. Lists have each name once, with the chests opened. ----

List<Milestone> GetListOfUnclaimedRewards(const MonthlyPassEvent& pass);
int GetNumberOfUnclaimedRewardMilestones(const MonthlyPassEvent& pass);
List<Milestone> GetAllVipRewards(const MonthlyPassEvent& pass);

std::optional<Payment> Claim(MonthlyPassEvent& pass, MonthlyPassRewardType row, const Milestone& step);  // none when it isn't due
Payment ClaimBonusBank(MonthlyPassEvent& pass);
// Pays what is unclaimed, and in the same save either starts the XL version or ends the pass.
Payment CloseTrack(MonthlyPassEvent& pass);

// ---- Envelopes that were claimed while the stamp album couldn't take them ----

bool HasMissedEnvelopeRewards(const MonthlyPassEvent& pass);
void GrantPendingEnvelopeRewards(MonthlyPassEvent& pass);

// ---- VIP and XL ----

// Whether a bought pass can be handed over now. Without a pass to take it, or when this month's was bought already, as on another
// device, it waits for the next month.
bool CanTakePurchase(bool isXL);
bool IsEligibleForXLVersion(const MonthlyPassEvent& pass);
bool IsXLOwed(const MonthlyPassEvent& pass);  // it is bought and hasn't begun: it starts for as long as the month runs
// The frame and the name style, until the month's end; the player wears them at once.
void AddVipAssetToProfileCollection(MonthlyPassEventUserProgress& run, bool isXLVersion);

// ---- Pauses between the popups that open by themselves; they are kept on the device ----

void StartCooldownTimerAfterMonthlyPassAutoPopup(const MonthlyPassEvent& pass);
bool IsCoolDownTimerCompleted();
void StartBonusBankPopupCooldownTimer(const MonthlyPassEvent& pass);
bool IsBonusBankOfferDue(const MonthlyPassEvent& pass);  // it has grown since the last one, or is full and has rested

}
