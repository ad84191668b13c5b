#include <fmt/format.h>

#include "engine/data/Random.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "game/ads/AdEventTracker.h"
#include "game/ads/AdManager.h"
#include "game/analytics/AnalyticsSDK.h"
#include "game/attempt/LevelExit.h"
#include "game/attempt/PlayingHandle.h"
#include "game/board/BoardManager.h"
#include "game/cards/JumpingCard.h"
#include "game/cards/ThemeManager.h"
#include "game/device/AudioManager.h"
#include "game/device/HapticManager.h"
#include "game/events/davi/DaviDailyPuzzleController.h"
#include "game/experiments/ExperimentHelper.h"
#include "game/hud/GameUIManager.h"
#include "game/hud/PlayingUI.h"
#include "game/match/PersonalisedLevelTuningManager.h"
#include "game/match/PlayingScore.h"
#include "game/playerdata/ReportToDevelopers.h"
#include "game/playerdata/ServerDataConfig.h"
#include "game/screens/InputController.h"
#include "game/screens/ProcessConfig.h"
#include "game/screens/StackManager.h"
#include "game/store/NoAdsToggle.h"
#include "game/store/StarterPackManager.h"

static void ShowWinPopup() {
    const Ref<SceneObject>& popup = PlayingUI::Instance->Win;
    popup->SetActive(true);
    StackManager::Instance->PushScreen(popup);
}

void PlayingHandle::DismissNoAdsUI(const char* tag) try {
    if (NoAdsToggle::Instance) NoAdsToggle::Instance->DismissAllNoAdsUI();
} catch (...) {
    AnalyticsSDK::LogException(tag);
}

void PlayingHandle::OnGameWin() {
    if (isOnGameWinCalled) return;
    isOnGameWinCalled = true;
    DismissNoAdsUI("PlayingHandle.OnGameWin.DismissNoAdsUI");
    try {
        InputController::Instance->EnableInput();
        StarterPackManager::IncrementLevelPlayed();
        PlayingUI::Instance->LevelWinPopupHeaderText->SetText(GetLevelHeaderText(true));
        ShowWinPopup();
        LevelWinEvent();
        OfferCoinsForAd();

        PlayingScore& score = *PlayingScore::Instance;
        score.TotalBonus = score.LevelBonus + score.CardBonus + score.StreakBonus;
    } catch (const std::exception& problem) {
        // Whatever else is missing, the player gets the win.
        ReportToDevelopers("OnGameWin", problem);
        ShowWinPopup();
    }
}

void PlayingHandle::LevelWinEvent() {
    LogLevelWinEvent();
    AdEventTracker::TrackLevelComplete(ServerDataConfig::LastLevelWonIndex(), true);
    if (PersonalisedLevelTuningManager::Instance) PersonalisedLevelTuningManager::Instance->RecordResult();
}

void PlayingHandle::OfferCoinsForAd() {
    if (AdManager::IsEnable500CoinsWithRewarded())
        EnableLevelWinAdButton(fmt::format("+{} <sprite index=0>", CoinsForAd()));
    else
        DisableLevelWinAdButtons();
}

void PlayingHandle::EnableLevelWinAdButton(const std::string& rewardText) {
    const auto show = [&] {
        PlayingUI::Instance->Coins500->SetActive(true);
        PlayingUI::Instance->LevelWinAdCoinsText->SetText(rewardText);
    };
    try {
        show();
    } catch (...) {
        AnalyticsSDK::LogException("PlayingHandle.EnableLevelWinAdButton");
        show();
    }
}

void PlayingHandle::DisableLevelWinAdButtons() try { PlayingUI::Instance->Coins500->SetActive(false); } catch (...) {
    AnalyticsSDK::LogException("PlayingHandle.DisableLevelWinAdButtons");
}

// On the dog's puzzle it skips, one after the other: the celebration, the dog's walk home, and the thanks.
void PlayingHandle::SkipDogPuzzle(bool wasShown) {
    if (wasShown) HapticManager::TriggerHaptic(HapticManager::HapticType::Light);
    const PlayingUI& screen = *PlayingUI::Instance;
    GameUIManager::Instance->Overlays->Object().SetActive(false);
    for (const Ref<SceneObject>& part : {screen.LevelWinCompletedFireWork, screen.LevelWinCompletedTextAnimation, screen.Win})
        if (part) part->SetActive(false);
    BoardManager::Instance->OnDogWalkStart();
}

