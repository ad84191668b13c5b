#include "game/events/jigsaw/JigsawPuzzleEventUserProgress.h"

#include "game/foundation/EventClock.h"
#include "game/foundation/constants/Time.h"

using Constants::Time::Format::DATE_TIME;
using Progress = JigsawPuzzleEventUserProgress;

static DateTime Read(const std::string& text) { return DateTime::Parse(text, DATE_TIME).value_or(DateTime::Min); }

DateTime Progress::EventEndCoolDownTime() const { return Read(EventEndCoolDownTimeInUTCString); }
DateTime Progress::AllPuzzlesCompletedTime() const { return Read(AllPuzzlesCompletedTimeInUTCString); }
void Progress::SetAllPuzzlesCompletedTime(DateTime time) { AllPuzzlesCompletedTimeInUTCString = time.ToText(DATE_TIME); }

bool Progress::IsEventOver() const { return EndTime() == DateTime::Min || (HasEventTimerEnded() && !ShouldShowLastChance); }
bool Progress::HasEventTimerEnded() const { return EndTime() != DateTime::Min && EventClock::UtcNow() > EndTime(); }
TimeSpan Progress::RemainingPlayableEventTime() const { return TimeLeft(); }
