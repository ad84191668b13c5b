#include "game/events/jigsaw/popup/JigsawRewardView.h"

#include "engine/ui/Canvas.h"
#include "game/analytics/AnalyticsSDK.h"
#include "game/device/AudioManager.h"
#include "game/events/jigsaw/popup/Common.h"
#include "game/events/jigsaw/popup/PuzzleTokenHUD.h"
#include "game/events/jigsaw/popup/RewardFlight.h"
#include "game/foundation/constants/Layers.h"
#include "game/foundation/constants/Time.h"
#include "game/rewards/RewardHelper.h"
#include "game/rewards/RewardKind.h"
#include "game/rewards/RewardTargets.h"
#include "game/screens/Popups.h"

COMPONENT(JigsawRewardView);

namespace {

// For as long as it lasts, the counters to which something flies stand above the puzzle room.
class LiftedCounters {
public:
    LiftedCounters(const List<Reward>& rewards, const Ref<SceneObject>& tokens) {
        const RewardTargets& home = RewardTargets::OfScene();
        for (const Reward& reward : rewards) {
            switch (RewardKind::Of(reward.Name).Is) {
                case RewardKind::Coins: Lift(home.Coins); break;
                case RewardKind::PuzzlePiece: Lift(tokens); break;
                case RewardKind::Envelope: break;
                default: Lift(RewardHelper::IsRewardTypeInfiniteLife(reward.Name) ? home.LivesHUD : home.LevelTargets);
            }
        }
    }
    LiftedCounters(const LiftedCounters&) = delete;
    ~LiftedCounters() {
        for (const Lifted& one : lifted_) {
            if (!one.canvas) continue;
            one.canvas->SetLayer(one.layer);
            one.canvas->SetOrder(one.order);
            one.canvas->SetLifts(one.lifts);
        }
    }

private:
    static constexpr int AboveTheRoom = 25;
    struct Lifted {
        Ref<Canvas> canvas;
        std::string layer;
        int order;
        bool lifts;
    };

    void Lift(const Ref<SceneObject>& counter) {
        if (!counter) return;
        const bool hasCanvas = bool(counter->Get<Canvas>());
        const Ref<Canvas> canvas = hasCanvas ? counter->Get<Canvas>() : counter->Add<Canvas>();
        lifted_.Insert(0, {canvas, canvas->Layer(), canvas->Order(), hasCanvas && canvas->Lifts()});
        canvas->SetLayer(Constants::Layers::UI);
        canvas->SetOrder(AboveTheRoom);
        canvas->SetLifts(true);
    }

    List<Lifted> lifted_;  // the latest first: one may be lifted twice
};

}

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

    Extends::CloseStacks(jigsawRewardPopup);
    const LiftedCounters lifted(paid.Rewards(), JigsawHUD->Object());
    co_await RewardFlight::SendOff(
        paid, jigsawItemRewardsPanel,
        {.LifeScale = 0.5f, .WaitWithCoins = Constants::Time::COINS_ANIMATION_DURATION, .Tokens = JigsawHUD});
}
