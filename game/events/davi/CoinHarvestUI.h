#pragma once

#include "engine/data/NotBuiltYet.h"
#include "engine/scene/Component.h"
#include "game/events/davi/DaviActivityPopup.h"

class Button;
class FadeGroup;
class Image;

// The dog on the home screen, who digs for coins.
class CoinHarvestUI : public Component {
public:
    static inline Ref<CoinHarvestUI> Instance;
    static bool IsDogFeedSystemEnabled() { return NotBuiltYet(); }

    Ref<DaviActivityPopup> daviActivityPopup;

    void CloseActivityPopup() { NotBuiltYet(); }

    Ref<FadeGroup> TimerTextCanvargroup;
    Ref<Image> HarvestCoinDogIcon;
    Ref<Button> ButtonHarvestIcon;
};