void PlayingHandle::OnTapToSkipClick() try {
    ProcessConfig& process = *ProcessConfig::Instance;
    if (process.IsSceneUpdating) return;
    const bool isDogPuzzle = DaviDailyPuzzleController::IsDaviPuzzleLevel();
    if (isDogPuzzle && BoardManager::Instance->IsDogWalking) return BoardManager::Instance->OnDogWalkSkipClick();
    if (isDogPuzzle && GameUIManager::Instance->IsDogAffectionShown) {
        HapticManager::TriggerHaptic(HapticManager::HapticType::Light);
        process.SetCurrentTrigger(TriggerName::DAVI_LEVEL_WIN);
        InputController::Instance->DisableInput();
        const bool hasAd = ExperimentHelper::ShouldShowAdsPostDaviLevel();
        return LevelExit::Instance->HandleSceneChange(
            true, "Dashboard", hasAd ? LevelWinIntertitialAdType::LEVEL_WIN : LevelWinIntertitialAdType::NONE, false);
    }

    const Ref<SceneObject>& area = PlayingUI::Instance->TapToSkip;
    const bool wasShown = area->IsActive();
    area->SetActive(false);
    process.IsTapToSkipClicked = true;
    AudioManager::Instance->OnButtonClick();
    if (isDogPuzzle)
        SkipDogPuzzle(wasShown);
    else
        GameUIManager::Instance->OnSkipWinAnimation();
} catch (...) {
    AnalyticsSDK::LogException("PlayingHandle.OnTapToSkipClick");
    InputController::Instance->EnableInput();
}

// ---- Cards that jump across the win screen ----

// Where a card starts, and how far from the target it lands. To the left, x is turned around.
struct CardJump {
    Range x, toX, toZ;
};
static constexpr CardJump Alone{{10, 25}, {115, 175}, {0, 0}};
// The first and the second of two, to the right and to the left
static constexpr CardJump Pairs[2][2] = {{{{20, 30}, {105, 130}, {0, 25}}, {{10, 20}, {130, 175}, {-25, 0}}},
                                         {{{20, 30}, {125, 175}, {-25, 0}}, {{10, 20}, {105, 130}, {0, 25}}}};

static float In(Range range) { return Random::Between(range.from, range.to); }

static void SpawnCard(const CardJump& jump, bool isToLeft) {
    const PlayingUI& screen = *PlayingUI::Instance;
    const float side = isToLeft ? -1 : 1;
    const Ref<SceneObject> card = SceneObject::Clone(screen.JumpingCards->Object(), screen.JumpingCards->Object().Parent());
    card->SetLocalPosition({side * In(jump.x), In({5, 15}), In({225, 275})});
    card->SetActive(true);
    const Vector3 offset{side * In(jump.toX), In({-100, -90}), In(jump.toZ)};
    card->Get<JumpingCard>()->SetData(ThemeManager::Instance->GetCardSprite(Random::Range(0, 3), Random::Range(1, 10)),
                                      screen.JumpingCardTarget->LocalPosition() + offset);
}

static Task<> SpawnCards(bool isToLeft, int count) {
    if (count == 1) {
        SpawnCard(Alone, isToLeft);
        co_return;
    }
    SpawnCard(Pairs[isToLeft][0], isToLeft);
    co_await Seconds(1);
    SpawnCard(Pairs[isToLeft][1], isToLeft);
}

void PlayingHandle::SpawnJumpingCards() {
    for (bool isToLeft : {false, true}) Run(SpawnCards(isToLeft, Random::Range(1, 3)));
}

Task<> PlayingHandle::KeepJumping() {
    while (true) {
        SpawnJumpingCards();
        co_await Seconds(2.5);
    }
}

void PlayingHandle::StartJumpingCards() {
    StopJumpingCards();
    jumpingCards_ = Run(KeepJumping());
}
