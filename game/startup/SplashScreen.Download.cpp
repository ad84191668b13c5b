#include "game/startup/SplashScreen.h"
#include "engine/motion/Tween.h"
#include "engine/ui/Text.h"
#include "game/analytics/AnalyticsSDK.h"
#include "game/analytics/NavigationManager.h"
#include "game/content/DownloadConfig.h"
#include "game/content/NewContentUI.h"
#include "game/device/AudioManager.h"
#include "game/experiments/ExperimentHelper.h"
#include "game/foundation/constants/AnalyticsEvents.h"
#include "game/foundation/constants/AnalyticsWords.h"
#include "game/foundation/constants/Screens.h"
#include "game/foundation/constants/Size.h"
#include "game/playerdata/NetworkData.h"
#include "game/playerdata/ServerDataConfig.h"
#include "game/screens/Popups.h"
#include "game/screens/ProcessConfig.h"
#include "game/screens/SplashScreenLoader.h"

using namespace Constants;
namespace Scenes = Constants::SceneName;

void SplashScreen::ShowNewContentPopup(std::function<void()> primary, bool shouldAutoTrigger) {
    quiet_.reset();
    if (NewContent->IsActive()) return;
    NewContent->Get<NewContentUI>()->PrepareNewContentPopup(primary, false);
    if (AudioManager::Instance) AudioManager::Instance->OnPopupOpenSound(0);
    if (shouldAutoTrigger && primary) primary();
    Extends::OpenPopup(NewContent);
    AnalyticsSDK::LogUIViewedEvent(*NewContent, {.order = NavigationManager::GetCurrentScreenName()});
}

void SplashScreen::ShowNewContentPopup(std::function<void()> onSuccessDownload, bool shouldSetToCurrentArea,
                                       bool shouldAutoTrigger) {
    ProcessConfig::Instance->LoadingElements->SetActive(false);
    ProcessConfig::Instance->CloseLoading();
    ShowNewContentPopup(
        [this, onSuccessDownload, shouldSetToCurrentArea] { Run(DownloadNewContent(onSuccessDownload, shouldSetToCurrentArea)); },
        shouldAutoTrigger);
}

Task<> SplashScreen::DownloadNewContent(std::function<void()> onSuccess, bool shouldSetToCurrentArea) {
    const Ref<NewContentUI> view = NewContent->Get<NewContentUI>();
    AnalyticsSDK::LogActivityEvent(AnalyticsEvents::UI_ACTION,
                                   {.kingdom = AnalyticsConstants::NEW_CONTENT, .phylum = AnalyticsConstants::TRY_AGAIN});
    view->PrepareCheckingPopup();
    const bool isReachable = co_await NetworkData::CheckInternetConnection();
    bool isDownloaded = false;
    if (isReachable) {
        view->PrepareDownloadingContentPopup();
        isDownloaded = co_await DownloadConfig::Instance->DownloadAndTrackProgress(
            ExperimentHelper::GetLevelZipUrlForDownload(ServerDataConfig::CurrentLevelIndex()),
            ServerDataConfig::CurrentAreaUnlockedIndex() - 1, shouldSetToCurrentArea,
            [view](float progress) { view->OnUpdateDownloadProgress(progress); });
    }
    if (!isDownloaded) co_return view->PrepareFailedNewContentPopup();
    if (AudioManager::Instance) {
        AudioManager::Instance->OnButtonClick();
        AudioManager::Instance->OnPopupCloseSound(0.15f);
    }
    Extends::ClosePopup(NewContent, onSuccess);
}

void SplashScreen::OnCompleteDownload(std::function<void()> next) {
    IsUserPermissionCatch = true;
    if (ServerDataConfig::CurrentLevelIndex() == 1) {
        if (AudioManager::Instance) AudioManager::Instance->Set_BackgroundClip(AudioManager::LevelMusic(), true);
        ProcessConfig::Instance->LoadScene(Scenes::ZOVORAZI, true);
    } else if (next) {
        next();
    }
    ProcessConfig::Instance->DisableLeafLoader();
    ProcessConfig::Instance->LoadingElements->SetActive(true);
    splashScreenLoader->UpdateProgress(Size::NEAR_COMPLETION_PROGRESS);
    splashScreenLoader->Object().SetActive(true);
    LoadingText->Object().SetActive(false);
    FadeTo(LoadingText->Get<FadeGroup>(), 1, 0.5).After(0.25);
}
