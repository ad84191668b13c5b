#pragma once

#include <functional>

#include "engine/scene/Component.h"

class Image;
class ProgressBar;
class RewardCell;
class Text;
struct StampPacksPagedData;

// How many of a pack's stamps the player has, with the prize at the end of the bar; a tick once it is complete. Its template is
// StampCollection/PackProgress.
class StampPackMeter : public Component {
public:
    void Show(const StampPacksPagedData& pack);

private:
    Ref<ProgressBar> stampsCollectedProgressBar = InScene("Bar");
    Ref<Text> countText = InScene("Bar/Label");
    Ref<RewardCell> rewardIcon = InScene("Prize");
    Ref<SceneObject> progressAndRewardObject = InScene("Unfinished"), completionTickObject = InScene("Tick");
};

// A pack's cover on the shelves of the lobby.
class StampPackCategory : public Component {
public:
    void Init(const StampPacksPagedData& pack, std::function<void()> onTap);
    void UpdateJewelNotif(int unseenStampCount);
    void OnCategoryButton();

private:
    Ref<Image> bg = InScene("Cover"), thumbnail = InScene("Emblem");
    Ref<Text> titleText = InScene("PackName"), jewelNotifText = InScene("Unseen/Count");
    Ref<SceneObject> jewelNotifObject = InScene("Unseen");
    Ref<StampPackMeter> meter_ = InScene("Meter");
    std::function<void()> openStampPackAction;
};
