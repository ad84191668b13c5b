#pragma once

#include <string>

// One thing that a player loses who gives up a level, as the popup lists it.
struct LostItem {
    std::string icon;   // a sprite; without a folder, one in reward_icons/
    std::string count;  // empty when there is just one
    bool isXL = false;  // of the larger variant of an event
    bool isCrossed = true;
};
