#pragma once

#include <string>
#include <vector>

class SceneObject;

// The way by which the player came to the screen that is open: analytics names, the current screen last.
namespace NavigationManager {

inline std::vector<std::string> ScreenStack;
// What was on top before the last push or pop
inline std::string PreviousScreen;

void PushScreen(const SceneObject& screen);
void PushScreen(const std::string& name);
// Empty when no screen was pushed
std::string PeekScreen();
// Only takes the screen off that is on top; tells its name
std::string PopScreen(const std::string& name);
void ClearStackExceptTop();

// Where the player is, whatever the stack says: "splash_screen", "home" or "game"
std::string GetCurrentScreenName();

}
