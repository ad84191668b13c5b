#include "game/events/EventManager.h"
#include "game/device/LiveActivityManager.h"

ENLIST(LiveActivityManager::RunningEvents,
       [] { return EventManager::Instance ? EventManager::Instance->DescribeForLiveActivity() : LiveActivityEvents(); });

LiveActivityEvents EventManager::DescribeForLiveActivity() const { return NotBuiltYet(); }
