#include "game/content/DownloadConfig.h"

#include "game/content/DownloadReports.h"
#include "game/content/IDownloadManager.h"
#include "game/foundation/constants/AnalyticsWords.h"

using namespace DownloadReports;
using ThemedEvent = DownloadConfig::ThemedEvent;

// In the tags of reports
static std::string TagOf(ThemedEvent event) {
    return event == ThemedEvent::StampCollection ? "StampCollection" : event == ThemedEvent::Jigsaw ? "Jigsaw" : "MonthlyPass";
}

static void LogBackgroundDownloadTiming(ThemedEvent event, int64_t elapsedMs, bool isFaulted) {
    const std::string name = event == ThemedEvent::Jigsaw ? "JigsawPuzzle" : TagOf(event);
    DevEvent({.kingdom = Constants::AnalyticsConstants::SPLASH_TIMING,
              .phylum = "BackgroundDownload_" + name,
              .value2 = static_cast<float>(elapsedMs),
              .value3 = isFaulted ? "faulted" : Constants::AnalyticsConstants::SUCCESS});
}

IDownloadManager* DownloadConfig::ManagerOf(ThemedEvent event) {
    const auto found = themeManagers_.find(event);
    return found != themeManagers_.end() && found->second.Life ? found->second.Manager : nullptr;
}

void DownloadConfig::StartBackgroundEventDownloads() {
    for (ThemedEvent event : {ThemedEvent::StampCollection, ThemedEvent::Jigsaw, ThemedEvent::MonthlyPass})
        Run(BackgroundDownload(event));
}

Task<> DownloadConfig::BackgroundDownload(ThemedEvent event) {
    try {
        if (!ManagerOf(event) || !co_await ManagerOf(event)->CheckIfDownloadRequiredAsync()) co_return;
    } catch (...) {
        co_return;  // the event asks again when it opens
    }
    const int64_t start = Now();
    try {
        const bool isThere = co_await ManagerOf(event)->DownloadWithProgress(nullptr);
        LogBackgroundDownloadTiming(event, Now() - start, !isThere);
    } catch (...) {
        LogBackgroundDownloadTiming(event, Now() - start, true);
        AnalyticsSDK::LogException("DownloadConfig.BackgroundDownload" + TagOf(event));
    }
}

Task<> DownloadConfig::DownloadThemeRoutine(ThemedEvent event, Progress onProgress) try {
    if (IDownloadManager* manager = ManagerOf(event)) co_await manager->DownloadWithProgress(std::move(onProgress));
} catch (...) {
    AnalyticsSDK::LogException("DownloadConfig.Download" + TagOf(event) + "Routine");
}
