#include "game/startup/SplashScreen.h"
#include "engine/Engine.h"
#include "game/device/AudioManager.h"
#include "game/screens/Popups.h"
#include "game/screens/ProcessConfig.h"
#include "game/screens/StackManager.h"

void SplashScreen::OnLeaveButton() {
    if (LeaveGame->IsActiveInScene()) {
        Run(PlayPanelPopUpCloseSound());
        Extends::ClosePopup(LeaveGame);
    } else {
        if (AudioManager::Instance) {
            AudioManager::Instance->OnButtonClick();
            AudioManager::Instance->OnPopupOpenSound(0.1f);
        }
        Extends::OpenPopup(LeaveGame);
    }
}

void SplashScreen::OnStayButton() {
    if (AudioManager::Instance) AudioManager::Instance->OnButtonClick();
    OnLeaveButton();
}

void SplashScreen::ExitGame() {
    if (ProcessConfig::IsBusy()) return;
    if (AudioManager::Instance) AudioManager::Instance->OnButtonClick();
    Run(ExitQuitGame());
}

Task<> SplashScreen::ExitQuitGame() {
    StackManager::Instance->OnBackButtonPressed();
    co_await Seconds(0.25);
    Engine::Quit();
}
