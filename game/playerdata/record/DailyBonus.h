#pragma once

#include <string>

#include "engine/data/Fields.h"
#include "engine/data/List.h"

namespace ServerDataConfig {

struct DailyBonusStreakRewardItem {
    std::string rewardName;
    std::string rewardValue;

    FIELDS((rewardName, Style(EmptyAsNull)), (rewardValue, Style(EmptyAsNull)))
};

struct DailyBonusStreakReward {
    int streak = 0;
    List<DailyBonusStreakRewardItem> dailyBonusStreakRewardItems;

    FIELDS(streak, (dailyBonusStreakRewardItems, Style(EmptyAsNull)))
};

// The daily bonus: how many days in a row the player came back, and what those days gave.
struct DailyBonus {
    std::string LastLoginTime = "None";  // binary date text of the last collection
    std::string FirstDayLoginTime = "None";
    int LastStreakCount = 0;
    bool isDaillyBonusCollectButNotAdd = false;
    bool isDaillyBonusCollect2xButNotAdd = false;
    int BestStreak = 0;
    List<DailyBonusStreakReward> dailyBonusStreakRewards;  // at most 15, oldest first

    FIELDS(LastLoginTime, FirstDayLoginTime, LastStreakCount, isDaillyBonusCollectButNotAdd, isDaillyBonusCollect2xButNotAdd,
           BestStreak, (dailyBonusStreakRewards, Style(EmptyAsNull)))
};

}
