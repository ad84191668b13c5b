#include "game/store/StoreManager.h"

#include "engine/data/Log.h"
#include "engine/data/Problem.h"
#include "game/analytics/AnalyticsSDK.h"
#include "game/foundation/Persist.h"
#include "game/foundation/constants/AnalyticsEvents.h"
#include "game/foundation/constants/Store.h"
#include "game/store/StoreConfig.h"

COMPONENT(StoreManager);

static constexpr auto k_Environment = "production";
static constexpr Purchases::Patience ForProducts{.FirstSeconds = 1, .LongestSeconds = 15, .Factor = 2, .Attempts = 5};
static constexpr Purchases::Patience AfterDisconnection{.FirstSeconds = 2, .LongestSeconds = 60, .Factor = 2};

void StoreManager::OnCreate() {
    if (!Persist(*this)) return SceneObject::Destroy(Object());
    Purchases& service = Purchases::Service();
    service.ProductsFetched.Add(this, &StoreManager::OnInitialProductsFetched);
    service.ProductsFetchFailed.Add(this, &StoreManager::OnInitialProductsFetchFailed);
    service.Failed.Add(this, &StoreManager::OnPurchaseFailed);
    service.Pending.Add(this, [](const Purchases::Order& order) {
        if (StoreConfig::Instance) StoreConfig::Instance->ProcessPendingPurchase(order);
    });
    service.Deferred.Add(this, [](const Purchases::Order& order) {
        if (StoreConfig::Instance) StoreConfig::Instance->OnPurchaseDeferred(order);
    });
}

// ---- Setting up ----

Task<> StoreManager::InitializeAsync(List<std::string> productIds) try {
    if (isInitialized || isInitializing) co_return;
    isInitializing = true;
    Purchases& service = Purchases::Service();
    co_await service.Initialize(k_Environment);
    co_await service.Connect(AfterDisconnection);
    FetchProducts(std::move(productIds));
} catch (...) {
    Fail(MessageOf());
}

void StoreManager::FetchProducts(List<std::string> ids) { Purchases::Service().FetchProducts(std::move(ids), ForProducts); }

void StoreManager::OnInitialProductsFetched(List<Purchases::Product> products) {
    Purchases::Service().FetchPurchases();
    if (products.empty()) return Fail("No products were fetched");
    for (const Purchases::Product& product : products) Log::Info("Fetched {}", product.Id);
    if (StoreConfig::Instance && !isInitialized) StoreConfig::Instance->OnInitialized();
}

void StoreManager::OnInitialProductsFetchFailed(std::string failure) {
    Purchases& service = Purchases::Service();
    // The store does without the products that are missing, as long as there are others. Once it is open, it only asks for more.
    const bool hasOthers = isInitialized || failure == Constants::Error::RETREIVE_PRODUCTS_SUBSET_ERROR;
    if (hasOthers && !service.Products().empty()) return OnInitialProductsFetched(service.Products());
    service.FetchPurchases();
    Fail(failure);
}

void StoreManager::Fail(const std::string& message) {
    isInitialized = isInitializing = false;
    if (StoreConfig::Instance) StoreConfig::Instance->OnInitializeFailed(message);
}

// ---- Products and orders ----

const Purchases::Product* StoreManager::FindProduct(const std::string& productId) {
    return Purchases::Service().Products().Find([&](const Purchases::Product& product) { return product.Id == productId; });
}

const Purchases::Order* StoreManager::FindPendingOrder(const std::string& productId) {
    return Purchases::Service().PendingOrders().Find(
        [&](const Purchases::Order& order) { return !order.Cart.empty() && order.Cart[0].Id == productId; });
}

void StoreManager::OnPurchaseFailed(Purchases::FailedOrder failedOrder) {
    if (!StoreConfig::Instance) return;
    if (StoreConfig::WasProcessed(failedOrder.TransactionId))
        AnalyticsSDK::LogActivityEvent(Constants::AnalyticsEvents::DEV_EVENT,
                                       {.kingdom = "Duplicate Transaction Alert " + failedOrder.TransactionId});
    const bool isDuplicate = failedOrder.Reason == PurchaseFailure::DuplicateTransaction && !failedOrder.Cart.empty();
    if (isDuplicate && StoreConfig::Instance->RecoverDuplicate(failedOrder.Cart[0].Id)) return;
    StoreConfig::Instance->OnPurchaseFailed(failedOrder);
}
