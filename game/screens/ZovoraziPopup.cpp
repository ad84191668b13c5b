#include "game/screens/ZovoraziPopup.h"

#include "engine/ui/Button.h"
#include "game/device/AudioManager.h"

COMPONENT(ZovoraziPopup);

void ZovoraziPopup::SetButton(std::function<void()> action) {
    if (action) {
        BtnEvents.Clear();
        BtnEvents.Add(std::move(action));
    }
    if (PopupBtn) {
        PopupBtn->Tap.Clear();
        PopupBtn->Tap.Add(this, [this] {
            if (AudioManager::Instance) AudioManager::Instance->OnButtonClick();
            BtnEvents();
        });
    }
    if (OverlayBtn) {
        OverlayBtn->Tap.Clear();
        OverlayBtn->Tap.Add(this, [this] { BtnEvents(); });
    }
}

void ZovoraziPopup::RemoveButton() {
    BtnEvents.Clear();
    if (PopupBtn) PopupBtn->Tap.Clear();
    if (OverlayBtn) OverlayBtn->Tap.Clear();
}
