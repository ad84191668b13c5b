#include "game/events/vezavorerez/VezavOrerezEventUserProgress.h"

#include "game/foundation/EventClock.h"

bool VezavOrerezEventUserProgress::IsEventOver() const {
    return EventEndTimeInUTCString.empty() || (IsEventCompleted && EventClock::UtcNow() > EndTime());
}

void VezavOrerezEventUserProgress::ModifyDataWhenJoined(int startLevel, int currentRank, std::string leaderboardId,
                                                        std::string weekId, int levelEndIndex) {
    LeaderboardId = std::move(leaderboardId);
    WeekId = std::move(weekId);
    ShieldCount = 0;
    CurrentRank = LastSeenRank = currentRank;
    RoundNumber = 1;
    CurrentLevelIndex = startLevel;
    LevelEndIndex = levelEndIndex;
    HasUserJoined = true;
    IsCompleted = IsOverflowStarted = false;
}

void VezavOrerezEventUserProgress::ResetAfterClaim() {
    LeaderboardId = WeekId = EventStartTimeInUTCString = EventEndTimeInUTCString = "";
    LevelEndIndex = RoundNumber = CurrentLevelIndex = ShieldCount = CurrentRank = LastSeenRank = 0;
    IsCompleted = IsOverflowStarted = HasUserJoined = IsEventCompleted = IsEventStarted = false;
}
