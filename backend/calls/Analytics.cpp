#include "backend/Calls.h"
#include "backend/Database.h"
#include "backend/Installations.h"
#include "backend/Server.h"
#include "engine/data/JsonDocument.h"

// The analytics service: keeps what each installation reports.
namespace Backend {

constexpr int64_t EventsKept = 50'000;  // it runs on the player's own disk

static Answer Initialize(Call& call) { return {Accepted("data", SignIn(call, Service::Analytics)).Text()}; }

static Answer Noted() { return {Accepted("data", Json::Object({{"message", nullptr}})).Text()}; }

static Answer Logout(Call& call) {
    SignOut(call, Service::Analytics, Caller(call, Service::Analytics));
    return Noted();
}

// A batch whose answer got lost comes again, perhaps with more in it: each event counts once, by its id.
static Answer AddEvents(Call& call) {
    const Installation installation = Caller(call, Service::Analytics);
    const Json body = call.Document();
    if (body["batchId"].TextView().empty() || !body["events"].IsList()) throw Refusal(400, "that is no batch");
    for (const Json& event : body["events"].Items()) {
        if (event["id"].TextView().empty()) continue;  // refused, it would hold up the rest of its batch for ever
        call.Store.Ask("INSERT OR IGNORE INTO events(id, iid, event) VALUES(?, ?, ?)",
                       {event["id"].AsText(), installation.Iid, event.Text()});
        if (event["type"].TextView() == "SET_UID_EVENT") SetPlayer(call, Service::Analytics, installation, event["uId"].AsText());
    }
    call.Store.Ask("DELETE FROM events WHERE number <= (SELECT MAX(number) FROM events) - ?", {EventsKept});
    return Noted();
}

// They carry the service's own tokens, not the player's login.
static const Route routes[] = {
    {"POST", "/analytics/user/initialize", Initialize, For::Anyone},
    {"POST", "/analytics/user/logout", Logout, For::Anyone},
    {"POST", "/analytics/event/add-v2", AddEvents, For::Anyone},
};
static const Calls calls(routes, R"(
    CREATE TABLE IF NOT EXISTS events(number INTEGER PRIMARY KEY, id TEXT NOT NULL UNIQUE, iid TEXT NOT NULL, event TEXT NOT NULL);
)");

}

std::vector<Json> Server::Events(const std::string& eventName) {
    std::vector<Json> events;
    InStore([&](Backend::Database& store) {
        for (const auto& row : store.Ask("SELECT event, iid FROM events ORDER BY number")) {
            Json event = Json::Parse(row.Text(0));
            event.Set("iid", row.Text(1));
            if (eventName.empty() || event["eventName"].TextView() == eventName) events.push_back(std::move(event));
        }
    });
    return events;
}
