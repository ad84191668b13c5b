#include "game/social/signin/SocialLogin.h"

#include "engine/data/Json.h"
#include "engine/data/Preferences.h"
#include "engine/time/Wait.h"
#include "game/analytics/AnalyticsSDK.h"
#include "game/dashboard/notices/NoInternetRetry.h"
#include "game/dashboard/settings/Login.h"
#include "game/dashboard/settings/SettingsButton.h"
#include "game/foundation/StaticData.h"
#include "game/foundation/constants/AnalyticsEvents.h"
#include "game/foundation/constants/AnalyticsWords.h"
#include "game/foundation/constants/PreferenceKeys.h"
#include "game/foundation/constants/Screens.h"
#include "game/foundation/constants/Server.h"
#include "game/playerdata/NetworkData.h"
#include "game/playerdata/ReportToDevelopers.h"
#include "game/playerdata/ServerConfig.h"
#include "game/playerdata/ServerDataConfig.h"
#include "game/playerdata/record/ServerData.h"
#include "game/playerdata/record/UserProfile.h"
#include "game/screens/InputLock.h"
#include "game/screens/ProcessConfig.h"
#include "game/screens/StackManager.h"
#include "game/social/signin/LoginConfig.h"

using namespace Constants;
using ServerDataConfig::LoginType;
using Action = std::function<void()>;

namespace SocialLogin {

void LogStatus(const Provider& provider, const char* kingdom, const char* status) {
    const AnalyticsSDK::Text version = provider.ApiVersion ? AnalyticsSDK::Text(provider.ApiVersion) : AnalyticsSDK::Text();
    AnalyticsSDK::LogActivityEvent(AnalyticsEvents::UI_ACTION,
                                   {.kingdom = kingdom, .phylum = version, .order = provider.Order, .value3 = status});
}

const char* StatusOf(SignInService::Outcome outcome) {
    using enum SignInService::Outcome;
    return outcome == SignedIn ? Status::Successful : outcome == Cancelled ? Status::Cancelled : Status::Failed;
}

// ---- What both directions share ----

static std::optional<InputLock> quiet;  // from the first step until the answer is there

static void Lock() {
    ProcessConfig::Instance->IsLogging = true;
    quiet.emplace();
}

void Unlock() {
    ProcessConfig::Instance->IsLogging = false;
    quiet.reset();
}

static void BackToSettings() { SettingsButton::Instance->OnSettingButtonClick(false); }

static void AskForNetwork(Action again) {
    OfferRetryWithoutInternet(std::move(again), {.onClose = BackToSettings, .staysWhileOffline = true, .waitsWhileBusy = true});
}

// Whether the server has all of the record. The game is locked meanwhile, so that nothing is won or spent behind the save.
static Task<bool> SaveOnServer() {
    Lock();
    // An earlier save that is still on its way could overtake this one.
    co_await Within(API::TIMEOUT_IN_SECONDS, Until([] { return !ServerConfig::Instance->IsRequestActive; }));
    // The connection may have come back since the game last looked.
    if (!NetworkData::IsOnline()) NetworkData::SetIsOnline(co_await NetworkData::CheckInternetConnection());
    // What needs no tap, such as a purchase that the store confirms late, may change the record while it is on its way.
    constexpr int MostUploads = 3;
    std::string sent;
    for (int uploads = 0; uploads < MostUploads; ++uploads) {
        const std::string record = ToJson(*ServerDataConfig::Data());
        if (record == sent) break;
        sent = record;
        if (!co_await ServerDataConfig::SetProfile()) co_return false;
    }
    co_return true;
}

static void LeaveFor(LoginType type, const Identity& who) {
    // The mark comes first: a start that found the new account's name without it would give that account this player's record.
    Preferences::SetInt(PlayerPrefsKeys::IS_USER_IN_SIGN_IN_PROCESS, 1);
    ServerConfig::Instance->SignIn(type, who.Name, who.PhotoURL, who.LoginID);
    ProcessConfig::Instance->LoadScene(Constants::SceneName::SIGN_IN, false);
}

// ---- In ----

static void Try(const Provider& provider);

static void TellOfFailure(const Provider& provider, const char* status) {
    if (provider.Type == LoginType::Facebook) LoginConfig::isLoginTriedFromProfile = false;
    LogStatus(provider, AnalyticsConstants::Home::SIGN_UP, status);
    ::Login::SignInFailed([&provider] { Try(provider); });
}

static Task<> GoIn(const Provider* provider) try {
    Lock();
    const Identity who = co_await provider->Identify();
    const bool isSaved = !who.Failure && co_await SaveOnServer();
    Unlock();
    if (isSaved)
        LeaveFor(provider->Type, who);
    else if (!who.Failure && provider->OnNotSaved)
        provider->OnNotSaved();
    else
        TellOfFailure(*provider, who.Failure ? who.Failure : Status::Failed);
} catch (const std::exception& problem) {
    Unlock();
    ReportToDevelopers(provider->SignInTag, problem);
}

static void Try(const Provider& provider) {
    if (ProcessConfig::Instance->IsLogging) return;
    if (!NetworkData::IsInternetConnection()) return AskForNetwork([&provider] { Try(provider); });
    LoginConfig::Instance->Run(GoIn(&provider));
}

// Where an earlier sign-in began, which the player has given up, says nothing of this one.
void SignIn(const Provider& provider) {
    if (ProcessConfig::Instance->IsLogging) return;
    LoginConfig::isLoginTriedFromProfile = LoginConfig::isLoginTriedFromLeaderboard = false;
    Try(provider);
}

Task<bool> RefreshPicture(const Provider& provider) {
    const auto account = co_await SignInService::Fetch(provider.Service, {"picture"});
    ServerConfig& player = *ServerConfig::Instance;
    if (!account || player.LoginData.LoginMedium != provider.Type) co_return false;
    if (!account->PictureUrl.empty()) {
        player.LoginData.PhotoURL = player.ServerData->UserProfileData->ImageURL = account->PictureUrl;
        Preferences::SetText(StaticData::LoginCredential, ToJson(player.LoginData));
    }
    player.UpdateProfile();
    co_return true;
}

// ---- Out ----

static Task<> GoOut(const Provider* provider) try {
    const auto again = [provider] { SignOut(*provider); };
    // After a failure, the popup that told of it is still closing.
    if (ProcessConfig::Instance->IsPopupProcessing) co_await Until([] { return !ProcessConfig::Instance->IsPopupProcessing; });
    if (!NetworkData::IsInternetConnection()) co_return StackManager::Instance->CloseTop([again] { AskForNetwork(again); });

    const bool isSaved = co_await SaveOnServer();
    Unlock();
    LogStatus(*provider, AnalyticsConstants::Home::SIGN_OUT, isSaved ? Status::Successful : Status::Failed);
    if (!isSaved) co_return StackManager::Instance->CloseTop([again] { ::Login::SignOutFailed(again); });

    SignInService::SignOut(provider->Service);
    // Where the guest is the same player, the home screen would greet them as one who has just signed in.
    LoginConfig::isLoginTriedFromProfile = LoginConfig::isLoginTriedFromLeaderboard = false;
    LeaveFor(LoginType::Guest,
             {.Name = Preferences::GetText(StaticData::GuestUserName, "Guest"), .LoginID = ServerConfig::Instance->DeviceID});
} catch (const std::exception& problem) {
    Unlock();
    ReportToDevelopers(provider->SignOutTag, problem);
}

void SignOut(const Provider& provider) {
    if (!ProcessConfig::Instance->IsLogging) LoginConfig::Instance->Run(GoOut(&provider));
}

}
