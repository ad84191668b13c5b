#include "game/store/StoreUI.h"
#include "engine/content/Templates.h"
#include "engine/motion/Animator.h"
#include "engine/motion/Tween.h"
#include "engine/ui/Text.h"
#include "game/analytics/AnalyticsSDK.h"
#include "game/dashboard/DashboardUI.h"
#include "game/dashboard/autoopen/DashboardAutoOpen.h"
#include "game/dashboard/rewards/StoreRewards.h"
#include "game/device/AudioManager.h"
#include "game/experiments/FailOfferExperimentHelper.h"
#include "game/experiments/StorePack.h"
#include "game/foundation/constants/AnalyticsWords.h"
#include "game/foundation/constants/Pools.h"
#include "game/foundation/constants/Rewards.h"
#include "game/foundation/pools/ObjectPoolManager.h"
#include "game/rewards/Payment.h"
#include "game/screens/Closing.h"
#include "game/screens/Popups.h"
#include "game/screens/ProcessConfig.h"
#include "game/store/NoAdsToggle.h"
#include "game/store/PurchaseEvents.h"
#include "game/store/StoreConfig.h"
#include "game/store/StoreReward.h"

using Constants::PoolKeys::STORE_REWARD;
namespace Words = Constants::AnalyticsConstants;

static constexpr auto RewardsTemplate = "Store/Reward";

// ---- The result ----

void StoreUI::OnOpenStoreState(const std::string& InfoText, const std::string& HeaderText, bool IsSuccess) {
    ShowProcessingView(false);
    StoreSuccessView->SetActive(IsSuccess);
    StoreFailureView->SetActive(!IsSuccess);
    StoreResultText->SetText(InfoText);
    StoreResultHeaderText->SetText(HeaderText);
    AudioManager::Instance->OnPopupOpenSound(0);
    Extends::OpenPopup(StoreState);
    StoreState->Get<Animator>()->Play(IsSuccess ? "Success" : "Failure");
    if (!IsSuccess) AnalyticsSDK::LogUIViewedEvent(Words::Home::PURCHASE_FAILED);
}

Running StoreUI::OnCloseStoreState(std::function<void()> action) { return Extends::ClosePopup(StoreState, std::move(action)); }

void StoreUI::OnCloseStoreStateClicked() {
    if (StoreSuccessView->IsActive() || ProcessConfig::Instance->IsPopupProcessing) return;
    PurchaseEvents::LogResultClosed(Words::Home::PURCHASE_FAILED);
    Closing::ClickAndCloseSound();
    OnCloseStoreState([] { StoreConfig::Instance->ResetPurchaseProcess(); });
}

// ---- The rewards of a pack ----

void StoreUI::EnableSuccessTickView() {
    StoreSuccessTickView->SetActive(true);
    StoreSuccessRewardsView->SetActive(false);
    StoreSuccessContinueButton->SetActive(false);
}

Shared<StorePack> StoreUI::MoveCoinsRewardToMiddle(Shared<StorePack> storePack) {
    if (!storePack || storePack->items.empty()) return storePack;
    const auto copy = MakeShared<StorePack>(StorePack{.id = storePack->id, .price = storePack->price, .items = storePack->items});
    const auto first = copy->items.begin();
    std::rotate(first, first + 1, first + 1 + (copy->items.Count() - 1) / 2);
    return copy;
}

void StoreUI::AddRewardsToSuccessView(Shared<StorePack> storePack) {
    EnableSuccessTickView();
    isPackGranted_ = false;
    const Shared<StorePack> pack = StoreConfig::Instance->CurrentPurchasingProduct = MoveCoinsRewardToMiddle(storePack);
    for (const PackItem& item : pack->items) GetStoreRewardFromPool(StoreSuccessRewardsView)->Setup(item);
    if (DashboardUI::Instance) StoreRewards::OfScene()->AddRewardsToSuccessView(*pack);
}

void StoreUI::ShowSuccessRewards() {
    StoreSuccessTickView->SetActive(false);
    StoreSuccessRewardsView->SetActive(true);
    StoreSuccessContinueButton->SetActive(true);
    double delay = 0;
    for (SceneObject* tile : StoreSuccessRewardsView->Children())
        ScaleTo(tile->Child(0), 1, 0.3, Ease::OutBack).From(0).After(std::exchange(delay, delay + 0.06));
    AudioManager::Instance->PlayRewardScreenOpenSound();
}

Ref<StoreReward> StoreUI::GetStoreRewardFromPool(Ref<SceneObject> parent) {
    InitializeStoreRewardPool();
    const Ref<SceneObject> pooled =
        ObjectPoolManager::Instance ? ObjectPoolManager::Instance->GetFromPool(STORE_REWARD, parent) : nullptr;
    return (pooled ? pooled : Templates::Make(RewardsTemplate, parent))->Get<StoreReward>();
}

void StoreUI::ReturnStoreRewardToPool(Ref<StoreReward> storeReward) {
    if (storeReward) storeReward->ReturnToPool();
}

// When it is needed: a change of scene empties all pools.
void StoreUI::InitializeStoreRewardPool() {
    const Ref<ObjectPoolManager>& pools = ObjectPoolManager::Instance;
    if (!pools || pools->PoolExists(STORE_REWARD)) return;
    pools->CreatePool(STORE_REWARD, Templates::Find(RewardsTemplate), 5, 50);
    pools->PreWarmPool(STORE_REWARD);
}

// ---- Continue ----

void StoreUI::OnRewardsScreenContinueButtonClick() {
    PurchaseEvents::LogResultClosed(Words::Home::PURCHASE_SUCCESSFUL);
    AudioManager::Instance->OnButtonClick();
    OnCloseStoreState([this] { CloseOverlay(); });
}

void StoreUI::CloseOverlay() {
    for (const Ref<StoreReward>& tile : StoreSuccessRewardsView->GetAllBelow<StoreReward>()) tile->ReturnToPool();
    if (DashboardUI::Instance) {
        StoreRewards::OfScene()->ShowRewardsView(GrantPack());
        return;
    }
    AddRewardsToUserAccount();
    FailOfferExperimentHelper::ConsumePlusCardIfPending();
    ReturnToLostLevel();
}

Payment StoreUI::GrantPack() {
    StoreConfig& store = *StoreConfig::Instance;
    const Shared<StorePack> pack = store.CurrentPurchasingProduct;
    if (!pack || std::exchange(isPackGranted_, true)) return {};
    List<Reward> rewards;
    for (const PackItem& item : pack->items) rewards.Add(Reward::Of(item));
    Payment paid = Pay(rewards, [&] { store.RemovePendingPurchaseFromUserData(); });
    for (const Reward& reward : paid.Rewards()) {
        PurchaseEvents::LogShopPurchaseRewardsEconomy(pack->id, reward);
        if (reward.Name == Constants::Rewards::NO_ADS && NoAdsToggle::Instance) NoAdsToggle::Instance->OnPurchaseSuccess();
    }
    return paid;
}

void StoreUI::AddRewardsToUserAccount() {
    GrantPack();
    StoreConfig& store = *StoreConfig::Instance;
    const Ref<DashboardAutoOpen>& queue = DashboardAutoOpen::Instance;
    if (queue && store.PurchaseTriggerSource == PurchaseTriggerSource::AutoOpen && StoreConfig::GetPendingPurchaseFromUserData())
        queue->AddNondelayableEvent(PopupName::PROCESS_PURCHASE);
    // Those who have waited for the coins spend them at once, which a busy game would refuse.
    RunStoreEvents();
    RunStoreClosedEvent();
    store.EndPurchase();
}
