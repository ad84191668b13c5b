#include "game/events/jigsaw/popup/JigsawXlPopup.h"

#include "engine/ui/Text.h"
#include "game/events/jigsaw/popup/Common.h"
#include "game/screens/Closing.h"
#include "game/screens/Popups.h"
#include "game/screens/StackManager.h"

COMPONENT(JigsawXlPopup, OnPlayButtonClick);

using JigsawScreens::Jigsaw;

void JigsawXlPopup::OnCreate() {
    if (JigsawEventController::Instance) Jigsaw().OnTimerUpdate.Add(this, &JigsawXlPopup::TimerHandler);
}

void JigsawXlPopup::OnEnable() {
    if (!JigsawEventController::Instance) return;
    puzzleTitleText->SetText(Jigsaw().GetPuzzleTitle());
    Jigsaw().NotifyTimerTo(std::bind_front(&JigsawXlPopup::TimerHandler, this));
}

void JigsawXlPopup::TimerHandler(bool, std::string text) { timerText->SetText(std::move(text)); }

void JigsawXlPopup::OnPlayButtonClick() {
    if (StackManager::Instance->PeekScreen() != Ref(Object())) return;  // a second tap, while it closes
    Closing::Click();
    Closing::CloseSound(0);
    Extends::ClosePopup(Object(), Closing::Call<&JigsawEventController::OnJigsawPuzzleHUDIconClick, true>);
}
