#include <algorithm>

#include "engine/data/Problem.h"
#include "game/analytics/AnalyticsSDK.h"
#include "game/areas/CastleButton.h"
#include "game/content/DownloadConfig.h"
#include "game/content/NewContentUI.h"
#include "game/dashboard/DashboardConfig.h"
#include "game/dashboard/DashboardUI.h"
#include "game/dashboard/notices/HomeNotices.h"
#include "game/experiments/ExperimentHelper.h"
#include "game/foundation/constants/AnalyticsEvents.h"
#include "game/foundation/constants/AnalyticsWords.h"
#include "game/foundation/constants/Experiments.h"
#include "game/playerdata/NetworkData.h"
#include "game/playerdata/ServerDataConfig.h"

namespace Words = Constants::AnalyticsConstants;

bool DashboardConfig::CheckIsLevelDownloaded() {
    const int level = ServerDataConfig::CurrentLoadLevelIndex();
    if (!ExperimentHelper::CheckInExperiment(level) || !ExperimentHelper::GetLevelData(level).empty()) return true;
    return std::ranges::count(Constants::ABTestVariables::LevelDataManipulation::latestZipUrls(),
                              ExperimentHelper::GetLevelZipUrl(level));
}

void DashboardConfig::ShowExceptionRaisePopup(std::function<void()> onSuccessDownload, bool shouldSetToCurrentArea,
                                              bool startAutoDownload) try {
    const auto download = [=, this] {
        downloadContentRoutine.Stop();
        downloadContentRoutine = Run(DownloadNewContent(onSuccessDownload, shouldSetToCurrentArea));
    };
    // A castle area can wait; the next level can't.
    std::function<void()> close;
    if (shouldSetToCurrentArea)
        close = [this] {
            HomeNotices::CloseNotice(HomeNotices::Instance->NewContent);
            CastleButton::Instance->ShowTaskUnlockText();
            DashboardUI::Instance->FadeIn(true);
            downloadContentRoutine.Stop();
        };
    HomeNotices::Instance->ShowNewContentPopup(download, close, false, startAutoDownload);
} catch (...) {
    AnalyticsSDK::LogActivityEvent(Constants::AnalyticsEvents::DEV_EXCEPTION_EVENT,
                                   {.kingdom = "DashboardConfig.ShowExceptionRaisePopup",
                                    .phylum = "catch",
                                    .analyticsClass = MessageOf(),
                                    .order = "c9",
                                    .family = AnalyticsSDK::NowText()});
}

Task<> DashboardConfig::DownloadNewContent(std::function<void()> onSuccessDownload, bool shouldSetToCurrentArea) {
    AnalyticsSDK::NoInternetButtonClick(Words::NEW_CONTENT, Words::TRY_AGAIN);
    const Ref<NewContentUI> popup = HomeNotices::Instance->NewContent->Get<NewContentUI>();
    popup->PrepareCheckingPopup();
    bool isThere = false;
    if (co_await NetworkData::CheckInternetConnection()) {
        popup->PrepareDownloadingContentPopup();
        const auto showProgress = [popup](float progress) {
            if (popup) popup->OnUpdateDownloadProgress(progress);
        };
        isThere = co_await DownloadConfig::Instance->DownloadAndTrackProgress(
            ExperimentHelper::GetLevelZipUrlForDownload(ServerDataConfig::CurrentLoadLevelIndex()), DashboardUI::CurrentArea(),
            shouldSetToCurrentArea, showProgress);
    }
    if (!popup) co_return;  // it needn't be open yet: without the network, a download that starts by itself fails at once
    isThere ? HomeNotices::CloseNotice(popup, std::move(onSuccessDownload)) : popup->PrepareFailedNewContentPopup();
}
