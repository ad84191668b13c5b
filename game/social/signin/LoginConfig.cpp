#include "game/social/signin/LoginConfig.h"

#include "engine/data/Files.h"
#include "engine/data/Json.h"
#include "engine/data/JsonDocument.h"
#include "engine/data/Preferences.h"
#include "engine/outside/LocalNotifications.h"
#include "game/ads/w2e/W2EAdCappingManager.h"
#include "game/ads/w2e/W2ERecoveryManager.h"
#include "game/analytics/AnalyticsSDK.Extras.h"
#include "game/analytics/GameAnalyticsConfig.h"
#include "game/analytics/SessionManager.h"
#include "game/content/DownloadConfig.h"
#include "game/dashboard/DashboardConfig.h"
#include "game/dashboard/DashboardUI.h"
#include "game/dashboard/notices/NoInternetRetry.h"
#include "game/device/DeviceManager.h"
#include "game/device/NotificationConsole.h"
#include "game/device/NotificationManager.h"
#include "game/device/PendingNotification.h"
#include "game/experiments/ExperimentHelper.h"
#include "game/foundation/Launch.h"
#include "game/foundation/Persist.h"
#include "game/foundation/StaticData.h"
#include "game/foundation/constants/AnalyticsEvents.h"
#include "game/foundation/constants/AnalyticsWords.h"
#include "game/foundation/constants/PreferenceKeys.h"
#include "game/foundation/constants/Server.h"
#include "game/playerdata/Made.h"
#include "game/playerdata/NetworkData.h"
#include "game/playerdata/NetworkService.h"
#include "game/playerdata/SavedRecord.h"
#include "game/playerdata/ServerConfig.h"
#include "game/playerdata/ServerDataConfig.h"
#include "game/playerdata/SyncDecisionAnalytics.h"
#include "game/playerdata/record/AdvertismentData.h"
#include "game/playerdata/record/ConstantUpdatedData.h"
#include "game/playerdata/record/ServerData.h"
#include "game/playerdata/record/UserProfile.h"
#include "game/screens/ProcessConfig.h"
#include "game/screens/StackManager.h"
#include "game/social/signin/SignInSceneManager.h"
#include "game/social/signin/SocialLogin.h"

COMPONENT(LoginConfig);

using namespace Constants;
using Record = Shared<ServerDataConfig::ServerData>;

void LoginConfig::OnCreate() {
    if (!Persist(*this)) SceneObject::Destroy(*this);
}

void LoginConfig::OnPause(bool paused) {
    if (!paused) OnForeground();
}

// ---- The request ----

std::string LoginConfig::GetLoginTypeValueForServer(LoginType loginType) {
    switch (loginType) {
        case LoginType::Guest: return "guest";
        case LoginType::Google: return "gmail";
        case LoginType::Facebook: return "FB";
        case LoginType::Apple: return "apple";
    }
    return "";
}

void LoginConfig::OnSignOutData(LoginType loginType, std::string LoginID) {
    LastLogin = loginType;
    LastLoginID = LoginID;
    if (IsRequestActive) return;
    IsRequestActive = true;
    if (!NetworkData::IsInternetConnection()) return ContinueWithLocalData();

    ServerConfig& player = *ServerConfig::Instance;
    const std::string record = ToJson(*player.ServerData);
    const int size = static_cast<int>(record.size());
    std::vector<HttpField> form = player.CreateForm(loginType, LoginID, true, record);
    if (loginType != LoginType::Guest) {
        Run(CreateLoginWebRequest(std::move(form), size));
        return;
    }
    form.push_back({"currentDeviceId", DeviceManager::GetDeviceUniqueIdentifier()});
    form.push_back({"signoutType", GetLoginTypeValueForServer(player.LoginData.LastLogoutMedium)});
    Run(SignoutAndSwitch(std::move(form), size));
}

Task<> LoginConfig::CreateLoginWebRequest(std::vector<HttpField> form, int sentDataSize) {
    return Request(ServerConfig::Instance->API, "signInLogin", "LoginConfig.CreateLoginWebRequest", std::move(form),
                   sentDataSize);
}

