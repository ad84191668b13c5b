#pragma once

class SceneObject;

// The player has switched a setting, such as "hint".
void LogToggle(const SceneObject& toggle, const char* setting, bool isOn);
