#include "game/events/shared/MilestoneTooltip.h"

#include "engine/ui/Text.h"
#include "game/analytics/AnalyticsSDK.h"
#include "game/events/EventManager.h"
#include "game/events/Milestone.h"
#include "game/events/skydash/SkyDashEvent.h"
#include "game/events/skydash/SkyDashEventHelper.h"
#include "game/foundation/constants/Resources.h"
#include "game/foundation/constants/Rewards.h"
#include "game/rewards/RewardCell.h"
#include "game/widgets/Tooltip.h"

COMPONENT(MilestoneTooltip);

namespace {

constexpr float IconSize = 120, IconStep = 148, Margin = 64, TextWidth = 440, TextHeight = 90;

// The pictures of all that the 2x power doubles
List<std::string> Get2xApplicableDoobers() try {
    EventManager::Events events = EventManager::Instance->Get2xApplicableEvents();
    if (const auto dash = EventManager::Instance->GetSkyDashEvent(); dash && !SkyDashEventHelper::AreAllMilestonesAchieved())
        events.Add(dash);
    List<std::string> sprites;
    for (const Shared<IEvent>& event : events)
        if (std::string sprite = event->DooberSprite(); !sprite.empty()) sprites.Add(std::move(sprite));
    return sprites;
} catch (...) {
    AnalyticsSDK::LogException("TopBarEvent.Get2xApplicableDoobers");
    return {};
}

}

Ref<Tooltip> MilestoneTooltip::Bubble() const { return Get<Tooltip>(); }

void MilestoneTooltip::Show(const Milestone& step, const SceneObject& at, const std::string& words) {
    const bool hasWords = !step.IsRewardTypeOfCollection();
    RewardTooltipText->Object().SetActive(hasWords);
    RewardTooltipText->SetText(words.empty() ? Constants::Resources::Strings::GetRewardDescription(step.MilestoneReward) : words);

    const List<Reward> contents = hasWords ? List<Reward>() : Reward::AllOf(step);
    RewardCell::Fill(RewardIconsParent, contents, RewardCell::Label::Minutes, IconSize);
    const List<std::string> doubled =
        step.MilestoneReward == Constants::Rewards::X2 ? Get2xApplicableDoobers() : List<std::string>();
    for (const std::string& sprite : doubled)
        RewardCell::Make({Constants::Rewards::X2}, RewardIconsParent, RewardCell::Label::Minutes, IconSize)
            ->Initialize(sprite, Constants::Rewards::X2);
    const int icons = contents.Count() + doubled.Count();
    RewardIconsParent->SetActive(icons > 0);

    Object().SetSize(
        {std::max(icons * IconStep, hasWords ? TextWidth : 0) + Margin, hasWords * TextHeight + (icons > 0) * IconStep + Margin});
    Bubble()->PointAt(at);
    Bubble()->Show();
}
