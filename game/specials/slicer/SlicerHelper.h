#pragma once

#include "engine/data/List.h"
#include "game/cards/Obstacle.h"

// Which special cards the slicer may take.
namespace SlicerHelper {

inline List<Obstacle> allowedObstacles{Obstacle::GEM};

inline bool CanCutObstacle(Obstacle obstacle) { return allowedObstacles.Contains(obstacle); }

}
