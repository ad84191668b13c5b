/*
 * Connects the name style tiles to the caller and shows the player's name in each of them. Init
 * sets the callbacks and the selection; a tap then reports the style and moves the mark, and
 * UpdateName rewrites the samples when the name changes.
 */
#include "game/social/profile/NameStyleWindow.h"

#include "engine/data/Log.h"

COMPONENT(NameStyleWindow);

void NameStyleWindow::Init(const std::string& selectedId, ProfileTile::Chosen onNameStyleSelect) {
    Log::Info("M-SOC-> Name Window enabled: {}", selectedId);
    OnNameStyleSelect = std::move(onNameStyleSelect);
    for (const auto& tile : nameStyles) {
        tile->Init([this](const std::string& id) { OnNameStyleSelected(id); });
        // Other tiles keep the visibility they have in the scene.
        if (tile->profileAssetType.Get() == ProfileAssetType::XL_VIP_NAME)
            tile->Object().SetActive(ProfileTile::IsXLOffered("NameStyleWindow.Init", "XL style visibility"));
    }
    SelectAmong(nameStyles, selectedId);
}

void NameStyleWindow::UpdateName(const std::string& name) {
    for (const auto& tile : nameStyles) tile->SetNameInText(name);
}

void NameStyleWindow::OnNameStyleSelected(const std::string& selectedId) {
    OnNameStyleSelect(selectedId);
    SelectAmong(nameStyles, selectedId);
    Log::Info("M-SOC-> Selected Name ID: {}", selectedId);
}
