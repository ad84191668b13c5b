/*
 * Posts requests to the experiment service and turns each answer into a plain result. Calls about
 * the player go through AskPlainly, which reads the answer as JSON. Calls about variables go
 * through AskForVariables, whose answer is deciphered, parsed and unpacked by Open on a worker.
 * Failures travel as exceptions up to those two functions, which turn them into nullopt.
 */
#include "game/abtest/UserService.h"

#include "engine/data/Json.h"
#include "engine/time/Workers.h"
#include "game/abtest/Constants.h"
#include "game/abtest/PayloadCoding.h"
#include "game/foundation/sdk/ServiceTransport.h"

namespace ABTestSDK {

namespace Path = Constants::API::Path;

template <class Request>
static std::string Body(const Request& request) {
    return ToJson(request, JsonNames::CamelCase);
}

// Path and body are taken by value because the coroutine keeps them across its waits, when the
// caller's own request may be gone. The try block spans the whole body, so it also catches what
// the awaited post throws.
template <class Response>
static Task<std::optional<Response>> AskPlainly(ServiceTransport* network, std::string path, std::string body) try {
    co_return FromJson<Response>(co_await network->PostJsonAsync(std::move(path), std::move(body)));
} catch (const std::exception&) {
    co_return std::nullopt;
}

static Task<bool> Tell(ServiceTransport* network, std::string path, std::string body) {
    const auto answer = co_await AskPlainly<CommonNetworkCallResponse>(network, std::move(path), std::move(body));
    // An answer that leaves Success out counts as a failure, as an explicit false does.
    co_return answer && answer->Success == true;
}

// These overloads let Open treat the three shapes of answer alike. A lone variable becomes a list
// of one, which holds a null if the answer had none.
static Variables VariablesIn(VariableResponse answer) { return {std::move(answer.VariableDetails)}; }
static Variables VariablesIn(VariablesResponse answer) { return std::move(answer.VariablesDetails.Variables); }
static Variables VariablesIn(ExperimentsResponse answer) { return std::move(answer.ExperimentsDetails.Experiments); }

template <class Response>
static std::optional<Variables> Open(const std::string& cipherText) {
    Response answer = FromJson<Response>(EncryptionManager::Decrypt(cipherText));
    if (answer.Success != true) return std::nullopt;
    Variables variables = VariablesIn(std::move(answer));
    // Nulls have to go first, since the loop below dereferences each entry.
    variables.RemoveWhere([](const Shared<VariableDetails>& variable) { return !variable; });
    for (const Shared<VariableDetails>& variable : variables) {
        variable->KeptKeys.Clear();
        // A value that can't be unpacked is reset here, so callers see it just like one that the
        // service left out.
        CompressionManager::Decompress(*variable);
    }
    return variables;
}

template <class Response>
static Task<std::optional<Variables>> AskForVariables(ServiceTransport* network, std::string path, std::string body) try {
    std::string cipherText = co_await network->PostJsonAsync(std::move(path), std::move(body));
    // The text moves into the lambda, so the work owns what it reads.
    co_return co_await OnWorker([cipherText = std::move(cipherText)] { return Open<Response>(cipherText); });
} catch (const std::exception&) {
    co_return std::nullopt;
}

Task<bool> UserService::SetUId(SetUIdRequest request) { return Tell(&network_, Path::SetUId, Body(request)); }

Task<bool> UserService::SetAnalyticsIId(SetAnalyticsIIdRequest request) { return Tell(&network_, Path::SetIId, Body(request)); }

Task<std::optional<ValidateCampaignResponse>> UserService::ValidateUserInstallCampaign(
    ValidateUserInstallCampaignRequest request) {
    // Success isn't looked at here, so the caller also receives the code and data of a refusal.
    return AskPlainly<ValidateCampaignResponse>(&network_, Path::ValidateUserInstallCampaign, Body(request));
}

Task<Shared<VariableDetails>> UserService::GetVariable(GetVariableRequest request) {
    // The slug goes both into the path and into the body.
    const auto one =
        co_await AskForVariables<VariableResponse>(&network_, Path::GetVariable + ("/" + request.Slug), Body(request));
    co_return one && !one->empty() ? one->front() : nullptr;
}

Task<std::optional<Variables>> UserService::GetVariables(GetVariablesRequest request) {
    return AskForVariables<VariablesResponse>(&network_, Path::GetAllVariables, Body(request));
}

Task<std::optional<Variables>> UserService::GetAllVariablesOfVersion(GetEventVersionDetailsRequest request) {
    return AskForVariables<ExperimentsResponse>(&network_, Path::GetAllVariablesOfVersion, Body(request));
}

}
