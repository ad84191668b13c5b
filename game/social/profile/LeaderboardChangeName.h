#pragma once

#include <functional>
#include <string>

#include "engine/scene/Component.h"

class Animator;
class Button;
class Text;
class TextField;

// Asks for a name and checks it. Whoever asked keeps the name, counts the change and closes the popup.
class LeaderboardChangeName : public Component {
public:
    void Initialize(const std::string& name, std::function<void(const std::string&)> onNameChange, std::function<void()> onClose);
    void Open(std::function<void()> onOpened);
    void ShowCloseButton(bool isShown);

private:
    void OnCreate() override;
    void OnEnable() override;

    void OnValueChanged(std::string text);
    void ShowContinue(bool isEnabled);
    void Warn(const char* message);
    void UpdateUserName();
    void OnRejectedContinue();
    void InvalidUserName();
    void ShowChancesLeft();

    Ref<SceneObject> closeButton = InScene("CloseBtn");
    Ref<Text> nameWarningText = InScene("Warning"), lastChanceWarningText = InScene("ChancesLeft");
    Ref<TextField> userNameInputField = InScene("NameField");
    Ref<Button> enabledContinueButton = InScene("ContinueBtn"), disabledContinueButton = InScene("GreyContinueBtn"),
                textClearButton = InScene("ClearBtn");
    Ref<Animator> nameShakeAnimator = InScene("Shake");

    std::function<void(const std::string&)> OnNameChange;
    std::string userName;  // the first one, then the accepted one
    bool allowSpace = false;
};
