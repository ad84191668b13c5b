#include "game/events/jigsaw/popup/JigsawRewardView.h"

#include "game/analytics/AnalyticsSDK.h"
#include "game/device/AudioManager.h"
#include "game/events/jigsaw/popup/Common.h"
#include "game/events/jigsaw/popup/PuzzleTokenHUD.h"
#include "game/events/jigsaw/popup/RewardFlight.h"
#include "game/events/shared/RaisedCounters.h"
#include "game/foundation/constants/Time.h"
#include "game/screens/Popups.h"

COMPONENT(JigsawRewardView);

static constexpr int AboveTheRoom = 25;

Task<> JigsawRewardView::ShowRewardScreen(Ref<PuzzleTokenHUD> JigsawHUD) {
    Payment paid;
    try {
        paid = JigsawScreens::Jigsaw().PayCurrentPuzzle();
        co_await Present(paid, JigsawHUD);
    } catch (...) {
        AnalyticsSDK::LogException("JigsawReviewView.ShowRewardScreen");
    }
    Object().SetActive(false);
    co_await RewardFlight::OpenEnvelopes(paid);
}

Task<> JigsawRewardView::Present(Payment paid, Ref<PuzzleTokenHUD> JigsawHUD) {
    Object().SetActive(true);
    RewardFlight::Fill(jigsawItemRewardsPanel, paid.Rewards());
    Extends::OpenPopup(jigsawRewardPopup);
    AudioManager::Instance->Play_TreasureBoxOpenClip();
    RewardFlight::LogViewed(*jigsawRewardPopup, paid.Rewards());
    co_await Seconds(0.75);

    Extends::ClosePopup(jigsawRewardPopup);
    const RaisedCounters counters(paid.Rewards(), AboveTheRoom, JigsawHUD->Object());
    co_await RewardFlight::SendOff(
        paid, jigsawItemRewardsPanel,
        {.LifeScale = 0.5f, .WaitWithCoins = Constants::Time::COINS_ANIMATION_DURATION, .Tokens = JigsawHUD});
}
