#include "game/events/stamps/BadgeEquipPopup.h"

#include "engine/content/Strings.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "game/events/stamps/StampCollectionEventController.h"
#include "game/events/stamps/StampScreens.h"
#include "game/screens/Closing.h"
#include "game/social/look/ProfileHelper.h"
#include "game/widgets/Tooltip.h"

COMPONENT(BadgeEquipPopup, OnEquipButtonClick, OnUnequipButtonClick, OnOverlayClick);

ENLIST(Closing::Ways, {"BadgeEquip", Closing::WhenShown, Closing::By<&BadgeEquipPopup::OnOverlayClick>});

static const Ref<StampCollectionEventController>& stamps = StampCollectionEventController::Instance;

void BadgeEquipPopup::OnCreate() {
    if (Instance) return SceneObject::Destroy(*this);
    Instance = this;
}

std::string BadgeEquipPopup::GetBadgeName(const std::string& badgeId) {
    if (Strings::Has("badges/" + badgeId)) return Strings::Find("badges/" + badgeId);
    return stamps ? stamps->GetCurrentCollectionBadgeName() : "Collection";
}

void BadgeEquipPopup::Init(const std::string& badgeId, bool canEquip, bool isCurrentlyEquipped, std::function<void()> onConfirm,
                           std::function<void()> onDeselect) {
    BadgeImage->SetSprite(ProfileHelper::GetBadgeSprite(badgeId));
    TitleText->SetText(StampScreens::Say(Localize::POPUP_TITLE_BADGE, GetBadgeName(badgeId)));
    EquipButtonEnabled->SetActive(canEquip && !isCurrentlyEquipped);
    EquipButtonDisabled->SetActive(!canEquip);
    UnequipButton->SetActive(isCurrentlyEquipped);
    OnConfirmAction = std::move(onConfirm);
    OnDeselect = std::move(onDeselect);
}

void BadgeEquipPopup::ShowBadgeEquipPopup() { StampScreens::Open(Popup); }

void BadgeEquipPopup::CloseBadgeEquipPopup() {
    StampScreens::Close(Popup);
    OnConfirmAction = nullptr;
}

void BadgeEquipPopup::OnEquipButtonClick(bool isActive) {
    Closing::Click();
    if (isActive) {
        if (OnConfirmAction) OnConfirmAction();
        return CloseBadgeEquipPopup();
    }
    CantEquipToast->SetWords(StampScreens::Say(Localize::POPUP_TOASTMESSAGE_YOU_NEED_TO_CLAIM,
                                               stamps ? stamps->GetCurrentCollectionBadgeName() : "",
                                               stamps ? stamps->GetCurrentCollectionName() : ""));
    CantEquipToast->Show();
}

void BadgeEquipPopup::OnUnequipButtonClick() {
    Closing::Click();
    if (OnDeselect) OnDeselect();
    CloseBadgeEquipPopup();
}

void BadgeEquipPopup::OnOverlayClick() {
    Closing::Click();
    CloseBadgeEquipPopup();
}
