/*
 * Shows the album page by page and fetches older months when the player goes back past the oldest
 * page. Positions count from 1 at the oldest page, while PageIndex counts from 1 at the newest: of
 * three pages, position 3 has PageIndex 1. The pages themselves belong to the timeline controller,
 * which calls ShowPages again whenever it has added some.
 */
#include "game/events/jigsaw/album/JigsawAlbumPagedView.h"

#include "engine/ui/Button.h"
#include "game/analytics/AnalyticsSDK.h"
#include "game/dashboard/notices/NoInternetRetry.h"
#include "game/events/jigsaw/JigsawHelper.h"
#include "game/events/jigsaw/album/JigsawAlbumTimelineController.h"
#include "game/events/jigsaw/album/JigsawMonthlyAlbumView.h"
#include "game/events/jigsaw/popup/Common.h"
#include "game/foundation/constants/AnalyticsEvents.h"
#include "game/foundation/constants/AnalyticsWords.h"
#include "game/playerdata/NetworkData.h"
#include "game/widgets/SwipeScrollRect.h"

COMPONENT(JigsawAlbumPageView);
COMPONENT(JigsawAlbumPagedView);

using namespace JigsawScreens;
namespace Words = Constants::AnalyticsConstants;

void JigsawAlbumPageView::Init(const JigsawAlbumPageData& page) {
    if (page.ThemeDetails.empty()) return JigsawHelper::Warn("JigsawAlbumPageView.Init", "pageData.ThemeDetails is null");
    const bool isNewest = page.PageIndex == 1;
    Show(upcomingMonth, isNewest);
    for (int slot = 0; slot < monthlyAlbums.Count(); slot++) {
        // The bool counts as 1 on the newest page, whose first slot belongs to the coming month.
        // There slot 0 asks for theme -1, which Has must refuse, and slots 1 and 2 show themes 0
        // and 1. On older pages slot and theme are equal.
        const int theme = slot - isNewest;
        Show(monthlyAlbums[slot], page.ThemeDetails.Has(theme));
        if (page.ThemeDetails.Has(theme)) monthlyAlbums[slot]->Init(*page.ThemeDetails[theme]);
    }
}

JigsawAlbumTimelineController& JigsawAlbumPagedView::TimelineController() const {
    return *Object().GetAbove<JigsawAlbumTimelineController>();
}

void JigsawAlbumPagedView::ShowPages(int dataIndex) {
    // Next and the right arrow compare CurrentIndex with this count, so it is renewed together
    // with the pages.
    TotalPackCount = TimelineController().TimelineData.TotalPackCount();
    Init(TimelineController().TimelineData.PageData, dataIndex);
}

// Position 1 still has something older while the player's first theme is not on a page, so the
// left arrow stays and leads to a load.
bool JigsawAlbumPagedView::HasOlder() const {
    return CurrentIndex > 1 || !TimelineController().TimelineData.HaveReachedEndOfData();
}

void JigsawAlbumPagedView::OnPageSwitchComplete() {
    BasePagedView::OnPageSwitchComplete();
    Show(arrowPrevious, HasOlder());
    Show(arrowNext, CurrentIndex < TotalPackCount);
}

static void LogNavigation(int direction) {
    AnalyticsSDK::LogActivityEvent(
        Constants::AnalyticsEvents::UI_ACTION,
        {.kingdom = Words::Home::PUZZLE_ALBUM, .phylum = Words::THEME, .analyticsClass = Words::NAVIGATE, .value = direction});
}

void JigsawAlbumPagedView::Next() {
    if (isAnimating || CurrentIndex >= TotalPackCount) return;
    // Logged after the guards, so taps that can't lead anywhere are not counted.
    LogNavigation(1);
    BasePagedView::Next();
}

void JigsawAlbumPagedView::Prev() {
    if (isAnimating || !HasOlder()) return;
    LogNavigation(-1);
    // Nothing lies to the left of position 1 yet. The step back is made by LoadData's callback,
    // once there is a page to go to.
    if (CurrentIndex == 1)
        LoadData();
    else
        BasePagedView::Prev();
}

void JigsawAlbumPagedView::LoadData() {
    if (NetworkData::IsInternetConnection())
        TimelineController().AppendData([this] { BasePagedView::Prev(); });
    else
        OfferRetryWithoutInternet([self = Ref(this)] { self->LoadData(); },
                                  {.staysWhileOffline = true, .screenName = Words::Home::PUZZLE_ALBUM});
}
