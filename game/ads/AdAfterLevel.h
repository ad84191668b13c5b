#pragma once

#include <string>

#include "engine/data/Enum.h"
#include "engine/data/Shared.h"
#include "game/ads/InterstitialAdPlacement.h"

struct ExploratoryPausesValue;

// How the player leaves a level: after a win, a loss, or to try it again. After NONE there is no advert.
ENUM(LevelWinIntertitialAdType, NONE, LEVEL_WIN, LEVEL_FAILED, LEVEL_RETRY)

// Whether an advert comes after a level. That depends on how it ended, on the player's level and on the last adverts.
namespace AdAfterLevel {

// On the way to a level: shows one, if it is time for one.
void ShowLevelCompleteIntertialAd(LevelWinIntertitialAdType type, bool isUserWon);
// On the way home it has a scene of its own: the scene to load next.
std::string NextScene(LevelWinIntertitialAdType type, bool isUserWon, const std::string& destination);

// Each counts as one end of a level: ask only once. `index` is the row of the remote table that decides where the game has no
// exploratory pauses.
bool IsDue(int index, InterstitialAdPlacement placement);
bool ShouldShowInterstitialAd(const Shared<ExploratoryPausesValue>& exploratoryPausesValue, InterstitialAdPlacement adPlacement);

}
