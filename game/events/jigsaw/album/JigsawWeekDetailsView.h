#pragma once

#include <string>

#include "engine/data/Shared.h"
#include "engine/draw/Color.h"
#include "engine/scene/Component.h"
#include "game/events/jigsaw/content/PuzzleThemeUIDetails.h"

class Image;
class JigsawAlbumTimelineController;
class Text;
struct JigsawPuzzleEventUserProgress;

// The hand that asks for a tap on the running week, once the player has had time to look at the album.
class FTUEAlbumView : public Component {
public:
    Ref<Text> Title = InScene("WeekTitle");

private:
    void OnStart() override { Run(WaitThenPoint()); }
    Task<> WaitThenPoint();

    Ref<SceneObject> hand = InScene("Pointer");
};

// One week in the album: running, coming, missed or finished.
class JigsawWeekDetailsView : public Component {
public:
    enum class WeekState { CURRENT, UPCOMING, FAILED, SUCCESS };
    static WeekState DetermineWeekState(const PuzzleTitleDetails& week, const JigsawPuzzleEventUserProgress& progress);

    void Init(const PuzzleTitleDetails& week, std::string theme);
    void OnWeekDetailsViewClick();
    bool IsSingledOut() const { return bool(spawnedFTUEAlbumView); }

private:
    void OnCreate() override;
    JigsawAlbumTimelineController& Album() const;
    void ShowState();
    void ShowCountdown();
    void SingleOut(bool isOn);

    Ref<Text> weekNameText = InScene("WeekName"), information = InScene("Information");
    Ref<Image> currentOrSuccessWeekBg = InScene("Bright");
    Ref<SceneObject> failedWeekBg = InScene("Dull"), currentWeekIcon = InScene("Now"), lockParent = InScene("Lock");
    Ref<SceneObject> gridParent = InScene("Grid"), gridCurrentBg = InScene("GridNow"), gridPastBg = InScene("GridPast");
    Ref<SceneObject> tickParent = InScene("Tick"), ctaButton = InScene("View");
    Refs<SceneObject> gridIcons = InScene("Done/*");
    Setting<Color> pastSuccessColor{"pastSuccessColor", {195 / 255.f, 1, 0, 1}},
        currentWeekColor{"currentWeekColor", Color::White};
    Setting<Color> currentWeekTextColor{"currentWeekTextColor", {150 / 255.f, 57 / 255.f, 11 / 255.f, 1}};
    Setting<Color> pastOrUpcomingWeekTextColor{"pastOrUpcomingWeekTextColor", {10 / 255.f, 40 / 255.f, 20 / 255.f, 1}};

    PuzzleTitleDetails titleDetails;
    std::string themeIdentifier;
    Shared<JigsawPuzzleEventUserProgress> userProgress;
    WeekState weekState = WeekState::FAILED;
    Ref<FTUEAlbumView> spawnedFTUEAlbumView;
};
