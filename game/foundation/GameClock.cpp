#include "game/foundation/GameClock.h"

#include "engine/device/Device.h"
#include "game/foundation/Persist.h"

COMPONENT(GameClock);

void GameClock::OnCreate() {
    if (!Persist(*this)) return SceneObject::Destroy(Object());
    isTheClock_ = true;
    if (!isSet_) currentTime_ = Device::UtcNow();
}

void GameClock::OnDestroy() {
    if (!isTheClock_) return;
    isSet_ = false;  // the run is over
    source_ = Source::Known;
}

DateTime GameClock::UtcNow() { return Instance || isSet_ ? currentTime_ : Device::UtcNow(); }

void GameClock::SetTime(DateTime utc, Source source) {
    currentTime_ = utc;
    source_ = source;
    isSet_ = true;
    countedUntil_ = Device::MillisecondsSinceBoot();  // what passed before belongs to the old time
}

void GameClock::OnFrame() {
    if (!isSet_) return;
    // Not by the frames: none come while the computer sleeps.
    const int64_t seconds = (Device::MillisecondsSinceBoot() - countedUntil_) / 1000;
    if (seconds < 1) return;
    currentTime_ += TimeSpan::FromSeconds(static_cast<double>(seconds));
    countedUntil_ += seconds * 1000;
}
