#pragma once

#include <map>

#include "game/events/EventBase.h"
#include "game/events/OptionalMilestone.h"

struct ZerirarCastleEventUserProgress;

// One band of the draw that says how many reach the top.
struct PlayerProbabilityMapping {
    int MinPlayers = 0, MaxPlayers = 0;  // both inclusive
    float Probability = 0;

    FIELDS(MinPlayers, MaxPlayers, Probability)
};

// An elimination climb: each won level is a platform of Ziraza's castle, and who wins seven in a row shares the grand prize.
struct ZerirarCastleEvent : EventBase {
    int CoolOffPeriodAfterEventWin = 0, CoolOffPeriodAfterEventLose = 0;  // minutes
    int DifficultyIncrementThresholdLevel = 0;                            // beyond this level the last platforms are harder
    int StartPopupLevelCooldown = 10;                                     // level ends between two invitations
    int NumberOfParticipants = 0;                                         // not read: a run always begins with a hundred
    int NewPlayerThreshold = 0;                                           // for so many runs a player counts as new
    List<PlayerProbabilityMapping> NewPlayerProabilityMappingRange, OldPlayerProabilityMappingRange;
    std::optional<Milestone> EventRewardV2;                    // the prize, by user type; it wins where there is one
    std::optional<Milestone> EventReward, NoBuyInEventReward;  // of the two economies
    List<OptionalMilestone> OptionalMilestones;

    std::map<int, Milestone> OptionalMilestonesByOrder;  // what waits on which platform now

    Shared<ZerirarCastleEventUserProgress> ZerirarCastleEventProgress() const;
    void SetUserProgress() override;
    void JoinEvent() override;

    TimeSpan RemainingPlayableEventTime() const override;  // of the player's run
    TimeSpan RemainingPlayableEventTime1() const;          // of the event itself

    void SetRewardsForUser(UserType userType) override;
    void UpdateDataForEvent() override;
    bool LosesByQuitting() const override;
    std::optional<LostItem> LostOnQuit() const override;

    FIELDS_AFTER(EventBase, CoolOffPeriodAfterEventWin, CoolOffPeriodAfterEventLose, DifficultyIncrementThresholdLevel,
                 StartPopupLevelCooldown, NumberOfParticipants, NewPlayerThreshold, NewPlayerProabilityMappingRange,
                 OldPlayerProabilityMappingRange, EventRewardV2, EventReward, NoBuyInEventReward, OptionalMilestones)
};
