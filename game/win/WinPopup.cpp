#include "game/win/WinPopup.h"

#include <fmt/format.h>

#include "engine/motion/Animator.h"
#include "engine/motion/Sequence.h"
#include "engine/ui/Button.h"
#include "engine/ui/Text.h"
#include "game/ads/AdEventTracker.h"
#include "game/ads/AdManager.h"
#include "game/ads/RewardedAd.h"
#include "game/ads/w2e/W2EAdCappingBadge.h"
#include "game/ads/w2e/W2EAdCappingManager.h"
#include "game/ads/w2e/W2EContinuationHandler.h"
#include "game/analytics/AnalyticsSDK.h"
#include "game/attempt/LevelExit.h"
#include "game/attempt/PlayingHandle.h"
#include "game/device/AudioManager.h"
#include "game/events/vezavorerez/VezavOrerezAnalytics.h"
#include "game/foundation/Extensions.h"
#include "game/foundation/Money.h"
#include "game/foundation/constants/AnalyticsEvents.h"
#include "game/foundation/constants/AnalyticsWords.h"
#include "game/foundation/constants/Animations.h"
#include "game/foundation/constants/Size.h"
#include "game/hud/GameUIManager.h"
#include "game/hud/Movements.h"
#include "game/hud/Wallet.h"
#include "game/hud/WorldUnit.h"
#include "game/match/PersonalisedLevelTuningManager.h"
#include "game/match/PlayingScore.h"
#include "game/playerdata/FirebaseData.h"
#include "game/playerdata/NetworkData.h"
#include "game/playerdata/ReportToDevelopers.h"
#include "game/playerdata/ServerDataConfig.h"
#include "game/playerdata/remoteconfig/Economy.h"
#include "game/rewards/RewardController.h"
#include "game/screens/InputLock.h"
#include "game/screens/ProcessConfig.h"
#include "game/screens/StackManager.h"
#include "game/store/StarterPackManager.h"
#include "game/tutorial/FTUERules.h"
#include "game/win/CardsThatJump.h"
#include "game/win/Celebration.h"
#include "game/win/LevelWin.h"

COMPONENT(WinPopup, OnRewardedAd500CoinsButton, OnTapToContinueClick);

namespace States = Constants::ANIMATIONS;
namespace Events = Constants::AnalyticsEvents;
namespace Words = Constants::AnalyticsConstants;
using enum LevelWinAnimationSequence;

static bool IsSkipped() { return ProcessConfig::Instance->IsTapToSkipClicked || WinPopup::Instance->isRewardFinal; }
static void NoteStep(LevelWinAnimationSequence step) { Celebration::Instance->levelWinAnimationSequence = step; }
static std::string Grouped(int coins) { return Money::ToMoney(coins, MoneyFormatSeperator::Comma); }

// ---- Analytics ----

static void LogOfWonLevel(const char* phylum, AnalyticsSDK::Text analyticsClass = {}) {
    const auto [level, attempts] = LevelWin::GetWonLevel();
    AnalyticsSDK::LogActivityEvent(Events::UI_ACTION, {.kingdom = Extensions::GetCurrentScreenName(*WinPopup::Instance->Win),
                                                       .phylum = phylum,
                                                       .analyticsClass = std::move(analyticsClass),
                                                       .order = level,
                                                       .family = attempts});
}

static void LogLevelWinAdRewardEconomy(int coins) {
    const auto [level, attempts] = LevelWin::GetWonLevel();
    VezavOrerezAnalytics::LogEconomyWithEocFallback(Events::AD_REWARD_GRANTED, Words::Rewards::COINS, Words::Economy::EARN,
                                                    {.kingdom = Words::ScreenName::LEVEL_COMPLETE,
                                                     .order = level,
                                                     .family = attempts,
                                                     .value = coins,
                                                     .value2 = float(coins),
                                                     .totalValue = ServerDataConfig::TotalCoins()});
}

// ---- It opens ----

void WinPopup::Open() {
    Win->SetActive(true);
    StackManager::Instance->PushScreen(Win);
}

