#pragma once

#include <string>

// What outlasts a run of an event: a player who has reached its XL form begins the next runs there, until they have left too
// many of them unfinished. Events are named by their type id. Nothing here saves.
namespace XLCarryOver {

bool StartsInXL(const std::string& id);
void OnXLRunOver(const std::string& id, bool isFinished);
void EndLossStreak(const std::string& id);

}
