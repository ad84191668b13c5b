#pragma once

#include <functional>
#include <string>

#include "engine/scene/Ref.h"

class Image;

// The sprites that belong to the ids of a look. To show a whole player, use PlayerLook.
namespace ProfileHelper {

// The default picture stands in for a missing one. Empty for the photo of another player, which has to be downloaded.
std::string GetAvatarSprite(const std::string& avatarId, bool isCurrentUser);
std::string GetDefaultAvatar();
bool IsAvatar(const std::string& avatarId);

std::string GetBadgeSprite(const std::string& badgeId);  // empty when there is none

bool IsJigsawFrame(const std::string& frameId);
bool IsFrame(const std::string& frameId);
// A jigsaw frame has a general picture; what is no frame gets one of the basic ones at random.
std::string GetFrameSprite(const std::string& frameId);
// Tells which frame it came to. A jigsaw frame leaves the image as it is: it is an object of ProfileFramesPool.
void ApplyFrame(const Ref<Image>& image, const std::string& frameId,
                const std::function<void(const std::string&)>& onFrameResolved = nullptr);

}
