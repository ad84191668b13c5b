#include "game/board/ZovOrazi.h"

#include "engine/scene/Stage.h"
#include "game/attempt/PlayingHandle.h"
#include "game/board/BoardManager.h"
#include "game/board/LevelData.h"
#include "game/hud/BoardLabels.h"
#include "game/hud/CoinCounter.h"
#include "game/hud/GameUIManager.h"
#include "game/hud/PlayingUI.h"
#include "game/hud/TalonTray.h"
#include "game/match/GameManager.h"
#include "game/match/LevelManipulator.h"
#include "game/match/StreakRewardManager.h"
#include "game/specials/boosters/BoosterManager.h"
#include "game/specials/pluscards/ZovoraziPlusCards.h"
#include "game/specials/wildcard/ZovoraziWildCard.h"
#include "game/tutorial/FirstTimeUserInterface.h"

COMPONENT(ZovOrazi);

// What one of them can't do is reported, and the level begins all the same.
template <class T>
static void Start(void (T::*start)()) {
    Stage::Guard(*T::Instance, "the level's start", [&] { ((*T::Instance).*start)(); });
}

void ZovOrazi::OnStart() {
    ::Start(&LevelData::DecideResume);
    ::Start(&FirstTimeUserInterface::LevelStart);
    ::Start(&GameManager::LevelStart);
    ::Start(&LevelManipulator::LevelStart);
    ::Start(&StreakRewardManager::LevelStart);
    ::Start(&BoardManager::LevelStart);
    ::Start(&BoosterManager::LevelStart);
    ::Start(&GameManager::ReportLevelStart);
    ::Start(&PlayingHandle::LevelStart);
    ::Start(&PlayingUI::LevelStart);
    ::Start(&CoinCounter::LevelStart);
    ::Start(&TalonTray::LevelStart);
    ::Start(&BoardLabels::LevelStart);
    ::Start(&GameUIManager::LevelStart);
    ::Start(&ZovoraziWildCard::LevelStart);
    ::Start(&ZovoraziPlusCards::LevelStart);
    ::Start(&LevelData::SetUp);
}
