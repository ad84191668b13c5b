#pragma once

#include <string>

#include "game/events/Milestone.h"
#include "game/rewards/Payment.h"

namespace Zadivavor {
struct Event;
}

// What a won level does to the ladder of the top bar. All of it enters the record in one save; the bar only replays it.
struct TopBarProgress {
    // Cards that went into one step
    struct Fill {
        Shared<Milestone> Step;
        int To = 0;
        bool IsFull() const { return To >= Step->MilestoneRequirement; }
    };
    struct EventRewardsCollection {
        std::string Chest;  // empty for the rewards that come as they are
        Payment Paid;
    };

    int Cards = 0;
    bool AreDoubled = false;
    List<Fill> Fills;                                    // all but the last are full
    List<EventRewardsCollection> RewardsCollectionList;  // one of each kind at most

    int MilestonesAchieved() const { return Fills.Count() - (!Fills.empty() && !Fills.back().IsFull()); }

    // Nothing when the level was won in another run of the event, or has been taken in already.
    static TopBarProgress TakeIn(Zadivavor::Event& event);
    static bool HasLevelFor(const Zadivavor::Event& event);
    static bool WouldReachMilestone(const Zadivavor::Event& event);
};
