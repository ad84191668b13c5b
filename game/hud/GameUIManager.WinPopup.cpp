#include "game/hud/GameUIManager.h"
#include "engine/data/Preferences.h"
#include "engine/motion/Animator.h"
#include "engine/motion/Tween.h"
#include "engine/ui/Button.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Text.h"
#include "game/ads/AdManager.h"
#include "game/ads/w2e/W2EAdCappingManager.h"
#include "game/analytics/AnalyticsSDK.h"
#include "game/attempt/PlayingHandle.h"
#include "game/board/BoardManager.h"
#include "game/cards/JumpingCard.h"
#include "game/device/AudioManager.h"
#include "game/events/vezavorerez/VezavOrerezAnalytics.h"
#include "game/foundation/Extensions.h"
#include "game/foundation/Money.h"
#include "game/foundation/constants/AnalyticsEvents.h"
#include "game/foundation/constants/Animations.h"
#include "game/foundation/constants/PreferenceKeys.h"
#include "game/hud/BoardLabels.h"
#include "game/hud/CardMatchCoin.h"
#include "game/hud/CoinCounter.h"
#include "game/hud/Movements.h"
#include "game/hud/PlayingUI.h"
#include "game/hud/Wallet.h"
#include "game/match/GameManager.h"
#include "game/match/PlayingScore.h"
#include "game/playerdata/FirebaseData.h"
#include "game/playerdata/ReportToDevelopers.h"
#include "game/playerdata/ServerDataConfig.h"
#include "game/playerdata/remoteconfig/Constants.h"
#include "game/playerdata/remoteconfig/Economy.h"
#include "game/rewards/RewardController.h"
#include "game/screens/InputController.h"
#include "game/screens/ProcessConfig.h"

namespace States = Constants::ANIMATIONS;
namespace Events = Constants::AnalyticsEvents;

static bool IsSkipped() { return ProcessConfig::Instance->IsTapToSkipClicked; }
static void NoteStep(LevelWinAnimationSequence step) { GameManager::Instance->SetLevelWinAnimationSequence(step); }
static bool IsKingShown() { return FirebaseData::ConstantData()->ShouldShowKingInWinAnimation; }
static std::string Grouped(int coins) { return Money::ToMoney(coins, MoneyFormatSeperator::Comma); }

// ---- The coins are counted up, first by the level's reward and then by its difficulty ----

void GameUIManager::ShakeTitle() {
    const auto shake = [](const Ref<SceneObject>& title, const char* trigger) {
        if (!title->IsActive()) return false;
        title->Get<Animator>()->SetTrigger(trigger);
        return true;
    };
    shake(JackpotWinAnim, States::JACKPOT_SHAKE);
    shake(VozudWinAnim, States::VOZUD_SHAKE) || shake(SuperWinAnim, States::SUPER_SHAKE) ||
        shake(FlawlessWinAnim, States::FLAWLESS_SHAKE) || shake(ThrillingWinAnim, States::THRILLING_SHAKE);
}

// Runs the popup's number to `target`, which `coins` follows.
Tween GameUIManager::CountInPopup(std::shared_ptr<int> coins, int target, double seconds, double delay) {
    const Ref<Text> text = WinPopupWallet->Wallet_Coin_Txt;
    return CountTo(
               WinPopupWallet, *coins, target, seconds,
               [coins, text](double now) {
                   *coins = int(now);
                   text->SetText(Grouped(*coins));
               },
               Ease::InSine)
        .After(delay);
}

// Whatever fails, the player can go on: the reward was worked out when the table was cleared.
Task<> GameUIManager::OnWalletAnimComplete() {
    try {
        co_await CountUp();
    } catch (const std::exception& problem) {
        ReportToDevelopers("OnWalletAnimComplete", problem);
    }
    if (!IsSkipped()) ShowNextButton();
}

void GameUIManager::ShowNextButton() {
    NoteStep(LevelWinAnimationSequence::NEXT_BUTTON_APPEAR);
    if (NextBtn) Movements::Object_Scale_Animation(NextBtn);
}

