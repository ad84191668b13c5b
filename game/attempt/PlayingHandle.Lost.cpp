#include <fmt/format.h>

#include "engine/motion/Animator.h"
#include "engine/ui/Button.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Text.h"
#include "game/ads/w2e/W2EAdCappingBadge.h"
#include "game/analytics/AnalyticsSDK.h"
#include "game/attempt/GameOverUI.h"
#include "game/attempt/PlayingHandle.h"
#include "game/board/BoardManager.h"
#include "game/device/AudioManager.h"
#include "game/events/davi/DaviDailyPuzzleController.h"
#include "game/events/davi/DaviDashboardManager.h"
#include "game/events/skydash/SkyDashEventHelper.h"
#include "game/events/trainrace/TrainRaceLogic.h"
#include "game/experiments/ExperimentHelper.h"
#include "game/foundation/Extensions.h"
#include "game/hud/CoinCounter.h"
#include "game/hud/GameUIManager.h"
#include "game/hud/PlayingUI.h"
#include "game/hud/Wallet.h"
#include "game/localization/LocalizationData.h"
#include "game/match/GameManager.h"
#include "game/match/PlayingScore.h"
#include "game/meta/lives/LivesFeature.h"
#include "game/playerdata/FirebaseData.h"
#include "game/playerdata/ServerDataConfig.h"
#include "game/playerdata/record/ConstantUpdatedData.h"
#include "game/playerdata/record/LivesData.h"
#include "game/playerdata/record/ServerData.h"
#include "game/playerdata/remoteconfig/Economy.h"
#include "game/playerdata/remoteconfig/StaticRemoteData.h"
#include "game/rewards/RewardController.h"
#include "game/screens/InputController.h"
#include "game/screens/Popups.h"
#include "game/screens/ProcessConfig.h"
#include "game/screens/StackManager.h"
#include "game/screens/ZovoraziPopup.h"
#include "game/specials/bomb/Bombs.h"
#include "game/specials/boosters/BoosterInfo.h"
#include "game/specials/boosters/ZovoraziBoosters.h"
#include "game/specials/pouch/WildRush.h"
#include "game/store/StoreUI.h"

using LocalizationData::GetLocalizedString;

static int EntryFee() { return FirebaseData::GetLevelCostData(ServerDataConfig::CurrentLoadLevelIndex()).LevelCost; }

static bool HasEndlessLives() { return ZovoraziBoosters::Instance && ZovoraziBoosters::Instance->IsInfiniteLivesTimerOn(); }

void PlayingHandle::AfterBombBlast() {
    BoardManager& board = *BoardManager::Instance;
    if (board.IsWindCardAnimRunning) return;
    ProcessConfig::Instance->IsAnimationPlaying = false;
    Bombs::Instance->IsBombExplodeAnimationRunning = false;
    if (ProcessConfig::Instance->IsAdDisplaying) return;
    InputController::Instance->DisableInput();
    AudioManager::Instance->OnButtonClick();
    Lose();
}

// ---- The level-failed popup ----

static bool IsEnoughToStart(int coins) {
    return FirebaseData::StaticRemoteData::GetEconomyData()->HasEnoughCoinForStartLevel(ServerDataConfig::CurrentLoadLevelIndex(),
                                                                                        coins);
}

// With the coins of the level's wallet, which go to the account while the popup opens.
static bool CanPayNextTry() {
    int coins = ServerDataConfig::TotalCoins();
    if (!ExperimentHelper::IsNoBuyInEconomyAssigned()) coins += Wallet::Instance->walletValue;
    return IsEnoughToStart(coins);
}

static std::string TryAgainText() {
    return CanPayNextTry() ? GetLocalizedString(Localize::TRY_AGAIN_BTN)
                           : GetLocalizedString(Localize::BUY_COINS_BTN) + " <sprite index=0>";
}

