#include "game/meta/lives/NoLivesPopup.h"

#include <algorithm>

#include "engine/ui/Text.h"
#include "game/ads/AdManager.h"
#include "game/ads/RewardedAd.h"
#include "game/ads/w2e/W2EAdCappingBadge.h"
#include "game/attempt/LostLevel.h"
#include "game/dashboard/DashboardConfig.h"
#include "game/dashboard/DashboardScore.h"
#include "game/dashboard/autoopen/DashboardAutoOpen.h"
#include "game/dashboard/levelstart/BeforeLevel.h"
#include "game/dashboard/rewards/StoreRewards.h"
#include "game/device/AudioManager.h"
#include "game/device/NotificationConsole.h"
#include "game/events/vezavorerez/VezavOrerezAnalytics.h"
#include "game/experiments/ExperimentHelper.h"
#include "game/experiments/StorePack.h"
#include "game/foundation/Extensions.h"
#include "game/foundation/constants/AnalyticsEvents.h"
#include "game/foundation/constants/AnalyticsWords.h"
#include "game/foundation/constants/Size.h"
#include "game/hud/PlayingUI.h"
#include "game/match/PlayingScore.h"
#include "game/meta/lives/LivesFeature.h"
#include "game/playerdata/OneSave.h"
#include "game/playerdata/ServerConfig.h"
#include "game/playerdata/ServerDataConfig.h"
#include "game/playerdata/record/LivesData.h"
#include "game/rewards/RewardController.h"
#include "game/rewards/RewardHelper.h"
#include "game/rewards/TimedPeriod.h"
#include "game/screens/Closing.h"
#include "game/screens/InputLock.h"
#include "game/screens/Popups.h"
#include "game/screens/ProcessConfig.h"
#include "game/screens/StackManager.h"
#include "game/store/StoreConfig.h"
#include "game/store/StoreUI.h"

COMPONENT(NoLivesPopup, OnNoLivesPopupCloseClick, OnNoLivesPopupReviveClick, OnRewardedAdForLivesWatchButtonInDashboard,
          OnRewardedAdForLivesWatchButtonInZovorazi);

using Constants::Size::MAX_LIVES;
namespace Events = Constants::AnalyticsEvents;
namespace Words = Constants::AnalyticsConstants;

static int Lives() { return ServerDataConfig::GetLivesData()->Lives; }

static void ShowLevelFailedAgain() {
    if (LostLevel::Instance && !LostLevel::Instance->GameOver->IsActive()) Closing::Call<&LostLevel::OnGameOver>();
}

ENLIST(Closing::Ways, {"MoreLives", Closing::WhenShown, [](const Ref<SceneObject>& screen) {
                           const Ref<NoLivesPopup> popup = screen->GetAbove<NoLivesPopup>();
                           if (popup->IsOpen()) popup->OnNoLivesPopupCloseAction(ShowLevelFailedAgain);
                       }});

void NoLivesPopup::OnCreate() { NoLivesPopupObject->SetActive(false); }

void NoLivesPopup::Open() {
    NoLivesPopupRefillCoinCostText->SetText(std::to_string(ExperimentHelper::LivesRefillCoinCost()));
    AdBadge->Object().SetActive(ExperimentHelper::ShouldShowRewardedAdOption());
    LivesRewardedOnAdWatchText->SetText(std::to_string(ExperimentHelper::GetLivesRewardedOnAdWatch()));
    ShowLives();
    if (!AdManager::IsRewardedEnable()) AdManager::LoadRewarded("");
    Extends::OpenPopup(NoLivesPopupObject, [] {
        const char* stock = Lives() >= MAX_LIVES ? "full" : Lives() < 1 ? "empty" : "mid";
        VezavOrerezAnalytics::LogActivityWithEocFallback(
            Events::UI_VIEWED, AnalyticsSDK::AfterAttempt({.kingdom = Words::Home::LIFE_INFO, .value3 = stock}));
    });
}

bool NoLivesPopup::IsOpen() const { return NoLivesPopupObject->IsActive() && !isClosing; }

void NoLivesPopup::ShowLives() {
    const TimeSpan wait = LivesFeature::TimeTillRegenTimeForLives();
    NoLivesPopupLivesText->SetText(std::to_string(std::min(Lives(), MAX_LIVES)));
    NoLivesPopupTimerText->SetText(Lives() < MAX_LIVES ? Extensions::FormatTimeSpan(wait) : "00:00");
}

