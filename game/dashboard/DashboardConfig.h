#pragma once

#include <functional>

#include "engine/data/NotBuiltYet.h"
#include "engine/scene/Component.h"
#include "engine/scene/Event.h"

// What the buttons of the home screen do.
class DashboardConfig : public Component {
public:
    static inline Ref<DashboardConfig> Instance;
    static inline Event<> OnLevelDataOpen;  // the popup before a level

    bool isAreaScreenCloseButtonclick = false;
    int stars = 0;  // chosen in the rating popup

    void OnNudgeToSavePopupCloseClick(bool /*isDirect*/) { NotBuiltYet(); }
    void OnAreaCloseButtonClick(std::function<void()> /*action*/) { NotBuiltYet(); }
    void CloseBoosterInfoClick() { NotBuiltYet(); }
    void ShowRateUsThankYou() { NotBuiltYet(); }
    void CloseTasksPopup(std::function<void()> /*action*/) { NotBuiltYet(); }
    void OnSaveButtonClick() { NotBuiltYet(); }
};
