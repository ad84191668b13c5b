#pragma once

#include <algorithm>
#include <cstdint>
#include <limits>

// A balance that is full stays so, in place of turning negative.
inline void AddTo(int& balance, int amount) {
    using Limits = std::numeric_limits<int>;
    balance = static_cast<int>(std::clamp<int64_t>(int64_t{balance} + amount, Limits::min(), Limits::max()));
}
