#pragma once

#include <string>

#include "game/playerdata/remoteconfig/SpecialPowers.h"

namespace FirebaseData {
struct PrizeBasketRewardsPerLevel;
}

// What rewards are called and how they are shown. Their names stand in Constants::Rewards, their table in RewardKind.cpp.
namespace RewardHelper {

bool IsRewardTypeCoin(const std::string& rewardName);
bool IsRewardTypeInfiniteLife(const std::string& rewardName);
bool IsRewardTypeJigsawPuzzlePiece(const std::string& rewardName);
bool IsRewardTypeStampEnvelope(const std::string& rewardName);
bool IsRewardTypeChest(const std::string& rewardName);
bool IsRewardTypeBundle(const std::string& rewardName);
bool IsTimedReward(const std::string& rewardName);      // its quantity is seconds
std::string RewardType(const std::string& rewardName);  // for analytics: "timed" or "inventory"
// The number under which old lists keep it. Most names have none: pay by name.
FirebaseData::SpecialPowers GetSpecialPower(const std::string& rewardName);

// How a quantity is written. A count is "x3" in all of them.
enum class Label {
    Minutes,  // "90m", "2.5K"
    OneUnit,  // "2h", "2.5K"
    Chest     // as Minutes, with a smaller "m" and "x"
};
std::string GetDisplayCount(const std::string& rewardName, int quantity, Label label = Label::Minutes);
// Coins look alike under all their names; ImageHelper has their heaps of six sizes.
std::string IconOf(const std::string& rewardName);

FirebaseData::PrizeBasketRewardsPerLevel GetPrizeBasketRewardsForCurrentLevel(int level);

}

// The sprite of a reward's name; empty when there is no such reward.
namespace ImageHelper {

std::string GetImageForStoreReward(const std::string& rewardName);
inline std::string GetImageForZuziruzUzazuReward(const std::string& rewardName) { return GetImageForStoreReward(rewardName); }

}
