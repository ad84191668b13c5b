#include "game/attempt/PauseMenu.h"

#include "engine/motion/Tween.h"
#include "engine/ui/Graphic.h"
#include "engine/ui/Text.h"
#include "game/analytics/AnalyticsSDK.h"
#include "game/attempt/GivingUp.h"
#include "game/attempt/PlayingHandle.h"
#include "game/board/BoardManager.h"
#include "game/device/AudioManager.h"
#include "game/device/HapticManager.h"
#include "game/events/davi/DaviZovoraziManager.h"
#include "game/foundation/Enlist.h"
#include "game/foundation/constants/AnalyticsWords.h"
#include "game/hud/CoinCounter.h"
#include "game/hud/GameUIManager.h"
#include "game/hud/Movements.h"
#include "game/hud/Wallet.h"
#include "game/localization/LocalizationData.h"
#include "game/match/GameManager.h"
#include "game/match/PlayingScore.h"
#include "game/match/Unrest.h"
#include "game/playerdata/ServerConfig.h"
#include "game/playerdata/ServerDataConfig.h"
#include "game/screens/Popups.h"
#include "game/screens/ProcessConfig.h"
#include "game/screens/StackManager.h"
#include "game/specials/bomb/Bombs.h"
#include "game/store/NoAdsToggle.h"
#include "game/tutorial/FirstTimeUserInterface.h"

namespace Words = Constants::AnalyticsConstants;

COMPONENT(PauseMenu, OnPauseButtonClick, CloseGameMenuClick, giveUpGameMenuClick, ClosePauseButtonClick,
          CloseSpecialPauseButtonClick);

// ---- The button, and the back key ----

void PauseMenu::OnPauseButtonClick() {
    PlayingHandle::Instance->LogButtonClickEvent(*PauseBtn, Words::ScreenName::PAUSE);
    PlayingHandle::Instance->LogGameStatusEvent();

    const bool isTutorialShown = FirstTimeUserInterface::Instance && FirstTimeUserInterface::Instance->IsTutorialProcessing;
    if (ProcessConfig::IsBusy() || Unrest::Holds(Unrest::Leaving) || isTutorialShown || BoardManager::Instance->IsLevelComplete())
        return;

    GameManager::HideHints();
    OpenPauseMenu();
}

void PauseMenu::ShowPauseButton(bool isShown) {
    FadeTo(pauseBtnCanvashGroup, isShown ? 1 : 0, 0.25);
    CoinCounter::Instance->StandInForPause(!isShown);
}

void PauseMenu::OnLeaveButton() {
    if (ProcessConfig::IsBusy() || Unrest::Holds(Unrest::Leaving) || BoardManager::Instance->IsLevelComplete() ||
        !GameUIManager::Instance->GameUI_Header->IsActiveInScene())
        return;
    if (PauseGame->IsActive()) return ClosePauseMenu();
    OpenPauseMenu([this] { AnalyticsSDK::LogUIViewedEvent(*PauseGame, AnalyticsSDK::InLevel({})); });
}

// It stays shut while a bomb goes off and while the first level is being explained.
static void LeaveLevel() {
    if (!PauseMenu::Instance) return;
    const Ref<FirstTimeUserInterface>& tutorial = FirstTimeUserInterface::Instance;
    if (Bombs::Instance->IsBombAnimationRunning) return;
    if (tutorial && tutorial->IsTutorialProcessing && ServerDataConfig::CurrentLevelIndex() == 1) return;
    if (BoardManager::Instance && BoardManager::Instance->IsLevelComplete()) return;
    if (ProcessConfig::IsBusy()) return;
    ServerConfig::Instance->SaveGlobalData(0);
    PauseMenu::Instance->OnLeaveButton();
}
ENLIST(StackManager::OnLeaveAsked, LeaveLevel);

// ---- The popup ----

void PauseMenu::SetupPauseMenu() {
    for (const Ref<SceneObject>& option : {HapticsOption, DaviHapticsOption})
        if (option) option->SetActive(HapticManager::isHapticsAllowed());
}

void PauseMenu::OpenPauseMenu(std::function<void()> opened) {
    AudioManager::Instance->OnPopupOpenSound(0.1f);
    AudioManager::Instance->OnButtonClick();
    PausePopupInfoText->SetText(LocalizationData::GetLocalizedString(Localize::POPUP_PAUSE_INFO) + " <sprite index=0>");
    SetupPauseMenu();
    if (DaviZovoraziManager::Instance) DaviZovoraziManager::Instance->SetupPausePanel();
    Extends::OpenPopup(PauseGame, std::move(opened));
    ShowPauseButton(false);
}

void PauseMenu::ClosePauseMenu() {
    Extends::ClosePopup(PauseGame);
    ShowPauseButton(true);
}

void PauseMenu::CloseMenus(const char* tag) {
    for (const Ref<SceneObject>& menu : {GivingUp::Instance->LeaveGame, PauseGame})
        if (menu && menu->IsActive()) {
            Extends::ClosePopup(menu);
            ShowPauseButton(true);
        }
    // Its switch comes back when the play goes on.
    try {
        if (NoAdsToggle::Instance) NoAdsToggle::Instance->DismissAllNoAdsUI();
    } catch (...) {
        AnalyticsSDK::LogException(tag);
    }
}

// ---- Going on ----

void PauseMenu::CloseGameMenuClick() {
    if (ProcessConfig::IsBusy()) return;
    Movements::Click_Anim(pauseKeepPlayingBtn);
    OnPauseKeepPlayingClicked();
    StackManager::Instance->OnBackBtn();
}

void PauseMenu::OnPauseKeepPlayingClicked() {
    PlayingHandle::Instance->LogButtonClickEvent(*pauseKeepPlayingBtn, Words::Game::KEEP_PLAYING);
}

// ---- Giving up ----

void PauseMenu::giveUpGameMenuClick() {
    if (ProcessConfig::IsBusy()) return;
    Movements::Click_Anim(pauseGiveUpBtn);
    ClosePauseButtonClick();
}

void PauseMenu::ClosePauseButtonClick() {
    PlayingHandle::Instance->LogButtonClickEvent(*PauseGame, Words::Game::GIVE_UP);
    GameManager::Instance->Current_Game_State = Game_States::PLAY;
    if (ProcessConfig::IsBusy()) return;
    AudioManager::Instance->OnPopupCloseSound(0.1f);
    AudioManager::Instance->OnButtonClick();

    const auto leave = [] {
        if (!GameManager::Instance->IsBonusLevel) PlayingScore::Instance->AddCoins(Wallet::Instance->walletValue);
        PlayingHandle::Instance->UpdateLevelRetriesCount();
        GivingUp::Instance->OnExitButtonClick(true, true);
    };
    Extends::ClosePopup(PauseGame, [this, leave] {
        GameManager::HideHints();
        ShowPauseButton(true);
        GivingUp::Instance->OnLeaveButtonClick(leave);
    });
}

void PauseMenu::CloseSpecialPauseButtonClick() {
    if (ProcessConfig::IsBusy()) return;
    AudioManager::Instance->OnPopupCloseSound(0.1f);
    AudioManager::Instance->OnButtonClick();
    const auto leave = [] { GivingUp::Instance->OnExitButtonClick(true, true); };
    StackManager::Instance->CloseTop([leave] { GivingUp::Instance->OnLeaveButtonClick(leave); });
}
