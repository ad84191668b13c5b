#pragma once

#include <functional>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "engine/data/List.h"
#include "engine/data/Shared.h"
#include "engine/net/Http.h"
#include "engine/scene/Component.h"
#include "engine/scene/Event.h"
#include "game/playerdata/record/Profile.h"
#include "game/playerdata/record/RewardGrantData.h"
#include "game/playerdata/record/ServerMode.h"
#include "game/playerdata/remoteconfig/SpecialPowers.h"

struct Area;
struct JigsawPuzzleEventUserProgress;
struct LoginRequestDetails;
struct StampCollectionEventUserProgress;

namespace Dozarodev::Sync {
class ServerDataSyncLayer;
}
namespace ServerDataConfig {
struct ServerData;
}

// The game's client of its server, and the owner of the one player record. Features change the record in place and then ask for
// a save.
class ServerConfig : public Component {
public:
    static inline Ref<ServerConfig> Instance;
    static inline Event<> OnReinstall;         // the server knows the player of this fresh install
    static inline Event<> OnDataRestored;      // another record has become the player's
    static inline Event<bool> OnCoinsUpdated;  // true: with a flourish
    static inline Event<> OnAccountDeleted;

    std::string DeviceID;
    ServerDataConfig::Profile LoginData;
    Shared<ServerDataConfig::ServerData> ServerData;
    List<Shared<ServerDataConfig::RewardGrantData>> RewardGrant;  // presents of the server, from the latest login
    bool HasSeenNoAdsOffer = false;
    bool HasSeenDynamicVozudOffer = false;

    // ---- Logging in: ServerConfig.Login.cpp ----

    // Logs in and takes up the player's record: the server's or this device's, whichever is further. Without the server the game
    // goes on from the device. When this is over, there is a record to play with. Only a first launch, or one after an update,
    // needs the server: there a failed login throws. `updateProgress` is called up to three times.
    Task<> RequestDataAsync(std::function<void()> updateProgress = nullptr);
    bool IsLoginFailed() const { return isLoginFailed_; }
    static inline Event<> OnRequestComplete;  // a record was taken up

    void ReceiveData(const Json& receivedata);
    void TestResponse(const std::string& response);
    void ContinueWithLocalData();
    // Makes it the current record.
    void RestoreData(Shared<ServerDataConfig::ServerData> server_restore_data, bool IsResponse);
    // Takes this device's save for the current record, without starting the game on it. False when there is none.
    bool LoadLocalData();

    // The steps of an answer that a change of account takes too. `receiver` names who does it in reports.
    static Json ReadAnswer(const std::string& response);  // deciphered; empty when it can't be read
    void TakeAccountFacts(const Json& data, const std::string& receiver);
    void TakeGuestName(const std::string& name);
    void Arbitrate(Shared<ServerDataConfig::ServerData> server, Shared<ServerDataConfig::ServerData> local, const Json& data);

    // ---- Saving: ServerConfig.Save.cpp ----

    // On this device only. For what may wait for the next global save.
    void SaveLocalData();
    // On this device, and what changed goes to the server. For everything that must last: a level won, a reward, a purchase.
    // Returns at once.
    void SaveGlobalData(int timeout = 0);
    // The older way, with the whole record. `action` learns whether the server took it.
    void SaveDataWithAction(std::function<void(bool)> action);
    Task<> CreateUpdateDataWebRequest(std::vector<HttpField> form, std::function<void(bool)> action, int timeout);

    void SaveCoins(int value);  // adds them; nothing is written
    void UpdateCoins(int value, bool textScale);
    static DateTime ReadTimestamp(const std::string& key, DateTime defaultValue);
    static void WriteTimestamp(const std::string& key, DateTime time);

    bool IsRequestActive = false;  // a login or a save is under way; there is one at a time

    // ---- Sending what changed: ServerConfig.Sync.cpp ----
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
    void UpdateProfile();      // fetches the picture
    std::string ProfileImage;  // its sprite
    std::string RandomURL();

    // ---- The account: ServerConfig.Account.cpp ----

