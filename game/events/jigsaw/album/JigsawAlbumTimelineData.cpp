/*
 * Chooses which downloaded themes the album may show and deals them onto pages. The list of themes
 * runs from the newest to the oldest, but the pages from the oldest to the newest, so older pages
 * go in at the front. The choice is made afresh from the download manager on each call, and what
 * already lies on a page is taken out, so new downloads are picked up by the next AppendNewPages.
 */
#include "game/events/jigsaw/album/JigsawAlbumTimelineData.h"

#include "game/events/jigsaw/JigsawEventController.h"
#include "game/events/jigsaw/JigsawHelper.h"
#include "game/events/jigsaw/content/JigsawThemeDownloadManager.h"
#include "game/events/jigsaw/content/PuzzleThemeUIDetails.h"
#include "game/playerdata/record/JigsawThemeProgress.h"

using Themes = JigsawAlbumTimelineData::Themes;

static int PlaceOfFirstPlayed(const Themes& themes) {
    return themes.IndexWhere(
        [](const auto& theme) { return theme->ThemeTitle.Identifier == JigsawHelper::ThemeProgress().FirstPlayedTheme; });
}

// A player without a first theme sees the current one only. Otherwise all after the first played
// is cut: at place 4, five themes stay. If it isn't downloaded yet, nothing is cut, as it lies
// further back.
static void RemoveUnplayedThemes(Themes& themes) {
    if (JigsawHelper::ThemeProgress().FirstPlayedTheme.empty())
        themes.RemoveWhere([](const auto& theme) { return !theme->ThemeTitle.IsCurrent; });
    else if (const int oldest = PlaceOfFirstPlayed(themes); oldest >= 0)
        themes.resize(oldest + 1);
}

Themes JigsawAlbumTimelineData::GetFilteredThemeDetails() {
    Themes themes = JigsawThemeDownloadManager::Instance->DownloadedThemes;
    themes.RemoveWhere([](const auto& theme) { return !theme; });
    const std::string week = JigsawEventController::GetBundleNameFromServerData();
    if (week.empty()) return themes;
    // Drops themes newer than the running week's. If no theme has that week, the search ends at
    // the end and the list becomes empty, so no album is made.
    themes.erase(themes.begin(), std::ranges::find_if(themes, [&](const auto& theme) { return theme->HasWeek(week); }));
    RemoveUnplayedThemes(themes);
    return themes;
}

Themes JigsawAlbumTimelineData::Unpaged() const {
    Themes themes = GetFilteredThemeDetails();
    for (const JigsawAlbumPageData& page : PageData)
        themes.RemoveWhere([&](const auto& theme) { return page.ThemeDetails.Contains(theme); });
    return themes;
}

bool JigsawAlbumTimelineData::TryCreatePageData() {
    if (GetFilteredThemeDetails().empty()) return false;
    // The empty first page is put in by hand, so that AppendNewPages finds exactly one page and
    // fills it with up to two themes.
    PageData = {{.PageIndex = 1}};
    return AppendNewPages();
}

bool JigsawAlbumTimelineData::AppendNewPages() {
    Themes rest = Unpaged();
    if (rest.empty()) return false;
    const auto fill = [&rest](JigsawAlbumPageData& page, int places) {
        for (; !rest.empty() && page.ThemeDetails.Count() < places; rest.RemoveAt(0)) page.ThemeDetails.Add(rest.front());
    };
    if (PageData.Count() == 1) fill(PageData.front(), FirstPageAlbumCount);
    // Nine themes on a fresh album: two go on the first page, then two pages take three each. The
    // ninth waits while more can be loaded, else it gets a page of its own. The limit must not be
    // 0, or the loop would never end.
    const int fewest = JigsawThemeDownloadManager::Instance->HasMoreThemesToLoad ? NormalAlbumCount : 1;
    while (rest.Count() >= fewest) {
        PageData.Insert(0, {.PageIndex = PageData.Count() + 1});
        fill(PageData.front(), NormalAlbumCount);
    }
    return true;
}

// Only the oldest page needs a look, since the first played theme is the last one ever dealt.
bool JigsawAlbumTimelineData::HaveReachedEndOfData() const {
    return PageData.empty() || JigsawHelper::ThemeProgress().FirstPlayedTheme.empty() ||
           PlaceOfFirstPlayed(PageData.front().ThemeDetails) >= 0;
}
