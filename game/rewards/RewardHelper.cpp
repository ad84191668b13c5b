#include "game/rewards/RewardHelper.h"

#include <fmt/format.h>

#include <map>
#include <set>
#include <stdexcept>

#include "game/analytics/AnalyticsSDK.h"
#include "game/foundation/Money.h"
#include "game/foundation/constants/Rewards.h"
#include "game/foundation/constants/Time.h"
#include "game/playerdata/FirebaseConfig.h"
#include "game/playerdata/remoteconfig/Economy.h"
#include "game/playerdata/remoteconfig/LevelManipulation.h"
#include "game/playerdata/remoteconfig/StaticRemoteData.h"

using namespace Constants::Rewards;

bool RewardHelper::IsRewardTypeCoin(const std::string& rewardName) {
    static const std::set<std::string> names = {COINS, COIN_1, COIN_2, COIN_3, COIN_4, COIN_5, COIN_6};
    return names.contains(rewardName);
}

bool RewardHelper::IsTimedReward(const std::string& rewardName) {
    static const std::set<std::string> names = {INFINITE_DICE, INFINITE_SLICER, INFINITE_WINDMILL, X2, NO_ADS, INFINITE_LIFE};
    return names.contains(rewardName);
}

std::string RewardHelper::GetDisplayCount(const std::string& rewardName, int quantity) {
    if (IsTimedReward(rewardName)) return fmt::format("{}m", quantity / Constants::Time::SECONDS_IN_A_MINUTE);
    return IsRewardTypeCoin(rewardName) ? Money::ToMoney(quantity, true) : fmt::format("x{}", quantity);
}

std::string RewardHelper::IconOf(const std::string& rewardName) {
    static const std::map<std::string, std::string> icons = {{UNDO, "undo"},
                                                             {WILD, "wild"},
                                                             {FIVE_CARDS, "five_cards"},
                                                             {LUCKY_DICE, "lucky_dice"},
                                                             {INFINITE_DICE, "lucky_dice"},
                                                             {SLICER, "slicer"},
                                                             {INFINITE_SLICER, "slicer"},
                                                             {WINDMILL, "windmill"},
                                                             {INFINITE_WINDMILL, "windmill"},
                                                             {INFINITE_LIFE, "heart"},
                                                             {NO_ADS, "no_ads"},
                                                             {JIGSAW_PUZZLE_PIECE, "puzzle"}};
    const auto found = icons.find(rewardName);
    return "icons/" + (found != icons.end() ? found->second : IsRewardTypeCoin(rewardName) ? "coins" : "gift");
}

FirebaseData::PrizeBasketRewardsPerLevel RewardHelper::GetPrizeBasketRewardsForCurrentLevel(int level) {
    using Prizes = FirebaseData::PrizeBasketRewardsPerLevel;
    std::string type;
    try {
        type = FirebaseConfig::Instance->FirebaseStaticData->LevelManipulationData->PrizeBasketLevels.GetLevelType(level);
        const Shared<FirebaseData::Economy> economy = FirebaseData::StaticRemoteData::GetEconomyData();
        const Prizes* prizes = economy->PrizeBasketRewards.Find([&](const Prizes& one) { return one.Type == type; });
        if (!prizes) throw std::runtime_error("No basket of this type");
        return *prizes;
    } catch (...) {
        AnalyticsSDK::LogException("GetPrizeBasketRewardsForCurrentLevel", std::to_string(level), type);
        return Prizes::DefaultRewardDetails();
    }
}
