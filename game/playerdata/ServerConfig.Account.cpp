#include "game/playerdata/ServerConfig.h"

#include "engine/data/Files.h"
#include "engine/data/Json.h"
#include "engine/data/Names.h"
#include "engine/data/Preferences.h"
#include "engine/time/Clock.h"
#include "engine/time/Workers.h"
#include "game/analytics/AnalyticsSDK.h"
#include "game/analytics/AppsFlyerManager.h"
#include "game/device/DeviceManager.h"
#include "game/experiments/ABTestHelper.h"
#include "game/foundation/Extends.h"
#include "game/foundation/Launch.h"
#include "game/foundation/StaticData.h"
#include "game/foundation/constants/AnalyticsEvents.h"
#include "game/foundation/constants/AnalyticsWords.h"
#include "game/foundation/constants/PreferenceKeys.h"
#include "game/foundation/constants/Server.h"
#include "game/match/PersonalizerLevelTuning.h"
#include "game/playerdata/FirebaseConfig.h"
#include "game/playerdata/FirebaseData.h"
#include "game/playerdata/NetworkData.h"
#include "game/playerdata/NetworkService.h"
#include "game/playerdata/SavedRecord.h"
#include "game/playerdata/ServerRequests.h"
#include "game/playerdata/record/ConstantUpdatedData.h"
#include "game/playerdata/record/CurrentUpdatedData.h"
#include "game/playerdata/record/LivesData.h"
#include "game/playerdata/record/ServerData.h"
#include "game/playerdata/record/UserProfile.h"
#include "game/playerdata/remoteconfig/Constants.h"
#include "game/playerdata/sync/ServerDataSyncLayer.h"
#include "game/playerdata/sync/SyncSnapshotStore.h"
#include "game/social/LoginUserInfo.h"
#include "game/social/UserProfileInfo.h"

using namespace Constants;
using namespace Constants::PlayerPrefsKeys;
using ServerDataConfig::LoginType;

// Whether the server says that it did what it was asked.
Task<bool> ServerConfig::IsAccepted(std::string url, std::string json) {
    const std::string answer = co_await NetworkService::PostJsonAsync(std::move(url), std::move(json));
    co_return SameIgnoringCase(Json::Parse(answer)["status"].TextView(), API::Result::SUCCESS);
}

// ---- Push messages ----

Task<> ServerConfig::SaveFCMToken() {
    const double startTime = Clock::RealNow();
    const auto& push = FirebaseConfig::Instance;
    if (!push || !push->IsFirebaseInitialized || GetAuthToken().empty()) co_return;
    if (push->FCMToken.empty()) {
        std::string token = co_await PushMessages::GetTokenAsync();
        push->FCMToken = token;
    }
    const std::string token = push->FCMToken;
    try {
        if (AppsFlyerManager::Instance) AppsFlyerManager::Instance->SetUninstallFCMToken(token);
    } catch (...) {
        AnalyticsSDK::LogException("ServerConfig.SaveFCMToken", "SetUninstallFCMToken");
    }
    if (!token.empty() && token != Preferences::GetText(FCM_TOKEN) && NetworkData::IsInternetConnection()) try {
            bool isAccepted = co_await IsAccepted(API_SAVE_FCM_TOKEN,
                                                  ToJson(SaveFCMTokenRequest{DeviceManager::GetDeviceUniqueIdentifier(), token}));
            if (isAccepted) Preferences::SetText(FCM_TOKEN, token);
        } catch (const std::exception&) {
            // The next start tries again.
        }
    AnalyticsSDK::LogActivityEvent(AnalyticsEvents::DEV_EVENT,
                                   {.kingdom = AnalyticsConstants::SPLASH_TIMING,
                                    .phylum = "SaveFCMToken",
                                    .value2 = static_cast<float>((Clock::RealNow() - startTime) * 1000)});
}

Task<> ServerConfig::ResetFCMToken() try {
    co_await NetworkService::PostJsonAsync(API_RESET_FCM_TOKEN, ToJson(ResetFCMTokenRequest{DeviceID}));
} catch (const std::exception&) {
    // Whoever signs in next sends a token of their own.
}

// ---- Finished puzzles and stamp collections ----

Task<bool> ServerConfig::SavePuzzleHistory(List<Shared<JigsawPuzzleEventUserProgress>> puzzleData) {
    return SaveHistory(PUZZLE_HISTORY_SAVE, ToJson(PuzzleHistoryRequestData{std::move(puzzleData)}),
                       "ServerConfig.SavePuzzleHistory");
}

Task<bool> ServerConfig::SaveStampHistory(List<Shared<StampCollectionEventUserProgress>> stampData) {
    return SaveHistory(STAMP_HISTORY_SAVE, ToJson(StampHistoryRequestData{std::move(stampData)}),
                       "ServerConfig.SaveStampHistory");
}

