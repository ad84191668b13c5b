#pragma once

#include <functional>
#include <optional>

#include "engine/outside/Purchases.h"
#include "engine/scene/Component.h"
#include "game/experiments/StorePack.h"

class Canvas;
class MonthlyPassStorePackUI;
class StorePackUI;

// How a purchase began. What the service delivers while nobody waits for it (StoreCallback) only goes into the record; the home
// screen hands it over (AutoOpen).
ENUM(PurchaseTriggerSource, None, BuyButton, StoreCallback, AutoOpen)
// What a player comes for stands first on each tile.
ENUM(OpenIndent, None, Coin, Stamp)

// The only way to buy, one purchase at a time: `StoreConfig::Instance->Buy(pack)`. What is paid is saved in the player's record
// before the service hears that it has arrived, and leaves the record in the save that grants it.
class StoreConfig : public Component {
public:
    static inline Ref<StoreConfig> Instance;

    // ---- Setting up the service: StoreConfig.cpp. The static ones do nothing where there is no store. ----

    static bool IsInitialized();
    static void InitializePurchase();
    static void FetchTreasures();          // those that the service wasn't asked for yet
    bool ShouldReInitializeStore() const;  // each failed attempt makes the wait longer
    void RegisterInitAction(std::function<void()> successAction, std::function<void()> failureAction);
    Task<> CheckForInitialize();  // gives up for a player who waits
    void OnInitialized();
    void OnInitializeFailed(const std::string& message);

    static std::string GetLocalizePrice(const std::string& key, const std::string& defaultPrice);
    static std::string GetOfferLocalizePrice(const std::string& text);  // doubled

    // ---- Buying: StoreConfig.Purchase.cpp ----

    static List<StorePack> Packs();
    static Shared<StorePack> FindPack(const std::string& id);  // a copy of the store list's; absent when that has none
    static bool IsVozudOffer(const std::string& id);
    static bool IsStarterPack(const std::string& id);
    static bool IsNoAdsOffer(const std::string& id);
    static bool IsPass(const std::string& id);
    static bool IsTreasure(const std::string& id);
    static bool IsNextTreasure(const std::string& id);  // it is its turn on the player's trail

    void Buy(Shared<StorePack> storePack);  // all that a buy button does: the processing view, the two below, BuyConsumable
    Shared<StorePack> CurrentPurchasingProduct;
    ::PurchaseTriggerSource PurchaseTriggerSource = ::PurchaseTriggerSource::None;
    void BuyConsumable(Shared<StorePack> storePack);
    void BuyProductID(const std::string& productId);  // for the premium spin, which is no pack
    static void LogPurchaseInit(const std::string& productId);

    // What the service answers
    void ProcessPendingPurchase(const Purchases::Order& order);
    void OnPurchaseFailed(const Purchases::FailedOrder& failedOrder);
    void OnPurchaseDeferred(const Purchases::Order& order);
    bool RecoverDuplicate(const std::string& productId);  // it was paid before; tells whether the player gets it now
    static bool WasProcessed(const std::string& transactionId);

    // Paid, and not granted yet
    void RemovePendingPurchaseFromUserData();  // it saves; inside a Pay or OneSave, together with the grant
    static Shared<StorePack> GetPendingPurchaseFromUserData();
    // What can be owned only once counts as the player's: buying it again hands over what waits.
    static Shared<StorePack> FindOwned(const std::string& id);

    void ResetPurchaseProcess();  // calls those who wait for the store, and ends the purchase
    void EndPurchase();
    bool IsProcessingPurchaseInUI = false;
    static inline bool CanRemoveStoreListener = true;  // a listener of StoreUI::StoreEvents clears it to be called once more

    // ---- Handing over: StoreConfig.Grant.cpp ----

    void ShowPurchaseOnDashboardStart();
    void RestorePurchase();  // rewards that were shown, but not added, when the game ended
    static bool IsInvalidTreasureTrailPurchase(const std::string& productID);

    // ---- The tiles: StoreConfig.Tiles.cpp ----

    static void UpdateStore();   // the same tiles anew
    static void ResetStoreUI();  // all of them, with what the packs hold for this player now
    void SetStore(const std::optional<List<StorePack>>& filteredPacks, bool shouldExtendView, OpenIndent openIndent);
    void UpdateStoreProducts();  // which of them are on sale
    static bool IsStarterPackOfferActive();
    List<Ref<StorePackUI>> ExtendedStorePacks, StorePacksSmall;
    List<Ref<MonthlyPassStorePackUI>> MonthlyPassStorePacksUI;  // the pass small and extended, then the XL pass

    // Only envelopes, above the stamp album. The caller has built their tiles with SetStore.
    void OpenStoreWithFilteredPacks(bool fromStampCollection);
    void ResetStoreOverlays();
    void ResetStoreFlags();
    bool isFromStampCollection = false;

private:
    enum class Notice { NoConnection, Cancelled, Pending };

    void OnCreate() override;

    static void OnPurchaseDelivered(const Purchases::Order& order, Shared<StorePack> pack);
    void ProductSucess(Shared<StorePack> pack);

    Task<> EndWithoutPurchase(Notice notice);
    Task<> RestoreWantToContinueAfterStoreStateClose();
    Task<> OnPurchaseComplete();
    Task<> OnSuccessComplete(bool isForEvent);
    Task<> HandOverToEvent(std::string id);
    Task<> OnSpinPurchaseComplete();
    Task<> SpinAtHome();

    void ClearStorePackUI();
    void AddPassTiles();
    void AddTiles(const StorePack& pack, int position, int& smallCoinCount);
    Ref<SceneObject> GetFromPool(const std::string& productId, const std::string& look, Ref<SceneObject> parent);
    List<Ref<StorePackUI>> TilesOf(const std::string& id) const;
    List<Ref<StorePackUI>> SmallTilesOfNoOffer() const;
    void ShowStorePackUI(const std::string& id, bool isShown);
    void UpdatePassTiles();
    void UpdateNoAdsTiles();
    void UpdateOfferTiles();
    void Raise(Ref<SceneObject> object, int order);

    std::function<void()> successInitAction, failureInitAction;
    int initiliazeAttemptNumber = 0;
    int64_t initilizeStartTime = 0;    // Unix milliseconds
    std::string askedFor_;             // the product about which the service's answer is awaited
    bool hasPassedOverOrder_ = false;  // it came during another purchase, and is asked for again afterwards

    Ref<SceneObject> ComboPackParent = InScene("ComboPackParent"), CoinPackParent = InScene("CoinPackParent");
    Ref<SceneObject> ComboPackParentExpandedView = InScene("ComboPackParentExpandedView");
    Ref<SceneObject> CoinPackParentExpandedView = InScene("CoinPackParentExpandedView");
    Ref<SceneObject> SpareTiles = InScene("SpareTiles");
    std::optional<List<StorePack>> filteredPacks_;     // while only these have tiles
    std::vector<std::pair<Ref<Canvas>, int>> raised_;  // with the orders that they had
};
