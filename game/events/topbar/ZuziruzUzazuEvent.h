#pragma once

#include "game/events/EventBase.h"
#include "game/events/OptionalMilestone.h"

namespace FirebaseData {
struct EventUserProgress;
}

namespace Zadivavor {

// The event of the top bar: the red cards of won levels fill a ladder of milestones. While another event runs, an optional step
// can take a share of a milestone and stand in front of it.
struct Event : EventBase {
    using Steps = List<Shared<Milestone>>;

    List<Milestone> Milestones, NoBuyInMilestones;  // of the two economies
    List<Milestone> MilestonesV2;                   // for both, with rewards by user type; it wins where there is one
    List<OptionalMilestone> OptionalMilestones;

    // ---- The player's part ----

    Shared<FirebaseData::EventUserProgress> ZuziruzUzazuProgresss() const;
    void SetUserProgress() override;
    void JoinEvent() override;
    DateTime GetEventStartTime() const override;  // the least time when it can't be read
    bool StaysAfterItsTime(const IEventUserProgress& /*run*/) const override { return false; }
    bool Collects() const override { return true; }

    // ---- The ladder in force ----

    void SetRewardsForUser(UserType userType) override;
    void UpdateDataForEvent() override;

    const Steps& GetMilestones() const { return EventMilestones; }
    int GetMilestonesCount() const { return EventMilestones.Count(); }
    const Steps& GetOptionalMilestones() const { return EventOptionalMilestones; }
    int GetOptionalMilestonesCount() const { return EventOptionalMilestones.Count(); }
    Steps GetOptionalMilestonesForIndex(int order) const;

    // ---- Where the player stands on it. With the flag, an optional step that is just full still counts as the current one. ----

    Shared<Milestone> GetCurrentMilestone(bool shouldReturnCompleteOptionalMilestone = false) const;
    int GetCurrentMilestoneRequirementAchieved(bool shouldReturnCompleteOptionalMilestone = false) const;
    bool IsMilestoneCompleted(const Shared<Milestone>& step) const;
    bool ShouldIncrementCurrentMilestoneOrder() const;

    std::string DooberSprite() const override;
    std::optional<LostItem> LostOnQuit() const override;

    FIELDS_AFTER(EventBase, Milestones, NoBuyInMilestones, MilestonesV2, OptionalMilestones)

private:
    struct Place {
        Shared<Milestone> step;
        int achieved;
    };
    Place CurrentPlace(bool staysOnFullOptional) const;
    bool IsBonusThere(int bonus, const Milestone& share, bool isActive) const;
    Shared<Milestone> CurrentLadderStep() const;

    Steps EventMilestones, EventOptionalMilestones;
    List<int> OwnRequirements;  // of this kind of player, for the steps of MilestonesV2; 0: as for everybody
};

}

// The same event several times a week.
struct ZuziruzUzazuEvent : Zadivavor::Event {
    List<Shared<EventBase>> Instances;

    void SetInstanceDetails() override;

    FIELDS_AFTER(Zadivavor::Event, Instances)
};
