#pragma once

#include "engine/data/Enum.h"
#include "engine/scene/Component.h"

class Animator;
class DooberIcon;
class HomeIcon;
class Image;
class Text;

ENUM(TrainRaceIconState, Hidden, Start = 2, Started, Open, Failed, Finished, Cooldown)

// The train race's place on the home screen. It finds out by itself what to show, and keeps watch while it shows nothing.
class TrainRaceDashboardIcon : public Component {
public:
    using IconState = TrainRaceIconState;

    void Refresh();
    IconState State() const { return lastAppliedState_; }
    bool IsShown() const;
    void HandleTimerTick();
    void OnIconClicked();

    Task<> TicketDooberAnim(int ticketCount);  // the game is busy meanwhile

private:
    void OnCreate() override;

    IconState ResolveTargetState();
    void ApplyState(IconState state);

    Ref<HomeIcon> content = InScene("TrainRaceIcon");
    Ref<DooberIcon> doobers = InScene("TrainRaceIcon");
    Ref<SceneObject> rankRoot = InScene("TrainRaceIcon/Rank"), openGreenBackground = InScene("TrainRaceIcon/Green");
    Ref<Text> positionText = InScene("TrainRaceIcon/Position");
    Ref<Image> engineImage = InScene("TrainRaceIcon/Engine"), stateIconImage = InScene("TrainRaceIcon/State");
    Ref<Animator> trainAnimator = InScene("TrainRaceIcon/Train"), ticketScaleUpAnimator = InScene("TrainRaceIcon/Grows");
    Ref<SceneObject> singleLabel = InScene("TrainRaceIcon/SingleLabel");

    IconState lastAppliedState_ = IconState::Hidden;
    bool wasHiddenByCooldown_ = false;
};
