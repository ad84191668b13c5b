#pragma once

#include <string>

#include "game/ads/AdPlacement.h"

// Tells the ad network what the player does in the game.
namespace AdEventTracker {

void TrackRewardedAdOpportunity(AdPlacement placement);
void TrackLevelStart(int levelNumber);
void TrackLevelComplete(int levelNumber, bool isWin);
void TrackVirtualResourceTransaction(int amount, bool isEarn);  // of coins
void TrackTutorialComplete();
void TrackEnergyDepleted();
void TrackUseProp(const std::string& propName);
void TrackGameShopEnter();

}