void NoLivesPopup::OnNoLivesPopupCloseClick() try {
    if (!IsOpen()) return;
    AudioManager::Instance->OnButtonClick();
    StackManager::Instance->OnBackBtn();
} catch (...) {
    AnalyticsSDK::LogException("OnNoLivesPopupCloseClick");
}

void NoLivesPopup::OnNoLivesPopupCloseAction(std::function<void()> OnComplete) try {
    if (!IsOpen()) {
        if (OnComplete) OnComplete();
        return;
    }
    isClosing = true;
    AudioManager::Instance->OnPopupCloseSound(0.1f);
    Extends::ClosePopup(NoLivesPopupObject, [self = Ref(*this), OnComplete] {
        self->isClosing = false;
        if (OnComplete) OnComplete();
    });
} catch (...) {
    AnalyticsSDK::LogException("OnNoLivesPopupCloseAction");
}

// They are in the record already.
static void ShowArriving(int count, std::function<void()> then) {
    LivesFeature& lives = *LivesFeature::Instance;
    const auto arrived = [then] {
        ShowLevelFailedAgain();
        if (then) then();
    };
    lives.Run(PlayingUI::Instance ? lives.RefillLivesAnim(arrived) : lives.LivesToHUDBezierAnimation(count, arrived));
}

// ---- For coins ----

static void LogRefill(const char* currency, const char* transaction, int cost, int total) {
    AnalyticsSDK::LogEconomyEvent(Events::COIN_PURCHASE, currency, transaction,
                                  AnalyticsSDK::AfterAttempt({.kingdom = Words::Home::LIFE_PURCHASE,
                                                              .analyticsClass = Words::Home::LIFE,
                                                              .value = cost,
                                                              .value2 = cost,
                                                              .totalValue = total}));
}

void NoLivesPopup::OnNoLivesPopupReviveClick(bool IsAuto) try {
    const int seen = Lives();
    LivesFeature::Instance->OnTimeUpdateForLives();
    if (IsOpen() && Lives() > seen) return;  // who comes back after hours first sees what has grown back meanwhile
    if (isClosing || LivesFeature::Instance->AreLivesOnTheirWay || Lives() >= MAX_LIVES) return;
    if (TimedPeriod::Lives.IsOn()) return;  // what was bought for the coins has made them endless
    if (!IsAuto) AudioManager::Instance->OnButtonClick();
    const int cost = ExperimentHelper::LivesRefillCoinCost();
    if (ServerDataConfig::TotalCoins() < cost) return OnNoLivesPopupCloseAction([self = Ref(*this)] { self->GoForCoins(); });

    OnNoLivesPopupCloseAction();
    OneSave::Of([cost] {
        ServerDataConfig::GetLivesData()->Lives = MAX_LIVES;
        if (PlayingUI::Instance)
            PlayingScore::Instance->DeductCoins(cost);
        else
            DashboardScore::Instance->DeductCoins(cost);
    });
    LogRefill(Words::Rewards::COINS, Words::Economy::SPEND, cost, ServerDataConfig::TotalCoins());
    NotificationConsole::Instance->CancelNotificationsByName(NotificationName::MAX_LIVES);
    NotificationConsole::Instance->CancelNotificationsByName(NotificationName::MIN_LIVES);

    ShowArriving(MAX_LIVES, [cost] { LogRefill(Words::Home::LIFE, Words::Economy::EARN, cost, MAX_LIVES); });
} catch (...) {
    AnalyticsSDK::LogException("OnNoLivesPopupReviveClick");
}

void NoLivesPopup::GoForCoins() {
    const Ref<StoreUI> store = StoreUI::Instance;
    const bool isPopupPending = DashboardAutoOpen::Instance && DashboardAutoOpen::Instance->CheckAnyEventPending();
    if (!store || ProcessConfig::IsBusy() || isPopupPending) return ShowLevelFailedAgain();
    store->StoreEventListenerCounts++;
    RewardController::IsSavedEvents = true;
    store->StoreEvents.Add(this, &NoLivesPopup::OnStoreDone);
    if (DashboardConfig::Instance)
        DashboardConfig::Instance->OnCoinButtonClick();
    else
        store->OnPurchaseButtonClick();
}

