#include "game/attempt/PlayOnOffer.h"

#include "engine/ui/Text.h"
#include "game/ads/AdManager.h"
#include "game/ads/RewardedAd.h"
#include "game/analytics/AnalyticsSDK.h"
#include "game/attempt/GivingUp.h"
#include "game/attempt/LevelExit.h"
#include "game/attempt/LosePanels.h"
#include "game/attempt/LostLevel.h"
#include "game/attempt/OutOfMoves.h"
#include "game/attempt/PauseMenu.h"
#include "game/attempt/PlayOnState.h"
#include "game/attempt/PlayingHandle.h"
#include "game/attempt/WantToContinuePopup.h"
#include "game/board/BoardManager.h"
#include "game/cards/Card.h"
#include "game/device/AudioManager.h"
#include "game/events/EventManager.h"
#include "game/events/davi/DaviDailyPuzzleController.h"
#include "game/events/davi/DaviZovoraziManager.h"
#include "game/experiments/ExperimentHelper.h"
#include "game/experiments/FailOfferExperimentHelper.h"
#include "game/foundation/Extends.h"
#include "game/foundation/Extensions.h"
#include "game/foundation/GameClock.h"
#include "game/foundation/constants/AnalyticsEvents.h"
#include "game/foundation/constants/AnalyticsWords.h"
#include "game/foundation/constants/Limits.h"
#include "game/foundation/constants/Screens.h"
#include "game/hud/CoinCounter.h"
#include "game/hud/Wallet.h"
#include "game/match/GameManager.h"
#include "game/match/GiveUpItemCollection.h"
#include "game/meta/lives/LivesFeature.h"
#include "game/playerdata/ServerConfig.h"
#include "game/playerdata/ServerDataConfig.h"
#include "game/playerdata/record/ConstantUpdatedData.h"
#include "game/playerdata/record/DaviDailyPuzzleProgress.h"
#include "game/playerdata/record/PowersData.h"
#include "game/playerdata/record/ServerData.h"
#include "game/screens/InputController.h"
#include "game/screens/Popups.h"
#include "game/screens/ProcessConfig.h"
#include "game/specials/bomb/Bombs.h"
#include "game/specials/pluscards/ZovoraziPlusCards.h"
#include "game/specials/pouch/WildRush.h"
#include "game/store/FailOfferAnalytics.h"
#include "game/store/NoAdsToggle.h"
#include "game/tutorial/FTUERules.h"

COMPONENT(PlayOnOffer, OnWantToContinuePlayOnButtonClicked, WantToContinueWatchAdForPlusCards, OnWantToContinueCloseButtonClick,
          OnPlayOnButtonClicked, WatchAdForPlusCards, OnPlayOnPopupDismiss, OnRewardedAdWatchButton);

namespace {

using ServerDataConfig::LevelAttemptsForAnalytics;
using ServerDataConfig::LevelIndexForAnalytics;
namespace Events = Constants::AnalyticsEvents;
namespace Words = Constants::AnalyticsConstants;

bool OwnsCards() { return ServerDataConfig::ExtraCardData()->Counts >= 1; }

WantToContinuePopup& Offer() { return *PlayOnOffer::Instance->WantToContinueCanvas->Get<WantToContinuePopup>(); }

void LogAction(const std::string& screen, const std::string& phylum, AnalyticsSDK::Text what = {}) {
    AnalyticsSDK::LogActivityEvent(
        Events::UI_ACTION, AnalyticsSDK::InLevel({.kingdom = screen, .phylum = phylum, .analyticsClass = std::move(what)}));
}

void LogPlayOn(const std::string& screen) {
    LogAction(screen, std::to_string(ServerDataConfig::CurrentAreaUnlockedIndex()), Words::Game::PLAY_ON);
}

void RejectFailOffer(const char* instead) {
    FailOfferExperimentHelper::RecordFailOfferRejection();
    FailOfferAnalytics::LogRejection(instead);
}

// Closes a popup of the offer, and then does `next`.
void Close(Ref<SceneObject> popup, std::function<void()> next) {
    ProcessConfig::Instance->IsPopupProcessing = false;
    Extends::ClosePopup(popup, [next] {
        CoinCounter::Instance->CloseCoinInStore();
        next();
    });
}

}

// ---- Opening ----

bool PlayOnOffer::ShouldEnableWatchAdButton() {
    if (!OwnsCards()) return true;
    const int retries = ServerDataConfig::CurrentLevelRetries();
    return retries == 0 ? ExperimentHelper::ShouldShowPlusCardsWithAdOption()
                        : ExperimentHelper::ShouldShowPlus3Option(ServerDataConfig::CurrentLevelIndex(), retries);
}

PlayOnState PlayOnOffer::DeterminePlayOnState(bool IsWatchAdButtonShown) {
    const bool hasAd = AdManager::IsEnableExtraCardsWithRewarded() && IsWatchAdButtonShown;
    if (OwnsCards()) return hasAd ? PlayOnState::INVENTORY_ADS : PlayOnState::INVENTORY;
    if (GameManager::Instance->ShouldShowWildCardOption()) return hasAd ? PlayOnState::WILD_ADS : PlayOnState::WILD;
    return hasAd ? PlayOnState::COIN_PURCHASE_ADS : PlayOnState::COIN_PURCHASE;
}

