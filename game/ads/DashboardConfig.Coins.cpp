#include "game/dashboard/DashboardConfig.h"

#include "engine/time/Clock.h"
#include "game/ads/AdManager.h"
#include "game/ads/RewardedAd.h"
#include "game/ads/w2e/W2EAdCappingBadge.h"
#include "game/analytics/AnalyticsSDK.h"
#include "game/dashboard/DashboardTutorial.h"
#include "game/dashboard/DashboardUI.h"
#include "game/dashboard/autoopen/DashboardAutoOpen.h"
#include "game/dashboard/levelstart/NextLevel.h"
#include "game/device/AudioManager.h"
#include "game/events/davi/DaviDashboardManager.h"
#include "game/experiments/ExperimentHelper.h"
#include "game/foundation/Extensions.h"
#include "game/foundation/constants/AnalyticsEvents.h"
#include "game/foundation/constants/AnalyticsWords.h"
#include "game/localization/LocalizationData.h"
#include "game/playerdata/ServerDataConfig.h"
#include "game/playerdata/record/InAppPurchasingData.h"
#include "game/playerdata/record/ServerData.h"
#include "game/rewards/RewardController.h"
#include "game/screens/InputLock.h"
#include "game/screens/ProcessConfig.h"
#include "game/screens/StackManager.h"
#include "game/screens/ZovoraziPopup.h"
#include "game/store/StoreUI.h"

namespace Words = Constants::AnalyticsConstants;

COMPONENT(DashboardConfig, OnShopButtonClick, OnAddCoinButtonClick, OnRewardedCoinButton);

static void LogClick(const SceneObject& screen, const char* button) {
    AnalyticsSDK::LogActivityEvent(
        Constants::AnalyticsEvents::UI_ACTION,
        {.kingdom = Extensions::GetCurrentScreenName(screen), .phylum = button, .value3 = Words::BUTTON_CLICK});
}

// ---- The store ----

void DashboardConfig::OnShopButtonClick() {
    LogClick(Object(), Words::Home::SHOP);
    OnCoinButtonClick();
}

void DashboardConfig::OnAddCoinButtonClick() {
    LogClick(Object(), Words::Home::COIN);
    OnCoinButtonClick();
}

void DashboardConfig::OnCoinButtonClick() {
    const bool isTeaching = DashboardTutorial::Instance && DashboardTutorial::Instance->IsCreditTutorialShown();
    if (!StoreUI::Instance || ProcessConfig::IsBusy() || isTeaching || DashboardAutoOpen::Instance->CheckAnyEventPending())
        return;
    LogClick(Object(), Words::Home::COIN);
    StoreUI::Instance->OnPurchaseButtonClick();
}

void DashboardConfig::OpenCoinStore() {
    if (StoreUI::Instance && !ProcessConfig::IsBusy()) StoreUI::Instance->OnPurchaseButtonClick();
}

// ---- Coins for an ad, on the popup before a level ----

// The dog's popup borrows the button, and who came for his puzzle must not be handed a level in its place.
static void ReturnToTheButtonsPopup(DashboardConfig& home) {
    const DashboardUI& screen = *DashboardUI::Instance;
    if (screen.DaviLevelStart && screen.RewardKeychain->Object().IsBelow(*screen.DaviLevelStart))
        DaviDashboardManager::Instance->OnDaviLevelButtonClick(false);
    else
        home.OnLevelButtonClick(false);
}

void DashboardConfig::OnRewardedCoinButton() {
    if (ProcessConfig::IsBusy()) return;
    AudioManager::Instance->OnButtonClick();
    if (RewardedAd::IsCapped(AdPlacement::OnLevelStart)) return;
    if (!AdManager::IsRewardedEnable() && !ExperimentHelper::IsW2EContinuationEnabled())
        return StackManager::Instance->CloseTop([home = Ref(*this)] { home->OpenNoAdPopup(); });
    if (RewardedAd::IsReadyOrLoad(DashboardUI::Instance->RewardKeychain)) Run(OpenAddOnRewardedCoinButton());
}

// The box locks the input for a moment after it has closed. What keeps the game busy for longer is a fault.
static Task<> WaitForTheBoxToSettle() {
    const double began = Clock::RealNow();
    if (!ProcessConfig::IsBusy() || co_await Within(2, Until([] { return !ProcessConfig::IsBusy(); }))) co_return;
    AnalyticsSDK::LogActivityEvent(Constants::AnalyticsEvents::DEV_EXCEPTION_EVENT,
                                   {.kingdom = "SavedEvents",
                                    .phylum = "Exception",
                                    .analyticsClass = "IsAnimationPlaying",
                                    .order = AnalyticsSDK::NowText(),
                                    .family = std::to_string(Clock::RealNow() - began),
                                    .value = ProcessConfig::Instance->IsAnimationPlaying});
}

Task<> DashboardConfig::OpenAddOnRewardedCoinButton() {
    if (ProcessConfig::IsBusy()) co_return;
    const int coins = NextLevel::CoinsForAd();
    const List<FirebaseData::AreaRewards> rewards{{FirebaseData::SpecialPowers::Coins, false, coins}};
    const auto keepUntilPaid = [&] {
        ProcessConfig::Instance->IsAnimationPlaying = true;
        ServerDataConfig::InAppPurchasingData& purchases = *ServerDataConfig::Data()->InAppPurchaseData;
        purchases.SaveRewards = rewards;
        purchases.IsRewardDisplayedButNotAdded = true;
        LogBoosterAdEconomy(coins);
    };
    const RewardedAd::Offer offer{.Placement = AdPlacement::OnLevelStart,
                                  .Reward = {{W2ERecoveryRewardType::Coins, coins}},
                                  .Tag = "OpenAddOnRewardedCoinButton",
                                  .Delay = 0.1,
                                  .OnEarned = keepUntilPaid};
    if (!co_await RewardedAd::Watch(offer)) co_return;

    if (!StackExtension::IsNullable()) StackManager::Instance->OnBackBtn();
    RewardController::SavedEvents.Clear();
    co_await RealSeconds(0.75);
    co_await RewardController::PurchaseComplete(true, rewards);
    co_await WaitForTheBoxToSettle();
    ReturnToTheButtonsPopup(*this);
}

// ---- There is no ad ----

void DashboardConfig::OpenNoAdPopup() {
    RewardedAd::LogUnfilled();
    const auto closeAnd = [home = Ref(*this)](void (*next)(DashboardConfig&)) {
        if (ProcessConfig::IsBusy()) return;
        DashboardUI::Instance->CloseNotice(DashboardUI::Instance->NoAds, [home, next] {
            DashboardUI::Instance->LevelStart->Get<ZovoraziPopup>()->RemoveButton();
            next(*home);
        });
    };
    const auto tryAgain = [closeAnd] {
        AnalyticsSDK::NoInternetButtonClick(Words::NO_ADS, Words::TRY_AGAIN);
        closeAnd([](DashboardConfig& home) { home.Run(home.OpenRewardedCoinPopup()); });
    };
    const auto close = [closeAnd] { closeAnd(ReturnToTheButtonsPopup); };
    DashboardUI::Instance->ExceptionRaiseNoAds(tryAgain, close,
                                               LocalizationData::GetLocalizedString(Localize::POPUP_NETWORK_NO_ADS), "",
                                               LocalizationData::GetLocalizedString(Localize::POPUP_NETWORK_NO_ADS_INFO));
}

Task<> DashboardConfig::OpenRewardedCoinPopup() {
    co_await InputLock::For(0.5);
    OpenNoAdPopup();
}
