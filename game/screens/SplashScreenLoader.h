#pragma once

#include "engine/scene/Component.h"

class ProgressBar;
class Text;

// The bar that shows how far the start of the app has come, with a joke for each step. It leaves a second after its end.
class SplashScreenLoader : public Component {
public:
    Ref<ProgressBar> slider = InScene("Bar");
    Ref<Text> progressValueText = InScene("Percent");
    Ref<Text> messageText = InScene("Tip");

    void Initialize();
    void UpdateProgress(int progress);  // 0 to 100
    static std::string GetLocalizedMessage(int step);

private:
    void OnStart() override;
    void OnDisable() override;
    bool IsFull() const;
    Task<> Hide();
};
