#include "game/playerdata/FirebaseConfig.h"

#include "engine/data/Files.h"
#include "engine/data/Json.h"
#include "game/analytics/AnalyticsSDK.h"
#include "game/experiments/ABTestHelper.h"
#include "game/foundation/Extends.h"
#include "game/foundation/FileHandler.h"
#include "game/foundation/Persist.h"
#include "game/foundation/StaticData.h"
#include "game/playerdata/ServerConfig.h"
#include "game/playerdata/remoteconfig/AllSections.h"

COMPONENT(FirebaseConfig);

void FirebaseConfig::OnCreate() {
    if (!Persist(*this)) return SceneObject::Destroy(*this);
    FirebaseStaticData = MakeShared<FirebaseData::StaticRemoteData>();
    AssetBundleData = MakeShared<FirebaseData::AssetBundleData>();
}

void FirebaseConfig::OnEnable() {
    PushMessages::TokenReceived.Add(this, &FirebaseConfig::OnTokenReceived);
    PushMessages::MessageReceived.Add(this, &FirebaseConfig::OnMessageReceived);
    AnalyticsSDK::RegisterOnOnlineStatusChanged();
    ABTestHelper::RegisterOnOnlineStatusChanged();
}

void FirebaseConfig::OnDisable() {
    PushMessages::TokenReceived.RemoveOf(this);
    PushMessages::MessageReceived.RemoveOf(this);
    AnalyticsSDK::DeregisterOnOnlineStatusChanged();
    ABTestHelper::DeregisterOnOnlineStatusChanged();
}

void FirebaseConfig::LoadShippedData() {
    if (!FirebaseStaticData->ConstantData) SetData(FileHandler::ReadFileFromResources("ABTestDefaults/remote_config"));
    if (AssetBundleData->Areas.empty()) FromJson(FileHandler::ReadFileFromResources("defaults/castle_areas"), *AssetBundleData);
}

// What an older install left on the device, except the player's save and what the server knows of it
static void DeleteLeftovers() {
    for (const std::string& folder : Files::FoldersIn(""))
        if (folder != StaticData::ServerData) Files::DeleteFolder(folder);
    for (const std::string& file : Files::FilesIn("")) Files::Delete(file);
}

void FirebaseConfig::OnSplashSceneLoaded() {
    LoadShippedData();
    ServerConfig& player = *ServerConfig::Instance;
    player.OnSplashSceneLoaded();
    if (IsGameActivated) return;  // the player comes back here, with a record that is theirs
    if (!Extends::IsGameData()) {
        DeleteLeftovers();
        Extends::SetGameData();
    }
    if (!player.LoadLocalData()) player.SetDefault(false);
}
