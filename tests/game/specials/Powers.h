#pragma once

#include <string>

#include "game/playerdata/ServerDataConfig.h"
#include "game/playerdata/record/ConstantUpdatedData.h"
#include "game/playerdata/record/PowersData.h"
#include "game/playerdata/record/ServerData.h"
#include "tests/game/board/Table.h"

// For tests of undo, the wild card and +5.
namespace Powers {

using ServerDataConfig::Player;
inline int& Coins() { return Player().TotolCoins; }
inline int& Undos() { return ServerDataConfig::UndoData()->Counts; }
inline int& Wilds() { return ServerDataConfig::WildCardData()->Counts; }
inline int& Fives() { return ServerDataConfig::ExtraCardData()->Counts; }

// A layout of cards side by side, 2 to 8, of which the first can be played; with `more` of the test's own.
std::string Row(int cards, int talon, const std::string& more = "");

// Until nothing moves any more.
void Rest(Table& table);
// Each by a tap, and then at rest
void Play(Table& table, int slot);
void Draw(Table& table);
void PlayWild(Table& table);
void Undo(Table& table);
// The meter is one card short of this reward, a StreakReward::Kind. The slots 1 to 4 have ranks in a row.
void FillMeterFor(Table& table, int reward, int value);

}
