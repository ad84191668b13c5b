#include "game/events/vezavorerez/VezavOrerezEventJoinPopup.h"

#include "engine/ui/Button.h"
#include "game/device/AudioManager.h"
#include "game/events/vezavorerez/LeagueReport.h"
#include "game/events/vezavorerez/VezavOrerezEventController.h"
#include "game/screens/Closing.h"
#include "game/screens/Popups.h"

COMPONENT(VezavOrerezEventJoinPopup, OnJoinButtonClick, OnCloseButtonClick);

ENLIST(Closing::Ways, {"VezavOrerezJoin", Closing::WhenShown, Closing::By<&VezavOrerezEventJoinPopup::OnCloseButtonClick>});

void VezavOrerezEventJoinPopup::Open() {
    AudioManager::Instance->PlayKingTrumpetSound();
    Extends::OpenPopup(Object());
}

void VezavOrerezEventJoinPopup::Hide() { Extends::ClosePopup(Object()); }

void VezavOrerezEventJoinPopup::Close(std::function<void()> onClose) {
    joinButton->SetInteractable(false);  // a second tap would join anew
    Extends::ClosePopup(Object(), [popup = Ref(&Object()), onClose] {
        if (onClose) onClose();
        SceneObject::Destroy(popup);
    });
}

void VezavOrerezEventJoinPopup::ToggleLoading(bool show) {
    loadingContainer->SetActive(show);
    joinButton->SetInteractable(!show);
}

void VezavOrerezEventJoinPopup::OnJoinButtonClick() {
    AudioManager::Instance->OnButtonClick();
    if (const auto& league = VezavOrerezEventController::Instance) return league->OnEventJoinButtonClick();
    LeagueReport::Fault("VezavOrerezEventJoinPopup.OnJoinButtonClick", "controllerInstanceNull");
}

void VezavOrerezEventJoinPopup::OnCloseButtonClick() {
    Closing::ClickAndCloseSound();
    Closing::Call<&VezavOrerezEventController::OnEventJoinCloseClick>();
}
