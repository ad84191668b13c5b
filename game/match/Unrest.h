#pragma once

#include <string>

// All that is still under way on the table: a move that is being applied, cards in the air, and what follows from them by itself.
// Whoever asks how the player stands (has he a move left? may he take one back?) waits until there is none:
//   while (Unrest::Any()) co_await EndOfFrame();
// A special that works on the table for more than a frame has its line in Unrest.cpp.
namespace Unrest {

bool Any();
bool HoldsPlay();     // the next move can't be made yet; cards that only land don't hold it
std::string Names();  // for messages: " draw kite"

}
