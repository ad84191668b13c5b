#include "game/events/trainrace/TrainRaceRewardChestAnimation.h"

#include "engine/motion/Animator.h"
#include "engine/motion/Tween.h"
#include "engine/ui/Graphic.h"
#include "engine/ui/Layout.h"
#include "game/analytics/AnalyticsSDK.h"
#include "game/device/AudioManager.h"
#include "game/device/HapticManager.h"
#include "game/events/trainrace/TrainRaceRewards.h"
#include "game/events/trainrace/TrainRaceStationApplier.h"
#include "game/foundation/constants/Animations.h"
#include "game/rewards/ChestArc.h"
#include "game/rewards/RewardCell.h"
#include "game/rewards/RewardController.h"
#include "game/rewards/Shows.h"
#include "game/rewards/TapPrompt.h"
#include "game/screens/InputLock.h"

COMPONENT(TrainRaceRewardChestAnimation);

static constexpr float ChestOpenBurstDelay = 0.25f, LongestFall = 2, SecondsApart = 0.25f;

using ChestArc::IsCoins;

void TrainRaceRewardChestAnimation::Prewarm(int stageIndex) {
    if (std::exchange(isPrewarmed_, true)) return;
    Get<TrainRaceStationApplier>()->ShowStation(stageIndex);
    rewardClones_ = ChestArc::Fill(*radialLayout, TrainRaceRewardFlatten::BuildPackRewards(stageIndex));
    const float count = rewardClones_.Count();
    radialLayout->SetAngles(3, 25 * count, count < 2 ? 90 : 90 + 0.2f * count - 12.5f * count);
    radialLayout->Arrange();
}

Task<> TrainRaceRewardChestAnimation::Play(int stageIndex) {
    {
        const RewardShowTime time;
        try {
            Prewarm(stageIndex);
            co_await OpenTreasureBox();
            co_await prompt->Ask("");
        } catch (...) {
            AnalyticsSDK::LogException("TrainRaceRewardChestAnimation.Play");
        }
        if (const std::optional<Payment> paid = TrainRaceRewardGranter::TryGrantStageReward(stageIndex))
            co_await CollectSequence(*paid);
    }
    // A finger that still taps for the chest must not answer the next station's invitation.
    RewardController::OfScene()->Run(InputLock::For(1));
}

void TrainRaceRewardChestAnimation::Appear() {
    if (chestPanel->Object().IsActive()) return;
    HapticManager::TriggerHaptic(HapticManager::HapticType::Light);
    AudioManager::Instance->Play_TreasureBoxClip();
    chestPanel->Object().SetActive(true);
    FadeTo(chestPanel, 1, SecondsToCome).From(0.0f);
}

Task<> TrainRaceRewardChestAnimation::OpenTreasureBox() {
    Appear();
    co_await RealSeconds(0.25);
    AudioManager::Instance->OnButtonClick();

    co_await Within(LongestFall, Until([this] { return treasureBoxAnimator->Part() >= 1; }));
    treasureBoxAnimator->Play(Constants::ANIMATIONS::CHEST_OPEN);
    co_await Seconds(ChestOpenBurstDelay);
    AudioManager::Instance->Play_TreasureBoxOpenClip();
    co_await Seconds(0.1);
    ChestArc::JumpOut(rewardClones_, treasureBoxAnimator->Object().WorldPosition());
    co_await Seconds(0.35);
    for (const Ref<RewardCell>& cell : rewardClones_) RewardController::Sparkle("StarExplosion", cell->Rewards->WorldPosition());
    co_await Seconds(0.3);
}

// The shade lifts, so that the counters are seen. The coins go first, then the chest, then all else.
Task<> TrainRaceRewardChestAnimation::CollectSequence(Payment paid) {
    tapText->SetActive(false);
    FadeTo(shade, 0, 0.25);
    ChestArc::ShrinkCoins(rewardClones_);
    if (std::ranges::any_of(rewardClones_, IsCoins)) {
        co_await Seconds(0.125);
        for (const Ref<RewardCell>& cell : rewardClones_)
            if (IsCoins(cell)) ShowCoins(paid, {.From = cell});
        co_await Seconds(0.8);
    }
    FadeTo(chestPanel, 0, 0.25);
    for (int i = 0; i < rewardClones_.Count(); i++)
        if (const Ref<RewardCell> cell = rewardClones_[i]; !IsCoins(cell))
            AnimateInventoryRewardsToHUD(paid, cell, cell->RewardName, SecondsApart * i);
    co_await Seconds(SecondsApart * rewardClones_.Count() + 0.6);
}
