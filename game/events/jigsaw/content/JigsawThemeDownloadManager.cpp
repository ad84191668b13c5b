#include "game/events/jigsaw/content/JigsawThemeDownloadManager.h"

#include "engine/content/Addressables.h"
#include "game/analytics/AnalyticsSDK.h"
#include "game/content/RequestOutcome.h"
#include "game/content/Rounds.h"
#include "game/events/jigsaw/JigsawEventController.h"
#include "game/events/jigsaw/JigsawHelper.h"
#include "game/events/jigsaw/JigsawPuzzleEvent.h"
#include "game/events/jigsaw/JigsawPuzzleEventUserProgress.h"
#include "game/events/jigsaw/content/AlbumDownloadReport.h"
#include "game/events/jigsaw/content/PuzzleThemeUIDetails.h"
#include "game/experiments/ExperimentHelper.h"
#include "game/foundation/Persist.h"
#include "game/foundation/Stopwatch.h"
#include "game/foundation/constants/AnalyticsEvents.h"
#include "game/foundation/constants/AnalyticsWords.h"
#include "game/playerdata/ServerDataConfig.h"
#include "game/playerdata/record/JigsawThemeProgress.h"
#include "game/playerdata/record/ServerData.h"

namespace Words = Constants::AnalyticsConstants;

COMPONENT(JigsawThemeDownloadManager);

namespace {

// -1 when the player has none yet, or it isn't among them
int PlaceOfFirstPlayed(const List<Shared<JigsawThemeDetails>>& themes) {
    const std::string& first = JigsawHelper::ThemeProgress().FirstPlayedTheme;
    return themes.IndexWhere([&](const auto& theme) { return theme && !first.empty() && theme->Identifier == first; });
}

// All rounds of a theme share one record; each gets a copy in which it goes by its own names.
Shared<PuzzleThemeUIDetails> ForRound(const PuzzleThemeUIDetails& published, const std::string& identifier) {
    const auto theme = MakeShared<PuzzleThemeUIDetails>(published);
    theme->ThemeTitle.Identifier += Rounds::SuffixOf(identifier);
    for (PuzzleTitleDetails& week : theme->PuzzleSetTitles) week.Identifier += Rounds::SuffixOf(identifier);
    return theme;
}

}

void JigsawThemeDownloadManager::OnCreate() {
    if (!Persist(*this)) SceneObject::Destroy(Object());
}

// ---- The newest ----

void JigsawThemeDownloadManager::StartForPlayer() {
    BundleNameToUserProgress.clear();
    unanswered_.clear();
    AreInitialThemesDownloaded = false;
    DownloadInitialThemes();
}

void JigsawThemeDownloadManager::DownloadInitialThemes() try {
    if (AreInitialThemesDownloaded || initialDownload_) return;
    const Listed& all = _allThemesFromRemoteConfig = ExperimentHelper::GetJigsawThemeDetailsVariableValue();
    _nextPageEndIndex = std::max(all.Count() - ThemesAtOnce, 0);
    HasMoreThemesToLoad = _nextPageEndIndex > 0 && PlaceOfFirstPlayed(all) < _nextPageEndIndex;
    if (all.empty())
        AreInitialThemesDownloaded = true;
    else
        initialDownload_ = Run(DownloadNewest({all.begin() + _nextPageEndIndex, all.end()}));
} catch (...) {
    AnalyticsSDK::LogException("JigsawThemeDownloadManager.DownloadInitialThemes");
    AreInitialThemesDownloaded = true;
}

Task<> JigsawThemeDownloadManager::DownloadNewest(Listed themes) {
    const Stopwatch watch;
    DownloadedThemes = co_await DownloadThemesAsync(std::move(themes), true);
    AnalyticsSDK::LogActivityEvent(
        Constants::AnalyticsEvents::DEV_EVENT,
        {.kingdom = Words::SPLASH_TIMING, .phylum = "JigsawThemeDownload", .value2 = static_cast<float>(watch.Milliseconds())});
    AreInitialThemesDownloaded = true;
}

// The newest first
Task<JigsawThemeDownloadManager::Themes> JigsawThemeDownloadManager::DownloadThemesAsync(Listed themes, bool areNewest) {
    themes.RemoveWhere([](const auto& theme) { return !theme || theme->Identifier.empty(); });
    Themes slots(themes.size());
    std::vector<Task<>> downloads;
    for (int index = 0; index < themes.Count(); index++)
        downloads.push_back(DownloadTheme(themes[index]->Identifier, areNewest, &slots[themes.Count() - 1 - index]));
    co_await All(std::move(downloads));
    co_return slots;
}

