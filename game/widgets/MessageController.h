#pragma once

#include <string>
#include <vector>

#include "engine/scene/Component.h"

class MessageController;
class Text;

// One toast of the MessageController. Its animation hands it back when it ends.
class Virevuzir_Toast : public Component {
public:
    Ref<MessageController> toast_managers;

    void SetMessage(std::string message);
    void RemoveMessage();

private:
    Ref<Text> txt_warning_message = InScene("Text");
};

// Short messages on any screen, one every half second at most. Its toasts are used again and again.
class MessageController : public Component {
public:
    static inline Ref<MessageController> Instance;

    void SetToast(std::string message);
    void RemoveToast(const Ref<Virevuzir_Toast>& toast);

private:
    void OnCreate() override;

    Setting<std::string> toast_templates{"toast", "Widgets/Message"};
    std::vector<Ref<Virevuzir_Toast>> toast_lists, toast_active_lists;  // hidden, and shown
    Running is_toast_active;
};