void PlayOnOffer::ShowPlayOnPopup(const std::string& previousScreen) {
    AnalyticsSDK::LogUIViewedEvent(
        *WantToContinueCanvas,
        AnalyticsSDK::InLevel({.value = static_cast<int>(DeterminePlayOnState(ShouldEnableWatchAdButton())),
                               .value2 = static_cast<float>(ExperimentHelper::SmartEndCardThreshold()),
                               .value3 = previousScreen}));
    ShowWantToContinuePopup(false, nullptr);
}

static const char* WhatIsLost() {
    if (!WildRush::IsAtStake()) return "popup/lose_rewards";
    return DaviDailyPuzzleController::IsDaviPuzzleLevel() ? "popup/lose_daily_streak" : "popup/lose_streaks";
}

void PlayOnOffer::ShowWantToContinuePopup(bool isBombReviveConfirmer, std::function<void()> onCancel) {
    PauseMenu::Instance->CloseMenus("GameUIManager.ShowWantToContinuePopup.DismissNoAdsUI");
    if (onCancel)
        onCancelWantToContinueCallback = onCancel;
    else if (Bombs::Instance->isEligibleForRevive)
        onCancel = onCancelWantToContinueCallback;

    WantToContinuePopup& popup = Offer();
    popup.EnableOptions(AdManager::IsEnableExtraCardsWithRewarded(), isBombReviveConfirmer, std::move(onCancel));
    if (DaviZovoraziManager::Instance) DaviZovoraziManager::Instance->EnableContinuePopup();
    popup.BottomText->SetKey(WhatIsLost());
    CoinCounter::Instance->OnCoinInStore(false);
    AudioManager::Instance->OnPopupOpenSound(0.1f);
    Extends::OpenPopup(WantToContinueCanvas);
    popup.Panels->Show();
    popup.GiveUpItemsCollection->Object().SetActive(!popup.Panels->IsShown());
}

// ---- Playing on ----

// The popup is gone by now, so the move must not be refused: it waits until the card takes taps.
static Task<> PlayWildCard() {
    const BoardManager& board = *BoardManager::Instance;
    const auto waiting = [&board] { return board.Wild_Card_Parent->GetBelow<Card>(); };
    while (!waiting() || board.Is_Card_Draw || !waiting()->ShouldProcessCardClick(false)) co_await NextFrame();
    waiting()->UseWildCard(true);
    // It may fit nothing that can be played.
    co_await Seconds(0.5);
    OutOfMoves::Instance->Show_End_Game_UI();
}

static void PlayOn(Ref<SceneObject> popup) {
    AudioManager& audio = *AudioManager::Instance;
    audio.OnButtonClick();
    Extends::PlayIfNotPlaying(audio.Background_AS);
    Close(popup, [] {
        if (GameManager::Instance->ShouldShowWildCardOption())
            PlayOnOffer::Instance->Run(PlayWildCard());
        else
            ZovoraziPlusCards::Instance->OnPlusCardButtonClick();
        try {
            if (NoAdsToggle::Instance) NoAdsToggle::Instance->Show();
        } catch (...) {
            AnalyticsSDK::LogException("GameUIManager.OnWantToContinuePlayOnButtonClicked.RestoreNoAdsToggle");
        }
    });
    if (FTUERules::ShouldShowPlayOnPopupFTUE()) ServerDataConfig::Player().hasUserSeenPlayOnPopup = true;
}

static void ReportIgnoredTap() {
    const ProcessConfig& process = *ProcessConfig::Instance;
    const auto text = [](bool flag) { return flag ? "True" : "False"; };
    AnalyticsSDK::LogActivityEvent(Events::DEV_EVENT, {.kingdom = "OnWantToContinuePlayOnButtonClicked",
                                                       .phylum = text(InputController::CanInput),
                                                       .analyticsClass = text(process.IsAdDisplaying),
                                                       .order = text(Unrest::Holds(Unrest::Buttons)),
                                                       .family = text(process.IsPopupProcessing)});
}

void PlayOnOffer::OnWantToContinuePlayOnButtonClicked() {
    if (ProcessConfig::IsBusy()) return ReportIgnoredTap();
    const bool isFromStock = OwnsCards() || GameManager::Instance->ShouldShowWildCardOption();
    if (isFromStock) RejectFailOffer(Words::LossOffer::REJECTED_INVENTORY_PLAYON);
    LogPlayOn(Words::Game::QUIT);
    AudioManager::Instance->Sounds_AS.Stop();
    PlayOn(WantToContinueCanvas);
}

void PlayOnOffer::WantToContinueWatchAdForPlusCards() try {
    if (ProcessConfig::IsBusy()) return;
    LogAction(Words::Game::QUIT, Words::Game::WATCH_AD);
    AudioManager::Instance->OnButtonClick();
    if (RewardedAd::IsReadyOrLoad(Offer().W2EAdCappingBadge)) OnRewardedAdWatchButton();
} catch (...) {
    AnalyticsSDK::LogException("GameUIManager.WantToContinueWatchAdForPlusCards");
}

