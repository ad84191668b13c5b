#include "game/attempt/LostLevel.h"

#include <fmt/format.h>

#include "engine/motion/Animator.h"
#include "engine/ui/Button.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Text.h"
#include "game/ads/w2e/W2EAdCappingBadge.h"
#include "game/analytics/AnalyticsSDK.h"
#include "game/attempt/GameOverUI.h"
#include "game/attempt/LevelExit.h"
#include "game/attempt/PauseMenu.h"
#include "game/attempt/PlayingHandle.h"
#include "game/device/AudioManager.h"
#include "game/events/davi/DaviDailyPuzzleController.h"
#include "game/events/davi/DaviDashboardManager.h"
#include "game/events/skydash/SkyDashEventHelper.h"
#include "game/events/trainrace/TrainRaceLogic.h"
#include "game/experiments/ExperimentHelper.h"
#include "game/foundation/constants/Layers.h"
#include "game/foundation/constants/Screens.h"
#include "game/hud/CoinCounter.h"
#include "game/hud/GameUIManager.h"
#include "game/hud/Wallet.h"
#include "game/localization/LocalizationData.h"
#include "game/match/GameManager.h"
#include "game/match/PlayingScore.h"
#include "game/meta/lives/LivesFeature.h"
#include "game/playerdata/FirebaseData.h"
#include "game/playerdata/ServerDataConfig.h"
#include "game/playerdata/record/LivesData.h"
#include "game/playerdata/record/ServerData.h"
#include "game/playerdata/remoteconfig/Economy.h"
#include "game/playerdata/remoteconfig/StaticRemoteData.h"
#include "game/playerdata/remoteconfig/WalletMysteryRewardData.h"
#include "game/rewards/RewardController.h"
#include "game/screens/InputLock.h"
#include "game/screens/Popups.h"
#include "game/screens/ProcessConfig.h"
#include "game/screens/StackManager.h"
#include "game/screens/ZovoraziPopup.h"
#include "game/specials/bomb/Bombs.h"
#include "game/specials/boosters/BoosterInfo.h"
#include "game/specials/boosters/ZovoraziBoosters.h"
#include "game/specials/pouch/WildRush.h"
#include "game/specials/pouch/WildRushBanner.h"
#include "game/store/StoreUI.h"
#include "game/win/WinPopup.h"

using LocalizationData::GetLocalizedString;

COMPONENT(LostLevel, OnRestartButtonClick, OnBoosterInfoClick, CloseBoosterInfoClick, OnRewardedCoinButton);

static int EntryFee() { return FirebaseData::GetLevelCostData(ServerDataConfig::CurrentLoadLevelIndex()).LevelCost; }

static bool HasEndlessLives() { return ZovoraziBoosters::Instance && ZovoraziBoosters::Instance->IsInfiniteLivesTimerOn(); }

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

void LostLevel::FillGameOver() {
    if (WTEGameOverCoinLabel) WTEGameOverCoinLabel->SetText(fmt::format("<sprite index=0> {}", PlayingHandle::CoinsForAd()));
    LevelRequireCoinText->SetText(
        fmt::format("{} : <sprite index=0> {}", GetLocalizedString(Localize::ENTRY_FEES_TEXT), EntryFee()));
    LevelRequireCoinText->Object().SetActive(!ExperimentHelper::IsNoBuyInEconomyAssigned());
    LevelText->SetText(PlayingHandle::Instance->GetLevelHeaderText(false));
    LevelFailTryAgainText->SetText(TryAgainText());
}

void LostLevel::ShowGameOver(Action opened) {
    AudioManager::Instance->OnPopupOpenSound(0);
    LevelFailSelectBoosterText->SetText(GetLocalizedString(Localize::POPUP_LEVEL_START_BOOSTER_TEXT));
    WildRushTryAgainPopupObject->WildRushTryAgainPopupDisplay();
    Extends::OpenPopup(GameOver, std::move(opened));
    // The player goes on by the popup's own buttons only.
    GameOver->Get<ZovoraziPopup>()->RemoveButton();
}

