#include "game/events/endlesstreasures/EndlessTreasuresEvent.h"

#include "game/analytics/AnalyticsSDK.h"
#include "game/events/EventKind.h"
#include "game/events/EventVersionDetails.h"
#include "game/events/endlesstreasures/EndlessTreasuresEventUserProgress.h"
#include "game/events/shared/MilestoneRewards.h"
#include "game/foundation/constants/Time.h"
#include "game/playerdata/record/NewEventProgress.h"

ENLIST(EventKinds, EventKind::Of<EndlessTreasuresEvent, &EventSlots::EndlessTreasures>(Constants::Event::EndlessTreasures::Id,
                                                                                       Constants::Event::EndlessTreasures::Slug));

void EndlessTreasuresEvent::SetUserProgress() {
    UserProgress = FirebaseData::GetEventUserProgressForEndlessTreasures(Zadivavor::EventVersionDetails::Of(*this));
}

EndlessTreasuresEventUserProgress& EndlessTreasuresEvent::Progress() const {
    return *UserProgress.As<EndlessTreasuresEventUserProgress>();
}

void EndlessTreasuresEvent::SetRewardsForUser(UserType userType) try {
    if (EndlessPacks.empty()) return;
    for (Milestone& pack : EndlessPacks) MilestoneRewards::Choose(userType, pack);
    for (Milestone& optional : OptionalMilestones) MilestoneRewards::Choose(userType, optional);
    UpdateDataForEvent();
} catch (...) {
    AnalyticsSDK::LogException("EndlessTreasuresEvent.SetRewardsForUser");
}

void EndlessTreasuresEvent::UpdateDataForEvent() try {
    packs_ =
        MilestoneRewards::WithOptional(EndlessPacks, OptionalMilestones, [](Milestone& pack, const OptionalMilestone& optional) {
            const bool replaces = optional.Behaviour == OptionalMilestoneBehaviour::Replace;
            (replaces ? MilestoneRewards::AsItsBehaviour : MilestoneRewards::Join)(pack, optional);
        });
} catch (...) {
    AnalyticsSDK::LogException("EndlessTreasuresEvent.UpdateDataForEvent");
}

EndlessPack EndlessTreasuresEvent::GetNthEndlessTreasureReward(int N) const try {
    if (N < 1) AnalyticsSDK::LogException(std::invalid_argument("Invalid N value (is negative)"), "GetNthEndlessTreasureReward");
    if (N <= packs_.Count()) return packs_[N - 1];
    const int repeated = packs_.Count() + 1 - CycleStartOrder;
    if (repeated == 0) throw std::out_of_range("No pack is repeated");
    return packs_[CycleStartOrder - 1 + (N - CycleStartOrder) % repeated];
} catch (...) {
    AnalyticsSDK::LogException("EndlessTreasuresEventController.GetNthEndlessTreasureReward");
    return StandByPack<EndlessPack>();
}

int EndlessTreasuresEvent::LevelAttemptsBeforePopup() const {
    const int attempts = CooldownPeriodForAutoPopupInLevelAttempts;
    return attempts < 0 ? CooldownPeriodForAutoPopupInLevelAttemptsDefault : attempts;
}

std::string EndlessTreasuresEvent::ThemeOfToday() const {
    const auto contains = [now = Now()](const EndlessTreasuresTheme& window) {
        const auto start = DateTime::Parse(window.Start, Constants::Time::Format::DATE_TIME);
        const auto end = DateTime::Parse(window.End, Constants::Time::Format::DATE_TIME);
        return start && end && *start <= now && now < *end;
    };
    const EndlessTreasuresTheme* window = ThemeConfig.Find(contains);
    return window && !window->Name.empty() ? window->Name : DefaultTheme;
}
