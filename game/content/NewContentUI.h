#pragma once

#include <functional>
#include <string>

#include "engine/scene/Component.h"

class Button;
class ProgressBar;
class Text;

// The popup for content that has to be downloaded before the player can go on. It only shows how things stand; whoever opens it
// tests the connection and downloads.
class NewContentUI : public Component {
public:
    Ref<Button> CloseButton = InScene("CloseBtn");
    Ref<Button> PrimaryButton = InScene("PrimaryBtn");  // "Try Now" or "Retry"
    Ref<Text> PrimaryButtonText = InScene("PrimaryBtn/Label");
    Ref<Text> DescriptionText = InScene("Description");
    Ref<SceneObject> DownloadProgress = InScene("DownloadProgress");
    Ref<ProgressBar> Slider = InScene("Slider");
    Ref<Text> DownloadPercenetageText = InScene("Percentage");

    using Action = std::function<void()>;
    void PrepareNewContentPopup(Action action, bool shouldShowCloseButton);
    void SetCloseAction(Action action);
    void PrepareCheckingPopup();
    void PrepareDownloadingContentPopup();
    void OnUpdateDownloadProgress(float value);                  // from 0 to 1
    void PrepareFailedNewContentPopup(Action action = nullptr);  // without one, "Retry" does what the button did before

private:
    void Show(bool hasButton, bool hasProgress, bool hasDescription);
    void SetPrimaryAction(Action action);
    void SetProgressText(const std::string& progress);
};