// Who leaves the store without buying isn't sent there again.
void NoLivesPopup::OnStoreDone() {
    const Shared<StorePack> bought = StoreConfig::Instance->CurrentPurchasingProduct;
    if (!bought) return;
    if (PlayingUI::Instance) return OnNoLivesPopupReviveClick(true);
    const auto isEnvelope = [](const PackItem& item) { return RewardHelper::IsRewardTypeStampEnvelope(item.name); };
    if (std::ranges::any_of(bought->items, isEnvelope)) {
        StoreRewards::OfScene()->ShouldShowAutoLivesReward = true;  // once the envelopes are open
        return;
    }
    Run(DelayedLivesRefillAnimationAfterStoreRewardsAnim(bought->items.Count()));
}

// What was bought lands first.
Task<> NoLivesPopup::DelayedLivesRefillAnimationAfterStoreRewardsAnim(int RewardCount) {
    co_await InputLock::For(RewardCount * 0.125 + 0.8);
    OnNoLivesPopupReviveClick(true);
}

// ---- For an ad ----

void NoLivesPopup::OnRewardedAdForLivesWatchButtonInDashboard() try {
    if (ProcessConfig::IsBusy() || RewardedAd::IsCapped(AdPlacement::ExtraLifes)) return;
    AudioManager::Instance->OnButtonClick();
    if (!ExperimentHelper::ShouldShowRewardedAdOption())
        OnNoLivesPopupCloseAction([] { BeforeLevel::Instance->OpenNoAdPopup(); });
    else if (RewardedAd::IsReadyOrLoad(AdBadge))
        Run(WatchAd("AddRewardedLives", 0.1));
} catch (...) {
    AnalyticsSDK::LogException("OnRewardedAdForLivesWatchButtonInDashboard");
}

void NoLivesPopup::OnRewardedAdForLivesWatchButtonInZovorazi() try {
    if (ProcessConfig::IsBusy() || RewardedAd::IsCapped(AdPlacement::ExtraLifes)) return;
    AudioManager::Instance->OnButtonClick();
    if (RewardedAd::IsReadyOrLoad(AdBadge)) Run(WatchAd("OpenRewardAdForLives", 0.15));
} catch (...) {
    AnalyticsSDK::LogException("OnRewardedAdForLivesWatchButtonInZovorazi");
}

static void LogReceivedLivesOnAdWatch(int count) try {
    VezavOrerezAnalytics::LogEconomyWithEocFallback(
        Events::AD_REWARD_GRANTED, Words::Home::LIFE, Words::Economy::EARN,
        {.kingdom = Words::Home::LIFE, .value = count, .value2 = ServerDataConfig::TotalCoins(), .totalValue = Lives()});
} catch (...) {
    AnalyticsSDK::LogException("LogReceivedLivesOnAdWatch");
}

static void AddRewardedLives(int count) {
    LivesFeature::IncrementLives(count);
    ServerConfig::Instance->SaveGlobalData();
    if (Lives() >= 1) NotificationConsole::Instance->CancelNotificationsByName(NotificationName::MIN_LIVES);
    if (Lives() == MAX_LIVES) NotificationConsole::Instance->CancelNotificationsByName(NotificationName::MAX_LIVES);
    LogReceivedLivesOnAdWatch(count);
}

Task<> NoLivesPopup::WatchAd(const char* tag, double delay) {
    const Ref<LivesFeature> lives = LivesFeature::Instance;
    const int count = ExperimentHelper::GetLivesRewardedOnAdWatch();
    {
        const Hold coming(lives->AreLivesOnTheirWay);
        const RewardedAd::Offer offer{.Placement = AdPlacement::ExtraLifes,
                                      .Reward = W2ERecoveryRewardItem{.Type = W2ERecoveryRewardType::Lives, .Amount = count},
                                      .Tag = tag,
                                      .Delay = delay,
                                      .OnEarned = [count] { AddRewardedLives(count); }};
        if (!co_await RewardedAd::Watch(offer)) co_return;
        OnNoLivesPopupCloseAction();
        co_await Until([this] { return !isClosing; });
    }
    ShowArriving(count, nullptr);
}
