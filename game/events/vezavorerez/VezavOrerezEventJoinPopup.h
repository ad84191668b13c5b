#pragma once

#include <functional>

#include "engine/scene/Component.h"

class Button;

// The invitation to this week's league.
class VezavOrerezEventJoinPopup : public Component {
public:
    void Open();
    void Hide();                                // it stays for a later Open
    void Close(std::function<void()> onClose);  // and is destroyed
    void ToggleLoading(bool show);
    void OnJoinButtonClick();
    void OnCloseButtonClick();

private:
    Ref<Button> joinButton = InScene("JoinBtn");
    Ref<SceneObject> loadingContainer = InScene("Loading");
};
