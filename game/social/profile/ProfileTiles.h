#pragma once

#include <functional>
#include <string>

#include "engine/data/Enum.h"
#include "engine/data/List.h"
#include "engine/data/Shared.h"
#include "engine/scene/Component.h"

class Animator;
class Button;
class Image;
class NamePlate;
class Tooltip;
struct JigsawThemeDetails;
struct PremiumCollectionData;

ENUM(ProfileAssetType, BASIC, VIP_FRAME, VIP_NAME, BADGE, XL_VIP_FRAME, XL_VIP_NAME, JIGSAW_SILVER, JIGSAW_GOLD)

// One choice in a picker of the profile: the template Social/Profile/Tile. Whether it is locked is looked up at each Init.
class ProfileTile : public Component {
public:
    using Chosen = std::function<void(const std::string& id)>;

    Setting<std::string> optionId{"optionId"};
    Setting<ProfileAssetType> profileAssetType{"profileAssetType"};

    const std::string& GetOptionId() const { return optionId; }
    bool IsLocked() const { return isLocked; }
    bool IsSelected() const { return isSelected_; }
    void ToggleSelection(bool isSelected);
    void SetSelectionFrame(Ref<SceneObject> selectionFrame);

    // The looks of the larger pass are listed only for those who can have it, or when that can't be told, which is reported.
    static bool IsXLOffered(const char* tag, const char* step);

protected:
    void Prepare(Chosen onSelect, std::function<void()> onTileClick);
    void SetState(bool locked, bool timerBased);
    // A look of the monthly pass is the player's until that ends. `look` names the texts: "frame" or "name".
    void SetupPassLook(const List<PremiumCollectionData>& owned, const char* look, bool isXL);
    // One that is locked, or chosen already and only lent, tells why in its tooltip.
    bool IsChoosable() const { return !isLocked && !(isTimerBased && isSelected_); }
    bool ToggleTooltip();  // tells whether it has opened
    void LogOptionSelected(const std::string& id) const;

    Ref<Tooltip> tooltip = InScene("Tooltip");
    Chosen onOptionSelect;

private:
    Ref<SceneObject> SelectionFrame = InScene("SelectionFrame"), SelectionTick = InScene("SelectionTick");
    Ref<SceneObject> lockIcon = InScene("Lock"), timerIcon = InScene("Timer");
    Ref<Animator> lockAnimator = InScene("Lock");
    bool isLocked = false, isTimerBased = false, isSelected_ = false;
};

// An avatar or a frame.
class EditProfileOptionTile : public ProfileTile {
public:
    void Init(Chosen onSelect, Chosen onTooltip = nullptr);
    void SetupJigsawFrame(const Shared<JigsawThemeDetails>& currentTheme);
    Ref<SceneObject> GetFrameRoot() const { return frameRoot ? frameRoot : Ref(Object()); }

    static Shared<JigsawThemeDetails> CurrentJigsawTheme();  // none while no jigsaw event runs

private:
    void OnTileClick();

    Ref<Image> bgImage = Maybe("Background");
    Ref<SceneObject> frameRoot = Maybe("FrameRoot");
    Chosen onTooltip_;
};

// The player's name in one style.
class EditProfileNameTile : public ProfileTile {
public:
    void Init(Chosen onSelect);
    void SetNameInText(const std::string& name);

private:
    void OnTileClick();

    Ref<NamePlate> userNameText = InScene("NamePlate");
};

// A badge. It is put on and taken off in the stamp collection's popup; none is told as an empty id.
class EditProfileBadgeTile : public ProfileTile {
public:
    void Init(Chosen onSelect);
    void SetEquipped(bool isEquipped);

private:
    void OnTileClick();
};

// Marks the one with this id, and no other.
template <class Tiles>
void SelectAmong(const Tiles& tiles, const std::string& id) {
    for (const auto& tile : tiles) tile->ToggleSelection(tile->GetOptionId() == id);
}
