#pragma once

#include "engine/outside/Purchases.h"
#include "engine/scene/Component.h"

// The game's line to the purchase service: sets it up, and passes on what it says to StoreConfig. It outlasts a change of
// account.
class StoreManager : public Component {
public:
    static inline Ref<StoreManager> Instance;

    bool isInitializing = false, isInitialized = false;
    // However it ends, StoreConfig hears of it.
    Task<> InitializeAsync(List<std::string> productIds);

    void FetchProducts(List<std::string> ids);

    static const Purchases::Product* FindProduct(const std::string& productId);  // none when the service doesn't list it
    static const Purchases::Order* FindPendingOrder(const std::string& productId);

private:
    void OnCreate() override;
    void OnInitialProductsFetched(List<Purchases::Product> products);
    void OnInitialProductsFetchFailed(std::string failure);
    void OnPurchaseFailed(Purchases::FailedOrder failedOrder);
    void Fail(const std::string& message);
};