Task<> GameUIManager::CountUp() {
    if (IsSkipped()) co_return;
    ShakeTitle();
    const auto coins = std::make_shared<int>(Wallet->walletValue);
    WinPopupWallet->Wallet_Coin_Txt->SetText(Wallet->Wallet_Coin_Txt->Content());
    WinPopupWallet->Wallet_Coin_Txt->Object().SetActive(true);
    WinPopupAnimator->Play(States::OPEN_STAR_WALLET_IDLE);
    Wallet->Object().SetActive(false);
    co_await Seconds(0.5);

    if (IsSkipped()) co_return;
    NoteStep(LevelWinAnimationSequence::COIN_FALL_TEXT_TO_CLUTCH);
    WinPopupAnimator->Play(States::OPEN_WALLET_FOR_COINS);
    const int levelReward = PlayingScore::Instance->LevelBonus;
    counting_ = CountInPopup(coins, *coins + levelReward, 0.6, 0.4).With(this).Then([this, coins, levelReward] {
        LogLevelRewardEconomy(levelReward, *coins);
    });
    co_await Seconds(1);

    if (IsSkipped()) co_return;
    PlayingUI::Instance->TapToSkip->SetActive(false);
    co_await Seconds(0.5);

    if (IsSkipped()) co_return;
    WinPopupWallet->SetWalletValue(*coins);
    if (const int times = lastWonLevelDifficultyRewardMultiplier; times != 1) {
        NoteStep(LevelWinAnimationSequence::LEVEL_DIFFICULTY_REWARD_TO_CLUTCH);
        counting_ = CountInPopup(coins, times * *coins, 0.7, 1);
        co_await Seconds(0.7);
        AudioManager::Instance->PlayRewardCoinToWalletSound();
        co_await counting_;
    }
    WinPopupWallet->SetWalletValue(*coins);
    RewardController::SetRewardCoins(*coins);
    OnUpdateCoinWalletAnimComplete();
}

void GameUIManager::OnUpdateCoinWalletAnimComplete() {
    if (!W2EAdCappingManager::Instance || !W2EAdCappingManager::Instance->IsFeatureEnabled())
        PlayingHandle::Instance->OfferCoinsForAd();
}

// ---- The player is in a hurry: the popup shows at once what it would have counted up to ----

void GameUIManager::OnSkipWinAnimation() { Run(SkipWinAnimation()); }

Task<> GameUIManager::SkipWinAnimation() {
    LogTapToSkipClickEvent();
    AudioManager::Instance->StopFireworkAndSfxAudio();
    TrumpetAnim->SetActive(false);
    co_await RealSeconds(0.5);
    co_await payingTalon_;  // a reward of the streak meter may still be on its way, and the talon's coins come after it
    for (const Ref<CardMatchCoin>& label : BoardLabels::Instance->Card_Match_Coin_Parent->GetAllBelow<CardMatchCoin>())
        Finish(label);
    Finish(Wallet);
    try {
        ShowFinalPopup();
    } catch (const std::exception& problem) {
        ReportToDevelopers("OnSkipWinAnimation", problem);
    }
    ShowNextButton();
}

void GameUIManager::ShowFinalPopup() {
    counting_.Stop();
    CoinCounter::Instance->OnCoinInStore(false);
    Game_UI_Canvas->Object().SetActive(false);
    Wallet->Object().SetActive(false);
    GameUI_Footer->Object().SetActive(false);
    BoardManager::Instance->HideCurrentCardAndShadow();
    BoardManager::Instance->Deck_Parent->SetActive(false);
    const int levelReward = PlayingScore::Instance->LevelBonus =
        int(FirebaseData::GetLevelRewards(ServerDataConfig::LastLevelWonIndex()));
    OnLevelComplete();
    if (!isOnGameWinCalled) PlayingHandle::Instance->OnGameWin();

    const int coins = Wallet->walletValue + levelReward;
    LogLevelRewardEconomy(levelReward, coins);
    const int total = lastWonLevelDifficultyRewardMultiplier * coins;
    RewardController::SetRewardCoins(total);
    WinPopupWallet->Wallet_Coin_Txt->SetText(std::to_string(total));
    WinPopupWallet->Wallet_Coin_Txt->Object().SetActive(true);
    WinPopupWallet->SetWalletValue(total);
    PlayingUI::Instance->LevelWinCompletedTextAnimation->SetActive(true);
    ShowLevelWinText();
    WinPopupAnimator->Play(States::OPEN_WALLET_IDLE);
    if (IsKingShown()) {
        PlayingUI::Instance->LevelWinCompletedKingAnimation->SetActive(true);
        PlayingUI::Instance->LevelWinCompletedKingAnimator->Play(States::KING_CLAP);
    }
    PlayingHandle::Instance->OfferCoinsForAd();
}

// ---- More coins for an ad ----

void GameUIManager::AddRewardCoinsFromAd(int coins) {
    const PlayingUI& screen = *PlayingUI::Instance;
    const Ref<Button> button = screen.Coins500->Get<Button>();
    try {
        button->SetInteractable(false);
        WinPopupAnimator->Play(States::OPEN_WALLET_FOR_REWARDED_COINS);
        screen.LevelWinAdCoinsText->Object().SetActive(false);
        const auto counted = std::make_shared<int>(WinPopupWallet->walletValue);
        CountInPopup(counted, *counted + coins, 0.5, 0.9).With(this).Then([this, coins] { FinishCoinsFromAd(coins); });
        LogLevelCompleteExtraRewardGranted();
        LogLevelWinAdRewardEconomy(coins);
    } catch (...) {
        AnalyticsSDK::LogException("GameUIManager.AddRewardCoinsFromAd");
        button->SetInteractable(true);
    }
}

