#pragma once

#include <string>

namespace FirebaseData {
struct PrizeBasketRewardsPerLevel;
}

// What rewards are called and how they are shown. Their names stand in Constants::Rewards.
namespace RewardHelper {

bool IsRewardTypeCoin(const std::string& rewardName);
bool IsTimedReward(const std::string& rewardName);  // its quantity is seconds

std::string GetDisplayCount(const std::string& rewardName, int quantity);  // "x3", "2.5K", "90m"
std::string IconOf(const std::string& rewardName);

FirebaseData::PrizeBasketRewardsPerLevel GetPrizeBasketRewardsForCurrentLevel(int level);

}
