#pragma once

#include <functional>
#include <optional>

#include "engine/scene/Component.h"
#include "engine/scene/Event.h"
#include "game/playerdata/remoteconfig/SpecialPowers.h"

class Button;
class FadeGroup;
class Image;
class Payment;
class ScrollView;
class StoreProcessingView;
class StoreReward;
class Text;
struct StorePack;

// The store screen, and all that the player sees around a purchase. There is one for the whole run, at home and in levels.
class StoreUI : public Component {
public:
    static inline Ref<StoreUI> Instance;

    // ---- Opening and closing: StoreUI.cpp ----

    void OnPurchaseButtonClick() { ShowStore(true); }
    void ShowStore(bool isButtonClick);
    // Sets up the service behind the processing view, and asks to try again when that fails. The action runs once it is ready,
    // with the view still up; without one the store opens.
    void InitializeStore(std::function<void()> successAction = nullptr);
    void CloseStore(bool shouldInvokeStoreEvents);
    void OnCloseStoreClicked();
    void OnMoreButtonClick();
    void ShowList(bool isExtended);

    // For who sent the player here and goes on afterwards, whether something was bought or not. Each listener is called once.
    Event<> StoreEvents, OnStoreClosedEvent;
    int StoreEventListenerCounts = 0;
    void RunStoreEvents();
    void RunStoreClosedEvent();
    void ReturnToLostLevel();

    Ref<SceneObject> Store = InScene("Store");
    Ref<::StoreProcessingView> StoreProcessingView = InScene("StoreProcessingView");
    void ShowProcessingView(bool isShown);
    bool IsProcessingViewShown() const;
    // From the tap that opens it until it is closed, and what was bought is handed over. What would take the player out of the
    // level waits so long.
    static bool IsVisited() {
        return Instance && (Instance->IsProcessingViewShown() || Instance->Store->IsActive() || Instance->StoreState->IsActive());
    }

    // ---- The result of a purchase, and its rewards: StoreUI.Result.cpp ----

    void OnOpenStoreState(const std::string& InfoText, const std::string& HeaderText, bool IsSuccess);
    Running OnCloseStoreState(std::function<void()> action = nullptr);
    void OnCloseStoreStateClicked();  // a success isn't closed away before it is granted
    void EnableSuccessTickView();
    void AddRewardsToSuccessView(Shared<StorePack> storePack);
    static Shared<StorePack> MoveCoinsRewardToMiddle(Shared<StorePack> storePack);
    void ShowSuccessRewards();
    void OnRewardsScreenContinueButtonClick();
    // Grants the pack being bought, unless that was done, and ends the purchase. At home the flight of the rewards calls it.
    void AddRewardsToUserAccount();

    Ref<StoreReward> GetStoreRewardFromPool(Ref<SceneObject> parent);
    static void ReturnStoreRewardToPool(Ref<StoreReward> storeReward);

    Ref<SceneObject> StoreState = InScene("StoreState");

    // ---- A booster for coins: StoreUI.Boosters.cpp ----

    void OnLocalStoreOpen(FirebaseData::SpecialPowers powers, bool isFromDaviPopup);
    void OnLocalBuyClicked();
    void OnLocalCloseClicked();
    void RedirectToStart();
    std::string GetCurrentBoosterName() const;
    void ResetCurrentBooster() { currentPower.reset(); }

private:
    void OnCreate() override;

    void UpdateShopHeaderAndFooter();
    void OnStoreClosed(bool shouldInvokeStoreEvents);
    Ref<SceneObject> ShowNoInternet();
    Ref<SceneObject> ShowRetryInitPopup();
    Task<> RetryOrGiveUp(Ref<SceneObject> notice, std::function<void()> successAction);

    void InitializeStoreRewardPool();
    void CloseOverlay();
    Payment GrantPack();

    void CloseLocalStore(std::function<void()> next);
    bool BuyIfAffordable(FirebaseData::SpecialPowers power);
    Task<> OnLocalBuyComplete(FirebaseData::SpecialPowers Data);
    void ShowLevelStart();

    Ref<FadeGroup> Stall = InScene("Store/Stall");
    Ref<ScrollView> ContentRect = InScene("ContentRect"), ContentRectExtended = InScene("ContentRectExtended");
    Ref<Text> StoreHeaderText = InScene("StoreHeader/Title");
    Ref<SceneObject> RemoveAdsText = InScene("RemoveAdsText"), shopFooterText = InScene("shopFooterText");
    Running initializeRoutine;
    bool isRetryAsked_ = false;

    Ref<Text> StoreResultHeaderText = InScene("StoreResultHeader/Title"), StoreResultText = InScene("StoreResultText");
    Ref<SceneObject> StoreSuccessView = InScene("StoreSuccessView"), StoreFailureView = InScene("StoreFailureView");
    Ref<SceneObject> StoreSuccessTickView = InScene("StoreSuccessTickView");
    Ref<SceneObject> StoreSuccessRewardsView = InScene("StoreSuccessRewardsView");
    Ref<SceneObject> StoreSuccessContinueButton = InScene("StoreSuccessContinueButton");
    bool isPackGranted_ = false;

    Ref<SceneObject> LocalStore = InScene("LocalStore");
    Ref<Text> LocalStoreHeaderText = InScene("LocalStoreHeader/Title"), LocalStoreInfoText = InScene("LocalStoreInfoText");
    Ref<Text> LocalCountText = InScene("LocalCountText"), LocalPriceText = InScene("LocalBuyButton/Label");
    Ref<Image> LocalStoreIcon = InScene("LocalStoreIcon");
    Ref<Button> LocalBuyButton = InScene("LocalBuyButton");
    std::optional<FirebaseData::SpecialPowers> currentPower;
    bool _isFromDaviPopup = false;
    Running levelStartComes_;
};
