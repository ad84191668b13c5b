#pragma once

#include "engine/data/Enum.h"
#include "engine/data/List.h"

ENUM(SkyDashPedalAnimationType, Half, Full)

// How the dog covers a distance on his wheel. Distances are in percent of the rope between two pillars.
struct SkyDashPedalPlan {
    List<SkyDashPedalAnimationType> Pedals;
    bool HasOvershoot = false;  // he comes with such a swing that he has to brake

    // `target` is where he stops on the last rope, which has so many points. Throws for a way back.
    static SkyDashPedalPlan For(float distance, float target, int ropePoints);

    bool HasFullPedal() const { return Pedals.Contains(SkyDashPedalAnimationType::Full); }
    double Seconds() const;
    double BarDelay() const { return HasFullPedal() ? 0.9 : 0.1; }
};
