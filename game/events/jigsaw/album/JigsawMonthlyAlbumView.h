#pragma once

#include <string>

#include "engine/scene/Component.h"

class Countdown;
class Image;
class JigsawMonthlyFrameRewardView;
class JigsawWeekDetailsView;
class Text;
class Tooltip;
struct PuzzleThemeUIDetails;

// The two frames of a month, and how they are won.
class JigsawMonthlyRewardsView : public Component {
public:
    void Init(const PuzzleThemeUIDetails& theme);
    void OnTooltipClick();

private:
    Ref<JigsawMonthlyFrameRewardView> leftFrameRewardView = InScene("Silver"), rightFrameRewardView = InScene("Gold");
    Ref<SceneObject> tooltipButton = InScene("FramesInfoBtn");  // of the running month only
    Ref<Tooltip> tooltip = InScene("FramesTip");
};

// One theme in the album: its name and emblem, its four weeks and its frames.
class JigsawMonthlyAlbumView : public Component {
public:
    void Init(const PuzzleThemeUIDetails& theme);
    std::string ThemeIdentifier;

private:
    Ref<Text> monthNameText = InScene("MonthName");
    Ref<Image> monthIcon = InScene("Emblem");
    Ref<SceneObject> closedMonth = InScene("Closed"), openMonth = InScene("Open"), timer = InScene("MonthTimer");
    Ref<Countdown> eventEndTimeText = InScene("MonthTimer/Time");
    Refs<JigsawWeekDetailsView> weekDetailsViews = InScene("Weeks/*");
    Ref<JigsawMonthlyRewardsView> rewardsView = InScene("Frames");
};
