/*
 * Puts the analytics calls into the service's JSON and reads its answers back into AuthResult or
 * CallResult. Posting, the timeout and the stored token belong to ServiceTransport, which gets a
 * token through InitializeUser. SaveAppKeys has to come before that call, or the request carries
 * no app keys. InitializeUser and SendEvents turn exceptions into an empty or failed result;
 * LogoutUser and AuthenticateAsync let them through.
 */
#include "game/analytics/sdk/NetworkService.h"

#include "engine/data/Json.h"
#include "engine/data/Log.h"
#include "engine/device/Device.h"
#include "game/analytics/sdk/Constants.h"
#include "game/analytics/sdk/DeviceManager.h"
#include "game/analytics/sdk/PreferenceKeys.h"
#include "game/foundation/constants/Server.h"

namespace HM::Tessary {

namespace Path = Constants::API::Path;

namespace Wire {

struct AppInfo {
    std::string BundleId;
    std::optional<std::string> InstallSource;
    std::string AppVersion;
    FIELDS(BundleId, InstallSource, AppVersion)
};

// Written with camelCase names, so PlatformId goes out as platformId. The two app keys go out as
// null while they are empty, as they are until SaveAppKeys.
struct InitializeUserRequestContent {
    int PlatformId = -1;
    std::string BundleId;
    std::string ClientId;
    std::string ClientAppId;
    std::string Iid;
    bool HasServerSetIId = false;
    DeviceDetails DeviceInfo;
    Wire::AppInfo AppInfo;
    FIELDS(PlatformId, BundleId, (ClientId, Style(EmptyAsNull)), (ClientAppId, Style(EmptyAsNull)), Iid, HasServerSetIId,
           DeviceInfo, AppInfo)
};

struct AuthData {
    std::string Token;
    std::optional<std::string> IId;
    std::string Message;
    FIELDS(Token, IId, Message)
};

// The service answers every call in this form, and leaves out what doesn't apply.
struct Response {
    std::optional<bool> Success;
    std::optional<AuthData> Data;
    FIELDS(Success, Data)
};

}

// A missing Success counts as failure, and missing Data as an empty token with no id. The message
// is passed on only with a failure, so an Error that isn't empty means a refusal.
static AuthResult ReadAuthResult(const std::string& answer) {
    const auto response = FromJson<Wire::Response>(answer);
    const bool isSuccess = response.Success == true;
    const Wire::AuthData data = response.Data.value_or(Wire::AuthData{});
    return {isSuccess, data.Token, data.IId, isSuccess ? "" : data.Message};
}

static CallResult ReadCallResult(const std::string& answer) {
    AuthResult result = ReadAuthResult(answer);
    return {result.IsSuccess, std::move(result.Error)};
}

NetworkService::NetworkService(DeviceManager& deviceManager)
    : ServiceTransport(Stored::Token, Constants::API::TIMEOUT_IN_SECONDS), deviceManager_(deviceManager) {}

const std::string& NetworkService::BaseUrl() const { return Constants::API::GetBaseUrl(); }

void NetworkService::SaveAppKeys(std::string appId, std::string clientId) {
    appId_ = std::move(appId);
    clientId_ = std::move(clientId);
}

// Returns the token, or an empty string when anything throws.
Task<std::string> NetworkService::InitializeUser() try {
    const std::string bundleId = ::Constants::App::PROD_BUNDLE_ID;
    // A reference, so the id set below also stays in the device manager's own details.
    DeviceDetails& details = deviceManager_.GetDeviceDetails();
    details["id"] = deviceManager_.GetDeviceId();
    const Wire::InitializeUserRequestContent request{.PlatformId = DeviceManager::GetClientId(),
                                                     .BundleId = bundleId,
                                                     .ClientId = clientId_,
                                                     .ClientAppId = appId_,
                                                     .Iid = deviceManager_.GetInstallationId(),
                                                     .HasServerSetIId = deviceManager_.HasServerSetIId(),
                                                     .DeviceInfo = details,
                                                     .AppInfo = {.BundleId = bundleId, .AppVersion = Device::Facts().AppVersion}};
    // This call must go without authorization: it is the one that fetches the token.
    const AuthResult result = ReadAuthResult(
        co_await PostJsonAsync(Path::InitializeUser, ToJson(request, JsonNames::CamelCase), {.isAuthorizationRequired = false}));
    // The service may replace the installation id. The id and the flag change together, so that
    // the next request sends the new id with HasServerSetIId true.
    if (result.IId) {
        deviceManager_.SetInstallationId(*result.IId);
        deviceManager_.SetHasServerSetIId(true);
    }
    co_return result.Token;
} catch (const std::exception& error) {
    Log::Info("InitializeUser exception - {}", error.what());
    co_return "";
}

Task<CallResult> NetworkService::SendEvents(std::string body) try {
    co_return ReadCallResult(co_await PostJsonAsync(Path::SendEventV2, std::move(body), {.gzipBody = true}));
} catch (const std::exception&) {
    // No answer looks like a refusal with an empty Error; the caller can't tell it from a refusal
    // without a message.
    co_return CallResult{};
}

// Only whether Probe returned a value matters, not what the value is.
Task<bool> NetworkService::CheckInternetConnection() { co_return (co_await Probe()).has_value(); }

Task<CallResult> NetworkService::LogoutUser() {
    const std::string answer = co_await PostJsonAsync(Path::LogoutUser, "{}");
    // An answer without Data is a failure here, even if its Success is true.
    co_return FromJson<Wire::Response>(answer).Data ? ReadCallResult(answer) : CallResult{};
}

// The token is only handed back in the result; nothing is stored here. The strings are taken by
// value because a coroutine may still run after the caller's own are gone.
Task<AuthResult> NetworkService::AuthenticateAsync(std::string key, std::string appId, std::string instanceId,
                                                   std::string bundleId) {
    const std::string body =
        Json::Object({{"key", key}, {"appId", appId}, {"instanceId", instanceId}, {"bundleId", bundleId}}).Text();
    co_return ReadAuthResult(co_await PostJsonAsync(Path::Auth, body));
}

}
