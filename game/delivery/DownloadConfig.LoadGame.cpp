/*
 * Decides at start whether the player returns to an interrupted level or goes to the home screen.
 * LoadGame reads the saved state, lets ObjectionTo look for a reason against it, and loads exactly
 * one of the two scenes. A refused state is logged with its reason, and the save mark is cleared
 * on the way to the home screen.
 */
#include "engine/data/Preferences.h"
#include "game/analytics/AnalyticsSDK.h"
#include "game/attempt/GameStateHelper.h"
#include "game/attempt/GameStateManager.h"
#include "game/delivery/DownloadConfig.h"
#include "game/events/davi/DaviDailyPuzzleController.h"
#include "game/foundation/constants/PreferenceKeys.h"
#include "game/foundation/constants/Screens.h"
#include "game/playerdata/ServerDataConfig.h"
#include "game/startup/ProcessConfig.h"

namespace Keys = Constants::PlayerPrefsKeys;

// What speaks against going on with the level that was interrupted; empty when nothing does.
static std::string ObjectionTo(const GameStateData& saved) {
    // The first objection wins and is the one that gets logged, so the order decides what the
    // analytics show.
    if (ServerDataConfig::CurrentLevelIndex() != saved.LevelIndex) return "level mismatch";
    // Whatever goes wrong in that level, it does so twice at most.
    if (saved.RestoreCount > 1) return "Max restore limit reached";
    if (GameStateHelper::CheckFileExpired(saved.SaveStateTime, Preferences::GetInt(Keys::DAVI_LEVEL_SAVE_STATE) == 1))
        return "file expired";
    // Comes last, once level, restore count and age have passed.
    return GameStateManager::ValidateHash() ? "" : "Invalid hash";
}

void DownloadConfig::LoadGame() {
    const bool isSaved = Preferences::GetInt(Keys::GAME_STATE_SAVE_SUCCESS) == 1;
    const Shared<GameStateData> saved = GameStateManager::GetData();
    // The data is read only when the mark says that a save succeeded; otherwise the pointer isn't
    // touched.
    const std::string objection = isSaved ? ObjectionTo(*saved) : "";
    if (isSaved && objection.empty()) {
        // A state that fails here is reset, yet the level scene still loads; these two checks
        // don't lead to the home screen. The board is examined only if the state as a whole is
        // valid.
        if (!GameStateManager::IsGameStateValid())
            GameStateManager::ResetSaveState("invalid_game_state");
        else if (GameStateManager::IsInvalidBoard(*saved))
            GameStateManager::ResetSaveState("invalid_board");
        // Handed over before the scene loads, so the controller knows which kind of level is
        // coming.
        DaviDailyPuzzleController::SetIsDaviPuzzleLevel(Preferences::GetInt(Keys::DAVI_LEVEL_SAVE_STATE) == 1);
        return ProcessConfig::Instance->LoadScene(Constants::SceneName::ZOVORAZI, false);
    }
    // A player with nothing saved takes this way too, and without an event, as nothing was
    // refused.
    if (isSaved)
        AnalyticsSDK::LogActivityEvent("save_state",
                                       AnalyticsSDK::GetProperties("load_data", {}, {}, {}, {}, 0, {}, objection));
    // Cleared so that the next start doesn't take up the refused state again.
    Preferences::SetInt(Keys::GAME_STATE_SAVE_SUCCESS, 0);
    ProcessConfig::Instance->LoadScene(Constants::SceneName::DASHBOARD, false);
}
