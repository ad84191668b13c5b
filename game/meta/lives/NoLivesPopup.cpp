#include "game/meta/lives/NoLivesPopup.h"

#include "engine/data/NotBuiltYet.h"
#include "engine/ui/Text.h"
#include "game/ads/AdManager.h"
#include "game/attempt/PlayingHandle.h"
#include "game/device/AudioManager.h"
#include "game/device/NotificationConsole.h"
#include "game/events/vezavorerez/VezavOrerezAnalytics.h"
#include "game/experiments/ExperimentHelper.h"
#include "game/foundation/Extensions.h"
#include "game/foundation/constants/Size.h"
#include "game/hud/PlayingUI.h"
#include "game/match/PlayingScore.h"
#include "game/meta/lives/LivesFeature.h"
#include "game/playerdata/ServerConfig.h"
#include "game/playerdata/ServerDataConfig.h"
#include "game/playerdata/record/LivesData.h"
#include "game/screens/Closing.h"
#include "game/screens/Popups.h"
#include "game/screens/StackManager.h"

COMPONENT(NoLivesPopup, OnNoLivesPopupCloseClick, OnNoLivesPopupReviveClick, OnRewardedAdForLivesWatchButtonInDashboard,
          OnRewardedAdForLivesWatchButtonInZovorazi);

using Constants::Size::MAX_LIVES;

static int Lives() { return ServerDataConfig::GetLivesData()->Lives; }
static std::string Level() { return std::to_string(ServerDataConfig::CurrentLevelIndex()); }
static std::string Attempts() { return std::to_string(ServerDataConfig::CurrentLevelAttempts()); }

static void ShowLevelFailedAgain() {
    if (PlayingUI::Instance && !PlayingUI::Instance->GameOver->IsActive()) Closing::Call<&PlayingHandle::OnGameOver>();
}

ENLIST(Closing::Ways, {"MoreLives", Closing::WhenShown, [](const Ref<SceneObject>& screen) {
                           const Ref<NoLivesPopup> popup = screen->GetAbove<NoLivesPopup>();
                           if (popup->IsOpen()) popup->OnNoLivesPopupCloseAction(ShowLevelFailedAgain);
                       }});

void NoLivesPopup::OnCreate() { NoLivesPopupObject->SetActive(false); }

void NoLivesPopup::Open() {
    NoLivesPopupRefillCoinCostText->SetText(std::to_string(ExperimentHelper::LivesRefillCoinCost()));
    NoLivesPopupWatchAdsButton->SetActive(ExperimentHelper::ShouldShowRewardedAdOption());
    LivesRewardedOnAdWatchText->SetText(std::to_string(ExperimentHelper::GetLivesRewardedOnAdWatch()));
    ShowLives();
    if (!AdManager::IsRewardedEnable()) AdManager::LoadRewarded("");
    Extends::OpenPopup(NoLivesPopupObject, [] {
        const char* stock = Lives() >= MAX_LIVES ? "full" : Lives() < 1 ? "empty" : "mid";
        VezavOrerezAnalytics::LogActivityWithEocFallback(
            "ui_viewed", AnalyticsSDK::GetProperties("life_info", {}, {}, Level(), Attempts(), {}, {}, stock));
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
    Extends::ClosePopup(NoLivesPopupObject, false, [self = Ref(*this), OnComplete] {
        self->isClosing = false;
        // Wherever it lies: a life can grow back while something else stands above.
        std::erase(StackManager::Instance->Stacks, self->NoLivesPopupObject);
        if (OnComplete) OnComplete();
    });
} catch (...) {
    AnalyticsSDK::LogException("OnNoLivesPopupCloseAction");
}

// ---- For coins ----

static void LogRefill(const char* currency, const char* transaction, int cost, int total) {
    AnalyticsSDK::LogEconomyEvent(
        "coin_purchase", currency, transaction,
        AnalyticsSDK::GetProperties("life_purchase", {}, "life", Level(), Attempts(), cost, cost, {}, total));
}

void NoLivesPopup::OnNoLivesPopupReviveClick(bool IsAuto) try {
    LivesFeature& lives = *LivesFeature::Instance;
    if (isClosing || lives.AreLivesOnTheirWay) return;
    if (!IsAuto) AudioManager::Instance->OnButtonClick();
    const int cost = ExperimentHelper::LivesRefillCoinCost();
    if (ServerDataConfig::TotalCoins() < cost) return OnNoLivesPopupCloseAction([self = Ref(*this)] { self->GoForCoins(); });

    OnNoLivesPopupCloseAction();
    ServerDataConfig::GetLivesData()->Lives = MAX_LIVES;
    PlayingScore::Instance->DeductCoins(cost);
    ServerConfig::Instance->SaveGlobalData();
    LogRefill("coins", "spend", cost, ServerDataConfig::TotalCoins());
    NotificationConsole::Instance->CancelNotificationsByName(NotificationName::MAX_LIVES);
    NotificationConsole::Instance->CancelNotificationsByName(NotificationName::MIN_LIVES);

    const auto arrived = [cost] {
        ShowLevelFailedAgain();
        LogRefill("life", "earn", cost, MAX_LIVES);
    };
    lives.Run(PlayingUI::Instance ? lives.RefillLivesAnim(arrived) : lives.LivesToHUDBezierAnimation(MAX_LIVES, arrived));
} catch (...) {
    AnalyticsSDK::LogException("OnNoLivesPopupReviveClick");
}

void NoLivesPopup::GoForCoins() {
    NotBuiltYet();
    ShowLevelFailedAgain();
}

// ---- For an ad ----

void NoLivesPopup::OnRewardedAdForLivesWatchButtonInDashboard() { NotBuiltYet(); }
void NoLivesPopup::OnRewardedAdForLivesWatchButtonInZovorazi() { NotBuiltYet(); }
