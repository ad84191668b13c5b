#include "game/events/stamps/lobby/PrizeTooltip.h"

#include "engine/ui/Image.h"
#include "game/rewards/RewardCell.h"
#include "game/social/look/ProfileHelper.h"
#include "game/widgets/Tooltip.h"

COMPONENT(PrizeTooltip);

static constexpr float CellSize = 112, CellStep = 164, Margin = 36;

void PrizeTooltip::Toggle(const List<Reward>& rewards, const std::string& badgeId, const SceneObject& chest) {
    Get<Tooltip>()->Toggle();
    if (!Get<Tooltip>()->IsShown()) return;

    const bool hasBadge = !badgeId.empty();
    Badge->Object().SetActive(hasBadge);
    if (hasBadge) Badge->SetSprite(ProfileHelper::GetBadgeSprite(badgeId));
    while (const Ref<SceneObject> earlier = Cells->Child(1)) SceneObject::Destroy(earlier);
    int count = hasBadge;
    for (const Reward& reward : rewards) {
        if (count++ > 0) SceneObject::Clone(*Plus, Cells)->SetActive(true);
        RewardCell::Make(reward, Cells, RewardCell::Label::Minutes, CellSize);
    }
    Object().SetSize({count * CellStep + Margin, Object().Size().y});
    Get<Tooltip>()->PointAt(chest);
}

void PrizeTooltip::Hide() const { Get<Tooltip>()->Hide(); }
