#include "engine/outside/NotificationPermission.h"

namespace NotificationPermission {

static bool mustBeAsked = true, isGranted = false;

bool MustBeAsked() { return mustBeAsked; }
bool IsGranted() { return isGranted; }
void Set(bool granted) { isGranted = granted; }
void SetMustBeAsked(bool must) { mustBeAsked = must; }

}
