#pragma once
#include <functional>
#include <optional>
#include <string>
#include <vector>

#include "backend/Profiles.h"

class Json;

// The small groups in which players compete for a week. Real accounts meet in them, and simulated players (Population.h) take the
// other places. The game never posts a score: an account's is read from its saved game, a simulated player's follows from the
// clock, and both stand still once the group is closed.
//   auto group = Group::Joined(call, round);
//   if (!group) group = Group::WithRoom(call, round);       // ... then TakeIn; or else Open, TakeIn and AddRival
//   group->NoteScores(call, ShieldsInRecord);  group->Save(call);  for (const Standing& one : group->Standings(call)) ...
namespace Backend {

struct Call;

// What players must have in common to meet.
struct Round {
    std::string Contest;  // "challenge", "league"
    std::string Bracket;  // whatever else the contest matches by
    DateTime Start, End;
};

struct Member {
    int64_t Account = 0;  // 0: the simulated player who had `Seat` at the time `Since`
    int Seat = 0;
    DateTime Since;
    int Score = 0;           // an account's as it was last noted; a simulated player's at `Since`
    double ScorePerWin = 0;  // of a simulated player
    int LevelsAhead = 0;     // added to a simulated player's level, for brackets that none of them has reached
    std::string Role;        // the contest's own word for a kind of member
    int SeenPosition = 0;    // that an account was last shown
};

struct Standing {
    Member Who;
    GlobalLeaderboardUser Profile;
    int Score = 0;
    DateTime LastActive;
};

struct Group : Round {
    int64_t Id = 0;
    DateTime Opened;
    bool IsClosed = false;
    std::vector<Member> Members;

    // ---- Finding one ----

    static std::optional<Group> Joined(Call& call, const Round& round);    // by the caller, in any bracket
    static std::optional<Group> WithRoom(Call& call, const Round& round);  // more than half of it is still simulated
    static Group Open(Call& call, const Round& round);                     // an empty one
    // Refuses a slug that isn't this contest's (404), and a group that isn't the caller's (403).
    static Group Named(Call& call, const std::string& contest, const std::string& slug);
    std::string Slug() const;

    // ---- Filling it ----

    Member& Own(const Call& call);
    // The caller takes the place of the weakest simulated member in this role, if there is one.
    Member& TakeIn(Call& call, int score, const std::string& inPlaceOfRole = "");
    // Those who aren't in it yet: the best fitting first (the least `misfit`), those who fit alike in an order of chance.
    std::vector<SimulatedPlayer> Candidates(const Call& call, const std::function<int(const SimulatedPlayer&)>& misfit) const;
    // Most take it easy and a few are keen, from about 1 to 10 points a day. That is so in every bracket, although those who have
    // come far are the ones who play most.
    Member& AddRival(const Call& call, const SimulatedPlayer& player, int score);

    // ---- Scores ----

    // What an account's saved game says for this group; 0 when it speaks of another. No score ever falls.
    using ScoreInRecord = std::function<int(const Json& record)>;
    void NoteScores(Call& call, const ScoreInRecord& scoreOf);  // nothing once it is closed
    // The highest first; among equals the caller, then by id.
    std::vector<Standing> Standings(Call& call) const;

    void Save(Call& call) const;

private:
    int ScoreOf(const Member& member, DateTime now) const;
};

}