static void FillGameOver(const std::string& title) {
    PlayingUI& screen = *PlayingUI::Instance;
    if (screen.WTEGameOverCoinLabel)
        screen.WTEGameOverCoinLabel->SetText(fmt::format("<sprite index=0> {}", PlayingHandle::CoinsForAd()));
    screen.LevelRequireCoinText->SetText(
        fmt::format("{} : <sprite index=0> {}", GetLocalizedString(Localize::ENTRY_FEES_TEXT), EntryFee()));
    screen.LevelRequireCoinText->Object().SetActive(!ExperimentHelper::IsNoBuyInEconomyAssigned());
    screen.LevelText->SetText(title);
    screen.LevelFailTryAgainText->SetText(TryAgainText());
}

void PlayingHandle::ShowGameOver(Action opened) {
    PlayingUI& screen = *PlayingUI::Instance;
    AudioManager::Instance->OnPopupOpenSound(0);
    screen.LevelFailSelectBoosterText->SetText(GetLocalizedString(Localize::POPUP_LEVEL_START_BOOSTER_TEXT));
    screen.WildRushTryAgainPopupDisplay();
    Extends::OpenPopup(screen.GameOver, std::move(opened));
    // The player goes on by the popup's own buttons only.
    screen.GameOver->Get<ZovoraziPopup>()->RemoveButton();
}

void PlayingHandle::OnGameOver() {
    IsLevelFailed = true;
    NotifyTrainRace(TrainRaceLogic::OnLevelLose, "PlayingHandle.NotifyTrainRaceLevelLose");
    if (DaviDailyPuzzleController::IsDaviPuzzleLevel()) LogDaviLevelLoseEvent();
    DismissNoAdsUI("PlayingHandle.OnGameOver.DismissNoAdsUI");

    InputController& input = *InputController::Instance;
    if (IsClimbingCastle()) {
        // The climb shows first what became of it; then it comes back here.
        input.EnableInput();
        return GameUIManager::Instance->HandleSceneChange(false, "ZovOrazi", LevelWinIntertitialAdType::LEVEL_RETRY, true);
    }
    if (Wallet::Instance->GetIsWalletEmpty() && IsMysteryRewardDue()) {
        input.EnableInput();
        return OnRestartButtonClick(true);
    }

    ServerDataConfig::DidLastPlayedLevelFail = true;
    FillGameOver(GetLevelHeaderText(false));
    if (OnLevelOverOpen.IsEmpty()) AnalyticsSDK::LogException(std::runtime_error("OnLevelOverOpen is null"), "OnGameOver");
    OnLevelOverOpen();

    PlayingUI& screen = *PlayingUI::Instance;
    if (ServerDataConfig::CurrentLevelIndex() <= 2)
        CoinCounter::Instance->CoinButton->Object().SetParent(screen.Headers->Parent());
    ShowGameOver();
    Bombs::Instance->IsBombAnimationRunning = false;
    input.EnableInput();
}

// ---- Try again, or leave ----

// Outside the dog's puzzles, a lost level ends the row of won ones.
static void BreakWinStreak() {
    if (!DaviDailyPuzzleController::IsDaviPuzzleLevel()) WildRush::BreakStreak();
}

void PlayingHandle::OnRestartButtonClick(bool IsClose) {
    if (ProcessConfig::Instance->InProcess(false)) return;
    AudioManager& audio = *AudioManager::Instance;
    if (!IsClose && ExperimentHelper::IsLivesApplicable() && ServerDataConfig::GetLivesData()->Lives < 1 && !HasEndlessLives()) {
        audio.OnButtonClick();
        audio.OnPopupCloseSound(0.1f);
        Extends::CloseStacks(PlayingUI::Instance->GameOver, [] { LivesFeature::Instance->OpenNoLivesPopup(); });
        return;
    }

    InputController::Instance->DisableInput();
    ProcessConfig::Instance->SetCurrentTrigger(TriggerName::LEVEL_LOSE);
    audio.OnButtonClick();
    if (IsClose) {
        BreakWinStreak();
        ProcessConfig::Instance->UpdateScoreForWildRush = WinOrLose::EMPTY;
        InputController::Instance->EnableInput();
        GameUIManager::Instance->OnTapToContinueClick(false);
        AnalyticsSDK::SendEventsToServer(false);
        return;
    }
    SetEvent([this] { CanPayNextTry() ? void(Run(TryAgain())) : BuyCoinsToTryAgain(); }, 0.25f);
}

