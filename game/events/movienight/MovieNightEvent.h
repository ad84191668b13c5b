#pragma once

#include "game/events/EventBase.h"
#include "game/events/OptionalMilestone.h"
#include "game/events/movienight/MovieNightPack.h"

struct MovieNightEventUserProgress;

using MovieNightGrandPrizePack = EventPack;  // pays what is nested in it

// An evening in which watched adverts open packs, one after the other. The last brings the grand prize; after a pause the track
// begins anew.
struct MovieNightEvent : EventBase {
    struct EventEntryConditions {
        bool ShouldShowToPaidUser = false;
        int MaxWalletLimit = 0;  // -1: none
        FIELDS(ShouldShowToPaidUser, MaxWalletLimit)
    };

    List<MovieNightPack> MovieNightPacks;  // MilestoneCount of them count
    List<OptionalMilestone> OptionalMilestones;
    std::optional<MovieNightGrandPrizePack> MovieNightGrandPrize;
    List<OptionalMilestone> OptionalGrandPrizeMilestones;  // each takes the place of the nested reward that its order names
    int TotalTicketCount = 0;                              // at which the bar is full
    int CoolOffPeriodAfterEventWin = 0;                    // minutes
    List<Shared<MovieNightEvent>> Instances;
    std::optional<EventEntryConditions> EventStartConditions;  // without them nobody enters
    std::optional<MovieNightGrandPrizePack> MovieNightGrandPrizeUpdated;

    FIELDS_AFTER(EventBase, MovieNightPacks, OptionalMilestones, MovieNightGrandPrize, OptionalGrandPrizeMilestones,
                 TotalTicketCount, CoolOffPeriodAfterEventWin, Instances, EventStartConditions, MovieNightGrandPrizeUpdated)

    void SetUserProgress() override;
    void SetRewardsForUser(UserType userType) override;
    void SetInstanceDetails() override;
    bool CheckEntryCondition() const override;
    void UpdateDataForEvent() override;

    MovieNightEventUserProgress& Progress() const;
    // With what other events add, counted from 1. One that isn't there is reported, and a wild card stands in.
    MovieNightPack GetNthMovieNightReward(int n) const;
    List<Reward> GrandPrize() const;
    int GetCooldownPeriodAfterEventWinInSeconds() const { return std::max(CoolOffPeriodAfterEventWin, 1) * 60; }

private:
    List<MovieNightPack> packs_;
};
