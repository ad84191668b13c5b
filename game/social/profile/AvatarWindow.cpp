/*
 * Connects the avatar tiles to whoever opened the picker. A tap comes to OnAvatarSelected, which
 * either starts the sign-in or marks the tile and passes its id on. Init and OnEnable both scroll
 * to the marked tile, because Init may run while the window's page is still switched off.
 */
#include "game/social/profile/AvatarWindow.h"

#include "game/analytics/AnalyticsSDK.h"
#include "game/foundation/constants/Resources.h"
#include "game/social/profile/ProfileScreens.h"
#include "game/widgets/ScrollRectVisibility.h"

COMPONENT(AvatarWindow);

void AvatarWindow::Init(const std::string& selectedId, bool shouldShowFBOption, ProfileTile::Chosen onAvatarSelect) try {
    OnAvatarSelect = std::move(onAvatarSelect);
    ShouldShowFBIcon(shouldShowFBOption);
    for (const auto& tile : Avatars()) tile->Init([this](const std::string& id) { OnAvatarSelected(id); });
    SelectAmong(Avatars(), selectedId);
    ScrollToView();
} catch (...) {
    AnalyticsSDK::LogException("AvatarWindow.Init");
}

void AvatarWindow::ShouldShowFBIcon(bool isShown) { fbAvatar->SetActive(isShown); }

void AvatarWindow::OnAvatarSelected(const std::string& selectedId) try {
    // Without a photo to show, the tap changes neither the marked tile nor the caller's choice.
    if (selectedId == Constants::Resources::Images::Social::FB_AVATAR && !ProfileScreens::HasSocialPhoto())
        return ProfileScreens::ConnectToFacebook();
    SelectAmong(Avatars(), selectedId);
    if (OnAvatarSelect) OnAvatarSelect(selectedId);
} catch (...) {
    AnalyticsSDK::LogException("AvatarWindow.OnAvatarSelected");
}

void AvatarWindow::ScrollToView() try {
    // A tile that isn't active in the scene is skipped, so a hidden photo tile is never scrolled
    // to.
    for (const auto& tile : Avatars())
        if (tile->IsSelected() && tile->Object().IsActiveInScene()) scrollHelper->BringImmediately(tile->Object(), true);
} catch (...) {
    AnalyticsSDK::LogException("AvatarWindow.ScrollToView");
}
