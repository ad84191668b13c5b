#include "game/board/BoardManager.h"
#include "game/board/LevelMapData.h"

void BoardManager::Load_IncrementalCard_Data() {
    IncrementalCard_Index.clear();
    IncrementalCard_Value.clear();
    for (const ::IncrementalCards& card : LevelMapData::Instance->map.data->IncrementalCards) {
        IncrementalCard_Index.Add(card.index);
        IncrementalCard_Value.Add(card.Value);
    }
    IsThere_IncrementalCard_InMap = !IncrementalCard_Index.empty();
}
