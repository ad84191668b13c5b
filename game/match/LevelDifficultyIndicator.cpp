/*
 * Works out whether a level is medium, hard, super hard or a bonus, and which reward multiplier
 * follows from that. While the league runs, the endings of the round number decide, otherwise the
 * lists in the remote configuration do. The public methods choose between these two ways and share
 * the helpers, so a change to a helper alters both the look and the pay.
 */
#include "game/match/LevelDifficultyIndicator.h"

#include "game/events/EventManager.h"
#include "game/events/vezavorerez/VezavOrerezEvent.h"
#include "game/foundation/Enlist.h"
#include "game/playerdata/Ask.h"
#include "game/playerdata/FirebaseConfig.h"
#include "game/playerdata/ReportToDevelopers.h"
#include "game/playerdata/ServerDataConfig.h"
#include "game/playerdata/remoteconfig/LevelManipulation.h"
#include "game/playerdata/remoteconfig/StaticRemoteData.h"

COMPONENT(LevelDifficultyIndicator);

// Lets other code ask for the multiplier through Ask, without including this class.
ENLIST(Ask::RewardMultiplierOfLevel,
       [](int level) { return LevelDifficultyIndicator::Instance->GetLevelDifficultyMultyRewardMultiplier(level); });

static const FirebaseData::LevelDifficulty& Config() {
    return *FirebaseConfig::Instance->FirebaseStaticData->LevelManipulationData->LevelDifficulty;
}

void LevelDifficultyIndicator::OnCreate() {
    // The first one stays as Instance, and one created while it exists is destroyed.
    if (Instance)
        SceneObject::Destroy(*this);
    else
        Instance = this;
}

// Round 12 ends with 2 and with 12.
static bool RoundEndsWithAny(int round, const List<int>& endings) {
    // The endings are compared as text: 112 ends with 12 and with 2, but 21 does not end with 2.
    std::string text = std::to_string(round);
    for (int ending : endings)
        if (text.ends_with(std::to_string(ending))) return true;
    return false;
}

// In the league the round decides, apart from bonus levels.
static LevelDifficulty DifficultyInLeague(int level, int round) {
    // The bonus check uses the level while the endings below use the round, so the two numbers
    // must not be swapped.
    if (Config().IsBonusLevel(level)) return LevelDifficulty::BONUS;
    Shared<VezavOrerezEvent> league = EventManager::Instance ? EventManager::Instance->GetVezavOrerezEvent() : nullptr;
    // Without a league event there are no endings to compare, so the level counts as ordinary.
    if (!league) return LevelDifficulty::MEDIUM;
    // Super hard comes before hard because the endings can overlap: with 12 as super hard and 2 as
    // hard, round 12 is super hard and round 22 is hard.
    if (RoundEndsWithAny(round, league->SuperHardLevelEndingWith)) return LevelDifficulty::SUPER_HARD;
    if (RoundEndsWithAny(round, league->HardLevelEndingWith)) return LevelDifficulty::HARD;
    return LevelDifficulty::MEDIUM;
}

static LevelDifficulty DifficultyOfMainLevel(int level) {
    // The first list that names the level wins, so a level in several lists counts as hard before
    // super hard, and as either before bonus.
    if (Config().IsHardLevel(level)) return LevelDifficulty::HARD;
    if (Config().IsSuperHardLevel(level)) return LevelDifficulty::SUPER_HARD;
    if (Config().IsBonusLevel(level)) return LevelDifficulty::BONUS;
    return LevelDifficulty::MEDIUM;
}

LevelDifficulty LevelDifficultyIndicator::GetLevelDifficulty() try {
    if (!ServerDataConfig::IsVezavOrerezRunning()) return DifficultyOfMainLevel(ServerDataConfig::CurrentLevelIndex());
    return DifficultyInLeague(ServerDataConfig::CurrentVezavOrerezlevelIndex(), ServerDataConfig::CurrentVezavOrerezRoundIndex());
} catch (const std::exception& problem) {
    ReportToDevelopers("GetLevelDifficulty", problem);
    // The screens still get a usable answer after a failure, that of an ordinary level.
    return LevelDifficulty::MEDIUM;
}

LevelDifficulty LevelDifficultyIndicator::GetLevelDifficulty(int levelNumber) {
    // In the league the given number serves as both level and round. Exceptions reach the caller
    // here, unlike in the overload without a number.
    return ServerDataConfig::IsVezavOrerezRunning() ? DifficultyInLeague(levelNumber, levelNumber)
                                                    : DifficultyOfMainLevel(levelNumber);
}

int LevelDifficultyIndicator::GetLevelDifficultyMultyRewardMultiplier(LevelDifficulty levelDifficulty) {
    switch (levelDifficulty) {
        case LevelDifficulty::HARD: return Config().HardLevelRewardMultiplier;
        case LevelDifficulty::SUPER_HARD: return Config().SuperHardLevelRewardMultiplier;
        case LevelDifficulty::BONUS: return Config().BonusLevelRewardMultiplier;
        // Ordinary levels pay the plain reward, as does EASY, which the helpers above don't
        // return.
        default: return 1;
    }
}

int LevelDifficultyIndicator::GetLevelDifficultyMultyRewardMultiplier(int currentLevel) try {
    return GetLevelDifficultyMultyRewardMultiplier(
        ServerDataConfig::IsVezavOrerezRunning()
            ? DifficultyInLeague(currentLevel, ServerDataConfig::CurrentVezavOrerezRoundIndex())
            : DifficultyOfMainLevel(currentLevel));
} catch (const std::exception& problem) {
    ReportToDevelopers("GetLevelDifficultyMultyRewardMultiplier", problem);
    // A failure leaves the reward as it is instead of wiping it out.
    return 1;
}
