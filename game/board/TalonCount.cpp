#include "game/board/TalonCount.h"

#include "engine/ui/Text.h"
#include "game/board/BoardManager.h"
#include "game/match/GameManager.h"

COMPONENT(TalonCount);

void TalonCount::OnFrame() {
    const bool isWon = GameManager::Instance->Current_Game_State == Game_States::WIN;  // they turn into coins
    const int count = isWon ? 0 : BoardManager::Instance->Deck_Cards.Count();
    if (count == shown) return;
    shown = count;
    Get<Text>()->SetText(count > 0 ? std::to_string(count) : "");
}
