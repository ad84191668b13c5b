#include "game/attempt/GameOverUI.h"

#include "engine/data/Log.h"
#include "engine/data/Preferences.h"
#include "engine/data/Random.h"
#include "engine/motion/Animator.h"
#include "engine/motion/Tween.h"
#include "engine/ui/Button.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Taps.h"
#include "engine/ui/Text.h"
#include "game/ads/AdManager.h"
#include "game/analytics/AnalyticsSDK.h"
#include "game/attempt/LostLevel.h"
#include "game/dashboard/AnimationData.h"
#include "game/device/AudioManager.h"
#include "game/events/davi/DaviDailyPuzzleController.h"
#include "game/experiments/ExperimentHelper.h"
#include "game/foundation/Enlist.h"
#include "game/foundation/Extensions.h"
#include "game/foundation/UnbiasedTime.h"
#include "game/foundation/constants/AnalyticsEvents.h"
#include "game/foundation/constants/AnalyticsWords.h"
#include "game/foundation/constants/Layers.h"
#include "game/hud/CoinCounter.h"
#include "game/hud/StreakMeter.h"
#include "game/hud/Wallet.h"
#include "game/localization/LocalizationData.h"
#include "game/match/LevelDifficultyIndicator.h"
#include "game/meta/lives/LivesFeature.h"
#include "game/playerdata/FirebaseData.h"
#include "game/playerdata/ServerDataConfig.h"
#include "game/playerdata/UserType.h"
#include "game/playerdata/record/LivesData.h"
#include "game/playerdata/remoteconfig/Constants.h"
#include "game/rewards/RewardController.h"
#include "game/screens/ProcessConfig.h"
#include "game/specials/boosters/Booster.h"
#include "game/specials/boosters/ZovoraziBoosters.h"

namespace Events = Constants::AnalyticsEvents;
namespace Words = Constants::AnalyticsConstants;

COMPONENT(GameOverUI);

ENLIST(UnbiasedTime::TimersShown, [] { return bool(GameOverUI::Instance); });

void GameOverUI::OnCreate() {
    if (Instance) {
        SceneObject::Destroy(Object());
        return;
    }
    Instance = this;
}

// ---- The first showing ----

void GameOverUI::OnStart() {
    const char* step = "";
    try {
        step = "LevelDifficultyIndicator";
        if (LevelDifficultyIndicator::Instance) LevelDifficultyIndicator::Instance->UpdateGameOverDifficulyIndicator();
        step = "FirebaseConfig.DiceUnlockedIndex";
        if (ServerDataConfig::CurrentLevelIndex() < FirebaseData::ConstantData()->DiceUnlockedIndex)
            infoText->SetText(LocalizationData::GetLocalizedString(Localize::POPUP_LEVEL_FAILED_INFO_BEFORE_BOOSTER_UNLOCK));
        step = "WalletCanvas.sortingLayer";
        if (const Ref<Canvas>& wallet = Wallet::Instance->Get<Canvas>()) {
            wallet->SetLayer(Constants::Layers::UI);
            wallet->SetOrder(56);
        }
        ShowLives(step);
        step = "CoinCanvas.sortingLayer";
        if (const Ref<Canvas>& coins = CoinCounter::Instance->CoinCanvas) coins->SetLayer(Constants::Layers::UI);
        CoinCounter::Instance->OnCoinInStore(true);
        SendWalletToCounter(step);
        hasInitialized = true;
    } catch (const std::exception& problem) {
        AnalyticsSDK::LogActivityEvent(Events::DEV_EXCEPTION_EVENT, {.kingdom = "GameOverUI.Start",
                                                                     .phylum = "Exception",
                                                                     .analyticsClass = problem.what(),
                                                                     .order = step,
                                                                     .family = NameOf(CurrentUserType)});
    }
}

void GameOverUI::ShowLives(const char*& step) {
    step = "IsLivesApplicable";
    if (!ExperimentHelper::IsLivesApplicable() || DaviDailyPuzzleController::IsDaviPuzzleLevel()) return;
    step = "IsInfiniteLivesTimerOn";
    if (ZovoraziBoosters::Instance->IsInfiniteLivesTimerOn()) return;
    step = "StreakAnimator.SetDisable";
    StreakMeter::Instance->StreakAnimator->Object().SetActive(false);
    step = "CoinButton.DOAnchorPosX";
    MoveTo(CoinCounter::Instance->CoinButton, {350, Keep}, 0.25);
    step = "LivesHUDLivesText";
    LivesFeature& lives = *LivesFeature::Instance;
    lives.LivesHUDLivesText->SetText(std::to_string(ServerDataConfig::GetLivesData()->Lives));
    step = "LivesHUDTimerText";
    lives.LivesHUDTimerText->SetText(Extensions::FormatTimeSpan(lives.TimeTillRegenTimeForLives()));
}

// Where levels cost no fee, the coins of a lost level are lost with it.
static bool HasNothingToAdd() { return Wallet::Instance->GetIsWalletEmpty() || ExperimentHelper::IsNoBuyInEconomyAssigned(); }

