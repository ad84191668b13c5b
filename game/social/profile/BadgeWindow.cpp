/*
 * Shows the badge tiles that the player may wear and reports taps on them. Init asks
 * CanEnableBadge about each tile, which also drops expired entries from the player's record. When
 * no tile is left, the noneYet_ object is shown in their place.
 */
#include "game/social/profile/BadgeWindow.h"

#include "game/analytics/AnalyticsSDK.h"
#include "game/events/stamps/StampCollectionEventController.h"
#include "game/playerdata/ServerDataConfig.h"
#include "game/social/UserProfileInfo.h"

COMPONENT(BadgeWindow);

void BadgeWindow::Init(const std::string& selectedId, ProfileTile::Chosen onBadgeSelect) try {
    OnBadgeSelect = std::move(onBadgeSelect);
    noneYet_->SetActive(true);
    for (const auto& tile : badges) {
        tile->Init([this](const std::string& id) { OnBadgeSelected(id); });
        tile->Object().SetActive(CanEnableBadge(tile->GetOptionId()));
        if (tile->Object().IsActive()) noneYet_->SetActive(false);
    }
    SelectAmong(badges, selectedId);
} catch (...) {
    AnalyticsSDK::LogException("BadgeWindow.Init");
}

bool BadgeWindow::CanEnableBadge(const std::string& id) try {
    // A reference, so the erasing below changes the record itself. Only expired entries go: a
    // second entry of the same id with time left still counts.
    auto& owned = ServerDataConfig::GetCurrentUserProfileInfo()->PremiumBadgesCollected;
    std::erase_if(owned, [&](const PremiumBadgeData& badge) { return badge.ID == id && badge.IsExpired(); });
    const auto& stamps = StampCollectionEventController::Instance;
    // The running collection's badge is offered even if it isn't owned; without a controller only
    // ownership decides.
    return std::ranges::count(owned, id, &PremiumBadgeData::ID) || (stamps && stamps->GetCurrentCollectionBadgeId() == id);
} catch (...) {
    AnalyticsSDK::LogException("BadgeWindow.CanEnableBadge");
    // On an exception the badge's tile stays hidden.
    return false;
}

void BadgeWindow::OnBadgeSelected(const std::string& selectedId) try {
    OnBadgeSelect(selectedId);
    SelectAmong(badges, selectedId);
} catch (...) {
    AnalyticsSDK::LogException("BadgeWindow.OnbadgeSelected");
}
