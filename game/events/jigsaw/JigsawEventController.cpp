/*
 * Takes the jigsaw week on the home screen from joining to its end, keeping the icon and the
 * countdown current on the way. SetEventUI takes up the event and sorts it into over, completed or
 * running. While it runs, OnTimeUpdate refreshes the text until time is out, and OnTimerComplete
 * then starts the ending, which leaves room for a last chance or goes to EndWeek. EndWeek stores
 * the result, resets the event and tries to join the next week, which leads back to SetEventUI.
 * Between weeks jigsawEvent is null, and the player's stored record answers instead.
 */
#include "game/events/jigsaw/JigsawEventController.h"

#include "game/analytics/AnalyticsSDK.h"
#include "game/dashboard/DashboardUI.h"
#include "game/events/EventAnalytics.h"
#include "game/events/EventIcons.h"
#include "game/events/EventManager.h"
#include "game/events/jigsaw/JigsawIcon.h"
#include "game/events/jigsaw/JigsawPuzzleEvent.h"
#include "game/events/jigsaw/JigsawPuzzleEventUserProgress.h"
#include "game/events/jigsaw/content/JigsawLook.h"
#include "game/events/jigsaw/content/PuzzleThemeManager.h"
#include "game/events/jigsaw/popup/JigsawEventPopup.h"
#include "game/events/jigsaw/popup/RewardFlight.h"
#include "game/events/shared/EventTimer.h"
#include "game/events/shared/NextRun.h"
#include "game/experiments/ExperimentHelper.h"
#include "game/foundation/EventClock.h"
#include "game/foundation/Extensions.h"
#include "game/foundation/UnbiasedTime.h"
#include "game/foundation/constants/AnalyticsEvents.h"
#include "game/foundation/constants/AnalyticsWords.h"
#include "game/foundation/constants/Events.h"
#include "game/localization/LocalizationData.h"
#include "game/playerdata/OneSave.h"
#include "game/playerdata/ServerDataConfig.h"
#include "game/playerdata/record/EventUserProgressCollection.h"
#include "game/rewards/Payment.h"
#include "game/rewards/RewardHelper.h"

COMPONENT(JigsawEventController);
ENLIST(EventIcons, {Constants::Event::JigsawPuzzle::Id, SetUpIcon<JigsawEventController>, "JigsawEventController is failed"});

using Constants::Event::JigsawPuzzle::Id;
namespace Events = Constants::AnalyticsEvents;
namespace Words = Constants::AnalyticsConstants;

static std::string CompletedText() { return LocalizationData::GetLocalizedString(Localize::EVENT_ICON_COMPLETED_TEXT); }

void JigsawEventController::OnCreate() {
    // A second controller destroys its own object and leaves before it subscribes, so the handlers
    // below are added for one instance only.
    if (Instance) return SceneObject::Destroy(Object());
    Instance = this;
    UnbiasedTime::OnTimeUpdate.Add(this, &JigsawEventController::OnTimeUpdate);
    Payment::Landed.Add(this, [this](const Reward& reward) {
        // Landed reports other rewards too, so the name is checked before the tokens are counted.
        if (IsOn() && RewardHelper::IsRewardTypeJigsawPuzzlePiece(reward.Name)) OnTokensLanded();
    });
}

void JigsawEventController::OnStart() {
    PuzzleThemeManager& packs = *PuzzleThemeManager::Instance;
    packs.OnThemePackLoaded.Add(this, &JigsawEventController::OnThemePackLoaded);
    // Loads only when there is neither a pack nor a load under way. The handler is added first so
    // that it hears the result of this load.
    if (!packs.CurrentPuzzlePack && !packs.Loading) packs.LoadPuzzleThemePack();
    // Read after the line above, so it covers both a load just begun and one that was already
    // running.
    isBundleCaching = bool(packs.Loading);

    // The icon comes with those of the other events.
    if (!DashboardUI::Instance->AreDashboardEventsLoaded) {
        if (EventManager::Instance) SetEventUI();
        // SetEventUI may have shown the icon, so hiding it has to come second.
        ToggleEventIconVisibilty(false);
    }
    Start(CheckAndSavePendingPuzzleHistory());
    RewardFlight::InitializePool();
}

