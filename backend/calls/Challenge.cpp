/*
 * Puts players into groups that compete for trophies while a challenge runs, and answers with the
 * standings. In both protocols a start request is turned into a round, then leads to the group the
 * player is already in, else to one with room, else to a new one filled with simulated players.
 * Later requests find the group by its slug. Handlers change the Group in memory only; RosterOf
 * and UsersOf, which build the member lists, also save it, so other changes have to come before
 * them.
 */
#include <fmt/format.h>

#include "backend/Call.h"
#include "backend/Calls.h"
#include "backend/Groups.h"
#include "backend/Population.h"
#include "engine/data/Json.h"
#include "game/events/royalchallenge/Protocol.h"

// The vozud challenge, in both its protocols.
namespace Backend {

namespace {

// The first two are contest names, under which each protocol opens its groups and looks them up.
constexpr auto SecondVersion = "challenge", ThirdVersion = "challenge3", TimePattern = "yyyy-MM-dd HH:mm:ss";
// Ceilings on what a request may ask for; MostTrophies also bounds the upper level in StartGroup.
constexpr int MostMembers = 50, MostTrophies = 1'000'000;
constexpr int FirstLevel = 24;      // below it nobody takes part
constexpr int SecondsOfGrace = 60;  // for a game whose clock is a little ahead

// An empty result from FromJson means that all went well; anything else ends the request with 400.
template <class Request>
Request Read(const Call& call) {
    Request request;
    if (!FromJson(call.Document(), request).empty()) throw Refusal(400, "the request can't be read");
    return request;
}

// Times are read as UTC, and the end is exclusive. A challenge that starts at 12:00:00 is accepted
// from 11:59:00 on.
Round RoundOf(const Call& call, const char* contest, std::string bracket, const std::string& start, const std::string& end) {
    const auto from = DateTime::Parse(start, TimePattern, DateTime::Kind::Utc);
    const auto to = DateTime::Parse(end, TimePattern, DateTime::Kind::Utc);
    if (!from || !to) throw Refusal(400, "the challenge's times can't be read");
    if (call.Now < from->AddSeconds(-SecondsOfGrace) || call.Now >= *to) throw Refusal(409, "that challenge doesn't run");
    return {contest, std::move(bracket), *from, *to};
}

int Trophies(int asked) { return std::clamp(asked, 0, MostTrophies); }

// A game that has just joined hasn't saved its group's name yet.
void NoteTrophies(Call& call, Group& group) {
    // The callback turns a saved record into a score. A record of another challenge counts as 0,
    // and one without a slug counts only until the group's end.
    group.NoteScores(call, [&](const Json& record) {
        const std::string slug = record["VozudChallengeData"]["Slug"].AsText();
        const bool isOfThisGroup = slug == group.Slug() || (slug.empty() && call.Now < group.End);
        return isOfThisGroup ? Trophies(record["ConstantData"]["TotalTrophies"].AsInt()) : 0;
    });
}

// Scores are brought up to date first, so that positions and Expand's rank check work with them.
// Nothing is stored yet.
Group GroupNamed(Call& call, const char* contest, const std::string& slug) {
    Group group = Group::Named(call, contest, slug);
    NoteTrophies(call, group);
    return group;
}

// The grace works towards the end here: a challenge that ends at 12:00:00 can be closed from
// 11:59:00 on.
void Close(const Call& call, Group& group) {
    if (call.Now < group.End.AddSeconds(-SecondsOfGrace)) throw Refusal(409, "the challenge still runs");
    group.IsClosed = true;
}

// Whoever has no account is a bot here; for version 3, UsersOf overwrites that by role.
VozudChallengeUser EntryOf(const Standing& standing, bool hasStatistics) {
    const GlobalLeaderboardUser& profile = standing.Profile;
    const Look look = profile.GetLook();
    VozudChallengeUser entry{.imageUrl = profile.imageUrl,
                             .userName = look.UserName,
                             .currentLevelIndex = profile.currentLevel + 1,
                             .baseTrophies = standing.Score,
                             .currentAreaIndex = profile.currentAreaIndex,
                             .uniqueId = profile.uniqueId,
                             .isBot = standing.Who.Account == 0,
                             .lastActive = DateText(standing.LastActive),
                             .frameId = look.FrameID,
                             .avatarId = look.AvatarID,
                             .nameStyleId = look.NameStyleID,
                             .badgeId = look.BadgeID};
    if (!hasStatistics) return entry;
    entry.signupDate = profile.signupDate;
    entry.dailybonusStreak = profile.dailybonusStreak;
    entry.firstTryWins = profile.GetFirstTryWins();
    entry.weeklyWins = profile.GetWeeklyWins();
    entry.leaderboardWins = profile.GetLeaderboardWins();
    return entry;
}

// ---- Version 2 ----

int PositionIn(const std::vector<Standing>& standings, const Call& call) {
    // Counts from 1, so the second entry gives 2. The player has to be among the standings,
    // because RosterOf indexes them with the result.
    return 1 + int(std::ranges::find(standings, call.Player, [](const Standing& one) { return one.Who.Account; }) -
                   standings.begin());
}

// `isSeen`: from now on a climb counts from this position.
Answer RosterOf(Call& call, Group& group, bool hasStatistics, bool isSeen, const char* status = "success") {
    const std::vector<Standing> standings = group.Standings(call);
    const int position = PositionIn(standings, call);
    // A reference into the group, so the roster has to read the old value before it is
    // overwritten, or no climb would show. 0 means that no position is noted yet. A noted 12 in a
    // group of 10 is reported as 10.
    int& seen = group.Own(call).SeenPosition;
    VozudChallengeData roster{.slug = group.Slug(),
                              .uniqueId = standings[position - 1].Profile.uniqueId,
                              .isCompleted = group.IsClosed,
                              .previousPosition = seen == 0 ? position : std::min(seen, int(standings.size())),
                              .currentPosition = position,
                              .createdAt = group.Opened.ToUnixMilliseconds(),
                              .updatedAt = call.Now.ToUnixMilliseconds()};
    for (const Standing& standing : standings) roster.users.Add(EntryOf(standing, hasStatistics));
    if (isSeen || seen == 0) seen = position;
    group.Save(call);
    return {ToJson(VozudChallengeResponse{status, roster})};
}

// One for each of the scores, as near to the group's levels as there are any.
void AddRivals(const Call& call, Group& group, const std::vector<int>& scores) {
    int lowest = 0, highest = 0;
    std::sscanf(group.Bracket.c_str(), "%d-%d", &lowest, &highest);
    // Raises the lower end to FirstLevel as far as the range allows: 10-50 becomes 24-50, 30-50
    // stays, and 1-20 becomes 20-20.
    lowest = std::clamp(FirstLevel, lowest, highest);
    // How many levels the player lacks: with 24-50, level 20 gives 4, level 30 gives 0 and level
    // 60 gives -10.
    const auto levelsMissing = [&](const SimulatedPlayer& player) {
        const int level = player.ProgressAt(call.Now).Levels + 1;
        return std::clamp(level, lowest, highest) - level;
    };
    const auto candidates =
        group.Candidates(call, [&](const SimulatedPlayer& player) { return std::abs(levelsMissing(player)); });
    for (size_t i = 0; i < scores.size(); ++i) {
        // Without the spread, all who are lifted would land on the lowest level. With 24-50 and a
        // Number of 40, 40 % 27 is 13 and half of that 6, so level 20 gets 4 + 6 and comes to 30.
        // As the spread is at most half the range, nobody is lifted out of it.
        const int missing = levelsMissing(candidates[i]), spread = int(candidates[i].Number % (highest - lowest + 1)) / 2;
        group.AddRival(call, candidates[i], scores[i]).LevelsAhead = missing > 0 ? missing + spread : missing;
    }
}

// Evenly from one to the other, both included.
void Spread(std::vector<int>& scores, int count, int from, int to) {
    // Four from 10 to 40 give 10, 20, 30 and 40. It runs downwards too, a single score equals
    // `from`, and the max keeps the divisor from being 0.
    for (int i = 0; i < count; ++i) scores.push_back(from + (to - from) * i / std::max(1, count - 1));
}

// Gives startSize - 1 scores, of which startPosition - 1 lie above the player's. With size 10,
// position 4, 20 trophies and a band of 5 to 50, those ahead get 21, 35 and 50, and those behind
// 20, 17, 14, 11, 8 and 5.
std::vector<int> ScoresAround(const StartEventRequest& request, int trophies) {
    const auto [least, most] = std::ranges::minmax(request.startBand);
    const int ahead = std::clamp(request.startPosition, 1, request.startSize) - 1;
    std::vector<int> scores;
    Spread(scores, ahead, trophies + 1, std::max(trophies + 1, Trophies(most)));
    // Nobody is in a challenge without a win.
    Spread(scores, request.startSize - 1 - ahead, trophies, std::min(trophies, std::max(1, least)));
    return scores;
}

Answer StartGroup(Call& call) {
    const auto request = Read<StartEventRequest>(call);
    const List<int>& levels = request.levelBucketRange;
    const bool hasLevels = levels.Count() == 2 && levels[0] >= 0 && levels[0] <= levels[1] && levels[1] < MostTrophies;
    if (!hasLevels || request.startBand.empty() || request.startSize < 1 || request.startSize > MostMembers)
        throw Refusal(400, "no group can be made of that");
    const Round round =
        RoundOf(call, SecondVersion, fmt::format("{}-{}", levels[0], levels[1]), request.startTime, request.endTime);
    const int trophies = Trophies(request.trophies);

    // The order matters: a player who starts again gets the group they are in, and TakeIn runs
    // only for those who have none.
    std::optional<Group> group = Group::Joined(call, round);
    if (!group && (group = Group::WithRoom(call, round))) group->TakeIn(call, trophies);
    if (!group) {
        group = Group::Open(call, round);
        group->TakeIn(call, trophies);
        AddRivals(call, *group, ScoresAround(request, trophies));
    }
    NoteTrophies(call, *group);
    // The request may know of more trophies than the saved record does. A lower number takes none
    // away, and a closed group keeps its result.
    if (int& own = group->Own(call).Score; !group->IsClosed) own = std::max(own, trophies);
    return RosterOf(call, *group, request.shouldFetchUserProfile, false);
}

Answer Get(Call& call) {
    const auto request = Read<GetEventRequest>(call);
    Group group = GroupNamed(call, SecondVersion, request.slug);
    // Without shouldUpdate the position isn't noted as seen, so the same climb is reported again
    // next time.
    return RosterOf(call, group, request.shouldFetchUserProfile, request.shouldUpdate);
}

// Once the group is found, a reason not to expand is a status beside the usual roster and not an
// error.
Answer Expand(Call& call) {
    const auto request = Read<ExpandEventRequest>(call);
    if (request.expandBand.Count() != 2) throw Refusal(400, "no expandBand");
    Group group = GroupNamed(call, SecondVersion, request.slug);
    const auto answer = [&](const char* status) { return RosterOf(call, group, request.shouldFetchUserProfile, false, status); };
    if (group.IsClosed || call.Now >= group.End) return answer("ended");
    if (request.noOfSlots < 1 || request.noOfSlots > MostMembers - int(group.Members.size())) return answer("full");
    // Taken before the rivals come, to measure how far they push the player down. If the player
    // climbed from 7 to 3 and two newcomers come in ahead, 5 - 3 turns the seen 7 into 9, and the
    // climb is still 4.
    const int position = PositionIn(group.Standings(call), call);
    if (!request.ranks.Contains(position)) return answer("not_needed");

    std::vector<int> scores;
    Spread(scores, request.noOfSlots, Trophies(request.expandBand[1]), Trophies(request.expandBand[0]));
    AddRivals(call, group, scores);
    // The newcomers don't take away the climb that the player hasn't seen yet.
    group.Own(call).SeenPosition += PositionIn(group.Standings(call), call) - position;
    return answer("success");
}

Answer Complete(Call& call) {
    const auto request = Read<CompleteEventRequest>(call);
    Group group = GroupNamed(call, SecondVersion, request.slug);
    // Comes before RosterOf, so that the answer says isCompleted and the save keeps it.
    Close(call, group);
    return RosterOf(call, group, request.shouldFetchUserProfile, false);
}

// ---- Version 3 ----

constexpr int DaysOfANewcomer = 7;
const std::string Competitive = NameOf(VozudChallengeV3BotType::Competitive),
                  Backfill = NameOf(VozudChallengeV3BotType::Backfill);

// A limit belongs to the higher tag: 25 wins a week give B, 24.9 give C.
std::string TagOf(double weeklyWins) { return weeklyWins >= 35 ? "A" : weeklyWins >= 25 ? "B" : weeklyWins >= 15 ? "C" : "D"; }

// NA also stands for an installation date that can't be read, not only for the first seven days.
std::string TagOf(const StartEventV3Request& request, DateTime now) {
    const std::optional<DateTime> installed = DateTime::Parse(request.installDate);
    return installed && installed->ToUtc().AddDays(DaysOfANewcomer) <= now ? TagOf(request.weeklyWins) : "NA";
}

// The callback gives 0 for a player whose Levels has reached FirstLevel and 1 for the others,
// where AddRivals gives a distance.
std::vector<SimulatedPlayer> Entrants(const Call& call, const Group& group) {
    return group.Candidates(call, [&](const SimulatedPlayer& player) { return player.ProgressAt(call.Now).Levels < FirstLevel; });
}

// A server of this size has few accounts, so simulated players stand in for most of the real ones, in the mix that is asked for.
void AddPlayers(const Call& call, Group& group, int count, std::map<std::string, float> shares) {
    // D starts with all the places and gives them up to A, B and C in turn, so the total stays the
    // same. With 12 places and shares of 0.25, 0.5 and 0.5, A gets 3, B 6, C only the last 3 and D
    // none. A missing tag has a share of 0.
    std::map<std::string, int> wanted{{"D", count}};
    for (const char* tag : {"A", "B", "C"}) {
        wanted[tag] = std::min(wanted["D"], int(std::clamp(shares[tag], 0.0f, 1.0f) * float(count)));
        wanted["D"] -= wanted[tag];
    }
    // Each player uses up a place of their own tag: 4 wins a day are 28 a week, so B. Places that
    // no candidate fits are left for AddBots.
    for (const SimulatedPlayer& player : Entrants(call, group))
        if (wanted[TagOf(7 * player.WinsPerDay)]-- > 0) group.AddRival(call, player, 1 + int(player.Number % 4));
}

// They get their trophies from the device.
void AddBots(const Call& call, Group& group, int competitive, int size) {
    // The first `competitive` of them get that role and the rest are Backfill, until the group has
    // `size` members.
    for (const SimulatedPlayer& player : Entrants(call, group)) {
        if (int(group.Members.size()) >= size) return;
        Member& bot = group.AddRival(call, player, 0);
        bot.ScorePerWin = 0;
        bot.Role = competitive-- > 0 ? Competitive : Backfill;
    }
}

List<VozudChallengeV3User> UsersOf(Call& call, const Group& group, bool hasStatistics) {
    List<VozudChallengeV3User> users;
    for (const Standing& standing : group.Standings(call)) {
        users.Add({EntryOf(standing, hasStatistics)});
        // The role decides here, not the account. AddPlayers sets no role on its players, while
        // AddBots sets one on each of its own.
        users.back().isBot = !standing.Who.Role.empty();
        if (users.back().isBot) users.back().type = standing.Who.Role;
    }
    group.Save(call);
    return users;
}

Answer Join(Call& call) {
    const auto request = Read<StartEventV3Request>(call);
    // lbSz has to leave a place for the player beside the bots, which also keeps the count for
    // AddPlayers from being negative.
    if (request.botCnt < 0 || request.lbSz <= request.botCnt || request.lbSz > MostMembers)
        throw Refusal(400, "no group can be made of that");
    const std::string tag = TagOf(request, call.Now);
    const Round round = RoundOf(call, ThirdVersion, request.locale + " " + tag, request.startDate, request.endDate);

    std::optional<Group> group = Group::Joined(call, round);
    if (!group && (group = Group::WithRoom(call, round))) {
        const bool hasBackfill = std::ranges::count(group->Members, Backfill, &Member::Role) > 0;
        group->TakeIn(call, 0, hasBackfill ? Backfill : "");
    }
    if (!group) {
        group = Group::Open(call, round);
        group->TakeIn(call, 0);
        // With lbSz 30 and botCnt 5, 24 places are left, and 18 of them go to these players. If
        // there are candidates enough, AddBots then adds 5 Competitive and 6 Backfill to reach 30,
        // so it has to come second.
        AddPlayers(call, *group, (request.lbSz - request.botCnt - 1) * 3 / 4,
                   request.engTagComp.value_or(StartEventV3Request::Shares())[tag]);
        AddBots(call, *group, request.botCnt, request.lbSz);
    }
    NoteTrophies(call, *group);
    return {ToJson(StartEventV3Response{"success", StartEventV3Data{.slug = group->Slug(),
                                                                    .version = 3,
                                                                    .uniqueId = group->Slug(),
                                                                    .isCompleted = group->IsClosed,
                                                                    .startDate = request.startDate,
                                                                    .endDate = request.endDate,
                                                                    .createdAt = group->Opened.ToUnixMilliseconds(),
                                                                    .updatedAt = call.Now.ToUnixMilliseconds(),
                                                                    .engTag = tag,
                                                                    .users = UsersOf(call, *group, true)}})};
}

// Close throws while the challenge still runs, so UsersOf isn't reached and nothing is saved.
Answer StandingsOf(Call& call, bool closes) {
    const auto request = Read<GetEventV3Request>(call);
    Group group = GroupNamed(call, ThirdVersion, request.slug);
    if (closes) Close(call, group);
    return {ToJson(GetEventV3Response{"success", GetEventV3Data{group.Slug(), group.IsClosed, call.Now.ToUnixMilliseconds(),
                                                                UsersOf(call, group, request.shouldFetchUserProfile)}})};
}

const Route routes[] = {
    {"POST", "/vozud-challenge/v2/start", StartGroup},
    {"POST", "/vozud-challenge/v2", Get},
    {"POST", "/vozud-challenge/v2/expand/v2", Expand},
    {"POST", "/vozud-challenge/v2/complete", Complete},
    {"POST", "/vozud-challenge/v3/join", Join},
    {"POST", "/vozud-challenge/v3", [](Call& call) { return StandingsOf(call, false); }},
    {"POST", "/vozud-challenge/v3/complete", [](Call& call) { return StandingsOf(call, true); }},
};
const Calls calls(routes);

}

}
