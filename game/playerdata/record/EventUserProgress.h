#pragma once

#include "engine/data/List.h"
#include "game/events/IEventUserProgress.h"

namespace FirebaseData {

// The player's progress in the milestone event of the top bar.
struct EventUserProgress : IEventUserProgress {
    int CurrentMilestoneOrder = 1;
    int MilestoneRequirementAchieved = 0;
    int JoinLevel = 0;
    List<int> OptionalMilestonesMet;  // their places in the definition: they were there before the player came past them

    int GetEventJoinLevel() const;
    int GetLastCompletedMilestoneOrder() const { return CurrentMilestoneOrder - 1 + (IsEventCompleted ? 1 : 0); }

    FIELDS((Id, Style(EmptyAsNull)), EventInstanceId, Variant, Version, ExperimentId, SegmentId, SegmentVariantId, SegmentVersion,
           CurrentMilestoneOrder, MilestoneRequirementAchieved, IsEventCompleted, IsEventStarted,
           (_JoinTimeString, Style(EmptyAsNull)), (EventStartTimeInUTCString, Style(EmptyAsNull)),
           (EventEndTimeInUTCString, Style(EmptyAsNull)), JoinLevel, OptionalMilestonesMet)
};

}
