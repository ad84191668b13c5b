#pragma once

#include "game/events/IEvent.h"

// The definition of a live event, as all kinds but that of the top bar have it.
struct EventBase : IEvent {
    FIELDS(IsEnabled, (Name, Style(EmptyAsNull)), (Id, Style(EmptyAsNull)), EventInstanceId, Version, Variant,
           (VariantName, Style(EmptyAsNull)), (VariantStatus, Style(EmptyAsNull)), ExperimentId, SegmentId, SegmentVariantId,
           SegmentVersion, LevelStart, ParticipationType, StartDay, (StartTime, Style(EmptyAsNull)), StartTz, StartType, Duration,
           PlayableDuration, DurationInMins, PlayableDurationInMins, EntryCount, ReentryFrequency, IntroPriorityScore,
           ProgressType, ProgressScreenDisplay, ProgressScreenPriorityScore, (CollectionLocation, Style(EmptyAsNull)),
           DooberPriorityScore, LevelQuitMessagePriorityScore, UiPlacementType, IconSide, IconPriorityOrder, MilestoneCount,
           IsTeamTotalRequirement, IsEventReward, (RewardType, Style(EmptyAsNull)), EventWinnersAllowed, IsParticipationReward,
           ParticipationRewardsAllowed, EventRewardRank, ParticipationRewardRank)
};
