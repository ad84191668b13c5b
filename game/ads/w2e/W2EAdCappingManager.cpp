#include "game/ads/w2e/W2EAdCappingManager.h"

#include "game/ads/w2e/W2EPlacementMapper.h"
#include "game/analytics/AnalyticsSDK.h"
#include "game/events/vezavorerez/VezavOrerezAnalytics.h"
#include "game/experiments/ExperimentHelper.h"
#include "game/foundation/Enlist.h"
#include "game/foundation/UnbiasedTime.h"
#include "game/foundation/constants/AnalyticsEvents.h"
#include "game/playerdata/ServerConfig.h"

COMPONENT(W2EAdCappingManager);

ENLIST(UnbiasedTime::TimersShown,
       [] { return W2EAdCappingManager::Instance && W2EAdCappingManager::Instance->IsFeatureEnabled(); });

namespace Events = Constants::AnalyticsEvents;
namespace Words = Events::W2ECapping;

static void Report(const char* operation) { AnalyticsSDK::LogException(std::string("W2EAdCappingManager.") + operation); }

void W2EAdCappingManager::OnCreate() {
    if (!Instance) Instance = this;  // a later one leaves with its AdManager
}

void W2EAdCappingManager::InitializeWithDependencies() try {
    _inventory.emplace().Initialize();
    _inventory->OnInventoryChanged.Add([this] { OnInventoryChanged(); });
    _inventory->OnCooldownReset.Add([this] {
        OnCooldownReset();
        HandleCooldownReset();
    });
    CheckEachSecondIfNeeded();
} catch (...) {
    Report("InitializeWithDependencies");
}

// ---- What the inventory says ----

template <class Answer, class Question>
Answer W2EAdCappingManager::Ask(const char* operation, Answer otherwise, Question question) try {
    return _inventory ? std::invoke(question, *_inventory) : otherwise;
} catch (...) {
    Report(operation);
    return otherwise;
}

using Inventory = W2ECappingInventory;

bool W2EAdCappingManager::IsFeatureEnabled() { return Ask("IsFeatureEnabled", false, &Inventory::IsFeatureEnabled); }
int W2EAdCappingManager::GetRemainingInventory() { return Ask("GetRemainingInventory", -1, &Inventory::GetRemainingInventory); }
int W2EAdCappingManager::GetMaxInventory() { return Ask("GetMaxInventory", 5, &Inventory::GetMaxInventory); }
bool W2EAdCappingManager::IsTimerActive() { return Ask("IsTimerActive", false, &Inventory::IsTimerActive); }

TimeSpan W2EAdCappingManager::GetRemainingCooldown() {
    return Ask("GetRemainingCooldown", TimeSpan(), &Inventory::GetRemainingCooldown);
}

bool W2EAdCappingManager::IsPlacementCapped(AdPlacement placement) {
    return Ask("IsPlacementCapped", false, [placement](Inventory& inventory) { return inventory.IsPlacementCapped(placement); });
}

bool W2EAdCappingManager::CanWatchCappedAd(AdPlacement placement) {
    return Ask("CanWatchCappedAd", true, [placement](Inventory& inventory) { return inventory.CanWatchCappedAd(placement); });
}

bool W2EAdCappingManager::IsContinuationEnabled() const try { return ExperimentHelper::IsW2EContinuationEnabled(); } catch (...) {
    Report("IsContinuationEnabled");
    return false;
}

float W2EAdCappingManager::GetContinuationWaitTime() const try {
    return ExperimentHelper::GetW2EContinuationWaitTime();
} catch (...) {
    Report("GetContinuationWaitTime");
    return 5;
}

// ---- Taps and ads ----

bool W2EAdCappingManager::TryWatchCappedAd(AdPlacement placement) try {
    if (CanWatchCappedAd(placement)) return true;
    LogAdTap(placement, Words::BLOCKED);
    try {
        OnAdBlocked(placement);
    } catch (...) {
        Report("TryWatchCappedAd.OnAdBlocked");
    }
    return false;
} catch (...) {
    Report("TryWatchCappedAd");
    return true;
}

void W2EAdCappingManager::OnAdWatched(AdPlacement placement) try {
    if (_inventory) _inventory->OnAdWatched(placement);
    CheckEachSecondIfNeeded();
    ServerConfig::Instance->SaveLocalData();
    LogAdTap(placement, Words::WATCHED);
} catch (...) {
    Report("OnAdWatched");
}

void W2EAdCappingManager::LogAdTap(AdPlacement placement, const char* outcome) {
    AnalyticsSDK::LogActivityEvent(Events::UI_ACTION, {.kingdom = Words::KINGDOM,
                                                       .phylum = Words::AD_TAP,
                                                       .analyticsClass = W2EPlacementMapper::GetPlacementKey(placement),
                                                       .value = GetRemainingInventory(),
                                                       .value3 = outcome});
}

// ---- While a window is open ----

void W2EAdCappingManager::CheckEachSecondIfNeeded() {
    if (IsTimerActive() && !std::exchange(_isTimerSubscribed, true))
        UnbiasedTime::OnTimeUpdate.Add(this, &W2EAdCappingManager::CheckAndResetCooldown);
}

void W2EAdCappingManager::OnPause(bool paused) {
    if (!paused) CheckAndResetCooldown();
}

void W2EAdCappingManager::CheckAndResetCooldown() try {
    const bool hasPlayer = bool(ServerConfig::Instance);  // between two accounts there is a frame without one
    if (_inventory && hasPlayer) _inventory->CheckAndResetCooldown();
} catch (...) {
    Report("CheckAndResetCooldown");
}

void W2EAdCappingManager::HandleCooldownReset() try {
    UnbiasedTime::OnTimeUpdate.RemoveOf(this);
    _isTimerSubscribed = false;
    VezavOrerezAnalytics::LogActivityWithEocFallback(
        Events::GAME_ACTION, {.kingdom = Words::KINGDOM, .phylum = Words::INVENTORY_RESET, .value = GetRemainingInventory()});
    ServerConfig::Instance->SaveLocalData();
} catch (...) {
    Report("HandleCooldownReset");
}
