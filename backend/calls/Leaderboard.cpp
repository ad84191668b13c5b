#include <charconv>

#include "backend/Accounts.h"
#include "backend/Call.h"
#include "backend/Calls.h"
#include "backend/Database.h"
#include "backend/Population.h"
#include "backend/Profiles.h"
#include "engine/data/Json.h"

namespace Backend {

constexpr size_t Places = 1000;

// The best of the simulated players and of all who have saved a game. The game searches the list, so its order must be exact.
static Answer GlobalLeaderboard(Call& call) {
    GlobalLeaderboardUsers users;
    for (const SimulatedPlayer& player : Population::All(call.Now))
        users.Add(MakeShared<GlobalLeaderboardUser>(ProfileOf(player, call.Now)));
    for (const Database::Row& row : call.Store.Ask("SELECT id FROM accounts WHERE record != '' ORDER BY id"))
        users.Add(MakeShared<GlobalLeaderboardUser>(ProfileOf(GetAccount(call.Store, row.Number(0)))));
    std::ranges::stable_sort(users, std::greater(), [](const auto& user) { return user->Standing(); });
    users.resize(std::min(users.size(), Places));
    return {ToJson(GlobalLeaderboardAPIResponse{.status = "success", .data = GlobalLeaderboardResponseList{std::move(users)}})};
}

// In place of the social networks' picture servers: /pictures/17.png
static Answer Portrait(Call& call) {
    const std::string name = call.Path.substr(call.Path.rfind('/') + 1);
    int64_t number = 0;
    const auto read = std::from_chars(name.data(), name.data() + name.size(), number);
    if (read.ec != std::errc() || std::string_view(read.ptr) != ".png") throw Refusal(404, "no such picture");
    return {Population::Portrait(number), 200, "image/png"};
}

static const Route routes[] = {
    {"GET", "/user/globalLeaderboard", GlobalLeaderboard},
    {"GET", "/pictures/*", Portrait, For::Anyone},
};
static const Calls calls(routes);

}
