#include "game/screens/ProcessConfig.h"
#include "game/hud/TalonTray.h"
#include "game/match/GameManager.h"
#include "game/screens/InputController.h"
#include "game/screens/StackManager.h"
#include "game/specials/fish/Fish.h"
#include "game/tutorial/FirstTimeUserInterface.h"

bool ProcessConfig::InBombProcess(bool /*IsPopupException*/) const {
    if (const Ref<GameManager>& level = GameManager::Instance)
        if (!StackExtension::IsNullable() || TalonTray::AreExtraCardsComing() || Fish::IsFishCardAnimation ||
            level->Current_Game_State != Game_States::PLAY ||
            (FirstTimeUserInterface::Instance && FirstTimeUserInterface::Instance->IsHoldingPlay()))
            return true;
    if (!InputController::CanInput) return true;
    return IsPopupProcessing || IsSceneUpdating || IsDownloading || IsViewing || IsAdDisplaying;
}
