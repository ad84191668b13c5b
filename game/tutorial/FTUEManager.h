#pragma once

#include <string_view>

#include "engine/data/Shared.h"
#include "game/tutorial/FTUENames.h"

struct FTUE;

// The catalogue of tutorials: that of the remote config, or else the built-in one.
namespace FTUEManager {

// Anew for each level, in the player's language. Whoever asks before that has it built.
void BuildFTUEs();

Shared<FTUE> GetFTUEByName(FTUENames name);  // none when there is no such tutorial
FTUENames GetFTUeNameByLevel(int level);     // of the first one on that level
FTUENames GetFTUEName(std::string_view name);
bool IsFTUELevel(int level);

}
