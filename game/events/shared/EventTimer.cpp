#include "game/events/shared/EventTimer.h"

#include "game/events/IEventUserProgress.h"
#include "game/foundation/Extensions.h"
#include "game/localization/LocalizationData.h"
#include "game/playerdata/FirebaseConfig.h"

namespace EventTimer {

bool MayTick() { return FirebaseConfig::Instance && FirebaseConfig::Instance->IsGameActivated; }
bool HasRunOut(const IEventUserProgress& run) { return run.IsEventStarted && run.IsEventTimeOver(); }
bool HasEndedUnplayed(const IEventUserProgress& run) {
    return !run.IsEventStarted && run.EndTime() != DateTime::Min && run.IsEventTimeOver();
}
std::string FinishedText() { return LocalizationData::GetLocalizedString(Localize::FINISHED_TEXT); }
std::string TextOf(TimeSpan left) { return left > TimeSpan() ? Extensions::FormatTimeSpan(left) : FinishedText(); }

}
