#include "backend/Groups.h"

#include <fmt/format.h>

#include <algorithm>
#include <random>

#include "backend/Accounts.h"
#include "backend/Call.h"
#include "backend/Calls.h"
#include "backend/Database.h"
#include "backend/Population.h"
#include "engine/data/JsonDocument.h"

namespace Backend {

static const Calls tables({}, R"(
    CREATE TABLE IF NOT EXISTS contest_groups(
        id INTEGER PRIMARY KEY, contest TEXT NOT NULL, bracket TEXT NOT NULL, starts INTEGER NOT NULL, ends INTEGER NOT NULL,
        opened INTEGER NOT NULL, closed INTEGER NOT NULL);
    CREATE INDEX IF NOT EXISTS groups_of_round ON contest_groups(contest, starts);
    CREATE TABLE IF NOT EXISTS group_members(
        of_group INTEGER NOT NULL REFERENCES contest_groups, account INTEGER REFERENCES accounts ON DELETE CASCADE,
        seat INTEGER NOT NULL, since INTEGER NOT NULL, score INTEGER NOT NULL, per_hundred_wins INTEGER NOT NULL,
        levels_ahead INTEGER NOT NULL, role TEXT NOT NULL, seen INTEGER NOT NULL);
    CREATE INDEX IF NOT EXISTS members_of_group ON group_members(of_group);
    CREATE INDEX IF NOT EXISTS groups_of_account ON group_members(account);
)");

namespace {

DateTime TimeIn(const Database::Row& row, size_t column) { return DateTime::FromUnixSeconds(row.Number(column)); }

Group Load(Database& store, int64_t id) {
    const Database::Row row =
        store.Ask("SELECT contest, bracket, starts, ends, opened, closed FROM contest_groups WHERE id = ?", {id}).at(0);
    Group group{{row.Text(0), row.Text(1), TimeIn(row, 2), TimeIn(row, 3)}, id, TimeIn(row, 4), row.Number(5) != 0};
    for (const Database::Row& member : store.Ask("SELECT account, seat, since, score, per_hundred_wins, levels_ahead, role, seen "
                                                 "FROM group_members WHERE of_group = ? ORDER BY rowid",
                                                 {id}))
        group.Members.push_back({member.Number(0), int(member.Number(1)), TimeIn(member, 2), int(member.Number(3)),
                                 double(member.Number(4)) / 100, int(member.Number(5)), member.Text(6), int(member.Number(7))});
    return group;
}

std::optional<Group> FirstOf(Database& store, const std::vector<Database::Row>& ids) {
    if (ids.empty()) return {};
    return Load(store, ids.front().Number(0));
}

std::string SlugOf(const std::string& contest, int64_t id) { return fmt::format("{}-{}", contest, id); }

DateTime LastWinOf(const SimulatedPlayer& player, DateTime now) {
    constexpr int StepInMinutes = 15, LongestLook = 3 * 24 * 60;
    int minutes = StepInMinutes;
    while (minutes < LongestLook && player.WinsBetween(now.AddMinutes(-minutes), now) == 0) minutes += StepInMinutes;
    return now.AddMinutes(-minutes);
}

}

// ---- Finding one ----

std::optional<Group> Group::Joined(Call& call, const Round& round) {
    return FirstOf(call.Store, call.Store.Ask("SELECT id FROM contest_groups JOIN group_members ON of_group = id "
                                              "WHERE contest = ? AND starts = ? AND account = ?",
                                              {round.Contest, round.Start.ToUnixSeconds(), call.Player}));
}

std::optional<Group> Group::WithRoom(Call& call, const Round& round) {
    return FirstOf(call.Store,
                   call.Store.Ask("SELECT id FROM contest_groups JOIN group_members ON of_group = id "
                                  "WHERE contest = ? AND starts = ? AND ends = ? AND bracket = ? AND NOT closed "
                                  "GROUP BY id HAVING 2 * COUNT(account) < COUNT(*) ORDER BY id DESC",
                                  {round.Contest, round.Start.ToUnixSeconds(), round.End.ToUnixSeconds(), round.Bracket}));
}

Group Group::Open(Call& call, const Round& round) {
    call.Store.Ask(
        "INSERT INTO contest_groups VALUES(NULL, ?, ?, ?, ?, ?, 0)",
        {round.Contest, round.Bracket, round.Start.ToUnixSeconds(), round.End.ToUnixSeconds(), call.Now.ToUnixSeconds()});
    return Load(call.Store, call.Store.LastId());
}

Group Group::Named(Call& call, const std::string& contest, const std::string& slug) {
    const int64_t id = std::strtoll(slug.c_str() + std::min(slug.size(), contest.size() + 1), nullptr, 10);
    std::optional<Group> group =
        FirstOf(call.Store, call.Store.Ask("SELECT id FROM contest_groups WHERE id = ? AND contest = ?", {id, contest}));
    if (!group || group->Slug() != slug) throw Refusal(404, "no such group");
    group->Own(call);
    return *group;
}

std::string Group::Slug() const { return SlugOf(Contest, Id); }

// ---- Filling it ----

Member& Group::Own(const Call& call) {
    const auto own = std::ranges::find(Members, call.Player, &Member::Account);
    if (own == Members.end()) throw Refusal(403, "that is another player's group");
    return *own;
}

Member& Group::TakeIn(Call& call, int score, const std::string& inPlaceOfRole) {
    const auto strength = [&](const Member& member) {
        return member.Account == 0 && member.Role == inPlaceOfRole ? ScoreOf(member, call.Now) : INT32_MAX;
    };
    const auto weakest = std::ranges::min_element(Members, {}, strength);
    if (weakest != Members.end() && strength(*weakest) < INT32_MAX) Members.erase(weakest);
    return Members.emplace_back(Member{.Account = call.Player, .Since = call.Now, .Score = score});
}

std::vector<SimulatedPlayer> Group::Candidates(const Call& call, const std::function<int(const SimulatedPlayer&)>& misfit) const {
    std::vector<std::pair<int, SimulatedPlayer>> rated;
    for (int seat = 0; seat < Population::Seats; ++seat) {
        if (std::ranges::any_of(Members, [&](const Member& member) { return member.Account == 0 && member.Seat == seat; }))
            continue;
        const SimulatedPlayer player = Population::At(seat, call.Now);
        rated.emplace_back(misfit(player), player);
    }
    std::ranges::shuffle(rated, std::mt19937_64(Start.ToUnixSeconds() + 1000 * Id + Members.size()));
    std::ranges::stable_sort(rated, {}, [](const auto& one) { return one.first; });
    std::vector<SimulatedPlayer> players;
    for (auto& [rating, player] : rated) players.push_back(std::move(player));
    return players;
}

Member& Group::AddRival(const Call& call, const SimulatedPlayer& player, int score) {
    const double draw = double(std::mt19937_64(player.Number + Id)() % 1000) / 1000;
    const double zeal = 0.3 + 1.7 * draw * draw, perDay = zeal * (4 + 0.2 * player.WinsPerDay);
    return Members.emplace_back(Member{.Seat = int(player.Number % Population::Seats),
                                       .Since = DateTime::FromUnixSeconds(call.Now.ToUnixSeconds()),
                                       .Score = score,
                                       .ScorePerWin = std::round(100 * perDay / player.WinsPerDay) / 100});
}

// ---- Scores ----

int Group::ScoreOf(const Member& member, DateTime now) const {
    if (member.Account != 0) return member.Score;
    const int wins = Population::At(member.Seat, member.Since).WinsBetween(member.Since, IsClosed ? End : std::min(now, End));
    return member.Score + int(std::max(0, wins) * member.ScorePerWin);
}

void Group::NoteScores(Call& call, const ScoreInRecord& scoreOf) {
    for (Member& member : Members) {
        if (IsClosed || member.Account == 0) continue;
        if (const std::string record = GetAccount(call.Store, member.Account).Record; !record.empty())
            member.Score = std::max(member.Score, scoreOf(Json::Parse(record)));
    }
}

std::vector<Standing> Group::Standings(Call& call) const {
    std::vector<Standing> standings;
    for (const Member& member : Members) {
        Standing& standing = standings.emplace_back(Standing{.Who = member, .Score = ScoreOf(member, call.Now)});
        if (member.Account != 0) {
            const Account account = GetAccount(call.Store, member.Account);
            const Json record = account.Record.empty() ? Json() : Json::Parse(account.Record);
            const int64_t lastWin = record["ConstantData"]["LastLevelCompletedAt"].AsLong();
            standing.Profile = ProfileOf(account);
            standing.LastActive = DateTime::FromUnixMilliseconds(
                std::min(std::max(lastWin, member.Since.ToUnixMilliseconds()), call.Now.ToUnixMilliseconds()));
        } else {
            const SimulatedPlayer player = Population::At(member.Seat, member.Since);
            standing.Profile = ProfileOf(player, call.Now);
            standing.Profile.currentLevel += member.LevelsAhead;
            standing.LastActive = LastWinOf(player, call.Now);
        }
    }
    std::ranges::sort(standings, {}, [&](const Standing& one) {
        return std::tuple(-int64_t(one.Score), one.Who.Account != call.Player, std::string_view(one.Profile.uniqueId));
    });
    return standings;
}

void Group::Save(Call& call) const {
    call.Store.Ask("UPDATE contest_groups SET closed = ? WHERE id = ?", {int64_t(IsClosed), Id});
    call.Store.Ask("DELETE FROM group_members WHERE of_group = ?", {Id});
    for (const Member& member : Members)
        call.Store.Ask("INSERT INTO group_members VALUES(?, ?, ?, ?, ?, ?, ?, ?, ?)",
                       {Id, member.Account != 0 ? Database::Value(member.Account) : nullptr, int64_t(member.Seat),
                        member.Since.ToUnixSeconds(), int64_t(member.Score), int64_t(std::lround(member.ScorePerWin * 100)),
                        int64_t(member.LevelsAhead), member.Role, int64_t(member.SeenPosition)});
}

}
