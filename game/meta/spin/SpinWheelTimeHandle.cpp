#include "game/meta/spin/SpinWheelTimeHandle.h"
#include "game/foundation/Enlist.h"
#include "game/playerdata/ServerConfig.h"

ENLIST(ServerConfig::OnDataRestored, [] {
    if (SpinWheelTimeHandle::Instance) SpinWheelTimeHandle::Instance->RestoreData();
});
