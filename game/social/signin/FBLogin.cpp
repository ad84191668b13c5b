#include "game/social/signin/FBLogin.h"

#include <algorithm>
#include <utility>

#include "engine/time/Wait.h"
#include "game/analytics/AnalyticsSDK.h"
#include "game/dashboard/settings/SettingsButton.h"
#include "game/foundation/Enlist.h"
#include "game/foundation/constants/AnalyticsEvents.h"
#include "game/foundation/constants/AnalyticsWords.h"
#include "game/playerdata/ReportToDevelopers.h"
#include "game/playerdata/ServerConfig.h"
#include "game/playerdata/ServerDataConfig.h"
#include "game/social/signin/LoginConfig.h"
#include "game/social/signin/SocialLogin.h"

using namespace Constants;
using namespace SocialLogin;
using Words = std::vector<std::string>;

static constexpr auto graphApiVersion = "v24.0";

static bool isInitialized = false;
static bool AmILoggedIn = false;       // in this run Facebook has answered for the player, so the picture's address is fresh
static bool isFBLoginStarted = false;  // Facebook's window is open

static Task<Identity> Identify();

static void GiveUp() {
    LoginConfig::isLoginTriedFromProfile = false;  // or a later sign-in from elsewhere would end at the profile
    SettingsButton::Instance->OnSettingButtonClick(false);
}

static constexpr Provider Facebook{.Type = ServerDataConfig::LoginType::Facebook,
                                   .Service = SignInProvider::Facebook,
                                   .Identify = Identify,
                                   .Order = AnalyticsConstants::LoginType::FACEBOOK,
                                   .ApiVersion = graphApiVersion,
                                   .SignInTag = "FBLogin",
                                   .SignOutTag = "FBLogin, OnSignout",
                                   .OnNotSaved = GiveUp};

void FBLogin::Init() {
    if (std::exchange(isInitialized, true)) {
        AmILoggedIn = SignInService::IsSignedIn(Facebook.Service);
        return;
    }
    // The service has nothing to load, and so takes no time.
    AnalyticsSDK::LogActivityEvent(AnalyticsEvents::DEV_EVENT,
                                   {.kingdom = AnalyticsConstants::SPLASH_TIMING, .phylum = "FBLogin.Init", .value2 = 0.0f});
}

// ---- Who is there ----

static Words FieldsAllowedBy(const Words& granted) {
    Words fields;
    if (std::ranges::count(granted, "email")) fields.push_back("email");
    if (std::ranges::count(granted, "public_profile")) fields.insert(fields.end(), {"name", "first_name", "last_name"});
    return fields;
}

// A player without a picture signs in all the same.
static Task<std::string> FetchPictureUrl() {
    const auto account = co_await SignInService::Fetch(Facebook.Service, {"picture"});
    if (account) co_return account->PictureUrl;
    AnalyticsSDK::LogActivityEvent(
        AnalyticsEvents::DEV_EXCEPTION_EVENT,
        {.kingdom = "DisplayProfilePic", .phylum = "Exception", .analyticsClass = "No answer", .order = graphApiVersion});
    co_return "";
}

static Task<SignInService::Answer> ShowWindow() {
    Hold started(isFBLoginStarted);
    co_return co_await SignInService::SignIn(Facebook.Service, {"public_profile", "email", "user_friends"});
}

static Task<Identity> Identify() {
    const SignInService::Answer answer = co_await ShowWindow();
    if (answer.Result != SignInService::Outcome::SignedIn) co_return Identity{.Failure = StatusOf(answer.Result)};
    LogStatus(Facebook, AnalyticsConstants::Home::SIGN_UP, Status::Successful);

    const auto account = co_await SignInService::Fetch(Facebook.Service, FieldsAllowedBy(answer.Granted));
    if (!account) {
        const std::string now = AnalyticsSDK::NowText();
        AnalyticsSDK::LogActivityEvent(
            AnalyticsEvents::DEV_EXCEPTION_EVENT,
            {.kingdom = "OnUserInfoGrabbed", .phylum = "No answer", .analyticsClass = graphApiVersion, .order = now});
        co_return Identity{.Failure = Status::ProfileFetchFailed};
    }
    const std::string picture = co_await FetchPictureUrl();
    co_return Identity{account->Name(), picture, answer.Who.Id};
}

// A sign-in that was left in Facebook's app never answers.
ENLIST(LoginConfig::OnForeground, [] {
    if (std::exchange(isFBLoginStarted, false)) Unlock();
});

static Task<Identity> IdentifyByWhatIsKnown() {
    const auto account = co_await SignInService::Fetch(Facebook.Service, {"name", "picture"});
    if (!account) co_return Identity{.Failure = Status::ProfileFetchFailed};
    AmILoggedIn = true;
    LogStatus(Facebook, AnalyticsConstants::Home::SIGN_UP, Status::Successful);
    const std::string name = account->Name();
    co_return Identity{name.empty() ? ServerDataConfig::GetUserName() : name, account->PictureUrl, account->Id};
}

void FBLogin::CompleteLimitedLogin() {
    static constexpr Provider limited = [] {
        Provider provider = Facebook;
        provider.Identify = IdentifyByWhatIsKnown;
        provider.SignInTag = "PopulateLimitedProfileThenComplete";
        return provider;
    }();
    SignIn(limited);
}

// ---- The picture ----

static Task<> Refresh() try {
    if (AmILoggedIn && !ServerConfig::Instance->LoginData.PhotoURL.empty())
        ServerConfig::Instance->UpdateProfile();
    else
        AmILoggedIn = co_await RefreshPicture(Facebook);
} catch (const std::exception& problem) {
    ReportToDevelopers("FBLogin, SinginSilently", problem);
}

bool FBLogin::IsSignedIn() { return ServerDataConfig::GetLoginMode() == Facebook.Type; }

void FBLogin::LogIn(bool IsClicked) {
    if (IsClicked)
        SignIn(Facebook);
    else
        LoginConfig::Instance->Run(Refresh());
}

void FBLogin::OnSignInSilently() {
    if (isInitialized) LogIn(false);
}

void FBLogin::OnSignOut() { SignOut(Facebook); }
