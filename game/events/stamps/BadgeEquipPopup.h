#pragma once

#include <functional>
#include <string>

#include "engine/scene/Component.h"

class Image;
class Text;
class Tooltip;

// Shows a badge with its name, and offers to put it on or take it off. The profile's editor does either.
class BadgeEquipPopup : public Component {
public:
    static inline Ref<BadgeEquipPopup> Instance;

    void Init(const std::string& badgeId, bool canEquip, bool isCurrentlyEquipped, std::function<void()> onConfirm,
              std::function<void()> onDeselect);
    void ShowBadgeEquipPopup();
    void CloseBadgeEquipPopup();
    static std::string GetBadgeName(const std::string& badgeId);

    void OnEquipButtonClick(bool isActive);  // false: the badge is still locked, and a toast tells where it comes from
    void OnUnequipButtonClick();
    void OnOverlayClick();

private:
    void OnCreate() override;

    Ref<SceneObject> Popup = InScene("BadgePopup");
    Ref<Text> TitleText = InScene("Ribbon/Title");
    Ref<Image> BadgeImage = InScene("BadgeImage");
    Ref<SceneObject> EquipButtonEnabled = InScene("EquipBtn"), EquipButtonDisabled = InScene("LockedBtn");
    Ref<SceneObject> UnequipButton = InScene("UnequipBtn");
    Ref<Tooltip> CantEquipToast = InScene("CantEquipToast");
    std::function<void()> OnConfirmAction, OnDeselect;
};
