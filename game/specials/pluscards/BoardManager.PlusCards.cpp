#include "engine/data/NotBuiltYet.h"
#include "game/board/BoardManager.h"
#include "game/board/LevelMapData.h"

void BoardManager::Load_Plus_Card_Data() {
    Plus_Card_Index.clear();
    Plus_Card_Value.clear();
    for (const PlusCard& plus : LevelMapData::Instance->map.data->PlusCards) {
        Plus_Card_Index.Add(plus.index);
        Plus_Card_Value.Add(plus.Value);
    }
    Is_There_Plus_Card_In_Map = !Plus_Card_Index.empty();
}

void BoardManager::AddCards(int /*Counts*/) { NotBuiltYet(); }

void BoardManager::Add_Plus_Cards_In_Deck(Ref<Card> /*card*/) { NotBuiltYet(); }
