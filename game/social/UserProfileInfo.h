#pragma once

#include <string>

#include "engine/data/Fields.h"
#include "engine/data/List.h"

// Wins per calendar week: the best week and the latest one with a win.
struct WeeklyWinsData {
    int MaxWins = 0;
    int CurrentWins = 0;
    int WeekIndex = 0;

    int ThisWeek() const;
    void AddWin();

    FIELDS(MaxWins, CurrentWins, WeekIndex)
};

// A frame, name style or avatar that was won, and until when ("yyyy-MM-dd HH:mm:ss").
struct PremiumCollectionData {
    std::string ID;
    std::string Expiry;

    bool IsExpired() const;  // by the player's own calendar; also when no end can be read

    FIELDS(ID, Expiry)
};

struct PremiumBadgeData : PremiumCollectionData {
    std::string Name;

    FIELDS_AFTER(PremiumCollectionData, Name)
};

// How a player looks to others, and what they have won.
struct UserProfileInfo {
    using WeeklyWinsData = ::WeeklyWinsData;
    using PremiumCollectionData = ::PremiumCollectionData;
    using PremiumBadgeData = ::PremiumBadgeData;

    int FirstTryWins = 0;
    WeeklyWinsData WeeklyWins;
    int LeaderboardWins = 0;
    std::string FrameID;
    std::string AvatarID;
    std::string NameStyleID = "Namestyle_Basic_01";
    std::string BadgeID;
    std::string PreviousFrameID;  // back to these when a won one ends
    std::string PreviousNameStyleID = "Namestyle_Basic_01";
    List<PremiumCollectionData> PremiumFramesCollected;
    List<PremiumBadgeData> PremiumBadgesCollected;
    List<PremiumCollectionData> PremiumNameStylesCollected;
    List<PremiumCollectionData> PremiumAvatarsCollected;

    FIELDS(FirstTryWins, WeeklyWins, LeaderboardWins, FrameID, AvatarID, NameStyleID, BadgeID, PreviousFrameID,
           PreviousNameStyleID, PremiumFramesCollected, PremiumBadgesCollected, PremiumNameStylesCollected,
           PremiumAvatarsCollected)
};
