#include "game/board/TalonCount.h"

#include "engine/ui/Text.h"
#include "game/board/BoardManager.h"

COMPONENT(TalonCount);

void TalonCount::OnFrame() {
    const int count = BoardManager::Instance->Deck_Cards.Count();
    if (count == shown) return;
    shown = count;
    Get<Text>()->SetText(count > 0 ? std::to_string(count) : "");
}
