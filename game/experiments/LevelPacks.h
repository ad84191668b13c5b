#pragma once

#include <functional>
#include <string>

#include "engine/scene/Event.h"

// The economy may bring layouts of its own, in packs that are downloaded as the player comes near them.
namespace ExperimentHelper {

// Asks for each pack that the player will soon need, unless it is there or on its way.
void DownloadAndUpdateVariableValues();
// For whoever downloads: the pack's address, and whom to tell whether it has arrived.
inline Event<std::string, std::function<void(bool)>> OnLevelPackWanted;

}
