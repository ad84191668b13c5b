#pragma once

#include <cstddef>
#include <cstdint>
#include <string>
#include <utility>
#include <vector>

// Chance, for the whole game. A test gives it a seed and gets the same draws every time.
namespace Random {

void Seed(uint64_t seed);

// A whole number from `low` up to but without `high`; `low` when there is none between.
int Range(int low, int high);
// A fraction from `low` to `high`.
float Between(float low, float high);
// True in this share of all cases: 0.25 is one in four.
bool Chance(double share);
// The index of one of the weights, each as likely as it is heavy; -1 when none weighs anything.
int Weighted(const std::vector<float>& weights);

// A new identifier that nothing else has: 36 characters, "7f0c...-...-4...-...".
std::string Guid();

template <class Entries>
void Shuffle(Entries& entries) {
    for (int i = static_cast<int>(entries.size()); i > 1; --i) std::swap(entries.begin()[i - 1], entries.begin()[Range(0, i)]);
}

// One of the entries. A checked list throws when it is empty.
template <class Entries>
decltype(auto) Pick(Entries& entries) {
    return entries[static_cast<size_t>(Range(0, static_cast<int>(entries.size())))];
}

}
