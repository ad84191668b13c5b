#include <charconv>

#include "backend/Accounts.h"
#include "backend/Call.h"
#include "backend/Calls.h"
#include "backend/Database.h"
#include "backend/Population.h"
#include "backend/SavedGame.h"
#include "engine/data/Json.h"
#include "game/social/leaderboard/GlobalLeaderboardUser.h"

namespace Backend {

constexpr size_t Places = 1000;

static std::string DateText(DateTime time) { return time.ToText("yyyy-MM-dd'T'HH:mm:ss'+00:00'"); }

static GlobalLeaderboardUser RowOf(const SimulatedPlayer& player, DateTime now) {
    const SimulatedPlayer::Progress progress = player.ProgressAt(now);
    const Look& look = player.Look;
    return {.uniqueId = player.UniqueId,
            .imageUrl = player.PictureUrl,
            .UserName = look.UserName,
            .currentLevel = progress.Levels,
            .currentAreaIndex = progress.Area,
            .signupDate = DateText(player.SignedUp),
            .dailybonusStreak = progress.BestStreak,
            .profileData = ProfileData{.WeeklyWins = progress.WeeklyWins,
                                       .ShieldCount = progress.Shields,
                                       .LeaderboardWins = progress.PodiumFinishes,
                                       .FrameID = look.FrameID,
                                       .AvatarID = look.AvatarID,
                                       .NameStyleID = look.NameStyleID,
                                       .BadgeID = look.BadgeID,
                                       .FirstTryWins = progress.FirstTryWins}};
}

static GlobalLeaderboardUser RowOf(const Account& account) {
    const Json record = Json::Parse(account.Record);
    const Json &profile = record["CurrentUserProfileInfo"], &user = record["UserProfileData"];
    const std::string chosenName = user["UserName"].AsText();
    return {.uniqueId = account.UniqueId,
            .imageUrl = user["ImageURL"].AsText(),
            .UserName = chosenName.empty() ? account.Name : chosenName,
            .currentLevel = int(std::clamp<int64_t>(LevelOf(record).value_or(1), 1, INT32_MAX)) - 1,
            .currentAreaIndex = record["Area"]["CurrentAreaUnlockedIndex"].AsInt(),
            .signupDate = DateText(DateTime::FromUnixMilliseconds(account.SignedUp)),
            .dailybonusStreak = record["DailyBonusData"]["BestStreak"].AsInt(),
            .profileData =
                ProfileData{.WeeklyWins = profile["WeeklyWins"]["CurrentWins"].AsInt(),
                            .ShieldCount = record["ConstantData"]["UserEventProgressList"]["VezavOrerez"]["ShieldCount"].AsInt(),
                            .LeaderboardWins = profile["LeaderboardWins"].AsInt(),
                            .FrameID = profile["FrameID"].AsText(),
                            .AvatarID = profile["AvatarID"].AsText(),
                            .NameStyleID = profile["NameStyleID"].AsText(),
                            .BadgeID = profile["BadgeID"].AsText(),
                            .FirstTryWins = profile["FirstTryWins"].AsInt()}};
}

// The best of the simulated players and of all who have saved a game. The game searches the list, so its order must be exact.
static Answer GlobalLeaderboard(Call& call) {
    GlobalLeaderboardUsers users;
    for (const SimulatedPlayer& player : Population::All(call.Now))
        users.Add(MakeShared<GlobalLeaderboardUser>(RowOf(player, call.Now)));
    for (const Database::Row& row : call.Store.Ask("SELECT id FROM accounts WHERE record != '' ORDER BY id"))
        users.Add(MakeShared<GlobalLeaderboardUser>(RowOf(GetAccount(call.Store, row.Number(0)))));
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
