#include "game/events/jigsaw/popup/JigsawGrandPrizePopup.h"

#include "engine/ui/Text.h"
#include "game/device/AudioManager.h"
#include "game/events/jigsaw/popup/Common.h"
#include "game/events/jigsaw/popup/RewardFlight.h"
#include "game/rewards/RewardHelper.h"
#include "game/screens/Popups.h"

COMPONENT(JigsawGrandPrizePopup);

using namespace JigsawScreens;

static void Fill(const Ref<SceneObject>& panel, List<Reward> rewards, bool areTimed) {
    rewards.RemoveWhere([areTimed](const Reward& reward) { return RewardHelper::IsTimedReward(reward.Name) != areTimed; });
    RewardFlight::Fill(panel, rewards);
    Show(panel, !rewards.empty());
}

void JigsawGrandPrizePopup::Open(const List<Reward>& rewards) {
    Object().SetActive(true);
    Fill(grandPrizeItemRewardsPanel, rewards, false);
    Fill(grandPrizeTimedItemRewardsPanel, rewards, true);
    grandPrizeTitle->SetText(
        WeekTitle(Localize::TEXT_GRANDPRIZETITLE_NGRAND_PRIZE, "<size=100><color=#FFCB00>XL</color></size>"));
    Extends::OpenPopup(popup);
    AudioManager::Instance->PlayCelebration();
    RewardFlight::LogViewed(*popup, rewards);
}

Task<> JigsawGrandPrizePopup::SendOff(Payment paid) {
    Extends::ClosePopup(popup);
    co_await Seconds(1);
    co_await RewardFlight::SendOff(paid, cells, {.CoinDelay = 0.4f, .WaitWithCoins = 2.5f});
    Object().SetActive(false);
}
