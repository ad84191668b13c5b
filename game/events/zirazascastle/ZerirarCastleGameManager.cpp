#include "game/events/zirazascastle/ZerirarCastleGameManager.h"

#include "game/events/zirazascastle/ZerirarCastleEventController.h"
#include "game/events/zirazascastle/ZerirarCastleEventScreens.h"
#include "game/foundation/Enlist.h"
#include "game/foundation/UnbiasedTime.h"
#include "game/playerdata/FirebaseConfig.h"
#include "game/playerdata/ReportToDevelopers.h"
#include "game/playerdata/ServerDataConfig.h"

COMPONENT(ZerirarCastleGameManager);

ENLIST(UnbiasedTime::TimersShown,
       [] { return ZerirarCastleGameManager::Instance && ZerirarCastleGameManager::Instance->ShouldShowTimer; });

void ZerirarCastleGameManager::OnCreate() {
    if (Instance) return SceneObject::Destroy(*this);
    Instance = this;
}

bool ZerirarCastleGameManager::ShouldShowZerirarCastleProgress() const try {
    return FirebaseConfig::Instance && ServerDataConfig::Data() && ZerirarCastleEventController::HasLevelToTake();
} catch (const std::exception& problem) {
    ReportToDevelopers("ShouldShowZerirarCastleProgress", problem);
    return false;
}

Task<> ZerirarCastleGameManager::ShowZerirarCastle(bool isWin, std::function<void()> action) {
    onward_ = std::move(action);
    try {
        ZerirarCastleEventController::Instance->SetEventUI();
        co_await RealSeconds(0.1);
        ZerirarCastleEventScreens::Instance->OpenZerirarCastleMainEventScreen(false, true, isWin);
        ShouldShowTimer = true;
    } catch (const std::exception& problem) {
        ReportToDevelopers("ShowZerirarCastle", problem);
        ZerirarCastleProgressionCompleted();
    }
}

void ZerirarCastleGameManager::ZerirarCastleProgressionCompleted() const {
    if (const auto onward = onward_) onward();
}

void ZerirarCastleGameManager::LeadOn(void (*atHome)()) {
    if (Instance)
        Instance->ZerirarCastleProgressionCompleted();
    else
        atHome();
}
