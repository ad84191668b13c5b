#pragma once

#include "game/events/IEvent.h"

// The definition of a live event, as all kinds but that of the top bar have it.
struct EventBase : IEvent {
    FIELDS(IsEnabled, (Name, NullIfEmpty), (Id, NullIfEmpty), EventInstanceId, Version, Variant, (VariantName, NullIfEmpty),
           (VariantStatus, NullIfEmpty), ExperimentId, SegmentId, SegmentVariantId, SegmentVersion, LevelStart, ParticipationType,
           StartDay, (StartTime, NullIfEmpty), StartTz, StartType, Duration, PlayableDuration, DurationInMins,
           PlayableDurationInMins, EntryCount, ReentryFrequency, IntroPriorityScore, ProgressType, ProgressScreenDisplay,
           ProgressScreenPriorityScore, (CollectionLocation, NullIfEmpty), DooberPriorityScore, LevelQuitMessagePriorityScore,
           UiPlacementType, IconSide, IconPriorityOrder, MilestoneCount, IsTeamTotalRequirement, IsEventReward,
           (RewardType, NullIfEmpty), EventWinnersAllowed, IsParticipationReward, ParticipationRewardsAllowed, EventRewardRank,
           ParticipationRewardRank)
};
