#pragma once

#include <functional>

#include "engine/scene/Component.h"

class Button;

// A question with up to three buttons. It doesn't close itself: the actions do.
class ConfirmationPopup : public Component {
public:
    Ref<Button> confirmButton = Maybe("ConfirmBtn"), cancelButton = Maybe("CancelBtn"), closeButton = Maybe("CloseBtn");

    void Init(std::function<void()> onConfirm, std::function<void()> onCancel, std::function<void()> onClose);
};
