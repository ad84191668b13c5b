#include "backend/Accounts.h"
#include "backend/Call.h"
#include "backend/Calls.h"
#include "backend/MergePatch.h"
#include "backend/SavedGame.h"
#include "engine/data/JsonDocument.h"

namespace Backend {

static Answer Conflict(Json members) { return {members.Text(), 409}; }

// The account goes on from another device's record. The game isn't told that one's level, or it would send nothing more until it
// is there itself, not even what is paid for on the way.
static Answer Ignored(Call& call, const Account& account, const Json& sent) {
    KeepPaidOrders(call.Store, account, sent);
    return Conflict(Json::Object({{"reason", "IGNORED"}, {"serverVersion", account.Version}}));
}

static int64_t NeededLevel(const Json& record) {
    auto level = LevelOf(record);
    if (!level) throw Refusal(400, "that is no player's record");
    return *level;
}

// A save names the version it builds on. When that isn't the latest, the one who got further wins, and only as a whole record.
static Answer SyncSave(Call& call) {
    Json body = call.Document();
    if (body["userId"].AsText() != call.Device) throw Refusal(401, "this login belongs to another device");
    int64_t base;
    if (!body["baseVersion"].Get(base)) throw Refusal(400, "no baseVersion");
    const Json& patch = body["patch"];
    const Json& whole = body["gameData"];
    if (patch.IsObject() == whole.IsObject()) throw Refusal(400, "one of patch and gameData is needed");

    Account account = GetAccount(call.Store, call.Player);
    bool isLatest = base == account.Version;
    Json record;
    if (whole.IsObject()) {
        if (int64_t level = NeededLevel(whole); !isLatest && IsAhead(account, level, call.Device))
            return Ignored(call, account, whole);
        record = whole;
    } else {
        if (!isLatest || account.Record.empty()) {
            if (IsAhead(account, NeededLevel(patch), call.Device)) return Ignored(call, account, patch);
            return Conflict(Json::Object({{"reason", "LEVEL_PRIORITY"}}));
        }
        record = Json::Parse(account.Record);
        ApplyMergePatch(record, patch);
        NeededLevel(record);
    }
    Take(call.Store, account, record, call.Device);
    Save(call.Store, account);
    return {Json::Object({{"version", account.Version}}).Text()};
}

// The older way to save: the whole record in a form, without a version. The game does it before it forgets the player, so it is
// told of success whenever nothing more has to be kept: also while another device is ahead, and of an account that was deleted.
static Answer SaveWhole(Call& call) {
    auto form = call.Form();
    if (call.Device.empty() || form["deviceId"] != call.Device) throw Refusal(401, "this login belongs to another device");
    if (!call.Player) return {Json::Object({{"text", "Success"}}).Text()};
    Account account = GetAccount(call.Store, call.Player);
    if (!form["userName"].empty()) account.Name = form["userName"];
    if (form["isGameDataChanged"] == "True") {
        const Json record = RecordFrom(form["gameData"]);
        if (IsAhead(account, NeededLevel(record), call.Device))
            KeepPaidOrders(call.Store, account, record);
        else
            Take(call.Store, account, record, call.Device);
    }
    Save(call.Store, account);
    return {Json::Object({{"text", "Success"},
                          {"uniqueId", Json::List({account.UniqueId})},
                          {"data", Json::Object({{"currentTime", call.Now.ToText("yyyy-MM-dd HH:mm:ss")}})}})
                .Text()};
}

static const Route routes[] = {
    {"POST", "/users/v2/syncSave", SyncSave},
    {"POST", "/users/v2/saveAdduser", SaveWhole, For::Anyone},
};
static const Calls calls(routes);

}
