#pragma once

#include <map>
#include <set>
#include <string>

#include "engine/data/List.h"
#include "engine/data/Shared.h"
#include "engine/scene/Component.h"

struct JigsawPuzzleEventUserProgress;
struct JigsawThemeDetails;
struct PuzzleThemeUIDetails;

// Brings what the album shows: the three newest themes at the start, older ones three at a time back to the player's first, and
// how far the player came in each of their weeks. It lives as long as the app.
class JigsawThemeDownloadManager : public Component {
public:
    static inline Ref<JigsawThemeDownloadManager> Instance;
    static constexpr int ThemesAtOnce = 3;
    using Themes = List<Shared<PuzzleThemeUIDetails>>;

    Themes DownloadedThemes;  // the newest first; one of the first three that failed is absent
    bool AreInitialThemesDownloaded = false;
    bool HasMoreThemesToLoad = false;
    std::map<std::string, Shared<JigsawPuzzleEventUserProgress>> BundleNameToUserProgress;

    // ---- The newest ----

    void StartForPlayer();  // at the start of the game, also for another account
    void DownloadInitialThemes();
    // Ends when they are there, with their marks and dates and a record for each week.
    Task<> GetInitialThemesUserDataAsync();
    void Remember(Shared<JigsawPuzzleEventUserProgress> week);  // its result, which the server may not have yet

    // ---- The older ----

    Task<bool> LoadNextPageAsync();  // whether themes were added
    void ReleaseThemesFromMemory();  // all but the newest
    void ReleaseThemeFromMemory(const std::string& identifier);
    static Task<bool> IsThemeCachedAsync(std::string identifier);

private:
    using Listed = List<Shared<JigsawThemeDetails>>;

    void OnCreate() override;
    Task<> DownloadNewest(Listed themes);
    Task<Themes> DownloadThemesAsync(Listed themes, bool areNewest);
    Task<> DownloadTheme(std::string identifier, bool isNewest, Shared<PuzzleThemeUIDetails>* slot);
    Listed GetNextPageThemes();
    void ReleaseAssetsOf(const std::string& identifier);

    void FindCurrentThemeAndPuzzle();
    static void FillStartAndEndDatesForThemes(const Themes& themes);
    Task<> FetchMissingUserProgress(Themes themes);
    Task<> FetchUserProgressForBundleNamesAsync(List<std::string> names);

    Listed _allThemesFromRemoteConfig;  // the oldest first
    int _nextPageEndIndex = 0;
    bool _isLoadingPage = false;
    std::map<std::string, List<std::string>> _themeRequestIds;
    std::set<std::string> unanswered_;  // weeks whose record is a stand-in, because the server couldn't be asked
    Running initialDownload_;
};
