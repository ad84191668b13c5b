#pragma once

// Limits of the rules, and what holds where the configuration says nothing.

namespace Constants::Limit {
inline constexpr auto MaxDailyBonusReward = 15;
inline constexpr auto MaxLevels = 13500;
inline constexpr auto IdleTimeInSecondsToCompleteAnimation = 8;
inline constexpr auto StreakTimeInSecondsToCompleteAnimation = 1;
inline constexpr auto RopeAnimationCompleteTimeInSeconds = 4;
inline constexpr auto AdCoinRewardAnimationTimeInSeconds = 2;
inline constexpr auto MaxRestoreLevelCount = 2;
inline constexpr auto GameStateFileExpiryInDays = 7;
inline constexpr auto DaviGameStateFileExpiryInDays = 1;
inline constexpr auto GameStateStartLevel = 12;
inline constexpr auto MaxGiveUpRewardsToBeShown = 5;
inline constexpr auto CoinRewardAnimationTime = 2.5f;       // seconds
inline constexpr auto InventoryRewardAnimationTime = 1.5f;  // seconds
inline constexpr auto GlobalLeaderboardPageRows = 6;
inline constexpr auto DaviNotifPromptLevelCap = 20;
}

namespace Constants::DefaultValue {
inline constexpr auto PopupScore = 900;      // the score of an auto-open popup without a configured score
inline constexpr auto FirstBonusLevel = 20;  // the rating popup is not offered before this level
inline constexpr auto DATE_FORMAT = "yyyy-MM-dd";
}
