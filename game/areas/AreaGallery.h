#pragma once

#include <functional>

#include "engine/scene/Component.h"

// The way into the gallery of the castle's areas and out of it. ZovoraziAreaContent fills it.
class AreaGallery : public Component {
public:
    static inline Ref<AreaGallery> Instance;

    Ref<SceneObject> AreaScreen = InScene("AreaScreen");

    void OnAreaButtonClick(bool IsButtonClick);
    void OnAreaButtonClickWithAction(std::function<void()> action);  // only when the next area must be downloaded
    void OnAreaCompleteViewStart();
    void CloseAreaScreenButtonSoundPlay();                      // the close button
    void OnAreaCloseButtonClick(std::function<void()> action);  // without an action, the task window may come back
    bool isAreaScreenCloseButtonclick = false;

private:
    void OnCreate() override { Instance = this; }

    void OpenGallery(const char* how, std::function<void()> action = nullptr);
};
