#include "game/dashboard/rewards/StoreRewards.h"

#include "engine/content/Templates.h"
#include "game/analytics/AnalyticsSDK.h"
#include "game/dashboard/autoopen/DashboardAutoOpen.h"
#include "game/events/stamps/StampCollectionEventController.h"
#include "game/events/stamps/StampCollectionRewardController.h"
#include "game/experiments/StorePack.h"
#include "game/meta/lives/LivesFeature.h"
#include "game/meta/lives/NoLivesPopup.h"
#include "game/rewards/Shows.h"
#include "game/screens/InputLock.h"
#include "game/store/StoreConfig.h"
#include "game/store/StoreReward.h"
#include "game/store/StoreUI.h"

COMPONENT(StoreRewards);

Ref<StoreRewards> StoreRewards::OfScene() {
    static Ref<StoreRewards> ofScene;
    if (!ofScene) ofScene = Templates::Make("Dashboard/StoreRewards")->Get<StoreRewards>();
    return ofScene;
}

void StoreRewards::Clear() {
    for (const auto& [cell, name] : std::exchange(cells_, {})) StoreUI::ReturnStoreRewardToPool(cell);
    StoreRewardsView->SetActive(false);
}

void StoreRewards::AddRewardsToSuccessView(const StorePack& pack) {
    Clear();
    for (const PackItem& item : pack.items) {
        cells_.Add({StoreUI::Instance->GetStoreRewardFromPool(StoreRewardsView), item.name});
        cells_.back().first->Setup(item);
    }
}

static void RefreshStampLobbyAfterPurchase() try {
    if (StampCollectionEventController::Instance) StampCollectionEventController::Instance->RefreshStampLobbyAfterPurchase();
} catch (...) {
    AnalyticsSDK::LogException("DashboardUI.RefreshStampLobbyAfterPurchase");
}

static void BackToAlbum(bool hasEnvelopes) {
    const auto refresh = [] {
        RefreshStampLobbyAfterPurchase();
        StoreConfig::Instance->ResetStoreFlags();
    };
    const Ref<StampCollectionRewardController>& stamps = StampCollectionRewardController::Instance;
    if (hasEnvelopes && stamps && stamps->ShouldShowRewards())
        stamps->ShowReward(refresh);
    else
        refresh();
}

static void AfterEnvelopes() {
    using enum PopupName;
    if (DashboardAutoOpen::IsAnyCurrent({TIMED_NO_ADS_OFFER, TIMED_DYNAMIC_VOZUD_OFFER, STARTER_PACK, PROCESS_PURCHASE})) return;
    if (std::exchange(StoreRewards::OfScene()->ShouldShowAutoLivesReward, false)) try {
            LivesFeature::Instance->GetOrCreateNoLivesPopup()->OnNoLivesPopupReviveClick(false);
        } catch (...) {
            AnalyticsSDK::LogException("DashboardUI.AnimateStoreRewards.AutoLivesReward");
        }
}

Task<> StoreRewards::FlyItems(Payment paid, int& checkpoint) {
    StoreRewardsView->SetActive(true);
    co_await Seconds(1);
    for (int i = 0; i < cells_.Count(); i++) {
        checkpoint = 4;
        const auto [cell, name] = cells_[i];
        cell->ParticleEffects->SetActive(false);
        AnimateRewardToHUD(paid, cell, name);
        co_await Seconds(0.125);
    }
    checkpoint = 8;
    co_await Seconds(0.7);
}

// Whatever fails, the purchase is ended and the player gets the screen back.
Task<> StoreRewards::AnimateStoreRewards(Payment paid) {
    const bool isFromAlbum = StoreConfig::Instance->isFromStampCollection;
    const bool hasEnvelopes = StampCollectionRewardController::HasEnvelope(paid.Rewards());
    int checkpoint = 1;
    const auto report = [&] {
        AnalyticsSDK::LogException(std::runtime_error("Animate store rewards failed"), "AnimateStoreRewards",
                                   std::to_string(checkpoint));
    };
    try {
        const InputLock quiet;
        if (!isFromAlbum) co_await FlyItems(paid, checkpoint);
    } catch (...) {
        report();
    }
    try {
        Clear();
        StoreUI::Instance->AddRewardsToUserAccount();
    } catch (...) {
        report();
    }
    if (isFromAlbum) co_return BackToAlbum(hasEnvelopes);
    if (!hasEnvelopes) co_return;
    co_await InputLock::For(1.3);
    if (const Ref<StampCollectionRewardController>& stamps = StampCollectionRewardController::Instance)
        stamps->ShowReward(AfterEnvelopes);
    else
        AfterEnvelopes();
}

void StoreRewards::ShowRewardsView(Payment paid) { Run(AnimateStoreRewards(std::move(paid))); }
