#pragma once

// Signing in with a Google account.
namespace GoogleLogin {

bool IsSignedIn();
void OnSignIn();
void OnSignInSilently();  // brings the picture up to date
void OnSignOut();

}
