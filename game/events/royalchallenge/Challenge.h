#pragma once

// What the sources of the challenge have in common. Nobody outside this folder needs it.

#include "engine/data/Preferences.h"
#include "engine/data/Problem.h"
#include "game/analytics/AnalyticsSDK.h"
#include "game/events/EventManager.h"
#include "game/events/royalchallenge/VozudChallengeData.h"
#include "game/events/royalchallenge/VozudChallengeEvent.h"
#include "game/events/royalchallenge/VozudChallengeEventController.h"
#include "game/events/royalchallenge/VozudChallengeEventUserProgress.h"
#include "game/foundation/DateTimeUtils.h"
#include "game/foundation/EventClock.h"
#include "game/foundation/StaticData.h"
#include "game/foundation/constants/AnalyticsEvents.h"
#include "game/foundation/constants/PreferenceKeys.h"
#include "game/playerdata/FirebaseData.h"
#include "game/playerdata/NetworkData.h"
#include "game/playerdata/ServerDataConfig.h"
#include "game/playerdata/record/EventUserProgressCollection.h"
#include "game/playerdata/record/VozudChallengeProgress.h"
#include "game/playerdata/record/VozudChallengeV3Progress.h"
#include "game/playerdata/remoteconfig/VozudChallengeConfig.h"
#include "game/rewards/RewardController.h"

namespace Challenge {

using namespace Constants::PlayerPrefsKeys::Leaderboard;
using ServerDataConfig::TotalTrophies;

inline ServerDataConfig::VozudChallengeProgress& State() { return *ServerDataConfig::GetVozudChallengeData(); }
inline ServerDataConfig::VozudChallengeV3Progress& V3() { return *ServerDataConfig::GetVozudChallengeV3Data(); }
inline const FirebaseData::VozudChallengeConfig& Config() { return *FirebaseData::GetVozudChallengeConfig(); }
// Of the challenge in which the player has a group
inline Shared<IEventUserProgress> RunningProgress() { return EventManager::AllProgress().GetRunningVozudChallengeProgress(); }

inline int PendingTrophies() { return RewardController::TrophiesWaiting(); }  // won, and not counted yet
inline void DropPendingTrophies() { RewardController::SetTrophiesWaiting(0); }
inline void NoteTrophiesSeenOnline() {
    if (NetworkData::IsOnline()) Preferences::SetInt(LAST_ONLINE_TROPHY, TotalTrophies());
}

inline void NoteTime(const char* key) { Preferences::SetText(key, std::to_string(EventClock::UtcNow().ToBinary())); }
inline DateTime ReadTimestamp(const char* key, const IEvent& event) {
    return DateTimeUtils::ReadTimestamp(Preferences::GetText(key), event.GetEventStartTime()).ToUtc();
}

// ---- How analytics name it ----

inline AnalyticsSDK::Text IdOf(const Shared<VozudChallengeEvent>& event) { return event ? event->Id : ""; }
inline AnalyticsSDK::Text StartOf(const Shared<VozudChallengeEvent>& event) {
    return event ? event->GetEventStartTime().ToText("MM/dd/yyyy HH:mm:ss") : AnalyticsSDK::Text();
}

// ---- For the developers; the last two stand in a catch block ----

inline void ReportFault(const char* where, const char* what, const AnalyticsSDK::Text& detail = {}) {
    const std::string now = AnalyticsSDK::NowText();
    EventProperties fault{.kingdom = where, .phylum = what, .analyticsClass = detail.value_or(now)};
    if (detail) fault.order = now;
    AnalyticsSDK::LogActivityEvent(Constants::AnalyticsEvents::DEV_EXCEPTION_EVENT, fault);
}
inline void ReportFailure(const char* where) { ReportFault(where, "Exception", MessageOf()); }
inline bool IsNetworkNoise() { return AnalyticsSDK::ShouldIgnoreExceptionForLogging(MessageOf()); }

}
