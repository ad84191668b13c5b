#pragma once

#include "engine/data/Fields.h"
#include "game/match/PersonalizerConfigDetails.h"

// What else than the talon's size is tuned: by the zone that the level lies in, or else by the player's mood.
struct PersonlisedLevelTunningV3ConfigVariableValue {
    bool IsEnabled = false;
    PersonalizerConfigDetails Breeze;
    PersonalizerConfigDetails Choke;
    PersonalizerConfigDetails Inflow;
    PersonalizerConfigDetails Boredom;
    PersonalizerConfigDetails Anxiety;

    FIELDS(IsEnabled, (Breeze, Key("bz")), (Choke, Key("ch")), (Inflow, Key("if")), (Boredom, Key("brd")), (Anxiety, Key("ax")))
};
