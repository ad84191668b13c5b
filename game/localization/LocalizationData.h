#pragma once

#include <string>

#include "game/localization/Localize.h"
#include "game/tutorial/FTUENames.h"

// The game's fixed texts in the player's language.
namespace LocalizationData {

std::string GetLocalizedString(Localize text);
std::string GetFTUEText(FTUENames tutorial);  // empty for one that says nothing

}
