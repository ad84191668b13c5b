/*
 * Answers yes or no to what is taught, open or still to be explained on a level. The levels come
 * from the tutorial catalogue, the rest from experiments, preferences and the player's record.
 * These functions only read that state; marking something as seen or collected is left to others.
 */
#include "game/tutorial/FTUERules.h"

#include "engine/data/Preferences.h"
#include "game/board/BoardManager.h"
#include "game/events/trainrace/TrainRaceLogic.h"
#include "game/experiments/ExperimentHelper.h"
#include "game/match/LevelEvents.h"
#include "game/playerdata/ServerDataConfig.h"
#include "game/playerdata/record/ConstantUpdatedData.h"
#include "game/playerdata/record/CurrentUpdatedData.h"
#include "game/playerdata/record/ServerData.h"
#include "game/tutorial/FTUE.h"
#include "game/tutorial/FTUEManager.h"

namespace FTUERules {

using FTUEManager::GetFTUEByName;

using ServerDataConfig::Player;

// A tutorial that the catalogue lacks belongs to no level.
bool IsLevelOf(FTUENames tutorial, int level) {
    const Shared<FTUE> record = GetFTUEByName(tutorial);
    return record && record->Level == level;
}

bool HasFTUEInLevel(int level) try {
    const List<int> levels{GetFTUEByName(FTUENames::MATCH_CARD)->Level, GetFTUEByName(FTUENames::DRAW_CARD)->Level,
                           GetFTUEByName(FTUENames::STREAK_INTRO)->Level};
    return levels.Contains(level);
} catch (const MissingReference& problem) {
    // One missing record spoils the whole answer: it is false even if one of the other two is on
    // this level.
    LevelEvents::LogTrouble("HasFTUEInLevel", problem.what());
    return false;
}

bool CheckStreakIsUnlocked(int level) {
    const Shared<FTUE> tutorial = GetFTUEByName(FTUENames::STREAK_INTRO);
    // The streak is open on the level that teaches it, the wild card only after it: with both at
    // level 3, the streak opens on 3 and the wild card on 4.
    return !tutorial || level >= tutorial->Level;
}

bool IsWildCardEnabled(int level) {
    const Shared<FTUE> tutorial = GetFTUEByName(FTUENames::WILD_CARD);
    return !tutorial || level > tutorial->Level;
}

bool HasTalonCard(int level) { return ExperimentHelper::HasTalonCard(level); }
bool ShouldShowWallet(int level) { return ExperimentHelper::ShouldShowWallet(level); }

bool ShouldShowHint(int level) {
    // The board's own wish counts as well, but there may be no board yet, so its instance is
    // checked first.
    return ExperimentHelper::ShouldShowHint(level) || (BoardManager::Instance && BoardManager::Instance->ShouldShowHint);
}

bool ShouldShowCreditFTUE(int level) {
    return ExperimentHelper::ShouldShowCreditFTUE(level) && Preferences::GetInt("IsCreditTutorialCompleted") == 0;
}

bool CheckPointCredits(int level) {
    // The bonus is remembered for each level apart: level 12 has the key
    // "IsCheckPointBonusCollected12".
    return ExperimentHelper::GetLevelCheckPointCreditsHelper(level) &&
           ServerDataConfig::Data()->CurrentData->CheckPointClearIndex == 0 &&
           Preferences::GetInt("IsCheckPointBonusCollected" + std::to_string(level)) == 0;
}

bool ShouldShowPlayOnPopupFTUE() { return !Player().hasUserSeenPlayOnPopup; }

bool ShouldShowTrainRaceTicketFTUE() { return TrainRaceLogic::IsRaceActive() && !Player().hasSeenTrainRaceTicketFTUEOnce; }

}
