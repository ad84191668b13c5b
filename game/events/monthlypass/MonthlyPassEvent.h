#pragma once

#include "game/events/EventBase.h"
#include "game/events/OptionalMilestone.h"

struct MonthlyPassEventUserProgress;

// Turns the gems that are won after the last milestone into coins, which a VIP gets when the month ends.
struct BonusBankDetails {
    int MilestoneRequirement = 0;  // gems for one step
    int CoinsPerMilestone = 0;
    int MaxLimit = 0;  // coins

    FIELDS(MilestoneRequirement, CoinsPerMilestone, MaxLimit)
};

// A calendar month of milestones, each with a free and a VIP reward, and a bonus bank behind the last. A VIP who has filled the
// bank can buy a second round, the XL version.
struct MonthlyPassEvent : EventBase {
    std::optional<BonusBankDetails> BonusBankForBuyIn, BonusBankForNoBuyIn, XLBonusBankForBuyIn, XLBonusBankForNoBuyIn;
    List<float> BonusBankAutopopup;  // how full the bank is each time that the VIP pass is offered for it
    int BonusBankCooldown = 0;       // seconds between two offers for a full bank
    List<Milestone> Milestones, NoBuyInMilestones, VIPMilestones, VIPNoBuyInMilestones;  // of the two economies
    List<Milestone> MilestonesV2, VIPMilestonesV2;  // for both, with rewards by user type; they win where they are
    List<Milestone> XLMilestones, VIPXLMilestones;
    int MinimumUnclaimedRewardsForAutoPopup = 0;
    int CooldownPeriodForAutoPopupInSeconds = 0;
    bool ConsiderPowerupUsageInLevelForAutoPopup = false;
    List<OptionalMilestone> OptionalMilestones, VIPOptionalMilestones, OptionalXLMilestones, VIPOptionalXLMilestones;

    // ---- The player's part ----

    Shared<MonthlyPassEventUserProgress> MonthlyPassProgress() const;  // may be absent
    void SetUserProgress() override;
    void JoinEvent() override;
    DateTime GetEventEndTime() const override;
    TimeSpan RemainingPlayableEventTime1() const;
    bool IsWithinTimeRange() const override;
    bool Collects() const override;
    std::optional<RoomForXL> GetRoomForXL() const override;

    // ---- The track and the bank in force ----

    void SetRewardsForUser(UserType userType) override;
    void UpdateDataForEvent() override;

    const List<Milestone>& GetFreeMilestones() const;
    const List<Milestone>& GetVIPMilestones() const;
    int GetMilestonesCount() const { return GetFreeMilestones().Count(); }
    const Milestone* GetCurrentMilestone() const;  // the last one when all are done; none when the definition lacks a track
    const Milestone& CurrentMilestone() const;     // the same for those who can't do without: it throws

    const BonusBankDetails& BonusBank() const;
    int BonusBankMaxLimit() const { return BonusBank().MaxLimit; }
    bool IsBonusBankFull() const;
    float BonusBankFill() const;       // 1 when it is full
    float BonusBankThreshold() const;  // the last of GetBonusBankAutopopup that it has reached, or 0

    // ---- When its popups open by themselves ----

    int GetMinimumUnclaimedRewardsForAutoPopup() const;
    int GetCooldownPeriodForAutoPopupInSeconds() const;
    int GetBonusBankCooldown() const;
    List<float> GetBonusBankAutopopup() const;
    bool WasPowerupUsedIfConsidered() const;

    std::string DooberSprite() const override;
    std::optional<LostItem> LostOnQuit() const override;

    FIELDS_AFTER(EventBase, BonusBankForBuyIn, BonusBankForNoBuyIn, XLBonusBankForBuyIn, XLBonusBankForNoBuyIn,
                 (BonusBankAutopopup, Key("bbap")), (BonusBankCooldown, Key("bbc")), Milestones, MilestonesV2, NoBuyInMilestones,
                 VIPMilestones, VIPMilestonesV2, VIPNoBuyInMilestones, XLMilestones, VIPXLMilestones,
                 (MinimumUnclaimedRewardsForAutoPopup, Key("ur")), (CooldownPeriodForAutoPopupInSeconds, Key("cd")),
                 (ConsiderPowerupUsageInLevelForAutoPopup, Key("lwp")), OptionalMilestones, VIPOptionalMilestones,
                 OptionalXLMilestones, VIPOptionalXLMilestones)

private:
    bool IsXLRunning() const;
    const List<Milestone>& ConfiguredFreeMilestones() const;
    const List<Milestone>& ConfiguredVIPMilestones() const;

    // With the optional rewards that apply now
    List<Milestone> EventMilestones, VIPEventMilestones, XLEventMilestones, VIPXLEventMilestones;
};
