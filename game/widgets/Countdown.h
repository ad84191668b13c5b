#pragma once

#include <functional>
#include <string>

#include "engine/data/DateTime.h"
#include "engine/data/Enum.h"
#include "engine/scene/Component.h"
#include "engine/scene/Event.h"

// "3d 4h" and "12m 5s"; "02:00:00"; "01h 05m 00s"
ENUM(TimeFormat, Short, Clock, Units)

// Writes into the Text of its object how much time is left, and tells when it is over. kit/Timer and kit/HomeIcon have one.
//   format  Short, Clock or Units
//   over    what it says at the end, a key or words; without one it stays at zero
// While it is hidden it rests, and catches up when it is shown again.
class Countdown : public Component {
public:
    Event<> Ended;  // once for each run, never from within the call that starts it

    void RunTo(DateTime endUtc);                  // by the clock of live events
    void Follow(std::function<TimeSpan()> left);  // for a time that somebody else keeps
    void Stop() { left_ = nullptr; }              // the words stay as they are
    bool IsRunning() const { return bool(left_); }

private:
    void OnFrame() override;
    void Show();

    Setting<TimeFormat> format_{"format"};
    Setting<std::string> over_{"over"};
    std::function<TimeSpan()> left_;
    int64_t seconds_ = -1;  // that it shows
};
