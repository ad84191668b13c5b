#include "game/events/jigsaw/JigsawPuzzleEvent.h"

#include "game/analytics/AnalyticsSDK.h"
#include "game/board/BoardManager.h"
#include "game/events/EventKind.h"
#include "game/events/EventVersionDetails.h"
#include "game/events/jigsaw/JigsawHelper.h"
#include "game/events/jigsaw/JigsawPuzzleEventUserProgress.h"
#include "game/events/jigsaw/content/PuzzleThemeManager.h"
#include "game/events/shared/EventCalendar.h"
#include "game/events/shared/MilestoneRewards.h"
#include "game/experiments/ExperimentHelper.h"
#include "game/foundation/EventClock.h"
#include "game/foundation/constants/Size.h"
#include "game/playerdata/record/JigsawThemeProgress.h"
#include "game/playerdata/record/NewEventProgress.h"
#include "game/playerdata/record/UserLevelPlayData.h"

ENLIST(EventKinds, EventKind::Of<JigsawPuzzleEvent, &EventSlots::JigsawPuzzle>(Constants::Event::JigsawPuzzle::Id,
                                                                               Constants::Event::JigsawPuzzle::Slug));

using Week = Shared<JigsawPuzzleInstance>;

int JigsawPuzzleEvent::GetCooldownPeriodForAutoPopupInSeconds() const {
    return CooldownPeriodForAutoPopupInSeconds < 1 ? CooldownPeriodForAutoPopupInSecondsDefault
                                                   : CooldownPeriodForAutoPopupInSeconds;
}

int JigsawPuzzleEvent::GetMinimumPuzzlePiecesThatCanBeCompletedForAutoPopup() const {
    return std::max(MinimumPuzzlePiecesThatCanBeCompletedForAutoPopup, MinimumPuzzlePiecesThatCanBeCompletedForAutoPopupDefault);
}

// ---- The schedule ----

void JigsawPuzzleEvent::SetInstanceDetails() {
    Instances = ExperimentHelper::GetJigsawPuzzleInstanceVariableValue();
    ThemeDetails = ExperimentHelper::GetJigsawThemeDetailsVariableValue();
}

Week JigsawPuzzleEvent::GetRunningOrNearestEvent(const Weeks& weeks) const try {
    return EventCalendar::RunningOrNearest(weeks, Now());
} catch (...) {
    AnalyticsSDK::LogException("GetRunningOrNearestEvent");
    return nullptr;
}

Week JigsawPuzzleEvent::GetNextRunningEventInstance() const try {
    const Week next = EventCalendar::NextToStart(Instances, Now());
    return next ? next : GetRunningOrNearestEvent();
} catch (...) {
    AnalyticsSDK::LogException("GetNextRunningEvent");
    return nullptr;
}

std::string JigsawPuzzleEvent::GetBundleName() const {
    const Week week = GetRunningOrNearestEvent();
    return week ? week->BundleIdentifier : "";
}

std::string JigsawPuzzleEvent::GetBundleVersion() const {
    const Week week = GetRunningOrNearestEvent();
    return week ? week->GetBundleVersion() : "";
}

DateTime JigsawPuzzleEvent::GetEventStartTime() const {
    return JigsawHelper::GetEventStartTime(GetRunningOrNearestEvent(), StartTz);
}

DateTime JigsawPuzzleEvent::GetEventEndTime() const { return JigsawHelper::GetEventEndTime(GetRunningOrNearestEvent(), StartTz); }

// Start and end are in UTC whatever the event's zone, so now must be too.
TimeSpan JigsawPuzzleEvent::RemainingPlayableEventTime() const {
    return GetEventStartTime() > EventClock::UtcNow() ? TimeSpan() : RemainingPlayableEventTime1();
}

TimeSpan JigsawPuzzleEvent::RemainingPlayableEventTime1() const {
    return std::max(GetEventEndTime() - EventClock::UtcNow(), TimeSpan());
}

bool JigsawPuzzleEvent::IsWithinTimeRange() const { return EventCalendar::IsOpen(*this); }

// ---- The puzzles ----

