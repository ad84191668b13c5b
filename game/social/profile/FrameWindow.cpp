/*
 * Offers the frame tiles of the scene and adds tiles for jigsaw frames while the window is in use.
 * Init prepares the existing tiles and starts a task that collects the wanted jigsaw frames, asks
 * for each whether it is cached and makes a tile for it. Old and new tiles pass through
 * InitializeTile, so they share the same callbacks, and selectedFrameId tells a late tile whether
 * it is the chosen one.
 */
#include "game/social/profile/FrameWindow.h"

#include "engine/content/Templates.h"
#include "game/analytics/AnalyticsSDK.h"
#include "game/content/AddressablesRequestManager.h"
#include "game/content/Rounds.h"
#include "game/events/jigsaw/JigsawThemeDetails.h"
#include "game/experiments/ExperimentHelper.h"
#include "game/foundation/constants/Resources.h"
#include "game/playerdata/ServerDataConfig.h"
#include "game/social/UserProfileInfo.h"
#include "game/social/look/FrameView.h"
#include "game/social/look/ProfileFramesPool.h"
#include "game/social/look/ProfileHelper.h"

COMPONENT(FrameWindow);

void FrameWindow::Init(const std::string& selectedId, Chosen onFrameSelect) try {
    OnFrameSelect = std::move(onFrameSelect);
    // Kept in a field because the jigsaw tiles are made later and have to know the selection too.
    selectedFrameId = selectedId;
    for (const auto& tile : Tiles()) InitializeTile(*tile);
    // Not the window's own task: its page is switched off until the player turns to it.
    Start(CreateDynamicJigsawFrameTiles(this));
} catch (...) {
    AnalyticsSDK::LogException("FrameWindow.Init");
}

void FrameWindow::InitializeTile(EditProfileOptionTile& tile) try {
    // The second callback reports a locked tap. It leaves selectedFrameId and the marked tile as
    // they are.
    tile.Init([this](const std::string& id) { OnFrameSelected(id); }, [this](const std::string& id) { OnFrameSelect(id, true); });
    tile.ToggleSelection(tile.GetOptionId() == selectedFrameId);
    // This tile's visibility is decided anew at each Init, since it depends on whether the offer
    // holds.
    if (tile.GetOptionId() == Constants::Resources::Images::Social::XL_VIP_FRAME_1)
        tile.Object().SetActive(ProfileTile::IsXLOffered("FrameWindow.InitializeTile", "XL frame visibility"));
} catch (...) {
    AnalyticsSDK::LogException("FrameWindow.InitializeTile");
}

void FrameWindow::OnFrameSelected(const std::string& selectedId) try {
    // Stored first, so that a jigsaw tile added after this tap doesn't mark the earlier choice.
    selectedFrameId = selectedId;
    OnFrameSelect(selectedId, false);
    SelectAmong(Tiles(), selectedId);
} catch (...) {
    AnalyticsSDK::LogException("FrameWindow.OnframeSelected");
}

// ---- Jigsaw frames ----

static std::vector<std::string> WantedJigsawFrames() {
    // May hold an id twice, when a reward of the current theme is already owned; HasTile keeps the
    // second from getting a tile.
    std::vector<std::string> ids;
    for (const auto& owned : ServerDataConfig::GetCurrentUserProfileInfo()->PremiumFramesCollected)
        if (ProfileHelper::IsJigsawFrame(owned.ID)) ids.push_back(owned.ID);
    // A theme may lack rewards, a reward may be null and its identifier empty; each of these adds
    // nothing.
    if (const auto theme = EditProfileOptionTile::CurrentJigsawTheme(); theme && theme->FrameRewards)
        for (const auto& reward : {theme->FrameRewards->Silver, theme->FrameRewards->Gold})
            if (reward && !reward->Identifier.empty()) ids.push_back(reward->Identifier);
    return ids;
}

static bool IsGoldFrame(const std::string& frameId) {
    // Looks through the whole list of themes, not just the current one, because an owned frame may
    // belong to another.
    return std::ranges::any_of(ExperimentHelper::GetJigsawThemeDetailsVariableValue(), [&](const auto& theme) {
        const auto gold = theme && theme->FrameRewards ? theme->FrameRewards->Gold : nullptr;
        return gold && gold->Identifier == frameId;
    });
}

// Tiles() searches the scene on each call, so tiles added a moment ago are found as well.
bool FrameWindow::HasTile(const std::string& frameId) const {
    return std::ranges::any_of(Tiles(), [&](const auto& tile) { return tile->GetOptionId() == frameId; });
}

// Static and given a Ref, because the window can be destroyed while the task waits.
Task<> FrameWindow::CreateDynamicJigsawFrameTiles(Ref<FrameWindow> window) {
    for (const std::string& id : WantedJigsawFrames()) {
        // Spares the cache question for frames that already have a tile.
        if (window->HasTile(id)) continue;
        const bool isCached = co_await AddressablesRequestManager::Instance->IsAssetCachedAsync(Rounds::SourceOf(id));
        // After the wait the Ref may be empty, and then nothing of the window may be touched.
        if (!window) co_return;
        // The editor may have been opened once more meanwhile.
        if (isCached && !window->HasTile(id)) window->AddJigsawTile(id);
    }
}

void FrameWindow::AddJigsawTile(const std::string& frameId) {
    const auto tile = Templates::Make("Social/Profile/JigsawTile", tiles_)->Get<EditProfileOptionTile>();
    tile->Object().SetName(frameId);
    // The id has to be set before InitializeTile, which compares it with the selected one.
    tile->optionId = frameId;
    if (IsGoldFrame(frameId)) tile->profileAssetType = ProfileAssetType::JIGSAW_GOLD;
    InitializeTile(*tile);
    // The frame comes through a callback. If it is null, the tile simply keeps its fallback
    // picture.
    ProfileFramesPool::Instance->ReturnRemoteFrameFromPool(frameId, tile->GetFrameRoot(), [tile](Ref<SceneObject> frame) {
        if (!frame) return;
        tile->GetFrameRoot()->Find("Fallback")->SetActive(false);
        frame->SetActive(true);
        // A frame with an outline of its own lends it to the tile as the mark of selection.
        if (const auto view = frame->Get<FrameView>(); view && view->outline) tile->SetSelectionFrame(view->outline);
    });
}
