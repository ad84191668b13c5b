#include "game/playerdata/record/EventUserProgress.h"

#include "game/playerdata/ServerDataConfig.h"

int FirebaseData::EventUserProgress::GetEventJoinLevel() const {
    return JoinLevel >= 1 ? JoinLevel : ServerDataConfig::CurrentLevelIndex();
}
