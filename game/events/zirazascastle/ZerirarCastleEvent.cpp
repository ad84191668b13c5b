#include "game/events/zirazascastle/ZerirarCastleEvent.h"

#include <fmt/format.h>

#include "game/analytics/AnalyticsSDK.h"
#include "game/events/EventKind.h"
#include "game/events/EventVersionDetails.h"
#include "game/events/shared/MilestoneRewards.h"
#include "game/events/zirazascastle/ZerirarCastleEventUserProgress.h"
#include "game/foundation/EventClock.h"
#include "game/foundation/constants/Notifications.h"
#include "game/foundation/constants/Size.h"
#include "game/playerdata/record/NewEventProgress.h"

ENLIST(EventKinds, EventKind::Of<ZerirarCastleEvent, &EventSlots::ZerirarCastle>(Constants::Event::ZerirarCastle::Id,
                                                                                 Constants::Event::ZerirarCastle::Slug));

// ---- The player's part ----

Shared<ZerirarCastleEventUserProgress> ZerirarCastleEvent::ZerirarCastleEventProgress() const {
    return UserProgress.As<ZerirarCastleEventUserProgress>();
}

void ZerirarCastleEvent::SetUserProgress() {
    UserProgress = FirebaseData::GetEventUserProgressForZerirarCastle(Zadivavor::EventVersionDetails::Of(*this));
}

void ZerirarCastleEvent::JoinEvent() { UserProgress->SetJoinTime(EventClock::UtcNow()); }

// The join time is in UTC, whichever clock the schedule goes by.
TimeSpan ZerirarCastleEvent::RemainingPlayableEventTime() const {
    if (IsWholeEventDurationPlayable()) return RemainingPlayableEventTime1();
    return std::max(UserProgress->JoinTime() + PlayableLength() - EventClock::UtcNow(), TimeSpan());
}

TimeSpan ZerirarCastleEvent::RemainingPlayableEventTime1() const { return std::max(GetEventEndTime() - Now(), TimeSpan()); }

bool ZerirarCastleEvent::LosesByQuitting() const {
    return HasJoined() && ZerirarCastleEventProgress()->CurrentPlatform <= Constants::Size::ZERIRAR_CASTLE_PLATFORM_COUNT;
}

std::optional<LostItem> ZerirarCastleEvent::LostOnQuit() const {
    return LostItem{Constants::IconIdentifier::PLATFORM_ICON, fmt::format("{}/{}", ZerirarCastleEventProgress()->CurrentPlatform,
                                                                          Constants::Size::ZERIRAR_CASTLE_LEVELS_TO_WIN)};
}

// ---- Rewards ----

void ZerirarCastleEvent::SetRewardsForUser(UserType userType) try {
    if (!EventRewardV2) return;
    MilestoneRewards::Choose(userType, *EventRewardV2);
    for (OptionalMilestone& optional : OptionalMilestones) MilestoneRewards::Choose(userType, optional);
} catch (...) {
    AnalyticsSDK::LogException("SetMilestoneForUser");
}

void ZerirarCastleEvent::UpdateDataForEvent() try {
    OptionalMilestonesByOrder.clear();
    for (const OptionalMilestone& optional : OptionalMilestones)
        if (MilestoneRewards::IsActive(optional)) OptionalMilestonesByOrder[optional.MilestoneOrder] = optional;
} catch (...) {
    AnalyticsSDK::LogException("ZerirarCastleEvent.UpdateDataForEvent");
}
