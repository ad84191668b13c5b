#pragma once

#include <optional>
#include <string>
#include <vector>

#include "engine/data/Enum.h"
#include "engine/data/Fields.h"
#include "engine/time/Task.h"

ENUM(SignInProvider, Google, Facebook, Apple)

// The services of other makers at which a player has an account. On a computer each asks with a Question which of the people in
// content/outside/accounts.json is there, and remembers the answer until the player signs out.
namespace SignInService {

struct Account {
    std::string Id;  // the same on every device and at every sign-in
    std::string GivenName, FamilyName;
    std::string Email;
    std::string PictureUrl;

    std::string Name() const { return GivenName.empty() ? "" : GivenName + " " + FamilyName; }
    FIELDS(Id, GivenName, FamilyName, Email, PictureUrl)
};

enum class Outcome { SignedIn, Cancelled, Failed };

struct Answer {
    Outcome Result = Outcome::Failed;
    Account Who;                       // Facebook tells only the id; Apple tells name and address only the first time
    std::vector<std::string> Granted;  // of the permissions that were asked for
};

bool IsSupported(SignInProvider provider);  // Apple's is on Apple's devices only

Task<Answer> SignIn(SignInProvider provider, std::vector<std::string> permissions);
bool IsSignedIn(SignInProvider provider);
void SignOut(SignInProvider provider);

// About whoever is signed in, without a window. Nothing when nobody is, or the service can't be reached.
// `fields`: "name", "email" and "picture" count, any others are ignored.
Task<std::optional<Account>> Fetch(SignInProvider provider, std::vector<std::string> fields);

// ---- For tests ----
inline std::string Withheld;     // the player keeps this permission back
inline std::string Unavailable;  // whoever fetches this field gets no answer

}
