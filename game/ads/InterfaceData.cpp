#include "game/ads/InterfaceData.h"

#include "engine/data/Preferences.h"
#include "engine/data/Random.h"
#include "engine/ui/Button.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Text.h"
#include "game/ads/AdManager.h"
#include "game/analytics/AnalyticsSDK.h"
#include "game/attempt/PlayingHandle.h"
#include "game/experiments/ExploratoryPausesValue.h"
#include "game/foundation/constants/AnalyticsWords.h"
#include "game/foundation/constants/PreferenceKeys.h"
#include "game/foundation/constants/Store.h"
#include "game/playerdata/FirebaseConfig.h"
#include "game/playerdata/ServerDataConfig.h"
#include "game/playerdata/record/ConstantUpdatedData.h"
#include "game/playerdata/record/CurrentUpdatedData.h"
#include "game/playerdata/record/InAppPurchasingData.h"
#include "game/playerdata/record/ServerData.h"
#include "game/playerdata/remoteconfig/GoogleAD.h"

namespace InterfaceData {

namespace Reason = Constants::AnalyticsConstants::Game;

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

// ---- Exploratory pauses ----

// For `return Skip(...)`
static bool Skip(const LevelRangeForAds& range, const char* reason, std::optional<int> number = {}) {
    AdAnalyticsLogger::LogAdSkippedEventV2(AdManager::GetLastUsedInterstitialAdUnit(), reason, range.Type, number);
    return false;
}

static bool IsCoolingDown(const LevelRangeForAds& range) {
    const int lastSeen = Preferences::GetInt(Constants::PlayerPrefsKeys::LAST_AD_SEEN_TIMESTAMP);
    return DateTime::UtcNow().ToUnixSeconds() - lastSeen <= range.TimeCooldown;
}

static bool IsItsTurn(const LevelRangeForAds& range, int level, bool isWin) {
    namespace Type = Constants::ExploratoryPauses::Type;
    if (range.Type == Type::AttemptSinceAd)
        return ServerDataConfig::AttemptSinceAdShown() >= range.MaxNoAdShown ||
               Skip(range, Reason::ASAS_THREASHOLD_NOT_REACHED, range.MaxNoAdShown);
    if (range.Type != Type::Level) return false;
    const bool isHit = range.LevelFrequency != 0 && (level - range.StartRange + 1) % range.LevelFrequency == 0;
    return isHit || (isWin && Skip(range, Reason::EXPLORATORY_PAUSE_SKIP));
}

// Why the player is spared an ad that is due; none if they aren't.
static const char* Veto(const LevelRangeForAds& range) {
    const Ref<PlayingHandle> attempt = PlayingHandle::Instance;
    if (attempt && attempt->HasWatchedRewardedAd) return Reason::WATCHED_REWARDED;
    if (attempt && attempt->HasWatchedPlus3Ad) return Reason::WATCHED_PLUS_THREE;
    const bool isFirstOfDay = ServerDataConfig::Data()->ConstantData->IsFirstAttemptOfTheDay;
    return isFirstOfDay && !range.ShouldShowAdForFirstAttemptOfTheDay ? Reason::FIRST_LEVEL_OF_THE_DAY : nullptr;
}

static bool Decide(const ExploratoryPausesValue& pauses, InterstitialAdPlacement adPlacement) {
    // After a win the index has moved on already; in the league only that of its rounds moves.
    const int level = ServerDataConfig::CurrentLoadLevelIndex() - (ServerDataConfig::CurrentLevelAttempts() < 1);
    const LevelRangeForAds* range = pauses.LevelRanges.Find([level](const LevelRangeForAds& levels) {
        return levels.StartRange <= level && (levels.EndRange == -1 || levels.EndRange >= level);
    });
    if (!range || !range->DisplayAds || IsCoolingDown(*range)) return false;

    const bool isWin = adPlacement == InterstitialAdPlacement::OnLevelSuccess;
    bool isDue = IsItsTurn(*range, level, isWin);
    if (!isWin && !range->ShouldShowAdOnLevelLose) isDue = Skip(*range, Reason::LEVEL_LOSE_AD_DISABLED);

    bool& wasSuppressed = ServerDataConfig::Data()->ConstantData->WasPreviousAdSuppressed;
    if (isDue || (range->IsAdSuppressionEnabled && wasSuppressed)) {
        const char* veto = Veto(*range);
        if (!veto) return true;
        Skip(*range, veto);
        wasSuppressed = true;
    }
    ServerDataConfig::Data()->CurrentData->AttemptSinceAdShown++;
    return false;
}

bool ShouldShowInterstitialAd(const Shared<ExploratoryPausesValue>& exploratoryPausesValue,
                              InterstitialAdPlacement adPlacement) try {
    if (!exploratoryPausesValue || !exploratoryPausesValue->IsEnabled) return false;
    const bool shouldShow = Decide(*exploratoryPausesValue, adPlacement);
    ServerDataConfig::Data()->ConstantData->IsFirstAttemptOfTheDay = false;
    return shouldShow;
} catch (...) {
    return Failed("ShouldShowInterstitialAd");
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
