#include "game/playerdata/ServerConfig.h"

#include "engine/data/Json.h"
#include "engine/data/Log.h"
#include "engine/data/Preferences.h"
#include "engine/device/Device.h"
#include "engine/time/Clock.h"
#include "game/analytics/AnalyticsSDK.h"
#include "game/analytics/SessionManager.h"
#include "game/experiments/ABTestHelper.h"
#include "game/experiments/ExperimentHelper.h"
#include "game/foundation/AppVersion.h"
#include "game/foundation/Extends.h"
#include "game/foundation/Launch.h"
#include "game/foundation/StaticData.h"
#include "game/foundation/TimeManager.h"
#include "game/foundation/constants/AnalyticsEvents.h"
#include "game/foundation/constants/AnalyticsWords.h"
#include "game/foundation/constants/PreferenceKeys.h"
#include "game/foundation/constants/Server.h"
#include "game/foundation/constants/Versions.h"
#include "game/playerdata/FirebaseConfig.h"
#include "game/playerdata/Made.h"
#include "game/playerdata/NetworkData.h"
#include "game/playerdata/NetworkService.h"
#include "game/playerdata/PaidOrders.h"
#include "game/playerdata/SavedRecord.h"
#include "game/playerdata/ServerDataConfig.h"
#include "game/playerdata/ServerRequests.h"
#include "game/playerdata/SyncDecisionAnalytics.h"
#include "game/playerdata/record/AdvertismentData.h"
#include "game/playerdata/record/ConstantUpdatedData.h"
#include "game/playerdata/record/ServerData.h"
#include "game/playerdata/record/SpinData.h"
#include "game/playerdata/sync/ServerDataSyncLayer.h"
#include "game/playerdata/sync/SyncSnapshotStore.h"

using namespace Constants;
using namespace Constants::PlayerPrefsKeys;
using namespace Dozarodev::Sync;
using AnalyticsSDK::Now;
using ServerDataConfig::LoginType;
using Record = Shared<ServerDataConfig::ServerData>;

static void Report(const char* phylum, int64_t startTime, AnalyticsSDK::Text attempts = {}) {
    AnalyticsSDK::LogActivityEvent(AnalyticsEvents::DEV_EVENT, {.kingdom = "RequestDataAsync",
                                                                .phylum = phylum,
                                                                .analyticsClass = std::to_string(startTime),
                                                                .order = AnalyticsSDK::NowText(),
                                                                .family = std::move(attempts)});
}

// The server's answers to a login are enciphered. One that can't be read is as good as a refusal.
Json ServerConfig::ReadAnswer(const std::string& response) {
    try {
        return Json::Parse(Extends::Decrypt(response, "{}"));
    } catch (const BadJson& problem) {
        AnalyticsSDK::LogException(problem, "ServerConfig.ReadAnswer");
        return Json::Object();
    }
}

static bool IsSuccess(const Json& answer) { return answer["status"].TextView() == "Success"; }

// ---- The login ----

Task<> ServerConfig::RequestDataAsync(std::function<void()> updateProgress) {
    const int64_t startTime = Now();
    if (login_) {
        co_await login_;
        if (isLoginSuccessful_) co_return;
    }
    // A save that is still on its way ends by itself.
    if (IsRequestActive) co_await Within(2 * API::TIMEOUT_IN_SECONDS, Until([this] { return !IsRequestActive; }));

    isLoginFailed_ = false;
    if (LoginData.LoginID.empty()) OnDownloadAvailable();
    if (isLoginSuccessful_ && Launch::Current.IsUnderWay) {
        Launch::OnLoggedInAlready();
        co_return;
    }
    if (!NetworkData::IsOnline() || !Launch::Current.IsUnderWay || !Launch::Current.IsDataFetchMandatory) {
        ContinueOffline(startTime);
        co_return;
    }

    const bool wasDeleted = Launch::Current.isUserDeleted;
    login_ = Run(LogIn(startTime, std::move(updateProgress)));
    co_await login_;
    if (isLoginSuccessful_ || !Launch::Current.IsUnderWay) co_return;
    if (Launch::Current.isUserDeleted && !wasDeleted) co_return;  // the start runs again, as for a new player

    if (!Launch::Current.isFirstOpen && !Launch::Current.isAppUpdate && !wasDeleted) {
        isLoginFailed_ = true;
        ContinueWithLocalData();
        Report("Max retry reached, continue with local data", startTime, "1");
        co_return;
    }
    Launch::Current.CanStartPlay = false;
    Launch::OnNetworkNeeded();
    throw std::runtime_error("Login api failed");
}