void GameUIManager::FinishCoinsFromAd(int coins) {
    PlayingUI& screen = *PlayingUI::Instance;
    if (W2EAdCappingManager::Instance && W2EAdCappingManager::Instance->IsContinuationEnabled()) {
        screen.Coins500->Get<Button>()->SetInteractable(true);
        screen.LevelWinAdCoinsText->Object().SetActive(true);
        if (!AdManager::IsRewardedEnable()) {
            AdManager::LoadRewarded("W2EContinuation_AddRewardCoinsFromAd");
            screen.ShowNoAdsRetryToastForLevelWin();
        }
    } else {
        screen.Coins500->SetActive(false);
    }
    WinPopupAnimator->Play(States::OPEN_WALLET_IDLE);
    WinPopupWallet->IncrementCoins(coins);
    RewardController::SetRewardCoins(WinPopupWallet->walletValue);
}

int GameUIManager::GetWalletCoins() const {
    const int reward = Preferences::GetInt(Constants::PlayerPrefsKeys::LEVEL_REWARD_COINS);
    if (reward != 0) return reward;
    return Wallet ? Wallet->walletValue : 0;
}

// ---- On to the next level ----

void GameUIManager::OnTapToContinueClick(bool levelsuccess) {
    if (!InputController::CanInput || isHandleSceneChangeProcessing || leaving_) return;
    try {
        if (levelsuccess) LogNextGameButtonClickEvent();
        ProcessConfig::Instance->IsTapToSkipClicked = false;
        if (IsKingShown()) PlayingUI::Instance->LevelWinCompletedKingAnimator->SetTrigger(States::KING_EXIT);
        AudioManager::Instance->Stop_GameWinClip();
        AudioManager::Instance->OnButtonClick();
    } catch (const std::exception& problem) {
        ReportToDevelopers("OnTapToContinueClick", problem);
    }
    leaving_ = Run(TapToContinueAnim());
}

Task<> GameUIManager::TapToContinueAnim() {
    PlayingHandle::Instance->StopJumpingCards();
    co_await Seconds(0.1);
    Back_Btn();
}

void GameUIManager::DisableLevelWinUI() try {
    const PlayingUI& screen = *PlayingUI::Instance;
    if (IsKingShown() && screen.LevelWinCompletedKingAnimation) screen.LevelWinCompletedKingAnimation->SetActive(false);
    for (const Ref<SceneObject>& part :
         {screen.LevelWinCompletedFireWork, screen.LevelWinCompletedTextAnimation, TrumpetAnim, screen.Win})
        part->SetActive(false);
    if (screen.JumpingCards) screen.JumpingCards->Object().Parent()->SetActive(false);  // stopped, they would hang in the air
    if (screen.TapToSkip) screen.TapToSkip->SetActive(false);
    if (Game_UI_Canvas) Game_UI_Canvas->Object().SetActive(false);
} catch (const std::exception& problem) {
    ReportToDevelopers("GameUIManager.DisableLevelWinUI", problem);
}

// ---- Analytics ----

static void LogOfWonLevel(const char* phylum, AnalyticsSDK::Text analyticsClass = {}) {
    const auto [level, attempts] = GameUIManager::GetWonLevel();
    AnalyticsSDK::LogActivityEvent(
        Events::UI_ACTION, AnalyticsSDK::GetProperties(Extensions::GetCurrentScreenName(*PlayingUI::Instance->Win), phylum,
                                                       analyticsClass, level, attempts));
}

void GameUIManager::LogTapToSkipClickEvent() {
    const bool isRecorded = isOnLevelCompleteCalled;
    const int level = isRecorded ? ServerDataConfig::LastLevelWonIndex() : ServerDataConfig::CurrentLevelIndex();
    const int attempts = isRecorded ? ServerDataConfig::LastLevelWonAttemptsCount() : ServerDataConfig::CurrentLevelAttempts();
    AnalyticsSDK::LogActivityEvent(
        Events::UI_ACTION,
        AnalyticsSDK::GetProperties(Extensions::GetCurrentScreenName(*PlayingUI::Instance->TapToSkip), "skip", {},
                                    std::to_string(level), std::to_string(attempts), {}, {}, "button_click"));
}

void GameUIManager::LogNextGameButtonClickEvent() { LogOfWonLevel("next"); }

void GameUIManager::LogLevelCompleteExtraRewardGranted() {
    LogOfWonLevel("ad_reward_granted", AdManager::GetLastUsedRewardedAdUnit());
}

void GameUIManager::LogLevelWinAdRewardEconomy(int coins) {
    const auto [level, attempts] = GetWonLevel();
    VezavOrerezAnalytics::LogEconomyWithEocFallback(
        Events::AD_REWARD_GRANTED, "coins", "earn",
        AnalyticsSDK::GetProperties("level_complete", {}, {}, level, attempts, coins, float(coins), {},
                                    ServerDataConfig::TotalCoins()));
}
