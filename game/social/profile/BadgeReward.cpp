/*
 * Shows a badge's sprite and brings the rewards object into this cell.
 */
#include "game/social/profile/BadgeReward.h"

#include "engine/motion/Tween.h"
#include "engine/ui/Image.h"
#include "game/analytics/AnalyticsSDK.h"
#include "game/social/look/ProfileHelper.h"

COMPONENT(BadgeReward);

void BadgeReward::Init(const std::string& badgeId) try {
    badgeImage->SetSprite(ProfileHelper::GetBadgeSprite(badgeId));
} catch (...) {
    AnalyticsSDK::LogException("BadgeReward.Init");
}

void BadgeReward::Move() {
    // The new parent comes first, so that the zero position below is this cell's own.
    Rewards->SetParent(Object());
    MoveTo(Rewards, {0, 0, 0}, 0.35, Ease::OutBack);
    ScaleTo(Rewards, 1, 0.125, Ease::OutBack);
}
