/*
 * Nests the limits on rewarded ads as plain data: a switch, then a segment for paying and one for
 * non-paying players, each with its own limit, cooldown and placements.
 */
#pragma once

#include <string>

#include "engine/data/Fields.h"
#include "engine/data/List.h"
#include "engine/data/Shared.h"

struct W2EPlacementConfig {
    std::string PlacementName;
    bool UsesGlobalCapping = false;

    FIELDS((PlacementName, Key("placement_name")), (UsesGlobalCapping, Key("uses_global_capping")))
};

struct W2ESegmentConfig {
    int CappingLimit = 5;
    int CooldownMinutes = 120;
    List<W2EPlacementConfig> Placements;

    FIELDS((CappingLimit, Key("w2e_capping_limit")), (CooldownMinutes, Key("w2e_cooldown_minutes")),
           (Placements, Key("w2e_placements")))
};

// How many ads a player may watch for rewards before they have to wait.
struct W2ECappingVariableValue {
    bool IsEnabled = false;
    // Null until a payload fills it, as is Payer, so test it before use.
    Shared<W2ESegmentConfig> NonPayer;
    Shared<W2ESegmentConfig> Payer;

    FIELDS((IsEnabled, Key("w2e_capping_enabled")), (NonPayer, Key("w2e_non_payer")), (Payer, Key("w2e_payer")))
};
