#pragma once

#include "engine/scene/Component.h"

class Text;

// Covers the game while it waits for the purchase service, and asks for patience after a while.
class StoreProcessingView : public Component {
public:
    void Init(const std::string& text, bool shouldShowPleaseWaitText);  // once it is shown

private:
    void OnEnable() override;
    void OnDisable() override;
    Task<> AskForPatience();

    Ref<Text> processingText = InScene("processingText");
    Ref<SceneObject> pleaseWaitText = InScene("pleaseWaitText");
    Setting<float> WaitTime{"WaitTime", 10};
    Running waitRoutine;
};
