#include <stdexcept>

#include "engine/Journey.h"
#include "engine/content/Templates.h"
#include "engine/time/Wait.h"
#include "game/developer/BuiltInPayloads.h"
#include "game/match/GameManager.h"
#include "game/playerdata/FirebaseConfig.h"
#include "game/playerdata/ServerConfig.h"
#include "game/playerdata/record/ConstantUpdatedData.h"
#include "game/playerdata/record/CurrentUpdatedData.h"
#include "game/playerdata/record/ServerData.h"
#include "game/tutorial/FTUE.h"
#include "game/tutorial/FTUEManager.h"
#include "game/tutorial/FirstTimeUserInterface.h"
#include "game/tutorial/SeenTutorials.h"

static void MakePlayerWhoKnowsAll() {
    FirebaseConfig::Instance->OnSplashSceneLoaded();
    UseBuiltInPayloads();
    SeenTutorials::AddAll();
}

static void Open(int level) {
    ServerConfig::Instance->ServerData->ConstantData->CurrentLevelIndex = level;
    Templates::MakeScene("Scenes/ZovOrazi");
}

static bool CanBePlayed() { return GameManager::Instance->Current_Game_State == Game_States::PLAY; }

// A word for stories: `level 12` puts the player on that level, past its tutorials, and waits until it can be played.
static Task<> OpenLevel(std::string number) {
    MakePlayerWhoKnowsAll();
    Open(std::stoi(number));
    co_await Until(CanBePlayed);
}

// `teach ROPE_CARD`: the player hasn't seen that tutorial. If it has a level, that opens, and the story goes on when the tutorial
// is there or the level can be played.
static Task<> Teach(std::string name) {
    const Shared<FTUE> tutorial = FTUEManager::GetFTUEByName(FTUEManager::GetFTUEName(name));
    if (!tutorial) throw std::runtime_error("there is no such tutorial");
    MakePlayerWhoKnowsAll();
    for (Shared<FTUE> step = tutorial; step; step = step->ftue) SeenTutorials::Forget(FTUEManager::GetFTUEName(step->FtueName));
    if (tutorial->Level < 1) co_return;
    ServerConfig::Instance->ServerData->CurrentData->AttemptNumber = 0;
    Open(tutorial->Level);
    co_await Until([] { return FirstTimeUserInterface::Instance->IsTutorialProcessing || CanBePlayed(); });
}

// `moves 7` fails unless that many have been made in this level, also before it was resumed.
static Task<> ExpectMoves(std::string number) {
    const int moves = GameManager::Instance->moveNumber - 1;
    if (moves != std::stoi(number)) throw std::runtime_error("there were " + std::to_string(moves));
    co_return;
}

static const bool areWordsKnown =
    (Journey::Register("level", OpenLevel), Journey::Register("teach", Teach), Journey::Register("moves", ExpectMoves), true);
