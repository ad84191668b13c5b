#include "game/rewards/RewardController.h"

#include <algorithm>

#include "engine/data/Preferences.h"
#include "game/ads/AdEventTracker.h"
#include "game/analytics/AnalyticsSDK.h"
#include "game/events/Milestone.h"
#include "game/events/jigsaw/JigsawPuzzleEventUserProgress.h"
#include "game/events/stamps/StampCollectionEventUserProgress.h"
#include "game/foundation/Balance.h"
#include "game/foundation/constants/AnalyticsEvents.h"
#include "game/foundation/constants/AnalyticsWords.h"
#include "game/foundation/constants/PreferenceKeys.h"
#include "game/foundation/constants/Rewards.h"
#include "game/playerdata/Made.h"
#include "game/playerdata/ServerDataConfig.h"
#include "game/playerdata/record/ConstantUpdatedData.h"
#include "game/playerdata/record/InAppPurchasingData.h"
#include "game/playerdata/record/NewEventProgress.h"
#include "game/playerdata/record/PowersData.h"
#include "game/playerdata/record/ServerData.h"
#include "game/rewards/RewardHelper.h"
#include "game/rewards/RewardKind.h"
#include "game/rewards/TimedPeriod.h"

using ServerDataConfig::Player;
namespace Words = Constants::AnalyticsConstants;

// ---- Into the record ----

static void GrantPeriod(const RewardKind& kind, int seconds) {
    kind.Period->Grant(seconds);
    if (kind.Powers) kind.Powers()->TotalSecound = seconds;
}

// For a player who hasn't met the event they wait in its place in the record, and its first run takes them over.
static void GrantPuzzlePieces(int count) { AddTo(Made(FirebaseData::Slots().JigsawPuzzle)->AvailablePuzzleTokens, count); }
static void GrantEnvelope(const std::string& name) {
    Made(FirebaseData::Slots().StampCollection)->RewardEnvelopeDetailsList.Add({name});
}

// The player opens each by hand before going on: a number that was meant for coins would take hours.
static constexpr int MostEnvelopes = 60;

void RewardController::Grant(const Reward& reward) {
    const RewardKind& kind = RewardKind::Of(reward.Name);
    if (reward.Quantity < 0) return;  // a slip takes nothing from the player
    if (RewardKind::Takers.Any(reward)) return;
    switch (kind.Is) {
        case RewardKind::Coins: return AddCoinsToUserAccount(reward.Quantity);
        case RewardKind::Stock: AddTo(kind.Powers()->Counts, reward.Quantity); return;
        case RewardKind::Timed: return GrantPeriod(kind, reward.Quantity);
        case RewardKind::PuzzlePiece: return GrantPuzzlePieces(reward.Quantity);
        case RewardKind::Envelope:
            for (int i = 0; i < std::min(reward.Quantity, MostEnvelopes); i++) GrantEnvelope(reward.Name);
            return;
        case RewardKind::Unknown:
        case RewardKind::Chest:
        case RewardKind::Bundle:
        case RewardKind::Token: return;  // their features see to them
    }
}

void RewardController::AddCoinsToUserAccount(int quantity) {
    AddTo(Player().TotolCoins, quantity);
    AdEventTracker::TrackVirtualResourceTransaction(quantity, true);
}

void RewardController::AddRewardToUserAccount(const std::string& RewardName, int RewardQuantity) {
    Grant({RewardName, RewardQuantity});
    Payment::Changed(1);
    Payment::Landed({RewardName, RewardQuantity});
}

void RewardController::AddRewardToUserAccount(const Milestone& milestone) {
    if (RewardHelper::IsRewardTypeBundle(milestone.MilestoneReward)) return;  // who has bundles opens them
    for (const Reward& reward : Reward::AllOf(milestone)) AddRewardToUserAccount(reward.Name, reward.Quantity);
}

void RewardController::AddRewardToUserAccount(const List<Milestone>& milestones) {
    for (const Milestone& milestone : milestones)
        AddRewardToUserAccount(milestone.MilestoneReward, milestone.MilestoneRewardQuantity);
}

