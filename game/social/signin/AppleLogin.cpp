#include "game/social/signin/AppleLogin.h"

#include "game/foundation/constants/AnalyticsWords.h"
#include "game/playerdata/ServerDataConfig.h"
#include "game/playerdata/record/ServerData.h"
#include "game/screens/ProcessConfig.h"
#include "game/social/LoginUserInfo.h"
#include "game/social/signin/SocialLogin.h"

using namespace SocialLogin;

// Apple tells name and address only once, so the record keeps them. What would prove the sign-in stays out of it: the record is
// uploaded, and nobody asks for that proof.
static Task<Identity> Identify() {
    const SignInService::Answer answer = co_await SignInService::SignIn(SignInProvider::Apple, {"name", "email"});
    if (answer.Result != SignInService::Outcome::SignedIn) co_return Identity{.Failure = Status::Failed};

    AppleUserLoginInfo& known = ServerDataConfig::Data()->LoginUserInfo->Apple;
    if (known.Id != answer.Who.Id) known = {.Id = answer.Who.Id};
    known.IdentityToken = known.AuthorizationCode = "";
    if (!answer.Who.Email.empty()) known.Email = answer.Who.Email;
    if (!answer.Who.GivenName.empty())
        known.FullName = AppleUserFullName{.GivenName = answer.Who.GivenName, .FamilyName = answer.Who.FamilyName};
    co_return Identity{.Name = known.GetName(), .LoginID = known.Id};
}

static constexpr Provider Apple{.Type = ServerDataConfig::LoginType::Apple,
                                .Service = SignInProvider::Apple,
                                .Identify = Identify,
                                .Order = Constants::AnalyticsConstants::LoginType::APPLE,
                                .SignInTag = "SignInWithApple",
                                .SignOutTag = "AppleLogin.onSignout"};

bool AppleLogin::IsSignedIn() { return ServerDataConfig::GetLoginMode() == Apple.Type; }

void AppleLogin::SignInWithApple() {
    if (!ProcessConfig::IsBusy() && SignInService::IsSupported(Apple.Service)) SignIn(Apple);
}

void AppleLogin::OnSignOut() {
    if (!ProcessConfig::IsBusy()) SignOut(Apple);
}
