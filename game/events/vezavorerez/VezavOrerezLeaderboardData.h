#pragma once

#include <optional>
#include <string>

#include "engine/data/Fields.h"
#include "engine/data/List.h"

// What the game and its server tell each other about the league.

struct VezavOrerezLeaderboardPlayer {
    std::string UId, UserName, ImageUrl, FrameId, AvatarId, NameStyleId, BadgeId, LastActive;
    int Shields = 0;

    FIELDS((UId, Key("uId")), (UserName, Key("userName")), (ImageUrl, Key("imageUrl")), (FrameId, Key("frameId")),
           (AvatarId, Key("avatarId")), (NameStyleId, Key("nameStyleId")), (BadgeId, Key("badgeId")),
           (LastActive, Key("lastActive")), (Shields, Key("shields")))
};

// The group in which the player competes this week, and the levels that it plays.
struct VezavOrerezLeaderboardData {
    std::string LeaderId;
    bool IsCompleted = false;
    int StartLevel = 0, LevelSetSize = 0;
    std::string WeekId;  // begins with the week's number and "_"
    List<VezavOrerezLeaderboardPlayer> Players;

    int GetPlayerRank() const;  // of the player on this device, from 1; 0 when they aren't listed
    int GetLevelEndIndex() const { return StartLevel + LevelSetSize - 1; }

    FIELDS((LeaderId, Key("leaderId")), (IsCompleted, Key("isCompleted")), (StartLevel, Key("startLevel")),
           (LevelSetSize, Key("levelSetSize")), (WeekId, Key("weekId")), (Players, Key("players")))
};

struct VezavOrerezLeaderboardRequest {
    std::string leaderboardId;

    FIELDS(leaderboardId)
};

struct VezavOrerezLeaderboardResponse {
    std::string Status;
    std::optional<VezavOrerezLeaderboardData> Data;

    FIELDS((Status, Key("status")), (Data, Key("data")))
};
