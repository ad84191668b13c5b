#include <algorithm>

#include "game/ads/w2e/W2EAdCappingBadge.h"
#include "game/events/davi/DaviZovoraziManager.h"
#include "game/hud/PlayingUI.h"
#include "game/match/LevelDifficultyIndicator.h"
#include "game/playerdata/FirebaseData.h"
#include "game/playerdata/remoteconfig/Constants.h"
#include "game/specials/boosters/ZovoraziBoosters.h"

void LevelDifficultyIndicator::Show() {
    Shown = GetLevelDifficulty();
    ShownChanged();
}

static void RefreshBoosters() {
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

void LevelDifficultyIndicator::SetWinContinuationHandler() {
    PlayingUI& screen = *PlayingUI::Instance;
    if (screen.Coins500)
        if (Ref<W2EAdCappingBadge> badge = screen.Coins500->GetBelow<W2EAdCappingBadge>())
            screen.WinContinuationHandler = badge->ContinuationHandler;
}

void LevelDifficultyIndicator::SortBoostersInPreLevelPopup() {
    const Ref<SceneObject>& group = ZovoraziBoosters::Instance->BoostersGroup;
    if (!group) return;
    const FirebaseData::Constants& config = *FirebaseData::ConstantData();
    std::pair<int, std::string> boosters[] = {{config.CrumpedUnlockedIndex, "Crumpled"},
                                              {config.WindMillUnlockedIndex, "WindMill"},
                                              {config.DiceUnlockedIndex, "Dice"}};
    std::ranges::sort(boosters);
    for (const auto& [level, name] : boosters)
        if (Ref<SceneObject> booster = group->Find(name)) booster->SetLast();
}
