#pragma once

#include "engine/data/Fields.h"

namespace ServerDataConfig {

// What the no-ads offer knows about the ads this player has sat through.
struct AdvertismentData {
    int TotalAutomaticAdViewedCount = 0;
    int LastNoAdsPopupLevel = 0;
    int LastNoAdsPopupAdCount = 0;

    FIELDS(TotalAutomaticAdViewedCount, LastNoAdsPopupLevel, LastNoAdsPopupAdCount)
};

}
