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

void Calls::CreateTables(Database& database) {
    Database::Step step(database);
    for (const char* tables : Tables()) database.Execute(tables);
    step.Keep();
    database.Execute("PRAGMA synchronous = NORMAL");
}

}
