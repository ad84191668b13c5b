#pragma once

#include <functional>

// What signing in and out means for the home screen.
namespace Login {

// With the account that the player used last, without asking.
void SignInSilently();

// A sign-in that brought back the same player ends on the screen where it was begun, in place of the popups that are due. Tells
// whether it does.
bool ReturnToWhereItBegan();

// Offers a guest to sign in, so that the progress outlasts the device.
void OnSaveButtonClick();

void SignInFailed(std::function<void()> onRetry);   // which runs when the popup has closed
void SignOutFailed(std::function<void()> onRetry);  // which runs while it closes

}
