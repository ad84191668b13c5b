#pragma once

#include <optional>
#include <string>
#include <tuple>

#include "engine/data/Fields.h"
#include "engine/data/List.h"
#include "engine/data/Shared.h"
#include "game/social/look/Look.h"

// What the server tells of a player's look and counters.
struct ProfileData {
    int WeeklyWins = 0;
    int ShieldCount = 0;  // of the league
    int LeaderboardWins = 0;
    std::string FrameID, AvatarID, NameStyleID, BadgeID;
    int FirstTryWins = 0;

    FIELDS((WeeklyWins, Key("w")), (ShieldCount, Key("sc")), (LeaderboardWins, Key("lw")), (FrameID, Key("f")),
           (AvatarID, Key("v")), (NameStyleID, Key("y")), (BadgeID, Key("g")), (FirstTryWins, Key("fw")))
};

// One player of the global leaderboard.
struct GlobalLeaderboardUser {
    std::string uniqueId;
    std::string imageUrl;  // of their social account's picture
    std::string UserName;
    int currentLevel = 0;  // how many they have completed
    int currentAreaIndex = 0;
    std::string signupDate;
    int dailybonusStreak = 0;
    std::optional<ProfileData> profileData;

    int GetWeeklyWins() const { return profileData ? profileData->WeeklyWins : 0; }
    int GetShieldCount() const { return profileData ? profileData->ShieldCount : 0; }
    int GetLeaderboardWins() const { return profileData ? profileData->LeaderboardWins : 0; }
    int GetFirstTryWins() const { return profileData ? profileData->FirstTryWins : 0; }
    Look GetLook() const {
        if (!profileData) return {.UserName = UserName};
        return {profileData->AvatarID, profileData->FrameID, profileData->BadgeID, profileData->NameStyleID, UserName};
    }

    // The greater stands higher in the list, on the server and in the game alike.
    std::tuple<int, int, int> Standing() const { return {std::max(0, GetShieldCount()), currentLevel, GetWeeklyWins()}; }

    FIELDS((uniqueId, Key("u")), (imageUrl, Key("i")), (UserName, Key("n")), (currentLevel, Key("l")),
           (currentAreaIndex, Key("a")), (signupDate, Key("d")), (dailybonusStreak, Key("s")), (profileData, Key("p")))
};

using GlobalLeaderboardUsers = List<Shared<GlobalLeaderboardUser>>;

struct GlobalLeaderboardResponseList {
    std::optional<GlobalLeaderboardUsers> users;  // the best first

    FIELDS(users)
};

struct GlobalLeaderboardAPIResponse {
    std::string status;
    std::optional<GlobalLeaderboardResponseList> data;

    FIELDS(status, data)
};
