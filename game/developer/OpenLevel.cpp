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

static const bool isWordKnown = (Journey::Register("level", OpenLevel), true);
