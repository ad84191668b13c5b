#include "engine/scene/Component.h"
#include "game/device/HapticManager.h"

// Lets an animation be felt. It stands beside the animator, or anywhere above it:
//   <event at="0.3" call="PlayHaptic(Medium)"/>
class AnimationHapticManager : public Component {
public:
    void PlayHaptic(HapticManager::HapticType hapticType) { HapticManager::TriggerHaptic(hapticType); }
};
COMPONENT(AnimationHapticManager, PlayHaptic);
