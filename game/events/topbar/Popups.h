#pragma once

#include "game/screens/PopupLazyLoader.h"

class MilestoneBar;
class MilestoneTooltip;
class ScrollView;

// Introduces the event.
struct ZuziruzUzazuMOTDPopupMapper : PopupMapper {
    static constexpr auto Path = "Popups/ZuziruzUzazu/ZuziruzUzazuMOTDPopup";

    Ref<MilestoneBar> Bar = InScene("Bar");
    Ref<SceneObject> PlayButton = InScene("PlayButton"), KnowMoreButton = InScene("KnowMoreButton");
};

// All its milestones in a row.
struct ZuziruzUzazuLadderPopupMapper : PopupMapper {
    static constexpr auto Path = "Popups/ZuziruzUzazu/ZuziruzUzazuLadderPopup";

    Ref<MilestoneBar> Bar = InScene("Bar");
    Ref<ScrollView> Viewport = InScene("Viewport");
    Ref<SceneObject> LadderContent = InScene("LadderContent");
    Ref<MilestoneTooltip> StepTooltip = InScene("StepTooltip");
};
