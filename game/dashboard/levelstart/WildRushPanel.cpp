#include "game/dashboard/levelstart/WildRushPanel.h"

#include <algorithm>

#include "engine/motion/Animator.h"
#include "engine/motion/Tween.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Image.h"
#include "engine/ui/ProgressBar.h"
#include "engine/ui/Text.h"
#include "game/analytics/AnalyticsSDK.h"
#include "game/dashboard/DashboardTutorial.h"
#include "game/dashboard/DashboardUI.h"
#include "game/dashboard/levelstart/BeforeLevel.h"
#include "game/dashboard/levelstart/NextLevel.h"
#include "game/device/AudioManager.h"
#include "game/device/HapticManager.h"
#include "game/events/davi/DaviDailyPuzzleController.h"
#include "game/experiments/ExperimentHelper.h"
#include "game/foundation/Extensions.h"
#include "game/foundation/constants/AnalyticsEvents.h"
#include "game/foundation/constants/AnalyticsWords.h"
#include "game/foundation/constants/Animations.h"
#include "game/localization/LocalizationData.h"
#include "game/playerdata/ReportToDevelopers.h"
#include "game/playerdata/ServerDataConfig.h"
#include "game/playerdata/record/ConstantUpdatedData.h"
#include "game/screens/Closing.h"
#include "game/screens/InputController.h"
#include "game/screens/InputLock.h"
#include "game/screens/ProcessConfig.h"
#include "game/screens/StackManager.h"
#include "game/specials/boosters/ZovoraziBoosters.h"
#include "game/specials/pouch/WildRush.h"
#include "game/specials/pouch/WildRushBar.h"
#include "game/widgets/TextAnim.h"

using LocalizationData::GetLocalizedString;
using ServerDataConfig::CurrentLevelIndex, ServerDataConfig::Player;
using WildRush::BreakStreak;
using WildRush::Streak;
namespace Events = Constants::AnalyticsEvents;
namespace Words = Constants::AnalyticsConstants;
namespace Animations = Constants::ANIMATIONS;

COMPONENT(WildRushPanel, OnClickOfWildRushFTUICloseBGButton, OnClickWildRushPreLevelPopupPouchTooltipOpenButton,
          OnWildRushPreLevelPopupInfoButtonClick, OnInfoClose);

ENLIST(Closing::Ways,
       {"WildRushInfo", Closing::WhenShown, [](const Ref<SceneObject>&) { BeforeLevel::Instance->WildRush->OnInfoClose(); }});

static constexpr auto Open = Animations::WILD_RUSH_POUCH_OPEN_IDLE, Closed = Animations::WILD_RUSH_POUCH_CLOSE_IDLE;

static WinOrLose& LastResult() { return ProcessConfig::Instance->UpdateScoreForWildRush; }
static bool StaysOnLastTier() { return ProcessConfig::Instance->IsPersistingOnLastWildRushReward; }
static void RunAtHome(Task<> routine) { DashboardUI::Instance->Run(std::move(routine)); }

// ---- Before the popup opens ----

void WildRushPanel::WildRushScoreUpdateDisplay() try {
    const bool isUnlocked = CurrentLevelIndex() >= ExperimentHelper::WildRushUnlockLevel();
    Object().SetActive(ExperimentHelper::IsWildRushApplicable() && !NextLevel::IsBonus() &&
                       (isUnlocked || WildRush::IsAnnounced()));
    if (!Object().IsActive()) return;

    StreakObject->SetActive(isUnlocked);
    ForeshadowObject->SetActive(!isUnlocked);
    if (!isUnlocked) return ForeshadowLevelText->SetText(WildRush::Announcement());
    WildRush::ShowBorderOfLevel(BorderObjects);
    ShowStreak();
} catch (const std::exception& problem) {
    ReportToDevelopers("WildRushScoreUpdateDisplay", problem);
}

