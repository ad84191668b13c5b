#pragma once

#include "game/events/EventBase.h"
#include "game/events/stamps/PackReward.h"

struct StampCollectionEventUserProgress;
struct StampCollectionInstance;

// A prize as the first collection pays it, and as the grand collection does: a second round through the same packs.
struct GrandPrizeDetails {
    PackReward Reward, GrandReward;

    const PackReward& For(bool isGrandCollection) const { return isGrandCollection ? GrandReward : Reward; }

    FIELDS(Reward, GrandReward)
};

struct StampPackDetails : GrandPrizeDetails {
    std::string PackId;

    FIELDS_AFTER(GrandPrizeDetails, PackId)
};

// A chest that the stars of duplicates buy.
struct StarRewardDetails : GrandPrizeDetails {
    int StarsRequirement = 0;

    FIELDS_AFTER(GrandPrizeDetails, StarsRequirement)
};

// A season in which envelopes fill an album of stamps. Its dates are those of the instances, which come apart from it.
struct StampCollectionEvent : EventBase {
    using Seasons = List<Shared<StampCollectionInstance>>;

    List<StampPackDetails> Collections;  // in the order of the album's packs
    GrandPrizeDetails GrandPrize;
    List<StarRewardDetails> StarsReward;
    int EventForeshadowLevel = 0;
    int MinDaysForGrandCollectionStart = 0;  // more whole days than these must be left
    std::string EventStartRewardStamps;      // the envelope of the start popup
    Seasons Instances;

    void SetRewardsForUser(UserType userType) override;
    void SetInstanceDetails() override;
    int MinimumStarsForChestUnlock() const;

    // ---- The player's part in it ----

    Shared<StampCollectionEventUserProgress> StampCollectionProgress() const;  // the attached one, else the following
    Shared<StampCollectionEventUserProgress> GetNewUserProgressForStampCollection() const;  // the stored one, or a new one
    void SetUserProgress() override;
    bool IsPlayed() const override;
    std::string GetCollectionNameInEnglish() const;  // also the name of its download
    std::string GetEventIdForAnalytics() const;

    // ---- When it runs ----

    Shared<StampCollectionInstance> GetRunningOrNearestEvent() const;  // the first one when all are over
    Shared<StampCollectionInstance> GetNextRunningEventInstance() const;
    DateTime GetEventStartTime() const override;  // both in UTC
    DateTime GetEventEndTime() const override;
    TimeSpan RemainingPlayableEventTime() const override;  // none before the start
    TimeSpan RemainingPlayableEventTime1() const;          // until the end, even then
    bool IsWithinTimeRange() const override;

    FIELDS_AFTER(EventBase, Collections, GrandPrize, StarsReward, EventForeshadowLevel, MinDaysForGrandCollectionStart,
                 (EventStartRewardStamps, Style(EmptyAsNull)))
};
