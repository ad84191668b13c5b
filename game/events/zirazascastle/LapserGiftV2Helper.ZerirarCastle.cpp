#include "game/events/zirazascastle/ZerirarCastleEventController.h"
#include "game/events/zirazascastle/ZerirarCastleEventUserProgress.h"
#include "game/events/zirazascastle/ZerirarCastleRewardView.h"
#include "game/foundation/constants/AnalyticsWords.h"
#include "game/foundation/constants/Rewards.h"
#include "game/meta/gifts/SilentClaims.h"
#include "game/rewards/RewardController.h"

bool LapserGiftV2Helper::GrantZerirarCastleRewardSilently() {
    const auto progress = ZerirarCastleEventController::GetUserZerirarCastleEventProgress();
    const auto& castle = ZerirarCastleEventController::Instance;
    if (!castle || !castle->IsEventSetUp() || !progress || !progress->IsPrizeOwed()) return false;
    const int coins = ZerirarCastleRewardView::ShareOf(castle->GetRewardCount(), progress->CurrentEventFinalParticipantsCount);
    RewardController::AddRewardToUserAccount(Constants::Rewards::COINS, coins);
    LogSilentRewardEconomy(Constants::AnalyticsConstants::Rewards::COINS, coins);
    progress->HasUserClaimedRewards = true;
    return true;
}
