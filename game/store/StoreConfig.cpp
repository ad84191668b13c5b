#include "game/store/StoreConfig.h"

#include "engine/content/Strings.h"
#include "engine/data/Preferences.h"
#include "game/analytics/AnalyticsSDK.h"
#include "game/experiments/ExperimentHelper.h"
#include "game/experiments/StorePack.h"
#include "game/foundation/Enlist.h"
#include "game/foundation/Extends.h"
#include "game/foundation/constants/AnalyticsEvents.h"
#include "game/foundation/constants/AnalyticsWords.h"
#include "game/foundation/constants/PreferenceKeys.h"
#include "game/foundation/constants/Store.h"
#include "game/screens/StackManager.h"
#include "game/store/PackTexts.h"
#include "game/store/PurchaseEvents.h"
#include "game/store/StoreManager.h"

using namespace Constants::Store::Products;
using AnalyticsSDK::LogActivityEvent;
using Constants::PlayerPrefsKeys::LAST_STORE_FETCH_FAIL_TIME;
namespace Events = Constants::AnalyticsEvents;
namespace Words = Constants::AnalyticsConstants;

COMPONENT(StoreConfig);

ENLIST(StackManager::BackKeyHolds, [] { return StoreConfig::Instance && StoreConfig::Instance->IsProcessingPurchaseInUI; });

static constexpr int64_t reinitializeTimeoutMiliseconds = 180'000;
static constexpr double initWaitTimeInSeconds = 10;

using AnalyticsSDK::Now;

static void LogSetUp(const char* step, const char* outcome, std::optional<float> value2 = {}) {
    const auto text = [](bool flag) { return flag ? "True" : "False"; };
    const StoreManager& service = *StoreManager::Instance;
    LogActivityEvent(Events::DEV_EVENT, {.kingdom = step,
                                         .phylum = outcome,
                                         .analyticsClass = text(service.isInitialized),
                                         .order = text(service.isInitializing),
                                         .family = AnalyticsSDK::NowText(),
                                         .value2 = value2});
}

// The action may register the next one.
static void RunIfSet(std::function<void()> action) {
    if (action) action();
}

// StoreUI, on the same object, keeps it across scenes.
void StoreConfig::OnCreate() {
    if (Instance) return;
    Instance = this;
    Strings::Changed.Add(this, [] { UpdateStore(); });
}

// ---- Setting up ----

bool StoreConfig::IsInitialized() { return Instance && StoreManager::Instance && StoreManager::Instance->isInitialized; }

void StoreConfig::RegisterInitAction(std::function<void()> successAction, std::function<void()> failureAction) {
    successInitAction = std::move(successAction);
    failureInitAction = std::move(failureAction);
}

static List<std::string> ProductIDs() {
    List<std::string> ids;
    const auto add = [&](const std::string& id) {
        if (!id.empty() && !ids.Contains(id)) ids.Add(id);
    };
    for (const StorePack& pack : ExperimentHelper::GetGameStorePacks()) add(pack.id);
    for (const char* id : {PremiumSpinWheelID, MonthlyPassID, XLMonthlyPassID, NoAdsOfferID, NoAdsID, VozudOfferTimed1,
                           VozudOfferTimed2, StarterPackID})
        add(id);
    for (const std::string& id : ExperimentHelper::GetEndlessTreasuresPackIds()) add(id);
    return ids;
}

void StoreConfig::InitializePurchase() {
    if (!Instance) return;
    StoreConfig& store = *Instance;
    StoreManager& service = *StoreManager::Instance;
    if (service.isInitialized) return RunIfSet(store.successInitAction);
    if (service.isInitializing) {
        LogSetUp("InitializePurchase", "Fail");
        return RunIfSet(store.failureInitAction);
    }
    ++store.initiliazeAttemptNumber;
    store.initilizeStartTime = Now();
    LogSetUp("InitializePurchase", "Started");
    service.Run(service.InitializeAsync(ProductIDs()));
}

// A trail goes on with the packs with which it began. Which these are turns out only when the live events are there, and a paid
// one that was delivered before them is still waiting.
void StoreConfig::FetchTreasures() {
    if (!IsInitialized()) return;
    List<std::string> ids = ExperimentHelper::GetEndlessTreasuresPackIds();
    ids.RemoveWhere([](const std::string& id) { return StoreManager::FindProduct(id) != nullptr; });
    if (ids.empty())
        Purchases::Service().FetchPurchases();
    else
        StoreManager::Instance->FetchProducts(std::move(ids));  // which delivers it too
}

void StoreConfig::OnInitialized() {
    const auto elapsed = float(Now() - initilizeStartTime);
    LogActivityEvent(Events::DEV_EVENT,
                     {.kingdom = Words::SPLASH_TIMING, .phylum = "StoreConfig.InitializePurchase", .value2 = elapsed});
    LogActivityEvent(
        Events::INITIALIZE,
        {.kingdom = Words::Home::SHOP, .phylum = Words::Home::SUCCESSFUL, .value = initiliazeAttemptNumber, .value2 = elapsed});
    StoreManager::Instance->isInitialized = true;
    StoreManager::Instance->isInitializing = false;
    FetchTreasures();
    UpdateStore();
    RunIfSet(std::exchange(successInitAction, nullptr));
}

void StoreConfig::OnInitializeFailed(const std::string& message) {
    LogActivityEvent(Events::INITIALIZE, {.kingdom = Words::Home::SHOP,
                                          .phylum = Words::FAILED,
                                          .value = initiliazeAttemptNumber,
                                          .value2 = float(Now() - initilizeStartTime),
                                          .value3 = message});
    Preferences::SetText(LAST_STORE_FETCH_FAIL_TIME, std::to_string(Now()));
    RunIfSet(std::exchange(failureInitAction, nullptr));
}

Task<> StoreConfig::CheckForInitialize() {
    co_await RealSeconds(initWaitTimeInSeconds);
    if (!StoreManager::Instance->isInitializing) co_return;
    LogSetUp("CheckForInitialize", "Fail", float(initilizeStartTime));
    StoreManager::Instance->isInitializing = false;
    successInitAction = nullptr;
    RunIfSet(std::exchange(failureInitAction, nullptr));
}

bool StoreConfig::ShouldReInitializeStore() const {
    const int64_t sinceFailure = Now() - Extends::LongConversion(Preferences::GetText(LAST_STORE_FETCH_FAIL_TIME));
    return !IsInitialized() && sinceFailure >= reinitializeTimeoutMiliseconds * initiliazeAttemptNumber;
}

// ---- Prices ----

std::string StoreConfig::GetLocalizePrice(const std::string& key, const std::string& defaultPrice) {
    const Purchases::Product* product = IsInitialized() ? StoreManager::FindProduct(key) : nullptr;
    return product && !product->Description.empty() ? product->PriceText : defaultPrice;
}

std::string StoreConfig::GetOfferLocalizePrice(const std::string& text) { return PackTexts::Doubled(text); }
