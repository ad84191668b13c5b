#include "game/events/jigsaw/album/JigsawWeekDetailsView.h"

#include "engine/content/Templates.h"
#include "engine/motion/Animator.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "game/analytics/AnalyticsSDK.h"
#include "game/device/AudioManager.h"
#include "game/events/jigsaw/JigsawPuzzleEventUserProgress.h"
#include "game/events/jigsaw/album/JigsawAlbumTimelineController.h"
#include "game/events/jigsaw/content/JigsawThemeDownloadManager.h"
#include "game/events/jigsaw/popup/Common.h"
#include "game/foundation/EventClock.h"
#include "game/foundation/Extensions.h"
#include "game/foundation/UnbiasedTime.h"
#include "game/foundation/constants/AnalyticsEvents.h"
#include "game/foundation/constants/AnalyticsWords.h"
#include "game/foundation/constants/Animations.h"
#include "game/foundation/constants/Size.h"
#include "game/screens/Closing.h"
#include "game/screens/InputLock.h"

COMPONENT(FTUEAlbumView);
COMPONENT(JigsawWeekDetailsView, OnWeekDetailsViewClick);

using namespace JigsawScreens;
namespace Analytics = Constants::AnalyticsConstants;
using enum JigsawWeekDetailsView::WeekState;

Task<> FTUEAlbumView::WaitThenPoint() {
    Hide(hand);
    co_await InputLock::For(4.5);
    Show(hand);
}

void JigsawWeekDetailsView::OnCreate() { UnbiasedTime::OnTimeUpdate.Add(this, &JigsawWeekDetailsView::ShowCountdown); }

JigsawAlbumTimelineController& JigsawWeekDetailsView::Album() const {
    return *Object().GetAbove<JigsawAlbumTimelineController>();
}

JigsawWeekDetailsView::WeekState JigsawWeekDetailsView::DetermineWeekState(const PuzzleTitleDetails& week,
                                                                           const JigsawPuzzleEventUserProgress& progress) {
    if (progress.WasWeekCompleted()) return SUCCESS;
    return week.IsUpcoming ? UPCOMING : week.IsCurrent ? CURRENT : FAILED;
}

void JigsawWeekDetailsView::Init(const PuzzleTitleDetails& week, std::string theme) try {
    titleDetails = week;
    themeIdentifier = std::move(theme);
    // The server may not have heard yet that the running week is finished.
    userProgress = week.Identifier == Jigsaw().GetBundleNameFromServerData()
                       ? Jigsaw().GetUserJigsawEventProgress()
                       : JigsawThemeDownloadManager::Instance->BundleNameToUserProgress.at(week.Identifier);
    weekState = DetermineWeekState(week, *userProgress);
    weekNameText->SetText(week.Title.GetLocalizedString());
    ShowState();
    SingleOut(!week.Identifier.empty() && week.Identifier == Album().HighlightedWeek);
} catch (...) {
    AnalyticsSDK::LogException("JigsawWeekDetailsView.Init");
}

void JigsawWeekDetailsView::ShowState() {
    const bool isBright = weekState == CURRENT || weekState == SUCCESS;
    Show(currentOrSuccessWeekBg, isBright);
    Show(failedWeekBg, !isBright);
    currentOrSuccessWeekBg->SetColor(weekState == SUCCESS ? pastSuccessColor.Get() : currentWeekColor.Get());
    for (const Ref<Text>& words : {weekNameText, information})
        words->SetColor(isBright ? currentWeekTextColor.Get() : pastOrUpcomingWeekTextColor.Get());
    Show(currentWeekIcon, weekState == CURRENT);
    Show(lockParent, weekState == UPCOMING);
    Show(tickParent, weekState == SUCCESS);
    Show(ctaButton, weekState == SUCCESS);
    Show(information, weekState != SUCCESS);

    const int finished = userProgress->CurrentPuzzleIndex - 1;
    Show(gridParent, weekState == CURRENT || weekState == FAILED);
    Show(gridCurrentBg, weekState == CURRENT);
    Show(gridPastBg, weekState == FAILED);
    for (int puzzle = 0; puzzle < gridIcons.Count(); puzzle++) Show(gridIcons[puzzle], puzzle < finished);
    information->SetText(fmt::format("{}/{}", finished, Constants::Size::JIGSAW_PUZZLES_TO_WIN));
    ShowCountdown();
}

void JigsawWeekDetailsView::ShowCountdown() {
    if (weekState != UPCOMING) return;
    const TimeSpan left = std::max(titleDetails.StartDate - EventClock::UtcNow(), TimeSpan());
    std::string time = Extensions::FormatTimeSpan(left);
    if (const size_t blank = time.find(' '); blank != std::string::npos) time.replace(blank, 1, "\u00A0");  // on one line
    information->SetText(Words(Localize::ALBUM_UPCOMING_WEEK_COUNTDOWN, time));
}

void JigsawWeekDetailsView::SingleOut(bool isOn) {
    Get<Canvas>()->SetLifts(isOn);
    if (spawnedFTUEAlbumView) SceneObject::Destroy(spawnedFTUEAlbumView->Object());
    if (!isOn) return;
    spawnedFTUEAlbumView = Templates::Make("Popups/Jigsaw/Album/Hand", Object())->Get<FTUEAlbumView>();
    spawnedFTUEAlbumView->Title->SetText(titleDetails.Title.GetLocalizedString());
}

void JigsawWeekDetailsView::OnWeekDetailsViewClick() {
    if (IsSingledOut()) {
        Closing::Click();
        return SingleOut(false);
    }
    const int finished = userProgress->CurrentPuzzleIndex - 1 + userProgress->HasCollectedAllPuzzels;
    AnalyticsSDK::LogActivityEvent(Constants::AnalyticsEvents::UI_ACTION, {.kingdom = Analytics::Home::PUZZLE_ALBUM,
                                                                           .phylum = Analytics::PUZZLE_SET,
                                                                           .analyticsClass = Analytics::TAP,
                                                                           .order = themeIdentifier,
                                                                           .family = titleDetails.Identifier,
                                                                           .value = finished});
    if (weekState == UPCOMING) {
        Get<Animator>()->Play(Constants::ANIMATIONS::LOCK_VIBRATING, 0);
        Album().ShowToast(Words(Localize::ALBUM_UPCOMING_WEEK_TOOLTIP));
    } else if (weekState == FAILED && finished == 0) {
        AudioManager::Instance->Play_CardNonMatchClip();
        Album().ShowToast(Words(Localize::ALBUM_PAST_WEEK_TOOLTIP));
    } else {
        Closing::Click();
        if (const auto open = Album().OnWeekDetailsViewClicked) open(titleDetails.Identifier);
    }
}
