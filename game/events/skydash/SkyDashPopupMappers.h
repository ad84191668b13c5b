#pragma once

#include "game/screens/OverlayPopupMapper.h"

class Animator;
class Text;

struct SkyDashEventPopupMapper : OverlayPopupMapper {};

struct SkyDashXLEventPopupMapper : OverlayPopupMapper {
    Ref<Text> TimerText = InScene("Timer/Time");
};

struct SkyDashHTPPopupMapper : OverlayPopupMapper {
    Ref<Animator> HTPDogSkeleton = InScene("Davi");
    Ref<Text> HTPTowerText = InScene("Tower/Words");
    Ref<SceneObject> HTPTowerXLBadge = InScene("XLBadge");
};
