#include "game/experiments/ExperimentHelper.h"

#include "game/analytics/AnalyticsSDK.h"
#include "game/experiments/DevoreExperimentHelper.h"
#include "game/experiments/DevoreVariableValue.h"
#include "game/experiments/ExploratoryPausesValue.h"
#include "game/experiments/NoAdsPopupTriggerVariableValue.h"
#include "game/experiments/NoAdsToggleVariableValue.h"
#include "game/experiments/StarterPackVariableValue.h"
#include "game/experiments/TimedNoAdsOfferVariableValue.h"
#include "game/experiments/TimedVozudOfferVariableValue.h"
#include "game/experiments/W2ECappingVariableValue.h"
#include "game/experiments/W2EContinuationVariableValue.h"
#include "game/experiments/loading/Slots.h"
#include "game/foundation/constants/Store.h"
#include "game/playerdata/Ask.h"
#include "game/playerdata/FirebaseConfig.h"
#include "game/playerdata/ServerDataConfig.h"
#include "game/playerdata/remoteconfig/StaticRemoteData.h"

namespace ExperimentHelper {

// ---- Ads ----

// With no ad ready, the player may still wait for one.
bool ShouldShowRewardedAdOption() try {
    if (!Ask::AreAdsInitialized.Any()) return false;
    return Ask::IsRewardedAdReady.Any() || (IsW2EContinuationEnabled() && !Ask::AreRewardedAdsExhausted.Any());
} catch (...) {
    AnalyticsSDK::LogException("ExperimentHelper.ShouldShowRewardedAdOption");
    return false;
}

Shared<ExploratoryPausesValue> GetExploratoryPausesVariableValue() { return _exploratoryPausesValue.IfEnabled(); }
Shared<DynamicAdValue> GetDynamicAdVariableValue() { return FirebaseConfig::Instance->FirebaseStaticData->DynamicAd; }

constexpr auto DevoreTag = "ExperimentHelper.LoadDevoreValueFromCache";
void LoadDevoreValueFromCache() { _devoreValue.TryReadCache(DevoreTag); }
Shared<DevoreVariableValue> DevoreValue() { return _devoreValue.Held; }

// ---- Watching for a reward ----

constexpr auto W2ECappingTag = "ExperimentHelper.LoadW2ECappingValueFromCache";
void LoadW2ECappingValueFromCache() { _w2eCappingValue.TryReadCache(W2ECappingTag); }
bool IsW2ECappingEnabled() { return bool(_w2eCappingValue.IfEnabled(W2ECappingTag)); }
Shared<W2ECappingVariableValue> GetW2ECappingValue() { return _w2eCappingValue.Get(W2ECappingTag); }

constexpr auto W2EContinuationTag = "ExperimentHelper.LoadW2EContinuationValueFromCache";
void LoadW2EContinuationValueFromCache() { _w2eContinuationValue.TryReadCache(W2EContinuationTag); }
bool IsW2EContinuationEnabled() { return bool(_w2eContinuationValue.IfEnabled(W2EContinuationTag)); }
float GetW2EContinuationWaitTime() {
    return ValueOr(_w2eContinuationValue.Get(W2EContinuationTag), &W2EContinuationVariableValue::WaitTimeSeconds, 5.0f);
}

void LoadW2ERecoveryValueFromCache() { _w2eRecoveryValue.TryReadCache("ExperimentHelper.LoadW2ERecoveryValueFromCache"); }
Shared<W2ERecoveryVariableValue> W2ERecoveryValue() { return _w2eRecoveryValue.Held; }

// ---- No ads ----

bool IsNoAdsOfferApplicable() { return ValueOr(_timedNoAdsOfferValue.Get(), &TimedNoAdsOfferVariableValue::IsEnabled, true); }
int GetNoAdsOfferDuration() { return ValueOr(_timedNoAdsOfferValue.Get(), &TimedNoAdsOfferVariableValue::OfferDuration, 900); }
int GetNoAdsOfferReminderTime() {
    return ValueOr(_timedNoAdsOfferValue.Get(), &TimedNoAdsOfferVariableValue::OfferEndReminder, 300);
}

constexpr int AnyLevel = -1;

bool IsConfigurableAdTriggerApplicable() { return bool(_noAdsPopupTriggerValue.IfEnabled()); }

bool ShouldUpdateAdCountForConfigurablePopup() {
    const auto trigger = _noAdsPopupTriggerValue.IfEnabled();
    return trigger && (trigger->TargetLevel == AnyLevel || trigger->TargetLevel < ServerDataConfig::CurrentLevelIndex());
}

bool CanShowNoAdsPopupTrigger(int lastAdLevel, int lastAdCount, std::optional<int> currentLevel,
                              std::optional<int> currentAdViewCount) {
    const auto& trigger = _noAdsPopupTriggerValue.Held;
    if (!trigger) return false;
    const bool hasReachedLevel = currentLevel == trigger->TargetLevel && currentLevel != lastAdLevel;
    const bool hasReachedCount = currentAdViewCount == trigger->AdCount && currentAdViewCount != lastAdCount;
    const bool areAdsCounted = trigger->TargetLevel == AnyLevel || currentLevel >= trigger->TargetLevel;
    return hasReachedLevel || (areAdsCounted && hasReachedCount);
}

constexpr auto NoAdsToggleTag = "ExperimentHelper.LoadNoAdsToggleValueFromCache";
void LoadNoAdsToggleValueFromCache() { _noAdsToggleValue.TryReadCache(NoAdsToggleTag); }
bool IsNoAdsToggleEnabled() { return bool(_noAdsToggleValue.IfEnabled(NoAdsToggleTag)); }
Shared<NoAdsToggleVariableValue> GetNoAdsToggleValue() { return _noAdsToggleValue.Get(NoAdsToggleTag); }
int GetNoAdsToggleUnlockLevel() { return ValueOr(GetNoAdsToggleValue(), &NoAdsToggleVariableValue::NoAdsToggleUnlockLevel, 21); }

// ---- The timed offer ----

using Offer = TimedVozudOfferVariableValue;

bool IsDynamicVozudOfferApplicable() { return bool(_timedVozudOfferValue.IfEnabled()); }
int GetTimedVozudOfferDuration() { return ValueOr(_timedVozudOfferValue.Get(), &Offer::OfferDuration, 15); }
int GetTimedVozudOfferReminderTime() { return ValueOr(_timedVozudOfferValue.Get(), &Offer::OfferEndReminder, 300); }

int GetTimedVozudOfferWalletThreshold() {
    const auto threshold = ServerDataConfig::IsAPaidUser() ? &Offer::PayerWalletThreshold : &Offer::NonPayerWalletThreshold;
    return ValueOr(_timedVozudOfferValue.Get(), threshold, 2000);
}

int GetTimedVozudOfferCooldownTime() {
    const auto cooldown = ServerDataConfig::IsAPaidUser() ? &Offer::PayerCooldownPeriod : &Offer::NonPayerCooldownPeriod;
    return ValueOr(_timedVozudOfferValue.Get(), cooldown, 900);
}

// ---- The starter pack and the offer before a loss ----

bool IsStarterPackApplicable() {
    return _starterPackValue.IfEnabled() && IsNoBuyInEconomyAssigned() && !Ask::IsVozudOfferRunning.Any();
}
Shared<StarterPackVariableValue> GetStarterPackConfig() { return _starterPackValue.Get(); }
int GetStarterPackVozudTimedOfferDelayDays() {
    return ValueOr(GetStarterPackConfig(), &StarterPackVariableValue::VozudTimedOfferDelayDays,
                   Constants::StarterPack::DefaultVozudTimedOfferDelayDays);
}

void LoadFailOfferValueFromCache() { _failOfferValue.TryReadCache("ExperimentHelper.LoadFailOfferValueFromCache"); }
Shared<FailOfferVariableValue> FailOfferValue() { return _failOfferValue.Held; }

}

Shared<DevoreVariableValue> DevoreExperimentHelper::GetDevoreValue() {
    return ExperimentHelper::_devoreValue.Get(ExperimentHelper::DevoreTag);
}
bool DevoreExperimentHelper::IsDevoreEnabled() {
    return ExperimentHelper::ValueOr(GetDevoreValue(), &DevoreVariableValue::IsEnabled);
}
