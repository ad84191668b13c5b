#include "game/areas/CastleButton.h"

#include <fmt/format.h>

#include <algorithm>

#include "engine/data/Problem.h"
#include "engine/ui/ProgressBar.h"
#include "engine/ui/Text.h"
#include "game/analytics/AnalyticsSDK.h"
#include "game/areas/Area.h"
#include "game/areas/AreaManager.h"
#include "game/areas/TaskController.h"
#include "game/content/DownloadConfig.h"
#include "game/content/DownloadReports.h"
#include "game/foundation/Extensions.h"
#include "game/foundation/constants/AnalyticsEvents.h"
#include "game/foundation/constants/AnalyticsWords.h"
#include "game/playerdata/NetworkData.h"
#include "game/playerdata/ServerDataConfig.h"
#include "game/playerdata/record/Areas.h"
#include "game/screens/ProcessConfig.h"

using namespace ServerDataConfig;
namespace Events = Constants::AnalyticsEvents;
namespace Words = Constants::AnalyticsConstants;

COMPONENT(CastleButton);

// ---- What stands in the task button's place ----

void CastleButton::ShowTaskUnlockText() {
    TaskUnlockText->SetActive(true);
    TaskUIParent->SetActive(false);
}

void CastleButton::HideTaskUnlockText() {
    TaskUnlockText->SetActive(false);
    AreaComingSoonUI->SetActive(false);
    TaskUIParent->SetActive(true);
}

void CastleButton::EnableAreaComingSoonUI() {
    TaskUIParent->SetActive(false);
    TaskUnlockText->SetActive(false);
    AreaComingSoonUI->SetActive(true);
}

void CastleButton::EnableTaskUnlockUI() {
    AreaComingSoonUI->SetActive(false);
    HandleTaskUnlockAndCacheNextArea();
}

void CastleButton::HandleTaskUnlockAndCacheNextArea() try {
    ShowTaskUnlockText();
    bool& mayCache = ProcessConfig::Instance->canCacheNextArea;
    if (!NetworkData::IsOnline() || !mayCache || DownloadConfig::IsCachedNextArea()) return;
    mayCache = false;
    DownloadConfig::Instance->CacheNextArea(AreaManager::Instance->CurrentArea, nullptr);
} catch (...) {
    DownloadReports::DevException({.kingdom = "HandleTaskUnlockAndCacheNextArea",
                                   .phylum = "Exception",
                                   .analyticsClass = MessageOf(),
                                   .order = AnalyticsSDK::NowText()});
}

// ---- What the stars pay for ----

// Those that the task window offers, or would offer next.
static std::vector<int> CostsOfOpenTasks() {
    if (!AreaManager::Instance || !AreaManager::Instance->ActiveArea) return {};
    const List<AreaObject>& tasks = AreaManager::Instance->ActiveArea->Animations;
    const List<AreaTaskData>& offered = TaskController::SetLoadedTaskData();
    std::vector<int> costs;
    const auto add = [&](int task) {
        if (tasks.Has(task)) costs.push_back(tasks[task].RequireStar);
    };
    if (std::ranges::all_of(offered, &AreaTaskData::IsTaskCompleted)) add(offered.Count()), add(offered.Count() + 1);
    for (const AreaTaskData& entry : offered)
        if (!entry.IsTaskCompleted && (entry.IsTaskLoaded || !entry.IsTaskShownCompleted)) add(entry.TaskNo);
    return costs;
}

static int AffordableTasks(int stars) {
    if (GetAreaData()->IsAreaCompleted) return 0;
    return static_cast<int>(std::ranges::count_if(CostsOfOpenTasks(), [&](int cost) { return cost <= stars; }));
}

bool CastleButton::CheckAllPosibleTaskCompleted() { return AffordableTasks(ServerDataConfig::TotalStars()) == 0; }

bool CastleButton::HasStarToCompleteAtleastOneTask(int StarAmount) try { return AffordableTasks(StarAmount) > 0; } catch (...) {
    AnalyticsSDK::LogActivityEvent(
        Events::DEV_EVENT,
        {.kingdom = "HasStarToCompleteAtleastOneTask", .phylum = "fail", .analyticsClass = AnalyticsSDK::NowText()});
    return false;
}

bool CastleButton::HasStarToCompleteAllTask(int StarAmount) {
    const std::vector<int> costs = CostsOfOpenTasks();
    for (const int cost : costs) StarAmount -= cost;
    return !costs.empty() && StarAmount >= 0;
}

void CastleButton::CheckYouHaveEnoughStars(int StarAmount) {
    const int count = AffordableTasks(StarAmount);
    const bool hasBadge = count >= 1 && CurrentLevelIndex() > 2;
    TaskCompleteHintUI->SetActive(hasBadge);
    if (hasBadge && TaskCompleteCountText->Content() != std::to_string(count)) {
        AnalyticsSDK::LogActivityEvent(Events::UI_ACTION, {.kingdom = Extensions::GetCurrentScreenName(Object()),
                                                           .phylum = Words::Home::JEWEL_NOTIFICATION,
                                                           .analyticsClass = Words::Home::UPGRADE_COMPLETE});
        TaskCompleteCountText->SetText(std::to_string(count));
    }
    ShowTaskProgress(static_cast<float>(TaskController::Instance->TotalCompleteTaskCounts));
}

void CastleButton::ShowTaskProgress(float placed) {
    const int count = AreaManager::Instance->TotalTaskCounts;
    TaskButtonProgressTxt->SetText(fmt::format("{} / {}", TaskController::Instance->TotalCompleteTaskCounts, count));
    AreaCountText->SetText(std::to_string(CurrentAreaUnlockedIndex()));
    TaskButtonProgressBar->SetRange(0, static_cast<float>(std::max(count, 1)));
    TaskButtonProgressBar->SetValue(placed);
}
