#include "game/ads/InterfaceData.h"

#include "engine/data/Random.h"
#include "engine/ui/Button.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Text.h"
#include "game/ads/AdManager.h"
#include "game/analytics/AnalyticsSDK.h"
#include "game/playerdata/FirebaseConfig.h"
#include "game/playerdata/ServerDataConfig.h"
#include "game/playerdata/record/InAppPurchasingData.h"
#include "game/playerdata/record/ServerData.h"
#include "game/playerdata/remoteconfig/GoogleAD.h"
#include "game/rewards/TimedPeriod.h"

namespace InterfaceData {

// Who can't tell shows no ad.
static bool Failed(const char* tag) {
    AnalyticsSDK::LogException(tag);
    return false;
}

bool CanWatchAd() try {
    const Shared<FirebaseData::GoogleAD> ads = FirebaseConfig::AD();
    return ads->IsAdEnable && ServerDataConfig::CurrentLevelIndex() >= ads->ADEnableLevelIndex;
} catch (...) {
    return Failed("CanWatchAd");
}

ENLIST(TimedPeriod::HasNoAdsToSpare, [] { return !CanWatchAd(); });

bool IsAdEnable() try {
    return AdManager::IsInitalized() && CanWatchAd() && !ServerDataConfig::Data()->InAppPurchaseData->IsRemoveAdsPurchase;
} catch (...) {
    return Failed("IsAdEnable");
}

// ---- Luck ----

bool IsAdProbabilityPositive(float percentage) { return percentage / 10 > float(Random::Range(0, 10)); }

bool IsAdProbability(int index) try {
    const List<FirebaseData::AdUnits>& units = FirebaseConfig::AD()->ADUnits;
    if (index >= units.Count()) return false;
    return units[index].UnitEnabled && IsAdEnable() && IsAdProbabilityPositive(units[index].UnitProbabilityInPercentage);
} catch (...) {
    return Failed("IsAdProbability");
}

bool IsRewardedAdProbability(int index) try {
    const List<FirebaseData::AdUnits>& units = FirebaseConfig::AD()->ADRewardedUnits;
    if (index >= units.Count()) return false;
    const FirebaseData::AdUnits& unit = units[index];
    // In this row the level index says how often in one level.
    if (index == ExtraCards && ServerDataConfig::ExtraCardCollectCount() >= unit.UnitLevelIndex) return false;
    return unit.UnitEnabled && IsAdProbabilityPositive(unit.UnitProbabilityInPercentage);
} catch (...) {
    return Failed("IsRewardedAdProbability");
}

// ---- For any screen ----

void SetTexts(const Ref<Text>& ORG, const std::string& str) { ORG->SetText(str); }
void SetTexts(const Ref<Text>& ORG, int str) { ORG->SetText(std::to_string(str)); }

void SetEvents(const Ref<Button>& ORG, std::function<void()> action) {
    ORG->Tap.Clear();
    ORG->Tap.Add(std::move(action));
}

void SetSortingLayer(const Ref<SceneObject>& ORG, int Increment) {
    for (const Ref<Canvas>& canvas : ORG->GetAllBelow<Canvas>())
        if (&canvas->Object() == ORG.Get() || canvas->Object().IsActiveInScene()) canvas->SetOrder(canvas->Order() + Increment);
}

}
