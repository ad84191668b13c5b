#include "game/match/DifficultyLook.h"

#include "engine/ui/Text.h"
#include "game/match/LevelDifficultyIndicator.h"

COMPONENT(DifficultyLook);

void DifficultyLook::OnCreate() {
    if (LevelDifficultyIndicator::Instance) LevelDifficultyIndicator::Instance->ShownChanged.Add(this, &DifficultyLook::Update);
}

void DifficultyLook::Update() {
    if (!LevelDifficultyIndicator::Instance) return;
    LevelDifficulty shown = LevelDifficultyIndicator::Instance->Shown;
    for (LevelDifficulty kind :
         {LevelDifficulty::MEDIUM, LevelDifficulty::HARD, LevelDifficulty::SUPER_HARD, LevelDifficulty::BONUS})
        if (Ref<SceneObject> look = Object().Find(NameOf(kind))) look->SetActive(kind == shown);
    if (!Multiplier) return;
    int times = LevelDifficultyIndicator::GetLevelDifficultyMultyRewardMultiplier(shown);
    Multiplier->Object().SetActive(times > 1);
    Multiplier->SetText("x" + std::to_string(times));
}