Task<> LoginConfig::SignoutAndSwitch(std::vector<HttpField> form, int sentDataSize) {
    return Request(ServerConfig::Instance->SIGNOUT_AND_SWITCH_API, "signoutAndSwitch", "LoginConfig.SignoutAndSwitch",
                   std::move(form), sentDataSize);
}

Task<> LoginConfig::Request(std::string address, const char* reason, const char* tag, std::vector<HttpField> form,
                            int sentDataSize) try {
    SyncDecisionAnalytics::Log("Full", reason, sentDataSize, -1, sentDataSize);
    const HttpAnswer answer =
        co_await NetworkService::SendAsync(tag, ServerConfig::FormRequest(address, form, API::TIMEOUT_IN_SECONDS));
    IsRequestActive = false;
    if (answer)
        co_await TestResponse(answer.Text);
    else
        ContinueWithLocalData();
} catch (...) {
    AnalyticsSDK::LogException(tag);
    ContinueWithLocalData();
}

// ---- Its answer ----

Task<> LoginConfig::TestResponse(std::string response) { return ReceiveData(ServerConfig::ReadAnswer(response)); }

static bool IsSamePlayer(const Json& data) {
    return data.Has("uniqueId") && data["uniqueId"].TextView() == Preferences::GetText(StaticData::UserUniqueID);
}

// With the old token the new player's saves would go to the old account, and a record that can't be read isn't an empty one.
static bool IsUsable(const Json& json, const Record& server) {
    const Json& data = json["data"];
    const bool hasLogin = !data["token"].TextView().empty() || IsSamePlayer(data);
    const bool isRecordLost = !server && (data["gameData"].Count() > 0 || !data["gameData"].TextView().empty());
    return json["status"].TextView() == "Success" && hasLogin && !isRecordLost;
}

// This device's record has just been reset, so at the same level it knows nothing that the server's doesn't.
static void ChooseRecord(const Record& server, const Json& data) {
    const Record local = SavedRecord::ReadLocal();
    const bool isLocalFurther = local && local->ConstantData->CurrentLevelIndex > server->ConstantData->CurrentLevelIndex;
    ServerConfig::Instance->Arbitrate(server, isLocalFurther ? local : nullptr, data);
}

static void TakeName(const std::string& userName) {
    ServerConfig& player = *ServerConfig::Instance;
    const ServerDataConfig::Profile& login = player.LoginData;
    ServerDataConfig::UserProfile& profile = *player.ServerData->UserProfileData;
    if (login.LoginMedium == ServerDataConfig::LoginType::Guest) {
        player.TakeGuestName(userName);
        // The server may not have heard of a name that the player chose, and that has cost one of their few changes.
        if (ServerDataConfig::UserNameChangeCount() == 0)
            profile.UserName = Preferences::GetText(StaticData::GuestUserName, "Guest");
        profile.ImageURL = "";
        return;
    }
    // Apple tells a name only once: who comes without one keeps the account's.
    if (!profile.UpdatedNamePostLogin && !login.Name.empty()) profile.UserName = login.Name;
    profile.ImageURL = DownloadConfig::IsBase64(login.PhotoURL) ? "" : login.PhotoURL;
}

Task<> LoginConfig::ReceiveData(Json json) {
    const Json& data = json["data"];
    const Record server = SavedRecord::From(data["gameData"]);
    if (!IsUsable(json, server)) co_return ContinueWithLocalData();

    NetworkData::SetIsOnline(true);
    if (data.Has("token")) Preferences::SetText(PlayerPrefsKeys::TOKEN, data["token"].AsText());
    if (Launch::Current.IsUnderWay) Launch::Current.IsServerDataFetched = true;
    co_await TakeIdentity(data);

    // An account without a record begins with the one that was just reset.
    ServerConfig& player = *ServerConfig::Instance;
    if (server) ChooseRecord(server, data);
    if (data.Has("userName")) TakeName(data["userName"].AsText());
    Preferences::SetInt(StaticData::IsDataAvailable, !server);
    Made(player.ServerData->ConstantData->AdData);
    if (server && !data["gameData"].Has("CurrentUserProfileInfo")) SessionManager::Instance->ShouldFetchProfileData = true;
    player.SaveLocalData();
    player.RestoreData(player.ServerData, true);
    if (server) player.SaveGlobalData();

    co_await RefreshExperiments();
    Launch::OnServerRecordRestored();
    ProcessConfig::Instance->SetCurrentTrigger(TriggerName::APP_LAUNCH);
    if (SignInSceneManager::Instance)
        SignInSceneManager::Instance->OnLoginComplete();
    else
        ProcessConfig::RestartLoginGame();
}

