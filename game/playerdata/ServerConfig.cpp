/*
 * Sets up the component and the state that the other methods build on: addresses, device id, the
 * keys of the snapshot store and an empty record. OnCreate does this before OnStart reads which
 * offers were seen.
 */
#include "game/playerdata/ServerConfig.h"

#include "engine/data/Cipher.h"
#include "engine/data/Preferences.h"
#include "game/device/DeviceManager.h"
#include "game/foundation/Persist.h"
#include "game/foundation/Settings.h"
#include "game/foundation/constants/PreferenceKeys.h"
#include "game/playerdata/FirebaseConfig.h"
#include "game/playerdata/SavedRecord.h"
#include "game/playerdata/sync/SyncSnapshotStore.h"

COMPONENT(ServerConfig);

using namespace Constants::PlayerPrefsKeys;

void ServerConfig::OnCreate() {
    // An instance that can't persist is destroyed before it touches the shared keys or the game's
    // activation.
    if (!Persist(*this)) return SceneObject::Destroy(*this);
    SetAddresses();
    DeviceID = DeviceManager::GetDeviceUniqueIdentifier();
    Dozarodev::Sync::SyncSnapshotStore::KEY = Settings::Text("sync_key");
    Dozarodev::Sync::SyncSnapshotStore::IV = FromBase64(Settings::Text("sync_iv"));
    ServerData = SavedRecord::New();
    if (FirebaseConfig::Instance) FirebaseConfig::Instance->IsGameActivated = false;  // there is no player's record yet
}

void ServerConfig::OnStart() {
    // Just a stored 1 counts as seen.
    HasSeenDynamicVozudOffer = Preferences::GetInt(HAS_SEEN_DYNAMIC_VOZUD_OFFER) == 1;
    HasSeenNoAdsOffer = Preferences::GetInt(HAS_SEEN_NO_ADS_OFFER) == 1;
}

void ServerConfig::OnSplashSceneLoaded() {
    // The lists describe what one visit to the castle loaded, so they start empty again after the
    // splash scene.
    AreaBundles.clear();
    AreaScriptable.clear();
    CurrentBackground.clear();
}
