#include "game/events/vezavorerez/VezavOrerezEventController.h"

#include "engine/data/Problem.h"
#include "game/content/EventDownloadManager.h"
#include "game/events/EventManager.h"
#include "game/events/vezavorerez/LeagueReport.h"
#include "game/events/vezavorerez/VezavOrerezEvent.h"
#include "game/events/vezavorerez/VezavOrerezEventUserProgress.h"
#include "game/events/vezavorerez/VezavOrerezLeaderboardService.h"
#include "game/events/vezavorerez/VezavOrerezUIController.h"
#include "game/foundation/EventClock.h"
#include "game/foundation/constants/AnalyticsEvents.h"
#include "game/foundation/constants/Events.h"
#include "game/match/PersonalizerLevelTuning.h"
#include "game/playerdata/ServerConfig.h"
#include "game/playerdata/ServerDataConfig.h"
#include "game/playerdata/record/Areas.h"
#include "game/playerdata/record/ConstantUpdatedData.h"
#include "game/playerdata/record/CurrentUpdatedData.h"
#include "game/playerdata/record/EventUserProgressCollection.h"
#include "game/playerdata/record/ServerData.h"

COMPONENT(VezavOrerezEventController);

using namespace LeagueReport;
using ServerDataConfig::CurrentLevelIndex;
using ServerDataConfig::IsVezavOrerezRunning;
namespace League = Constants::Event::VezavOrerez;

static constexpr int MissedActivityWindowDays = 15;

static Shared<VezavOrerezEventUserProgress> StoredProgress() {
    const auto& events = ServerDataConfig::Player().UserEventProgressList;
    return events ? events->VezavOrerez : nullptr;
}

Ref<VezavOrerezButtonController> VezavOrerezEventController::EventIconButton() const {
    return UIController->EventIconButtonController;
}

// ---- The definition and the player's progress ----

Shared<VezavOrerezEvent> VezavOrerezEventController::GetEvent() {
    if (!vezavOrerezEvent && EventManager::Instance) vezavOrerezEvent = EventManager::Instance->GetVezavOrerezEvent();
    return vezavOrerezEvent;
}

Shared<VezavOrerezEvent> VezavOrerezEventController::GetEventFromAllEvents() {
    return EventManager::Instance ? EventManager::Instance->GetVezavOrerezEventFromAllEvents() : nullptr;
}

Shared<VezavOrerezEventUserProgress> VezavOrerezEventController::GetUserEventProgress() const try {
    return vezavOrerezEvent ? vezavOrerezEvent->VezavOrerezProgress() : StoredProgress();
} catch (...) {
    Failure("VezavOrerezEventController.GetUserEventProgress", Presences({{"vezavOrerezEvent", vezavOrerezEvent}}),
            Presences({{"serverConfig", ServerConfig::Instance}}));
    return nullptr;
}

int VezavOrerezEventController::GetPlayerRank() const {
    const auto progress = GetUserEventProgress();
    return progress ? progress->CurrentRank : -1;
}

// ---- Who may play ----

bool VezavOrerezEventController::IsUserEligibleForEventByData() {
    if (IsVezavOrerezRunning()) return true;
    const auto league = GetEventFromAllEvents();
    const int unlockLevel = league ? league->GetEventUnlockLevel() : -1;
    return unlockLevel != -1 && CurrentLevelIndex() >= unlockLevel;
}

bool VezavOrerezEventController::IsEventInRunnableWindow() try {
    return GetEvent() && vezavOrerezEvent->RemainingPlayableEventTime() > TimeSpan();
} catch (...) {
    Failure("VezavOrerezEventController.IsEventInRunnableWindow", Presences({{"event", vezavOrerezEvent}}));
    return false;
}

bool VezavOrerezEventController::IsUserEligibleForEvent() {
    const auto& downloads = EventDownloadManager::Instance;
    const bool hasScreens = downloads && downloads->IsLabelDownloaded(League::AddressableLabel);
    return IsUserEligibleForEventByData() && hasScreens && IsEventInRunnableWindow();
}

bool VezavOrerezEventController::IsPlayerFulfilledAreaRequirements() try {
    if (!GetEvent()) return false;
    const ServerDataConfig::Areas& area = *ServerDataConfig::Data()->Area;
    const int last = vezavOrerezEvent->GetEventUnlockBundleIndex();
    return last < area.CurrentAreaUnlockedIndex || (last == area.CurrentAreaUnlockedIndex && area.IsAreaCompleted);
} catch (...) {
    Failure("VezavOrerezEventController.IsPlayerOnFinalArea", "areaIndex=null");
    return false;
}

bool VezavOrerezEventController::IsEventEnabledForUser() {
    return IsVezavOrerezRunning() || (IsUserEligibleForEvent() && IsPlayerFulfilledAreaRequirements());
}

bool VezavOrerezEventController::CanUserJoin() {
    return IsUserEligibleForEventByData() && IsEventInRunnableWindow() && IsPlayerFulfilledAreaRequirements();
}

// ---- A player who stayed away ----

bool VezavOrerezEventController::HasUserMissedActivityWindow() {
    constexpr auto where = "VezavOrerezEventController.HasUserMissedActivityWindow";
    const auto progress = StoredProgress();
    const auto end = progress ? DateTime::Parse(progress->EventEndTimeInUTCString) : std::nullopt;
    // By the game's clock: a device that runs weeks ahead must not cost the player a running week.
    if (!end || end->AddDays(MissedActivityWindowDays) >= EventClock::UtcNow()) return false;
    AnalyticsSDK::LogActivityEvent(
        Constants::AnalyticsEvents::DEV_EVENT,
        {.kingdom = where,
         .phylum = "Missed Vezav Orerez reward",
         .analyticsClass = fmt::format("User returned after more than {} days.", MissedActivityWindowDays),
         .order = AnalyticsSDK::NowText()});
    return true;
}

// Or the next level would be dealt as another try of the last one.
void VezavOrerezEventController::LeaveRoundsBehind() {
    ServerDataConfig::Data()->CurrentData->TurnToNextLevel();
    if (const auto& tuning = ServerDataConfig::Data()->PersonalizedLevelTuningDetails) tuning->ForgetLevels();
}

void VezavOrerezEventController::ResetEvent() try {
    StopTimer();
    UIController->DespawnEventIconButton();
    EventManager::AllProgress().RemoveDetailsForEvent(League::Id);
    LeaveRoundsBehind();
    vezavOrerezEvent = nullptr;
    EventManager::Instance->VerifyRunningEvents();
} catch (...) {
    Failure("VezavOrerezEventController.ResetEvent");
}
