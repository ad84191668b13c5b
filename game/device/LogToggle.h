#pragma once

#include <string>

class SceneObject;

// The player has switched a setting, such as "hint". Its new state is "on" or "off", unless it has a name.
void LogToggle(const SceneObject& toggle, const char* setting, bool isOn, std::string state = "");
