#pragma once

#include "engine/data/NotBuiltYet.h"
#include "engine/scene/Component.h"

// Asks the player to allow notifications.
class NotificationPermissionManager : public Component {
public:
    static inline Ref<NotificationPermissionManager> Instance;

    void OnCancelNotificationClick(bool /*IsBackButtonClicked*/) { NotBuiltYet(); }
};
