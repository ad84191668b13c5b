#pragma once

#include <functional>
#include <string>

#include "engine/outside/SignIn.h"
#include "engine/time/Task.h"
#include "game/foundation/constants/AnalyticsWords.h"
#include "game/playerdata/record/Profile.h"

// The one road from the home screen into another account: the provider says who is there, the server takes the progress of
// whoever has played so far, and only then the game leaves for the sign-in scene, which forgets that player.
namespace SocialLogin {

namespace Status {
inline constexpr auto Successful = Constants::AnalyticsConstants::Home::SUCCESSFUL,
                      Failed = Constants::AnalyticsConstants::Home::FAILED,
                      Cancelled = Constants::AnalyticsConstants::Home::CANCELLED;
inline constexpr auto ProfileFetchFailed = Constants::AnalyticsConstants::Home::FAILED_PROFILE_FETCH;
}

struct Identity {
    std::string Name, PhotoURL, LoginID;
    const char* Failure = nullptr;  // a Status, when nobody has signed in
};

// All in which the providers differ.
struct Provider {
    ServerDataConfig::LoginType Type;
    SignInProvider Service;
    Task<Identity> (*Identify)();
    const char* Order;                   // its name for analytics
    const char* ApiVersion;              // where analytics want to know it
    const char *SignInTag, *SignOutTag;  // for reports of failures
    void (*OnNotSaved)() = nullptr;      // in place of the popup that tells of a failed sign-in
};

void SignIn(const Provider& provider);
void SignOut(const Provider& provider);

// ---- For the providers ----

void LogStatus(const Provider& provider, const char* kingdom, const char* status);
const char* StatusOf(SignInService::Outcome outcome);
// Asks the provider for the player's picture, which may have changed, and shows it. Tells whether there was an answer.
Task<bool> RefreshPicture(const Provider& provider);
void Unlock();  // the game is the player's again

}
