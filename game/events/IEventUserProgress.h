#pragma once

#include "engine/data/DateTime.h"
#include "engine/data/Fields.h"

// The player's own progress in a live event, as all kinds of events have it. It lies in the player record and is saved with it.
// Times are "yyyy-MM-dd HH:mm:ss".
struct IEventUserProgress {
    std::string Id;           // the event's type id; a record without one counts as none
    int EventInstanceId = 0;  // the run of the event
    int Variant = 0;          // from here: the version of the event that the player joined
    int Version = 0;
    int ExperimentId = 0;
    int SegmentId = 0;
    int SegmentVariantId = 0;
    int SegmentVersion = 0;
    std::string _JoinTimeString;
    std::string EventStartTimeInUTCString;
    std::string EventEndTimeInUTCString;
    bool IsEventCompleted = false;
    bool IsEventStarted = false;

    IEventUserProgress() = default;
    IEventUserProgress(const IEventUserProgress&) = default;
    IEventUserProgress& operator=(const IEventUserProgress&) = default;
    virtual ~IEventUserProgress() = default;

    DateTime JoinTime() const;  // DateTime::Min while there is none
    void SetJoinTime(DateTime time);
    DateTime EndTime() const;  // DateTime::Min while there is none
    void SetEndTime(DateTime time);

    virtual bool IsEventOver() const { return IsEventTimeOver(); }
    bool IsEventTimeOver() const;
    TimeSpan TimeLeft() const;  // until the end; none when it is over
};
