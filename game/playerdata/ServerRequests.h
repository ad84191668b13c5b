#pragma once

#include <string>

#include "engine/data/Fields.h"
#include "engine/data/List.h"
#include "engine/data/Shared.h"
#include "game/events/jigsaw/JigsawPuzzleEventUserProgress.h"
#include "game/events/stamps/StampCollectionEventUserProgress.h"

// What the game asks of its server. The members' names are the server's.

struct LoginRequestDetails {
    std::string deviceId;
    std::string loginType;
    std::string gid;
    std::string fbid;
    std::string appleid;
    std::string isGameDataChanged;  // "True" or "False"
    std::string gameData;           // the player's record as JSON text

    FIELDS(deviceId, loginType, gid, fbid, appleid, isGameDataChanged, gameData)
};

struct AddDeviceIdMigrationRequest {
    std::string deviceId;
    FIELDS(deviceId)
};

struct SaveFCMTokenRequest {
    std::string deviceId;
    std::string token;
    FIELDS(deviceId, token)
};

struct ResetFCMTokenRequest {
    std::string deviceId;
    FIELDS(deviceId)
};

struct AcknowledgeOfferSeenRequest {
    FIELDS()
};

struct AcknowledgeRewardRequest {
    std::string rewardId;
    std::string gameData;
    FIELDS(rewardId, gameData)
};

struct DeleteAccountRequestData {
    std::string email;
    FIELDS((email, Style(EmptyAsNull)))
};

struct PuzzleHistoryRequestData {
    List<Shared<JigsawPuzzleEventUserProgress>> puzzleHistories;
    FIELDS(puzzleHistories)
};

struct StampHistoryRequestData {
    List<Shared<StampCollectionEventUserProgress>> stampHistories;
    FIELDS(stampHistories)
};
