#pragma once

#include <cstdint>
#include <optional>
#include <string>

#include "engine/data/Fields.h"
#include "engine/data/List.h"
#include "game/social/look/Look.h"

// One of those who compete in the player's group.
struct VozudChallengeUser {
    std::string imageUrl;
    std::string userName;
    int currentLevelIndex = 0;
    int baseTrophies = 0;  // in this challenge
    int currentAreaIndex = 0;
    std::string uniqueId;
    bool isBot = false;
    int totalStars = 0;
    std::string lastActive;
    std::string frameId, avatarId, nameStyleId, badgeId;
    std::string signupDate;
    int dailybonusStreak = 0, firstTryWins = 0, weeklyWins = 0, leaderboardWins = 0;

    int GetTrophies() const { return baseTrophies; }
    Look GetLook() const { return {avatarId, frameId, badgeId, nameStyleId, userName}; }
    bool IsThePlayer() const;
    bool ShouldShowOnline() const;  // within the last hour; for a bot a coin is tossed

    FIELDS((imageUrl, Style(EmptyAsNull)), userName, currentLevelIndex, baseTrophies, currentAreaIndex, uniqueId, isBot,
           totalStars, (lastActive, Style(EmptyAsNull)), frameId, avatarId, nameStyleId, badgeId, signupDate, dailybonusStreak,
           firstTryWins, weeklyWins, leaderboardWins)
};

// The roster: the group in which the player competes. Positions count from 1; 0 is none.
struct VozudChallengeData {
    std::string slug;      // the server's key of the group
    std::string uniqueId;  // a roster without one counts as none
    List<VozudChallengeUser> users;
    bool isCompleted = false;
    int previousPosition = 0;  // the one that the player saw last
    int currentPosition = 0;
    int64_t createdAt = 0, updatedAt = 0;

    VozudChallengeUser* Find(const std::string& userId) {
        return users.Find([&](const VozudChallengeUser& user) { return user.uniqueId == userId; });
    }
    int OwnIndex() const {
        return users.IndexWhere([](const VozudChallengeUser& user) { return user.IsThePlayer(); });
    }

    FIELDS((slug, Style(EmptyAsNull)), (uniqueId, Style(EmptyAsNull)), (users, Style(EmptyAsNull)), isCompleted, previousPosition,
           currentPosition, createdAt, updatedAt)
};
