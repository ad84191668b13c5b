#include "engine/motion/Animator.h"
#include "game/playerdata/ServerDataConfig.h"

// Gives the animator that stands before it another look in a round of the league, once and for all: the star of a won level is a
// shield there.
class VezavOrerezAnimatorSwitcher : public Component {
    void OnCreate() override {
        state_ = ServerDataConfig::IsVezavOrerezRunning() ? vezavOrerezRunningController : defaultController;
    }
    void OnEnable() override { Get<Animator>()->Play(state_); }

    Setting<std::string> vezavOrerezRunningController{"vezavOrerezRunningController", "League"};
    Setting<std::string> defaultController{"defaultController", "Default"};
    std::string state_;
};
COMPONENT(VezavOrerezAnimatorSwitcher);
