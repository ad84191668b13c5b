#pragma once

#include <string>

#include "engine/time/Task.h"

// Whether the device shows the player the notices of this app. The device remembers it across restarts.
namespace NotificationPermission {

bool IsOffered();    // false on a computer whose desktop shows no notices: then nobody is asked
bool MustBeAsked();  // false on older devices, where notices are allowed from the start
bool IsGranted();

// The device asks the player in a window of its own. The game is put away meanwhile, and is back before it gets the answer.
enum class Answer { Granted, DeniedForGood, Denied };
Task<Answer> Request();
// Takes the player to the app's page in the device's settings. The game only notices that it is taken up again.
void OpenSettings();

// ---- The player's answer, or their device's settings ----
void Set(bool isGranted);
void SetMustBeAsked(bool mustBeAsked);

void Open(const std::string& dataFolder);  // belongs to the start of the program

}