static void TellOfWin() {
    PlayingHandle::Instance->LogLevelWinEvent();
    AdEventTracker::TrackLevelComplete(ServerDataConfig::LastLevelWonIndex(), true);
    if (PersonalisedLevelTuningManager::Instance) PersonalisedLevelTuningManager::Instance->RecordResult();
}

void WinPopup::OnGameWin() {
    if (isOnGameWinCalled) return;
    isOnGameWinCalled = true;
    try {
        StarterPackManager::IncrementLevelPlayed();
        LevelWinPopupHeaderText->SetText(PlayingHandle::Instance->GetLevelHeaderText(true));
        Open();
        TellOfWin();
        OfferCoinsForAd();

        PlayingScore& score = *PlayingScore::Instance;
        score.TotalBonus = score.LevelBonus + score.CardBonus + score.StreakBonus;
    } catch (const std::exception& problem) {
        // Whatever else is missing, the player gets the win.
        ReportToDevelopers("OnGameWin", problem);
        Open();
    }
}

// ---- The level's wallet flies in ----

void WinPopup::ReceiveWallet() {
    if (IsSkipped()) return;
    if (!FTUERules::ShouldShowWallet(ServerDataConfig::CurrentLevelIndex())) {
        Run(OnWalletAnimComplete());
        return;
    }
    try {
        FlyWallet();
    } catch (const std::exception& problem) {
        ReportToDevelopers("GameComplete", problem);
        BounceWalletAnimation();
    }
}

void WinPopup::FlyWallet() {
    Wallet::Instance->Wallet_Coin_Txt->Object().SetActive(true);
    NoteStep(CLUTCH_TO_POPUP);
    const Ref<SceneObject> wallet = Wallet::Instance->Object();
    const Vector3 way = WalletTarget->WorldPosition() - wallet->WorldPosition() + Vector3{0, 3 * WorldUnit, 0};
    MoveBy(wallet, InWorld({way.x, -2.18f * way.y, 0}), 0.4).With(this).Then([this] {
        if (IsSkipped()) return;
        AudioManager::Instance->PlayStarTrasferToRewardSound();
        BounceWalletAnimation();
    });
    MoveBy(wallet, InWorld({0, 3.125f * way.y, 0}), 0.3);
    ScaleTo(wallet, Constants::Size::WALLET_ANIM_SCALE, 0.4);
}

void WinPopup::BounceWalletAnimation() {
    if (IsSkipped()) return;
    const auto count = [this] { Run(OnWalletAnimComplete()); };
    try {
        const Ref<SceneObject> wallet = Wallet::Instance->Object();
        const Vector3 target = WalletTarget->WorldPosition();
        const auto to = [&](float up) {
            return MoveTo(wallet, InWorld(target + Vector3{0, up * WorldUnit, 0}), 0.15, Ease::OutCubic);
        };
        Sequence()
            .Append(to(-0.7f))
            .Join(ScaleTo(wallet, Vector3{1.35f, 1.15f, 1}, 0.15))
            .Append(to(0.5f))
            .Join(ScaleTo(wallet, Constants::Size::WALLET_ANIM_SCALE, 0.15))
            .Append(to(0))
            .With(this)
            .Then(count);
    } catch (const std::exception& problem) {
        ReportToDevelopers("BounceWalletAnimation", problem);
        count();
    }
}

// ---- The coins are counted up, first by the level's reward and then by its difficulty ----

// Whatever fails, the player can go on: the reward was worked out when the table was cleared.
Task<> WinPopup::OnWalletAnimComplete() {
    try {
        co_await CountUp();
    } catch (const std::exception& problem) {
        ReportToDevelopers("OnWalletAnimComplete", problem);
    }
    if (!IsSkipped()) ShowNextButton();
}

