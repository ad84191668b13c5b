#include "game/events/vezavorerez/VezavOrerezButtonController.h"

#include "engine/ui/Text.h"
#include "game/device/AudioManager.h"
#include "game/events/vezavorerez/LeagueReport.h"
#include "game/events/vezavorerez/VezavOrerezEventController.h"
#include "game/events/vezavorerez/VezavOrerezUIController.h"

COMPONENT(VezavOrerezButtonController, OnButtonClick);

static const Ref<VezavOrerezEventController>& league = VezavOrerezEventController::Instance;

void VezavOrerezButtonController::UpdateEventState(ButtonState newState) {
    buttonState = newState;
    const bool hasJoined = buttonState == ButtonState::EVENT_IN_PROGRESS;
    eventNameLabel->SetActive(!hasJoined);
    vfx->SetActive(!hasJoined);
    playerRankContainer->SetActive(hasJoined);
    timerContainer->SetActive(hasJoined);
    rankChangeVisual->SetActive(false);
    if (league) league->UIController->UpdateEventIconUI();
}

void VezavOrerezButtonController::SetRankLabel(int rank) { rankLabel->SetText(std::to_string(rank)); }

void VezavOrerezButtonController::ShowRankChangeVisual(bool isShown) {
    rankChangeVisual->SetActive(isShown && buttonState == ButtonState::EVENT_IN_PROGRESS);
}

void VezavOrerezButtonController::OnButtonClick() {
    AudioManager::Instance->OnButtonClick();
    if (league) return league->OnEventIconClick("");
    LeagueReport::Fault("VezavOrerezButtonController.OnButtonClick", "controllerInstanceNull",
                        buttonState == ButtonState::EVENT_IN_PROGRESS ? "EVENT_IN_PROGRESS" : "EVENT_NOT_JOINED");
}
