#include "game/events/skydash/SkyDashMilestoneIndicator.h"

#include <fmt/format.h>

#include "engine/motion/Tween.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "game/events/monthlypass/MonthlyPassThemeUIManager.h"

COMPONENT(SkyDashMilestoneIndicator);

void SkyDashMilestoneIndicator::Setup(MilestoneRewardStatus status, int levelCount) {
    levelCount_ = levelCount;
    StoneImage->SetSprite(MonthlyPassThemeUIManager::GetMilestoneIcon(status));
    LabelText->SetText(fmt::format("{:02}", levelCount));
}

Task<> SkyDashMilestoneIndicator::MarkAsAchieved(std::function<void()> onComplete) {
    const auto swingTo = [this](float scale) { return ScaleTo(Object(), scale, 0.075); };
    co_await swingTo(1.25f);
    co_await swingTo(0.9f);
    achievedParticleSystem->SetActive(true);
    Setup(MilestoneRewardStatus::ACHIEVED, levelCount_);
    co_await swingTo(1.1f);
    co_await swingTo(0.95f);
    onComplete();
    co_await swingTo(1);
}

void SkyDashMilestoneIndicator::OnDisable() {
    if (achievedParticleSystem) achievedParticleSystem->SetActive(false);
    Stop(&Object());
    Object().SetScale(1);
}
