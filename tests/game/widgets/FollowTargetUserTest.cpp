#include "tests/game/widgets/WidgetTest.h"

#include "engine/scene/Component.h"

using FollowTarget = WidgetTest;

TEST_F(FollowTarget, FromItsCueOnAndWithinItsHeights) {
    const Ref<SceneObject> root = Make(R"(<object> <object name="Target" at="30 50"/>
        <object name="Source"> <FollowTargetUser minClampPosition="0 -100" maxClampPosition="0 100"/> </object> </object>)");
    SceneObject &target = *root->Find("Target"), &follower = *root->Find("Source");
    Frames();
    EXPECT_EQ(follower.WorldPosition().x, 0);
    CallOperation(follower, "SetFollowPlayerDataPosition");
    for (const auto& [height, expected] : {std::pair(60.0f, 60.0f), {400, 100}, {-400, -100}}) {
        target.SetPosition({70, height, 0});
        Frames();
        EXPECT_EQ(follower.WorldPosition(), (Vector3{70, expected, 0}));
    }
}