Task<> ServerConfig::LogIn(int64_t startTime, std::function<void()> updateProgress) {
    Hold busy(IsRequestActive);
    lastRequestStartTime_ = Clock::RealNow();
    auto progress = [&] {
        if (updateProgress) updateProgress();
    };
    try {
        const std::string record = ToJson(*ServerData);
        const int size = static_cast<int>(record.size());
        SyncDecisionAnalytics::Log("Full", "loginRequest", size, -1, size);
        progress();
        std::string response = co_await NetworkService::PostJsonAsync(API, ToJson(LoginRequest(record)));
        progress();

        const Json answer = ReadAnswer(response);
        if (!IsSuccess(answer)) co_return;
        if (answer["data"].Has("token")) Preferences::SetText(TOKEN, answer["data"]["token"].AsText());
        ReceiveData(answer);
        isLoginSuccessful_ = true;
        Report(AnalyticsConstants::SUCCESS, startTime, "0");
        progress();
    } catch (const std::exception& problem) {
        Log::Warn("The login failed: {}", problem.what());
        Report("fail", startTime, "0");
    }
}

LoginRequestDetails ServerConfig::LoginRequest(const std::string& record) const {
    LoginRequestDetails request{.deviceId = DeviceID, .isGameDataChanged = "True", .gameData = record};
    const std::string id = ServerDataConfig::GetUserLoginID();
    switch (ServerDataConfig::GetLoginMode()) {
        case LoginType::Guest: request.loginType = "guest"; break;
        case LoginType::Google:
            request.loginType = "gmail";
            request.gid = id;
            break;
        case LoginType::Facebook:
            request.loginType = "FB";
            request.fbid = id;
            break;
        case LoginType::Apple:
            request.loginType = "apple";
            request.appleid = id;
            break;
    }
    return request;
}

// ---- Its answer ----

void ServerConfig::TestResponse(const std::string& response) { ReceiveData(ReadAnswer(response)); }

// Whether this device last played for another one
static bool IsAnotherAccount(const Json& data) {
    const std::string last = Preferences::GetText(StaticData::UserUniqueID);
    return !last.empty() && data.Has("uniqueId") && data["uniqueId"].TextView() != last;
}

void ServerConfig::ReceiveData(const Json& receivedata) {
    if (!IsSuccess(receivedata)) return ContinueWithLocalData();
    const Json& data = receivedata["data"];
    if (data["isUserDeleted"].AsBool()) {
        HandleUserDeleted();
        throw std::runtime_error("User is deleted from backend. Performing complete cleanup and restart.");
    }
    Launch::Current.isUserDeleted = false;
    Preferences::Delete(INTERNET_MANDATORY_ON_NEXT_LAUNCH);
    Launch::Current.IsServerDataFetched = true;

    const Record server = SavedRecord::From(data["gameData"]);
    if (!server && data["gameData"].Count() > 0)
        AnalyticsSDK::LogException(BadJson("The server's record can't be read"), "ServerConfig.ReceiveData");
    if (IsAnotherAccount(data)) {
        ClearSyncBaseline();
        // A sign-in that ended halfway left the guest's save here. It stays the guest's, who finds it on the server.
        if (server && LoginData.LoginMedium != LoginType::Guest) {
            ServerData = server;
            SaveLocalData();
        }
    }
    const Record local = SavedRecord::ReadLocal();
    if (!server && !local && ServerData->ConstantData->CurrentLevelIndex == 0) WipeForNewPlayer();
    TakeAccountFacts(data, "ServerConfig");
    if (server)
        Arbitrate(server, local, data);
    else if (local)
        ServerData = local;  // the server has yet to learn of it

    Made(ServerData->ConstantData->AdData);
    if (const std::string time = data["currentTime"].AsText(); !time.empty())
        TimeManager::Instance->SetGameClockFromServerTime(time, false);
    else
        TimeManager::Instance->FetchTimeAndUpdateEvents();

    const bool isNewUser = data["isNewUser"].AsBool();
    if (!isNewUser && Preferences::GetInt(IS_FIRST_OPEN) == 0) OnReinstall();
    if (!Preferences::Has(StaticData::IsCampaignNameValidationPending))
        Preferences::SetInt(StaticData::IsCampaignNameValidationPending, isNewUser);
    ABTestHelper::ValidateUserInstallCampaign();
    Preferences::SetInt(StaticData::IsDataAvailable, !server);

    RestoreData(ServerData, true);
    Launch::OnServerRecordRestored();
    Launch::OnDataReady();

    if (data.Has("userName")) TakeGuestName(data["userName"].AsText());
    if (!data["gameData"].Has("CurrentUserProfileInfo") && SessionManager::Instance)
        SessionManager::Instance->ShouldFetchProfileData = true;
}

