#pragma once

#include "engine/scene/Component.h"

class Text;
class Tooltip;
struct Milestone;

// Tells what a milestone pays: what is in its chest, or what its reward is good for. Its template is Events/MilestoneTooltip.
class MilestoneTooltip : public Component {
public:
    void Show(const Milestone& step, const SceneObject& at, const std::string& words = "");  // in place of the description
    Ref<Tooltip> Bubble() const;

private:
    Ref<Text> RewardTooltipText = InScene("Description");
    Ref<SceneObject> RewardIconsParent = InScene("Icons");
};