void JigsawPuzzleEvent::SetRewardsForUser(UserType userType) try {
    if (PuzzleDetails.empty()) return;
    for (const Puzzles* run : {&PuzzleDetails, &XLPuzzleDetails})
        for (const auto& puzzle : *run)
            puzzle->SetReward(MilestoneRewards::For(userType, puzzle->RewardByUserType.value()).value());
    for (auto* optionals :
         {&OptionalMilestones, &OptionalXLMilestones, &OptionalGrandPrizeMilestones, &OptionalGrandPrizeXLMilestones})
        for (OptionalMilestone& optional : *optionals) MilestoneRewards::Assign(userType, optional);
} catch (...) {
    AnalyticsSDK::LogException("SetMilestoneForUser");
}

static void JoinOptionals(const JigsawPuzzleEvent::Puzzles& run, const List<OptionalMilestone>& optionals) {
    for (const auto& puzzle : run) puzzle->DropOptionalRewards();
    for (const OptionalMilestone& optional : optionals) {
        if (!MilestoneRewards::IsActive(optional) || optional.MilestoneOrder >= run.Count()) continue;
        if (const auto puzzle = run.Find([&](const auto& one) { return one->Order == optional.MilestoneOrder; }))
            puzzle->Join(optional);
    }
}

void JigsawPuzzleEvent::UpdateDataForEvent() try {
    JoinOptionals(PuzzleDetails, OptionalMilestones);
    JoinOptionals(XLPuzzleDetails, OptionalXLMilestones);
    const auto replaceInGrandPrize = [this](const Puzzles& run, const List<OptionalMilestone>& optionals) {
        for (const OptionalMilestone& optional : optionals)
            if (MilestoneRewards::IsActive(optional) && optional.MilestoneOrder < GetPuzzlesCount())
                run.back()->ReplaceNested(optional);
    };
    replaceInGrandPrize(GetPuzzleDetails(), OptionalGrandPrizeMilestones);
    replaceInGrandPrize(XLPuzzleDetails, OptionalGrandPrizeXLMilestones);
} catch (...) {
    AnalyticsSDK::LogException("JigsawPuzzleEvent.UpdateDataForEvent");
}

const JigsawPuzzleEvent::Puzzles& JigsawPuzzleEvent::GetPuzzleDetails() const {
    return IsXLVersionRunning() ? XLPuzzleDetails : PuzzleDetails;
}

Shared<PuzzleDetails> JigsawPuzzleEvent::GetCurrentPuzzle() const {
    const Puzzles& run = GetPuzzleDetails();
    return run.empty() ? nullptr : run[std::min(JigsawPuzzleProgress()->CurrentPuzzleIndex, run.Count()) - 1];
}

PieceMatrix JigsawPuzzleEvent::GetCurrentPuzzlePieceRequirements() const {
    const auto puzzle = GetCurrentPuzzle();
    return puzzle ? puzzle->PieceRequirements : PieceMatrix();
}

std::optional<Zadivavor::RewardByUserType> JigsawPuzzleEvent::GetCurrentPuzzleRewards() const {
    const auto puzzle = GetCurrentPuzzle();
    return puzzle ? puzzle->RewardByUserType : std::nullopt;
}

std::optional<MilestoneReward> JigsawPuzzleEvent::GetCurrentPuzzleRewardForUserType(UserType userType) const {
    const auto variants = GetCurrentPuzzleRewards();
    if (!variants) return std::nullopt;
    switch (userType) {
        case UserType::BUY_IN: return variants->BuyInUser;
        case UserType::NO_BUY_IN: return variants->NoBuyInUser;
        case UserType::NO_BUY_IN_WITH_LIVES: return variants->NoBuyInUserWithLives;
        default: return variants->Default;
    }
}

// ---- The player's part ----

void JigsawPuzzleEvent::SetUserProgress() { UserProgress = GetNewUserProgressForJigsawPuzzle(); }

bool JigsawPuzzleEvent::IsPlayed() const {
    const auto run = UserProgress.As<JigsawPuzzleEventUserProgress>();
    return !run || (!run->HasCollectedAllPuzzels && run->IsPuzzleDownloaded);
}

bool JigsawPuzzleEvent::Collects() const {
    return HasJoined() && JigsawPuzzleProgress()->CurrentPuzzleIndex <= Constants::Size::JIGSAW_PUZZLES_TO_WIN;
}

