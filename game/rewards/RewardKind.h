#pragma once

#include <span>
#include <string>
#include <string_view>

#include "engine/data/Shared.h"
#include "engine/scene/Event.h"
#include "game/foundation/Enlist.h"
#include "game/playerdata/remoteconfig/SpecialPowers.h"

class TimedPeriod;
struct Reward;
namespace ServerDataConfig {
struct PowersData;
}

// A row of the one table of rewards: what a name means, how it looks, and where it lies in the player's record.
struct RewardKind {
    enum Sort {
        Unknown,
        Coins,
        Stock,  // a booster, undo, wild card or +5
        Timed,
        PuzzlePiece,
        Envelope,
        Chest,
        Bundle,
        Token  // shown like a reward, but its feature keeps the count itself
    };

    static std::span<const RewardKind> All();
    static const RewardKind& Of(std::string_view name);  // an Unknown one for any other name
    static const RewardKind& Of(FirebaseData::SpecialPowers id);

    static constexpr auto Star = "star";  // that of a won level, which is in the record from the win on

    const char* Name = "";
    Sort Is = Unknown;
    const char* Icon = "icons/gift";
    FirebaseData::SpecialPowers Id = FirebaseData::SpecialPowers::None;
    int Index = 99;  // in a chest's arc the lower ones come first
    Shared<ServerDataConfig::PowersData> (*Powers)() = nullptr;
    const TimedPeriod* Period = nullptr;

    int Balance() const;  // how many, or how many seconds, the record holds

    // ---- For the events whose things these are ----
    static inline Reasons<const Reward&> Takers;  // true: the running event has taken the pieces or envelopes itself
    static inline Event<const RewardKind&, std::string&> Themes;  // may name another icon
};