Payment RewardController::AddRewards(const List<FirebaseData::AreaRewards>& rewards) {
    return Pay(Reward::AllOf(rewards), [] {
        ServerDataConfig::InAppPurchasingData& purchases = *ServerDataConfig::Data()->InAppPurchaseData;
        if (std::exchange(purchases.IsRewardDisplayedButNotAdded, false)) purchases.SaveRewards.clear();
        if (purchases.IsPurchaseCompletedButNotAdded) ServerDataConfig::ClearPurchase();
    });
}

// ---- What analytics hear ----

RewardController::RewardClaimedEventLogValues RewardController::GetTransactionDetails(const std::string& RewardName,
                                                                                      int RewardQuantity) {
    const RewardKind& kind = RewardKind::Of(RewardName);
    switch (kind.Is) {
        case RewardKind::Coins: return {Words::Home::COIN, RewardQuantity, RewardQuantity, kind.Balance()};
        case RewardKind::Stock:
        case RewardKind::Timed:
        case RewardKind::PuzzlePiece:
        case RewardKind::Envelope: return {RewardName, RewardQuantity, 0, kind.Balance()};
        case RewardKind::Unknown:
        case RewardKind::Chest:
        case RewardKind::Bundle:
        case RewardKind::Token: return {"", RewardQuantity};
    }
}

void RewardController::LogEarnEvent(const std::string& RewardName, int RewardQuantity, const std::string& EventKingdom,
                                    const std::string& EventName) {
    const RewardClaimedEventLogValues earned = GetTransactionDetails(RewardName, RewardQuantity);
    if (earned.currency_name.empty()) return;
    AnalyticsSDK::LogEconomyEvent(EventName, earned.currency_name, Words::Economy::EARN,
                                  {.kingdom = EventKingdom,
                                   .order = std::to_string(GetLastLevelWonIndex()),
                                   .family = std::to_string(GetLastLevelWonAttemptCount()),
                                   .value = RewardQuantity,
                                   .value2 = float(earned.coin_value_of_txn),
                                   .totalValue = earned.totalAmount});
}

void RewardController::LogEconomyRewardGrant(int MilestoneOrder, EventRewardCollectionType MilestoneRewardType,
                                             const std::string& Phylum, const std::string& Name, int Quantity,
                                             const std::string& EventStartTimeInUTCString, bool IsAutoGrant) try {
    const RewardClaimedEventLogValues earned = GetTransactionDetails(Name, Quantity);
    if (earned.currency_name.empty()) return;
    AnalyticsSDK::LogEconomyEvent(Constants::AnalyticsEvents::REWARD_GRANTED, Name, Words::Economy::EARN,
                                  {.kingdom = Words::Home::EVENT,
                                   .phylum = Phylum,
                                   .analyticsClass = EventStartTimeInUTCString,
                                   .order = std::to_string(MilestoneOrder),
                                   .family = IsAutoGrant ? AnalyticsSDK::Text(Words::AUTO_GRANT) : std::nullopt,
                                   .value = Quantity,
                                   .value2 = IsAutoGrant ? 1.0f : 0.0f,
                                   .value3 = GetMilestoneRewardType(MilestoneRewardType),
                                   .totalValue = earned.totalAmount});
} catch (...) {
    AnalyticsSDK::LogException("RewardController.LogEconomyRewardGrant");
}

std::string RewardController::GetMilestoneRewardType(EventRewardCollectionType type) {
    static const List<std::string> words{Words::Home::ADHOC, Words::Home::CHEST, Words::Home::BONUS_BANK,
                                         Constants::Rewards::BUNDLE};
    return words.Has(int(type)) ? words[int(type)] : "";
}

int RewardController::GetLastLevelWonIndex() {
    const int level = ServerDataConfig::LastLevelWonIndex();
    return level != 0 ? level : Preferences::GetInt(Constants::PlayerPrefsKeys::LAST_LEVEL_WON_INDEX);
}

int RewardController::GetLastLevelWonAttemptCount() {
    const int attempts = ServerDataConfig::LastLevelWonAttemptsCount();
    return attempts != 0 ? attempts : Preferences::GetInt(Constants::PlayerPrefsKeys::LAST_LEVEL_WON_RETRIES);
}
