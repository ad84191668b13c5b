/*
 * Decides whether an interstitial ad follows a level and how it is brought in. ChanceAfter maps
 * the way the level ended to an index and a placement; the ad is then either shown on the spot or
 * given a scene of its own by NextScene. IsDue answers whether it is time, by the experiment's
 * pause rules if there are any and by the index otherwise. Asking those rules isn't free of
 * effects: they log skips and change counters and flags in the player's data, so an extra call
 * shifts later decisions.
 */
#include "game/ads/AdAfterLevel.h"

#include "engine/data/Preferences.h"
#include "game/ads/AdManager.h"
#include "game/ads/AdSceneManager.h"
#include "game/ads/InterfaceData.h"
#include "game/analytics/AnalyticsSDK.h"
#include "game/attempt/PlayingHandle.h"
#include "game/experiments/ExperimentHelper.h"
#include "game/experiments/ExploratoryPausesValue.h"
#include "game/foundation/constants/AnalyticsWords.h"
#include "game/foundation/constants/PreferenceKeys.h"
#include "game/foundation/constants/Store.h"
#include "game/match/GameManager.h"
#include "game/playerdata/ReportToDevelopers.h"
#include "game/playerdata/ServerDataConfig.h"
#include "game/playerdata/record/ConstantUpdatedData.h"
#include "game/playerdata/record/CurrentUpdatedData.h"
#include "game/playerdata/record/ServerData.h"
#include "game/rewards/TimedPeriod.h"

