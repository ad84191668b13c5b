#include "game/meta/gifts/ServerGifts.h"

#include "engine/data/Files.h"
#include "engine/data/Json.h"
#include "engine/data/Problem.h"
#include "game/analytics/AnalyticsSDK.h"
#include "game/foundation/constants/AnalyticsEvents.h"
#include "game/playerdata/NetworkData.h"
#include "game/playerdata/NetworkService.h"
#include "game/playerdata/SavedRecord.h"
#include "game/playerdata/ServerConfig.h"
#include "game/playerdata/ServerDataConfig.h"
#include "game/playerdata/ServerRequests.h"
#include "game/playerdata/SyncDecisionAnalytics.h"
#include "game/playerdata/record/ConstantUpdatedData.h"
#include "game/playerdata/record/RewardGrantData.h"
#include "game/playerdata/record/ServerData.h"

using ServerDataConfig::Player;

static bool HasHad(const ServerDataConfig::RewardGrantData& gift) {
    const auto& player = Player();
    return player.CollectedGifts.Contains(gift.Id) || player.UnacknowledgedGifts.Contains(gift.Id) ||
           (gift.IsRewardCollected && !gift.IsForEachRecord);
}

Shared<ServerDataConfig::RewardGrantData> ServerGifts::Next() {
    return ServerConfig::Instance->RewardGrant.Find([](const auto& gift) { return !HasHad(*gift); });
}

void ServerGifts::MarkCollected(const std::string& id) {
    Player().CollectedGifts.Add(id);
    Player().UnacknowledgedGifts.Add(id);
}

// Older versions of the game aren't offered an acknowledged gift again, so the record is on the disk first. While that is full,
// the gift stays offered.
static bool IsOnDisk(const std::string& rewardId) {
    Files::Flush();
    const auto saved = SavedRecord::ReadLocal();
    return saved && saved->ConstantData->UnacknowledgedGifts.Contains(rewardId);
}

static Task<> AcknowledgeReward(std::string rewardId) try {
    if (!NetworkData::IsOnline() || !IsOnDisk(rewardId)) co_return;
    const AcknowledgeRewardRequest request{rewardId, ToJson(*ServerDataConfig::Data())};
    const int bytes = static_cast<int>(request.gameData.size());
    SyncDecisionAnalytics::Log("Full", "acknowledgeReward", bytes, -1, bytes);
    co_await NetworkService::PostJsonAsync(ServerConfig::Instance->ACKNOWLEDGE_REWARD_COLLECT, ToJson(request));
    Player().UnacknowledgedGifts.Remove(rewardId);
} catch (...) {
    AnalyticsSDK::LogActivityEvent(
        Constants::AnalyticsEvents::DEV_EXCEPTION_EVENT,
        {.kingdom = "AcknowledgeReward", .phylum = "Exception", .analyticsClass = MessageOf(), .order = AnalyticsSDK::NowText()});
}

Task<> ServerGifts::Acknowledge() {
    const List<std::string> gifts = Player().UnacknowledgedGifts;
    // An older version of the game has noted down only there what it has paid.
    for (const std::string& id : gifts)
        if (!Player().CollectedGifts.Contains(id)) Player().CollectedGifts.Add(id);
    for (const std::string& id : gifts) co_await AcknowledgeReward(id);
}
