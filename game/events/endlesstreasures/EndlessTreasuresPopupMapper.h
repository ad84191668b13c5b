#pragma once

#include "game/events/shared/PackTrail.h"

class EndlessTreasuresPopupPack;
class Image;

struct EndlessTreasuresPopupMapper : PackTrailMapper {
    Refs<EndlessTreasuresPopupPack> PopupPacks = InScene("Packs/*");  // the first is the one to take
    Ref<Tooltip> EventEndToastMessage = InScene("EventEndToastMessage");
    Ref<Animator> RewardAnimator = InScene("Collection");
    Refs<Image> RewardsImagesClaimAnim = InScene("Collected/*");

    Ref<Text> ThemeTitleText = InScene("Header/Title");
    Ref<Image> ThemeBG = InScene("Scenery"), ThemeHeaderBG = InScene("Header"), ThemeTimerPanel = InScene("Timer");
    Ref<SceneObject> ThemePathObject = InScene("Path");
};
