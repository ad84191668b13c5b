#include "game/content/DownloadConfig.h"

#include <map>

#include "game/areas/AreaManager.h"
#include "game/areas/RewardController.h"
#include "game/dashboard/DashboardUI.h"
#include "game/foundation/Extensions.h"
#include "game/playerdata/FirebaseConfig.h"
#include "game/playerdata/ServerConfig.h"
#include "game/playerdata/ServerDataConfig.h"
#include "game/playerdata/record/Areas.h"
#include "game/playerdata/record/ConstantUpdatedData.h"
#include "game/playerdata/record/PowersData.h"
#include "game/playerdata/record/ServerData.h"
#include "game/playerdata/remoteconfig/AreaDataV2.h"
#include "game/playerdata/remoteconfig/StaticRemoteData.h"
#include "game/rewards/RewardHelper.h"
#include "game/rewards/TimedPeriod.h"

using namespace ServerDataConfig;

DownloadConfig::ShownArea DownloadConfig::AreaOnScreen() {
    const Ref<SceneObject> screen = DashboardUI::Instance ? DashboardUI::Instance->AreaScreen : nullptr;
    return {AreaManager::Instance ? AreaManager::Instance->CurrentArea : 0,
            screen ? Extensions::GetCurrentScreenName(*screen) : ""};
}

static void Grant(const std::string& reward, int quantity) {
    static const std::map<std::string, Shared<PowersData> (*)()> boosters = {
        {"lucky_dice", DiceData}, {"slicer", CrumpledData},      {"undo", UndoData},
        {"wild", WildCardData},   {"five_cards", ExtraCardData}, {"windmill", WindMillCardData}};
    if (const auto booster = boosters.find(reward); booster != boosters.end())
        booster->second()->Counts += quantity;
    else if (RewardHelper::IsRewardTypeCoin(reward))
        Data()->ConstantData->TotolCoins += quantity;
    else if (reward == "infinite_life")
        TimedPeriod::Lives.Grant(quantity);
    else if (reward == "jigsaw_puzzle_piece")
        RewardController::AddRewardToUserAccount(reward, quantity);
}

void DownloadConfig::RestoreRewards() {
    if (!std::exchange(ShouldRestoreAreaRewards, false)) return;
    const int number = RestoreAreaRewardIndex + 1;
    // Meanwhile the chest may have paid, or the server's record have taken this one's place.
    if (!IsAreaCompletedButRewardsNotAdded() || CurrentAreaUnlockedIndex() != number) return;
    const auto& table = FirebaseConfig::Instance->FirebaseStaticData->AreaDataV2;
    const auto* entry = table ? table->Areas.Find([&](const auto& one) { return one.AreaOrder == number; }) : nullptr;
    if (!entry) return;

    FirebaseData::AreaRewardData chest = *entry;
    chest.AddOptionalRewards(false);
    for (int i = 0; i < std::min(chest.NestedRewards.Count(), chest.NestedRewardsQuantity.Count()); ++i)
        Grant(chest.NestedRewards[i], chest.NestedRewardsQuantity[i]);
    GetAreaData()->IsAreaCompleteRewardsCollected = true;
    ServerConfig::Instance->SaveLocalData();
}