Task<> JigsawThemeDownloadManager::DownloadTheme(std::string identifier, bool isNewest, Shared<PuzzleThemeUIDetails>* slot) try {
    AddressablesLoad<PuzzleThemeUIDetails> load{
        .Priority = AddressablesRequestPriority::High,
        .OnDownloadStart = [identifier](int64_t bytes) { LogAlbumDownload(identifier, KiB(bytes), 0, Words::STARTED); },
        .PinOnLoad = isNewest};
    const auto outcome = co_await RequestOutcome<PuzzleThemeUIDetails>::Of(Rounds::SourceOf(identifier), std::move(load));
    if (!outcome.RequestId.empty()) _themeRequestIds[identifier].Add(outcome.RequestId);
    if (outcome.Error) {
        LogAlbumDownload(identifier, -1, -1, Words::FAILED);
        throw std::runtime_error("Failed to download theme '" + identifier + "': " + outcome.Error->Message);
    }
    LogAlbumDownload(identifier, KiB(outcome.DownloadSizeBytes), 1, Words::SUCCESS);
    *slot = ForRound(*outcome.Asset, identifier);
} catch (...) {
    AnalyticsSDK::LogException((isNewest ? "JigsawThemeDownloadManager.DownloadThemesAsync.ThemeDownload."
                                         : "JigsawThemeDownloadManager.DownloadPageThemesAsync.") +
                               identifier);
}

Task<> JigsawThemeDownloadManager::GetInitialThemesUserDataAsync() try {
    // A start without a connection may have brought none at all, and long after the start there are new ones.
    const bool hasNew = ExperimentHelper::GetJigsawThemeDetailsVariableValue().Count() > _allThemesFromRemoteConfig.Count();
    if (hasNew || std::ranges::none_of(DownloadedThemes, [](const auto& theme) { return bool(theme); }))
        AreInitialThemesDownloaded = false;
    DownloadInitialThemes();
    co_await initialDownload_;
    FindCurrentThemeAndPuzzle();
    FillStartAndEndDatesForThemes(DownloadedThemes);
    for (const auto& week : ServerDataConfig::Data()->PendingPuzzleHistories) Remember(week);
    co_await FetchMissingUserProgress(DownloadedThemes);
} catch (...) {
    AnalyticsSDK::LogException("JigsawThemeDownloadManager.GetInitialThemesUserDataAsync");
}

// ---- Marks and dates ----

void JigsawThemeDownloadManager::FindCurrentThemeAndPuzzle() {
    const std::string running = JigsawEventController::GetBundleNameFromServerData();
    bool isFound = running.empty();
    for (const auto& theme : DownloadedThemes) {
        if (!theme) continue;
        theme->ThemeTitle.IsCurrent = false;
        for (PuzzleTitleDetails& week : theme->PuzzleSetTitles) {
            week.IsUpcoming = theme->ThemeTitle.IsCurrent;
            week.IsCurrent = false;
            if (isFound || week.Identifier != running) continue;
            isFound = theme->ThemeTitle.IsCurrent = true;
            week.IsCurrent = !JigsawHelper::ThemeProgress()
                                  .GetFrameProgress(theme->ThemeTitle.Identifier)
                                  .PuzzleSetsCompleted.contains(running);
        }
    }
}

void JigsawThemeDownloadManager::FillStartAndEndDatesForThemes(const Themes& themes) {
    const auto schedule = ExperimentHelper::GetJigsawPuzzleInstanceVariableValue();
    const auto event = JigsawEventController::Instance ? JigsawEventController::Instance->GetJigsawEvent() : nullptr;
    const TimeZoneType zone = event ? event->StartTz : TimeZoneType::UTC;
    for (const auto& theme : themes) {
        if (!theme) continue;
        for (PuzzleTitleDetails& week : theme->PuzzleSetTitles) {
            const auto planned = schedule.Find([&](const auto& one) { return one && one->BundleIdentifier == week.Identifier; });
            if (!planned) continue;
            week.StartDate = JigsawHelper::GetEventStartTime(planned, zone);
            theme->ThemeTitle.EndDate = week.EndDate = JigsawHelper::GetEventEndTime(planned, zone);
        }
    }
}

// ---- What the player did in each week ----

void JigsawThemeDownloadManager::Remember(Shared<JigsawPuzzleEventUserProgress> week) {
    if (!week || week->BundleName.empty()) return;
    unanswered_.erase(week->BundleName);
    BundleNameToUserProgress[week->BundleName] = week;
}

