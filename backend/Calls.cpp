#include "backend/Calls.h"

#include <map>
#include <stdexcept>
#include <vector>

#include "backend/Database.h"

namespace Backend {

// The files register themselves before main, in any order.
static auto& Routes() {
    static std::map<std::pair<std::string, std::string>, Route> routes;
    return routes;
}

static auto& Tables() {
    static std::vector<const char*> tables;
    return tables;
}

Calls::Calls(std::span<const Route> routes, const char* tables) {
    Tables().push_back(tables);
    for (const Route& route : routes) {
        if (!Routes().emplace(std::pair(route.Method, route.Path), route).second)
            throw std::logic_error(std::string("two handlers for ") + route.Path);
    }
}

const Route* Calls::Find(const std::string& method, const std::string& path) {
    auto found = Routes().find({method, path});
    if (found == Routes().end()) found = Routes().find({method, path.substr(0, path.rfind('/') + 1) + '*'});
    return found == Routes().end() ? nullptr : &found->second;
}

// Raise it whenever a table that exists changes. "IF NOT EXISTS" would leave it as an earlier version made it, no login could be
// answered, and after an update nobody gets into the game without one. But an account that isn't signed in has its progress only
// in the file that is put aside: where ALTER TABLE can bring that up to date, do it here instead.
constexpr int64_t Layout = 0;

void Calls::CreateTables(Database& database) {
    const bool isNew = database.Ask("SELECT name FROM sqlite_master LIMIT 1").empty();
    if (!isNew && database.Ask("PRAGMA user_version").front().Number(0) != Layout) {
        database.Execute("PRAGMA journal_mode = DELETE");  // folds the log in; refused while another program uses the file
        throw DamagedDatabase("its tables are those of another version");
    }
    Database::Step step(database);
    for (const char* tables : Tables()) database.Execute(tables);
    if (isNew) database.Execute(("PRAGMA user_version = " + std::to_string(Layout)).c_str());
    step.Keep();
    database.Execute("PRAGMA synchronous = NORMAL");
}

}
