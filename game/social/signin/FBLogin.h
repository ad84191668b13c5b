#pragma once

// Signing in with Facebook.
namespace FBLogin {

void Init();
bool IsSignedIn();
void LogIn(bool IsClicked);  // without a click it only brings the picture up to date
void OnSignInSilently();
void OnSignOut();

// For devices on which Facebook signs the player in, but answers no further questions: goes on with what it has told.
void CompleteLimitedLogin();

}
