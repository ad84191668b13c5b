#include "game/specials/pouch/WildRush.h"

#include <fmt/format.h>

#include "game/events/vezavorerez/VezavOrerezAnalytics.h"
#include "game/experiments/ExperimentHelper.h"
#include "game/foundation/constants/AnalyticsEvents.h"
#include "game/foundation/constants/AnalyticsWords.h"
#include "game/foundation/constants/Size.h"
#include "game/localization/LocalizationData.h"
#include "game/match/LevelDifficultyIndicator.h"
#include "game/match/PersonalisedLevelTuningManager.h"
#include "game/playerdata/ServerDataConfig.h"
#include "game/playerdata/record/ConstantUpdatedData.h"

namespace Words = Constants::AnalyticsConstants;

namespace WildRush {

int Streak() { return std::clamp(ServerDataConfig::Player().LevelWinStreak, 0, Constants::Size::WILD_RUSH_TIER_COUNT); }

bool IsUnlocked() {
    return ExperimentHelper::IsWildRushApplicable() &&
           ServerDataConfig::CurrentLevelIndex() > ExperimentHelper::WildRushUnlockLevel();
}

bool IsAtStake() { return IsUnlocked() && Streak() > 0; }

void BreakStreak() {
    if (PersonalisedLevelTuningManager::Instance) PersonalisedLevelTuningManager::Instance->OnWildRushStreakBreak();
    ServerDataConfig::Player().LevelWinStreak = 0;
}

bool IsAnnounced() {
    return ExperimentHelper::IsEventForeshadowApplicable() &&
           ServerDataConfig::CurrentLevelIndex() >= ExperimentHelper::EventForeshadowUnlockLevel();
}

std::string Announcement() {
    return fmt::format(fmt::runtime(LocalizationData::GetLocalizedString(Localize::WILDRUSH_EFS_UNLOCKS_AT)),
                       ExperimentHelper::WildRushUnlockLevel());
}

void ShowBorderOfLevel(const Refs<SceneObject>& borders) {
    const int kind = static_cast<int>(LevelDifficultyIndicator::GetLevelDifficulty()) - 1;
    const int shown = kind >= 0 && kind < borders.Count() ? kind : 0;
    for (int i = 0; i < borders.Count(); i++) borders[i]->SetActive(i == shown);
}

void LogWildRushRankChange(int newRank, int oldRank) {
    VezavOrerezAnalytics::LogActivityWithEocFallback(
        Constants::AnalyticsEvents::WILD_RUSH,
        {.kingdom = newRank != 0 ? Words::Home::RANK_INC : Words::Home::RANK_DEC, .value = newRank, .value2 = float(oldRank)});
}

}