// ---- What the record says ----

Shared<JigsawEventController::Progress> JigsawEventController::GetUserJigsawEventProgress() const {
    return jigsawEvent ? jigsawEvent->JigsawPuzzleProgress() : EventManager::AllProgress().JigsawPuzzle;
}

std::string JigsawEventController::GetCurrentEventStartTime() const {
    const auto progress = GetUserJigsawEventProgress();
    return progress ? progress->EventStartTimeInUTCString : "";
}

std::string JigsawEventController::GetNextEventStartDate() const {
    // Between weeks the answer is the date that ResetEvent kept, which is empty if no reset has
    // found one.
    if (!jigsawEvent) return nextPuzzleInstanceStartDate;
    const auto next = jigsawEvent->GetNextRunningEventInstance();
    return next ? next->StartDate : "";
}

std::string JigsawEventController::GetBundleNameFromServerData() {
    const auto& stored = EventManager::AllProgress().JigsawPuzzle;
    return stored ? stored->BundleName : "";
}

float JigsawEventController::GetParsedBundleVersionFromServerData() {
    const auto& stored = EventManager::AllProgress().JigsawPuzzle;
    // -1 means that there is no record.
    return stored ? JigsawPuzzleInstance::ParsedVersion(stored->BundleVersion) : -1;
}

bool JigsawEventController::IsXLVersionRunning() const {
    const auto progress = GetUserJigsawEventProgress();
    return progress && progress->IsXLVersionRunning;
}

// ---- Taking up the week ----

void JigsawEventController::SetEventUI() try {
    jigsawEvent = EventManager::Instance->GetJigsawPuzzleEvent();
    if (!jigsawEvent) {
        ToggleEventIconVisibilty(false);
        Run(CachePuzzleThemePackByLevel());
        return;
    }
    // Comes before the steps that can rewrite the record: an XL start sets the puzzle index back
    // to 1 and clears the completion times.
    PreserveOldWeekProgressIfNeeded();
    DropPackOfAnotherWeek();
    // Acts only while the record has no join time, so it must run before StartTimer takes up the
    // week.
    CheckAndStartStickyXlVersion();
    // Has to happen before the branches below, so that they judge the new XL run and not the
    // finished one.
    if (ShouldStartXLVersion()) ResetUserProgressForXLVersion();
    ToggleEventIconVisibilty(true);

    const auto progress = GetUserJigsawEventProgress();
    if (IsEventTimerCompleted()) {
        SetTimerText(EventTimer::FinishedText());
        OnTimerComplete();
    } else if (HasCompletedAllPuzzles()) {
        const DateTime hiddenFrom = progress->EventEndCoolDownTime();
        // DateTime::Min means that no hiding time was set, and the icon stays. With a hiding time
        // of 12:00 it still says completed at 12:00 sharp and is gone just after.
        if (hiddenFrom != DateTime::Min && EventClock::UtcNow() > hiddenFrom) return ToggleEventIconVisibilty(false);
        SetTimerText(CompletedText());
        StorePendingPuzzleData();
    } else {
        StartTimer();
        // A pack that arrived before the event was known is not marked by OnThemePackLoaded, which
        // returns early without an event, so it is marked here.
        if (CurrentPuzzlePack()) progress->IsPuzzleDownloaded = true;
        Run(CachePuzzleThemePackByEvent());
        Run(PreWarmEventPopupTemplate());
    }
    UpdateEventIconProgress(false);
} catch (...) {
    // The exception is logged and goes no further, so whatever was set before it stays in place.
    AnalyticsSDK::LogException("JigsawEventController.SetEventUI");
}

