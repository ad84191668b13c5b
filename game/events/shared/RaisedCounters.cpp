#include "game/events/shared/RaisedCounters.h"

#include "game/foundation/constants/Layers.h"
#include "game/rewards/RewardHelper.h"
#include "game/rewards/RewardKind.h"
#include "game/rewards/RewardTargets.h"

RaisedCounters::RaisedCounters(const List<Reward>& rewards, int order, const Ref<SceneObject>& tokens) : order_(order) {
    const RewardTargets& home = RewardTargets::OfScene();
    for (const Reward& reward : rewards) {
        switch (RewardKind::Of(reward.Name).Is) {
            case RewardKind::Coins: Raise(home.Coins); break;
            case RewardKind::PuzzlePiece: Raise(tokens); break;
            case RewardKind::Envelope: break;
            default: Raise(RewardHelper::IsRewardTypeInfiniteLife(reward.Name) ? home.LivesHUD : home.LevelTargets);
        }
    }
}

void RaisedCounters::Raise(const Ref<SceneObject>& counter) {
    if (counter) light_.LiftToLayer(counter, Constants::Layers::UI, order_);
}
