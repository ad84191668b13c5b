#pragma once

#include "engine/data/NotBuiltYet.h"
#include "engine/data/Preferences.h"
#include "engine/scene/Component.h"
#include "game/events/davi/DaviActivityPopup.h"

class Button;
class FadeGroup;
class Image;

// The dog on the home screen, who digs for coins.
class CoinHarvestUI : public Component {
public:
    static inline Ref<CoinHarvestUI> Instance;

    Ref<DaviActivityPopup> daviActivityPopup;

    static bool IsDogFeedSystemEnabled() { return Preferences::GetInt("unlockedHarvest") == 1; }
    Task<> ShowKennelArrivalAnimation() {
        NotBuiltYet();
        co_return;
    }
    void CloseActivityPopup() { NotBuiltYet(); }

    Ref<FadeGroup> TimerTextCanvargroup;
    Ref<Image> HarvestCoinDogIcon;
    Ref<Button> ButtonHarvestIcon;
};
