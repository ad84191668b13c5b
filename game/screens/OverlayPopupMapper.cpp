#include "game/screens/OverlayPopupMapper.h"

#include "engine/ui/Canvas.h"
#include "game/analytics/AnalyticsSDK.h"
#include "game/screens/ZovoraziPopup.h"

void OverlayPopupMapper::FixOverlayCanvas(const std::string& mapperName) try {
    const Ref<ZovoraziPopup> frame = Get<ZovoraziPopup>();
    if (!HasOverlayCanvas || !frame || !frame->CustomOverlay) return;
    SceneObject& overlay = *frame->CustomOverlay;
    const Ref<Canvas> canvas = overlay.Get<Canvas>();
    if (!canvas) return;
    canvas->SetLifts(OverlayOverrideSorting);
    canvas->SetOrder(OverlaySortingOrder);
    overlay.SetAnchors({0, 0}, {1, 1});
    overlay.SetSizeDelta({});
    overlay.SetPosition({});
    overlay.SetScale(1);
} catch (...) {
    AnalyticsSDK::LogException(mapperName + ".FixOverlayCanvas");
}
