#include "game/dashboard/DashboardUI.h"
#include "game/foundation/Enlist.h"
#include "game/playerdata/ServerConfig.h"
#include "game/playerdata/ServerDataConfig.h"
#include "game/screens/ProcessConfig.h"
#include "game/screens/StackManager.h"

// Once, a player gets a look at the events to come before the home screen is theirs.
ENLIST(ProcessConfig::Interludes, [](std::function<void()> done) {
    if (!DashboardUI::Instance || ServerDataConfig::HasUserSeenEFS()) return false;
    DashboardUI::Instance->Run(DashboardUI::Instance->SetEventForeshadow(std::move(done)));
    return true;
});
ENLIST(StackManager::OnLeaveAsked, [] {
    if (!DashboardUI::Instance) return;
    ServerConfig::Instance->SaveGlobalData(0);
    DashboardUI::Instance->OnLeaveButton();
});
