#include "game/events/monthlypass/MonthlyPassEvent.h"

#include "game/analytics/AnalyticsSDK.h"
#include "game/board/BoardManager.h"
#include "game/events/EventKind.h"
#include "game/events/EventVersionDetails.h"
#include "game/events/monthlypass/MonthlyPassEventUserProgress.h"
#include "game/events/monthlypass/MonthlyPassThemeManager.h"
#include "game/events/monthlypass/MonthlyPassThemeSO.h"
#include "game/events/shared/MilestoneRewards.h"
#include "game/experiments/ExperimentHelper.h"
#include "game/foundation/DateTimeUtils.h"
#include "game/foundation/constants/Time.h"
#include "game/playerdata/ServerDataConfig.h"
#include "game/playerdata/record/ConstantUpdatedData.h"
#include "game/playerdata/record/NewEventProgress.h"
#include "game/playerdata/record/UserLevelPlayData.h"
#include "game/screens/ProcessConfig.h"

ENLIST(EventKinds, EventKind::Of<MonthlyPassEvent, &EventSlots::MonthlyPass>(Constants::Event::MonthlyPass::Id,
                                                                             Constants::Event::MonthlyPass::Slug));

namespace {

constexpr int MinimumUnclaimedRewardsForAutoPopupDefault = 3;
constexpr int CooldownPeriodForAutoPopupInSecondsDefault = 900, BonusBankDefaultCooldown = 600;

const List<Milestone>& Either(const List<Milestone>& first, const List<Milestone>& other) {
    return first.empty() ? other : first;
}
int PositiveOr(int configured, int usual) { return configured >= 1 ? configured : usual; }

}

// ---- The player's part ----

Shared<MonthlyPassEventUserProgress> MonthlyPassEvent::MonthlyPassProgress() const {
    return UserProgress.As<MonthlyPassEventUserProgress>();
}

bool MonthlyPassEvent::IsXLRunning() const { return UserProgress && MonthlyPassProgress()->IsXLVersionRunning; }

// A new record begins with the plain track, whatever the last month's was.
void MonthlyPassEvent::SetUserProgress() {
    UserProgress = FirebaseData::GetEventUserProgressForMonthlyPass(Zadivavor::EventVersionDetails::Of(*this),
                                                                    ConfiguredFreeMilestones().Count());
}

void MonthlyPassEvent::JoinEvent() {
    SetUserProgress();
    UserProgress->SetJoinTime(Now());
    UserProgress->EventStartTimeInUTCString =
        DateTimeUtils::StartTimestampOfCurrentMonth().ToUtc().ToText(Constants::Time::Format::DATE_TIME);
    ServerDataConfig::Player().lastSeenBonusBankProgessPopup = 0;  // it was about the last month's bank
}

DateTime MonthlyPassEvent::GetEventEndTime() const { return UserProgress ? UserProgress->EndTime() : DateTime::Min; }

TimeSpan MonthlyPassEvent::RemainingPlayableEventTime1() const { return std::max(GetEventEndTime() - Now(), TimeSpan()); }

// It goes by months.
bool MonthlyPassEvent::IsWithinTimeRange() const { return !UserProgress || !UserProgress->IsEventTimeOver(); }

bool MonthlyPassEvent::Collects() const { return UserProgress && !IsBonusBankFull(); }

std::optional<IEvent::RoomForXL> MonthlyPassEvent::GetRoomForXL() const {
    if (XLMilestones.empty()) return {};
    return RoomForXL{RemainingPlayableEventTime1(), IsXLRunning()};
}

// ---- The track ----

void MonthlyPassEvent::SetRewardsForUser(UserType userType) try {
    if (MilestonesV2.empty()) return;
    if (userType == UserType::EARLY_LEVELS_WITH_LIVES) userType = UserType::None;  // the pass has nothing special for beginners
    for (List<Milestone>* track : {&MilestonesV2, &VIPMilestonesV2, &XLMilestones, &VIPXLMilestones})
        for (Milestone& step : *track) MilestoneRewards::Assign(userType, step);
    for (auto* optionals : {&OptionalMilestones, &VIPOptionalMilestones, &OptionalXLMilestones, &VIPOptionalXLMilestones})
        for (Milestone& step : *optionals) MilestoneRewards::Assign(userType, step);
} catch (...) {
    AnalyticsSDK::LogException("MonthlyPassEvent.SetRewardsForUser");
}

void MonthlyPassEvent::UpdateDataForEvent() try {
    using MilestoneRewards::WithOptional, MilestoneRewards::AsItsBehaviour;
    EventMilestones = WithOptional(ConfiguredFreeMilestones(), OptionalMilestones, AsItsBehaviour);
    VIPEventMilestones = WithOptional(ConfiguredVIPMilestones(), VIPOptionalMilestones, AsItsBehaviour);
    XLEventMilestones = WithOptional(XLMilestones, OptionalXLMilestones, AsItsBehaviour);
    VIPXLEventMilestones = WithOptional(VIPXLMilestones, VIPOptionalXLMilestones, AsItsBehaviour);
} catch (...) {
    AnalyticsSDK::LogException("MonthlyPassEvent.UpdateDataForEvent");
}

