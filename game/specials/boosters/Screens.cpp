#include "game/attempt/LostLevel.h"
#include "game/dashboard/levelstart/BeforeLevel.h"
#include "game/screens/Closing.h"

// How these screens close when the player goes back.

using namespace Closing;

namespace {

void CloseBoosterInfo(const Ref<SceneObject>&) {
    Call<&BeforeLevel::CloseBoosterInfoClick>();
    Call<&LostLevel::CloseBoosterInfoClick>();
}

}

ENLIST(Ways, {"BoostersInfo", Always, CloseBoosterInfo});
