/*
 * Puts one front before the services of the A/B-test client and passes calls on to the one that
 * does the work. Configure saves the app's keys, then signs in or, with a token already held,
 * starts the periodic check. The identity is copied out of the stored preferences and back as a
 * whole, after which the services that keep parts of it in memory are brought up to date.
 */
#include "game/abtest/Experiment.h"

#include "game/abtest/Constants.h"
#include "game/abtest/DeviceManager.h"
#include "game/abtest/ExperimentFileManager.h"
#include "game/abtest/ExperimentSyncManager.h"
#include "game/abtest/NetworkService.h"
#include "game/abtest/PreferenceKeys.h"
#include "game/abtest/UserManager.h"

namespace ABTestSDK {

// Members are built from top to bottom and take references to those above them, so their order
// must not change.
struct Experiment::Services {
    DeviceManager device;
    NetworkService network{device};
    UserService service{network};
    ExperimentFileManager files;
    UserManager user{service, files, device};
    ExperimentSyncManager sync{device, network, user};
};

Experiment::Experiment() : services_(std::make_unique<Services>()) {}

Experiment& Experiment::Instance() {
    static Experiment& instance = *new Experiment;  // its tasks run until the program ends
    return instance;
}

Task<bool> Experiment::Configure(std::string appId, std::string clientId) {
    NetworkService& network = services_->network;
    network.SaveAppKeys(std::move(appId), std::move(clientId));
    // A held token is accepted without asking the service; the first check then comes ten seconds
    // later.
    if (network.AuthToken().empty()) co_return !(co_await network.GetAuthToken()).empty();
    services_->sync.SyncExperiment();
    co_return true;
}

Task<bool> Experiment::SetUIdAsync(std::string uId) { return services_->user.SetUId(std::move(uId)); }

Task<> Experiment::SetAnalyticsIId(std::string analyticsIId) { return services_->user.SetAnalyticsIId(std::move(analyticsIId)); }

Task<std::optional<ValidateCampaignResponse>> Experiment::ValidateUserInstallCampaign(std::string uId, std::string campaignName) {
    return services_->service.ValidateUserInstallCampaign({std::move(uId), std::move(campaignName)});
}

Task<bool> Experiment::GetAllVariablesAsync(GetAllVeriableRequest variableRequest, bool shouldRefresh,
                                            bool shouldRefreshSegment) {
    return services_->user.GetVariablesV2(std::move(variableRequest), shouldRefresh, shouldRefreshSegment);
}

Task<Shared<VariableDetails>> Experiment::GetVariableAsync(std::string slug, int version, bool shouldRefresh) {
    // The flag comes before the version here. A bool and an int turn into each other silently, so
    // swapped arguments would still compile.
    return services_->user.GetVariable(std::move(slug), shouldRefresh, version);
}

Task<Shared<VariableDetails>> Experiment::GetLocalVariableAsync(std::string slug) {
    if (Shared<VariableDetails> held = co_await services_->files.GetVariableBySlug(slug)) co_return held;
    // Reached only when nothing is held under this slug.
    co_return co_await services_->user.GetVariable(slug, false, 0);
}

Task<std::optional<Variables>> Experiment::GetAllVariablesOfVersionAsync(
    std::vector<EventVersionDetails> EventVersionDetailsList) {
    return services_->service.GetAllVariablesOfVersion({std::move(EventVersionDetailsList)});
}

PlayerPrefsData Experiment::GetAllPlayerPrefs() const {
    // The values are matched by position, so they must stay in the order of the record's fields.
    return {
        Stored::UniqueInstanceId.Get(),         Stored::HasServerSetIId.Get(),    Stored::AnalyticsIId.Get(), Stored::UId.Get(),
        Stored::ShouldCallSetUIdToServer.Get(), Stored::LastFetchTimestamp.Get(), Stored::Token.Get()};
}

// Writes the stored values first, then hands the network its token, has the user manager read
// again, and drops the variables in memory until their next use.
void Experiment::SetAllPlayerPrefs(const PlayerPrefsData& data) {
    services_->device.SetInstallationId(data.UniqueInstanceId);
    Stored::HasServerSetIId.Set(data.HasServerSetIId);
    Stored::AnalyticsIId.Set(data.AnalyticsIId);
    Stored::UId.Set(data.UId);
    Stored::ShouldCallSetUIdToServer.Set(data.ShouldCallSetUIdToServer);
    Stored::LastFetchTimestamp.Set(data.LastFetchTimestamp);
    Stored::Token.Set(data.Token);
    services_->network.SaveAuthToken(data.Token);
    services_->user.ReadIdentity();
    services_->files.ReadAgain();
}

void Experiment::Reset() {
    services_->network.ResetAuthToken();
    services_->device.SetHasServerSetIId(false);
    // A fresh record takes the same way as a restored one, so both cover the same values.
    SetAllPlayerPrefs({});
}

// Until the game reports these two, the client counts as offline and without a server time, and
// the periodic check only waits.
void Experiment::HandleOnlineStatusChanged(bool isOnline) { services_->device.IsOnline = isOnline; }
void Experiment::HandleServerTimestampChanged(int64_t serverTimeStamp) { services_->device.ServerTimestamp = serverTimeStamp; }

void ABTestManager::SetTimeout(int timeoutInSeconds) {
    Instance();
    Constants::API::TIMEOUT_IN_SECONDS = timeoutInSeconds;
}

void ABTestManager::SetFetchInterval(int64_t fetchIntervalMillis) {
    Instance();
    // The hourly check has a fixed period of its own, which this doesn't change.
    Constants::FetchIntervalMillis = fetchIntervalMillis;
}

}
