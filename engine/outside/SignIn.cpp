/*
 * Lets the person at the screen sign in as one of the accounts in a JSON list. For each provider a
 * file holds the id of whoever is signed in: SignIn writes it, SignOut empties it, and IsSignedIn
 * and Fetch go by it. What SignIn tells of the account is cut down by AsToldBy and by the
 * permissions granted.
 */
#include "engine/outside/SignIn.h"

#include <algorithm>

#include "engine/content/Content.h"
#include "engine/data/Files.h"
#include "engine/data/Json.h"
#include "engine/data/List.h"
#include "engine/device/Device.h"
#include "engine/device/Hardware.h"
#include "engine/outside/Question.h"
#include "engine/time/Wait.h"

namespace SignInService {

static List<Account> Accounts() { return FromJson<List<Account>>(Content::Read("outside/accounts.json").value_or("[]")); }
static bool Has(const std::vector<std::string>& words, const std::string& word) { return std::ranges::count(words, word) > 0; }

// Like any service's memory, it isn't among the game's own files.
static std::string PathOf(const std::string& memory) { return Files::Folder() + "/../outside/sign-in/" + memory; }
static std::string SessionPath(SignInProvider provider) { return PathOf(std::string(NameOf(provider))); }
static std::string SignedInId(SignInProvider provider) { return Files::Read(SessionPath(provider)).value_or(""); }

bool IsSupported(SignInProvider provider) { return provider != SignInProvider::Apple || Hardware::Facts().Platform == "iOS"; }
bool IsSignedIn(SignInProvider provider) { return !SignedInId(provider).empty(); }
// An emptied file reads the same as a missing one, since SignedInId gives an empty id for both.
void SignOut(SignInProvider provider) { Files::TryWrite(SessionPath(provider), ""); }

// Google's account passes whole and Facebook's keeps only the id. Apple's comes without the
// picture the first time and leaves a file behind; while that is there, only the id is told, even
// after signing out.
static Account AsToldBy(SignInProvider provider, Account account) {
    if (provider == SignInProvider::Google) return account;
    const std::string introduced = PathOf("introduced-" + account.Id);
    if (provider == SignInProvider::Facebook || Files::Read(introduced)) return {.Id = account.Id};
    Files::TryWrite(introduced, "yes");
    account.PictureUrl.clear();
    return account;
}

Task<Answer> SignIn(SignInProvider provider, std::vector<std::string> permissions) {
    const List<Account> accounts = Accounts();
    std::vector<Question::Answer> answers;
    for (const Account& account : accounts) answers.push_back(account.Name());
    // These follow the accounts: with three people, 0 to 2 are accounts, 3 is "Fail" and 4 is
    // "Cancel".
    answers.insert(answers.end(), {{"Fail", true}, "Cancel"});
    const int choice =
        co_await Question::Ask("Sign in with " + std::string(NameOf(provider)),
                               "Choose an account. These people live on this computer only.", answers, "outside/SignIn");
    // Comes before the look at the connection, so that cancelling offline isn't told as a failure.
    if (choice > accounts.Count()) co_return Answer{Outcome::Cancelled};
    if (choice == accounts.Count() || !Device::HasInternet()) co_return Answer{Outcome::Failed};

    // Written before AsToldBy is called, so that a failed write doesn't use up Apple's first
    // introduction.
    if (!Files::TryWrite(SessionPath(provider), accounts[choice].Id)) co_return Answer{Outcome::Failed};
    Answer answer{Outcome::SignedIn, AsToldBy(provider, accounts[choice]), std::move(permissions)};
    std::erase(answer.Granted, Withheld);
    // The address goes both when it wasn't asked for and when the player withheld it.
    if (!Has(answer.Granted, "email")) answer.Who.Email.clear();
    co_return answer;
}

Task<std::optional<Account>> Fetch(SignInProvider provider, std::vector<std::string> fields) {
    co_await NextFrame();
    if (!Device::HasInternet() || Has(fields, Unavailable)) co_return std::nullopt;
    const std::string id = SignedInId(provider);
    // Each account is a copy, so fields that weren't asked for can be emptied in it. An id that is
    // no longer in the list ends in nothing.
    for (Account account : Accounts()) {
        if (account.Id != id) continue;
        if (!Has(fields, "name")) account.GivenName = account.FamilyName = "";
        if (!Has(fields, "email")) account.Email.clear();
        if (!Has(fields, "picture")) account.PictureUrl.clear();
        co_return account;
    }
    co_return std::nullopt;
}

}
