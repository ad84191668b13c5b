/*
 * Builds the one request for a player's experiments, sends it, and runs the loaders that put the
 * values in place. The request and the lookup of shipped defaults draw on the same list, so they
 * agree on which experiments the player has. Fetching and loading both ask IsNewAppVersion, and
 * loading stores the current version at its end, so a fetch that should notice a new version has
 * to come first.
 */
#include "game/experiments/loading/Batch.h"

#include <algorithm>

#include "engine/data/Preferences.h"
#include "engine/device/Device.h"
#include "engine/time/Wait.h"
#include "game/abtest/Experiment.h"
#include "game/experiments/ABTestHelper.h"
#include "game/experiments/ExperimentHelper.h"
#include "game/experiments/loading/Loader.h"
#include "game/experiments/loading/State.h"
#include "game/foundation/constants/Events.h"
#include "game/foundation/constants/PreferenceKeys.h"

namespace ExperimentHelper {

// The service knows them in this order.
static std::vector<Constants::ABTestVariables::Experiment> ExperimentsOfThisPlayer() {
    using namespace Constants::ABTestVariables;
    using Constants::ABTestVariables::JigsawPuzzleInstance, Constants::ABTestVariables::StampCollectionInstance;
    // clang-format off
    std::vector<Experiment> all = {
            RemoteConfig, ProjectShild, ExploratoryPauses, ZuziruzUzazu, ZuziruzUzazuV2, ZuziruzUzazuV3, DailyBonus, GameStore,
            PersonalisedLevelTunning, PersonlisedLevelTunningV3Config, StampRewardConfig, ZerirarCastle, EndlessTreasures,
            MovieNight, EventForeshadow, WildRush, Lives, DummyExperiment, D0Optimisation, TimedNoAdsOffer, NoAdPopUpTrigger,
            TimedVozudOffer, StarterPack, RetryOptimisation, TableAlgoDifficulty, VozudChallengeV2, SkyDash,
            NewUserFlowImprovement, ZuziruzUzazuEarlyLevel, MonthlyPassV2, DailyBonusV2, VozudChallengeConfig, NudgeToSave,
            JigsawPuzzle, JigsawPuzzleInstance, StampCollectionInstance, XLEventsConfig, DaviDailyPuzzle, W2ECappingSlugData,
            NoAdsToggleSlugData, LapserGiftV2SlugData, W2EContinuationSlugData, W2ERecoverySlugData, LevelsExperimentSlugData,
            DevoreSlugData, FailOffer, VezavOrerezSlugData, VozudChallengeV3SlugData, TrainRace, NewUserGrantSlugData,
            _isBuyInUser ? NoBuyInEconomy : NoBuyInEconomyV2};
    // clang-format on
    // A newer live event needs no row above and comes last.
    for (const char* slug : Constants::Event::Slugs)
        if (std::ranges::find(all, std::string_view(slug), &Experiment::Slug) == all.end()) all.push_back({slug});
    return all;
}

// The list is made anew for each call, so a change of _isBuyInUser also changes which of the two
// economies is asked for.
ABTestSDK::GetAllVeriableRequest BuildGetAllVariableRequest() {
    ABTestSDK::GetAllVeriableRequest request;
    for (const auto& experiment : ExperimentsOfThisPlayer())
        request.Variables.push_back(
            {experiment.Slug, experiment.LatestVersion(), experiment.VariantIds(), experiment.DefaultFilePaths()});
    return request;
}

std::optional<std::vector<std::string>> GetDefaultPathsBySlug(const std::string& slug) {
    for (const auto& experiment : ExperimentsOfThisPlayer())
        if (experiment.Slug == slug) return experiment.DefaultFilePaths();
    // No result means that the slug isn't on this player's list, which differs from an experiment
    // with an empty list of paths.
    return {};
}

static Task<bool> Fetch() try {
    const bool shouldRefreshSegment = IsNewAppVersion();
    // A new app version refreshes segment and variables; a campaign alone refreshes just the
    // variables.
    const bool shouldRefresh = shouldRefreshSegment || ABTestHelper::isValidatingCampaign || IsCampaignExperimentFetchPending;
    if (!ShouldFetchData()) co_return false;
    const bool isFetched = co_await ABTestSDK::ABTestManager::Instance().GetAllVariablesAsync(
        BuildGetAllVariableRequest(), shouldRefresh, shouldRefreshSegment);
    // Stays as it was when the call above throws or the fetch is skipped.
    isClientRefreshed = isFetched && shouldRefresh;
    // Without a forced refresh, an unsuccessful fetch still counts as success; with one, it counts
    // as failure. An exception counts as failure in both cases.
    co_return isFetched || !shouldRefresh;
} catch (const std::exception&) {
    co_return false;
}

Task<bool> FetchAllVariables() {
    const bool isFetched = co_await Fetch();
    // Also reached when ShouldFetchData said no, since Fetch returns false for that too.
    if (!isFetched && IsServiceMandatory()) throw std::runtime_error("FetchAllVariables failed");
    co_return isFetched;
}

Task<> LoadVariableValues() {
    // Asked once, before the loads, so that the loaders share one answer and the version is stored
    // only after a run that did refresh.
    const bool shouldRefresh = IsNewAppVersion();
    // The loader for Lives is left out under this same condition, so nothing else here would clear
    // a value held from before.
    if (!ShouldFetchLifeExperiment()) _livesValue.Held = nullptr;
    std::vector<Task<>> loads;
    loads.push_back(LoadRemoteData(shouldRefresh));
    for (const Loader& loader : Loaders())
        if (loader.IsWanted()) loads.push_back(loader.Load(shouldRefresh));
    co_await All(std::move(loads));

    // Only now: a load that failed is done again at the next start.
    if (!shouldRefresh) co_return;
    _currentAppVersion = Device::Facts().AppVersion;
    Preferences::SetText(Constants::PlayerPrefsKeys::CURRENT_APP_VERSION, _currentAppVersion);
}

}
