#include "game/screens/Closing.h"

#include <vector>

#include "game/device/AudioManager.h"
#include "game/screens/Popups.h"
#include "game/screens/StackManager.h"
#include "game/screens/ZovoraziPopup.h"

namespace Closing {

static constinit std::vector<Way> ways;

void AllWays::Add(const Way& way) { ways.push_back(way); }

void AllWays::Close(const Ref<SceneObject>& screen) const {
    const std::string tag = screen->Tag();
    const bool isShown = screen->IsActiveInScene();
    for (const Way& way : ways)
        if (way.tag == tag && (way.condition == Always || isShown)) way.close(screen);
}

void Click() {
    if (AudioManager::Instance) AudioManager::Instance->OnButtonClick();
}

void CloseSound(float delay) {
    if (AudioManager::Instance) AudioManager::Instance->OnPopupCloseSound(delay);
}

void ClickAndCloseSound() {
    Click();
    CloseSound();
}

void CloseWithSound(const Ref<SceneObject>& screen) {
    ClickAndCloseSound();
    Extends::ClosePopup(screen);
}

bool Pop(const Ref<SceneObject>& screen) { return std::erase(StackManager::Instance->Stacks, screen) > 0; }

// ---- Screens that belong to no feature ----

static void CloseNoInternet(const Ref<SceneObject>& screen) {
    Click();
    CloseSound(0.15f);
    screen->Get<ZovoraziPopup>()->BtnEvents();
}

static void CloseLeavePrompt(const Ref<SceneObject>&) {
    StackManager::Instance->OpenLeavePanel();
    ClickAndCloseSound();
}

ENLIST(Ways, {"NoInternet", WhenShown, CloseNoInternet});
ENLIST(Ways, {"LeaveGame", Always, CloseLeavePrompt});

}
