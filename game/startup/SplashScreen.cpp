#include "game/startup/SplashScreen.h"

#include <fmt/format.h>

#include <cmath>

#include "engine/ui/Text.h"
#include "game/analytics/AnalyticsSDK.h"
#include "game/content/DownloadConfig.h"
#include "game/experiments/ExperimentHelper.h"
#include "game/foundation/Extensions.h"
#include "game/foundation/Launch.h"
#include "game/foundation/constants/AnalyticsEvents.h"
#include "game/foundation/constants/AnalyticsWords.h"
#include "game/foundation/constants/Languages.h"
#include "game/foundation/constants/Size.h"
#include "game/localization/LocalizationData.h"
#include "game/localization/LocalizationManager.h"
#include "game/match/PlayerAnalytics.h"
#include "game/playerdata/FirebaseConfig.h"
#include "game/screens/Popups.h"
#include "game/screens/ProcessConfig.h"
#include "game/screens/SplashScreenLoader.h"
#include "game/screens/StackManager.h"

COMPONENT(SplashScreen, ExitGame, OnLeaveButton, OnStayButton, OnGameStart, OnScreenIntroFinish, OnAcceptPrivacyPolicy,
          OnPrivacyPolicyBtnClick, OnTermsConditionBtnClick, OpenUpdatepopup, OpenServerException, LanguageEnglish,
          LanguageFrench, LanguagePortugues);

using namespace Constants;
using LocalizationData::GetLocalizedString;

void SplashScreen::OnCreate() {
    Instance = this;
    Launch::Current = {.IsUnderWay = true};
    Launch::OnNetworkNeeded.Add(this, &SplashScreen::ShowNewInternetPopup);
    ExperimentHelper::OnConfigureFailed.Add(this, [this] {
        if (Launch::Current.isFirstOpen || Launch::Current.isAppUpdate) HoldForNetwork();
    });
    Launch::OnRestartNeeded.Add(this, [this] {
        ExperimentHelper::Init();  // forgets the player whose data was cleared
        Restart();
    });
    Launch::OnServerRecordRestored.Add(this, &SplashScreen::HandleAreaMovement);
    Launch::OnDataReady.Add(this, &SplashScreen::LoadGame);
    Launch::OnLoggedInAlready.Add(this, &DownloadConfig::LoadGame);
    DownloadConfig::DownloadingAction.Add(this, &SplashScreen::UpdateLoadingText);
    DownloadConfig::OnDownloadComplete.Add(this, [this](int percentage) { UpdateLoadingText(percentage); });
    StackManager::OnLeaveAsked.Add(this, [this] {
        if (!ScreenIntro || !ScreenIntro->IsActive()) OnLeaveButton();
    });
    Extends::SetOverlays(Overlays);
    quiet_.emplace();  // the first frame already has whatever was pressed while the window opened
}

void SplashScreen::OnDestroy() {
    if (Instance && Instance.Get() != this) return;  // the next one has taken over
    Launch::Current.IsUnderWay = false;
}

void SplashScreen::LoadGame() {
    if (!ProcessConfig::Instance) return;
    Launch::Current.IsDataOverride = true;
    if (PlayerAnalytics::Instance) PlayerAnalytics::Instance->CheckUserSessionData();
    DownloadConfig::Instance->LoadData();
}

// By now everything that lives as long as the app has been created.
void SplashScreen::OnStart() {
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
    LoadingText->SetText(GetLocalizedString(Localize::LOADING) +
                         Extensions::InPercent(fmt::format("{:02}", std::lround(percentage))));
}

static void Choose(const char* language) {
    if (LocalizationManager::Instance) LocalizationManager::Instance->ChangeLanguage(language, true, nullptr);
}

void SplashScreen::LanguageEnglish() { Choose(LanguageCodes::ENGLISH); }
void SplashScreen::LanguageFrench() { Choose(LanguageCodes::FRENCH); }
void SplashScreen::LanguagePortugues() { Choose(LanguageCodes::PORTUGUESE); }

void SplashScreen::LogSplashTiming(const char* operation, int64_t milliseconds) {
    AnalyticsSDK::LogActivityEvent(
        AnalyticsEvents::DEV_EVENT,
        {.kingdom = AnalyticsConstants::SPLASH_TIMING, .phylum = operation, .value2 = static_cast<float>(milliseconds)});
}
