#pragma once

#include <chrono>
#include <cstdint>

// How long the machine took for something, as analytics want to know it. No rule may depend on it.
class Stopwatch {
public:
    std::int64_t Milliseconds() const { return (std::chrono::steady_clock::now() - start_) / std::chrono::milliseconds(1); }

private:
    std::chrono::steady_clock::time_point start_ = std::chrono::steady_clock::now();
};
