#pragma once

#include <optional>
#include <string>
#include <vector>

#include "engine/data/Fields.h"

// What the game hands to the A/B-test client and gets from it, besides variables.
namespace ABTestSDK {

// An experiment as this version of the app knows it.
struct GetVariableRequestV2 {
    std::string Slug;
    int LatestVersion = 0;
    std::vector<int> VariantIds;
    std::vector<std::string> DefaultFilePaths;  // of each variant in turn: below content/, without ".json"
};

struct GetAllVeriableRequest {
    std::vector<GetVariableRequestV2> Variables;
};

// The version and variant of an experiment on which a running event began.
struct EventVersionDetails {
    int id = 0;
    int variantId = 0;
    int version = 0;
    int segmentId = 0;
    int segmentVariantId = 0;
    int segmentVersion = 0;
    FIELDS(id, variantId, version, segmentId, segmentVariantId, segmentVersion)
};

struct ValidateCampaignResponseDetails {
    std::optional<std::string> SegmentId;
    FIELDS(SegmentId)
};

struct ValidateCampaignResponse {
    std::optional<bool> Success;
    std::optional<int> Code;  // 201: the campaign puts the player into a new segment
    std::optional<ValidateCampaignResponseDetails> Data;
    FIELDS(Success, Code, Data)
};

// Who this installation is to the service. The game carries it across a wipe of the preferences.
struct PlayerPrefsData {
    std::string UniqueInstanceId;
    bool HasServerSetIId = false;
    std::string AnalyticsIId;
    std::string UId;
    bool ShouldCallSetUIdToServer = false;
    float LastFetchTimestamp = 0;
    std::string Token;

    bool operator==(const PlayerPrefsData&) const = default;
};

}
