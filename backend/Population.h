#pragma once
#include <cstdint>
#include <string>
#include <vector>

#include "engine/data/DateTime.h"
#include "game/social/look/Look.h"

// The simulated players who fill every leaderboard and race. Nothing of them is stored: who they are follows from their number,
// and how far they are from the clock. Each of the seats is held by one player after the other, who signs up, plays at their own
// pace for some months and leaves; so on any date there are veterans and newcomers.
namespace Backend {

struct SimulatedPlayer {
    int64_t Number = 0;
    std::string UniqueId;
    ::Look Look;
    std::string PictureUrl;  // of those who have a social account, whether they show it or not
    DateTime SignedUp;
    double WinsPerDay = 0;

    struct Progress {
        int Levels = 0, Shields = 0;  // whoever has completed all levels goes on in the league
        int Area = 1;
        int WeeklyWins = 0, FirstTryWins = 0, PodiumFinishes = 0, BestStreak = 0;
    };
    Progress ProgressAt(DateTime time) const;
    int WinsBetween(DateTime from, DateTime to) const;  // for an event's score
};

namespace Population {

inline constexpr int Seats = 1020;  // a few more than a leaderboard shows, so that its last place is in a newcomer's reach

SimulatedPlayer At(int seat, DateTime time);
std::vector<SimulatedPlayer> All(DateTime time);

std::string Portrait(int64_t number);  // a PNG; those of odd numbers are larger than the game keeps them

}

}
