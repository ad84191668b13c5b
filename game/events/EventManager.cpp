#include "game/events/EventManager.h"

#include <numeric>

#include "engine/data/Random.h"
#include "engine/scene/Stage.h"
#include "game/events/IEvent.h"
#include "game/foundation/Enlist.h"
#include "game/foundation/TimeManager.h"
#include "game/foundation/constants/Size.h"
#include "game/playerdata/Ask.h"
#include "game/playerdata/FirebaseConfig.h"
#include "game/playerdata/ServerDataConfig.h"
#include "game/playerdata/record/ConstantUpdatedData.h"
#include "game/playerdata/record/EventUserProgressCollection.h"

COMPONENT(EventManager);

ENLIST(TimeManager::OnShowEvents, [] {
    if (EventManager::Instance) EventManager::Instance->VerifyRunningEvents();
});
ENLIST(TimeManager::OnHideEvents, [] {
    if (EventManager::Instance) EventManager::Instance->HideRunningEvents();
});
ENLIST(FirebaseConfig::OnRestoreBegins, [] {
    if (EventManager::Instance) EventManager::Instance->Reset();
});
ENLIST(Ask::IsEventRunning,
       [](const std::string& id) { return EventManager::Instance && EventManager::Instance->IsEventRunning(id); });
ENLIST(Ask::RunningLeague, [] { return EventManager::Instance ? EventManager::Instance->GetVezavOrerezEvent() : nullptr; });
ENLIST(Ask::HasEventManager, [] { return bool(EventManager::Instance); });

void EventManager::OnCreate() {
    if (Instance) return SceneObject::Destroy(Object());
    Instance = this;
    Object().SetParent(Stage::Kept());
    ResetAvtarsList();
}

void EventManager::Reset() {
    AllEvents.clear();
    CurrentRunningEvents.clear();
    previousRunningEvents.clear();
}

FirebaseData::EventUserProgressCollection& EventManager::AllProgress() {
    auto& progress = ServerDataConfig::Player().UserEventProgressList;
    if (!progress) progress = MakeShared<FirebaseData::EventUserProgressCollection>();
    return *progress;
}

Shared<IEventUserProgress> EventManager::StoredProgress(const std::string& id) { return AllProgress().GetDetailsForEvent(id); }

Shared<IEvent> EventManager::FindRunning(const std::string& id) const {
    return CurrentRunningEvents.Find([&](const Shared<IEvent>& event) { return event->Id == id; });
}

Shared<IEvent> EventManager::FindEnabled(const std::string& id) const {
    return AllEvents.Find([&](const Shared<IEvent>& event) { return event->IsEnabled && event->Id == id; });
}

void EventManager::ResetAvtarsList() {
    zerirarCastleAvatarNumbers.resize(Constants::Size::NO_OF_AVTARS);
    std::iota(zerirarCastleAvatarNumbers.begin(), zerirarCastleAvatarNumbers.end(), 1);
}

int EventManager::GetRandomAvatarNumber() {
    if (zerirarCastleAvatarNumbers.empty()) return -1;
    const int number = zerirarCastleAvatarNumbers[Random::Range(0, zerirarCastleAvatarNumbers.Count())];
    RemoveAvtarNumber(number);
    return number;
}
