#pragma once

#include <string>

#include "engine/data/Fields.h"

// What a card on the lock screen shows.
struct LiveActivityEventData {
    std::string EventName;
    int CurrentProgress = 0;
    int RequiredProgress = 0;
    std::string RewardIconName;
    std::string EventIconName;
    std::string CompactEventIconName;
    std::string TitleColorHex;

    FIELDS(EventName, CurrentProgress, RequiredProgress, RewardIconName, EventIconName, CompactEventIconName, TitleColorHex)
};

// The device's side of such cards. None of the devices that the game is built for has them.
namespace LiveActivityBridge {

inline bool IsSupported() { return false; }
inline bool AreActivitiesEnabled() { return false; }
inline void StartLiveActivity(const LiveActivityEventData&) {}
inline void EndLiveActivity() {}

}
