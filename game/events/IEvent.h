#pragma once

#include <optional>
#include <string>

#include "engine/data/DateTime.h"
#include "engine/data/Enum.h"
#include "engine/data/Fields.h"
#include "engine/data/Shared.h"
#include "game/match/LostItem.h"
#include "game/playerdata/UserType.h"

struct IEventUserProgress;

ENUM(ParticipationType, Solo, Team, TeamCompetition, SimulatedCompetition)
ENUM(StartDay, Sunday, Monday, Tuesday, Wednesday, Thursday, Friday, Saturday)
ENUM(TimeZoneType, Local, UTC)
ENUM(StartType, Auto, Manual)
ENUM(ProgressType, Auto, Manual)
ENUM(ProgressScreenDisplay, Auto, Manual)
ENUM(UiPlacementType, Cyclical, Permanent)
ENUM(IconSide, Top, Left, Right)

// A live event as designers define it: for whom, from which level, when each week and for how long.
struct IEvent {
    bool IsEnabled = false;
    std::string Name;
    std::string Id;  // "001" to "013"
    int EventInstanceId = 0;
    int Version = 0;  // from here: which version of the definition this player was given
    int Variant = 0;
    std::string VariantName;
    std::string VariantStatus;
    int ExperimentId = 0;
    int SegmentId = 0;
    int SegmentVariantId = 0;
    int SegmentVersion = 0;
    int LevelStart = 0;
    ::ParticipationType ParticipationType = ::ParticipationType::Solo;
    ::StartDay StartDay = ::StartDay::Sunday;
    std::string StartTime;  // "HH:mm"
    TimeZoneType StartTz = TimeZoneType::Local;
    ::StartType StartType = ::StartType::Auto;
    int Duration = 0;  // hours, while DurationInMins is 0
    int PlayableDuration = 0;
    int DurationInMins = 0;
    int PlayableDurationInMins = 0;
    int EntryCount = 0;
    int ReentryFrequency = 0;
    int IntroPriorityScore = 0;
    ::ProgressType ProgressType = ::ProgressType::Auto;
    ::ProgressScreenDisplay ProgressScreenDisplay = ::ProgressScreenDisplay::Auto;
    int ProgressScreenPriorityScore = 0;
    std::string CollectionLocation;
    int DooberPriorityScore = 0;
    int LevelQuitMessagePriorityScore = 0;
    ::UiPlacementType UiPlacementType = ::UiPlacementType::Cyclical;
    ::IconSide IconSide = ::IconSide::Top;
    int IconPriorityOrder = 0;
    int MilestoneCount = 0;
    bool IsTeamTotalRequirement = false;
    bool IsEventReward = false;
    std::string RewardType;
    int EventWinnersAllowed = 0;
    bool IsParticipationReward = false;
    int ParticipationRewardsAllowed = 0;
    int EventRewardRank = 0;
    int ParticipationRewardRank = 0;

    virtual ~IEvent() = default;

    // ---- The player's part in it ----

    Shared<IEventUserProgress> UserProgress;  // the very record that the player record holds; may be absent
    virtual void SetUserProgress();           // the stored one, or a new one for this version
    void SetExistingUserProgress();           // the stored one, or none
    virtual void JoinEvent() {}
    void BeginRun() const;  // the progress is started now, and notes when this run starts and ends

    // ---- When it runs, on the clock that StartTz names ----

    DateTime Now() const;
    TimeSpan Length() const;
    TimeSpan PlayableLength() const;
    DateTime LastWeeklyStart(DateTime moment) const;      // throws when StartTime is no time of day
    void ReportUnreadableStart(const char* where) const;  // for those who catch that
    virtual DateTime GetEventStartTime() const;           // whoever is in a run knows its own when StartTime can't be read
    virtual DateTime GetEventEndTime() const { return GetEventStartTime() + Length(); }
    std::string StartInUtc() const;  // these two as progress records and the server have them
    std::string EndInUtc() const;
    bool IsWholeEventDurationPlayable() const;  // else a player's time counts from joining
    virtual TimeSpan RemainingPlayableEventTime() const;

    // ---- How its kind differs from one that only runs each week, as EventManager asks ----

    struct RoomForXL {
        TimeSpan Remaining;
        bool IsXLVersionRunning = false;
    };

    virtual bool IsWithinTimeRange() const;
    virtual bool StaysAfterItsTime(const IEventUserProgress& run) const;  // it still has something for the player
    virtual bool PaysByRank() const { return false; }                     // at its end, to all who take part
    virtual bool IsPlayed() const { return true; }   // the player takes part, so others may give its pieces or envelopes
    virtual bool Collects() const { return false; }  // it counts what a level gives, and still has use for it
    virtual bool IsHelpedBy2x() const { return Collects(); }
    virtual bool LosesByQuitting() const { return Collects(); }
    virtual std::optional<RoomForXL> GetRoomForXL() const { return {}; }  // none without XL content
    bool HasJoined() const;

    // ---- How the catalogue prepares it, in this order; any number of times with the same result ----

    virtual void SetRewardsForUser(UserType /*userType*/) {}
    virtual void SetInstanceDetails() {}  // chooses this week's schedule or theme
    virtual bool CheckEntryCondition() const { return true; }
    virtual void UpdateDataForEvent() {}  // adds the rewards that depend on other running events

    virtual std::string DooberSprite() const { return ""; }  // of what it collects from won levels
    // What the event takes back from a player who gives up the level.
    virtual std::optional<LostItem> LostOnQuit() const { return {}; }
};
