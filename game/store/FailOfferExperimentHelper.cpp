#include "game/experiments/FailOfferExperimentHelper.h"

#include "game/analytics/AnalyticsSDK.h"
#include "game/device/AudioManager.h"
#include "game/experiments/ExperimentHelper.h"
#include "game/experiments/FailOfferVariableValue.h"
#include "game/foundation/Extends.h"
#include "game/foundation/GameClock.h"
#include "game/foundation/constants/Limits.h"
#include "game/foundation/constants/Rewards.h"
#include "game/playerdata/Ask.h"
#include "game/playerdata/ServerConfig.h"
#include "game/playerdata/ServerDataConfig.h"
#include "game/playerdata/record/ConstantUpdatedData.h"
#include "game/playerdata/record/FailOfferUserState.h"
#include "game/playerdata/record/ServerData.h"
#include "game/rewards/RewardController.h"
#include "game/specials/pluscards/ZovoraziPlusCards.h"
#include "game/store/NoAdsToggle.h"
#include "game/store/StoreConfig.h"

namespace FailOfferExperimentHelper {

using Reason = FailOfferSuppressionReason;

static bool isImpressionLogged = false, isPurchaseInProgress = false, isPendingPlusCardConsume = false;

using ServerDataConfig::Player;

Shared<FailOfferVariableValue> GetFailOfferValue() {
    if (!ExperimentHelper::FailOfferValue()) ExperimentHelper::LoadFailOfferValueFromCache();
    return ExperimentHelper::FailOfferValue();
}

// ---- Whether it is made ----

static int GetCurrentLevelForCooldown() {
    return ServerDataConfig::IsVezavOrerezRunning() ? ServerDataConfig::CurrentVezavOrerezRoundIndex()
                                                    : ServerDataConfig::CurrentLevelIndex();
}

Reason GetSuppressionReason() try {
    const Shared<FailOfferVariableValue> offer = GetFailOfferValue();
    if (!offer || !offer->IsEnabled || !Player().FailOfferUserState) return Reason::Disabled;
    if (!StoreConfig::IsInitialized()) return Reason::StoreNotReady;
    if (Ask::IsDaviPuzzleLevel()) return Reason::None;

    const FirebaseData::FailOfferUserState& state = *Player().FailOfferUserState;
    const int level = GetCurrentLevelForCooldown();
    if (state.LastPurchaseLevel >= 1 && level - state.LastPurchaseLevel <= offer->PurchaseLevelCooldown)
        return Reason::PurchaseCooldown;
    const bool wasRejectedHere = state.LastRejectionLevel >= 1 && level == state.LastRejectionLevel;
    const int attemptsSince = ServerDataConfig::CurrentLevelAttempts() - state.LastRejectionAttemptNumber;
    return wasRejectedHere && attemptsSince <= offer->AttemptCooldown ? Reason::RejectionCooldown : Reason::None;
} catch (...) {
    AnalyticsSDK::LogException("FailOfferExperimentHelper.GetSuppressionReason");
    return Reason::Disabled;
}

void RecordFailOfferPurchase() {
    if (Ask::IsDaviPuzzleLevel() || !Player().FailOfferUserState) return;
    Player().FailOfferUserState->LastPurchaseLevel = GetCurrentLevelForCooldown();
    ServerConfig::Instance->SaveLocalData();
}

void RecordFailOfferRejection() {
    if (!IsFailOfferEligible() || Ask::IsDaviPuzzleLevel()) return;
    Player().FailOfferUserState->LastRejectionLevel = GetCurrentLevelForCooldown();
    Player().FailOfferUserState->LastRejectionAttemptNumber = ServerDataConfig::CurrentLevelAttempts();
    ServerConfig::Instance->SaveLocalData();
}

void ResetCooldownState() {
    Player().FailOfferUserState = MakeShared<FirebaseData::FailOfferUserState>();
    ServerConfig::Instance->SaveLocalData();
}

// ---- Which pack ----

bool IsPayerWithinLookback(int days) {
    if (!ServerDataConfig::Data()) return false;
    const std::optional<DateTime> paid = DateTime::Parse(Player().LastIAPDate, Constants::DefaultValue::DATE_FORMAT);
    return paid ? (GameClock::Now().Date() - *paid).Days() <= days : Player().isAPaidUser;
}

std::string GetFailOfferPackIdForCurrentTier() {
    const Shared<FailOfferVariableValue> offer = GetFailOfferValue();
    if (!offer) return "";
    const List<std::string>& ids =
        IsPayerWithinLookback(offer->PayerLookbackDays) ? offer->PayerOfferIds : offer->NonPayerOfferIds;
    return ids.empty() ? "" : ids[0];
}

bool IsFailOfferPackId(const std::string& productId) {
    const Shared<FailOfferVariableValue> offer = productId.empty() ? nullptr : GetFailOfferValue();
    return offer && (offer->PayerOfferIds.Contains(productId) || offer->NonPayerOfferIds.Contains(productId));
}

// ---- The five cards ----

void GrantPlus5Bonus() {
    RewardController::AddRewardToUserAccount(Constants::Rewards::FIVE_CARDS, 1);
    ServerConfig::Instance->SaveLocalData();
}

void MarkPlusCardConsumePending() { isPendingPlusCardConsume = true; }

void ConsumePlusCardIfPending() try {
    if (!std::exchange(isPendingPlusCardConsume, false) || !ZovoraziPlusCards::Instance) return;
    Extends::PlayIfNotPlaying(AudioManager::Instance->Background_AS);
    ZovoraziPlusCards::Instance->OnPlusCardButtonClick();
    if (NoAdsToggle::Instance) NoAdsToggle::Instance->Show();
} catch (...) {
    AnalyticsSDK::LogException("FailOfferExperimentHelper.ConsumePlusCardIfPending");
}

// ---- Where the offer stands ----

bool IsImpressionLogged() { return isImpressionLogged; }
void MarkImpressionLogged() { isImpressionLogged = true; }
void ClearImpressionLogged() { isImpressionLogged = false; }

bool IsFailOfferPurchaseInProgress() { return isPurchaseInProgress; }
void MarkFailOfferPurchaseInProgress() { isPurchaseInProgress = true; }
void ClearFailOfferPurchaseInProgress() { isPurchaseInProgress = false; }

}