    Task<> SaveFCMToken();  // tells the server where to send push messages
    Task<> ResetFCMToken();
    // Whether the server has stored them. Until then the record keeps them.
    Task<bool> SavePuzzleHistory(List<Shared<JigsawPuzzleEventUserProgress>> puzzleData);
    Task<bool> SaveStampHistory(List<Shared<StampCollectionEventUserProgress>> stampData);
    Task<bool> DeleteAccountV2(std::string email);
    Task<> AddDeviceIdMigration();

    void ResetUser();  // a new player's record in place of the current one; nothing is written
    void CleanupDeletedUser();
    void ResetLoginDataToGuest();
    void ClearAllCache();
    void ClearSyncBaseline();
    void HandleUserDeleted();
    void RestartSplashScreen();

    // ---- What the castle has loaded in this run ----
    List<Shared<Area>> AreaScriptable;
    List<std::string> AreaBundles;
    std::string CurrentBackground;  // a sprite
    void OnSplashSceneLoaded();

    // How dark it is behind a popup, closed and open
    Setting<Color> PopupClose{"PopupClose", Color::Black.WithAlpha(0)};
    Setting<Color> PopupOverlay{"PopupOverlay", Color::Black.WithAlpha(0.7f)};

    // ---- Addresses: ServerConfig.Addresses.cpp ----
    Setting<ServerDataConfig::ServerMode> Server{"Server", ServerDataConfig::ServerMode::Live};

    // A web form that says who plays and, if asked to, carries the record.
    std::vector<HttpField> CreateForm(ServerDataConfig::LoginType LoginMediaum, const std::string& LoginID,
                                      bool is_gamedata_update, const std::string& gamedata) const;
    // The request that takes such a form, signed with the player's login
    static HttpRequest FormRequest(std::string url, const std::vector<HttpField>& form, int timeout);

    std::string LOCAL_API, API, SIGNOUT_AND_SWITCH_API;
    std::string LOCAL_API_SAVE, API_SAVE, LOCAL_API_SYNC_SAVE, API_SYNC_SAVE;
    std::string API_LEADERBOARD, API_GET_EVENTS, API_GET_CURRENT_SERVER_TIME;
    std::string API_SAVE_FCM_TOKEN, API_RESET_FCM_TOKEN;
    std::string GET_VOZUD_CHALLENGE, START_VOZUD_CHALLENGE, EXPAND_VOZUD_CHALLENGE, COMPLETE_VOZUD_CHALLENGE;
    std::string START_VOZUD_CHALLENGE_V3, GET_VOZUD_CHALLENGE_V3, COMPLETE_VOZUD_CHALLENGE_V3;
    std::string TRAIN_RACE_BOTS;
    std::string ACKNOWLEDGE_REWARD_COLLECT, ACKNOWLEDGE_NO_ADS_OFFER_SEEN, ACKNOWLEDGE_DYNAMIC_VOZUD_OFFER_SEEN;
    std::string ADD_DEVICE_ID_MIGRATION, USER_PROFILE_DATA;
    std::string PUZZLE_HISTORY_SAVE, STAMP_HISTORY_SAVE;
    std::string DELETE_ACCOUNT_V2_API, GLOBAL_LEADERBOARD_DATA;
    std::string VEZAV_OREREZ_JOIN, VEZAV_OREREZ_LEADERBOARD;

private:
    void OnCreate() override;
    void OnStart() override;
    void SetAddresses();

    // Login
    Task<> LogIn(int64_t startTime, std::function<void()> updateProgress);
    void ContinueOffline(int64_t startTime);
    LoginRequestDetails LoginRequest(const std::string& record) const;
    void SeedBaseline(const Json& record, const char* tag);
    void WipeForNewPlayer();

    // Saving
    void BeginRequest();
    void RecoverStuckFlag();
    void UploadRecord(const char* reason, std::function<void(bool)> action, int timeout);

    Task<bool> IsAccepted(std::string url, std::string json);
    Task<bool> SaveHistory(std::string url, std::string json, const char* tag);
    void ResetBoosters();
    void ActivateExtraCards(const char* tag);

    Running login_;
    bool isLoginFailed_ = false;
    bool isLoginSuccessful_ = false;
    double lastRequestStartTime_ = 0;     // on the engine's clock
    int receivedServerDataVersion_ = -1;  // of the server's record, from the latest login
    HttpCall updaterequest_;
    int uploads_ = 0;
};
