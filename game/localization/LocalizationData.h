#pragma once

#include <string>

#include "game/localization/Localize.h"
#include "game/tutorial/FTUENames.h"

// The game's fixed texts in the player's language.
namespace LocalizationData {

std::string GetLocalizedString(Localize text);
std::string GetFTUEText(FTUENames tutorial);                            // empty for one that says nothing
std::string GetSpinOddsPossibilitiRewardName(const std::string& name);  // of a prize, as the remote config calls it

}
