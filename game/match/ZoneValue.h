#pragma once

#include "engine/data/Fields.h"
#include "engine/data/List.h"
#include "game/experiments/LevelRange.h"

struct TcByRangeEntry {
    List<LevelRange> Lr;
    float Tc = 0;  // a fraction of the talon; below 0 it takes cards away

    FIELDS((Lr, Key("lr")), (Tc, Key("tc")))
};

struct ZoneActionValue {
    List<TcByRangeEntry> TcByRange;

    FIELDS((TcByRange, Key("tc_by_range")))
};

struct ZoneDetails {
    ZoneActionValue FirstZoneAction;  // the first time that an action opens a zone
    ZoneActionValue LaterZoneAction;

    FIELDS((FirstZoneAction, Key("fza")), (LaterZoneAction, Key("lza")))
};

// How much longer or shorter the talon is in a zone.
struct ZoneValue {
    ZoneDetails BreezeZone;
    ZoneDetails ChokeZone;

    FIELDS((BreezeZone, Key("bz")), (ChokeZone, Key("cz")))
};
