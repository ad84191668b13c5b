#pragma once

#include <string>

#include "engine/scene/Component.h"

class Text;

// The switch of the settings between English and the language of the device. An English device doesn't show it.
class LanguageButton : public Component {
public:
    bool IsLocalLanguage = false;

    void InitializeLanguageButton();
    void RefreshLanguageState();
    void ToggleSprite();
    void SetToggle(bool isLocal);

    static void OnLanguageChanged();  // renews what doesn't follow the language by itself

private:
    void OnCreate() override { InitializeLanguageButton(); }

    Ref<SceneObject> ButtonObject = InScene("LanguageContainer");
    Ref<SceneObject> LocalToggle = InScene("LanguageLocalToggle"), EngToggle = InScene("LanguageEnglishToggle");
    Refs<Text> LocalLangTexts = InScene("LanguageLocalText");
};
