#pragma once

#include <string>

#include "game/ads/InterstitialAdPlacement.h"

// The scene "AdScene" shows an ad and then goes on to another scene.
namespace AdSceneManager {

inline std::string Destination;
inline InterstitialAdPlacement Placement = InterstitialAdPlacement::OnLevelSuccess;

}
