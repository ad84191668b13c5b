#pragma once

#include <functional>
#include <memory>
#include <string>
#include <string_view>

#include "engine/data/NotBuiltYet.h"
#include "engine/data/Shared.h"
#include "engine/scene/Component.h"
#include "game/playerdata/record/Profile.h"
#include "game/playerdata/remoteconfig/SpecialPowers.h"

namespace Dozarodev::Sync {
class ServerDataSyncLayer;
}
namespace ServerDataConfig {
struct ServerData;
}

// The game's client of its server, and the owner of the one player record.
class ServerConfig : public Component {
public:
    static inline Ref<ServerConfig> Instance;

    std::string DeviceID;
    ServerDataConfig::Profile LoginData;
    Shared<ServerDataConfig::ServerData> ServerData;

    // ---- Saving ----
    void SaveLocalData() { NotBuiltYet(); }
    void SaveDataWithAction(std::function<void()> /*done*/) { NotBuiltYet(); }

    bool IsRequestActive = false;  // a login or a save is under way; there is one at a time

    // ---- Sending what changed: ServerConfig.Sync.cpp ----
    std::string API_SYNC_SAVE;
    std::shared_ptr<Dozarodev::Sync::ServerDataSyncLayer> syncLayer;  // from the first save that goes online

    static std::string GetAuthToken();
    void CreateSyncLayer();
    // Pushes the record as it is now. Whoever starts it has set IsRequestActive; its end clears it.
    Task<> SaveGlobalDataViaSyncLayer(int timeoutSeconds);

    // ---- A new player: ServerConfig.NewPlayer.cpp ----

    // How many of a booster, or how many coins, a new player gets.
    int SetDefaultBooster(FirebaseData::SpecialPowers SelectPowers) const;
    // Fills the record with what a new player starts with.
    void AddDefault(bool IsEnableSave);
    // The same, and for an answer of the server the game counts as started.
    void SetDefault(bool IsResponse);
    // Gives the starting coins and boosters again, once the experiments are known.
    void SetFirebaseData();
    bool IsDashboardTutorialCompleted() const;

    // ---- Who plays: ServerConfig.Profile.cpp ----
    // `DownloadProfile` is the player's picture as PNG, for a medium that gives no address of it.
    void SignIn(ServerDataConfig::LoginType LoginMediaum, const std::string& UserName, const std::string& PhotoURL,
                const std::string& LoginID, std::string_view DownloadProfile = "");
    void FetchSignIn();
    // The player of the last run, or a guest.
    void OnDownloadAvailable();

private:
    void OnCreate() override;

    void ResetBoosters();
    void ActivateExtraCards(const char* tag);
};
