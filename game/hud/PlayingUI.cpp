#include "game/hud/PlayingUI.h"

#include "engine/ui/Button.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Text.h"
#include "game/ads/AdManager.h"
#include "game/ads/InterfaceData.h"
#include "game/ads/w2e/W2EContinuationHandler.h"
#include "game/analytics/AnalyticsSDK.h"
#include "game/attempt/GameStateManager.h"
#include "game/board/BoardManager.h"
#include "game/device/AudioManager.h"
#include "game/device/HapticManager.h"
#include "game/events/davi/DaviDailyPuzzleController.h"
#include "game/events/davi/DaviZovoraziManager.h"
#include "game/experiments/ExperimentHelper.h"
#include "game/foundation/Enlist.h"
#include "game/foundation/Extensions.h"
#include "game/foundation/Money.h"
#include "game/foundation/constants/Size.h"
#include "game/localization/LocalizationData.h"
#include "game/match/GameManager.h"
#include "game/match/LevelDifficultyIndicator.h"
#include "game/match/PlayingScore.h"
#include "game/match/Unrest.h"
#include "game/meta/lives/LivesFeature.h"
#include "game/playerdata/NetworkData.h"
#include "game/playerdata/ServerConfig.h"
#include "game/playerdata/ServerDataConfig.h"
#include "game/playerdata/record/LivesData.h"
#include "game/rewards/Payment.h"
#include "game/screens/InputController.h"
#include "game/screens/Popups.h"
#include "game/screens/ProcessConfig.h"
#include "game/screens/StackManager.h"
#include "game/screens/ZovoraziPopup.h"
#include "game/specials/bomb/Bombs.h"
#include "game/specials/boosters/ZovoraziBoosters.h"
#include "game/store/NoAdsToggle.h"
#include "game/tutorial/FirstTimeUserInterface.h"

using LocalizationData::GetLocalizedString;

COMPONENT(PlayingUI, OnLeaveButton);

// The coin counter stands beside the pause button, in its place while that is gone, or beside the lives.
static constexpr float BesidePause = 226, InPlaceOfPause = 129, BesideLives = 350;

// ---- The start ----

void PlayingUI::OnCreate() {
    if (Instance) return SceneObject::Destroy(Object());
    Instance = this;
    if (!ProcessConfig::Instance) return;
    ProcessConfig::Instance->DisalbeLoadingText();
    ProcessConfig::Instance->CompleteLoading();
}

void PlayingUI::OnEnable() { scoreListener_ = PlayingScore::OnScoreUpdate.Add(this, &PlayingUI::ScoreUpdated); }
void PlayingUI::OnDisable() { PlayingScore::OnScoreUpdate.Remove(scoreListener_); }

void PlayingUI::LevelStart() {
    if (LevelDifficultyIndicator::Instance) LevelDifficultyIndicator::Instance->UpdatePlayingAreaDifficultyIndicator();
    InputController::Instance->EnableInput();
    TotalCoins = ServerDataConfig::TotalCoins();
    TotalStars = ServerDataConfig::TotalStars();
    ProcessConfig::Instance->CloseLoading();
    Run(InitializeNoAdsToggle());
}

Task<> PlayingUI::InitializeNoAdsToggle() {
    if (!NoAdsToggle::Instance) co_return;
    const auto attempt = [](const char* tag, void (NoAdsToggle::*step)()) {
        try {
            (*NoAdsToggle::Instance.*step)();
        } catch (...) {
            AnalyticsSDK::LogException(tag);
        }
    };
    attempt("PlayingUI.InitializeNoAdsToggle : NoAdsToggle.Instance.Hide", &NoAdsToggle::Hide);
    co_await Seconds(0.2);
    attempt("PlayingUI.InitializeNoAdsToggle : NoAdsToggle.Instance.Initialize", &NoAdsToggle::Initialize);
}

// ---- The counters ----