// Players of older versions are known to the server by their social account alone.
static bool LacksDeviceId(const std::string& baseAppVersion) {
    const auto base = AppVersion::Parse(baseAppVersion);
    return base && base < AppVersion::Parse(VersionInfo::SocialLoginReinstallSupportVersion);
}

void ServerConfig::TakeAccountFacts(const Json& data, const std::string& receiver) {
    if (data.Has("uniqueId")) {
        const std::string id = data["uniqueId"].AsText();
        if (id != Preferences::GetText(StaticData::UserUniqueID)) {
            Preferences::SetText(PENDING_SET_UID, id);
            AnalyticsSDK::SetUId(id);
            ABTestHelper::SetUId(id);
        }
        Preferences::SetText(StaticData::UserUniqueID, id);
    }
    if (data.Has("signupDate")) Preferences::SetText(SIGN_UP_DATE, data["signupDate"].AsText());
    if (data.Has("baseAppVersion")) {
        std::string version = data["baseAppVersion"].AsText();
        if (version.empty()) {
            version = Device::Facts().AppVersion;
            AnalyticsSDK::LogException(std::runtime_error(receiver + " ReceiveData - app version: " + version),
                                       receiver + " ReceiveData");
        }
        Preferences::SetText(BASE_APP_VERSION, version);
        ExperimentHelper::SetBaseAppVersion(version);
        if (LacksDeviceId(version) && Preferences::GetInt(HAS_RUN_DEVICE_ID_MIGRATION) != 1) Start(AddDeviceIdMigration());
    }
    if (data.Has("isBuyInUser")) {
        Preferences::SetInt(IS_BUY_IN_USER, data["isBuyInUser"].AsInt());
        ExperimentHelper::SetIsBuyInUser(data["isBuyInUser"].AsInt());
    }
    if (data["rewardGrant"].IsList()) {
        RewardGrant.clear();
        FromJson(data["rewardGrant"], RewardGrant);
    }
    if (data.Has("hasSeenNoAdsOffer")) {
        HasSeenNoAdsOffer = data["hasSeenNoAdsOffer"].AsBool();
        Preferences::SetInt(HAS_SEEN_NO_ADS_OFFER, HasSeenNoAdsOffer);
    }
    if (data.Has("hasSeenDynamicVozudOffer")) {
        HasSeenDynamicVozudOffer = data["hasSeenDynamicVozudOffer"].AsBool();
        Preferences::SetInt(HAS_SEEN_DYNAMIC_VOZUD_OFFER, HasSeenDynamicVozudOffer);
    }
    FirebaseConfig::Instance->SetFirebaseUserId();
}

void ServerConfig::TakeGuestName(const std::string& name) {
    std::string plain = name;
    std::erase(plain, '"');
    Preferences::SetText(StaticData::GuestUserName, plain);
    if (LoginData.LoginMedium == LoginType::Guest) SignIn(LoginType::Guest, plain, LoginData.PhotoURL, LoginData.LoginID);
}

// Whoever got further goes on. At the same level it is this device, unless the server has a newer state than the one that this
// device last knew of. What was paid for goes on in either case.
void ServerConfig::Arbitrate(Record server, Record local, const Json& data) {
    if (data.Has("dataVersion")) receivedServerDataVersion_ = data["dataVersion"].AsInt(-1);
    const auto snapshot = SyncSnapshotStore::Load();
    const int version = receivedServerDataVersion_, knownVersion = snapshot ? snapshot->Version : -1;
    if (syncLayer) syncLayer->Reset();

    const int serverLevel = server->ConstantData->CurrentLevelIndex;
    const int localLevel = local ? local->ConstantData->CurrentLevelIndex : -1;
    const bool isNewerAtSameLevel = serverLevel == localLevel && knownVersion >= 0 && version > knownVersion;
    const bool serverWins = serverLevel > localLevel || isNewerAtSameLevel;
    ServerData = serverWins ? server : local;
    PaidOrders::CarryOver(data["paidOrders"], *ServerData);
    if (const Record& other = serverWins ? local : server) PaidOrders::CarryOver(*other, *ServerData);
    // First the save, then the note that this device knows the server's state: ended in between, the next login decides alike.
    if (serverWins) SaveLocalData();
    if (version >= 0 && (serverWins || knownVersion < 0))
        SeedBaseline(data["gameData"], serverWins ? "ServerConfig.ReceiveData.ReseedServerBaseline"
                                                  : "ServerConfig.ReceiveData.SeedNewUserBaseline");
    if (isNewerAtSameLevel)
        AnalyticsSDK::LogActivityEventWithLevel(AnalyticsEvents::DEV_EVENT,
                                                {.kingdom = "SaveSyncArbitration",
                                                 .phylum = "ServerWonEqualLevelVersionTieBreak",
                                                 .value = knownVersion,
                                                 .totalValue = version},
                                                ServerDataConfig::CurrentLevelIndex(), 0);
}

