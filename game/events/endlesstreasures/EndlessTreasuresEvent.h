#pragma once

#include "game/events/EventBase.h"
#include "game/events/OptionalMilestone.h"
#include "game/events/shared/EventPack.h"

struct EndlessTreasuresEventUserProgress;

ENUM(EndlessPacksRewardType, FREE, PAID, AD)

struct EndlessPack : EventPack {
    std::string PackId;  // the product that sells it; empty for a free one
    EndlessPacksRewardType PaymentType = EndlessPacksRewardType::FREE;

    bool IsPaid() const { return PaymentType == EndlessPacksRewardType::PAID; }

    FIELDS_AFTER(EventPack, PackId, PaymentType)
};

// When a theme applies: from `Start` up to, but without, `End`
struct EndlessTreasuresTheme {
    std::string Start, End, Name;

    FIELDS(Start, End, Name)
};

// A chain of packs, free and paid, that are taken in turn. After the last it repeats from CycleStartOrder on.
struct EndlessTreasuresEvent : EventBase {
    static constexpr int CooldownPeriodForAutoPopupInLevelAttemptsDefault = 3;

    List<EndlessPack> EndlessPacks;
    List<OptionalMilestone> OptionalMilestones;
    int CooldownPeriodForAutoPopupInSeconds = 0;
    int CooldownPeriodForAutoPopupInLevelAttempts = 0;  // negative: the default
    std::string DefaultTheme;
    List<EndlessTreasuresTheme> ThemeConfig;
    int CycleStartOrder = 0;

    FIELDS_AFTER(EventBase, EndlessPacks, OptionalMilestones, (CooldownPeriodForAutoPopupInSeconds, Key("cd")),
                 (CooldownPeriodForAutoPopupInLevelAttempts, Key("cdla")), (DefaultTheme, Key("dt")), ThemeConfig,
                 (CycleStartOrder, Key("cso")))

    void SetUserProgress() override;
    void SetRewardsForUser(UserType userType) override;
    void UpdateDataForEvent() override;

    EndlessTreasuresEventUserProgress& Progress() const;
    // With what other events add, counted from 1. Where the chain has none, that is reported, and a free wild card stands in.
    EndlessPack GetNthEndlessTreasureReward(int N) const;
    int LevelAttemptsBeforePopup() const;
    std::string ThemeOfToday() const;

private:
    List<EndlessPack> packs_;
};