// A last chance needs the old week's pictures, although the schedule has gone on.
void JigsawEventController::DropPackOfAnotherWeek() {
    PuzzleThemeManager& packs = *PuzzleThemeManager::Instance;
    const auto needed = packs.ResolvePuzzleBundleToLoad();
    // Nothing to do when no bundle is needed or the names already match.
    if (!needed || needed->Name == packs.CurrentBundleName) return;
    // The other week's pack goes before the load starts, so that the getters fall back to stock
    // art instead of showing the wrong pictures meanwhile.
    if (packs.CurrentPuzzlePack) packs.SetCurrentPuzzlePack(nullptr);
    packs.LoadPuzzleThemePack();
}

void JigsawEventController::OnThemePackLoaded(Shared<PuzzleThemePack> pack) {
    if (!jigsawEvent) return;
    // The pack can be null here. The icon then still gets its sprites refreshed, but the week is
    // not marked as downloaded.
    if (pack) GetUserJigsawEventProgress()->IsPuzzleDownloaded = true;
    EventIcon->UpdateDooberImagesToTheme(GetDooberSprite(), GetCurrentTheme().DashboardIcon);
    if (pack) UpdateEventIconProgress(false);
}

void JigsawEventController::ToggleEventIconVisibilty(bool visible) {
    // The sprites are set before the icon is shown, so that it doesn't appear in an earlier look.
    if (visible) EventIcon->UpdateDooberImagesToTheme(GetDooberSprite(), GetCurrentTheme().DashboardIcon);
    EventIcon->SetShown(visible, IsXLVersionRunning());
}

void JigsawEventController::UpdateEventIconProgress(bool ShouldAnimate) {
    if (!jigsawEvent) return EventIcon->Clear();
    if (HasCompletedAllPuzzles()) {
        EventIcon->Clear();
        // Once time is out the label says so, and the completed text must not replace it.
        if (!IsEventTimerCompleted()) SetTimerText(CompletedText());
        return;
    }
    const Reckoning reach = CalculateProgress();
    // Green needs time left as well as enough tokens for all the remaining pieces.
    EventIcon->ShowProgress({.Affordable = reach.Affordable,
                             .Fraction = reach.Fraction,
                             .IsGreen = reach.CanCompleteAll && !IsEventTimerCompleted(),
                             .IsDownloaded = GetUserJigsawEventProgress()->IsPuzzleDownloaded},
                            ShouldAnimate);
}

// ---- The countdown ----

bool JigsawEventController::IsEventTimerCompleted() const {
    // No event counts as run out, so callers that see false here may use jigsawEvent without a
    // check.
    if (!jigsawEvent) return true;
    return EventTimer::HasRunOut(*GetUserJigsawEventProgress());
}

void JigsawEventController::StartTimer() {
    const auto progress = GetUserJigsawEventProgress();
    // DateTime::Min as join time marks a week not joined yet. The block is skipped when the same
    // week is taken up again, for instance after a restart.
    if (progress->JoinTime() == DateTime::Min) {
        jigsawEvent->SetUserProgress();
        jigsawEvent->BeginRun();
        // The name and version are kept in the record so that analytics, the theme details and
        // JoinNextWeek can still read them when the event itself is gone.
        progress->BundleName = jigsawEvent->GetBundleName();
        progress->BundleVersion = jigsawEvent->GetBundleVersion();
        progress->IsPuzzleDownloaded = bool(CurrentPuzzlePack());
    }
    isEventTimerOn = true;
    SetTimerText(Extensions::FormatTimeSpan(progress->RemainingPlayableEventTime()));
}

void JigsawEventController::SetTimerText(std::string text) {
    // The text is kept because NotifyTimerTo hands it to a listener that comes between two ticks.
    timerText_ = std::move(text);
    EventIcon->SetTimerText(timerText_);
    OnTimerUpdate(isEventTimerOn, timerText_);
}

void JigsawEventController::NotifyTimerTo(const std::function<void(bool, std::string)>& handler) const {
    if (handler) handler(isEventTimerOn, timerText_);
}

