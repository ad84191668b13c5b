#pragma once

#include <functional>

#include "engine/data/NotBuiltYet.h"
#include "engine/scene/Component.h"

// The milestones at the top of the home screen.
class TopBarEvent : public Component {
public:
    static inline Ref<TopBarEvent> Instance;

    void OnSBPopupCloseButtonClick() { NotBuiltYet(); }
    void CloseMOTDPopup(std::function<void()> /*action*/) { NotBuiltYet(); }
    void SetEventUI() { NotBuiltYet(); }
};
