#pragma once

#include "game/screens/PopupLazyLoader.h"

// The mapper of a popup whose template may say how its own dimming is drawn.
class OverlayPopupMapper : public PopupMapper {
public:
    // The dimming covers the whole screen, at that order. A failure is reported under the name of the feature's mapper.
    void FixOverlayCanvas(const std::string& mapperName);

private:
    Setting<bool> HasOverlayCanvas{"HasOverlayCanvas"}, OverlayOverrideSorting{"OverlayOverrideSorting"};
    Setting<int> OverlaySortingOrder{"OverlaySortingOrder"};
};
