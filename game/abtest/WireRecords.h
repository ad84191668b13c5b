/*
 * Defines the bodies sent to the experiment service and the answers read from it, with a FIELDS
 * list in each record naming what is converted. UserManager and NetworkService fill the requests,
 * and UserService unwraps the answers about the player and the variables. Optional members keep a
 * left-out value apart from a false or a zero.
 */
#pragma once

#include <cstdint>

#include "engine/data/List.h"
#include "engine/data/Shared.h"
#include "game/abtest/Records.h"
#include "game/abtest/VariableDetails.h"

// What passes between the client and the experiment service. Names are written in camel case.
namespace ABTestSDK {

using Variables = List<Shared<VariableDetails>>;

// ---- Signing in ----

struct AuthRequest {
    std::string BundleId;
    std::string ClientId;
    std::string ClientAppId;
    std::string Iid;
    bool HasServerSetIId = false;
    FIELDS(BundleId, (ClientId, Style(EmptyAsNull)), (ClientAppId, Style(EmptyAsNull)), Iid, HasServerSetIId)
};

struct AuthData {
    std::string Token;
    // Present when the server assigns an id; the client then adopts it in place of its own.
    std::optional<std::string> IId;
    std::string Message;
    int64_t ServerTimestamp = 0;
    FIELDS(Token, IId, Message, ServerTimestamp)
};

struct AuthResponse {
    std::optional<bool> Success;
    // Its absence makes the sign-in throw, whatever Success says.
    std::optional<AuthData> authData;
    FIELDS(Success, authData)
};

struct BaseAPIResponse {
    // 0 stands for an unknown time, on which the client asks again.
    int64_t ServerTimestamp = 0;
    FIELDS(ServerTimestamp)
};

// ---- The player ----

struct SetUIdRequest {
    std::string UId;
    FIELDS(UId)
};

struct SetAnalyticsIIdRequest {
    std::string AnalyticsIId;
    FIELDS(AnalyticsIId)
};

struct ValidateUserInstallCampaignRequest {
    std::string UId;
    std::string CampaignName;
    FIELDS(UId, CampaignName)
};

struct CommonNetworkCallResponse {
    std::optional<bool> Success;
    FIELDS(Success)
};

// ---- Variables ----

// What the device holds of an experiment.
struct VariableRequest {
    // UserManager fills this record by position. Most members share one type, so swapping two of
    // them would still compile and send wrong numbers. For an experiment that isn't held, just the
    // slug and version are set.
    std::string Slug;
    std::optional<int> Id;
    std::optional<int> VariantId;
    std::optional<int> Version;
    std::optional<int> SegmentId;
    std::optional<int> SegmentVersion;
    std::optional<int> SegmentVariantId;
    FIELDS(Slug, Id, VariantId, Version, SegmentId, SegmentVersion, SegmentVariantId)
};

// The base comes first when this is filled by position, followed by the three members below.
struct GetVariableRequest : VariableRequest {
    std::string UId;
    std::string AppVersion;
    bool ShouldRefresh = false;
    FIELDS_AFTER(VariableRequest, (UId, Style(EmptyAsNull)), AppVersion, ShouldRefresh)
};

struct GetVariablesRequest {
    std::string UId;
    std::vector<VariableRequest> Variables;
    std::string AppVersion;
    // The three flags stay false unless the caller sets them, as when held variables are renewed
    // in the background.
    bool EnforceVersionCheck = false;
    bool ShouldRefresh = false;
    bool ShouldRefreshSegment = false;
    FIELDS((UId, Style(EmptyAsNull)), Variables, AppVersion, EnforceVersionCheck, ShouldRefresh, ShouldRefreshSegment)
};

struct GetEventVersionDetailsRequest {
    std::vector<EventVersionDetails> experiments;
    FIELDS(experiments)
};

struct VariableResponse {
    std::optional<bool> Success;
    // The member bears the name of its type, so the type has to be written with its namespace.
    // Null if the answer has no variable.
    Shared<ABTestSDK::VariableDetails> VariableDetails;
    FIELDS(Success, VariableDetails)
};

struct VariablesDetails {
    // The list sits one level down in the answer, inside VariablesDetails.
    ABTestSDK::Variables Variables;
    FIELDS(Variables)
};

struct VariablesResponse {
    std::optional<bool> Success;
    ABTestSDK::VariablesDetails VariablesDetails;
    FIELDS(Success, VariablesDetails)
};

struct ExperimentsDetails {
    // The entries are ordinary variables; the answer merely lists them under another name.
    Variables Experiments;
    FIELDS(Experiments)
};

struct ExperimentsResponse {
    std::optional<bool> Success;
    ABTestSDK::ExperimentsDetails ExperimentsDetails;
    FIELDS(Success, ExperimentsDetails)
};

}
