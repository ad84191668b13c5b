#pragma once

#include <cstdint>
#include <initializer_list>
#include <iterator>

// Chance that comes out the same on every machine, which the standard library's distributions don't promise. Never throw twice
// in one expression: compilers differ in which throw comes first.
class Dice {
public:
    explicit Dice(uint64_t seed) : state_(seed) {}

    int Between(int least, int most) { return least + static_cast<int>(Next() % (most - least + 1)); }
    bool OneIn(int cases) { return Between(1, cases) == 1; }

    template <class Entries>
    auto Pick(const Entries& entries) {
        return std::begin(entries)[Between(0, static_cast<int>(std::size(entries)) - 1)];
    }
    template <class Entry>
    Entry Pick(std::initializer_list<Entry> entries) {
        return Pick<std::initializer_list<Entry>>(entries);
    }

private:
    uint64_t Next() {
        uint64_t mixed = state_ += 0x9e3779b97f4a7c15;
        mixed = (mixed ^ mixed >> 30) * 0xbf58476d1ce4e5b9;
        mixed = (mixed ^ mixed >> 27) * 0x94d049bb133111eb;
        return mixed ^ mixed >> 31;
    }

    uint64_t state_;
};