void PlayingUI::ScoreUpdated(int CoinCount, int StarCount, int /*TrophiCount*/) {
    ScoreTween.Stop();
    StarTween.Stop();
    ScoreTween = CountTo(
        this, TotalCoins, CoinCount - Payment::CoinsOnTheirWay(), 1.25,
        [this](double coins) {
            TotalCoins = int(coins);
            CoinText->SetText(Money::ToMoney(TotalCoins, MoneyFormatSeperator::Comma));
        },
        Ease::InSine);
    if (StarText)
        StarTween = CountTo(
            this, TotalStars, StarCount, 1.25,
            [this](double stars) {
                TotalStars = int(stars);
                StarText->SetText(std::to_string(TotalStars));
            },
            Ease::InSine);
    GameStateManager::SetTotalCoins(CoinCount);
}

void PlayingUI::SetCoinToDefault() { CoinCanvas->SetOrder(5); }
void PlayingUI::SetCoinToOverride() { CoinCanvas->SetOrder(1); }

void PlayingUI::ShowLives() {
    LivesFeature& lives = *LivesFeature::Instance;
    lives.LivesHUD->SetActive(true);
    if (const Ref<Canvas> canvas = lives.LivesHUD->Get<Canvas>()) canvas->SetLayer("UI");
    if (ZovoraziBoosters::Instance && ZovoraziBoosters::Instance->IsInfiniteLivesTimerOn()) return;
    if (lives.LivesHUDInfiniteIconObject) lives.LivesHUDInfiniteIconObject->SetActive(false);
    lives.LivesHUDLivesText->Object().SetActive(true);
    const int count = std::min(ServerDataConfig::GetLivesData()->Lives, int(Constants::Size::MAX_LIVES));
    lives.LivesHUDTimerText->SetText(count < Constants::Size::MAX_LIVES
                                         ? Extensions::FormatTimeSpan(lives.TimeTillRegenTimeForLives())
                                         : GetLocalizedString(Localize::LIFE_FULL_TEXT));
    lives.LivesHUDLivesText->SetText(std::to_string(count));
}

static bool AreLivesShown() {
    return LivesFeature::Instance && LivesFeature::Instance->LivesHUD && LivesFeature::Instance->LivesHUD->IsActive();
}

// Popups lie less than so many steps above the counter's own place.
static constexpr int AbovePopups = 26;

void PlayingUI::OnCoinInStore(bool ShouldShowLivesHUD) {
    if (ShouldShowLivesHUD && ExperimentHelper::IsLivesApplicable() && !DaviDailyPuzzleController::IsDaviPuzzleLevel())
        ShowLives();
    if (!CoinButton->IsInteractable()) return;
    CoinCanvas->SetOrder(CoinCanvas->Order() + AbovePopups);
    CoinPurchaseIcon->SetActive(false);
    CoinButton->SetInteractable(false);
    FadeTo(pauseBtnCanvashGroup, 0, 0.25);
    MoveTo(CoinButton, {AreLivesShown() ? BesideLives : InPlaceOfPause, Keep}, 0.25);
}

void PlayingUI::CloseCoinInStore() {
    if (CoinButton->IsInteractable()) return;
    CoinCanvas->SetOrder(CoinCanvas->Order() - AbovePopups);
    if (AreLivesShown()) {
        MoveTo(CoinButton, {BesideLives, Keep}, 0.25);
        return;
    }
    CoinPurchaseIcon->SetScale(0);
    CoinPurchaseIcon->SetActive(true);
    ScaleTo(CoinPurchaseIcon, 1, 0.5, Ease::OutBack);
    CoinButton->SetInteractable(true);
    ShowPauseButton(true);
}

// ---- The pause popup ----

void PlayingUI::SetupPauseMenu() {
    for (const Ref<SceneObject>& option : {HapticsOption, DaviHapticsOption})
        if (option) option->SetActive(HapticManager::isHapticsAllowed());
}

void PlayingUI::OnLeaveButton() {
    if (ProcessConfig::Instance->InProcess(false) || Unrest::Holds(Unrest::Leaving) ||
        BoardManager::Instance->IsLevelComplete() || !Headers->IsActiveInScene())
        return;
    if (PauseGame->IsActive()) return ClosePauseMenu();
    OpenPauseMenu([this] {
        AnalyticsSDK::LogUIViewedEvent(*PauseGame, {}, {}, ServerDataConfig::LevelIndexForAnalytics(),
                                       ServerDataConfig::LevelAttemptsForAnalytics());
    });
}

