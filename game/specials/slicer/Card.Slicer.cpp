#include "game/cards/Card.h"
#include "engine/ui/Canvas.h"
#include "game/board/LevelMapData.h"

// What lies on a card goes with it, above everything else on the table.
void Card::SetObstacleLayerForSlicer() {
    for (const Ref<Canvas>& part : Object().GetAllBelow<Canvas>())
        if (&part->Object() != &Object()) part->SetLifts(false);
}

void Card::RemoveObstacleLayerAfterSlicer() {
    for (const Ref<Canvas>& part : Object().GetAllBelow<Canvas>()) part->SetLifts(true);
    if (LevelMapData::Instance->map.data->IsRopeLevel) Set_IndexOf_Card();
}
