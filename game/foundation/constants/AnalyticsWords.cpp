/*
 * Sorts a profile item's id into avatar, frame or name by comparing it with the known images.
 */
#include "game/foundation/constants/AnalyticsWords.h"

#include <algorithm>

#include "game/foundation/constants/Resources.h"

namespace Constants::AnalyticsConstants {

std::string Home::GetSocialIdType(const std::string& id) {
    namespace Social = Resources::Images::Social;
    const auto among = [&](const std::vector<std::string>& ids) { return std::find(ids.begin(), ids.end(), id) != ids.end(); };
    if (among(Social::BASIC_AVATARS::AllBasicAvatars) || id == Social::DEFAULT_AVATAR || id == Social::FB_AVATAR)
        return AVATAR_SELECTED;
    if (among(Social::BASIC_FRAMES::AllBasicFrames) || id == Social::VIP_FRAME_1) return FRAME_SELECTED;
    // The remainder: an id that neither check above knows counts as a name.
    return "name_selected";
}

}
