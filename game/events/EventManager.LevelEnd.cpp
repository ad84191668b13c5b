#include "game/events/EventManager.h"
#include "engine/data/Json.h"
#include "engine/data/Preferences.h"
#include "game/board/BoardManager.h"
#include "game/foundation/constants/PreferenceKeys.h"
#include "game/playerdata/record/UserLevelPlayData.h"

void EventManager::SaveGameEndProgressForSaveState() {
    Preferences::SetText(Constants::PlayerPrefsKeys::GAME_END_PROGRESS_FOR_SAVE_STATE,
                         ToJson(*BoardManager::Instance->LevelPlayData));
}