namespace AdAfterLevel {

namespace Reason = Constants::AnalyticsConstants::Game;

// ---- By the way in which the level ended ----

namespace {

struct Chance {
    int index;
    InterstitialAdPlacement placement;
};

std::optional<Chance> ChanceAfter(LevelWinIntertitialAdType type, bool isUserWon) {
    using enum InterstitialAdPlacement;
    // Tested before the bonus level, so a retry there still has a chance of an ad, while a win or
    // a quit has none.
    if (type == LevelWinIntertitialAdType::LEVEL_RETRY) return Chance{3, OnLevelFailed};
    if (GameManager::Instance->IsBonusLevel) return {};
    if (type == LevelWinIntertitialAdType::LEVEL_FAILED) return Chance{1, OnLevelQuit};
    // The type alone doesn't prove a win: without isUserWon the same index goes with the placement
    // for a failed level.
    if (type == LevelWinIntertitialAdType::LEVEL_WIN) return Chance{3, isUserWon ? OnLevelSuccess : OnLevelFailed};
    return {};
}

}

void ShowLevelCompleteIntertialAd(LevelWinIntertitialAdType type, bool isUserWon) try {
    // An exception is reported and goes no further, so a failing ad can't stop the end of the
    // level.
    if (const auto chance = ChanceAfter(type, isUserWon)) AdManager::ShowInterstitial(chance->index, chance->placement);
} catch (const std::exception& problem) {
    ReportToDevelopers("GameUIManager.ShowLevelCompleteIntertialAd", problem);
}

std::string NextScene(LevelWinIntertitialAdType type, bool isUserWon, const std::string& destination) {
    // Only the way to the Dashboard can lead through the ad scene. For other destinations the ad
    // is requested right here and the destination stays the same.
    if (destination != "Dashboard") {
        ShowLevelCompleteIntertialAd(type, isUserWon);
        return destination;
    }
    if (type == LevelWinIntertitialAdType::LEVEL_RETRY) return destination;
    const auto chance = ChanceAfter(type, isUserWon);
    if (!chance || !AdManager::WillShowInterstitial(chance->index, chance->placement)) return destination;
    // The caller gets nothing but the scene's name, so where to go afterwards and the placement
    // are left here first.
    AdSceneManager::Destination = destination;
    AdSceneManager::Placement = chance->placement;
    return "AdScene";
}

// ---- Is it time for one? ----

bool IsDue(int index, InterstitialAdPlacement placement) {
    // Checked before the pause rules, so their counters stand still during a period without ads.
    if (TimedPeriod::NoAds.IsOn()) return false;
    const Shared<ExploratoryPausesValue> pauses = ExperimentHelper::GetExploratoryPausesVariableValue();
    if (!pauses) return InterfaceData::IsAdProbability(index);
    if (ShouldShowInterstitialAd(pauses, placement)) return true;
    // This event comes on top of any that the rules logged with their own reason.
    AdAnalyticsLogger::LogAdSkippedEvent(AdManager::GetLastUsedInterstitialAdUnit(), Reason::EXPLORATORY_PAUSE_SKIP);
    return false;
}

// For `return Skip(...)`
static bool Skip(const LevelRangeForAds& range, const char* reason, std::optional<int> number = {}) {
    AdAnalyticsLogger::LogAdSkippedEventV2(AdManager::GetLastUsedInterstitialAdUnit(), reason, range.Type, number);
    return false;
}

static bool IsCoolingDown(const LevelRangeForAds& range) {
    const int lastSeen = Preferences::GetInt(Constants::PlayerPrefsKeys::LAST_AD_SEEN_TIMESTAMP);
    // The limit itself still counts as cooling down: with a cooldown of 60, the 60th second is
    // blocked and the 61st isn't.
    return DateTime::UtcNow().ToUnixSeconds() - lastSeen <= range.TimeCooldown;
}

static bool IsItsTurn(const LevelRangeForAds& range, int level, bool isWin) {
    namespace Type = Constants::ExploratoryPauses::Type;
    // Skip runs only while the count is below MaxNoAdShown, and its false becomes the result.
    if (range.Type == Type::AttemptSinceAd)
        return ServerDataConfig::AttemptSinceAdShown() >= range.MaxNoAdShown ||
               Skip(range, Reason::ASAS_THREASHOLD_NOT_REACHED, range.MaxNoAdShown);
    if (range.Type != Type::Level) return false;
    // With StartRange 10 and LevelFrequency 3, level 12 gives 3 % 3 == 0, so the turns fall on 12,
    // 15, 18 and so on. A frequency of 0 means no turn and must be ruled out before the division.
    const bool isHit = range.LevelFrequency != 0 && (level - range.StartRange + 1) % range.LevelFrequency == 0;
    // A missed turn is logged here after a win only.
    return isHit || (isWin && Skip(range, Reason::EXPLORATORY_PAUSE_SKIP));
}

// Why the player is spared an ad that is due; none if they aren't.
static const char* Veto(const LevelRangeForAds& range) {
    // There may be no attempt at hand, in which case only the rule for the first of the day
    // applies. The order of the checks settles which reason is logged when several hold.
    const Ref<PlayingHandle> attempt = PlayingHandle::Instance;
    if (attempt && attempt->HasWatchedRewardedAd) return Reason::WATCHED_REWARDED;
    if (attempt && attempt->HasWatchedPlus3Ad) return Reason::WATCHED_PLUS_THREE;
    const bool isFirstOfDay = ServerDataConfig::Player().IsFirstAttemptOfTheDay;
    return isFirstOfDay && !range.ShouldShowAdForFirstAttemptOfTheDay ? Reason::FIRST_LEVEL_OF_THE_DAY : nullptr;
}

// With a load index of 21, no attempts yet means that level 20 was just won, and two attempts mean
// that 21 itself is being played.
static bool Decide(const ExploratoryPausesValue& pauses, InterstitialAdPlacement adPlacement) {
    // After a win the index has moved on already; in the league only that of its rounds moves.
    const int level = ServerDataConfig::CurrentLoadLevelIndex() - (ServerDataConfig::CurrentLevelAttempts() < 1);
    // Both ends of a range are included, and an EndRange of -1 leaves it open upwards.
    const LevelRangeForAds* range = pauses.LevelRanges.Find([level](const LevelRangeForAds& levels) {
        return levels.StartRange <= level && (levels.EndRange == -1 || levels.EndRange >= level);
    });
    // Leaving here skips the count at the end, so attempts during a cooldown don't bring the next
    // ad closer.
    if (!range || !range->DisplayAds || IsCoolingDown(*range)) return false;

    const bool isWin = adPlacement == InterstitialAdPlacement::OnLevelSuccess;
    bool isDue = IsItsTurn(*range, level, isWin);
    if (!isWin && !range->ShouldShowAdOnLevelLose) isDue = Skip(*range, Reason::LEVEL_LOSE_AD_DISABLED);

    // A reference, so the assignment below lands in the player's data. With suppression enabled,
    // an ad that was vetoed is owed: a later call gets as far as the veto even if it isn't its
    // turn.
    bool& wasSuppressed = ServerDataConfig::Player().WasPreviousAdSuppressed;
    if (isDue || (range->IsAdSuppressionEnabled && wasSuppressed)) {
        const char* veto = Veto(*range);
        if (!veto) return true;
        Skip(*range, veto);
        wasSuppressed = true;
    }
    // Reached whether the turn was missed or vetoed; AttemptSinceAd ranges compare this count with
    // MaxNoAdShown.
    ServerDataConfig::Data()->CurrentData->AttemptSinceAdShown++;
    return false;
}

bool ShouldShowInterstitialAd(const Shared<ExploratoryPausesValue>& exploratoryPausesValue,
                              InterstitialAdPlacement adPlacement) try {
    if (!exploratoryPausesValue || !exploratoryPausesValue->IsEnabled) return false;
    const bool shouldShow = Decide(*exploratoryPausesValue, adPlacement);
    // Cleared only after Decide, because Veto reads it there. When the rules are absent or
    // disabled, the flag is left as it was.
    ServerDataConfig::Player().IsFirstAttemptOfTheDay = false;
    return shouldShow;
} catch (...) {
    // A failure in the rules counts as no ad.
    AnalyticsSDK::LogException("ShouldShowInterstitialAd");
    return false;
}

}