Task<> JigsawThemeDownloadManager::FetchMissingUserProgress(Themes themes) {
    List<std::string> missing;
    for (const auto& theme : themes) {
        if (!theme) continue;
        for (const PuzzleTitleDetails& week : theme->PuzzleSetTitles) {
            const std::string& name = week.Identifier;
            const bool isKnown = BundleNameToUserProgress.contains(name) && !unanswered_.contains(name);
            if (!name.empty() && !isKnown && !missing.Contains(name)) missing.Add(name);
        }
    }
    if (!missing.empty()) co_await FetchUserProgressForBundleNamesAsync(std::move(missing));
}

Task<> JigsawThemeDownloadManager::FetchUserProgressForBundleNamesAsync(List<std::string> names) try {
    for (const std::string& name : names) {
        const auto untouched = MakeShared<JigsawPuzzleEventUserProgress>();
        untouched->BundleName = name;
        BundleNameToUserProgress[name] = untouched;
        unanswered_.insert(name);
    }
    for (const auto& week : co_await JigsawHelper::FetchHistory(names))
        if (unanswered_.contains(week->BundleName)) Remember(week);
    for (const std::string& name : names) unanswered_.erase(name);
} catch (...) {
    AnalyticsSDK::LogException("JigsawThemeDownloadManager.FetchUserProgressForBundleNamesAsync");
}

// ---- The older ----

JigsawThemeDownloadManager::Listed JigsawThemeDownloadManager::GetNextPageThemes() {
    const Listed& all = _allThemesFromRemoteConfig;
    const int end = std::min(_nextPageEndIndex, all.Count()), start = std::max(end - ThemesAtOnce, 0);
    const int firstPlayed = PlaceOfFirstPlayed(all);
    const bool reachesFirstPlayed = firstPlayed >= start;
    _nextPageEndIndex = reachesFirstPlayed && firstPlayed < end ? firstPlayed : start;
    HasMoreThemesToLoad = HasMoreThemesToLoad && !reachesFirstPlayed && start > 0;
    return {all.begin() + _nextPageEndIndex, all.begin() + end};
}

Task<bool> JigsawThemeDownloadManager::LoadNextPageAsync() try {
    if (_isLoadingPage) co_return false;
    const Hold loading(_isLoadingPage);
    const int end = _nextPageEndIndex;
    const Listed page = GetNextPageThemes();
    if (page.empty()) co_return HasMoreThemesToLoad = false;
    const Themes older = co_await DownloadThemesAsync(page, false);
    if (older.Contains(nullptr)) co_return false;
    // The popup was closed meanwhile, and the pages before this one are gone.
    if (_nextPageEndIndex >= end) co_return false;
    DownloadedThemes.AddAll(older);
    FillStartAndEndDatesForThemes(older);
    co_await FetchMissingUserProgress(older);
    co_return true;
} catch (...) {
    AnalyticsSDK::LogException("JigsawThemeDownloadManager.LoadNextPageAsync");
    co_return false;
}

void JigsawThemeDownloadManager::ReleaseAssetsOf(const std::string& identifier) {
    for (const std::string& request : _themeRequestIds[identifier]) AddressablesRequestManager::Instance->ReleaseAsset(request);
    _themeRequestIds.erase(identifier);
}

void JigsawThemeDownloadManager::ReleaseThemesFromMemory() try {
    if (DownloadedThemes.Count() <= ThemesAtOnce) return;
    HasMoreThemesToLoad = true;
    _nextPageEndIndex = _allThemesFromRemoteConfig.Count() - ThemesAtOnce;
    for (; DownloadedThemes.Count() > ThemesAtOnce; DownloadedThemes.pop_back())
        ReleaseAssetsOf(DownloadedThemes.back()->ThemeTitle.Identifier);
} catch (...) {
    AnalyticsSDK::LogException("JigsawThemeDownloadManager.ReleaseThemesFromMemory");
}

void JigsawThemeDownloadManager::ReleaseThemeFromMemory(const std::string& identifier) try {
    ReleaseAssetsOf(identifier);
    const int place =
        DownloadedThemes.IndexWhere([&](const auto& theme) { return theme && theme->ThemeTitle.Identifier == identifier; });
    if (place >= 0) DownloadedThemes.RemoveAt(place);
} catch (...) {
    AnalyticsSDK::LogException("JigsawThemeDownloadManager.ReleaseThemeFromMemory." + identifier);
}

Task<bool> JigsawThemeDownloadManager::IsThemeCachedAsync(std::string identifier) {
    co_return !identifier.empty() && Addressables::DownloadSize(Rounds::SourceOf(identifier)) == 0;
}
