#pragma once

#include "game/events/shared/PackTrail.h"

class MovieNightPopupPack;
class ProgressBar;

struct MovieNightPopupMapper : PackTrailMapper {
    static constexpr int WindowSlots = 6;  // a seventh view waits behind the curtain

    Refs<MovieNightPopupPack> PopupPacks = InScene("Packs/*");
    Refs<SceneObject> GrandPrizeArrows = InScene("Arrows/*");
    Ref<SceneObject> GrandPrizeTicket = InScene("GrandPrizeTicket"), TicketLandEffect = InScene("TicketLandEffect");
    Ref<ProgressBar> GrandPrizeSlider = InScene("GrandPrizeSlider");
    Ref<Text> GrandPrizeProgressText = InScene("GrandPrizeSlider/Label"), GrandPrizeCoinText = InScene("GrandPrizeCoinText");
    Ref<SceneObject> GrandPrizeRewardObjects = InScene("GrandPrizeRewards");
    Ref<Animator> GrandPrizeLightsAnimator = InScene("Cinema");
};
