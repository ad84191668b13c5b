#pragma once

#include "game/screens/PopupLazyLoader.h"

class Animator;
class Text;

struct SkyDashEventPopupMapper : PopupMapper {};

struct SkyDashXLEventPopupMapper : PopupMapper {
    Ref<Text> TimerText = InScene("Timer/Time");
};

struct SkyDashHTPPopupMapper : PopupMapper {
    Ref<Animator> HTPDogSkeleton = InScene("Davi");
    Ref<Text> HTPTowerText = InScene("Tower/Words");
    Ref<SceneObject> HTPTowerXLBadge = InScene("XLBadge");
};
