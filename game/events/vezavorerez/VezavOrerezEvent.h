#pragma once

#include <map>

#include "game/events/EventBase.h"
#include "game/events/vezavorerez/VezavOrerezReward.h"

struct VezavOrerezEventUserProgress;

// How far the game goes in one week of the year.
struct VezavOrerezWeekData {
    int Level = 0;        // the last one that is released
    int BundleIndex = 0;  // the last castle area

    FIELDS((Level, Key("l")), (BundleIndex, Key("bi")))
};

// The weekly league, for players who have caught up with all that is released.
struct VezavOrerezEvent : EventBase {
    List<Shared<VezavOrerezReward>> Rewards, EventRewards;  // the same entries, once it is prepared
    List<VezavOrerezRewardItem> ParticipationRewards;       // for every rank without an entry
    int OverflowRangeStart = 1500;                          // levels are replayed from here when the week's own are used up
    int OverflowRangeEnd = 12000;
    int ScoreRefreshMins = 10;
    std::map<int, VezavOrerezWeekData> WeekMaxLevels;  // an entry holds until the next one
    bool CanViewOtherUserProfile = false;
    List<int> HardLevelEndingWith{5};  // of the round's number
    List<int> SuperHardLevelEndingWith{9};

    // ---- What is released ----

    std::optional<VezavOrerezWeekData> GetCurrentWeekData() const;
    int GetEventUnlockLevel() const;        // the first level that belongs to the league; -1: there is none this week
    int GetEventUnlockBundleIndex() const;  // the last castle area that is open; -1: all are

    // ---- The player's week ----

    Shared<VezavOrerezEventUserProgress> VezavOrerezProgress() const;  // the bound one, else the stored one
    Shared<VezavOrerezEventUserProgress> GetNewVezavOrerezEventUserProgress() const;
    void SetUserProgress() override;
    bool HasUserJoinedEvent() const;
    bool PaysByRank() const override { return true; }
    using EventBase::JoinEvent;
    void JoinEvent(int startLevel, int currentRank, std::string leaderboardId, std::string weekId, int levelEnd);  // unsaved
    TimeSpan RemainingPlayableEventTime() const override;

    // ---- Prizes ----

    void SetRewardsForUser(UserType userType) override;
    void UpdateDataForEvent() override;
    const List<Shared<VezavOrerezReward>>& GetRewardsV2() const { return EventRewards.empty() ? Rewards : EventRewards; }

    FIELDS_AFTER(EventBase, (Rewards, Key("rw")), (EventRewards, Style(EmptyAsNull)), (ParticipationRewards, Key("pr")),
                 (OverflowRangeStart, Key("ors")), (OverflowRangeEnd, Key("ore")), (ScoreRefreshMins, Key("srm")),
                 (WeekMaxLevels, Key("wml")), (CanViewOtherUserProfile, Key("cvop")), (HardLevelEndingWith, Key("hlew")),
                 (SuperHardLevelEndingWith, Key("shlew")))
};
