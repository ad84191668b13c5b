#include "game/experiments/ExperimentHelper.h"

#include "engine/data/Preferences.h"
#include "engine/device/Device.h"
#include "engine/time/Running.h"
#include "game/analytics/AnalyticsSDK.h"
#include "game/experiments/ABTestHelper.h"
#include "game/experiments/GameStoreValue.h"
#include "game/experiments/LevelPacks.h"
#include "game/experiments/LiveEvents.h"
#include "game/experiments/loading/ExperimentAnalyticsTracker.h"
#include "game/experiments/loading/State.h"
#include "game/foundation/AppVersion.h"
#include "game/foundation/Launch.h"
#include "game/foundation/constants/AnalyticsEvents.h"
#include "game/foundation/constants/PreferenceKeys.h"
#include "game/playerdata/FirebaseConfig.h"

namespace ExperimentHelper {

namespace Keys = Constants::PlayerPrefsKeys;

static bool _isUserInSignInProcess = false;
static bool isFetchedAllVariable = false, isLoadedVariableValues = false, isLoadedEventsRemoteData = false;

// ---- Who is playing ----

static UserType EconomyOfPlayer() { return _isBuyInUser ? UserType::BUY_IN : UserType::NO_BUY_IN; }

void Init() {
    _currentAppVersion = Preferences::GetText(Keys::CURRENT_APP_VERSION);
    _baseAppVersion = Preferences::GetText(Keys::BASE_APP_VERSION);
    if (!_baseAppVersion.empty()) SetBaseAppVersion(_baseAppVersion);
    SetIsBuyInUser(Preferences::GetInt(Keys::IS_BUY_IN_USER));
    _isUserInSignInProcess = Preferences::GetInt(Keys::IS_USER_IN_SIGN_IN_PROCESS) == 1;
    _isLifeExperimentFetched = Preferences::Has(Keys::IS_LIFE_APPLICABLE);
    _isLifeEnabled = Preferences::GetInt(Keys::IS_LIFE_APPLICABLE) == 1;
    CurrentUserType = EconomyOfPlayer();
    Start(ExperimentAnalyticsTracker::Load());
}

void SetBaseAppVersion(const std::string& baseAppVersion) {
    _baseAppVersion = AppVersion::Parse(baseAppVersion) ? baseAppVersion : Device::Facts().AppVersion;
}

void SetIsBuyInUser(int isBuyInUser) {
    if (_isBuyInUser == (isBuyInUser == 1)) return;
    _isBuyInUser = isBuyInUser == 1;
    CurrentUserType = EconomyOfPlayer();
}

void SetCurrentAppVersion(const std::string& version) { _currentAppVersion = version; }
void SetIsUserInSignInProcess(bool status) { _isUserInSignInProcess = status; }

// ---- Loading ----

static bool ShouldLoadData() {
    return Launch::Current.IsUnderWay || ABTestHelper::isValidatingCampaign || _isUserInSignInProcess;
}

namespace {

// Tells analytics how long each step took, and the caller that another one is over.
struct Steps {
    std::function<void()> UpdateProgress;
    int64_t StartTime = AnalyticsSDK::Now();

    void Fetched() { Finish("Fetch all completed", isFetchedAllVariable); }
    void ValuesLoaded() { Finish("Fetch load variable completed", isLoadedVariableValues); }
    void EventsLoaded() { Finish("Fetch load zuziruz uzazu completed", isLoadedEventsRemoteData); }

    void Finish(const char* step, bool& hasRun) {
        hasRun = true;
        AnalyticsSDK::LogActivityEvent(Constants::AnalyticsEvents::DEV_EVENT, {.kingdom = "Configure",
                                                                               .phylum = step,
                                                                               .analyticsClass = std::to_string(StartTime),
                                                                               .order = AnalyticsSDK::NowText()});
        Advance();
        StartTime = AnalyticsSDK::Now();
    }
    void Advance() const {
        if (UpdateProgress) UpdateProgress();
    }
};

}

void SetExperimentData() {
    if (IsLivesApplicable()) CurrentUserType = UserType::NO_BUY_IN_WITH_LIVES;
    FirebaseConfig::Instance->SetRemoteConfigValueFromExperiment();
    if (const auto store = GetGameStoreValue()) store->SetStorePackForUser(CurrentUserType);
    FirebaseConfig::Instance->RestoreData();
    FirebaseConfig::Instance->CheckAndLogRemoteConfigVersionUpdate();
}

static void BringIntoForce(const Steps& steps) {
    UpdateDataForNoBuyIn();
    SetExperimentData();
    steps.Advance();
    DownloadAndUpdateVariableValues();
    steps.Advance();
}

Task<> Configure(bool isSwitching, std::function<void()> updateProgress) {
    Steps steps{std::move(updateProgress)};
    isAuthSwitching = isSwitching;
    if (isAuthSwitching) co_await ExperimentAnalyticsTracker::Reload();
    isUpdateMode = IsNewAppVersion();
    if (ShouldLoadData() || !isFetchedAllVariable) try {
            co_await FetchAllVariables();
        } catch (...) {
            OnConfigureFailed();
            throw;
        }
    steps.Fetched();
    if (ShouldLoadData() || !isLoadedVariableValues) co_await LoadVariableValues();
    steps.ValuesLoaded();
    if (ShouldLoadData() || !isLoadedEventsRemoteData) {
        const auto events = co_await LoadEventsRemoteData(ShouldFetchData());
        GetEndlessTreasuresEventValue(events);
        GetJigsawPuzzleEventValue(events);
        SetKingsLeaderEventValue(events);
    }
    co_await ExperimentAnalyticsTracker::Instance().Save();
    steps.EventsLoaded();
    BringIntoForce(steps);
    isAuthSwitching = false;
}

Task<> FetchExperimentData() try {
    if (co_await FetchAllVariables()) IsCampaignExperimentFetchPending = false;
} catch (...) {
    AnalyticsSDK::LogException("FetchExperimentData");
}

Task<> LoadExperimentData() try {
    Steps steps;
    co_await LoadVariableValues();
    steps.ValuesLoaded();
    co_await LoadEventsRemoteData(true);
    steps.EventsLoaded();
    co_await ExperimentAnalyticsTracker::Instance().Save();
    BringIntoForce(steps);
    IsCampaignExperimentLoadPending = false;
} catch (...) {
    AnalyticsSDK::LogException("LoadExperimentData");
}

}
