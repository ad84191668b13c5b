#include "game/startup/SplashScreen.h"

#include <fmt/format.h>

#include <cmath>

#include "engine/ui/Text.h"
#include "game/analytics/AnalyticsSDK.h"
#include "game/experiments/ExperimentHelper.h"
#include "game/foundation/constants/AnalyticsEvents.h"
#include "game/foundation/constants/AnalyticsWords.h"
#include "game/foundation/constants/Size.h"
#include "game/localization/LocalizationData.h"
#include "game/playerdata/FirebaseConfig.h"
#include "game/startup/InputController.h"
#include "game/startup/ProcessConfig.h"
#include "game/startup/SplashScreenLoader.h"

COMPONENT(SplashScreen, ExitGame, OnLeaveButton, OnGameStart, OnScreenIntroFinish, OnAcceptPrivacyPolicy, OnPrivacyPolicyBtnClick,
          OnTermsConditionBtnClick);

using namespace Constants;
using LocalizationData::GetLocalizedString;

void SplashScreen::OnCreate() { Instance = this; }

// By now everything that lives as long as the app has been created.
void SplashScreen::OnStart() {
    InputController::Instance->DisableInput();
    AnalyticsSDK::Init();
    ExperimentHelper::Init();
    FirebaseConfig::Instance->OnSplashSceneLoaded();
    Restart();
}

// ---- How far it has come ----

void SplashScreen::SetProgress(int progress) {
    loaderProgress = progress;
    splashScreenLoader->UpdateProgress(progress);
}

void SplashScreen::ShowLoadingBar() {
    splashScreenLoader->Object().SetActive(true);
    LoadingText->Object().SetActive(false);
    LoadingTextSetter();
}

void SplashScreen::LoadingTextSetter() {
    if (!loadingAnimation_) loadingAnimation_ = Run(LoadingDotsAnim(0.5, LoadingText));
}

Task<> SplashScreen::LoadingDotsAnim(double delay, Ref<Text> text) {
    while (text->Object().IsActiveInScene()) {
        co_await Seconds(delay);
        text->SetText(GetLocalizedString(Localize::SCREEN_TEXT_LOADING_LOADING));
        for (int dots = 0; dots < 3; ++dots) {
            co_await Seconds(delay);
            text->SetText(text->Content() + ".");
        }
    }
}

void SplashScreen::UpdateLoadingText(float percentage) {
    if (!ProcessConfig::Instance->IsLoading || !IsUserPermissionCatch) return;
    LoadingText->SetText(fmt::format("{}{:02}%", GetLocalizedString(Localize::LOADING), std::lround(percentage)));
}

void SplashScreen::LogSplashTiming(const char* operation, int64_t milliseconds) {
    AnalyticsSDK::LogActivityEvent(AnalyticsEvents::DEV_EVENT,
                                   AnalyticsSDK::GetProperties(AnalyticsConstants::SPLASH_TIMING, operation, {}, {}, {}, {},
                                                               static_cast<float>(milliseconds)));
}
