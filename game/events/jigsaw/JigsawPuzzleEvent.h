#pragma once

#include "game/events/EventBase.h"

// A week in which won levels give the pieces of puzzles.
struct JigsawPuzzleEvent : EventBase {};