void JigsawEventController::OnTimeUpdate() {
    if (!isEventTimerOn || !EventTimer::MayTick()) return;
    if (!IsEventTimerCompleted())
        return SetTimerText(HasCompletedAllPuzzles()
                                ? CompletedText()
                                : Extensions::FormatTimeSpan(GetUserJigsawEventProgress()->RemainingPlayableEventTime()));
    // Cleared before the text is set, so that listeners get false together with the finished text,
    // and later ticks stop at the first line.
    isEventTimerOn = false;
    SetTimerText(EventTimer::FinishedText());
    OnTimerComplete();
}

// ---- The end ----

bool JigsawEventController::HasSomethingLeft() const {
    // Leaves the pictures out of account on purpose: the ending waits for them while this is true.
    // ResetEvent clears the flag in the record, and with it any further last chance.
    return jigsawEvent && IsEventTimerCompleted() && GetUserJigsawEventProgress()->ShouldShowLastChance &&
           (NumberOfPuzzlePiecesThatCanBeCompleted() > 0 || ShouldShowGrandPrize());
}

bool JigsawEventController::ShouldShowLastChance() const { return CurrentPuzzlePack() && HasSomethingLeft(); }

void JigsawEventController::OnTimerComplete() {
    // Both SetEventUI and the tick can get here, so an ending already under way is not started
    // twice.
    if (!ending_) ending_ = Run(EndWeekUnlessLastChance());
}

Task<> JigsawEventController::EndWeekUnlessLastChance() {
    // Just after the start of the game, the pictures for a last chance may still be on their way from the disk.
    while (HasSomethingLeft() && !CurrentPuzzlePack() && PuzzleThemeManager::Instance->Loading) co_await NextFrame();
    // Frames may have passed in the wait above, and the event may have been reset or replaced
    // since, so both conditions are checked again.
    if (!jigsawEvent || !IsEventTimerCompleted()) co_return;
    if (jigsawEventPopup && jigsawEventPopup->IsOn()) {
        // Only a popup on its play state is switched over. In its other states it is left as it
        // is, and just the line after this applies.
        if (jigsawEventPopup->stateMachine.CurrentStateType() == PopupStateType::PUZZLE_PLAY && ShouldShowLastChance())
            jigsawEventPopup->SetupForLastChance();
        BeginLastChance();
    } else if (IsAnyScreenShown()) {
        // Another screen of the event is open, so the week is only marked here and ends when the
        // player leaves.
        isLastChance = true;
    } else if (!ShouldShowLastChance()) {
        // With no screen open and something left to take, nothing happens here and the week stays
        // open for the last chance.
        EndWeek();
    }
}

void JigsawEventController::EndWeek() {
    isLastChance = false;
    // The week may already be over when this is called, and the steps below need the event.
    if (!jigsawEvent) return;
    // Paying and logging come before the reset, because LogJigsawEventEnd reads jigsawEvent, which
    // ResetEvent sets to null.
    PayUncoveredPuzzleUnseen();
    LogJigsawEventEnd(true);
    // The three steps share one save, and their order matters. Storing needs the old week still in
    // place, and joining comes last because a later reset would drop the new event again.
    OneSave::Of([this] {
        StorePendingPuzzleData();
        ResetEvent();
        JoinNextWeek();
    });
}

// Under the latest rules. The challenge, which ends at the same hour, pays tokens too.
void JigsawEventController::JoinNextWeek() try {
    const Shared<JigsawPuzzleEvent> latest = ExperimentHelper::GetJigsawPuzzleEventValue();
    if (!latest || !latest->IsEnabled || ServerDataConfig::CurrentLevelIndex() < latest->LevelStart) return;
    latest->SetInstanceDetails();
    // No time left means there is nothing to join. The record still carries the name of the week
    // just ended, so if it holds "week_a" and the schedule also says "week_a", that week is not
    // begun a second time.
    if (latest->RemainingPlayableEventTime() == TimeSpan() || latest->GetBundleName() == GetBundleNameFromServerData()) return;
    // Begins the run first, since SetEventUI asks EventManager for the current event.
    NextRun::Begin(latest);
    SetEventUI();
} catch (...) {
    AnalyticsSDK::LogException("JigsawEventController.JoinNextWeek");
}

