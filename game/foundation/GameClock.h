#pragma once

#include "engine/data/DateTime.h"
#include "engine/scene/Component.h"

// The game's own time. TimeManager sets it, and then it goes by how long the device has been on: turning its clock wins nothing.
class GameClock : public Component {
public:
    static inline Ref<GameClock> Instance;

    static DateTime UtcNow();
    static DateTime Now() { return UtcNow().ToLocal(); }
    // Real time, also when clocks were put forward or back in between.
    static TimeSpan Since(DateTime moment) { return UtcNow() - moment.ToUtc(); }

    enum class Source { Known, DeviceAlone };
    static void SetTime(DateTime utc, Source source = Source::Known);
    static bool IsSet() { return isSet_; }
    // Only the device's own clock tells the time, and that may be years off: nothing that was paid for ends on its word.
    static bool IsByDeviceAlone() { return source_ == Source::DeviceAlone; }

private:
    void OnCreate() override;
    void OnFrame() override;
    void OnDestroy() override;

    bool isTheClock_ = false;
    static inline DateTime currentTime_;
    static inline bool isSet_ = false;
    static inline Source source_ = Source::Known;
    static inline int64_t countedUntil_ = 0;  // milliseconds since the device's start
};
