/*
 * Turns the ids of a look into sprites and decides what stands in for an unknown one. An id counts
 * as known when SpriteOf finds a sprite for it, or, for frames, when it is a jigsaw id. Errors in
 * the sprite getters and in ApplyFrame are logged here and end in an empty sprite or an unchanged
 * image, so one bad id doesn't stop a whole row.
 */
#include "game/social/look/ProfileHelper.h"

#include "engine/data/Random.h"
#include "engine/ui/Image.h"
#include "game/analytics/AnalyticsSDK.h"
#include "game/content/DownloadConfig.h"
#include "game/content/SpriteCache.h"
#include "game/events/jigsaw/content/JigsawFrameDownloadManager.h"
#include "game/foundation/constants/Resources.h"
#include "game/playerdata/ServerConfig.h"

namespace ProfileHelper {

using namespace Constants::Resources::Images::Social;

// Ids come from the server too, and mustn't lead out of their folder.
static std::string SpriteOf(const std::string& id) {
    return id.empty() || id.find('/') != id.npos ? "" : SpriteCache::Load(GetProfileAssetSpritePath(id));
}

std::string GetAvatarSprite(const std::string& avatarId, bool isCurrentUser) try {
    if (avatarId != FB_AVATAR) return IsAvatar(avatarId) ? SpriteOf(avatarId) : GetDefaultAvatar();
    if (!isCurrentUser) return "";
    const std::string& photo = ServerConfig::Instance->ProfileImage;
    // The player's own photo; the default picture replaces it while none is set or the setting
    // still holds the download placeholder.
    return photo.empty() || photo == DownloadConfig::DefaultSprite ? GetDefaultAvatar() : photo;
} catch (...) {
    AnalyticsSDK::LogException("ProfileHelper.GetAvatarSprite");
    return "";
}

std::string GetDefaultAvatar() { return SpriteOf(DEFAULT_AVATAR); }

bool IsAvatar(const std::string& avatarId) { return !SpriteOf(avatarId).empty(); }

std::string GetBadgeSprite(const std::string& badgeId) try { return SpriteOf(badgeId); } catch (...) {
    AnalyticsSDK::LogException("ProfileHelper.GetBadgeSprite");
    return "";
}

bool IsJigsawFrame(const std::string& frameId) {
    const bool isBuiltIn =
        frameId == VIP_FRAME_1 || frameId == XL_VIP_FRAME_1 || std::ranges::count(BASIC_FRAMES::AllBasicFrames, frameId);
    // Built-in ids are ruled out even if the jigsaw list has them, since Portrait gets those
    // pieces by other pool keys.
    return !frameId.empty() && !isBuiltIn && JigsawFrameDownloadManager::AllJigsawFrameIds().contains(frameId);
}

bool IsFrame(const std::string& frameId) { return !SpriteOf(frameId).empty() || IsJigsawFrame(frameId); }

// An unknown id can come out differently at each call, so whoever needs the same frame twice has
// to keep the result.
static std::string Resolve(const std::string& frameId) {
    return IsFrame(frameId) ? frameId : Random::Pick(BASIC_FRAMES::AllBasicFrames);
}

std::string GetFrameSprite(const std::string& frameId) try {
    const std::string sprite = SpriteOf(Resolve(frameId));
    // A jigsaw id can be a valid frame without a sprite of its own; the general picture covers
    // that.
    return sprite.empty() ? SpriteOf(JIGSAW_FRAME_FALLBACK) : sprite;
} catch (...) {
    AnalyticsSDK::LogException("ProfileHelper.GetFrameSprite");
    return "";
}

void ApplyFrame(const Ref<Image>& image, const std::string& frameId,
                const std::function<void(const std::string&)>& onFrameResolved) try {
    // Resolved once, so that the image and the callback get the same frame. GetFrameSprite
    // resolves again, which leaves a known id as it is.
    const std::string resolved = Resolve(frameId);
    if (image && !IsJigsawFrame(resolved)) image->SetSprite(GetFrameSprite(resolved));
    if (onFrameResolved) onFrameResolved(resolved);
} catch (...) {
    AnalyticsSDK::LogException("ProfileHelper.ApplyFrame");
}

}