Task<> PlayingHandle::TryAgain() {
    const bool isPaid = co_await Within(2, Until([] { return IsEnoughToStart(ServerDataConfig::TotalCoins()); }));
    if (!isPaid) co_return BuyCoinsToTryAgain();
    ServerDataConfig::GetLivesData()->IsInfiniteLivesActivated = HasEndlessLives();
    BreakWinStreak();
    if (!SkyDashEventHelper::AreAllMilestonesAchieved()) SkyDashEventHelper::UpdateUserEventProgress(false);
    if (!ExperimentHelper::IsNoBuyInEconomyAssigned()) {
        LogLevelBuyEconomy(EntryFee());
        PlayingScore::Instance->DeductCoins(EntryFee());
    }
    AudioManager::Instance->Set_BackgroundClip(AudioManager::LevelMusic(), true);
    GameUIManager::Instance->HandleSceneChange(!IsLevelFailed, "ZovOrazi", LevelWinIntertitialAdType::LEVEL_RETRY, false);
}

// What was bought there may pay for the next try, and the level has its coin counter back.
void PlayingHandle::ComeBackFromStore() {
    FillGameOver(GetLevelHeaderText(false));
    CoinCounter::Instance->OnCoinInStore(true);
    ShowGameOver([this] { LogGameOverUIViewed(); });
}

void PlayingHandle::BuyCoinsToTryAgain() {
    InputController::Instance->EnableInput();
    // The level is about to be left for the gift, which would take the player out of the store.
    if (IsMysteryRewardDue()) return OnRestartButtonClick(true);
    StackManager::Instance->SetBackButtonCompleteAction([] { StackManager::Instance->OnBackBtn(); },
                                                        [this] {
                                                            if (!StoreUI::Instance) return ComeBackFromStore();
                                                            RewardController::IsSavedEvents = true;
                                                            StoreUI::Instance->StoreEvents.Add(this,
                                                                                               &PlayingHandle::ComeBackFromStore);
                                                            OnCoinButtonClick(false);
                                                        });
}

// ---- What the boosters do, over the level-failed popup ----

static void ShowBoosterChoice(bool isShown) {
    if (ZovoraziBoosters::Instance && ZovoraziBoosters::Instance->BoostersGroup)
        ZovoraziBoosters::Instance->BoostersGroup->SetActive(isShown);
    if (DaviDashboardManager::Instance) DaviDashboardManager::Instance->DaviBoostersGroup->SetActive(isShown);
    GameOverUI::Instance->LevelFailPlayButton->SetActive(isShown);
}

void PlayingHandle::OnBoosterInfoClick() {
    if (ProcessConfig::Instance->InProcess(false)) return;
    AudioManager::Instance->OnButtonClick();
    PlayingUI& screen = *PlayingUI::Instance;
    screen.CloseWatch();
    GameOverUI::Instance->CloseTooltip();
    if (GameManager::Instance->Current_Game_State == Game_States::OVER) {
        if (LivesFeature::Instance) LivesFeature::Instance->LivesHUD->SetActive(false);
        CoinCounter::Instance->CoinCanvas->SetLayer("Default");
        CoinCounter::Instance->CloseCoinInStore();
    }
    AudioManager::Instance->OnPopupOpenSound(0.1f);
    screen.BoosterInfo->Get<::BoosterInfo>()->UpdateBoosterInfo();
    ShowBoosterChoice(false);
    screen.BoosterInfo->SetActive(true);
}

void PlayingHandle::CloseBoosterInfoClick() {
    AudioManager::Instance->OnButtonClick();
    Run(CloseBoosterInfo());
}

Task<> PlayingHandle::CloseBoosterInfo() {
    PlayingUI& screen = *PlayingUI::Instance;
    if (const Ref<Animator> animator = screen.BoosterInfo->Get<Animator>()) animator->Play("Close");
    AudioManager::Instance->OnPopupCloseSound(0.1f);
    co_await Seconds(0.25);

    if (GameManager::Instance->Current_Game_State == Game_States::OVER) {
        CoinCounter::Instance->CoinCanvas->SetLayer("UI");
        CoinCounter::Instance->OnCoinInStore(true);
    }
    ShowBoosterChoice(true);
    screen.BoosterInfo->SetActive(false);
    GameOverUI::OfferAd();
}