void LostLevel::ShowGameOverAgain() {
    ShowGameOver([] { PlayingHandle::Instance->LogGameOverUIViewed(); });
}

bool LostLevel::IsMysteryRewardDue() {
    const auto& reward = FirebaseData::GetWalletMysteryRewardData();
    if (ExperimentHelper::IsNoBuyInEconomyAssigned()) return false;  // the next try costs nothing, and home has no gift
    if (!reward || ServerDataConfig::CurrentLevelIndex() > reward->UptoLevel) return false;
    const bool isIgnored = reward->IgnoreLevels && reward->IgnoreLevels->Contains(ServerDataConfig::LastLevelWonIndex()) &&
                           ServerDataConfig::CurrentLevelAttempts() == 0;
    return !isIgnored && ServerDataConfig::TotalCoins() <= reward->WalletThreshold;
}

void LostLevel::OnGameOver() {
    PlayingHandle& attempt = *PlayingHandle::Instance;
    attempt.IsLevelFailed = true;
    PlayingHandle::NotifyTrainRace(TrainRaceLogic::OnLevelLose, "PlayingHandle.NotifyTrainRaceLevelLose");
    if (DaviDailyPuzzleController::IsDaviPuzzleLevel()) attempt.LogDaviLevelLoseEvent();
    PauseMenu::Instance->CloseMenus("PlayingHandle.OnGameOver.DismissNoAdsUI");

    if (PlayingHandle::IsClimbingCastle()) {
        // The climb shows first what became of it; then it comes back here.
        return LevelExit::Instance->HandleSceneChange(false, Constants::SceneName::ZOVORAZI,
                                                      LevelWinIntertitialAdType::LEVEL_RETRY, true);
    }
    if (Wallet::Instance->GetIsWalletEmpty() && IsMysteryRewardDue()) return OnRestartButtonClick(true);

    ServerDataConfig::DidLastPlayedLevelFail = true;
    FillGameOver();
    if (OnLevelOverOpen.IsEmpty()) AnalyticsSDK::LogException(std::runtime_error("OnLevelOverOpen is null"), "OnGameOver");
    OnLevelOverOpen();

    if (ServerDataConfig::CurrentLevelIndex() <= 2)
        CoinCounter::Instance->CoinButton->Object().SetParent(GameUIManager::Instance->GameUI_Header->Parent());
    ShowGameOver();
    Bombs::Instance->IsBombAnimationRunning = false;
}

// ---- Try again, or leave ----

// Outside the dog's puzzles, a lost level ends the row of won ones.
static void BreakWinStreak() {
    if (!DaviDailyPuzzleController::IsDaviPuzzleLevel()) WildRush::BreakStreak();
}

void LostLevel::OnRestartButtonClick(bool IsClose) {
    if (ProcessConfig::IsBusy()) return;
    AudioManager& audio = *AudioManager::Instance;
    if (!IsClose && ExperimentHelper::IsLivesApplicable() && ServerDataConfig::GetLivesData()->Lives < 1 && !HasEndlessLives()) {
        audio.OnButtonClick();
        audio.OnPopupCloseSound(0.1f);
        Extends::ClosePopup(GameOver, [] { LivesFeature::Instance->OpenNoLivesPopup(); });
        return;
    }

    ProcessConfig::Instance->SetCurrentTrigger(TriggerName::LEVEL_LOSE);
    audio.OnButtonClick();
    if (IsClose) {
        BreakWinStreak();
        ProcessConfig::Instance->UpdateScoreForWildRush = WinOrLose::EMPTY;
        WinPopup::Instance->OnTapToContinueClick(false);
        AnalyticsSDK::SendEventsToServer(false);
        return;
    }
    Run(TryAgain());
}

