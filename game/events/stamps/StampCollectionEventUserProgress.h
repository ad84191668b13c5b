#pragma once

#include <string>

#include "engine/data/List.h"
#include "game/events/BaseEventUserProgress.h"

struct StampProgress {
    std::string Id;
    bool IsNew = false;
    int CollectedCount = 0;  // from the second on, copies can be redeemed

    FIELDS((Id, Style(EmptyAsNull)), IsNew, CollectedCount)
};

// One page of the stamp album.
struct StampPackProgress {
    std::string PackId;
    bool IsPackComplete = false;
    bool IsPackRewardClaimed = false;
    int StampsCollectedCount = 0;
    int UnseenStampCount = 0;
    List<StampProgress> StampCollection;

    static bool IsUnclaimed(const StampPackProgress& pack) { return pack.IsPackComplete && !pack.IsPackRewardClaimed; }

    FIELDS((PackId, Style(EmptyAsNull)), IsPackComplete, IsPackRewardClaimed, StampsCollectedCount, UnseenStampCount,
           (StampCollection, Style(EmptyAsNull)))
};

struct StampCollectionRewardEnvelopeDetails {
    std::string EnvelopeName;

    FIELDS((EnvelopeName, Style(EmptyAsNull)))
};

// The player's stamp album, and the envelopes that wait to be opened.
struct StampCollectionEventUserProgress : BaseEventUserProgress {
    std::string CollectionName;
    bool HasCompletedAllPacks = false;
    bool HasCollectedCollectionRewards = false;
    bool IsGrandCollectionRunning = false;
    int CurrentCollectedStamps = 0;
    int CurrentCompletedPacks = 0;
    int StampStars = 0;
    int PreviousStampStars = 0;  // carried over from the first collection, spent first
    bool HasSeenEventStartPopup = false;
    bool HasCollectedUnclaimedRewards = false;
    int PurpleEnvelopeKCounter = 0;  // purple envelopes in a row without a new stamp
    List<StampPackProgress> CurrentCollectionProgress;
    List<StampCollectionRewardEnvelopeDetails> RewardEnvelopeDetailsList;

    TimeSpan RemainingPlayableEventTime() const;  // throws while it has no end
    bool HasEventTimerEnded() const { return EndTime() != DateTime::Min && IsEventTimeOver(); }
    // The end of its time is not enough: the player first gets what the last stars buy.
    bool IsEventOver() const override { return EndTime() == DateTime::Min || HasCollectedUnclaimedRewards; }

    FIELDS_AFTER(BaseEventUserProgress, (CollectionName, Style(EmptyAsNull)), HasCompletedAllPacks, HasCollectedCollectionRewards,
                 IsGrandCollectionRunning, CurrentCollectedStamps, CurrentCompletedPacks, StampStars, PreviousStampStars,
                 HasSeenEventStartPopup, HasCollectedUnclaimedRewards, PurpleEnvelopeKCounter, CurrentCollectionProgress,
                 RewardEnvelopeDetailsList)
};
