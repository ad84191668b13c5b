#include "game/playerdata/ServerConfig.h"

#include "engine/device/Device.h"
#include "game/playerdata/record/Areas.h"
#include "game/playerdata/record/ConstantUpdatedData.h"
#include "game/playerdata/record/CurrentUpdatedData.h"
#include "game/playerdata/record/ServerData.h"

COMPONENT(ServerConfig);

void ServerConfig::OnCreate() {
    Instance = this;
    DeviceID = Device::Facts().Id;
    ServerData = MakeShared<ServerDataConfig::ServerData>();
    ServerData->ConstantData = MakeShared<ServerDataConfig::ConstantUpdatedData>();
    ServerData->CurrentData = MakeShared<ServerDataConfig::CurrentUpdatedData>();
    ServerData->Area = MakeShared<ServerDataConfig::Areas>();
}
