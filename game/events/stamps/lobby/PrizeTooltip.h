#pragma once

#include <string>

#include "engine/scene/Component.h"
#include "game/rewards/Reward.h"

class Image;
class Tooltip;

// What a chest holds, side by side with a plus between each two. Its template is StampCollection/PrizeTooltip.
class PrizeTooltip : public Component {
public:
    // `badgeId` may be empty.
    void Toggle(const List<Reward>& rewards, const std::string& badgeId, const SceneObject& chest);
    void Hide() const;

private:
    Ref<Image> Badge = InScene("Badge");
    Ref<SceneObject> Cells = InScene("Cells"), Plus = InScene("Plus");
};