void WildRushPanel::ShowStreak() {
    const bool hasResult = WildRush::IsUnlocked() && !DaviDailyPuzzleController::IsDaviPuzzleLevel() && Streak() >= 1;
    if (!hasResult) LastResult() = WinOrLose::EMPTY;
    const int before = Streak() - (LastResult() == WinOrLose::WIN && !StaysOnLastTier());
    Bar->Show(before);
    ShowPouch(std::max(before, 1), before > 0 ? Open : Closed);
}

void WildRushPanel::ShowPouch(int tier, const char* state) {
    Bar->ShowPouch(tier);
    RunAtHome(Extensions::PlayCustomAnimFromNextFrame(Bar->Pouches[tier - 1], state));
}

// ---- When it has opened ----

static void Tick() {
    AudioManager::Instance->PlayWildrushFill();
    HapticManager::TriggerHaptic(HapticManager::HapticType::Light);
}

static Tween Slide(const Ref<ProgressBar>& bar, int from, int to, double seconds) {
    return CountTo(bar, from, to, seconds, [bar](double value) { bar->SetValue(value); }, Ease::Linear);
}

void WildRushPanel::WildRushScoreAnimationHelper() try {
    if (!ExperimentHelper::IsWildRushApplicable() || CurrentLevelIndex() < ExperimentHelper::WildRushUnlockLevel()) return;
    RunAtHome(WildRushFTUIDisplay());
    const int streak = Streak();
    if (streak >= 1 && LastResult() == WinOrLose::WIN && !StaysOnLastTier()) {
        WildRush::LogWildRushRankChange(streak, streak - 1);
        if (!NextLevel::IsBonus()) RunAtHome(WildRushPreLevelWinAnim(streak - 1, streak, 0.5f));
    } else if (streak >= 1 && LastResult() == WinOrLose::LOSE) {
        WildRush::LogWildRushRankChange(0, streak);
        NextLevel::IsBonus() ? BreakStreak() : RunAtHome(WildRushPreLevelLoseAnim());
    }
    LastResult() = WinOrLose::EMPTY;
} catch (const std::exception& problem) {
    ReportToDevelopers("WildRushScoreAnimationHelper", problem);
}

Task<> WildRushPanel::WildRushPreLevelWinAnim(int oldValue, int newValue, float duration) {
    newValue == 1 ? ShowPouch(1, Animations::WILD_RUSH_POUCH_OPEN) : Bar->ShowPouch(newValue);
    co_await Slide(Bar->Slider, oldValue, newValue, duration);
    Bar->ShowCount(Streak());
    Tick();
}

Task<> WildRushPanel::WildRushPreLevelLoseAnim() {
    const int streak = Streak();
    // At once: a player who starts the level meanwhile must not take the pouch along.
    BreakStreak();
    ShowPouch(streak, Animations::WILD_RUSH_POUCH_CLOSE);
    Bar->Fill->SetSprite(Bar->RedFill);
    for (int count = streak; count > 0; --count) {
        Tick();
        co_await Slide(Bar->Slider, count, count - 1, 0.1);
        Bar->ShowCount(count - 1);
    }
    HapticManager::TriggerHaptic(HapticManager::HapticType::Light);
    ShowPouch(1, Closed);
}

// ---- What explains it ----

static void ShowTutorialHand(bool isShown) {
    const Ref<DashboardTutorial>& tutorial = DashboardTutorial::Instance;
    if (tutorial && tutorial->IsTutorialEnable && tutorial->HandTutorial) tutorial->HandTutorial->SetActive(isShown);
}