// The reminders were the last player's. In the sign-in scene their keeper is gone, and the start that follows plans the new ones.
static void PlanNotificationsAnew() {
    if (NotificationConsole::Instance) {
        NotificationConsole::Instance->CancelAllNotifications();
        return NotificationManager::ScheduleLocalNotifications();
    }
    LocalNotifications::CancelAll();
    Files::TryWrite(PendingNotificationsFile::Name, PendingNotificationsFile::Serialize({}));
}

Task<> LoginConfig::TakeIdentity(Json data) {
    ServerConfig& player = *ServerConfig::Instance;
    isSameUserAfterLogin = IsSamePlayer(data);
    const bool isAnotherPlayer = data.Has("uniqueId") && !isSameUserAfterLogin;
    if (isAnotherPlayer) AnalyticsSDK::LogoutUser();
    player.TakeAccountFacts(data, "LoginConfig");
    if (!isAnotherPlayer) co_return;

    PlanNotificationsAnew();
    try {
        co_await player.ResetFCMToken();
        co_await player.SaveFCMToken();
    } catch (...) {
        AnalyticsSDK::LogException("LoginConfig.ReceiveData - FCM Token failed");
    }
}

Task<> LoginConfig::RefreshExperiments() try {
    co_await ExperimentHelper::Configure(true);
    if (W2EAdCappingManager::Instance) W2EAdCappingManager::Instance->InitializeWithDependencies();
    W2ERecoveryManager::InitializeWithDependencies();
} catch (...) {
    SignInSceneExceptionRaise();
}

// ---- Without one ----

static HM::Tessary::IEventBaseParams RecordFailure() {
    return AnalyticsSDK::RecordActivityEvent(AnalyticsEvents::SIGN_IN_FAILED, {.kingdom = AnalyticsConstants::NO_INTERNET});
}

static void RecordFailureForBoth() {
    const auto stamp = RecordFailure();
    GameAnalyticsConfig::LogActivityEvent(AnalyticsEvents::SIGN_IN_FAILED, {.kingdom = AnalyticsConstants::NO_INTERNET}, &stamp);
}

void LoginConfig::ContinueWithLocalData() {
    if (DashboardConfig::Instance) {
        ProcessConfig::Instance->CloseLoading();
        DashboardConfig::Instance->Covered.reset();
        StackManager::Instance->CloseTop([this] { OfferRetryAtHome(); });
    } else if (SignInSceneManager::Instance) {
        RecordFailureForBoth();
        OfferRetryInScene();
    }
}

void LoginConfig::SignInSceneExceptionRaise() {
    RecordFailure();
    if (SignInSceneManager::Instance) OfferRetryInScene();
}

void LoginConfig::SendAgain() {
    IsRequestActive = false;
    OnSignOutData(LastLogin, LastLoginID);
}

void LoginConfig::OfferRetryInScene() {
    SignInSceneManager::Instance->ExceptionRaiseNoInternet([this] {
        AnalyticsSDK::NoInternetButtonClick(AnalyticsConstants::NO_INTERNET, AnalyticsConstants::TRY_AGAIN);
        if (!NetworkData::IsInternetConnection()) return SignInSceneManager::Instance->ShowNoInternetPopup();
        Launch::Current.CanStartPlay = true;
        SendAgain();
    });
}

void LoginConfig::OfferRetryAtHome() {
    RecordFailureForBoth();
    const auto behindLeaves = [this] {
        DashboardUI::Instance->SplashScreen->SetActive(false);
        DashboardConfig::Instance->Covered.emplace();
        SendAgain();
    };
    OfferRetryWithoutInternet([behindLeaves] { ProcessConfig::Instance->OpenLoading(behindLeaves); },
                              {.staysWhileOffline = true});
}
