/*
 * Brings the screens in line with the level at hand. The dashboard and the playing area store the
 * difficulty and announce it through ShownChanged, while the dashboard and the game over screen
 * also refresh the boosters and their order.
 */
#include <algorithm>

#include "game/events/davi/DaviZovoraziManager.h"
#include "game/match/LevelDifficultyIndicator.h"
#include "game/playerdata/FirebaseData.h"
#include "game/playerdata/remoteconfig/Constants.h"
#include "game/specials/boosters/ZovoraziBoosters.h"

void LevelDifficultyIndicator::Show() {
    // Shown is set before the event fires, so listeners can read the new value.
    Shown = GetLevelDifficulty();
    ShownChanged();
}

static void RefreshBoosters() {
    // The sorting below uses the same Instance without a check of its own, so this one covers it
    // too.
    if (!ZovoraziBoosters::Instance) return;
    ZovoraziBoosters::Instance->CheckFreePeriods();
    ZovoraziBoosters::Instance->SetData();
    LevelDifficultyIndicator::SortBoostersInPreLevelPopup();
}

void LevelDifficultyIndicator::UpdateDashboardDifficultyIndicator() {
    Show();
    RefreshBoosters();
}

void LevelDifficultyIndicator::UpdatePlayingAreaDifficultyIndicator() {
    Show();
    if (DaviZovoraziManager::Instance) DaviZovoraziManager::Instance->ActivateRetryPanel();
}

void LevelDifficultyIndicator::UpdateGameOverDifficulyIndicator() { RefreshBoosters(); }

void LevelDifficultyIndicator::SortBoostersInPreLevelPopup() {
    const Ref<SceneObject>& group = ZovoraziBoosters::Instance->BoostersGroup;
    if (!group) return;
    const FirebaseData::Constants& config = *FirebaseData::ConstantData();
    std::pair<int, std::string> boosters[] = {{config.CrumpedUnlockedIndex, "Crumpled"},
                                              {config.WindMillUnlockedIndex, "WindMill"},
                                              {config.DiceUnlockedIndex, "Dice"}};
    // Pairs compare by level first, then by name, so equal levels stand in alphabetical order.
    std::ranges::sort(boosters);
    // Moving each one to the end in turn leaves them in rising order: levels 9, 5 and 7 for
    // Crumpled, WindMill and Dice give WindMill, Dice, Crumpled.
    for (const auto& [level, name] : boosters)
        if (Ref<SceneObject> booster = group->Find(name)) booster->SetLast();
}
