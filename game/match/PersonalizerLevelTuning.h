#pragma once

#include <map>

#include "engine/data/Fields.h"

struct ActionDetails {
    int CooldownCompleteLevel = 0;
    int Count = 0;

    FIELDS(CooldownCompleteLevel, Count)
};

// What may make the next levels easier or harder, and when each did so last.
struct Actions {
    ActionDetails fsd;   // first session of the day
    ActionDetails wr;    // wild rush won
    ActionDetails wrlf;  // wild rush lost on its last step
    ActionDetails wrlm;  // wild rush lost before
    ActionDetails lu;    // back after days away
    ActionDetails cwt;   // a full wallet
    ActionDetails iap;   // a purchase
    ActionDetails ri;    // a new install

    FIELDS(fsd, wr, wrlf, wrlm, lu, cwt, iap, ri)
};

// The levels ahead whose talon is longer or shorter for this player.
struct PersonalizerLevelTuning {
    std::map<int, float> LevelZones;
    ::Actions Actions;

    // Other levels come next, whose numbers may be far lower.
    void ForgetLevels() {
        LevelZones.clear();
        for (ActionDetails* action :
             {&Actions.fsd, &Actions.wr, &Actions.wrlf, &Actions.wrlm, &Actions.lu, &Actions.cwt, &Actions.iap, &Actions.ri})
            action->CooldownCompleteLevel = 0;
    }

    FIELDS(LevelZones, Actions)
};