Task<bool> ServerConfig::SaveHistory(std::string url, std::string json, const char* tag) try {
    if (!NetworkData::CanReachServer()) co_return false;
    co_return co_await IsAccepted(std::move(url), std::move(json));
} catch (...) {
    AnalyticsSDK::LogException(tag);
    co_return false;
}

// ---- The account ----

// Whether nobody knows what the server has done. For use in a handler.
static bool IsAnswerLost() try { throw; } catch (const NetworkService::NetworkError& problem) {
    return problem.Status == 0;
} catch (...) {
    return false;
}

Task<bool> ServerConfig::DeleteAccountV2(std::string email) try {
    if (!NetworkData::IsInternetConnection()) co_return false;
    Preferences::SetInt(INTERNET_MANDATORY_ON_NEXT_LAUNCH, 1);
    Preferences::Save();
    bool isAccepted = co_await IsAccepted(DELETE_ACCOUNT_V2_API, ToJson(DeleteAccountRequestData{std::move(email)}));
    if (!isAccepted) throw std::runtime_error("The server refused to delete the account");

    AnalyticsSDK::LogActivityEvent(AnalyticsEvents::ACCOUNT_DELETION, {.kingdom = API::Result::SUCCESS});
    Preferences::SetInt(IS_DELETE_ACCOUNT_REBOOT, 1);
    Preferences::Save();
    OnAccountDeleted();
    co_return true;
} catch (...) {
    AnalyticsSDK::LogException("ServerConfig.DeleteAccountV2");
    if (!IsAnswerLost()) Preferences::Delete(INTERNET_MANDATORY_ON_NEXT_LAUNCH);
    co_return false;
}

Task<> ServerConfig::AddDeviceIdMigration() try {
    bool isAccepted = co_await IsAccepted(ADD_DEVICE_ID_MIGRATION,
                                          ToJson(AddDeviceIdMigrationRequest{DeviceManager::GetDeviceUniqueIdentifier()}));
    if (isAccepted) Preferences::SetInt(HAS_RUN_DEVICE_ID_MIGRATION, 1);
} catch (const std::exception&) {
    // The next login tries again.
}

// ---- Starting over ----

void ServerConfig::ResetUser() {
    auto& record = *ServerData;
    record.CurrentData = MakeShared<ServerDataConfig::CurrentUpdatedData>();
    record.LivesData = MakeShared<ServerDataConfig::LivesData>();
    record.CurrentUserProfileInfo = MakeShared<UserProfileInfo>();
    record.ConstantData = MakeShared<ServerDataConfig::ConstantUpdatedData>();
    const auto profile = record.UserProfileData;
    const auto loginInfo = record.LoginUserInfo;
    AddDefault(false);
    record.UserProfileData = profile;
    // Or a new account would go by the name that the last player chose.
    if (profile) profile->UpdatedNamePostLogin = false;
    record.LoginUserInfo = loginInfo;
    ClearSyncBaseline();
}

void ServerConfig::ClearSyncBaseline() {
    receivedServerDataVersion_ = -1;
    try {
        if (syncLayer) syncLayer->Reset();
        Dozarodev::Sync::SyncSnapshotStore::Delete();
    } catch (...) {
        AnalyticsSDK::LogException("ServerConfig.ClearSyncBaseline");
    }
}

void ServerConfig::ResetLoginDataToGuest() {
    if (LoginData.LoginMedium == LoginType::Guest) return;
    LoginData = {.Name = "Guest"};
    if (const auto& profile = ServerData->UserProfileData) {
        profile->UserName = "Guest";
        profile->ImageURL = "";
    }
    if (ServerData->LoginUserInfo) ServerData->LoginUserInfo = MakeShared<LoginUserInfo>();
}

void ServerConfig::ClearAllCache() try {
    Files::PutAllAside();
    Launch::OnDeviceCleared();
    Workers::Do(Files::ClearAside);
} catch (const FileError& problem) {
    AnalyticsSDK::LogException(problem, "ServerConfig.ClearAllCache");
}

void ServerConfig::CleanupDeletedUser() {
    ResetLoginDataToGuest();
    // As long as the preferences are there, the server remembers that this device has yet to clear itself.
    ClearAllCache();
    Preferences::DeleteAll();
    Preferences::Save();
    ClearSyncBaseline();
    AnalyticsSDK::Reset();
    ABTestHelper::Reset();
    isLoginSuccessful_ = false;
    ServerData = SavedRecord::New();
    SetDefault(true);
    Extends::SetGameData();  // or the next start would take all that this one brings for an older install's
}

void ServerConfig::HandleUserDeleted() {
    CleanupDeletedUser();
    RestartSplashScreen();
}

void ServerConfig::RestartSplashScreen() {
    if (!Launch::Current.IsUnderWay) return;
    Launch::Current.CanStartPlay = Launch::Current.IsAnalyticsInitilized = Launch::Current.IsServerDataFetched = false;
    Launch::Current.IsDataFetchMandatory = Launch::Current.isUserDeleted = true;
    Launch::OnRestartNeeded();
}
