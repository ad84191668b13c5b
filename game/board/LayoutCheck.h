#pragma once

#include <optional>
#include <string>

struct Data;
struct Vec2;

// What makes a layout unplayable, such as "Slot 7 can never be cleared". Empty for a sound one.
std::string FaultOf(const Data& layout);
std::string FaultOfDogPuzzle(const Data& layout);

// What the game can deal, but no level of ours should have, such as "Slot 3 is lock and bomb". Empty for a sound one.
std::string FlawOf(const Data& layout);

// Where the first column of a wide table lies, from the deal on: the table scrolls its leftmost card here.
inline constexpr float WideTableStart = -580;

// Where a slot lies, from a text such as "(120.5,-340)". Nothing for any other text.
std::optional<Vec2> ReadPlace(const std::string& text);
