/*
 * Fills one month of the album: its name, icon, weeks, countdown and the two frames that can be
 * earned. The month's view sets up its own parts first and calls the rewards view last, so a
 * reward that throws leaves the rest of the month in place. The theme's pictures and titles come
 * with the argument, while the frame requirements are looked up in the running event by the
 * theme's identifier.
 */
#include "game/events/jigsaw/album/JigsawMonthlyAlbumView.h"

#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "game/analytics/AnalyticsSDK.h"
#include "game/events/jigsaw/JigsawHelper.h"
#include "game/events/jigsaw/JigsawPuzzleEvent.h"
#include "game/events/jigsaw/album/JigsawMonthlyFrameRewardView.h"
#include "game/events/jigsaw/album/JigsawWeekDetailsView.h"
#include "game/events/jigsaw/popup/Common.h"
#include "game/foundation/constants/Size.h"
#include "game/widgets/Countdown.h"
#include "game/widgets/Tooltip.h"

COMPONENT(JigsawMonthlyRewardsView, OnTooltipClick);
COMPONENT(JigsawMonthlyAlbumView);

using namespace JigsawScreens;
using FirebaseData::JigsawFrameType;

void JigsawMonthlyAlbumView::Init(const PuzzleThemeUIDetails& theme) {
    const PuzzleTitleDetails& month = theme.ThemeTitle;
    ThemeIdentifier = month.Identifier;
    monthNameText->SetText(month.Title.GetLocalizedString());
    monthIcon->SetSprite(theme.ThemeIcon);
    // The scene sets the limit: with five week views and four titles the fifth is hidden, and
    // titles beyond the views are not shown.
    for (int week = 0; week < weekDetailsViews.Count(); week++) {
        Show(weekDetailsViews[week], theme.PuzzleSetTitles.Has(week));
        if (theme.PuzzleSetTitles.Has(week)) weekDetailsViews[week]->Init(theme.PuzzleSetTitles[week], month.Identifier);
    }
    Show(closedMonth, !month.IsCurrent);
    Show(openMonth, month.IsCurrent);
    Show(timer, month.IsCurrent);
    eventEndTimeText->RunTo(month.EndDate);
    rewardsView->Init(theme);
}

// The handler covers the whole function and doesn't rethrow. Whatever was set before the error
// stays as it is.
void JigsawMonthlyRewardsView::Init(const PuzzleThemeUIDetails& theme) try {
    const PuzzleTitleDetails& month = theme.ThemeTitle;
    // The list may contain null entries, hence the test before the identifier is compared.
    const auto details =
        Jigsaw().GetJigsawEvent()->ThemeDetails.Find([&](const auto& one) { return one && one->Identifier == month.Identifier; });
    if (!details) throw std::runtime_error("JigsawThemeDetails is null");
    const JigsawFrameRewards& frames = *details->FrameRewards;
    const int completed = JigsawHelper::CompletedSetsOf(month.Identifier);
    Hide(tooltip);
    Show(tooltipButton, month.IsCurrent);
    // This general tooltip names the silver requirement only; the button that opens it is shown
    // just for the current month.
    tooltip->SetWords(Words(Localize::JIGSAW_MONTHLY_REWARDS_TOOL_TIP, frames.Silver->RequiredPuzzleSets));
    leftFrameRewardView->Init(completed, *frames.Silver, month.IsCurrent, JigsawFrameType::SILVER);
    rightFrameRewardView->Init(completed, *frames.Gold, month.IsCurrent, JigsawFrameType::GOLD);

    const std::string& title = month.Title.GetLocalizedString();
    // Despite its name, the silver text also serves gold when gold takes fewer than all sets,
    // because it carries the number.
    const auto takes = [&](int sets) { return Words(Localize::ALBUM_SILVER_FRAME_LOCKED_TOOLTIP, sets, title); };
    // When gold takes every set of the theme, its text names just the month, so no count is
    // passed.
    const bool goldTakesAll = frames.Gold->RequiredPuzzleSets == Constants::Size::SETS_IN_THEME;
    leftFrameRewardView->SetTooltip(takes(frames.Silver->RequiredPuzzleSets));
    rightFrameRewardView->SetTooltip(goldTakesAll ? Words(Localize::ALBUM_GOLD_FRAME_LOCKED_TOOLTIP, title)
                                                  : takes(frames.Gold->RequiredPuzzleSets));
} catch (...) {
    AnalyticsSDK::LogException("JigsawMonthlyRewardsView.Init");
}

// The words are set in Init, which therefore has to run first.
void JigsawMonthlyRewardsView::OnTooltipClick() { JigsawMonthlyFrameRewardView::Explain(*tooltip, *tooltipButton); }
