#pragma once

#include "game/events/IEventUserProgress.h"

// What the progress records of all event kinds share, but for that of the top bar's event (FirebaseData::EventUserProgress).
struct BaseEventUserProgress : IEventUserProgress {
    FIELDS((Id, Style(EmptyAsNull)), EventInstanceId, Variant, Version, ExperimentId, SegmentId, SegmentVariantId, SegmentVersion,
           (_JoinTimeString, Style(EmptyAsNull)), (EventStartTimeInUTCString, Style(EmptyAsNull)),
           (EventEndTimeInUTCString, Style(EmptyAsNull)), IsEventCompleted, IsEventStarted)
};
