#include "game/social/signin/GoogleLogin.h"

#include "game/foundation/constants/AnalyticsWords.h"
#include "game/playerdata/ReportToDevelopers.h"
#include "game/playerdata/ServerDataConfig.h"
#include "game/screens/ProcessConfig.h"
#include "game/social/signin/LoginConfig.h"
#include "game/social/signin/SocialLogin.h"

using namespace SocialLogin;
namespace Words = Constants::AnalyticsConstants;

static Task<Identity> Identify();

static constexpr Provider Google{.Type = ServerDataConfig::LoginType::Google,
                                 .Service = SignInProvider::Google,
                                 .Identify = Identify,
                                 .Order = Words::LoginType::GOOGLE,
                                 .SignInTag = "OnSignIn",
                                 .SignOutTag = "onSignout"};

// The game server knows a Google account by its address.
static Task<Identity> Identify() {
    const SignInService::Answer answer = co_await SignInService::SignIn(Google.Service, {"email"});
    if (answer.Result != SignInService::Outcome::SignedIn) co_return Identity{.Failure = StatusOf(answer.Result)};
    LogStatus(Google, Words::Home::SIGN_UP, Status::Successful);
    if (answer.Who.Email.empty()) co_return Identity{.Failure = Status::Failed};
    co_return Identity{answer.Who.Name(), answer.Who.PictureUrl, answer.Who.Email};
}

static Task<> Refresh() try { co_await RefreshPicture(Google); } catch (const std::exception& problem) {
    ReportToDevelopers("OnAuthenticationSilentlyFinished", problem);
}

bool GoogleLogin::IsSignedIn() { return ServerDataConfig::GetLoginMode() == Google.Type; }
void GoogleLogin::OnSignIn() { SignIn(Google); }
void GoogleLogin::OnSignInSilently() { LoginConfig::Instance->Run(Refresh()); }

void GoogleLogin::OnSignOut() {
    if (!ProcessConfig::IsBusy()) SignOut(Google);
}
