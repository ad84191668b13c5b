#pragma once
#include <span>
#include <string>

namespace Backend {

struct Call;
struct Answer;
class Database;

enum class For { Anyone, Player };  // Player: only with a valid login token

struct Route {
    const char* Method;
    const char* Path;  // "/variables/*" takes whatever stands in the last place, unless another route names it
    Answer (*Handler)(Call&);
    For Whom = For::Player;
};

// The calls of one file in calls/, with the tables they need:
//     static const Route routes[] = {
//         {"POST", "/stamp-history/save", SaveStamps},
//     };
//     static const Calls calls(routes, "CREATE TABLE IF NOT EXISTS stamps(...);");
// Who changes a table that exists minds `Layout` in Calls.cpp.
class Calls {
public:
    explicit Calls(std::span<const Route> routes, const char* tables = "");

    static const Route* Find(const std::string& method, const std::string& path);
    static void CreateTables(Database& database);
};

}
