#include "game/board/BoardManager.h"
#include "game/board/LevelMapData.h"
#include "game/cards/Card.h"

Task<> BoardManager::FishCards() {
    const List<FishCard>& marked = LevelMapData::Instance->map.data->FishCards;
    if (marked.empty()) co_return;
    for (const FishCard& fish : marked) Initial_Map_Cards[fish.index]->SetUpFishCard(static_cast<FishCardType>(fish.Value));
    co_await Seconds(0.95);
}
