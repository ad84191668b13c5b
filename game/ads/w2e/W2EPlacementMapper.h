#pragma once

#include <string>

#include "engine/data/List.h"
#include "game/ads/AdPlacement.h"

struct W2EPlacementConfig;

namespace W2EPlacementMapper {

// As the capping experiment and its analytics name a placement; empty for one that is never capped.
std::string GetPlacementKey(AdPlacement placement);
bool IsPlacementCapped(AdPlacement placement, const List<W2EPlacementConfig>& placements);

}
