#include "game/board/TalonCount.h"

#include "engine/ui/Text.h"
#include "game/board/BoardManager.h"
#include "game/match/GameManager.h"

COMPONENT(TalonCount);

void TalonCount::OnFrame() {
    const BoardManager& board = *BoardManager::Instance;
    // Afterwards they turn into coins, or fall off the table.
    const bool isPlayed = GameManager::Instance->Current_Game_State < Game_States::WIN;
    const int count = isPlayed && board.Deck_Parent->IsActive() ? board.Deck_Cards.Count() : 0;
    if (count == shown) return;
    shown = count;
    Get<Text>()->SetText(count > 0 ? std::to_string(count) : "");
}