// The next save only tells the server what changed since then.
void ServerConfig::SeedBaseline(const Json& record, const char* tag) try {
    SyncSnapshotStore::Save(record, receivedServerDataVersion_);
    if (syncLayer) syncLayer->SeedSnapshot(record, receivedServerDataVersion_);
} catch (...) {
    AnalyticsSDK::LogException(tag);
}

// Neither the server nor the device knows anything of this player: what lies about belongs to nobody.
void ServerConfig::WipeForNewPlayer() {
    const std::string token = GetAuthToken();
    ClearAllCache();
    Preferences::Together([&] {
        Preferences::DeleteAll();
        Preferences::SetText(TOKEN, token);
        Preferences::SetText(StaticData::LoginCredential, ToJson(LoginData));
        Extends::SetGameData();
    });
    SetDefault(true);
}

// ---- Without the server ----

void ServerConfig::ContinueOffline(int64_t startTime) {
    if (!Extends::IsGameData()) return;  // a first launch waits for the network
    isLoginFailed_ = true;
    ContinueWithLocalData();
    Report("no internet, continue with local data", startTime);
}

bool ServerConfig::LoadLocalData() {
    const Record local = SavedRecord::ReadLocal();
    if (!local) return false;
    Extends::SetGameData();
    ServerData = local;
    return true;
}

void ServerConfig::ContinueWithLocalData() {
    TimeManager::Instance->FetchTimeAndUpdateEvents();
    if (!LoadLocalData() && ServerData->ConstantData->CurrentLevelIndex == 0) AddDefault(true);
    RestoreData(ServerData, true);
    Launch::OnDataReady();
    IsRequestActive = false;
}

// ---- Taking up a record ----

// What the record remembers of earlier devices, so that this one doesn't explain it again.
static void MirrorFlags(const ServerDataConfig::ConstantUpdatedData& seen) {
    const std::pair<bool, const char*> flags[] = {
        {seen.hasUserPlayedDiceBoosterWithTimer, BOOSTERS::HAS_USER_PLAYED_DICE_BOOSTER_WITH_TIMER},
        {seen.hasUserPlayedRemoveCardsBoosterWithTimer, BOOSTERS::HAS_USER_PLAYED_REMOVE_CARDS_BOOSTER_WITH_TIMER},
        {seen.hasUserSeenDiceBoosterPopup, BOOSTERS::HAS_USER_SEEN_DICE_BOOSTER_POPUP},
        {seen.hasUserSeenRemoveCardsBoosterPopup, BOOSTERS::HAS_USER_SEEN_REMOVE_CARDS_BOOSTER_POPUP},
        {seen.hasUserSeenDiceUnlockPopup, BOOSTERS::HAS_USER_SEEN_DICE_UNLOCK_POPUP},
        {seen.hasUserSeenRemoveCardsUnlockPopup, BOOSTERS::HAS_USER_SEEN_REMOVE_CARDS_UNLOCK_POPUP},
        {seen.hasUserSeenWindmillUnlockPopup, BOOSTERS::HAS_USER_SEEN_WINDMILL_UNLOCK_POPUP},
        {seen.hasUserViewedKennelCrateDropAnimation, KENNEL::CRATE_DROP_ANIMATION},
        {seen.hasUserUnlockedCrate, KENNEL::UNLOCKED_CRATE},
        {seen.hasUserUnlockedCrate, KENNEL::IS_CRATE_ICON_SHOWN},
        {seen.hasUserUnlockedHarvest, KENNEL::UNLOCKED_KENNEL},
        {seen.hasUserUnlockedHarvest, KENNEL::UNLOCKED_HARVEST},
    };
    for (const auto& [isSet, key] : flags)
        if (isSet) Preferences::SetInt(key, 1);
}

void ServerConfig::RestoreData(Record server_restore_data, bool IsResponse) {
    Preferences::SetInt(StaticData::TotalCoins, server_restore_data->ConstantData->TotolCoins);
    ServerData = server_restore_data;
    MirrorFlags(*ServerData->ConstantData);
    FirebaseConfig::Instance->IsGameActivated = true;
    ServerDataConfig::SetNotificationPermissionGranted(Preferences::GetInt(NOTIFICATION_PERMISSION) == 1);
    if (ServerData->SpinData->SpinIndex != SpinIndex::Free) Preferences::SetInt(StaticData::IsSpinIntroduce, 1);
    if (IsResponse) try {
            OnRequestComplete();
        } catch (...) {
            AnalyticsSDK::LogException("ServerConfig.OnRequestComplete");
        }
    OnDataRestored();
}