std::optional<IEvent::RoomForXL> JigsawPuzzleEvent::GetRoomForXL() const {
    if (!HasXLPuzzles()) return {};
    return RoomForXL{UserProgress->TimeLeft(), IsXLVersionRunning()};
}

Shared<JigsawPuzzleEventUserProgress> JigsawPuzzleEvent::JigsawPuzzleProgress() const {
    const auto attached = UserProgress.As<JigsawPuzzleEventUserProgress>();
    return attached ? attached : GetNewUserProgressForJigsawPuzzle();
}

Shared<JigsawPuzzleEventUserProgress> JigsawPuzzleEvent::GetNewUserProgressForJigsawPuzzle() const {
    return FirebaseData::GetEventUserProgressForJigsawPuzzle(
        Zadivavor::EventVersionDetails::Of(*this), PuzzleDetails.Count(),
        PuzzleDetails.empty() ? PieceMatrix() : PuzzleDetails.front()->PieceRequirements);
}

const PieceMatrix& JigsawPuzzleEvent::GetCurrentPuzzleProgress() const { return JigsawPuzzleProgress()->CurrentPuzzleProgress; }

void JigsawPuzzleEvent::UpdatePuzzleProgress(PieceMatrix states) {
    JigsawPuzzleProgress()->CurrentPuzzleProgress = std::move(states);
}

void JigsawPuzzleEvent::UpdatePuzzleProgress(int row, int column, int state) {
    PieceMatrix& states = JigsawPuzzleProgress()->CurrentPuzzleProgress;
    if (states.Has(row) && states[row].Has(column)) states[row][column] = state;
}

void JigsawPuzzleEvent::AdvanceToNextPuzzle() {
    JigsawPuzzleProgress()->CurrentPuzzleIndex++;
    UpdatePuzzleProgress({});
}

int JigsawPuzzleEvent::GetAvailablePuzzleTokens() const { return JigsawPuzzleProgress()->AvailablePuzzleTokens; }
void JigsawPuzzleEvent::SetAvailablePuzzleTokens(int count) { JigsawPuzzleProgress()->AvailablePuzzleTokens = count; }

void JigsawPuzzleEvent::ConsumePuzzleToken() {
    if (GetAvailablePuzzleTokens() > 0) AddPuzzleTokens(-1);
}

bool JigsawPuzzleEvent::HasUserCompletedAllPuzzles() const { return JigsawPuzzleProgress()->HasCollectedAllPuzzels; }
bool JigsawPuzzleEvent::HasSeenFTUE() const { return JigsawPuzzleProgress()->HasSeenFTUE; }
bool JigsawPuzzleEvent::IsXLVersionRunning() const { return JigsawPuzzleProgress()->IsXLVersionRunning; }
bool JigsawPuzzleEvent::IsEventOver() const { return JigsawPuzzleProgress()->IsEventOver(); }
bool JigsawPuzzleEvent::HasEventTimerEnded() const { return JigsawPuzzleProgress()->HasEventTimerEnded(); }

void JigsawPuzzleEvent::SetHasSeenFTUE(bool hasSeen) {
    JigsawPuzzleProgress()->HasSeenFTUE = hasSeen;
    if (const auto theme = JigsawHelper::ThemeOf(ThemeDetails, JigsawPuzzleProgress()->BundleName))
        JigsawHelper::ThemeProgress().FrameProgress.try_emplace(theme->Identifier);
}

void JigsawPuzzleEvent::SetFirstPlayedThemeFromCurrentPuzzle() {
    if (const auto theme = JigsawHelper::ThemeOf(ThemeDetails, JigsawPuzzleProgress()->BundleName))
        JigsawHelper::ThemeProgress().FirstPlayedTheme = theme->Identifier;
}

std::string JigsawPuzzleEvent::DooberSprite() const { return JigsawThemeManager::GetDooberSprite(); }

std::optional<LostItem> JigsawPuzzleEvent::LostOnQuit() const {
    if (HasUserCompletedAllPuzzles() || !JigsawPuzzleProgress()->IsPuzzleDownloaded) return {};
    return LostItem{DooberSprite(), std::to_string(BoardManager::Instance->LevelPlayData->NumberOfPuzzlePieceReward),
                    IsXLVersionRunning()};
}
