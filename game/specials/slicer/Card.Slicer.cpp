#include "game/cards/Card.h"
#include "engine/data/NotBuiltYet.h"

Task<> Card::SetObstacleLayerForSlicer() {
    NotBuiltYet();
    co_return;
}

Task<> Card::RemoveObstacleLayerAfterSlicer() {
    NotBuiltYet();
    co_return;
}
