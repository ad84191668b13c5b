#include "game/events/EventManager.h"
#include "engine/data/Json.h"
#include "engine/data/Preferences.h"
#include "game/board/BoardManager.h"
#include "game/foundation/Enlist.h"
#include "game/foundation/TimeManager.h"
#include "game/foundation/constants/PreferenceKeys.h"
#include "game/playerdata/Ask.h"
#include "game/playerdata/FirebaseConfig.h"
#include "game/playerdata/record/UserLevelPlayData.h"

void EventManager::SaveGameEndProgressForSaveState() {
    Preferences::SetText(Constants::PlayerPrefsKeys::GAME_END_PROGRESS_FOR_SAVE_STATE,
                         ToJson(*BoardManager::Instance->LevelPlayData));
}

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
