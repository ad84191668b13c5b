#include "game/events/topbar/MilestoneBar.h"

#include <fmt/format.h>

#include "engine/motion/Tween.h"
#include "engine/ui/Image.h"
#include "engine/ui/ProgressBar.h"
#include "engine/ui/Text.h"
#include "game/events/Milestone.h"
#include "game/rewards/RewardCell.h"

COMPONENT(MilestoneBar);

void MilestoneBar::Show(const Milestone& step, int achieved) {
    requirement_ = std::max(step.MilestoneRequirement, 1);
    MilestoneRequirementIcon->SetSprite(RewardHelper::IconOf(step.MilestoneRequirementCurrency));
    ShowReward(*MilestoneReward, step);
    SetAchieved(achieved);
}

void MilestoneBar::SetAchieved(int achieved) {
    Stop(this);
    MilestoneQuantity->SetText(fmt::format("{}/{}", achieved, requirement_));
    ProgressBarImage->SetValue(static_cast<float>(achieved) / requirement_);
}

Task<> MilestoneBar::FillTo(int achieved) {
    const float from = ProgressBarImage->Value();
    SetAchieved(achieved);
    const float to = ProgressBarImage->Value();
    ProgressBarImage->SetValue(from);
    co_await CountTo(this, from, to, 0.5, [this](double share) { ProgressBarImage->SetValue(share); });
}

void MilestoneBar::ShowReward(RewardCell& cell, const Milestone& step) {
    const bool hasCount = !step.IsRewardTypeOfCollection() && !step.IsRewardTypeEnvelope();
    cell.Initialize(ImageHelper::GetImageForZuziruzUzazuReward(step.MilestoneReward), hasCount ? step.GetDisplayCount() : "");
}
