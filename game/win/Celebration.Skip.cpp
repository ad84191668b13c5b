#include "game/win/Celebration.h"

#include "engine/motion/Animator.h"
#include "engine/motion/Tween.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "game/analytics/AnalyticsSDK.h"
#include "game/attempt/LevelExit.h"
#include "game/board/BoardManager.h"
#include "game/device/AudioManager.h"
#include "game/device/HapticManager.h"
#include "game/events/davi/DaviDailyPuzzleController.h"
#include "game/experiments/ExperimentHelper.h"
#include "game/foundation/Extensions.h"
#include "game/foundation/constants/AnalyticsEvents.h"
#include "game/foundation/constants/AnalyticsWords.h"
#include "game/foundation/constants/Animations.h"
#include "game/foundation/constants/Screens.h"
#include "game/hud/BoardLabels.h"
#include "game/hud/CardMatchCoin.h"
#include "game/hud/CoinCounter.h"
#include "game/hud/GameUIManager.h"
#include "game/hud/Wallet.h"
#include "game/localization/LocalizationData.h"
#include "game/localization/Localize.h"
#include "game/playerdata/FirebaseData.h"
#include "game/playerdata/ReportToDevelopers.h"
#include "game/playerdata/ServerDataConfig.h"
#include "game/playerdata/remoteconfig/Constants.h"
#include "game/screens/ProcessConfig.h"
#include "game/specials/davi/DaviPath.h"
#include "game/specials/davi/DaviPuzzleWin.h"
#include "game/win/CardsThatJump.h"
#include "game/win/LevelWin.h"
#include "game/win/WinPopup.h"

namespace States = Constants::ANIMATIONS;
namespace Words = Constants::AnalyticsConstants;

static bool IsDogPuzzle() { return DaviDailyPuzzleController::IsDaviPuzzleLevel(); }
static bool IsKingShown() { return FirebaseData::ConstantData()->ShouldShowKingInWinAnimation; }

// ---- The player is in a hurry ----

void Celebration::OfferTap(Localize words) {
    TapToSkip->SetActive(true);
    TapToSkipText->SetText(LocalizationData::GetLocalizedString(words));
}

void Celebration::OnTapToSkipClick() try {
    ProcessConfig& process = *ProcessConfig::Instance;
    if (process.IsSceneUpdating) return;
    if (IsDogPuzzle() && DaviPath::Instance->IsDogWalking) return DaviPath::Instance->OnDogWalkSkipClick();
    if (IsDogPuzzle() && DaviPuzzleWin::Instance->IsDogAffectionShown) {
        HapticManager::TriggerHaptic(HapticManager::HapticType::Light);
        process.SetCurrentTrigger(TriggerName::DAVI_LEVEL_WIN);
        const bool hasAd = ExperimentHelper::ShouldShowAdsPostDaviLevel();
        return LevelExit::Instance->HandleSceneChange(
            true, Constants::SceneName::DASHBOARD, hasAd ? LevelWinIntertitialAdType::LEVEL_WIN : LevelWinIntertitialAdType::NONE,
            false);
    }

    const bool wasShown = TapToSkip->IsActive();
    TapToSkip->SetActive(false);
    process.IsTapToSkipClicked = true;
    AudioManager::Instance->OnButtonClick();
    if (IsDogPuzzle())
        SkipDogPuzzle(wasShown);
    else
        Run(SkipWinAnimation());
} catch (...) {
    AnalyticsSDK::LogException("PlayingHandle.OnTapToSkipClick");
}

// On the dog's puzzle it skips, one after the other: the celebration, the dog's walk home, and the thanks.
void Celebration::SkipDogPuzzle(bool wasShown) {
    if (wasShown) HapticManager::TriggerHaptic(HapticManager::HapticType::Light);
    GameUIManager::Instance->Overlays->Object().SetActive(false);
    for (const Ref<SceneObject>& part : {LevelWinCompletedFireWork, LevelWinCompletedTextAnimation, WinPopup::Instance->Win})
        part->SetActive(false);
    DaviPath::Instance->OnDogWalkStart();
}

static void LogTapToSkipClickEvent() {
    const bool isRecorded = LevelWin::Instance->isOnLevelCompleteCalled;
    const int level = isRecorded ? ServerDataConfig::LastLevelWonIndex() : ServerDataConfig::CurrentLevelIndex();
    const int attempts = isRecorded ? ServerDataConfig::LastLevelWonAttemptsCount() : ServerDataConfig::CurrentLevelAttempts();
    AnalyticsSDK::LogActivityEvent(Constants::AnalyticsEvents::UI_ACTION,
                                   {.kingdom = Extensions::GetCurrentScreenName(*Celebration::Instance->TapToSkip),
                                    .phylum = Words::Game::SKIP,
                                    .order = std::to_string(level),
                                    .family = std::to_string(attempts),
                                    .value3 = Words::BUTTON_CLICK});
}

Task<> Celebration::SkipWinAnimation() {
    LogTapToSkipClickEvent();
    AudioManager::Instance->StopFireworkAndSfxAudio();
    TrumpetAnim->SetActive(false);
    co_await RealSeconds(0.5);
    co_await payingTalon_;  // a reward of the streak meter may still be on its way, and the talon's coins come after it
    for (const Ref<CardMatchCoin>& label : BoardLabels::Instance->Card_Match_Coin_Parent->GetAllBelow<CardMatchCoin>())
        Finish(label);
    Finish(Wallet::Instance);
    try {
        ShowEnd();
    } catch (const std::exception& problem) {
        ReportToDevelopers("OnSkipWinAnimation", problem);
    }
    WinPopup::Instance->ShowNextButton();
}

// What the player would have seen at last
void Celebration::ShowEnd() {
    const GameUIManager& screen = *GameUIManager::Instance;
    CoinCounter::Instance->OnCoinInStore(false);
    screen.Game_UI_Canvas->Object().SetActive(false);
    Wallet::Instance->Object().SetActive(false);
    screen.GameUI_Footer->Object().SetActive(false);
    BoardManager::Instance->HideCurrentCardAndShadow();
    BoardManager::Instance->Deck_Parent->SetActive(false);
    WinPopup::Instance->ShowFinalReward();
    LevelWinCompletedTextAnimation->SetActive(true);
    ShowLevelWinText();
    if (IsKingShown()) {
        LevelWinCompletedKingAnimator->Object().SetActive(true);
        LevelWinCompletedKingAnimator->Play(States::KING_CLAP);
    }
}

// ---- The level is left ----

void Celebration::LetKingLeave() {
    if (IsKingShown()) LevelWinCompletedKingAnimator->SetTrigger(States::KING_EXIT);
}

void Celebration::DisableLevelWinUI() try {
    LevelWinCompletedKingAnimator->Object().SetActive(false);
    for (const Ref<SceneObject>& part :
         {LevelWinCompletedFireWork, LevelWinCompletedTextAnimation, TrumpetAnim, WinPopup::Instance->Win, TapToSkip})
        part->SetActive(false);
    CardsThatJump::Instance->Object().SetActive(false);  // stopped, they would hang in the air
    GameUIManager::Instance->Game_UI_Canvas->Object().SetActive(false);
} catch (const std::exception& problem) {
    ReportToDevelopers("GameUIManager.DisableLevelWinUI", problem);
}
