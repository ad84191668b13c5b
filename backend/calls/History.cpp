#include "backend/Call.h"
#include "backend/Calls.h"
#include "backend/Database.h"
#include "engine/data/JsonDocument.h"

namespace Backend {

static const std::vector<Json>& Needed(const Json& body, const char* name) {
    if (!body[name].IsList()) throw Refusal(400, std::string("no ") + name);
    return body[name].Items();
}

// One record for each jigsaw puzzle the player has worked on, the latest.
static Answer SavePuzzles(Call& call) {
    Json body = call.Document();
    for (const Json& puzzle : Needed(body, "puzzleHistories")) {
        std::string bundle = puzzle["BundleName"].AsText();
        if (bundle.empty()) throw Refusal(400, "a puzzle without BundleName");
        call.Store.Ask("INSERT OR REPLACE INTO puzzles VALUES(?, ?, ?)", {call.Player, bundle, puzzle.Text()});
    }
    return Success();
}

static Answer GetPuzzles(Call& call) {
    Json body = call.Document();
    Json known = Json::List();
    for (const Json& puzzle : Needed(body, "puzzles")) {
        auto rows = call.Store.Ask("SELECT record FROM puzzles WHERE account = ? AND bundle = ?",
                                   {call.Player, puzzle["BundleName"].AsText()});
        if (!rows.empty()) known.Add(Json::Parse(rows.front().Text(0)));
    }
    return Success(std::move(known));
}

// The game sends a list again when it missed the answer, so the same record counts once.
static Answer SaveStamps(Call& call) {
    Json body = call.Document();
    for (const Json& collection : Needed(body, "stampHistories")) {
        if (!collection.IsObject()) throw Refusal(400, "a stamp collection that is no object");
        call.Store.Ask("INSERT OR IGNORE INTO stamps VALUES(?, ?)", {call.Player, collection.Text()});
    }
    return Success();
}

static const Route routes[] = {
    {"POST", "/puzzle-history/save/v2", SavePuzzles},
    {"POST", "/puzzle-history/get", GetPuzzles},
    {"POST", "/stamp-history/save", SaveStamps},
};
static const Calls calls(routes, R"(
    CREATE TABLE IF NOT EXISTS puzzles(
        account INTEGER NOT NULL REFERENCES accounts ON DELETE CASCADE, bundle TEXT NOT NULL, record TEXT NOT NULL, PRIMARY KEY(account, bundle));
    CREATE TABLE IF NOT EXISTS stamps(
        account INTEGER NOT NULL REFERENCES accounts ON DELETE CASCADE, record TEXT NOT NULL, PRIMARY KEY(account, record));
)");

}
