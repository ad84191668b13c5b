#pragma once

#include <cstdint>
#include <string>
#include <string_view>

#include "engine/data/DateTime.h"

// Helpers that code all over the game uses: numbers in texts, chance, and the cipher of the player's files.
namespace Extends {

// --- Numbers, written with either decimal separator ("2.5" or "2,5"); 0 for anything else ---

int IntConversion(std::string_view text);
std::int64_t LongConversion(std::string_view text);
float FloatConversion(std::string_view text);

// Whether a time was ever set
inline bool HasValueSet(DateTime date) { return date.Ticks() != 0; }

// To the nearest thousand; a half goes to the even one
float Slabs(float score);

}
