#pragma once

#include <map>
#include <string>

// A moment of the game, as both ad networks are told of it.
struct AdTrackedEvent {
    std::string Name;
    std::map<std::string, std::string> Parameters;
};
