#include "game/specials/boosters/FreePeriod.h"
#include "engine/data/Preferences.h"
#include "game/analytics/AnalyticsSDK.h"
#include "game/dashboard/autoopen/DashboardAutoOpen.h"
#include "game/foundation/constants/AnalyticsEvents.h"
#include "game/foundation/constants/AnalyticsWords.h"
#include "game/foundation/constants/Rewards.h"
#include "game/playerdata/FirebaseData.h"
#include "game/playerdata/ServerDataConfig.h"
#include "game/playerdata/remoteconfig/Constants.h"
#include "game/specials/boosters/ZovoraziBoosters.h"

namespace Words = Constants::AnalyticsConstants;

// The first periods of the dice and the slicer, as the home screen's queue brings them.

static bool IsDue(Boosters kind) {
    const FreePeriod& gift = FreePeriod::Of(kind);
    const int from = (*FirebaseData::ConstantData()).*gift.TimerIndex;
    return from != -1 && ServerDataConfig::CurrentLevelIndex() >= from && Preferences::GetInt(gift.SeenKey) != 1;
}

static void LogLevelWinRewards(const std::string& rewardName, const char* rewardType, int coins, int rewardCount,
                               int totalCount) try {
    AnalyticsSDK::LogEconomyEvent(Constants::AnalyticsEvents::REWARD_GRANTED, rewardName, Words::Economy::EARN,
                                  AnalyticsSDK::BeforeAttempt({.kingdom = Words::LEVEL_WIN,
                                                               .analyticsClass = rewardType,
                                                               .value = rewardCount,
                                                               .value2 = float(coins),
                                                               .totalValue = totalCount}));
} catch (...) {
    AnalyticsSDK::LogException("LogLevelWinRewards");
}

static void Give(Boosters kind, void (ZovoraziBoosters::*openPopup)()) {
    (*ZovoraziBoosters::Instance.*openPopup)();
    const int time = (*FirebaseData::ConstantData()).*FreePeriod::Of(kind).PowerTime;
    LogLevelWinRewards(Booster::Of(kind).Name, Words::TIMED, 0, time, time);
}

ENLIST(PopupCatalogue, {PopupName::INFINITE_DICE_REWARD, [] { return IsDue(Boosters::Dice); },
                        [] { Give(Boosters::Dice, &ZovoraziBoosters::OpenDiceUnlockRewardPopup); }});
ENLIST(PopupCatalogue, {PopupName::INFINITE_SLICER_REWARD, [] { return IsDue(Boosters::Crumpled); },
                        [] { Give(Boosters::Crumpled, &ZovoraziBoosters::OpenSlicerUnlockRewardPopup); }});
