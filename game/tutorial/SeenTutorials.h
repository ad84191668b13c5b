#pragma once

#include <string>

#include "game/tutorial/FTUENames.h"

// The tutorials that the player has seen on this device, and isn't shown again.
namespace SeenTutorials {

bool Has(FTUENames name);
void Add(const std::string& name);

// For tests and stories: a player who knows it all, with undo, the wild card and +5 at hand; and one thing to be taught anew.
void AddAll();
void Forget(FTUENames name);

}
