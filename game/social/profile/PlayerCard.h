#pragma once

#include <string>

#include "game/social/look/Look.h"

// All that the card tells of a player.
struct PlayerCard {
    ::Look Look;
    std::string Photo;  // the sprite of a downloaded picture, if they chose that
    int Level = 1;      // the one they play next
    std::string SignUpDate;
    int FirstTryWins = 0, WeeklyWins = 0, DailyStreak = 0, AreasCompleted = 0, PodiumFinishes = 0;
};
