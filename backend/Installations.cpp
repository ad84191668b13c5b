#include "backend/Installations.h"

#include "backend/Calls.h"
#include "backend/Content.h"
#include "backend/Database.h"
#include "backend/Secrets.h"
#include "engine/data/JsonDocument.h"

namespace Backend {

static const Calls tables({}, R"(
    CREATE TABLE IF NOT EXISTS installations(
        service INTEGER NOT NULL, iid TEXT NOT NULL, token TEXT UNIQUE, uid TEXT, PRIMARY KEY(service, iid)) WITHOUT ROWID;
)");

Json SignIn(Call& call, Service service) {
    const Json body = call.Document();
    const bool hasKeys =
        body["clientAppId"].AsText() == Setting("ab_test_app_id") && body["clientId"].AsText() == Setting("ab_test_client_id");
    if (!hasKeys) throw Refusal(403, "these keys belong to no app");
    std::string iid = body["iid"].AsText();
    if (iid.empty() || !body["hasServerSetIId"].AsBool()) iid = RandomText(32, "0123456789abcdef");

    const std::string token = NewToken();
    call.Store.Ask(
        "INSERT INTO installations VALUES(?, ?, ?, NULL) ON CONFLICT(service, iid) DO UPDATE SET token = excluded.token",
        {int64_t(service), iid, Fingerprint(token)});
    return Json::Object({{"token", token}, {"iId", iid}, {"message", nullptr}});
}

Installation Caller(Call& call, Service service) {
    constexpr std::string_view Bearer = "Bearer ";
    if (call.Token.starts_with(Bearer)) {
        const auto rows = call.Store.Ask("SELECT iid, uid FROM installations WHERE token = ? AND service = ?",
                                         {Fingerprint(call.Token.substr(Bearer.size())), int64_t(service)});
        if (!rows.empty()) return {rows.front().Text(0), rows.front().Text(1)};
    }
    throw Refusal(401, "sign in first");
}

void SetPlayer(Call& call, Service service, const Installation& installation, const std::string& uId) {
    call.Store.Ask("UPDATE installations SET uid = ? WHERE service = ? AND iid = ?", {uId, int64_t(service), installation.Iid});
}

void SignOut(Call& call, Service service, const Installation& installation) {
    call.Store.Ask("UPDATE installations SET token = NULL, uid = NULL WHERE service = ? AND iid = ?",
                   {int64_t(service), installation.Iid});
}

Json Accepted(std::string_view name, Json details) {
    Json answer = Json::Object({{"success", true}});
    answer.Set(name, std::move(details));
    return answer;
}

}
