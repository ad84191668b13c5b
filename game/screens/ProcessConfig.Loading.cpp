#include "game/screens/ProcessConfig.h"
#include "engine/draw/Screen.h"
#include "engine/motion/Animator.h"
#include "engine/motion/Tween.h"
#include "engine/ui/Graphic.h"
#include "game/analytics/AnalyticsSDK.h"
#include "game/foundation/Launch.h"
#include "game/foundation/constants/AnalyticsEvents.h"
#include "game/foundation/constants/AnalyticsWords.h"
#include "game/foundation/constants/Size.h"
#include "game/playerdata/ServerConfig.h"
#include "game/playerdata/ServerDataConfig.h"
#include "game/screens/SplashScreenLoader.h"

namespace Words = Constants::AnalyticsConstants;

// The states of the leaves: they fly in until they cover the screen, and away again.
static constexpr auto LoadingON = "loading page_01_Start2";
static constexpr auto LoadingOFF = "loading page_02_END2";

void ProcessConfig::OnEnable() { LogLoadingEvent(Words::ENABLE); }

void ProcessConfig::OpenLoading(std::function<void()> action) {
    LogLoadingEvent(Words::APPEAR);
    LoadingAction = std::move(action);
    IsLoading = true;
    if (!LoadingSkeleton) return FinishLoading();  // a scene on its own
    LoadingElements->SetActive(true);
    Leaves->SetActive(isLeafLoaderEnabled);
    if (isLeafLoaderEnabled) EnableLeafLoader();  // without words beside a progress bar
    FadeTo(LoadingText, 1, 0.5).From(0).After(0.25).RealTime();
    leavesFly_.Stop();
    leavesFly_ = Run(Cover());
}

Task<> ProcessConfig::Cover() {
    co_await LoadingSkeleton->Play(LoadingON);
    FinishLoading();
}

void ProcessConfig::CloseLoading(std::function<void()> action) {
    LogLoadingEvent(Words::DISAPPEAR);
    if (splashScreenLoader) splashScreenLoader->UpdateProgress(Constants::Size::COMPLETE_PROGRESS);
    LoadingAction = std::move(action);
    if (!LoadingSkeleton) return FinishLoading();
    leavesFly_.Stop();
    leavesFly_ = Run(Uncover());
}

Task<> ProcessConfig::Uncover() {
    if (Screen::HasWindow()) {
        co_await NextFrame();  // the first of the new scene, whose pictures may still be drawn
        co_await Within(1, Until(Screen::IsWhole));
    }
    FadeTo(LoadingText, 0, 0.5).RealTime().Then([this] { LoadingElements->SetActive(false); });
    FadeTo(Picture, 0, 0.5).RealTime().Then([this] { Picture->Object().SetActive(false); });
    co_await LoadingSkeleton->Play(LoadingOFF);
    Leaves->SetActive(false);
    EnableLeafLoader();
    if (!Interludes.Any([this] { FinishLoading(); })) FinishLoading();
}

void ProcessConfig::FinishLoading() {
    if (auto action = std::exchange(LoadingAction, nullptr)) action();
}

void ProcessConfig::EnableLeafLoader() {
    isLeafLoaderEnabled = true;
    LoadingText->Object().SetActive(!Launch::Current.IsUnderWay || !splashScreenLoader ||
                                    !splashScreenLoader->Object().IsActiveInScene());
}

void ProcessConfig::DisableLeafLoader() {
    isLeafLoaderEnabled = false;
    Leaves->SetActive(false);
    LoadingText->Object().SetActive(false);
}

void ProcessConfig::DisalbeLoadingText() { LoadingElements->SetActive(false); }

void ProcessConfig::CompleteLoading() {
    if (splashScreenLoader) splashScreenLoader->UpdateProgress(Constants::Size::LAST_STAGE_PROGRESS);
}

void ProcessConfig::LogLoadingEvent(const std::string& phase) const {
    if (!isLeafLoaderEnabled) return;
    std::string level, attempts;
    if (ServerConfig::Instance) {
        const bool isNextAttempt = phase == Words::APPEAR && switchingToScreen == Words::ScreenName::GAME;
        level = std::to_string(ServerDataConfig::CurrentLevelIndex());
        attempts = std::to_string(ServerDataConfig::CurrentLevelAttempts() + isNextAttempt);
    }
    AnalyticsSDK::LogActivityEvent(
        Constants::AnalyticsEvents::UI_VIEWED,
        {.kingdom = Words::LEAVES, .phylum = phase, .order = level, .family = attempts, .value3 = switchingToScreen});
}
