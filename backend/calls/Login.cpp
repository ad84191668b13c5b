#include "backend/Accounts.h"
#include "backend/Call.h"
#include "backend/Calls.h"
#include "backend/Content.h"
#include "backend/Database.h"
#include "backend/Gifts.h"
#include "backend/SavedGame.h"
#include "backend/Server.h"
#include "engine/data/JsonDocument.h"

namespace Backend {

static Door DoorOf(const std::map<std::string, std::string>& form, const std::string& device) {
    auto text = [&](const char* name) {
        auto field = form.find(name);
        return field == form.end() ? std::string() : field->second;
    };
    Door door{text("loginType"), device};
    if (door.Kind == "gmail")
        door.Name = text("gid");
    else if (door.Kind == "FB")
        door.Name = text("fbid");
    else if (door.Kind == "apple")
        door.Name = text("appleid");
    else if (door.Kind != "guest")
        throw Refusal(400, "unknown loginType");
    if (door.Name.empty() || door.Name.size() > 256) throw Refusal(400, "the login names nobody");
    return door;
}

// Who first signs in with a social account keeps what they played as a guest, unless somebody on this device already did so:
// the next person starts afresh.
static std::optional<Account> GuestToKeep(Call& call, const Door& door, const std::string& device) {
    if (door.Kind == "guest") return {};
    auto guest = FindAccount(call.Store, {"guest", device});
    if (guest) {
        for (const char* kind : {"gmail", "FB", "apple"}) {
            if (HasDoor(call.Store, guest->Id, kind)) return {};
        }
    }
    return guest;
}

constexpr auto LastVersionWithFee = "1.60";

static bool IsBuyInSwitchedOn(Database& store) { return !store.Ask("SELECT 1 FROM switches WHERE name = 'buy-in'").empty(); }

// The server always gives the saved game it has; the game decides whether to go on from it or from its own.
static Answer Login(Call& call) {
    auto form = call.Form();
    std::string device = form["deviceId"];
    if (device.empty() || device.size() > 256) throw Refusal(400, "no deviceId");
    Door door = DoorOf(form, device);

    // A device still playing a deleted account is told to clear itself. Once it has, it comes without the old token.
    // Only the login at the game's start, the one in JSON, knows what to do then.
    auto session = FindSession(call.Store, call.Token);
    if (session && !session->Player && call.Body.starts_with('{'))
        return {Enciphered(Success(Json::Object({{"isUserDeleted", true}})).Body)};

    auto found = FindAccount(call.Store, door);
    if (!found) found = GuestToKeep(call, door, device);
    bool isNew = !found;
    Account account = found ? *found : NewAccount(call.Store, call.Now.ToUnixMilliseconds());
    AddDoor(call.Store, door, account.Id);
    if (account.Name.empty()) account.Name = form["userName"];

    if (account.Record.empty() && !form["gameData"].empty()) {
        const Json record = RecordFrom(form["gameData"]);
        // Level 0 is a device that has nothing to save yet.
        if (LevelOf(record).value_or(0) > 0) Take(call.Store, account, record, device);
    }
    Save(call.Store, account);
    const Json saved = account.Record.empty() ? Json() : Json::Parse(account.Record);
    KeepPaidOrders(call.Store, account, saved);  // those from before the server kept them by themselves

    const bool isBuyInUser = IsBuyInSwitchedOn(call.Store);
    if (isBuyInUser) account.AppVersion = LastVersionWithFee;
    Json data = Json::Object({
        {"token", OpenSession(call.Store, account.Id, device, call.Token)},
        {"isUserDeleted", false},
        {"uniqueId", account.UniqueId},
        {"signupDate", DateTime::FromUnixMilliseconds(account.SignedUp).ToText("yyyy-MM-dd'T'HH:mm:ss'+00:00'")},
        {"isBuyInUser", isBuyInUser ? 1 : 0},
        {"rewardGrant", GiftsFor(call.Store, account.Id)},
        {"paidOrders", PaidOrdersOf(call.Store, account)},
        {"hasSeenNoAdsOffer", account.SawNoAdsOffer},
        {"hasSeenDynamicVozudOffer", account.SawDynamicOffer},
        {"currentTime", call.Now.ToText("yyyy-MM-dd HH:mm:ss")},
        {"isNewUser", isNew},
    });
    if (!account.AppVersion.empty()) data.Set("baseAppVersion", account.AppVersion);
    if (!account.Name.empty()) data.Set("userName", account.Name);
    if (!account.Record.empty()) {
        data.Set("gameData", saved);
        // At the same level the game lets a newer version win over its own record. To the device that saved last that would only
        // bring back an older state: whatever the server has came from there, and play went on since.
        if (isNew || account.SavedBy != device) data.Set("dataVersion", account.Version);
    }
    return {Enciphered(Success(std::move(data)).Body), 200, "text/plain"};
}

// Back to the guest of this device; the social account's login ends here.
static Answer SignOut(Call& call) {
    Answer answer = Login(call);
    CloseSession(call.Store, call.Token);
    return answer;
}

static const Route routes[] = {
    {"POST", "/auth/v2/login", Login, For::Anyone},
    {"POST", "/users/v2/signoutAndSwitch", SignOut, For::Anyone},
};
static const Calls calls(routes, "CREATE TABLE IF NOT EXISTS switches(name TEXT PRIMARY KEY) WITHOUT ROWID;");

}

void Server::SetBuyIn(bool isOn) {
    InStore([&](Backend::Database& store) {
        store.Ask(isOn ? "INSERT OR IGNORE INTO switches VALUES('buy-in')" : "DELETE FROM switches WHERE name = 'buy-in'");
    });
}
