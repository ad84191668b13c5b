#pragma once

#include <string>

#include "engine/data/Fields.h"
#include "engine/data/List.h"
#include "engine/data/Shared.h"
#include "game/experiments/LevelRange.h"
#include "game/match/PersonalizerConfigValue.h"

// Holds on these levels for a player who is within one of the three ranges. Each is [least, most]; -1 is no limit.
struct PersonalizerConfigCondition {
    List<int> CoinRange;
    List<int> PreLevelBoosterCount;
    List<int> WildCardCount;
    List<::LevelRange> LevelRange;

    FIELDS((CoinRange, Key("cr")), (PreLevelBoosterCount, Key("plbc")), (WildCardCount, Key("wcc")), (LevelRange, Key("lr")))
};

struct PersonalizerConfigWalletRange {
    std::string id;
    PersonalizerConfigCondition Condition;
    Shared<PersonalizerConfigValue> Value;

    FIELDS(id, (Condition, Key("cd")), (Value, Key("vl")))
};

// The tuning of one zone or mood, by what the player owns.
struct PersonalizerConfigDetails {
    List<PersonalizerConfigWalletRange> WalletRanges;

    // The first range that the player is in now, if any
    const PersonalizerConfigWalletRange* GetMatchingWallet() const;
    Shared<PersonalizerConfigValue> GetMatchingValue() const;
    std::string GetMatchingValueId() const;

    static bool IsWalletRangeConditionMet(const PersonalizerConfigCondition& condition);
    static bool IsWalletRangeItemsConditionMet(const PersonalizerConfigCondition& condition);
    static bool IsWalletRangeLevelConditionMet(const PersonalizerConfigCondition& condition);

    FIELDS((WalletRanges, Key("wr")))
};
