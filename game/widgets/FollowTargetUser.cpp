#include "engine/scene/Component.h"

// Keeps its object where another one is, but within a range of heights in the world.
class FollowTargetUser : public Component {
public:
    void SetFollowPlayerDataPosition() {
        sourceRectTransform->SetWorldPosition(target->WorldPosition());
        isFollow = true;
    }

private:
    void OnFrame() override {
        if (!isFollow) return;
        Vector3 place = target->WorldPosition();
        place.y = std::max(minClampPosition->y, std::min(place.y, maxClampPosition->y));
        Object().SetWorldPosition(place);
    }

    Ref<SceneObject> target = InScene("Target"), sourceRectTransform = InScene("Source");
    Setting<bool> isFollow{"isFollow"};
    Setting<Vector2> minClampPosition{"minClampPosition"}, maxClampPosition{"maxClampPosition"};
};
COMPONENT(FollowTargetUser, SetFollowPlayerDataPosition);