void JigsawEventController::ResetEvent() {
    // Names the step in progress, for the log if something throws. The labels don't run in
    // numerical order: c10 comes before c9.
    const char* step = "c3";
    try {
        isEventTimerOn = false;
        // Needs jigsawEvent for its id, so it has to run before the event is dropped.
        UpdateXlEventUserProgressOnEventOver();
        step = "c3.1";
        GetUserJigsawEventProgress()->ShouldShowLastChance = false;
        step = "c4";
        ToggleEventIconVisibilty(false);
        EventManager::Instance->VerifyRunningEvents();
        step = "c5";
        const auto schedule = ExperimentHelper::GetJigsawPuzzleInstanceVariableValue();
        step = "c6";
        // The last use of the old event: it finds the date that GetNextEventStartDate gives
        // between weeks. If none is found, the earlier date stays.
        if (const auto next = jigsawEvent->GetRunningOrNearestEvent(schedule)) nextPuzzleInstanceStartDate = next->StartDate;
        step = "c7";
        jigsawEvent = nullptr;
        step = "c10";
        // The old pack is let go before the load, so that the ended week's pictures are not taken
        // for the current ones.
        PuzzleThemeManager::Instance->SetCurrentPuzzlePack(nullptr);
        step = "c9";
        PuzzleThemeManager::Instance->LoadCurrentThemePack();
    } catch (...) {
        // Nothing is thrown on, so EndWeek still goes on to JoinNextWeek after a reset that
        // stopped halfway.
        AnalyticsSDK::LogException("JigsawEventController.ResetEvent", step);
    }
}

// ---- For analytics ----

static const char* WhoBegan(bool isAuto) { return isAuto ? Words::Home::SERVER : Words::Home::PLAYER; }
static const char* HowOpened(bool isAuto) { return isAuto ? Words::AUTO : Words::MANUAL; }

// Adds the fields that the week's events share. They come from the player's record, so this works
// without a running event, and then the version is -1 if there is no record either.
void JigsawEventController::LogWeek(const char* event, const char* kingdom, std::optional<std::string> analyticsClass,
                                    std::optional<std::string> order, std::optional<int> value) const {
    AnalyticsSDK::LogActivityEvent(event, {.kingdom = kingdom,
                                           .phylum = Id,
                                           .analyticsClass = std::move(analyticsClass),
                                           .order = std::move(order),
                                           .family = GetCurrentEventStartTime(),
                                           .value = value,
                                           .value2 = GetParsedBundleVersionFromServerData(),
                                           .value3 = GetBundleNameFromServerData()});
}

// Reads the cycle count from jigsawEvent, so it may be called only while a week runs. The failure
// log below has no such need.
void JigsawEventController::LogJigsawEventStart(bool isAuto) const {
    LogWeek(Events::EVENT_START, WhoBegan(isAuto), HowOpened(isAuto), EventAnalytics::GetEventCycleCountInfo(*jigsawEvent));
}

void JigsawEventController::LogJigsawEventStartFail(bool isAuto) const { LogWeek(Events::EVENT_START_FAILED, WhoBegan(isAuto)); }
void JigsawEventController::LogJigsawFtueViewed(bool isAuto) const {
    LogWeek(Events::UI_VIEWED, Words::Home::EVENT_INTRO, HowOpened(isAuto));
}

// Here isAuto also gives the reason: true for time run out, as EndWeek passes it, and false for
// all puzzles completed. The value sent is the number of completed puzzles.
void JigsawEventController::LogJigsawEventEnd(bool isAuto) const {
    LogWeek(Events::EVENT_END, WhoBegan(isAuto), isAuto ? Words::Home::TIME_COMPLETE : Words::Home::ALL_MILESTONE_COMPLETE,
            EventAnalytics::GetEventCycleCountInfo(*jigsawEvent), GetCompletedPuzzleCount());
}
