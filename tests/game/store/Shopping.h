#pragma once

#include <gtest/gtest.h>

#include "game/analytics/AnalyticsSDK.h"
#include "game/playerdata/ServerDataConfig.h"
#include "game/playerdata/record/ConstantUpdatedData.h"
#include "game/playerdata/record/Harvest.h"
#include "game/playerdata/record/ServerData.h"
#include "game/store/StoreConfig.h"
#include "game/store/StoreUI.h"
#include "tests/Game.h"

// What a player does in the store, and what tests look at afterwards.
namespace Shopping {

using ServerDataConfig::Player;
inline ServerDataConfig::Harvest& Timers() { return *ServerDataConfig::Data()->HarvestData; }

void SetUpStore(Game& game);  // as the start of the game does
void TapWhenReady(Game& game, std::string_view nameOrText);
void AwaitRest(Game& game);
void LeaveStore(Game& game);  // which must be opening, without buying anything

void Ask(Game& game, const std::string& productId);  // up to the question of the service
void PayAndCollect(Game& game);                      // from there until the purchase is over

// The names of the tiles that are shown in one of the store's four places, without "dozarodev_"
std::string Tiles(const char* parent);

// "kingdom phylum class" of each event of this name, without the parts that it lacks
std::vector<std::string> Events(std::string_view name);
int Count(std::string_view name, const std::string& words);

}
