#include "game/foundation/Extensions.h"
#include "engine/motion/Animator.h"
#include "engine/time/Wait.h"
#include "engine/ui/Taps.h"
#include "game/screens/InputController.h"

namespace Extensions {

bool HasUserInteracted() { return InputController::CanInput && Taps::HasComeDown(); }

Task<> PlayCustomAnimFromNextFrame(Ref<Animator> animator, std::string state) {
    co_await EndOfFrame();
    animator->Play(state);
}

}
