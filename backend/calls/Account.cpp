#include "backend/Accounts.h"
#include "backend/Call.h"
#include "backend/Calls.h"
#include "backend/Database.h"
#include "engine/data/JsonDocument.h"

namespace Backend {

static std::string OwnDevice(const Call& call, const Json& body) {
    if (body["deviceId"].AsText() != call.Device) throw Refusal(401, "this login belongs to another device");
    return call.Device;
}

// How the player looks to others, for a device whose saved game doesn't tell.
static Answer Profile(Call& call) {
    std::string record = GetAccount(call.Store, call.Player).Record;
    Json profile;
    if (!record.empty()) profile = Json::Parse(record)["CurrentUserProfileInfo"];
    if (!profile.IsObject()) profile = Json::Object();
    return Success(Json::Object({{"UserProfileInfo", std::move(profile)}}));
}

static Answer SavePushToken(Call& call) {
    Json body = call.Document();
    std::string token = body["token"].AsText();
    if (token.empty()) throw Refusal(400, "no token");
    call.Store.Ask("INSERT OR REPLACE INTO push_tokens VALUES(?, ?, ?)", {OwnDevice(call, body), call.Player, token});
    return Success();
}

static Answer ForgetPushToken(Call& call) {
    call.Store.Ask("DELETE FROM push_tokens WHERE device = ?", {OwnDevice(call, call.Document())});
    return Success();
}

// Players of old versions are known by their social account alone; from now on by their device as well.
static Answer AddDevice(Call& call) {
    Door door{"guest", OwnDevice(call, call.Document())};
    AddDoor(call.Store, door, call.Player);
    return Success(Json::Object({{"isDeviceIdAdded", FindAccount(call.Store, door)->Id == call.Player}}));
}

static Answer Delete(Call& call) {
    if (call.Document()["email"].AsText().find('@') == std::string::npos) throw Refusal(400, "no email");
    DeleteAccount(call.Store, call.Player);
    return Success();
}

static const Route routes[] = {
    {"GET", "/users/v2/userProfile", Profile},
    {"POST", "/users/v2/saveFCMToken", SavePushToken},
    {"POST", "/users/v2/resetFCMToken", ForgetPushToken},
    {"POST", "/migrate/addDeviceId", AddDevice},
    {"POST", "/users/v2/delete-request-v2", Delete},
};
static const Calls calls(routes, R"(
    CREATE TABLE IF NOT EXISTS push_tokens(
        device TEXT PRIMARY KEY, account INTEGER NOT NULL REFERENCES accounts ON DELETE CASCADE, token TEXT NOT NULL) WITHOUT ROWID;
)");

}
