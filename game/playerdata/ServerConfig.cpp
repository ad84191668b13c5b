#include "game/playerdata/ServerConfig.h"

#include "engine/data/Cipher.h"
#include "engine/device/Device.h"
#include "game/foundation/Settings.h"
#include "game/foundation/constants/Server.h"
#include "game/playerdata/record/Areas.h"
#include "game/playerdata/record/ConstantUpdatedData.h"
#include "game/playerdata/record/CurrentUpdatedData.h"
#include "game/playerdata/record/ServerData.h"
#include "game/playerdata/sync/SyncSnapshotStore.h"

COMPONENT(ServerConfig);

void ServerConfig::OnCreate() {
    Instance = this;
    DeviceID = Device::Facts().Id;
    API_SYNC_SAVE = Constants::API::BASE_URL() + "/users/v2/syncSave";
    Dozarodev::Sync::SyncSnapshotStore::KEY = Settings::Text("sync_key");
    Dozarodev::Sync::SyncSnapshotStore::IV = FromBase64(Settings::Text("sync_iv"));
    ServerData = MakeShared<ServerDataConfig::ServerData>();
    ServerData->ConstantData = MakeShared<ServerDataConfig::ConstantUpdatedData>();
    ServerData->CurrentData = MakeShared<ServerDataConfig::CurrentUpdatedData>();
    ServerData->Area = MakeShared<ServerDataConfig::Areas>();
}
