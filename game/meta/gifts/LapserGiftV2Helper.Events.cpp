#include "game/meta/gifts/LapserGiftV2Helper.h"
#include "engine/data/Preferences.h"
#include "game/analytics/AnalyticsSDK.h"
#include "game/events/Milestone.h"
#include "game/foundation/constants/AnalyticsEvents.h"
#include "game/foundation/constants/AnalyticsWords.h"
#include "game/foundation/constants/PreferenceKeys.h"
#include "game/meta/gifts/SilentClaims.h"
#include "game/playerdata/OneSave.h"
#include "game/rewards/RewardController.h"
#include "game/rewards/RewardKind.h"

namespace LapserGiftV2Helper {

using Constants::PlayerPrefsKeys::IS_LAPSER_V2_SESSION;
namespace Events = Constants::AnalyticsEvents;
namespace Words = Constants::AnalyticsConstants;

static constexpr auto Kingdom = Words::Home::LAPSER_SILENT_GRANT;

// A report that fails must not keep the mark from following the reward.
void LogSilentRewardEconomy(const std::string& rewardName, int rewardQuantity) try {
    AnalyticsSDK::LogEconomyEvent(Events::REWARD_GRANTED, rewardName, Words::Economy::EARN,
                                  {.kingdom = Kingdom,
                                   .value = rewardQuantity,
                                   .value3 = Words::Home::UNCLAIMED,
                                   .totalValue = RewardKind::Of(rewardName).Balance()});
} catch (...) {
    AnalyticsSDK::LogException("LapserGiftV2Helper.LogSilentRewardEconomy");
}

bool Grant(const List<Milestone>& rewards) {
    RewardController::AddRewardToUserAccount(rewards);
    for (const Milestone& reward : rewards) LogSilentRewardEconomy(reward.MilestoneReward, reward.MilestoneRewardQuantity);
    return !rewards.empty();
}

// What goes wrong with one event is no matter of the others.
template <class Step>
static bool Try(Step step, const char* name) try {
    if constexpr (std::is_same_v<Step, bool (*)()>) return step();
    return step(), false;
} catch (...) {
    AnalyticsSDK::LogException(std::string("LapserGiftV2Helper.") + name);
    return false;
}

// Tells which had something to pay, in the order in which that is reported.
static std::string SettleEvents() {
    std::string granted;
    const auto add = [&](const char* event) { granted += (granted.empty() ? "" : ",") + std::string(event); };
    if (Try(GrantZerirarCastleRewardSilently, "GrantZerirarCastleRewardSilently")) add("zerirar_castle");
    if (Try(GrantMonthlyPassRewardsSilently, "GrantMonthlyPassRewardsSilently")) add("monthly_pass");
    if (Try(GrantSkyDashRewardsSilently, "GrantSkyDashRewardsSilently")) add("sky_dash");
    if (Try(GrantStampCollectionRewardsSilently, "GrantStampCollectionRewardsSilently")) add("stamp_collection");
    Try(SuppressJigsawLastChance, "SuppressJigsawLastChance");
    Try(SuppressSkyDashXLStartPopups, "SuppressXLStartPopups");
    Try(SuppressJigsawXLStartPopups, "SuppressXLStartPopups");
    return granted;
}

void GrantSilentRewardsIfEligible() try {
    if (Preferences::GetInt(IS_LAPSER_V2_SESSION) != 1) return;
    WasLapserV2Session = true;
    std::string grantedEvents;
    OneSave::Of([&] { grantedEvents = SettleEvents(); });
    Preferences::SetInt(IS_LAPSER_V2_SESSION, 0);
    AnalyticsSDK::LogActivityEvent(Events::DEV_EVENT, {.kingdom = Kingdom, .phylum = Kingdom, .value3 = grantedEvents});
} catch (...) {
    AnalyticsSDK::LogException("LapserGiftV2Helper.GrantSilentRewardsIfEligible");
}

}
