#pragma once

#include <string>

#include "engine/data/List.h"
#include "game/playerdata/remoteconfig/SpecialPowers.h"

struct Milestone;
struct PackItem;
namespace FirebaseData {
struct AreaRewards;
}

// So much of something: {"undo", 2}, {"coins", 500}, {"infinite_life", 1800}. The names stand in Constants::Rewards.
struct Reward {
    std::string Name;
    int Quantity = 0;  // seconds, for a timed one

    static Reward Of(FirebaseData::SpecialPowers id, int quantity);
    static Reward Of(const PackItem& item);  // of a pack in the store
    static List<Reward> AllOf(const List<FirebaseData::AreaRewards>& rewards);
    // From two lists that run side by side. A name without a quantity is left out.
    static List<Reward> AllOf(const List<std::string>& names, const List<int>& quantities);
    // What is in its chest or bundle, else its own reward
    static List<Reward> AllOf(const Milestone& milestone);

    bool operator==(const Reward&) const = default;
};
