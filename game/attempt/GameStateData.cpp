#include "game/attempt/GameStateData.h"

#include <stdexcept>

int StreakInfo::GetItem(int index) const {
    switch (index) {
        case 0: return Item1;
        case 1: return Item2;
        case 2: return Item3;
        case 3: return Item4;
        case 4: return Item5;
        default: throw std::out_of_range("Index must be between 0 and 4.");
    }
}
