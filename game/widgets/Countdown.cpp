#include "game/widgets/Countdown.h"

#include "engine/ui/Text.h"
#include "game/foundation/EventClock.h"
#include "game/foundation/Extensions.h"

COMPONENT(Countdown);

static std::string Written(TimeSpan left, TimeFormat format) {
    if (format == TimeFormat::Units) return Extensions::FormatTimeSpanWithLocalizedUnits(left);
    // A clock's face has no room for days.
    if (format == TimeFormat::Clock && left.Days() == 0) return Extensions::FormatTimeSpanColon(left);
    return Extensions::FormatTimeSpan(left);
}

void Countdown::RunTo(DateTime endUtc) {
    Follow([endUtc] { return endUtc - EventClock::UtcNow(); });
}

void Countdown::Follow(std::function<TimeSpan()> left) {
    left_ = std::move(left);
    seconds_ = -1;
    Show();
}

void Countdown::OnFrame() {
    if (!left_) return;
    Show();
    if (seconds_ > 0) return;
    Stop();
    Ended();
}

// A second that has begun counts in full, so that zero is seen only at the end.
void Countdown::Show() {
    const int64_t seconds = std::max<int64_t>(0, (left_().Ticks + TimeSpan::TicksPerSecond - 1) / TimeSpan::TicksPerSecond);
    if (std::exchange(seconds_, seconds) == seconds) return;
    if (seconds == 0 && !over_->empty()) return Get<Text>()->SetKey(over_);
    Get<Text>()->SetText(Written(TimeSpan(0, 0, seconds), format_));
}
