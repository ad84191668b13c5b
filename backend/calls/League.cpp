#include <fmt/format.h>

#include "backend/Call.h"
#include "backend/Calls.h"
#include "backend/Content.h"
#include "backend/Groups.h"
#include "backend/Population.h"
#include "engine/data/Json.h"
#include "game/events/IEvent.h"
#include "game/events/vezavorerez/LeagueWeek.h"
#include "game/events/vezavorerez/VezavOrerezLeaderboardData.h"

// The weekly league. Its week is that of the definition which the game is given.
namespace Backend {

namespace {

constexpr auto League = "league";
constexpr int GroupSize = 40, MostShields = 1'000'000, LevelsOfARegular = 200;
// Each week has levels of its own, from those that the week table is far from releasing.
constexpr int FirstLevel = 1501, LevelSetSize = 500, LevelSets = 21;
// A game whose clock is a little ahead has claimed the old week's prize by then, and must not be let into that week again.
constexpr int SecondsClosedBeforeEnd = 60;
// The others joined a little earlier, and have won their first shields.
constexpr int HoursOfHeadStart = 12;
constexpr double Zeal = 1.2;  // who has come this far plays more than the others

Round WeekAround(DateTime now) {
    static const Json definition = ReadContent("ABTestDefaults/vezav_orerez_control.json");
    const int daysAgo = (int(now.Weekday()) - int(FromJson<StartDay>(definition["StartDay"])) + 7) % 7;
    const DateTime clock = DateTime::Parse("2000-01-01 " + definition["StartTime"].AsText(), "yyyy-MM-dd HH:mm").value();
    DateTime start = now.Date().AddDays(-daysAgo) + clock.TimeOfDay();
    if (start > now) start = start.AddDays(-7);
    return {League, "", start, start.AddHours(definition["Duration"].AsInt())};
}

Group OpenGroup(Call& call, const Round& week) {
    Group group = Group::Open(call, week);
    group.TakeIn(call, 0);
    const DateTime earlier = std::max(week.Start, call.Now.AddHours(-HoursOfHeadStart));
    const auto isNewcomer = [&](const SimulatedPlayer& player) {
        return int(player.ProgressAt(call.Now).Levels < LevelsOfARegular);
    };
    for (const SimulatedPlayer& player : group.Candidates(call, isNewcomer))
        if (group.Members.size() < GroupSize)
            group.AddRival(call, player, player.WinsBetween(earlier, call.Now)).ScorePerWin *= Zeal;
    return group;
}

VezavOrerezLeaderboardPlayer PlayerOf(const Standing& standing) {
    const Look look = standing.Profile.GetLook();
    return {.UId = standing.Profile.uniqueId,
            .UserName = look.UserName,
            .ImageUrl = standing.Profile.imageUrl,
            .FrameId = look.FrameID,
            .AvatarId = look.AvatarID,
            .NameStyleId = look.NameStyleID,
            .BadgeId = look.BadgeID,
            .LastActive = DateText(standing.LastActive),
            .Shields = standing.Score};
}

// The first to ask after the end closes the group, with what all have saved by then.
Answer BoardOf(Call& call, Group& group) {
    group.NoteScores(call, [&](const Json& record) {
        const Json& progress = record["ConstantData"]["UserEventProgressList"]["VezavOrerez"];
        return progress["LeaderboardId"].AsText() == group.Slug() ? std::min(progress["ShieldCount"].AsInt(), MostShields) : 0;
    });
    if (call.Now >= group.End) group.IsClosed = true;
    group.Save(call);

    constexpr int64_t SecondsPerWeek = 7 * 24 * 60 * 60;
    VezavOrerezLeaderboardData board{
        .LeaderId = group.Slug(),
        .IsCompleted = group.IsClosed,
        .StartLevel = FirstLevel + LevelSetSize * int(group.Start.ToUnixSeconds() / SecondsPerWeek % LevelSets),
        .LevelSetSize = LevelSetSize,
        .WeekId = fmt::format("{}_{}", LeagueWeekOf(group.Start), group.Start.ToText("yyyy-MM-dd"))};
    for (const Standing& standing : group.Standings(call)) board.Players.Add(PlayerOf(standing));
    return {ToJson(VezavOrerezLeaderboardResponse{"success", board})};
}

Answer Join(Call& call) {
    const Round week = WeekAround(call.Now);
    if (call.Now >= week.End.AddSeconds(-SecondsClosedBeforeEnd)) throw Refusal(409, "the league's week is over");
    std::optional<Group> group = Group::Joined(call, week);
    if (!group && (group = Group::WithRoom(call, week))) group->TakeIn(call, 0);
    if (!group) group = OpenGroup(call, week);
    return BoardOf(call, *group);
}

Answer GetDetails(Call& call) {
    Group group = Group::Named(call, League, FromJson<VezavOrerezLeaderboardRequest>(call.Document()).leaderboardId);
    return BoardOf(call, group);
}

const Route routes[] = {
    {"POST", "/kings-league/join", Join},
    {"POST", "/kings-league/get-leaderboard-details", GetDetails},
};
const Calls calls(routes);

}

}
