/*
 * Puts together the player's own look afresh from the current profile record and user name.
 */
#include "game/social/look/Look.h"

#include "game/playerdata/ServerDataConfig.h"
#include "game/social/UserProfileInfo.h"

Look Look::Own() {
    const auto profile = ServerDataConfig::GetCurrentUserProfileInfo();
    return {profile->AvatarID, profile->FrameID, profile->BadgeID, profile->NameStyleID, ServerDataConfig::GetUserName()};
}
