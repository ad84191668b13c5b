#pragma once

// How fast the cards of a level turn, in seconds.
namespace SpeedHandles {

inline constexpr float NormalCardRevealTime = 0.15f;
inline float CardRevealTime = NormalCardRevealTime;  // for half a turn of a table card
inline constexpr float FlipCard = 0.16f;             // from the talon to above the waste pile

}
