#include "game/foundation/GameClock.h"

#include "engine/device/Device.h"
#include "engine/time/Clock.h"
#include "game/foundation/Persist.h"

COMPONENT(GameClock);

void GameClock::OnCreate() {
    if (!Persist(*this)) return SceneObject::Destroy(Object());
    isTheClock_ = true;
    if (!isSet_) currentTime_ = Device::UtcNow();
}

void GameClock::OnDestroy() {
    if (isTheClock_) isSet_ = false;  // the run is over
}

DateTime GameClock::UtcNow() { return Instance || isSet_ ? currentTime_ : Device::UtcNow(); }

void GameClock::SetTime(DateTime utc) {
    currentTime_ = utc;
    isSet_ = true;
    elapsedTime_ = 0;  // what passed before belongs to the old time
}

void GameClock::OnFrame() {
    elapsedTime_ += Clock::RealDelta();  // also while the game stands still behind an ad
    if (elapsedTime_ < 1 || !isSet_) return;
    currentTime_ += TimeSpan(0, 0, 1);
    elapsedTime_ -= 1;
}
