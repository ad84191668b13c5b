#pragma once

#include "engine/data/DateTime.h"

// What the game asks of the phone it runs on. Each source of time stands by itself, so that a test (or a player) can change one alone.
namespace Device {

// The device's clock, which the player can set.
DateTime UtcNow();

}