Task<> LostLevel::TryAgain() {
    bool isPaid = false;
    {
        const InputLock quiet;
        co_await Seconds(0.25);
        if (CanPayNextTry()) isPaid = co_await Within(2, Until([] { return IsEnoughToStart(ServerDataConfig::TotalCoins()); }));
    }
    if (!isPaid) co_return BuyCoinsToTryAgain();
    ServerDataConfig::GetLivesData()->IsInfiniteLivesActivated = HasEndlessLives();
    BreakWinStreak();
    if (!SkyDashEventHelper::AreAllMilestonesAchieved()) SkyDashEventHelper::UpdateUserEventProgress(false);
    if (!ExperimentHelper::IsNoBuyInEconomyAssigned()) {
        PlayingHandle::Instance->LogLevelBuyEconomy(EntryFee());
        PlayingScore::Instance->DeductCoins(EntryFee());
    }
    AudioManager::Instance->Set_BackgroundClip(AudioManager::LevelMusic(), true);
    LevelExit::Instance->HandleSceneChange(!PlayingHandle::Instance->IsLevelFailed, Constants::SceneName::ZOVORAZI,
                                           LevelWinIntertitialAdType::LEVEL_RETRY, false);
}

// What was bought there may pay for the next try, and the level has its coin counter back.
void LostLevel::ComeBackFromStore() {
    FillGameOver();
    OnLevelOverOpen();
    CoinCounter::Instance->OnCoinInStore(true);
    ShowGameOverAgain();
}

void LostLevel::BuyCoinsToTryAgain() {
    // The level is about to be left for the gift, which would take the player out of the store.
    if (IsMysteryRewardDue()) return OnRestartButtonClick(true);
    StackManager::Instance->CloseTop([this] {
        if (!StoreUI::Instance) return ComeBackFromStore();
        RewardController::IsSavedEvents = true;
        StoreUI::Instance->StoreEvents.Add(this, &LostLevel::ComeBackFromStore);
        PlayingHandle::Instance->OnCoinButtonClick(false);
    });
}

// ---- What the boosters do ----

static void ShowBoosterChoice(bool isShown) {
    if (ZovoraziBoosters::Instance && ZovoraziBoosters::Instance->BoostersGroup)
        ZovoraziBoosters::Instance->BoostersGroup->SetActive(isShown);
    if (DaviDashboardManager::Instance) DaviDashboardManager::Instance->DaviBoostersGroup->SetActive(isShown);
    GameOverUI::Instance->LevelFailPlayButton->SetActive(isShown);
}

void LostLevel::OnBoosterInfoClick() {
    if (ProcessConfig::IsBusy()) return;
    AudioManager::Instance->OnButtonClick();
    CloseWatch();
    GameOverUI::Instance->CloseTooltip();
    if (GameManager::Instance->Current_Game_State == Game_States::OVER) {
        if (LivesFeature::Instance) LivesFeature::Instance->LivesHUD->SetActive(false);
        CoinCounter::Instance->CoinCanvas->SetLayer(Constants::Layers::DEFAULT);
        CoinCounter::Instance->CloseCoinInStore();
    }
    AudioManager::Instance->OnPopupOpenSound(0.1f);
    BoosterInfo->Get<::BoosterInfo>()->UpdateBoosterInfo();
    ShowBoosterChoice(false);
    BoosterInfo->SetActive(true);
}

void LostLevel::CloseBoosterInfoClick() {
    AudioManager::Instance->OnButtonClick();
    Run(CloseBoosterInfo());
}

Task<> LostLevel::CloseBoosterInfo() {
    if (const Ref<Animator> animator = BoosterInfo->Get<Animator>()) animator->Play("Close");
    AudioManager::Instance->OnPopupCloseSound(0.1f);
    co_await Seconds(0.25);

    if (GameManager::Instance->Current_Game_State == Game_States::OVER) {
        CoinCounter::Instance->CoinCanvas->SetLayer(Constants::Layers::UI);
        CoinCounter::Instance->OnCoinInStore(true);
    }
    ShowBoosterChoice(true);
    BoosterInfo->SetActive(false);
    GameOverUI::OfferAd();
}
