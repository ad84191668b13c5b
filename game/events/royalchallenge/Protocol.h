#pragma once

#include <map>

#include "game/events/royalchallenge/VozudChallengeData.h"
#include "game/events/royalchallenge/VozudChallengeV3BotState.h"

// What the game and its server say to each other about the challenge. Times are "yyyy-MM-dd HH:mm:ss" in UTC.

// ---- Version 2: the server moves everybody, and adds rivals when it is asked to ----

struct StartEventRequest {
    int startSize = 0;
    int startPosition = 0;
    List<int> startBand;  // trophies for those around the player
    std::string startTime, endTime;
    int trophies = 0;
    List<int> levelBucketRange;  // the lowest and the highest level
    bool shouldFetchUserProfile = false;

    FIELDS(startSize, startPosition, startBand, startTime, endTime, trophies, levelBucketRange, shouldFetchUserProfile)
};

struct GetEventRequest {
    std::string slug;
    bool shouldUpdate = false;  // the player is going to see the answer
    bool shouldFetchUserProfile = false;

    FIELDS(slug, shouldUpdate, shouldFetchUserProfile)
};

struct ExpandEventRequest {
    std::string slug;
    int noOfSlots = 0;
    List<int> expandBand;  // the newcomers' least and most trophies
    List<int> ranks;       // only while the player has one of these
    bool shouldFetchUserProfile = false;

    FIELDS(slug, noOfSlots, expandBand, ranks, shouldFetchUserProfile)
};

struct CompleteEventRequest {
    std::string slug;
    bool shouldFetchUserProfile = false;

    FIELDS(slug, shouldFetchUserProfile)
};

struct VozudChallengeResponse {
    std::string status;
    std::optional<VozudChallengeData> data;

    FIELDS(status, data)
};

// ---- Version 3: the group is made once, and the device moves its bots ----

struct VozudChallengeV3User : VozudChallengeUser {
    std::string type = NameOf(VozudChallengeV3BotType::Competitive);
    int64_t onlineStartedAtUnix = 0;

    VozudChallengeV3BotType botType() const {
        return ByName<VozudChallengeV3BotType>(type).value_or(VozudChallengeV3BotType::Competitive);
    }

    FIELDS_AFTER(VozudChallengeUser, type, onlineStartedAtUnix)
};

struct StartEventV3Request {
    using Shares = std::map<std::string, std::map<std::string, float>>;  // by the player's tag: of each tag among the others

    std::string locale;
    int weeklyWins = 0;
    int lbSz = 0, botCnt = 0;
    std::optional<Shares> engTagComp;
    std::string startDate, endDate, installDate;

    FIELDS(locale, weeklyWins, lbSz, botCnt, engTagComp, startDate, endDate, installDate)
};

struct StartEventV3Data {
    std::string slug;
    int version = 0;
    std::string uniqueId;
    bool isCompleted = false;
    std::string startDate, endDate;
    int64_t createdAt = 0, updatedAt = 0;
    std::string engTag;  // how much the player plays: "A" to "D", or "NA" for a newcomer
    List<VozudChallengeV3User> users;

    FIELDS(slug, version, uniqueId, isCompleted, startDate, endDate, createdAt, updatedAt, engTag, users)
};

struct StartEventV3Response {
    std::string status;
    std::optional<StartEventV3Data> data;

    FIELDS(status, data)
};

struct GetEventV3Data {
    std::string slug;
    bool isCompleted = false;
    int64_t updatedAt = 0;
    std::optional<List<VozudChallengeV3User>> users;

    FIELDS(slug, isCompleted, updatedAt, users)
};

struct GetEventV3Response {
    std::string status;
    std::optional<GetEventV3Data> data;

    FIELDS(status, data)
};

using GetEventV3Request = CompleteEventRequest;
using CompleteEventV3Request = CompleteEventRequest;
using CompleteEventV3Data = GetEventV3Data;
using CompleteEventV3Response = GetEventV3Response;