Task<> WildRushPanel::WildRushFTUIDisplay() {
    // Before a bonus level there is no panel to point at.
    if (Player().HasSeenWildRushFTUI || !Object().IsActiveInScene()) co_return;
    ShowTutorialHand(false);
    WildRushFTUIObject->Object().SetActive(true);
    StreakObject->Get<Canvas>()->SetLifts(true);
    WildRushFTUIObject->Object().GetBelow<TextAnim>()->Say(GetLocalizedString(Localize::WILDRUSH_INFO));
    AnalyticsSDK::LogActivityEvent(
        Events::FTUE, AnalyticsSDK::BeforeAttempt({.kingdom = Words::Home::LEVEL_PREP, .phylum = Words::Home::WILD_RUSH}));
    FadeTo(WildRushFTUIObject, 1, 0.1).From(0);
    co_await InputLock::For(0.1);

    Player().HasSeenWildRushFTUI = true;
    // The back key closes the popup around it.
    co_await Until([this] { return ShouldDismissWildRushFTUI || !Object().IsActiveInScene(); });
    ShouldDismissWildRushFTUI = false;
    if (Object().IsActiveInScene()) {
        FadeTo(WildRushFTUIObject, 0, 0.2);
        co_await InputLock::For(0.2);
    }
    WildRushFTUIObject->Object().SetActive(false);
    StreakObject->Get<Canvas>()->SetLifts(false);
    ShowTutorialHand(true);
}

void WildRushPanel::OnClickWildRushPreLevelPopupPouchTooltipOpenButton() try {
    if (InputController::CanInput) RunAtHome(WildRushPreLevelPopupPouchTooltipAction());
} catch (const std::exception& problem) {
    ReportToDevelopers("OnClickWildRushPreLevelPopupPouchTooltipOpenButton", problem);
}

Task<> WildRushPanel::WildRushPreLevelPopupPouchTooltipAction() {
    const int tier = Streak();
    if (tier == 0) co_return;
    const Ref<Animator> tooltip = PouchTooltipObjects[tier - 1];
    if (tooltip->Object().IsActive()) co_return;  // this tap closes it
    AnalyticsSDK::LogActivityEvent(
        Events::UI_ACTION, {.kingdom = Words::Home::WILD_RUSH_REWARD, .phylum = Words::Home::REWARD_POUCH, .value = tier});
    ZovoraziBoosters::Instance->DisableBoosterSuggestionIfOpen();  // it would lie in the same place
    tooltip->Object().SetActive(true);
    AudioManager::Instance->OnPopupOpenSound(0);
    co_await InputLock::For(0.5);

    do co_await EndOfFrame();
    while (!Extensions::HasUserInteracted() && Object().IsActiveInScene());
    if (Object().IsActiveInScene()) {
        tooltip->Play(Animations::WILD_RUSH_TOOLTIP_CLOSE);
        co_await InputLock::For(0.5);
    }
    tooltip->Object().SetActive(false);
}

void WildRushPanel::OnWildRushPreLevelPopupInfoButtonClick() try {
    if (ProcessConfig::IsBusy()) return;
    ShouldDismissWildRushFTUI = true;
    AudioManager::Instance->OnButtonClick();
    RunAtHome(OnWildRushBannerOnPreLevelPopupInfoOpen());
} catch (const std::exception& problem) {
    ReportToDevelopers("OnWildRushPreLevelPopupInfoButtonClick", problem);
}

Task<> WildRushPanel::OnWildRushBannerOnPreLevelPopupInfoOpen() {
    ShowTutorialHand(false);
    InfoObject->Object().SetActive(true);
    StackManager::Instance->PushScreen(InfoObject);
    AnalyticsSDK::LogUIViewedEvent(Words::Home::WILD_RUSH_REWARD);
    if (Streak() >= 1) InfoPouchVFX[Streak() - 1]->SetActive(true);
    co_await InputLock::For(0.5);
}

void WildRushPanel::OnInfoClose() {
    AudioManager::Instance->OnButtonClick();
    RunAtHome(OnWildRushBannerOnPreLevelPopupInfoClose());
}

Task<> WildRushPanel::OnWildRushBannerOnPreLevelPopupInfoClose() {
    ShowTutorialHand(true);
    if (!Closing::Pop(InfoObject)) co_return;
    InfoObject->Play(Animations::WILD_RUSH_INFO_CLOSE);
    for (const Ref<SceneObject>& highlight : InfoPouchVFX) highlight->SetActive(false);
    co_await InputLock::For(0.5);
    InfoObject->Object().SetActive(false);
}
