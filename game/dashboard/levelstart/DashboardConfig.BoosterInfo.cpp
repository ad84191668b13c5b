#include "game/dashboard/DashboardConfig.h"
#include "engine/motion/Animator.h"
#include "game/analytics/AnalyticsSDK.h"
#include "game/dashboard/DashboardUI.h"
#include "game/dashboard/levelstart/NextLevel.h"
#include "game/device/AudioManager.h"
#include "game/events/davi/DaviDashboardManager.h"
#include "game/events/vezavorerez/VezavOrerezAnalytics.h"
#include "game/foundation/constants/AnalyticsEvents.h"
#include "game/foundation/constants/AnalyticsWords.h"
#include "game/foundation/constants/Animations.h"
#include "game/playerdata/ServerDataConfig.h"
#include "game/screens/ProcessConfig.h"
#include "game/screens/StackManager.h"
#include "game/specials/boosters/BoosterInfo.h"
#include "game/specials/boosters/ZovoraziBoosters.h"

namespace Words = Constants::AnalyticsConstants;

COMPONENT(DashboardConfig, OnBoosterInfoClick, OnDaviBoosterInfoClick, CloseBoosterInfoClick, OnPreLevelPopupClick);

// No level can be started from under the explanation.
static void ShowChoice(bool isShown) {
    ZovoraziBoosters::Instance->BoostersGroup->SetActive(isShown);
    if (DaviDashboardManager::Instance) DaviDashboardManager::Instance->DaviBoostersGroup->SetActive(isShown);
    DashboardUI::Instance->LevelStartPlayButton->SetActive(isShown);
}

static void CloseSuggestion() {
    if (ZovoraziBoosters::Instance) ZovoraziBoosters::Instance->DisableBoosterSuggestionIfOpen();
}

void DashboardConfig::OnBoosterInfoClick() {
    NextLevel::LogTap(Words::Home::LEVEL_PREP, Words::Home::BOOSTER_INFO);
    ShowBoosterInfo();
}

void DashboardConfig::OnDaviBoosterInfoClick() {
    NextLevel::LogTap(Words::Home::DAILY_PUZZLE_LEVEL_PREP, Words::Home::BOOSTER_INFO);
    ShowBoosterInfo();
}

void DashboardConfig::ShowBoosterInfo() try {
    if (ProcessConfig::IsBusy()) return;
    DashboardUI& view = *DashboardUI::Instance;
    StackManager::Instance->PushScreen(view.BoosterInfo);
    AudioManager::Instance->OnButtonClick();
    view.CloseWatch();
    CloseSuggestion();
    AudioManager::Instance->OnPopupOpenSound(0.1f);
    view.BoosterInfo->Get<BoosterInfo>()->UpdateBoosterInfo();
    ShowChoice(false);
    view.BoosterInfo->SetActive(true);
} catch (...) {
    AnalyticsSDK::LogException("DashboardConfig.ShowBoosterInfo");
}

void DashboardConfig::CloseBoosterInfoClick() {
    if (isBoosterInfoClicked) return;
    AudioManager::Instance->OnButtonClick();
    Run(CloseBoosterInfoPopupAnimation());
}

Task<> DashboardConfig::CloseBoosterInfoPopupAnimation() {
    Hold closing(isBoosterInfoClicked);
    const Ref<SceneObject> info = DashboardUI::Instance->BoosterInfo;
    info->Get<Animator>()->Play(Constants::ANIMATIONS::TOOLTIP_CLOSE);
    AudioManager::Instance->OnPopupCloseSound(0.1f);
    co_await Seconds(0.25);
    StackManager::Instance->TryPopScreen(info);
    ShowChoice(true);
    info->SetActive(false);
    OfferCoinsForAd();
}

void DashboardConfig::OnPreLevelPopupClick() {
    if (AudioManager::Instance) AudioManager::Instance->OnButtonClick();
    CloseSuggestion();
}

void DashboardConfig::LogBoosterAdEconomy(int coins) {
    VezavOrerezAnalytics::LogEconomyWithEocFallback(
        Constants::AnalyticsEvents::AD_REWARD_GRANTED, Words::Rewards::COINS, Words::Economy::EARN,
        AnalyticsSDK::BeforeAttempt({.kingdom = Words::Game::BOOSTER_SELECTED,
                                     .value = coins,
                                     .value2 = float(coins),
                                     .totalValue = ServerDataConfig::TotalCoins() + coins}));
}
