#pragma once

#include <string>

#include "engine/scene/Component.h"
#include "game/playerdata/record/JigsawThemeProgress.h"

class FrameView;
class Image;
class ProgressBar;
class Text;
class Tooltip;
struct JigsawFrameRewardDetails;

// One of a month's two frames: how far the player is from it, or the player in it. A tap explains it, or leads to the profile.
class JigsawMonthlyFrameRewardView : public Component {
public:
    void Init(int currentProgress, const JigsawFrameRewardDetails& reward, bool isCurrentMonth,
              FirebaseData::JigsawFrameType tier);
    void SetTooltip(std::string words);
    void OnClick();

    static void Explain(Tooltip& tooltip, const SceneObject& what);

    int CurrentProgress = 0, RequiredProgress = 0;  // in finished weeks

private:
    bool IsReached() const { return CurrentProgress >= RequiredProgress; }
    void AttachFrame(Ref<SceneObject> made);
    void ReturnFrame();
    void LogTooltipViewed() const;

    Ref<SceneObject> progressionIndicator = InScene("Progress"), completedIndicator = InScene("Won");
    Ref<SceneObject> pastProgressionIndicator = InScene("Missed"), glow = InScene("Glow");
    Ref<SceneObject> FrameParent = InScene("FrameParent"), standIn = InScene("StandIn");
    Ref<ProgressBar> progressSlider = InScene("Progress");
    Ref<Text> progressText = InScene("Progress/Label");
    Ref<Image> frame = InScene("Inside");
    Ref<Tooltip> tooltip = InScene("FrameTip");
    Setting<std::string> lockedFrameBG{"lockedFrameBG"};

    std::string FrameKey;
    Ref<FrameView> frameView;
    bool IsCurrentMonth = false;
    FirebaseData::JigsawFrameType Tier = FirebaseData::JigsawFrameType::NONE;
};
