#pragma once

#include <string>

#include "engine/data/Fields.h"
#include "engine/data/List.h"
#include "game/experiments/LapserGiftRewards.h"

namespace ServerDataConfig {

// A present that the game server gives to this player, with the words to show beside it.
struct RewardGrantData {
    std::string Id;
    bool IsRewardCollected = false;
    bool IsForEachRecord = false;  // the mark above only says that one of the player's records has had it
    std::string Header;
    std::string Description;
    List<LapserGiftRewards> Rewards;

    FIELDS((Id, Style(EmptyAsNull)), IsRewardCollected, IsForEachRecord, (Header, Style(EmptyAsNull)),
           (Description, Style(EmptyAsNull)), (Rewards, Style(EmptyAsNull)))
};

}
