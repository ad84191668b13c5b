#include "engine/motion/Tween.h"
#include "engine/ui/Button.h"

// A watch-ad button gives way a little when it is tapped.
class RewardedAdButtonAnimation : public Component {
public:
    void Animate() {
        Finish(&Object());
        PunchScale(Object(), initScale * -0.1f, 0.25, 2, 1, Ease::Linear).RealTime().Then([this] {
            Object().SetScale(initScale);
        });
    }

private:
    void OnCreate() override {
        initScale = Object().Scale();
        Get<Button>()->Tap.Add(this, &RewardedAdButtonAnimation::Animate);
    }

    Vector3 initScale;
};
COMPONENT(RewardedAdButtonAnimation, Animate);