void PlayOnOffer::LogAdLoadingIndicatorShown(const std::string& screen) {
    LogAction(screen, Words::Game::WATCH_AD, Words::Game::AD_LOADING_INDICATOR);
}
void PlayOnOffer::LogAdNotAvailableEvent(const std::string& screen) {
    LogAction(screen, Words::Game::WATCH_AD, Words::Game::AD_NOT_AVAILABLE);
}

// ---- Giving up ----

bool PlayOnOffer::IsDaviDailyPuzzleTimeUp() {
    const auto& progress = ServerDataConfig::Player().DaviDailyPuzzleProgress;
    if (!DaviDailyPuzzleController::IsDaviPuzzleLevel() || !progress || progress->StreakChanceDateLimit.empty()) return false;
    const std::optional<DateTime> limit = DateTime::Parse(progress->StreakChanceDateLimit, Constants::DefaultValue::DATE_FORMAT);
    if (!limit)
        AnalyticsSDK::LogException(std::runtime_error("No date: " + progress->StreakChanceDateLimit),
                                   "GameUIManager.IsDaviDailyPuzzleTimeUp");
    return limit && GameClock::Now() >= *limit;
}

static void GiveUpDogPuzzle() {
    ServerDataConfig::Player().shouldShowDaviLostPopup = false;
    ServerConfig::Instance->SaveLocalData();
    if (!PlayOnOffer::IsDaviDailyPuzzleTimeUp()) {
        LostLevel::Instance->OnGameOver();
        GameManager::Instance->Current_Game_State = Game_States::OVER;
        return;
    }
    PlayingHandle::Instance->IsLevelFailed = true;
    AudioManager::Instance->Set_BackgroundClip(0, true);
    LevelExit::Instance->HandleSceneChange(false, Constants::SceneName::DASHBOARD, LevelWinIntertitialAdType::LEVEL_FAILED,
                                           false);
    AnalyticsSDK::SendEventsToServer(false);
}

void PlayOnOffer::OnWantToContinueCloseButtonClick() {
    if (ProcessConfig::IsBusy()) return PlayingHandle::Instance->LogGameStatusEvent();
    const bool isDogPuzzle = DaviDailyPuzzleController::IsDaviPuzzleLevel();
    if (isDogPuzzle && OverlaysforDaviRetry) OverlaysforDaviRetry->SetActive(true);
    AudioManager& audio = *AudioManager::Instance;
    audio.Sounds_AS.Stop();
    audio.OnButtonClick();

    // A player with a streak at stake is shown all else that would be lost, and asked once more.
    if (WantToContinuePopup& popup = Offer(); popup.Panels->IsShown()) {
        popup.Panels->Hide();
        popup.GiveUpItemsCollection->Object().SetActive(true);
        return popup.GiveUpItemsCollection->Bubble();
    }

    RejectFailOffer(Words::LossOffer::REJECTED_QUIT);
    if (!isDogPuzzle) {
        if (LivesFeature::Instance) LivesFeature::Instance->DecrementLives();
        ProcessConfig::Instance->UpdateScoreForWildRush = WinOrLose::LOSE;
        GivingUp::Instance->isUserLost = true;
    }
    audio.OnPopupCloseSound(0.15f);
    Close(WantToContinueCanvas, [this, isDogPuzzle] {
        if (Offer().BombReviveButton->IsActive())
            Offer().OnCancel();
        else if (isDogPuzzle)
            GiveUpDogPuzzle();
        else
            OnLevelCloseClick(false);
    });
}

void PlayOnOffer::OnLevelCloseClick(bool shouldPlayButtonSound) {
    if (PlayingHandle::IsClimbingCastle())
        return LevelExit::Instance->HandleSceneChange(false, Constants::SceneName::ZOVORAZI,
                                                      LevelWinIntertitialAdType::LEVEL_RETRY, true);
    const bool isDirect = Wallet::Instance->GetIsWalletEmpty() && LostLevel::IsMysteryRewardDue();
    GivingUp::Instance->OnExitButtonClick(isDirect, shouldPlayButtonSound);
}

// ---- The buttons of the short popup ----

void PlayOnOffer::OnPlayOnButtonClicked() {
    if (ProcessConfig::IsBusy()) return;
    LogPlayOn(Extensions::GetCurrentScreenName(*PlayOnCanvas));
    PlayOn(PlayOnCanvas);
}

void PlayOnOffer::WatchAdForPlusCards() {
    if (ProcessConfig::IsBusy()) return;
    LogAction(Extensions::GetCurrentScreenName(*PlayOnCanvas), Words::Game::WATCH_AD);
    AudioManager::Instance->OnButtonClick();
    OnRewardedAdWatchButton();
}

void PlayOnOffer::OnPlayOnPopupDismiss() {
    AudioManager::Instance->OnButtonClick();
    Close(PlayOnCanvas, [this] { EventManager::Instance ? ShowWantToContinuePopup(false, nullptr) : OnLevelCloseClick(true); });
}
