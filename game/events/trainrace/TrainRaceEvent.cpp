#include "game/events/trainrace/TrainRaceEvent.h"

#include "game/analytics/AnalyticsSDK.h"
#include "game/events/EventKind.h"
#include "game/events/EventVersionDetails.h"
#include "game/events/trainrace/TrainRaceEventUserProgress.h"
#include "game/events/trainrace/TrainRaceLogic.h"
#include "game/experiments/ExperimentHelper.h"
#include "game/foundation/GameClock.h"
#include "game/playerdata/record/NewEventProgress.h"

ENLIST(EventKinds,
       EventKind::Of<TrainRaceEvent, &EventSlots::TrainRace>(Constants::Event::TrainRace::Id, Constants::Event::TrainRace::Slug));

// ---- The player's part in it ----

static Shared<TrainRaceEventUserProgress> StoredOrNew(const TrainRaceEvent& race) {
    return FirebaseData::GetTrainRaceEventUserProgress(Zadivavor::EventVersionDetails::Of(race));
}

Shared<TrainRaceEventUserProgress> TrainRaceEvent::TrainRaceProgress() const {
    const auto attached = UserProgress.As<TrainRaceEventUserProgress>();
    return attached && !attached->Id.empty() ? attached : StoredOrNew(*this);
}

void TrainRaceEvent::SetUserProgress() {
    UserProgress = StoredOrNew(*this);
    EnsureEventWindowStamped();
    TrainRaceLogic::MaybeResetForNewWindow(*this);
}

void TrainRaceEvent::StampWindow(TrainRaceEventUserProgress& progress) const {
    progress.EventStartTimeInUTCString = StartInUtc();
    progress.EventEndTimeInUTCString = EndInUtc();
}

// A run that outlives its window keeps that window's times.
void TrainRaceEvent::EnsureEventWindowStamped() try {
    TrainRaceEventUserProgress& progress = *TrainRaceProgress();
    const bool isStamped = !progress.EventEndTimeInUTCString.empty() && (TrainRaceLogic::IsCycleBoundToPastWindow(*this) ||
                                                                         progress.EventStartTimeInUTCString == StartInUtc());
    if (!isStamped) StampWindow(progress);
} catch (...) {
    AnalyticsSDK::LogException("TrainRaceEvent.EnsureEventWindowStamped");
}

void TrainRaceEvent::JoinEvent() {
    SetUserProgress();
    TrainRaceEventUserProgress& progress = *TrainRaceProgress();
    if (progress.JoinTime() == DateTime::Min) progress.SetJoinTime(Now());
    StampWindow(progress);
    progress.IsEventStarted = true;
    progress.IsEventCompleted = false;
}

TimeSpan TrainRaceEvent::RemainingPlayableEventTime() const try {
    if (!GameClock::IsSet() || TrainRaceLogic::IsCycleBoundToPastWindow(*this)) return {};
    return std::max(GetEventEndTime() - Now(), TimeSpan());
} catch (...) {
    AnalyticsSDK::LogException("TrainRaceEvent.RemainingPlayableEventTime");
    return {};
}

bool TrainRaceEvent::CheckEntryCondition() const try { return ExperimentHelper::IsNoBuyInEconomyAssigned(); } catch (...) {
    AnalyticsSDK::LogException("TrainRaceEvent.CheckEntryCondition");
    return true;
}

bool TrainRaceEvent::StaysAfterItsTime(const IEventUserProgress& /*run*/) const {
    return TrainRaceLogic::ShouldKeepEventVisibleAfterTimeOver(*this);
}

// ---- Its stations ----

Shared<TrainRaceStageConfig> TrainRaceEvent::GetStageConfig(int stageIndex, int level) const {
    if (!Stages.Has(stageIndex) || !Stages[stageIndex]) return nullptr;
    Shared<TrainRaceStageConfig> first, catchAll;
    for (const Shared<TrainRaceStageConfig>& bucket : Stages[stageIndex]->Buckets) {
        if (!bucket) continue;
        if (!first) first = bucket;
        const bool isCatchAll = bucket->LevelStart == -1 && bucket->LevelEnd == -1;
        if (isCatchAll && !catchAll) catchAll = bucket;
        if (!isCatchAll && bucket->LevelStart <= level && level <= bucket->LevelEnd) return bucket;
    }
    return catchAll ? catchAll : first;
}

Shared<TrainRaceStageConfig> TrainRaceEvent::GetResolvedStage(int stageIndex) const {
    const auto progress = TrainRaceProgress();
    return GetStageConfig(stageIndex, progress ? progress->BucketLevel : -1);
}

Shared<TrainRacePopupConfig> TrainRaceEvent::GetStagePopup(int stageIndex) const {
    return Stages.Has(stageIndex) && Stages[stageIndex] ? Stages[stageIndex]->Popup : nullptr;
}
