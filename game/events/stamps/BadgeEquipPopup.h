#pragma once

#include <functional>
#include <string>

#include "engine/data/NotBuiltYet.h"
#include "engine/scene/Component.h"

// Shows a badge with its name, and offers to put it on or take it off.
class BadgeEquipPopup : public Component {
public:
    static inline Ref<BadgeEquipPopup> Instance;

    void Init(const std::string& /*badgeId*/, bool /*canEquip*/, bool /*isCurrentlyEquipped*/,
              std::function<void()> /*onConfirm*/, std::function<void()> /*onDeselect*/) {
        NotBuiltYet();
    }
    void ShowBadgeEquipPopup() { NotBuiltYet(); }
};
