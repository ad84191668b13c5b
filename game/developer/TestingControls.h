#pragma once

#include <string>

#include "engine/scene/Component.h"

class Image;
class Text;
class TextField;

// The developers' panel on the home screen: runs the game's clock ahead, gives envelopes of stamps, changes the language. Only
// builds for the people who make the game show it.
class TestingControls : public Component {
public:
    static inline Ref<TestingControls> Instance;

    // ---- The game's clock runs some minutes ahead ----
    void OnAddMinutesChanged(const std::string& text);
    void SyncMinutesTextWithTimeManager();
    void SetTimeDuration(int minutes);  // shows them
    const Ref<TextField>& AddMinutesText() const { return addMinutesText; }

    // ---- An envelope of stamps ----
    void SetEnvelope();  // the next kind
    void GetEnvelope();

    // ---- The language ----
    void SetLanguage();  // the next one
    void ApplyLanguage();

    // ---- The cheats switch of the settings popup, which no build shows ----
    Ref<SceneObject> cheatsToggleButton;
    Ref<Image> cheatsToggleImage;
    void SetupCheatsToggle();
    void ToggleCheats() {}

private:
    void OnCreate() override;
    void OnStart() override;

    Ref<TextField> addMinutesText = InScene("AddMinutes");
    Ref<Text> envelopeSelect = InScene("EnvelopeSelect");
    Ref<Text> languageSelect = InScene("LanguageSelect");
    int lastEnvelopeIndex = 0, lastLanguageIndex = 0;
};
