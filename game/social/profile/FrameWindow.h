#pragma once

#include "game/social/profile/ProfileTiles.h"

// The picker of frames. After those of its template come the jigsaw frames that the player owns or can win now, as far as they
// are on the device.
class FrameWindow : public Component {
public:
    // `isLocked`: the tap only opened the frame's tooltip.
    using Chosen = std::function<void(const std::string& frameId, bool isLocked)>;
    void Init(const std::string& selectedId, Chosen onFrameSelect);

private:
    void InitializeTile(EditProfileOptionTile& tile);
    void OnFrameSelected(const std::string& selectedId);
    static Task<> CreateDynamicJigsawFrameTiles(Ref<FrameWindow> window);
    bool HasTile(const std::string& frameId) const;
    void AddJigsawTile(const std::string& frameId);
    std::vector<Ref<EditProfileOptionTile>> Tiles() const { return tiles_->GetAllBelow<EditProfileOptionTile>(); }

    Ref<SceneObject> tiles_ = InScene("Tiles");
    Chosen OnFrameSelect;
    std::string selectedFrameId;
};
