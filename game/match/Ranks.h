#pragma once

// The ranks go round: King and Ace are neighbours, and both are a wild card's.
namespace Ranks {

inline int Below(int rank) { return rank <= 1 ? 13 : rank - 1; }
inline int Above(int rank) { return rank >= 13 ? 1 : rank + 1; }
using Step = int (*)(int rank);

}
