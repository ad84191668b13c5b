#include "game/events/movienight/MovieNightPopupPack.h"

#include "engine/motion/Animator.h"
#include "engine/motion/Tween.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "game/analytics/AnalyticsSDK.h"
#include "game/device/AudioManager.h"
#include "game/events/movienight/MovieNightEventController.h"
#include "game/foundation/constants/Animations.h"
#include "game/foundation/constants/Time.h"
#include "game/hud/WorldUnit.h"
#include "game/rewards/RewardHelper.h"
#include "game/widgets/BezierAnimator.h"

COMPONENT(MovieNightPopupPack, OnRewardButtonClick, OnChestIconClick);

using namespace Constants::ANIMATIONS;

void MovieNightPopupPack::Show(const MovieNightPack& pack, bool isFirstPackInView) try {
    Pack = pack;
    Ticket->SetActive(true);
    TicketCountText->SetText(std::to_string(pack.TicketCount) + "x");
    SetupRewardImageAndText(pack);
    MovieNightRewardAnimator->Play(isFirstPackInView ? MOVIE_NIGHT_IDLE_GOLDEN : MOVIE_NIGHT_IDLE);
} catch (...) {
    AnalyticsSDK::LogException("MovieNightPopupPack.SetupRewardImageAndText");
}

void MovieNightPopupPack::ShowSpent() {
    Ticket->SetActive(false);
    MovieNightRewardAnimator->Play(MOVIE_NIGHT_COLLECTED);
}

void MovieNightPopupPack::SetRewardClaimButton(bool isFirstPackInView) {
    ShowLock(!isFirstPackInView);
    VideoIcon->SetActive(isFirstPackInView);
}

Task<> MovieNightPopupPack::PlayLockFallDownAnimAndSetRewardClaimButton() {
    if (!Lock->IsActive()) co_return;
    LockAnimator->Play(LOCK_FALL_DOWN, 0);
    co_await Seconds(1);
    SetRewardClaimButton(true);
}

void MovieNightPopupPack::OnRewardButtonClick() {
    MovieNightEventController& night = *MovieNightEventController::Instance;
    if (night.IsMoving()) return;
    AudioManager::Instance->OnButtonClick();
    if (night.IsNext(Pack)) return night.WatchAdForRewardClick(Pack);
    RattleLock();
    night.ShowLockedToast(Object());
}

void MovieNightPopupPack::OnChestIconClick() { MovieNightEventController::Instance->ShowContents(Pack, ChestImage->Object()); }

// ---- The claim ----

Task<> MovieNightPopupPack::Collect(const char* state, double seconds) {
    AudioManager::Instance->Play_StarCollectClip();
    MovieNightRewardAnimator->Play(state, 0);
    co_await Seconds(seconds);
}

Task<> MovieNightPopupPack::PlayRewardCollectionAnim() {
    const List<Reward> rewards = Pack.Rewards();
    if (Pack.MilestoneRewardType == EventRewardCollectionType::AdHoc) {
        SingleRewardsImageClaimAnim->SetSprite(RewardHelper::IconOf(Pack.MilestoneReward));
        co_await Collect(MOVIE_NIGHT_SINGLE_CLAIM, 2);
    } else if (Pack.IsChest()) {
        constexpr int AtFirst = 2;
        const int slots = ChestRewardsImagesClaimAnim.Count();
        ShowIcons(ChestRewardsImagesClaimAnim, rewards, 0, AtFirst);
        co_await Collect(MOVIE_NIGHT_CHEST_CLAIM, 1.817);
        for (int next = AtFirst; next < rewards.Count(); next += slots) {
            ShowIcons(ChestRewardsImagesClaimAnim, rewards, next, slots);
            co_await Collect(MOVIE_NIGHT_CHEST_CLAIM_LOOP, 1.183);
        }
        co_await Collect(MOVIE_NIGHT_CHEST_CLAIM_TICK, 0.4);
    }
}

// A copy flies, so that the frame keeps its own for the next pack.
Task<> MovieNightPopupPack::TicketBezierMovement(Ref<SceneObject> destination) {
    constexpr float seconds = Constants::Time::TICKET_MOVE_ANIM_DURATION;
    co_await Seconds(0.5);
    TicketTrailEffect->SetActive(true);
    const Ref<SceneObject> ticket = SceneObject::Clone(*Ticket, destination->Parent());
    TicketTrailEffect->SetActive(false);
    Ticket->SetActive(false);

    const Vector3 from = Ticket->WorldPosition(), to = destination->WorldPosition();
    const auto at = [&](float share, float y) { return Vector3{from.x + share * (to.x - from.x), y, from.z}; };
    ticket->SetWorldPosition(from);
    BezierAnimator::Animate({from, at(0.25f, to.y), at(0.75f, to.y - 3 * WorldUnit), to}, ticket, InterpolationType::Linear,
                            seconds, 0, nullptr, nullptr, {1, 1, 1}, true);
    co_await ScaleTo(ticket, 1.8f, seconds / 2, Ease::OutQuad);
    co_await ScaleTo(ticket, 1.3f, seconds / 2, Ease::InQuad);
    SceneObject::Destroy(ticket);
}
