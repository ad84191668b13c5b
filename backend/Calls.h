#pragma once
#include <map>
#include <string>
#include <utility>
#include <vector>

namespace Backend {

struct Call;
struct Answer;
class Database;

enum class For { Anyone, Player };  // Player: only with a valid login token

struct Route {
    const char* Method;
    const char* Path;
    Answer (*Handler)(Call&);
    For Whom = For::Player;
};

// The calls of one file in calls/, with the tables they need:
//     static const Calls calls("CREATE TABLE IF NOT EXISTS ...", {{"POST", "/stamp-history/save", SaveStamps}});
class Calls {
public:
    Calls(const char* tables, std::vector<Route> routes);

    static const Route* Find(const std::string& method, const std::string& path);
    static void CreateTables(Database& database);
};

}
