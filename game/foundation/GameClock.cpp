#include "game/foundation/GameClock.h"

#include "engine/device/Device.h"

namespace {

TimeSpan aheadOfDevice;

}

DateTime GameClock::UtcNow() { return Device::UtcNow() + aheadOfDevice; }
void GameClock::SetTime(DateTime utc) { aheadOfDevice = utc - Device::UtcNow(); }