const List<Milestone>& MonthlyPassEvent::ConfiguredFreeMilestones() const {
    return Either(MilestonesV2, ExperimentHelper::IsNoBuyInEconomyAssigned() ? NoBuyInMilestones : Milestones);
}

const List<Milestone>& MonthlyPassEvent::ConfiguredVIPMilestones() const {
    return Either(VIPMilestonesV2, ExperimentHelper::IsNoBuyInEconomyAssigned() ? VIPNoBuyInMilestones : VIPMilestones);
}

const List<Milestone>& MonthlyPassEvent::GetFreeMilestones() const {
    if (IsXLRunning() && !XLMilestones.empty()) return Either(XLEventMilestones, XLMilestones);
    return Either(EventMilestones, ConfiguredFreeMilestones());
}

const List<Milestone>& MonthlyPassEvent::GetVIPMilestones() const {
    if (IsXLRunning() && !VIPXLMilestones.empty()) return Either(VIPXLEventMilestones, VIPXLMilestones);
    return Either(VIPEventMilestones, ConfiguredVIPMilestones());
}

const Milestone* MonthlyPassEvent::GetCurrentMilestone() const {
    if (MilestonesV2.empty() && (NoBuyInMilestones.empty() || Milestones.empty())) return nullptr;
    const List<Milestone>& track = GetFreeMilestones();
    return &track[std::min(MonthlyPassProgress()->CurrentMilestoneOrder, track.Count()) - 1];
}

const Milestone& MonthlyPassEvent::CurrentMilestone() const {
    if (const Milestone* step = GetCurrentMilestone()) return *step;
    throw std::logic_error("The pass has no milestones");
}

// ---- The bank ----

const BonusBankDetails& MonthlyPassEvent::BonusBank() const {
    static const BonusBankDetails none;
    const bool isNoBuyIn = ExperimentHelper::IsNoBuyInEconomyAssigned();
    const auto &plain = isNoBuyIn ? BonusBankForNoBuyIn : BonusBankForBuyIn,
               &xl = isNoBuyIn ? XLBonusBankForNoBuyIn : XLBonusBankForBuyIn;
    return IsXLRunning() && xl ? *xl : plain ? *plain : none;
}

bool MonthlyPassEvent::IsBonusBankFull() const {
    return MonthlyPassProgress()->TotalCoinsCollectedInBonusBank >= BonusBankMaxLimit();
}

float MonthlyPassEvent::BonusBankFill() const {
    return static_cast<float>(MonthlyPassProgress()->TotalCoinsCollectedInBonusBank) /
           static_cast<float>(std::max(1, BonusBankMaxLimit()));
}

float MonthlyPassEvent::BonusBankThreshold() const {
    float reached = 0;
    for (const float threshold : GetBonusBankAutopopup())
        if (threshold <= BonusBankFill()) reached = threshold;
    return reached;
}

// ---- When its popups open by themselves ----

int MonthlyPassEvent::GetMinimumUnclaimedRewardsForAutoPopup() const {
    return PositiveOr(MinimumUnclaimedRewardsForAutoPopup, MinimumUnclaimedRewardsForAutoPopupDefault);
}

int MonthlyPassEvent::GetCooldownPeriodForAutoPopupInSeconds() const {
    return PositiveOr(CooldownPeriodForAutoPopupInSeconds, CooldownPeriodForAutoPopupInSecondsDefault);
}

int MonthlyPassEvent::GetBonusBankCooldown() const { return PositiveOr(BonusBankCooldown, BonusBankDefaultCooldown); }

List<float> MonthlyPassEvent::GetBonusBankAutopopup() const {
    return BonusBankAutopopup.empty() ? List<float>{0.25f, 0.5f, 0.75f, 1} : BonusBankAutopopup;
}

bool MonthlyPassEvent::WasPowerupUsedIfConsidered() const {
    return !ConsiderPowerupUsageInLevelForAutoPopup || ProcessConfig::Instance->MonthlyPassAutoPopupPowerUpsAndBoostersCount > 0;
}

// ---- What a level is worth to it ----

std::string MonthlyPassEvent::DooberSprite() const { return MonthlyPassThemeManager::CurrentThemeSO()->GemImage; }

std::optional<LostItem> MonthlyPassEvent::LostOnQuit() const {
    if (!GetCurrentMilestone()) return {};
    return LostItem{DooberSprite(), std::to_string(BoardManager::Instance->LevelPlayData->NumberOfGemsReward), IsXLRunning()};
}
