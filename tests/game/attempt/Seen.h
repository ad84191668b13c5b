#pragma once

#include <string>

#include "engine/data/List.h"
#include "engine/scene/Ref.h"

class Card;

List<Ref<Card>> OnTheTable();  // in the order of their slots

// What the player sees of a level: every card with its place, and the counters.
std::string Seen();
// And of what lies on the cards and around the table.
std::string SpecialsSeen();
