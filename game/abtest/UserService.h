#pragma once

#include "engine/time/Task.h"
#include "game/abtest/WireRecords.h"

class ServiceTransport;

namespace ABTestSDK {

// The calls of the experiment service about the player and the variables. None of them throws: a refusal, no answer and an
// answer that can't be read all give false or nothing. Variables come deciphered and unpacked.
class UserService {
public:
    explicit UserService(ServiceTransport& network) : network_(network) {}

    Task<bool> SetUId(SetUIdRequest request);
    Task<bool> SetAnalyticsIId(SetAnalyticsIIdRequest request);
    // This one passes a refusal on as it is.
    Task<std::optional<ValidateCampaignResponse>> ValidateUserInstallCampaign(ValidateUserInstallCampaignRequest request);

    Task<Shared<VariableDetails>> GetVariable(GetVariableRequest request);
    Task<std::optional<Variables>> GetVariables(GetVariablesRequest request);
    Task<std::optional<Variables>> GetAllVariablesOfVersion(GetEventVersionDetailsRequest request);

private:
    ServiceTransport& network_;
};

}
