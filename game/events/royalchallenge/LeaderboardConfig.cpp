#include "game/events/royalchallenge/LeaderboardConfig.h"

#include "engine/motion/Animator.h"
#include "engine/ui/Text.h"
#include "game/dashboard/autoopen/DashboardAutoOpen.h"
#include "game/device/AudioManager.h"
#include "game/events/royalchallenge/Challenge.h"
#include "game/events/royalchallenge/LeaderboardController.h"
#include "game/foundation/constants/Animations.h"
#include "game/rewards/DooberIcon.h"
#include "game/screens/Animating.h"

using namespace Challenge;

COMPONENT(LeaderboardConfig, OnleaderboardIconClick);

void LeaderboardConfig::OnCreate() {
    Instance = this;
    doobers_->OnDoubled.Add(this, &LeaderboardConfig::SetTrophyDisplayText);
    doobers_->OnFeedback.Add(this, [] { AudioManager::Instance->Play_ScoreItemSetUpClip(); });
}

Task<> LeaderboardConfig::OnleaderboardIconClick() {
    if (DashboardAutoOpen::IsHomeBusy()) co_return;
    AudioManager::Instance->OnButtonClick();
    if (VozudChallengeEventController::Instance->IsEventTimerCompleted() || RunningProgress())
        LeaderboardController::Instance->OpenLeaderboardWithData(State().IsRewardCollected, nullptr, false);
    else
        co_await LeaderboardController::Instance->OpenIntroduction();
}

void LeaderboardConfig::SetTrophyDisplayText(int count) { TrophySpawnText->SetText(std::to_string(count)); }

// Under double rewards half of them start, and the label calls the others: see DooberIcon.
Task<> LeaderboardConfig::PlayTrophyRewardAnimation(int dooberSpawnCount) {
    const Animating busy;
    const bool isDoubled = Preferences::GetInt(Constants::PlayerPrefsKeys::IS_2X_INFINITE) == 1;
    SceneObject& slots = *doobers_->DooberParent;
    const auto clipOf = [&](int slot) { return slots.Child(slot)->Child(0)->Get<Animator>(); };
    while (slots.ChildCount() <= dooberSpawnCount) SceneObject::Clone(*slots.Child(slots.ChildCount() - 1), slots);

    TrophySheenAndSpinAnimator->Play(Constants::ANIMATIONS::LEADERBOARD_TROPHY_ICON_IDLE);
    doobers_->DooberCount = dooberSpawnCount;
    doobers_->CountDoober = 0;
    const int atFirst = isDoubled ? dooberSpawnCount / 2 : dooberSpawnCount;
    SetTrophyDisplayText(atFirst);
    for (int slot = 0; slot <= atFirst; slot++) slots.Child(slot)->SetActive(true);
    AudioManager::Instance->PlayDooberPoppingSound();
    if (isDoubled) {
        clipOf(0)->Play("Doubles");
        co_await Seconds(0.5);
    } else if (dooberSpawnCount == 1) {
        clipOf(1)->SetSpeed(0.8f);
        co_await Seconds(0.2);
    }
    co_await Seconds(1.8 + 0.1 * (dooberSpawnCount - 1));
    for (SceneObject* slot : slots.Children()) slot->SetActive(false);
}
