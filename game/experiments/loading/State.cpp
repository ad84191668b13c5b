/*
 * Answers the questions that the steps of loading share: which versions the player has and began
 * with, whether the service may be asked, where a copy lies and whether an answer differs from it.
 * The version checks compare the running game with the globals of State.h, and the service checks
 * read the state of the current launch. Nothing here changes that state, so the answers follow
 * whatever the loading steps have set so far.
 */
#include "game/experiments/loading/State.h"

#include "engine/device/Device.h"
#include "game/abtest/VariableDetails.h"
#include "game/analytics/AnalyticsSDK.h"
#include "game/experiments/ABTestHelper.h"
#include "game/experiments/ExperimentHelper.h"
#include "game/experiments/loading/ExperimentVariableDetails.h"
#include "game/foundation/AppVersion.h"
#include "game/foundation/Launch.h"
#include "game/foundation/constants/AnalyticsEvents.h"
#include "game/foundation/constants/Files.h"
#include "game/foundation/constants/Versions.h"
#include "game/playerdata/NetworkData.h"
#include "game/playerdata/ServerConfig.h"

using namespace Constants;

namespace ExperimentHelper {

// Compares the texts for equality, so going back to an older version counts as new too.
bool IsNewAppVersion() { return Device::Facts().AppVersion != _currentAppVersion; }

// A player without a recorded first version is treated as having begun with the running one.
std::string GetSafeBaseAppVersion() { return _baseAppVersion.empty() ? Device::Facts().AppVersion : _baseAppVersion; }

bool ShouldApplyExperiment(const std::string& SupportedAppVersion, bool AllowSupportForUpdatedApp) {
    const auto running = AppVersion::Parse(Device::Facts().AppVersion), base = AppVersion::Parse(GetSafeBaseAppVersion()),
               supported = AppVersion::Parse(SupportedAppVersion);
    // A version that can't be parsed means that the payload doesn't apply.
    if (!running || !base || !supported) return false;
    // For a payload from 1.10 on, a player who began with 1.9 and now runs 1.12 passes only if
    // updated games are allowed.
    return running >= supported && (AllowSupportForUpdatedApp || base >= supported);
}

bool ShouldFetchLifeExperiment() {
    const auto base = AppVersion::Parse(_baseAppVersion);
    // The start version is inside the trial and the end version outside. An empty optional orders
    // below any parsed version, so a player whose first version is unknown stays out.
    const bool isInTrial =
        base >= AppVersion::Parse(VersionInfo::LivesStartVersion) && base < AppVersion::Parse(VersionInfo::LivesEndVersion);
    return isInTrial && !_isLifeExperimentFetched;
}

// A server that didn't even take the login isn't waited for again.
bool ShouldFetchData() {
    const Launch& launch = Launch::Current;
    // Outside a launch being online is enough; during one the fetch must also be mandatory and the
    // login not have failed.
    return NetworkData::IsOnline() &&
           (!launch.IsUnderWay || (launch.IsDataFetchMandatory && !ServerConfig::Instance->IsLoginFailed()));
}

bool IsServiceMandatory() {
    const Launch& launch = Launch::Current;
    return launch.IsUnderWay && (launch.isFirstOpen || launch.isAppUpdate);
}

std::string CachePathOf(const ABTestVariables::Experiment& experiment) {
    return File::GetFilePath(std::string("/") + ABTestVariables::FolderName + "/" + experiment.FileName());
}

// What the batch has just refreshed isn't asked for again in forty single requests.
Task<Shared<ABTestSDK::VariableDetails>> GetLatest(const ABTestVariables::Experiment& experiment, bool shouldRefresh) {
    // With shouldRefresh and isClientRefreshed both true, the request goes out without a refresh.
    return ABTestHelper::GetVariable(experiment.Slug, shouldRefresh && !isClientRefreshed, experiment.LatestVersion());
}

bool IsOtherAssignment(const ExperimentVariableDetails& cached, const ABTestSDK::VariableDetails& latest) {
    // An answer without a variant counts as variant 0, so it matches a copy that holds 0.
    return cached.Version != latest.Version || cached.VariantId != latest.VariantId.value_or(0);
}

void LogFailure(std::string_view step, const std::exception& problem, int64_t startTime) {
    // Sends the start beside the present time, so the event shows how long the step ran before it
    // failed.
    AnalyticsSDK::LogActivityEvent(AnalyticsEvents::DEV_EVENT, {.kingdom = std::string(step),
                                                                .phylum = "Fail",
                                                                .analyticsClass = problem.what(),
                                                                .order = std::to_string(startTime),
                                                                .family = AnalyticsSDK::NowText()});
}

}
