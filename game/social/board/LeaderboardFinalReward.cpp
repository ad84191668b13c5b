#include "game/social/board/LeaderboardFinalReward.h"

#include "engine/motion/Tween.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "game/device/AudioManager.h"
#include "game/events/stamps/StampCollectionRewardController.h"
#include "game/hud/WorldUnit.h"
#include "game/localization/LocalizationData.h"
#include "game/rewards/RewardCell.h"
#include "game/rewards/RewardController.h"
#include "game/rewards/Shows.h"
#include "game/rewards/TapPrompt.h"
#include "game/screens/Popups.h"
#include "game/widgets/BezierAnimator.h"

COMPONENT(LeaderboardFinalRewardMapper);

namespace {

constexpr float SecondsApart = 0.2f, CellSide = 210;

bool isGiftBoxInFlight = false;
ENLIST(Extends::AnotherFollows, [] { return isGiftBoxInFlight; });

bool Has(const List<Reward>& rewards, bool (*isOfKind)(const std::string&)) {
    return std::ranges::any_of(rewards, isOfKind, &Reward::Name);
}

}

Task<> LeaderboardFinalRewardMapper::Present(Show show) {
    {
        const RewardShowTime time;
        if (!show.Title.empty()) heading_->SetText(show.Title);
        GiftboxImage->SetSprite(show.GiftBox->Sprite());
        RewardCell::Fill(HorizLayout, {});
        burst_->SetActive(false);
        co_await Animate(show.GiftBox);
        Extends::OpenPopup(Object());
        co_await Seconds(0.5);
        co_await InstantiateRewardsAndSetData(show.Rewards);
        co_await LBTapClaimButton->Ask(LocalizationData::GetLocalizedString(Localize::TAP_TO_CLAIM));
        Extends::ClosePopup(Object());
        co_await AnimateRewardsToHUD(show.Claim(), show.Rewards);
    }
    co_await StampCollectionRewardController::OpenEnvelopesAmong(show.Rewards);
}

// A copy crouches, leaps, and lands where the screen's own box will be.
Task<> LeaderboardFinalRewardMapper::Animate(Ref<Image> giftBox) {
    SceneObject &source = giftBox->Object(), &target = GiftboxImage->Object();
    const Vector3 from = source.WorldPosition(), to = target.WorldPosition(), up{0, 12 * WorldUnit, 0};
    const Vector3 rest = source.WorldScale() * (source.Size().x / target.Size().x);
    const Hold inFlight(isGiftBoxInFlight);
    const Ref<SceneObject> copy = SceneObject::Clone(target, RewardController::OfScene());
    copy->SetWorldPosition(from);
    copy->SetScale(rest);
    source.SetActive(false);

    co_await ScaleTo(copy, {0.6f * rest.x, 0.4f * rest.y, 1}, 0.06, Ease::InOutQuad);
    co_await ScaleTo(copy, rest, 0.06, Ease::InOutQuad).After(0.1);
    AudioManager::Instance->Play_TreasureBoxClip();
    co_await BezierAnimator::Animate({from, from + up, to + up, to}, copy, InterpolationType::Linear, 0.4f);
    SceneObject::Destroy(copy);
}

Task<> LeaderboardFinalRewardMapper::InstantiateRewardsAndSetData(List<Reward> rewards) {
    AudioManager::Instance->Play_TreasureBoxOpenClip();
    GiftboxImage->SetSprite(GiftboxImage->Sprite() + "_open");
    PunchScale(GiftboxImage, {0.12f, -0.12f, 0}, 0.3, 6);
    burst_->SetActive(true);
    RewardCell::Fill(HorizLayout, rewards, RewardCell::Label::Minutes, CellSide);
    for (int index = 0; index < rewards.Count(); index++)
        ScaleTo(HorizLayout->Child(index), 1, 0.3, Ease::OutBack).From(0.0f).After(0.06 * index);
    co_await Seconds(0.3);
}

Task<> LeaderboardFinalRewardMapper::AnimateRewardsToHUD(Payment paid, List<Reward> rewards) {
    for (SceneObject* cell : HorizLayout->Children()) Finish(cell);
    ::AnimateRewardsToHUD(paid, HorizLayout, SecondsApart);
    co_await Seconds(SecondsApart * rewards.Count() + (Has(rewards, RewardHelper::IsRewardTypeCoin) ? 2.5 : 2.0));
}