void GameOverUI::SendWalletToCounter(const char*& step) {
    step = "Wallet.GetIsWalletEmpty";
    if (HasNothingToAdd()) {
        step = "onWalletTransitionComplete";
        onWalletTransitionComplete();
        return RewardController::LogLevelLoseEconomy(0);
    }
    step = "Wallet_Coin_Txt";
    const Wallet& wallet = *Wallet::Instance;
    wallet.Wallet_Coin_Txt->SetText(std::to_string(wallet.walletValue));
    step = "AnimationData.MoveTo";
    const Vector3 counter = CoinCounter::Instance->CoinButton->Object().WorldPosition() - Vector3{0, 20, 0};
    AnimationData::MoveTo(wallet.Object(), counter, 1.23f, 1, 20, [this] { onWalletTransitionComplete(); });
}

void GameOverUI::onWalletTransitionComplete() {
    AudioManager::Instance->PlayStarTrasferToRewardSound();
    if (HasNothingToAdd())
        Run(WaitForPopup());
    else
        RewardController::ShowWalletRewards([this] { onAddCoinsFromWalletComplete(); });
}

Task<> GameOverUI::WaitForPopup() {
    while (ProcessConfig::Instance->IsPopupProcessing) co_await NextFrame();
    onAddCoinsFromWalletComplete();
}

void GameOverUI::OfferAd() {
    if (ExperimentHelper::ShouldShowRewardedAdOption()) LostLevel::Instance->OpenWatch();
    if (!AdManager::IsRewardedEnable()) AdManager::LoadRewarded("");
}

void GameOverUI::onAddCoinsFromWalletComplete() try {
    if (LostLevel::IsMysteryRewardDue()) return LostLevel::Instance->OnRestartButtonClick(true);
    Wallet::Instance->Object().SetActive(false);
    OfferAd();
    SelectBoostersTextObject->SetActive(Booster::IsAnyUnlocked());
    BoostersAwait->SetActive(!Booster::IsAnyUnlocked());
    BoosterUI->SetActive(true);
    Run(RecommendLater());
} catch (const std::exception& problem) {
    // The player can still try again, or leave.
    Log::Warn("No boosters after a lost level: {}", problem.what());
}

// ---- Later showings ----

void GameOverUI::OnEnable() try {
    if (!hasInitialized) return;
    watchAdPlacement->SetActive(true);
    if (!ExperimentHelper::ShouldShowRewardedAdOption()) LostLevel::Instance->CloseWatch();
    OfferAd();
} catch (...) {
    AnalyticsSDK::LogException("GameOverUI.OnEnable");
}

void GameOverUI::OnDisable() {
    if (watchAdPlacement) watchAdPlacement->SetActive(false);
}

// ---- The tip ----

Task<> GameOverUI::RecommendLater() {
    co_await Seconds(2);
    OnTimerComplete();
}

void GameOverUI::OnTimerComplete() {
    const bool dice = Preferences::GetInt("DiceUnlocked") == 1 && !TimedPeriod::Dice.IsOn();
    const bool slicer = Preferences::GetInt("Remove3CardsUnlocked") == 1 && !TimedPeriod::Slicer.IsOn();
    const bool windmill = Preferences::GetInt("WindMillUnlocked") == 1 && !TimedPeriod::Windmill.IsOn();

    enum { Dice, Slicer, Windmill, None } tip = dice ? Dice : slicer ? Slicer : windmill ? Windmill : None;
    if (dice && slicer) {
        const float chance = Random::Between(0, 1);
        if (windmill)
            tip = chance < 0.33f ? Dice : chance < 0.66f ? Slicer : Windmill;
        else
            tip = chance < 0.5f ? Dice : Slicer;
    }
    if (tip == None) return;
    const Ref<SceneObject> tips[] = {LeftBoosterTip, RightBoosterTip, WindmillBoosterTip};
    // The boosters stand in the order of unlocking.
    const Ref<SceneObject> booster = BoosterUI->Find("BoostersGroup")->Find(std::string(NameOf(Boosters(tip))));
    tips[tip]->Find("Tail")->SetPosition({booster->LocalPosition().x, 0, 0});
    tips[tip]->SetActive(true);
    isShowingTip = true;
    LogBoosterRecommendedEvent(Booster::Of(Boosters(tip)).Name);
}

void GameOverUI::HideTipForAllBoosters() {
    for (const Ref<SceneObject>& tip : {LeftBoosterTip, RightBoosterTip, WindmillBoosterTip}) tip->SetActive(false);
}

void GameOverUI::OnFrame() {
    if (!isShowingTip || !Taps::IsDown()) return;
    isShowingTip = false;
    HideTipForAllBoosters();
}

void GameOverUI::LogBoosterRecommendedEvent(const std::string& boosterName) {
    AnalyticsSDK::LogActivityEvent(Events::UI_ACTION, AnalyticsSDK::InLevel({.kingdom = Words::Home::LEVEL_PREP,
                                                                             .phylum = Words::Home::BOOSTER_RECOMMENDATION,
                                                                             .value3 = boosterName}));
}
