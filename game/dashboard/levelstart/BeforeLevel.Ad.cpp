#include "game/dashboard/levelstart/BeforeLevel.h"

#include "engine/time/Clock.h"
#include "game/ads/AdManager.h"
#include "game/ads/InterfaceData.h"
#include "game/ads/RewardedAd.h"
#include "game/ads/w2e/W2EAdCappingBadge.h"
#include "game/analytics/AnalyticsSDK.h"
#include "game/dashboard/DashboardConfig.h"
#include "game/dashboard/levelstart/NextLevel.h"
#include "game/dashboard/notices/HomeNotices.h"
#include "game/device/AudioManager.h"
#include "game/events/davi/DaviDashboardManager.h"
#include "game/events/vezavorerez/VezavOrerezAnalytics.h"
#include "game/experiments/ExperimentHelper.h"
#include "game/foundation/constants/AnalyticsEvents.h"
#include "game/foundation/constants/AnalyticsWords.h"
#include "game/localization/LocalizationData.h"
#include "game/playerdata/ServerDataConfig.h"
#include "game/playerdata/record/InAppPurchasingData.h"
#include "game/playerdata/record/ServerData.h"
#include "game/rewards/RewardController.h"
#include "game/screens/Animating.h"
#include "game/screens/InputLock.h"
#include "game/screens/ProcessConfig.h"
#include "game/screens/StackManager.h"
#include "game/screens/ZovoraziPopup.h"

namespace Words = Constants::AnalyticsConstants;

// ---- The offer ----

void BeforeLevel::OfferCoinsForAd() {
    if (NextLevel::IsBonus()) return;
    if (ExperimentHelper::ShouldShowRewardedAdOption() && InterfaceData::IsRewardedAdProbability(InterfaceData::LevelStart))
        OpenWatch();
    if (!AdManager::IsRewardedEnable()) AdManager::LoadRewarded("");
}

void BeforeLevel::OpenWatch() {
    if (!InterfaceData::CanWatchAd()) return;
    const Ref<SceneObject>& popup = DaviLevelStart && DaviLevelStart->IsActive() ? DaviLevelStart : LevelStart;
    if (!RewardKeychain->Object().IsBelow(*popup)) RewardKeychain->Object().SetParent(popup->Child(0), false);
    RewardKeychain->Object().SetActive(true);
}

void BeforeLevel::CloseWatch() { RewardKeychain->Object().SetActive(false); }

// ---- The ad ----

// Who came for the dog's puzzle must not be handed a level in its place.
void BeforeLevel::ReturnToTheButtonsPopup() {
    if (DaviLevelStart && RewardKeychain->Object().IsBelow(*DaviLevelStart))
        DaviDashboardManager::Instance->OnDaviLevelButtonClick(false);
    else
        DashboardConfig::Instance->OnLevelButtonClick(false);
}

void BeforeLevel::OnRewardedCoinButton() {
    if (ProcessConfig::IsBusy()) return;
    AudioManager::Instance->OnButtonClick();
    if (RewardedAd::IsCapped(AdPlacement::OnLevelStart)) return;
    if (!AdManager::IsRewardedEnable() && !ExperimentHelper::IsW2EContinuationEnabled())
        return StackManager::Instance->CloseTop([self = Ref(this)] { self->OpenNoAdPopup(); });
    if (RewardedAd::IsReadyOrLoad(RewardKeychain)) Run(OpenAddOnRewardedCoinButton());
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
                                    .value = Animating::IsAny()});
}

static void LogBoosterAdEconomy(int coins) {
    VezavOrerezAnalytics::LogEconomyWithEocFallback(
        Constants::AnalyticsEvents::AD_REWARD_GRANTED, Words::Rewards::COINS, Words::Economy::EARN,
        AnalyticsSDK::BeforeAttempt({.kingdom = Words::Game::BOOSTER_SELECTED,
                                     .value = coins,
                                     .value2 = float(coins),
                                     .totalValue = ServerDataConfig::TotalCoins() + coins}));
}

Task<> BeforeLevel::OpenAddOnRewardedCoinButton() {
    if (ProcessConfig::IsBusy()) co_return;
    const int coins = NextLevel::CoinsForAd();
    const List<FirebaseData::AreaRewards> rewards{{FirebaseData::SpecialPowers::Coins, false, coins}};
    std::optional<Animating> busy;
    const auto keepUntilPaid = [&] {
        busy.emplace();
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
    busy.reset();
    co_await WaitForTheBoxToSettle();
    ReturnToTheButtonsPopup();
}

// ---- There is no ad ----

void BeforeLevel::OpenNoAdPopup() {
    RewardedAd::LogUnfilled();
    const auto closeAnd = [self = Ref(this)](void (*next)(BeforeLevel&)) {
        if (ProcessConfig::IsBusy()) return;
        HomeNotices::CloseNotice(HomeNotices::Instance->NoAds, [self, next] {
            self->LevelStart->Get<ZovoraziPopup>()->RemoveButton();
            next(*self);
        });
    };
    const auto tryAgain = [closeAnd] {
        AnalyticsSDK::NoInternetButtonClick(Words::NO_ADS, Words::TRY_AGAIN);
        closeAnd([](BeforeLevel& self) { self.Run(self.OpenRewardedCoinPopup()); });
    };
    const auto close = [closeAnd] { closeAnd([](BeforeLevel& self) { self.ReturnToTheButtonsPopup(); }); };
    HomeNotices::Instance->ExceptionRaiseNoAds(tryAgain, close,
                                               LocalizationData::GetLocalizedString(Localize::POPUP_NETWORK_NO_ADS), "",
                                               LocalizationData::GetLocalizedString(Localize::POPUP_NETWORK_NO_ADS_INFO));
}

Task<> BeforeLevel::OpenRewardedCoinPopup() {
    co_await InputLock::For(0.5);
    OpenNoAdPopup();
}