void PlayingUI::OpenPauseMenu(std::function<void()> opened) {
    AudioManager::Instance->OnPopupOpenSound(0.1f);
    AudioManager::Instance->OnButtonClick();
    PausePopupInfoText->SetText(GetLocalizedString(Localize::POPUP_PAUSE_INFO) + " <sprite index=0>");
    SetupPauseMenu();
    if (DaviZovoraziManager::Instance) DaviZovoraziManager::Instance->SetupPausePanel();
    Extends::OpenPopup(PauseGame, std::move(opened));
    ShowPauseButton(false);
}

void PlayingUI::ClosePauseMenu() {
    Extends::ClosePopup(PauseGame, false, [this] { StackManager::Instance->TryPopScreen(PauseGame); });
    ShowPauseButton(true);
}

void PlayingUI::CloseMenus() {
    for (const Ref<SceneObject>& menu : {LeaveGame, PauseGame})
        if (menu && menu->IsActive()) {
            Extends::CloseStacks(menu);
            ShowPauseButton(true);
        }
}

void PlayingUI::ShowPauseButton(bool isShown) {
    FadeTo(pauseBtnCanvashGroup, isShown ? 1 : 0, 0.25);
    MoveTo(CoinButton, {isShown ? BesidePause : InPlaceOfPause, Keep}, 0.25);
}

// ---- Coins for an ad, after a lost level or on the win popup ----

void PlayingUI::OpenWatch() {
    if (InterfaceData::CanWatchAd() &&
        (AdManager::IsEnableRewardCoinsOnGameLose() || ExperimentHelper::IsW2EContinuationEnabled()))
        WTEGameOverAdButton->SetActive(true);
}

void PlayingUI::CloseWatch() { WTEGameOverAdButton->SetActive(false); }

void PlayingUI::ShowNoAdsRetryToastForLevelWin() {
    if (!WinContinuationHandler && LevelDifficultyIndicator::Instance)
        LevelDifficultyIndicator::Instance->SetWinContinuationHandler();
    if (!WinContinuationHandler) return;
    WinContinuationHandler->OnAdLoadingStateChanged(true);
    if (!NetworkData::IsOnline()) WinContinuationHandler->ShowNoInternetToast();
}

// ---- Something went wrong ----

void PlayingUI::ExceptionRaise(std::function<void()> action, std::function<void()> closeaction, const std::string& HeaderText,
                               const std::string& InfoText) {
    if (NoInternet->IsActive()) return;
    ExceptionHeaderText->SetText(HeaderText.empty() ? GetLocalizedString(Localize::POPUP_NETWORK_HEADER) : HeaderText);
    ExceptionInfoText->SetText(InfoText.empty() ? GetLocalizedString(Localize::POPUP_NETWORK_INFO) : InfoText);
    AudioManager::Instance->OnPopupOpenSound(0);
    Extends::OpenPopup(NoInternet);
    TryAgainButton->Tap.Clear();
    TryAgainButton->Tap.Add(this, std::move(action));
    ZovoraziPopup& frame = *NoInternet->Get<ZovoraziPopup>();
    frame.RemoveButton();
    frame.SetButton(std::move(closeaction));
}

// The way out of a level. It stays shut while a bomb goes off and while the first level is being explained.
static void LeaveLevel() {
    if (!PlayingUI::Instance) return;
    const Ref<FirstTimeUserInterface>& tutorial = FirstTimeUserInterface::Instance;
    if (Bombs::Instance->IsBombAnimationRunning) return;
    if (tutorial && tutorial->IsTutorialProcessing && ServerDataConfig::CurrentLevelIndex() == 1) return;
    if (BoardManager::Instance && BoardManager::Instance->IsLevelComplete()) return;
    if (ProcessConfig::Instance->InProcess(false)) return;
    ServerConfig::Instance->SaveGlobalData(0);
    PlayingUI::Instance->OnLeaveButton();
}
ENLIST(StackManager::OnLeaveAsked, LeaveLevel);
