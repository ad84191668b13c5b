#pragma once

// Whether the device shows the player the notices of this app.
namespace NotificationPermission {

bool MustBeAsked();  // false on older devices, where notices are allowed from the start
bool IsGranted();

// ---- The player's answer, or their device's settings ----
void Set(bool isGranted);
void SetMustBeAsked(bool mustBeAsked);

}
