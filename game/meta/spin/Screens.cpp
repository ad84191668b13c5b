#include "engine/ui/Canvas.h"
#include "game/dashboard/DashboardUI.h"
#include "game/foundation/constants/Layers.h"
#include "game/meta/spin/SpinWheelConfig.h"
#include "game/meta/spin/SpinWheelUI.h"
#include "game/screens/Closing.h"

// How these screens close when the player goes back.

using namespace Closing;

namespace {

void CloseOdds(const Ref<SceneObject>&) {
    const Ref<SpinWheelConfig>& wheel = SpinWheelConfig::Instance;
    if (!wheel || !wheel->IsSpinOn || wheel->IsSpinning) return;
    const Ref<SceneObject>& odds = SpinWheelUI::Instance->InfoScreen;
    if (odds && odds->IsActiveInScene()) wheel->CloseInfoButtonClick(false);
}

void CloseSpinWheel(const Ref<SceneObject>&) {
    const Ref<SpinWheelConfig>& wheel = SpinWheelConfig::Instance;
    if (!wheel || !wheel->IsSpinOn || wheel->IsSpinning) return;
    const Ref<SceneObject>& popup = SpinWheelUI::Instance->SpinWheel_;
    if (!popup || !popup->IsActiveInScene()) return;
    wheel->OnSpinClosed(false, false);
    DashboardUI::Instance->OverlayHUD->SetOrder(Constants::SortingOrder::DashboardOverlayHUDSortingOrder);
}

}

ENLIST(Ways, {"PossibilityScreen", Always, CloseOdds});
ENLIST(Ways, {"SpinWheelScreen", Always, CloseSpinWheel});
