#include "game/events/jigsaw/JigsawEventController.h"
#include "engine/data/Json.h"
#include "game/analytics/AnalyticsSDK.h"
#include "game/events/jigsaw/JigsawPuzzleEvent.h"
#include "game/events/jigsaw/JigsawPuzzleEventUserProgress.h"
#include "game/events/jigsaw/content/JigsawThemeDownloadManager.h"
#include "game/playerdata/NetworkData.h"
#include "game/playerdata/ServerConfig.h"
#include "game/playerdata/ServerDataConfig.h"
#include "game/playerdata/record/ServerData.h"

// The server keeps each week's result for the album. Results wait in the player's record until it has them.

using Weeks = List<Shared<JigsawPuzzleEventUserProgress>>;

static Weeks& Pending() { return ServerDataConfig::Data()->PendingPuzzleHistories; }

// What is queued meanwhile stays for the next time.
static Task<bool> Upload() {
    const Weeks sent = Pending();
    if (!co_await ServerConfig::Instance->SavePuzzleHistory(sent)) co_return false;
    Pending().RemoveWhere([&](const auto& week) { return sent.Contains(week); });
    ServerConfig::Instance->SaveLocalData();
    co_return true;
}

void JigsawEventController::PreserveOldWeekProgressIfNeeded() {
    const std::string scheduled = jigsawEvent->GetBundleName();
    if (!scheduled.empty() && scheduled != GetUserJigsawEventProgress()->BundleName) StorePendingPuzzleData();
}

// A week has one entry, and that is its latest: a last chance can still change the result.
void JigsawEventController::StorePendingPuzzleData() try {
    const auto progress = jigsawEvent ? GetUserJigsawEventProgress() : nullptr;
    if (!progress || progress->BundleName.empty()) return;
    const std::string result = ToJson(*progress);
    const auto queued = Pending().Find([&](const auto& week) { return week && week->BundleName == progress->BundleName; });
    if (queued && ToJson(*queued) == result) return;
    Pending().Remove(queued);
    Pending().Add(MakeShared<Progress>(*progress));
    JigsawThemeDownloadManager::Instance->Remember(Pending().back());
    ServerConfig::Instance->SaveLocalData();
} catch (...) {
    AnalyticsSDK::LogException("JigsawEventController.StorePendingPuzzleData");
}

Task<> JigsawEventController::CheckAndSavePendingPuzzleHistory() {
    if (!Pending().empty() && IsOnline()) co_await Upload();
}

Task<bool> JigsawEventController::SavePendingPuzzleHistoryFirst(std::function<void(float)> onProgress) try {
    if (Pending().empty()) co_return true;
    if (!IsOnline()) co_return false;
    if (onProgress) onProgress(0.1f);
    co_return co_await Upload();
} catch (...) {
    AnalyticsSDK::LogException("JigsawEventController.SavePendingPuzzleHistoryFirst");
    co_return false;
}

bool JigsawEventController::IsOnline() { return NetworkData::CanReachServer(); }
