#pragma once

#include <functional>
#include <string>

#include "engine/scene/Component.h"

class Image;
class Text;
enum class PackTheme;
struct StampDetails;
struct StampProgress;

// One stamp, or the empty place for it: on a page of the album (StampCollection/Stamp), or as it comes out of an envelope
// (StampCollection/RevealedStamp).
class Stamp : public Component {
public:
    void Init(const StampProgress& progress, const StampDetails& stamp, PackTheme theme, std::function<void()> onTap);
    void InitForReward(const StampProgress& progress, const StampDetails& stamp, PackTheme theme);  // face down
    void Play(const char* state) const;
    void OnStampButton();

    Ref<SceneObject> StampToStarImageObject = Maybe("ToStar");  // what a duplicate turns into

private:
    void ShowStars(int stars, bool isCollected, bool isGold);

    Setting<std::string> silverFrame{"silverFrame"}, goldenFrame{"goldenFrame"}, silverBack{"silverBack"},
        goldenBack{"goldenBack"};
    Setting<std::string> goldenStar{"goldenStar"}, grayStar{"grayStar"}, uncollectedBg{"uncollectedBg"};
    Ref<Image> frameImage = InScene("Frame"), thumbnailImage = InScene("Picture"), titleBgImage = InScene("NamePlate");
    Ref<Image> backImage = Maybe("Back");
    Ref<SceneObject> goldenStampSheen = InScene("Sheen"), newBadge = InScene("NewBadge"), countBadge = InScene("CountBadge");
    Ref<Text> titleTextEnabled = InScene("Name"), titleTextDisabled = InScene("MissingName");
    Ref<Text> countBadgeText = InScene("CountBadge/Count"), StampToStarCountText = Maybe("StarsWorth");
    Refs<Image> starImages = InScene("Stars/*");
    std::function<void()> openStampAction;
};
