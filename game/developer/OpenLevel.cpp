#include "engine/Journey.h"
#include "engine/content/Templates.h"
#include "engine/time/Wait.h"
#include "game/developer/BuiltInPayloads.h"
#include "game/match/GameManager.h"
#include "game/playerdata/FirebaseConfig.h"
#include "game/playerdata/ServerConfig.h"
#include "game/playerdata/record/ConstantUpdatedData.h"
#include "game/playerdata/record/ServerData.h"

// A word for stories: `level 12` puts the player on that level and waits until it can be played.
static Task<> OpenLevel(std::string number) {
    FirebaseConfig::Instance->OnSplashSceneLoaded();
    UseBuiltInPayloads();
    ServerConfig::Instance->ServerData->ConstantData->CurrentLevelIndex = std::stoi(number);
    Templates::MakeScene("Scenes/ZovOrazi");
    co_await Until([] { return GameManager::Instance->Current_Game_State == Game_States::PLAY; });
}

// `moves 7` fails unless that many have been made in this level, also before it was resumed.
static Task<> ExpectMoves(std::string number) {
    const int moves = GameManager::Instance->moveNumber - 1;
    if (moves != std::stoi(number)) throw std::runtime_error("there were " + std::to_string(moves));
    co_return;
}

static const bool areWordsKnown = (Journey::Register("level", OpenLevel), Journey::Register("moves", ExpectMoves), true);
