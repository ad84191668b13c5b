#include "game/events/davi/DaviActivityPopup.h"

#include "engine/time/Clock.h"
#include "engine/time/Wait.h"
#include "game/analytics/AnalyticsSDK.h"
#include "game/device/AudioManager.h"
#include "game/device/HapticManager.h"
#include "game/events/davi/AnimatorActionLooper.h"
#include "game/events/davi/CoinHarvestTimeHandle.h"
#include "game/events/davi/DaviActivity.h"
#include "game/events/davi/Mappers.h"
#include "game/experiments/ExperimentHelper.h"
#include "game/foundation/Extensions.h"
#include "game/foundation/constants/AnalyticsEvents.h"
#include "game/foundation/constants/AnalyticsWords.h"
#include "game/playerdata/remoteconfig/CoinHarvestData.h"
#include "game/screens/Closing.h"
#include "game/screens/StackManager.h"

namespace Words = Constants::AnalyticsConstants;

COMPONENT(DaviActivityPopup, OnCollectClick, OnCloseClick, OpenHowToPlay);

static constexpr auto dogJumpOutOfKennel = "WDO_Davi_Jumping-Forward", dogSittingIdle2 = "WDO_Davi_Sitting_Idle-2",
                      dogSittingIdle3 = "WDO_Davi_Sitting_Idle-3";
static constexpr float SecondsBetweenIdles = 8;

// ---- Opening and closing ----

void DaviActivityPopup::OnEnable() {
    coinBag->SetActive(false);
    coinsAmountText->Object().SetActive(false);
    SetupTimer();
    SetupButtons();
    SetupActivities();
    SetupDog();
    AudioManager::Instance->Set_BackgroundClip(AudioManager::DaviMusic, false);
    ResetHandIndicatorState();
    AnalyticsSDK::LogUIViewedEvent(Words::Home::DAVI_KENNEL, {.phylum = isCooldownTimerRunning ? "0" : "1"});
}

void DaviActivityPopup::OnDisable() {
    CoinHarvestTimeHandle::OnHarvestTimeUpdate.RemoveOf(this);
    AnimatorActionLooper::StopActionTriggerLoop(this, idleCoroutine);
    if (!AudioManager::Instance) return;
    AudioManager::Instance->Set_BackgroundClip(AudioManager::DashboardMusic, false);
    AudioManager::Instance->Stop_DogSleepClip();
}

void DaviActivityPopup::SetupTimer() try {
    CoinHarvestTimeHandle::OnHarvestTimeUpdate.RemoveOf(this);
    isCooldownTimerRunning = !CoinHarvestTimeHandle::IsPetAvailable();
    timerObject->SetActive(isCooldownTimerRunning);
    if (!isCooldownTimerRunning) return;
    SetHarvestTime(CoinHarvestTimeHandle::Instance->HarvestRemainingTime);
    CoinHarvestTimeHandle::OnHarvestTimeUpdate.Add(this, &DaviActivityPopup::SetHarvestTime);
} catch (...) {
    AnalyticsSDK::LogException("DaviActivityPopup.SetupTimer");
}

void DaviActivityPopup::SetHarvestTime(std::string text) { timerText->SetText(std::move(text)); }

void DaviActivityPopup::SetupButtons() try {
    infoButton->SetActive(ExperimentHelper::IsDaviDailyPuzzleEnabled());
    closeButton->SetActive(true);
    collectButton->SetActive(false);
} catch (...) {
    AnalyticsSDK::LogException("DaviActivityPopup.SetupButtons");
}

void DaviActivityPopup::SetupActivities() try {
    for (const Ref<DaviActivity> activity : activities)
        activity->Init(
            !isCooldownTimerRunning, [this](const std::string& animation) { PerformDogActivity(animation); },
            [this](DaviActivity& tapped) { OnTooltipInteraction(tapped); });
} catch (...) {
    AnalyticsSDK::LogException("DaviActivityPopup.SetupActivities");
}

void DaviActivityPopup::SetupDog() try {
    dogParent->SetActive(!isCooldownTimerRunning);
    dogSleepingParticles->SetActive(isCooldownTimerRunning);
    if (isCooldownTimerRunning) return AudioManager::Instance->Play_DogSleepClip();
    CloseOpenTooltip();
    AudioManager::Instance->Stop_DogSleepClip();
    dogAnimator->Play(dogJumpOutOfKennel);
    AnimatorActionLooper::StopActionTriggerLoop(this, idleCoroutine);
    idleCoroutine =
        AnimatorActionLooper::StartActionTriggerLoop(this, dogAnimator, dogSittingIdle2, dogSittingIdle3, SecondsBetweenIdles);
} catch (...) {
    AnalyticsSDK::LogException("DaviActivityPopup.SetupDog");
}

void DaviActivityPopup::OnCoolDownComplete() {
    if (!isCooldownTimerRunning) return;
    SetupTimer();
    SetupActivities();
    SetupDog();
    ResetHandIndicatorState();
}

void DaviActivityPopup::OnCloseClick() {
    Closing::Click();
    if (const Ref<DaviActivity> open = std::exchange(lastInteractedActivity, nullptr)) open->DisableTooltipObject();
    CoinHarvestUI::Instance->CloseActivityPopup();
}

