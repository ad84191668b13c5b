#include "game/attempt/LosePanels.h"

#include "engine/motion/Animator.h"
#include "engine/motion/Tween.h"
#include "engine/ui/Layout.h"
#include "game/device/AudioManager.h"
#include "game/events/davi/DaviDailyPuzzleController.h"
#include "game/events/skydash/SkyDashEventHelper.h"
#include "game/events/skydash/SkyDashEventUserProgress.h"
#include "game/experiments/ExperimentHelper.h"
#include "game/playerdata/ReportToDevelopers.h"
#include "game/playerdata/ServerDataConfig.h"
#include "game/playerdata/record/ConstantUpdatedData.h"
#include "game/playerdata/record/EventUserProgressCollection.h"
#include "game/playerdata/record/ServerData.h"
#include "game/specials/pouch/WildRush.h"
#include "game/specials/pouch/WildRushBar.h"

COMPONENT(LosePanels);

static Shared<SkyDashEventUserProgress> SkyDash() {
    const auto& events = ServerDataConfig::Player().UserEventProgressList;
    return events ? events->SkyDash : nullptr;
}

void LosePanels::Show() {
    Hide();
    if (DaviDailyPuzzleController::IsDaviPuzzleLevel()) return;
    const bool hasStreak = ExperimentHelper::IsWildRushApplicable() && WildRush::Streak() >= 1;
    const bool isOnTheWay = SkyDashEventHelper::AreWheelsAtStake();
    if (hasStreak && isOnTheWay)
        Run(ContinuePopupScrollLoop());
    else if (hasStreak)
        WildRushWantToContinuePopupDisplay(true);
    else if (isOnTheWay)
        SkyDashWantToContinuePopupDisplay(true);
}

void LosePanels::Hide() {
    StopTasks();
    Stop(ScrollingContentContainer);
    ScrollingContentContainer->SetPosition({});
    WildRushWantToContinuePopupObject->SetFirst();
    WildRushWantToContinuePopupObject->SetActive(false);
    SkyDashWantToContinuePopupObject->SetActive(false);
}

bool LosePanels::IsShown() const {
    return WildRushWantToContinuePopupObject->IsActiveInScene() || SkyDashWantToContinuePopupObject->IsActiveInScene();
}

void LosePanels::WildRushWantToContinuePopupDisplay(bool KeepLooping) try {
    WildRushWantToContinuePopupObject->SetActive(true);
    draining_.Stop();
    draining_ = Run(WildRushWantToContinuePopupLoopAnimation(KeepLooping));
} catch (const std::exception& problem) {
    ReportToDevelopers("WildRushWantToContinuePopupDisplay", problem);
}

Task<> LosePanels::WildRushWantToContinuePopupLoopAnimation(bool KeepLooping) {
    const int streak = WildRush::Streak();
    do {
        co_await Bar->Drain(streak, 0.2, true);
        co_await Seconds(0.6);
    } while (KeepLooping);
}

void LosePanels::SkyDashWantToContinuePopupDisplay(bool KeepLooping) try {
    const bool isXL = SkyDash() && SkyDash()->IsXLVersionRunning;
    SkyDashWantToContinuePopupObject->SetActive(true);
    SkydashXLBG->SetActive(isXL);
    SkyDashDogSkeleton->SetSkin(isXL ? "jacket" : "default");
    SkyDashDogSkeleton->Object().SetActive(true);
    SkyDashDogSkeleton->Play("fall", 0);
    if (!KeepLooping) Run(HideDogAfterFall());
    AudioManager::Instance->PlaySkyDashDogFallSound(KeepLooping);
} catch (const std::exception& problem) {
    ReportToDevelopers("SkyDashWantToContinuePopupDisplay", problem);
}

Task<> LosePanels::HideDogAfterFall() {
    co_await Seconds(SkyDashDogSkeleton->Length("fall"));
    SkyDashDogSkeleton->Object().SetActive(false);
}

// The panel that waits below is put above the other, and slides down into view.
Task<> LosePanels::ContinuePopupScrollLoop() try {
    constexpr double ShowTime = 1.5, ScrollTime = 0.5;
    SceneObject& container = *ScrollingContentContainer;
    WildRushWantToContinuePopupDisplay(false);
    co_await Seconds(ScrollTime + ShowTime);
    for (bool isSkyDash = true;; isSkyDash = !isSkyDash) {
        const Ref<SceneObject> next = container.Child(container.ChildCount() - 1);
        next->SetFirst();
        container.SetPosition({0, next->Size().y + container.Get<Column>()->Gap(), 0});
        isSkyDash ? SkyDashWantToContinuePopupDisplay(false) : WildRushWantToContinuePopupDisplay(false);
        co_await MoveTo(container, {Keep, 0}, ScrollTime, Ease::Linear);
        co_await Seconds(ShowTime);
    }
} catch (const std::exception& problem) {
    ReportToDevelopers("PlayWantToContinueEventLoseScreenAnimations", problem);
}