// Runs the popup's number to `target`, which `coins` follows.
Tween WinPopup::CountInPopup(std::shared_ptr<int> coins, int target, double seconds, double delay) {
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

Task<> WinPopup::CountUp() {
    if (IsSkipped()) co_return;
    Celebration::Instance->ShakeTitle();
    const Wallet& wallet = *Wallet::Instance;
    const auto coins = std::make_shared<int>(wallet.walletValue);
    WinPopupWallet->Wallet_Coin_Txt->SetText(wallet.Wallet_Coin_Txt->Content());
    WinPopupWallet->Wallet_Coin_Txt->Object().SetActive(true);
    WinPopupAnimator->Play(States::OPEN_STAR_WALLET_IDLE);
    wallet.Object().SetActive(false);
    co_await Seconds(0.5);

    if (IsSkipped()) co_return;
    NoteStep(COIN_FALL_TEXT_TO_CLUTCH);
    WinPopupAnimator->Play(States::OPEN_WALLET_FOR_COINS);
    const int levelReward = PlayingScore::Instance->LevelBonus;
    counting_ = CountInPopup(coins, *coins + levelReward, 0.6, 0.4).With(this).Then([coins, levelReward] {
        LevelWin::LogLevelRewardEconomy(levelReward, *coins);
    });
    co_await Seconds(1);

    if (IsSkipped()) co_return;
    Celebration::Instance->TapToSkip->SetActive(false);
    co_await Seconds(0.5);

    if (IsSkipped()) co_return;
    WinPopupWallet->SetWalletValue(*coins);
    if (const int times = LevelWin::Instance->lastWonLevelDifficultyRewardMultiplier; times != 1) {
        NoteStep(LEVEL_DIFFICULTY_REWARD_TO_CLUTCH);
        counting_ = CountInPopup(coins, times * *coins, 0.7, 1);
        co_await Seconds(0.7);
        AudioManager::Instance->PlayRewardCoinToWalletSound();
        co_await counting_;
    }
    WinPopupWallet->SetWalletValue(*coins);
    RewardController::SetRewardCoins(*coins);
    if (!W2EAdCappingManager::Instance || !W2EAdCappingManager::Instance->IsFeatureEnabled()) OfferCoinsForAd();
}

// ---- The player is in a hurry: the popup shows at once what it would have counted up to ----

void WinPopup::ShowFinalReward() {
    isRewardFinal = true;
    counting_.Stop();
    const int levelReward = PlayingScore::Instance->LevelBonus =
        int(FirebaseData::GetLevelRewards(ServerDataConfig::LastLevelWonIndex()));
    LevelWin::Instance->OnLevelComplete();
    OnGameWin();

    const int coins = Wallet::Instance->walletValue + levelReward;
    LevelWin::LogLevelRewardEconomy(levelReward, coins);
    const int total = LevelWin::Instance->lastWonLevelDifficultyRewardMultiplier * coins;
    RewardController::SetRewardCoins(total);
    WinPopupWallet->Wallet_Coin_Txt->SetText(std::to_string(total));
    WinPopupWallet->Wallet_Coin_Txt->Object().SetActive(true);
    WinPopupWallet->SetWalletValue(total);
    WinPopupAnimator->Play(States::OPEN_WALLET_IDLE);
    OfferCoinsForAd();
}

// ---- More coins for an ad ----

void WinPopup::OfferCoinsForAd() {
    if (AdManager::IsEnable500CoinsWithRewarded())
        EnableLevelWinAdButton(fmt::format("+{} <sprite index=0>", PlayingHandle::CoinsForAd()));
    else
        DisableLevelWinAdButtons();
}

void WinPopup::EnableLevelWinAdButton(const std::string& rewardText) {
    const auto show = [&] {
        Coins500->SetActive(true);
        LevelWinAdCoinsText->SetText(rewardText);
    };
    try {
        show();
    } catch (...) {
        AnalyticsSDK::LogException("PlayingHandle.EnableLevelWinAdButton");
        show();
    }
}

void WinPopup::DisableLevelWinAdButtons() try { Coins500->SetActive(false); } catch (...) {
    AnalyticsSDK::LogException("PlayingHandle.DisableLevelWinAdButtons");
}

void WinPopup::OnRewardedAd500CoinsButton() {
    if (RewardedAd::IsCapped(AdPlacement::OnExtraCoinAtLevelWin)) return;
    LogOfWonLevel(Words::AD_REQUESTED, AdManager::GetLastUsedRewardedAdUnit());
    if (!AdManager::IsRewardedEnable()) {
        AdManager::LoadRewarded("");
        return ShowNoAdsRetryToastForLevelWin();
    }
    AudioManager::Instance->OnButtonClick();
    Run(WatchForWinCoins());
}

Task<> WinPopup::WatchForWinCoins() {
    // The level's own reward, to which these coins are added, may still be counted up.
    if (!NextBtn->IsActive()) {
        const InputLock quiet;
        co_await Until([this] { return NextBtn->IsActive(); });
    }

    const int coins = PlayingHandle::CoinsForAd();
    const auto keepUntilPaid = [coins] {
        PlayingHandle::Instance->HasWatchedRewardedAd = true;
        RewardController::SetRewardCoins(LevelWin::Instance->GetWalletCoins() + coins);
    };
    const RewardedAd::Offer offer{.Placement = AdPlacement::OnExtraCoinAtLevelWin,
                                  .Reward = {{W2ERecoveryRewardType::Coins, coins}},
                                  .Tag = "OnRewardedAd500CoinsButton",
                                  .Delay = 0,
                                  .OnEarned = keepUntilPaid};
    if (co_await RewardedAd::Watch(offer)) AddRewardCoinsFromAd(coins);
}

void WinPopup::AddRewardCoinsFromAd(int coins) {
    const Ref<Button> button = Coins500->Get<Button>();
    try {
        button->SetInteractable(false);
        WinPopupAnimator->Play(States::OPEN_WALLET_FOR_REWARDED_COINS);
        LevelWinAdCoinsText->Object().SetActive(false);
        const auto counted = std::make_shared<int>(WinPopupWallet->walletValue);
        CountInPopup(counted, *counted + coins, 0.5, 0.9).With(this).Then([this, coins] { FinishCoinsFromAd(coins); });
        LogOfWonLevel(Words::AD_REWARD_GRANTED, AdManager::GetLastUsedRewardedAdUnit());
        LogLevelWinAdRewardEconomy(coins);
    } catch (...) {
        AnalyticsSDK::LogException("GameUIManager.AddRewardCoinsFromAd");
        button->SetInteractable(true);
    }
}

void WinPopup::FinishCoinsFromAd(int coins) {
    if (W2EAdCappingManager::Instance && W2EAdCappingManager::Instance->IsContinuationEnabled()) {
        Coins500->Get<Button>()->SetInteractable(true);
        LevelWinAdCoinsText->Object().SetActive(true);
        if (!AdManager::IsRewardedEnable()) {
            AdManager::LoadRewarded("W2EContinuation_AddRewardCoinsFromAd");
            ShowNoAdsRetryToastForLevelWin();
        }
    } else {
        Coins500->SetActive(false);
    }
    WinPopupAnimator->Play(States::OPEN_WALLET_IDLE);
    WinPopupWallet->IncrementCoins(coins);
    RewardController::SetRewardCoins(WinPopupWallet->walletValue);
}

void WinPopup::ShowNoAdsRetryToastForLevelWin() {
    W2EContinuationHandler& waiting = *Coins500->Get<W2EAdCappingBadge>()->ContinuationHandler;
    waiting.OnAdLoadingStateChanged(true);
    if (!NetworkData::IsOnline()) waiting.ShowNoInternetToast();
}

// ---- On to the next level ----

void WinPopup::ShowNextButton() {
    NoteStep(NEXT_BUTTON_APPEAR);
    Movements::Object_Scale_Animation(NextBtn);
}

void WinPopup::OnTapToContinueClick(bool levelsuccess) {
    if (LevelExit::Instance->isHandleSceneChangeProcessing || leaving_) return;
    try {
        if (levelsuccess) LogOfWonLevel(Words::Game::NEXT);
        ProcessConfig::Instance->IsTapToSkipClicked = false;
        Celebration::Instance->LetKingLeave();
        AudioManager::Instance->Stop_GameWinClip();
        AudioManager::Instance->OnButtonClick();
    } catch (const std::exception& problem) {
        ReportToDevelopers("OnTapToContinueClick", problem);
    }
    leaving_ = Run(TapToContinueAnim());
}

Task<> WinPopup::TapToContinueAnim() {
    CardsThatJump::Instance->StopJumpingCards();
    co_await Seconds(0.1);
    LevelExit::Instance->Back_Btn();
}