// ---- A meal ----

void DaviActivityPopup::PerformDogActivity(const std::string& animation) try {
    ResetHandIndicatorState();
    isHandIndicatorDisabled = true;
    isEating_.emplace();
    AnimatorActionLooper::StopActionTriggerLoop(this, idleCoroutine);
    Run(WaitForAnim(animation));
    for (const Ref<DaviActivity> activity : activities) activity->MarkAsUnavailable();
    infoButton->SetActive(false);
    closeButton->SetActive(false);
} catch (...) {
    isEating_.reset();
    AnalyticsSDK::LogException("DaviActivityPopup.PerformDogActivity");
}

Task<> DaviActivityPopup::WaitForAnim(std::string animation) {
    co_await dogAnimator->Play(animation);
    co_await ShowActivityCompletionReward();
}

Task<> DaviActivityPopup::ShowActivityCompletionReward() {
    try {
        AudioManager::Instance->PlayDaviStopEating();
        coinBag->SetActive(true);
        for (const Ref<DaviActivity> activity : activities) activity->EnableActivtyImage();
        co_await Seconds(0.5);
        AudioManager::Instance->Play_CoinAddedClip();
        coinsAmountText->SetText(std::to_string(FirebaseData::CoinHarvestData::HarvestCoins()));
        coinsAmountText->Object().SetActive(true);
        co_await Seconds(1.3);
    } catch (...) {
        AnalyticsSDK::LogException("DaviActivityPopup.GiveActivityCompletionReward");
    }
    collectButton->SetActive(true);  // the only way out of the yard by now
    lastInteractedActivity = nullptr;
}

void DaviActivityPopup::OnCollectClick() {
    AnalyticsSDK::LogActivityEvent(Constants::AnalyticsEvents::UI_ACTION,
                                   {.kingdom = Words::Home::DAVI_INTERACTION, .phylum = Words::Home::COLLECT});
    CoinHarvestUI::Instance->CollectReward();
}

// ---- One tooltip at a time ----

void DaviActivityPopup::OnTooltipInteraction(DaviActivity& activity) {
    const bool isKnown = lastInteractedActivity == Ref(&activity);
    if (!isKnown) CloseOpenTooltip();
    lastInteractedActivity = isKnown ? nullptr : &activity;
}

void DaviActivityPopup::CloseOpenTooltip() {
    if (lastInteractedActivity) lastInteractedActivity->CloseTooltip();
    lastInteractedActivity = nullptr;
}

// ---- The hand for an idle player ----

void DaviActivityPopup::OnFrame() {
    if (isCooldownTimerRunning || isHandIndicatorDisabled) return;
    const bool isTouched = Extensions::HasUserInteracted();
    if (isHandIndicatorVisible) {
        if (isTouched || handIndicatorDisplayTimer >= HAND_INDICATOR_DURATION) HideAllHandIndicators();
        handIndicatorDisplayTimer += Clock::Delta();
    } else {
        inactivityTimer = isTouched ? 0 : inactivityTimer + Clock::Delta();
        if (inactivityTimer >= INACTIVITY_DELAY) ShowNextHandIndicator();
    }
}

void DaviActivityPopup::ShowNextHandIndicator() {
    for (int i = 1; i <= activities.Count(); i++) {
        const int index = (lastHandIndicatorIndex + i) % activities.Count();
        if (!activities[index]->CanShowHandIndicator()) continue;
        activities[index]->ShowHandIndicator();
        handIndicatorDisplayTimer = 0;
        lastHandIndicatorIndex = index;
        isHandIndicatorVisible = true;
        return;
    }
}

void DaviActivityPopup::HideAllHandIndicators() {
    for (const Ref<DaviActivity> activity : activities) activity->HideHandIndicator();
    isHandIndicatorVisible = false;
    inactivityTimer = 0;
}

void DaviActivityPopup::ResetHandIndicatorState() {
    HideAllHandIndicators();
    handIndicatorDisplayTimer = 0;
    lastHandIndicatorIndex = -1;
    isHandIndicatorDisabled = false;
}

// ---- How to play ----

void DaviActivityPopup::OpenHowToPlay() {
    CloseOpenTooltip();
    AudioManager::Instance->OnPopupOpenSound(0);
    HapticManager::TriggerHaptic(HapticManager::HapticType::Light);
    if (DaviHowToPlayPopup) return;
    const std::string path = CoinHarvestUI::Instance->PopupFolder.Get() + "DaviHTPPopup";
    DaviHowToPlayPopup = InstantiateLazyPopup(path, Object(), "DaviActivityPopup.LoadHTPPopup");
    if (!DaviHowToPlayPopup) return;
    DaviHowToPlayPopup->SetActive(true);
    StackManager::Instance->PushScreen(DaviHowToPlayPopup);
}

void DaviActivityPopup::CloseDaviHowToPlay() {
    if (!DaviHowToPlayPopup) return;
    Closing::CloseSound();
    HapticManager::TriggerHaptic(HapticManager::HapticType::Light);
    Closing::Pop(DaviHowToPlayPopup);
    SceneObject::Destroy(DaviHowToPlayPopup);
}
