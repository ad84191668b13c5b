#pragma once

#include <functional>
#include <optional>
#include <string>

#include "engine/scene/Component.h"
#include "engine/scene/Event.h"
#include "game/foundation/CustomFixedStep.h"
#include "game/foundation/Enlist.h"

// The game's heartbeat: once a second, every countdown on the screen is told to look at the time.
class UnbiasedTime : public Component {
public:
    // Made by the first who asks.
    static Ref<UnbiasedTime> Instance();

    // Only while a screen with countdowns is there.
    static inline Event<> OnTimeUpdate;
    static inline Reasons<> TimersShown;  // without one, the seconds pass untold
    DateTime Now() const;
    void StartNowEvent() { OnTimeUpdate(); }

    // What a part of the Android app tells about a device's clock. Other platforms have none.
    struct BootTimePlugin {
        std::function<void()> vtcOnSessionStart;
        std::function<int64_t()> vtcTimestampOffset;  // seconds
        std::function<bool()> vtcUsingDeviceTime;
        std::function<void()> vtcOnSessionEnd;
    };
    static inline std::optional<BootTimePlugin> Plugin;

    void SessionStart();
    void SessionEnd();
    void UpdateTimeOffset();
    bool IsUsingSystemTime() const;

private:
    void OnStart() override;
    void OnFrame() override;
    void OnPause(bool paused) override;
    void OnQuit() override { SessionEnd(); }

    void MyFixedStep(float time);

    static constexpr int64_t MaxTimeOffset = 1'722'403'865;  // anything from here on is a mistake

    std::optional<CustomFixedStep> fixedStep_;
    int64_t timeOffset_ = 0;
    bool isSessionStarted_ = false;
    std::string baseAppVersion_;
    int previousSecond_ = 0;
};
