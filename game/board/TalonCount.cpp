#include "game/board/TalonCount.h"

#include "engine/ui/Text.h"
#include "game/board/BoardManager.h"
#include "game/match/GameManager.h"

COMPONENT(TalonCount);

void TalonCount::OnFrame() {
    // Afterwards they turn into coins, or fall off the table.
    const bool isPlayed = GameManager::Instance->Current_Game_State < Game_States::WIN;
    const int count = isPlayed ? BoardManager::Instance->Deck_Cards.Count() : 0;
    if (count == shown) return;
    shown = count;
    Get<Text>()->SetText(count > 0 ? std::to_string(count) : "");
}
