#include "game/experiments/ABTestHelper.h"

#include "engine/data/Preferences.h"
#include "engine/time/Wait.h"
#include "game/abtest/Constants.h"
#include "game/abtest/Experiment.h"
#include "game/analytics/AnalyticsSDK.h"
#include "game/experiments/ExperimentHelper.h"
#include "game/foundation/Launch.h"
#include "game/foundation/StaticData.h"
#include "game/foundation/constants/AnalyticsEvents.h"
#include "game/foundation/constants/AnalyticsWords.h"
#include "game/foundation/constants/PreferenceKeys.h"
#include "game/foundation/constants/Server.h"
#include "game/playerdata/NetworkData.h"

using ABTestSDK::VariableDetails;
using Constants::PlayerPrefsKeys::PENDING_SET_UID;
namespace Words = Constants::AnalyticsConstants;

namespace ABTestHelper {

static ABTestSDK::Experiment& Client() { return ABTestSDK::ABTestManager::Instance(); }

// The client reports its failed requests itself. Here they only mean that there is no answer.
template <class Answer>
static Task<Answer> OrNothing(Task<Answer> request) try {
    co_return co_await std::move(request);
} catch (const std::exception&) {
    co_return Answer();
}

// ---- The start ----

static struct {
    int Online = 0, Timestamp = 0, Log = 0;
} listeners;

static void HandleLogEvent(const std::string& eventName, const EventProperties& event) {
    AnalyticsSDK::LogActivityEvent(eventName, {.kingdom = event.kingdom,
                                               .phylum = event.phylum,
                                               .analyticsClass = event.analyticsClass,
                                               .order = event.order,
                                               .family = event.family,
                                               .value = event.value,
                                               .value2 = event.value2,
                                               .value3 = event.value3,
                                               .totalValue = event.totalValue});
}

void RegisterOnOnlineStatusChanged() {
    DeregisterOnOnlineStatusChanged();
    listeners.Online =
        NetworkData::OnOnlineStatusChanged.Add([](bool isOnline) { Client().HandleOnlineStatusChanged(isOnline); });
    listeners.Timestamp =
        NetworkData::OnServerTimestampChanged.Add([](int64_t now) { Client().HandleServerTimestampChanged(now); });
    listeners.Log = Client().OnLogEvent.Add(HandleLogEvent);
}

void DeregisterOnOnlineStatusChanged() {
    NetworkData::OnOnlineStatusChanged.Remove(listeners.Online);
    NetworkData::OnServerTimestampChanged.Remove(listeners.Timestamp);
    Client().OnLogEvent.Remove(listeners.Log);
}

Task<bool> Initialize() {
    ABTestSDK::Constants::FetchIntervalMillis = 0;  // every start asks the service
    return OrNothing(Client().Configure(Constants::ABTestAppId(), Constants::ABTestId()));
}

// ---- Who is playing ----

void SetIId(const std::string& iid) {
    if (!iid.empty()) Start(AsTask(OrNothing(Client().SetAnalyticsIId(iid))));
}

void SetUId(const std::string& uid) {
    if (!uid.empty()) Start(SetUIdAsync(uid));
}

Task<> SetUIdAsync(std::string uid) {
    const bool isKnown = co_await OrNothing(Client().SetUIdAsync(uid));
    if (isKnown && Preferences::GetText(PENDING_SET_UID) == uid) Preferences::Delete(PENDING_SET_UID);
}

Task<> RetryPendingSetUId() {
    const std::string pending = Preferences::GetText(PENDING_SET_UID);
    if (pending.empty()) co_return;
    const bool isOfThisAccount = pending == Preferences::GetText(StaticData::UserUniqueID);
    if (!isOfThisAccount) co_return Preferences::Delete(PENDING_SET_UID);
    AnalyticsSDK::SetUId(pending);
    co_await SetUIdAsync(pending);
}

ABTestSDK::PlayerPrefsData GetAllPlayerPrefs() { return Client().GetAllPlayerPrefs(); }
void SetAllPlayerPrefs(const ABTestSDK::PlayerPrefsData& playerPrefsData) { Client().SetAllPlayerPrefs(playerPrefsData); }
void Reset() { Client().Reset(); }

// ---- The campaign ----

static void LogCampaign(const char* step, AnalyticsSDK::Text result, std::optional<int> code, AnalyticsSDK::Text detail) {
    AnalyticsSDK::LogActivityEvent(Constants::AnalyticsEvents::SEGMENTS, {.kingdom = Words::CAMPAIGN,
                                                                          .phylum = Words::BACKEND,
                                                                          .analyticsClass = step,
                                                                          .order = result,
                                                                          .value = code,
                                                                          .value3 = detail});
}

static Task<> Validate(std::string uid, std::string campaign) {
    constexpr int newSegment = 201;
    LogCampaign(Words::CHECK, {}, {}, campaign);
    const auto answer = co_await OrNothing(Client().ValidateUserInstallCampaign(uid, campaign));
    if (!answer) co_return;
    const bool isSuccess = answer->Success.value_or(false);
    LogCampaign(Words::RESULT, isSuccess ? Words::Home::SUCCESSFUL : Words::FAILED, answer->Code,
                answer->Data ? answer->Data->SegmentId : std::nullopt);
    if (!isSuccess) co_return;
    Preferences::Delete(StaticData::CampaignName);
    Preferences::Delete(StaticData::IsCampaignNameValidationPending);
    if (answer->Code != newSegment) co_return;

    Hold validating(isValidatingCampaign);
    ExperimentHelper::IsCampaignExperimentFetchPending = ExperimentHelper::IsCampaignExperimentLoadPending = true;
    if (NetworkData::IsOnline()) co_await ExperimentHelper::FetchExperimentData();
}

void ValidateUserInstallCampaign() {
    const std::string uid = Preferences::GetText(StaticData::UserUniqueID),
                      campaign = Preferences::GetText(StaticData::CampaignName);
    const bool isPending = Preferences::GetInt(StaticData::IsCampaignNameValidationPending) == 1;
    if (!isPending || uid.empty() || campaign.empty()) return;
    if (Launch::Current.IsUnderWay && !Launch::Current.isExperimentFetched) return;  // the start asks again when it has them
    Start(Validate(uid, campaign));
}

// ---- Variables ----

static void Require(const std::string& variableName) {
    if (variableName.empty()) throw std::invalid_argument("variableName");
}

Task<Shared<VariableDetails>> GetVariable(std::string variableName, bool shouldRefresh, int version) {
    Require(variableName);
    co_return co_await OrNothing(Client().GetVariableAsync(variableName, version, shouldRefresh));
}

Task<Shared<VariableDetails>> GetLocalVariable(std::string variableName) {
    Require(variableName);
    co_return co_await OrNothing(Client().GetLocalVariableAsync(variableName));
}

}
