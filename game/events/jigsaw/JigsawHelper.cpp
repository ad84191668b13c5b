#include "game/events/jigsaw/JigsawHelper.h"

#include "engine/data/Json.h"
#include "game/analytics/AnalyticsSDK.h"
#include "game/events/jigsaw/JigsawEventController.h"
#include "game/events/jigsaw/JigsawPuzzleEvent.h"
#include "game/events/jigsaw/JigsawPuzzleEventUserProgress.h"
#include "game/events/jigsaw/content/JigsawThemeDownloadManager.h"
#include "game/events/shared/EventCalendar.h"
#include "game/experiments/ExperimentHelper.h"
#include "game/foundation/constants/AnalyticsEvents.h"
#include "game/foundation/constants/Server.h"
#include "game/playerdata/NetworkService.h"
#include "game/playerdata/ServerDataConfig.h"
#include "game/playerdata/record/ConstantUpdatedData.h"
#include "game/playerdata/record/JigsawThemeProgress.h"
#include "game/playerdata/record/ServerData.h"

namespace JigsawHelper {

namespace {

struct PuzzleHistoryGetResponse {
    std::string status;
    List<Shared<JigsawPuzzleEventUserProgress>> data;

    FIELDS(status, data)
};

int PlaceIn(const JigsawThemeDetails& theme, const std::string& bundleName) {
    return theme.Puzzles.IndexWhere([&](const auto& week) { return week && week->BundleIdentifier == bundleName; });
}

}

DateTime GetEventStartTime(const Shared<JigsawPuzzleInstance>& week, TimeZoneType zone) {
    return week ? EventCalendar::InUtc(week->Start(), zone) : DateTime::Min;
}

DateTime GetEventEndTime(const Shared<JigsawPuzzleInstance>& week, TimeZoneType zone) {
    return week ? EventCalendar::InUtc(week->End(), zone) : DateTime::Min;
}

Shared<JigsawThemeDetails> ThemeOf(const List<Shared<JigsawThemeDetails>>& themes, const std::string& bundleName) {
    return themes.Find([&](const auto& theme) { return theme && PlaceIn(*theme, bundleName) >= 0; });
}

Shared<JigsawThemeDetails> TryGetThemeDetailsFromSet(const std::string& bundleName) {
    const auto event = JigsawEventController::Instance ? JigsawEventController::Instance->GetJigsawEvent() : nullptr;
    return event ? ThemeOf(event->ThemeDetails, bundleName) : nullptr;
}

int TryGetIndexOfSetInTheme(const std::string& bundleName) {
    const auto theme = TryGetThemeDetailsFromSet(bundleName);
    return theme ? PlaceIn(*theme, bundleName) : -1;
}

bool IsCurrentBundlePartOfAnyTheme() { return bool(JigsawEventController::Instance->GetCurrentThemeDetails()); }

FirebaseData::JigsawThemeProgress& ThemeProgress() {
    auto& progress = ServerDataConfig::Player().JigsawThemeProgress;
    if (!progress) progress = MakeShared<FirebaseData::JigsawThemeProgress>();
    return *progress;
}

int CompletedSetsOf(const std::string& themeIdentifier) {
    return static_cast<int>(ThemeProgress().GetFrameProgress(themeIdentifier).PuzzleSetsCompleted.size());
}

Task<List<Shared<JigsawPuzzleEventUserProgress>>> FetchHistory(List<std::string> bundleNames) {
    Json puzzles = Json::List();
    for (const std::string& name : bundleNames) puzzles.Add(Json::Object({{"BundleName", name}}));
    const std::string answer = co_await NetworkService::PostJsonAsync(Constants::API::PUZZLE_HISTORY_GET_URL(),
                                                                      Json::Object({{"puzzles", puzzles}}).Text());
    PuzzleHistoryGetResponse response;
    FromJson(Json::Parse(answer), response);
    response.data.RemoveWhere([](const auto& week) { return !week || week->BundleName.empty(); });
    co_return response.data;
}

bool CanShowAlbumFTUE() try {
    const auto theme = JigsawEventController::Instance->GetCurrentThemeDetails();
    if (!theme) return false;
    const std::string week = JigsawEventController::Instance->GetBundleNameFromServerData();
    if (ThemeProgress().GetFrameProgress(theme->Identifier).PuzzleSetsCompleted.contains(week)) return false;
    const int place = PlaceIn(*theme, week);
    if (place == 0) return true;
    if (!ServerDataConfig::Player().hasSeenJigsawFTUIOnce) return false;

    const int missingForSilver = theme->FrameRewards->Silver->RequiredPuzzleSets - CompletedSetsOf(theme->Identifier);
    if (missingForSilver <= 0) return true;
    if (missingForSilver > theme->Puzzles.Count() - place) return false;
    const int threshold = ExperimentHelper::GetJigsawPuzzleInstancePuzzleThresholdFor3StepFTUE();
    return std::ranges::any_of(theme->Puzzles, [threshold](const auto& one) {
        const auto& history = JigsawThemeDownloadManager::Instance->BundleNameToUserProgress;
        const auto played = history.find(one->BundleIdentifier);
        return played != history.end() && played->second->CurrentPuzzleIndex > threshold;
    });
} catch (...) {
    AnalyticsSDK::LogException("JigsawHelper.CanShowAlbumFTUE", "Starting evaluation");
    return false;
}

void Warn(const char* where, const std::string& what) {
    AnalyticsSDK::LogActivityEvent(
        Constants::AnalyticsEvents::DEV_EXCEPTION_EVENT,
        {.kingdom = where, .phylum = "Warning", .analyticsClass = what, .order = AnalyticsSDK::NowText()});
}

}
