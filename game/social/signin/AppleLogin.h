#pragma once

// Signing in with an Apple account, on Apple's devices.
namespace AppleLogin {

bool IsSignedIn();
void SignInWithApple();
void OnSignOut();

}
