#include "game/specials/pluscards/ZovoraziPlusCards.h"

#include "game/hud/GameUIManager.h"
#include "game/match/GameManager.h"

void ZovoraziPlusCards::OnShow(bool /*isTutorial*/) {
    NotBuiltYet();
    // Until more cards are given, a bonus level without moves can only be ended.
    if (GameManager::Instance->IsBonusLevel) GameUIManager::Instance->Show_End_Game_UI();
}

void ZovoraziPlusCards::HideIfShown() {
    if (!Instance || !Instance->PlusCards || !Instance->PlusCards->IsActiveInScene()) return;
    Instance->OnHide();
    GameUIManager::Instance->Hide_End_Game_UI();
}
