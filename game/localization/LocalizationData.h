#pragma once

#include <string>

#include "game/localization/Localize.h"

// The game's fixed texts in the player's language.
namespace LocalizationData {

std::string GetLocalizedString(Localize text);

}
