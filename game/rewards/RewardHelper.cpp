#include "game/rewards/RewardHelper.h"

#include <fmt/format.h>

#include <stdexcept>

#include "game/analytics/AnalyticsSDK.h"
#include "game/foundation/Money.h"
#include "game/foundation/TimeFormatHelper.h"
#include "game/foundation/constants/AnalyticsWords.h"
#include "game/foundation/constants/Rewards.h"
#include "game/foundation/constants/Time.h"
#include "game/localization/LocalizationData.h"
#include "game/playerdata/FirebaseConfig.h"
#include "game/playerdata/remoteconfig/Economy.h"
#include "game/playerdata/remoteconfig/LevelManipulation.h"
#include "game/playerdata/remoteconfig/StaticRemoteData.h"
#include "game/rewards/RewardKind.h"

using namespace Constants::Rewards;

static bool Is(const std::string& rewardName, RewardKind::Sort sort) { return RewardKind::Of(rewardName).Is == sort; }

bool RewardHelper::IsRewardTypeCoin(const std::string& rewardName) { return Is(rewardName, RewardKind::Coins); }
bool RewardHelper::IsRewardTypeInfiniteLife(const std::string& rewardName) { return rewardName == INFINITE_LIFE; }
bool RewardHelper::IsRewardTypeJigsawPuzzlePiece(const std::string& rewardName) {
    return Is(rewardName, RewardKind::PuzzlePiece);
}
bool RewardHelper::IsRewardTypeStampEnvelope(const std::string& rewardName) { return Is(rewardName, RewardKind::Envelope); }
bool RewardHelper::IsRewardTypeChest(const std::string& rewardName) { return Is(rewardName, RewardKind::Chest); }
bool RewardHelper::IsRewardTypeBundle(const std::string& rewardName) { return Is(rewardName, RewardKind::Bundle); }
bool RewardHelper::IsTimedReward(const std::string& rewardName) { return Is(rewardName, RewardKind::Timed); }
std::string RewardHelper::RewardType(const std::string& rewardName) {
    namespace PreBooster = Constants::AnalyticsConstants::PreBooster;
    return IsTimedReward(rewardName) ? PreBooster::TIMED : PreBooster::INVENTORY;
}

FirebaseData::SpecialPowers RewardHelper::GetSpecialPower(const std::string& rewardName) {
    if (rewardName == COIN_1) return FirebaseData::SpecialPowers::Coins;
    const RewardKind& kind = RewardKind::Of(rewardName);
    const bool hasNumber = kind.Is == RewardKind::Stock || kind.Is == RewardKind::PuzzlePiece || rewardName == INFINITE_LIFE;
    return hasNumber ? kind.Id : FirebaseData::SpecialPowers::None;
}

std::string RewardHelper::GetDisplayCount(const std::string& rewardName, int quantity, Label label) {
    if (IsRewardTypeCoin(rewardName)) return Money::ToMoney(quantity, true);
    if (!IsTimedReward(rewardName)) return fmt::format("{}{}", label == Label::Chest ? "<size=40>x</size>" : "x", quantity);
    if (label == Label::OneUnit) return TimeFormatHelper::ToTimeText(quantity);
    const int minutes = quantity / Constants::Time::SECONDS_IN_A_MINUTE;
    const std::string unit = LocalizationData::GetLocalizedString(Localize::TIME_MINUTE);
    return label == Label::Chest ? fmt::format("{}<size=35>{}</size>", minutes, unit) : std::to_string(minutes) + unit;
}

static std::string ThemedIcon(const RewardKind& kind) {
    std::string icon = kind.Icon;
    RewardKind::Themes(kind, icon);
    return icon;
}

std::string RewardHelper::IconOf(const std::string& rewardName) {
    return ThemedIcon(RewardKind::Of(IsRewardTypeCoin(rewardName) ? COINS : rewardName));
}

std::string ImageHelper::GetImageForStoreReward(const std::string& rewardName) {
    return Is(rewardName, RewardKind::Unknown) ? "" : ThemedIcon(RewardKind::Of(rewardName));
}

FirebaseData::PrizeBasketRewardsPerLevel RewardHelper::GetPrizeBasketRewardsForCurrentLevel(int level) {
    using Prizes = FirebaseData::PrizeBasketRewardsPerLevel;
    std::string type;
    try {
        // Not the economy of the level to come, which may be a bonus level: that has no baskets.
        const auto& config = FirebaseConfig::Instance->FirebaseStaticData;
        type = config->LevelManipulationData->PrizeBasketLevels.GetLevelType(level);
        const Prizes* prizes = config->EconomyData->PrizeBasketRewards.Find([&](const Prizes& one) { return one.Type == type; });
        if (!prizes) throw std::runtime_error("No basket of this type");
        return *prizes;
    } catch (...) {
        AnalyticsSDK::LogException("GetPrizeBasketRewardsForCurrentLevel", std::to_string(level), type);
        return Prizes::DefaultRewardDetails();
    }
}
