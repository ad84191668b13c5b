#include "game/events/topbar/TopBarEventRewardItem.h"

#include "engine/ui/Choice.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "game/events/Milestone.h"
#include "game/events/topbar/MilestoneBar.h"
#include "game/foundation/constants/Resources.h"
#include "game/rewards/RewardCell.h"

COMPONENT(TopBarEventRewardItem);

void TopBarEventRewardItem::Initialize(const Milestone& milestone, bool isMilestoneCompleted, bool isCurrentMilestone,
                                       bool isLastReward) {
    namespace Panels = Constants::Resources::Images::ZuziruzUzazu;
    backgroundImage->SetSprite(milestone.IsOptional ? Panels::GetBonusBackgroundImagePath() : Panels::GetBackgroundImagePath());
    MilestoneBar::ShowReward(*Prize, milestone);
    Prize->Object().SetActive(!isMilestoneCompleted);
    completedTaskImage->SetActive(isMilestoneCompleted);
    currentRewardEffects->SetActive(isCurrentMilestone);
    lockIcon->SetActive(!isMilestoneCompleted && !isCurrentMilestone);

    trailingProgress->SetActive(!isLastReward);
    trailingProgressDone->SetActive(isMilestoneCompleted);
    Medal->Show(milestone.IsOptional ? "bonus" : isMilestoneCompleted ? "completed" : isCurrentMilestone ? "current" : "locked");
    Number->SetText(milestone.IsOptional ? "" : std::to_string(milestone.MilestoneOrder));
}
