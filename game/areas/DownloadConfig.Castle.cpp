#include "game/content/DownloadConfig.h"

#include "game/areas/AreaGallery.h"
#include "game/areas/AreaManager.h"
#include "game/dashboard/DashboardUI.h"
#include "game/foundation/Extensions.h"
#include "game/foundation/constants/AnalyticsEvents.h"
#include "game/foundation/constants/AnalyticsWords.h"
#include "game/playerdata/FirebaseData.h"
#include "game/playerdata/ServerConfig.h"
#include "game/playerdata/ServerDataConfig.h"
#include "game/playerdata/record/Areas.h"
#include "game/playerdata/record/ConstantUpdatedData.h"
#include "game/playerdata/record/PowersData.h"
#include "game/playerdata/record/ServerData.h"
#include "game/playerdata/remoteconfig/AreaDataV2.h"
#include "game/rewards/Payment.h"
#include "game/rewards/RewardController.h"

using namespace ServerDataConfig;

DownloadConfig::ShownArea DownloadConfig::AreaOnScreen() {
    const Ref<SceneObject> screen = DashboardUI::Instance ? AreaGallery::Instance->AreaScreen : nullptr;
    return {AreaManager::Instance ? AreaManager::Instance->CurrentArea : 0,
            screen ? Extensions::GetCurrentScreenName(*screen) : ""};
}

void DownloadConfig::RestoreRewards() {
    if (!std::exchange(ShouldRestoreAreaRewards, false)) return;
    const int number = RestoreAreaRewardIndex + 1;
    // Meanwhile the chest may have paid, or the server's record have taken this one's place.
    if (!IsAreaCompletedButRewardsNotAdded() || CurrentAreaUnlockedIndex() != number) return;
    auto chest = FirebaseData::GetAreaRewards(number);
    if (!chest) return;
    chest->AddOptionalRewards(false);
    const Payment paid = Pay(Reward::AllOf(chest->NestedRewards, chest->NestedRewardsQuantity),
                             [] { GetAreaData()->IsAreaCompleteRewardsCollected = true; });
    for (const Reward& reward : paid.Rewards())
        RewardController::LogEarnEvent(reward.Name, reward.Quantity, Constants::AnalyticsConstants::ScreenName::AREA_COMPLETE,
                                       Constants::AnalyticsEvents::REWARD_GRANTED);
}
