#pragma once

#include "engine/data/Fields.h"
#include "engine/data/List.h"

struct AdSettings {
    int dxFrom = 0;
    int dxTo = 0;
    int dmaUnitA = 0;
    int smaUnitA = 0;

    FIELDS(dxFrom, dxTo, dmaUnitA, smaUnitA)
};

struct DynamicAdValue {
    int version = 0;
    List<AdSettings> rewardedAdSettings;
    List<AdSettings> interstitialAdSettings;

    FIELDS(version, rewardedAdSettings, interstitialAdSettings)
};
