#pragma once

#include <functional>

#include "engine/scene/Component.h"

class Button;
class Text;

// Giving up a level. The player is asked first if there is something to lose; then the level is left for home, or lost with all
// ways to go on that this offers.
class GivingUp : public Component {
public:
    using Action = std::function<void()>;

    static inline Ref<GivingUp> Instance;

    bool isUserLost = false;  // it is decided, and the level won't be interrupted any more

    // ---- The question ----

    Ref<SceneObject> LeaveGame = Maybe("LeaveGame");
    Ref<Button> GaveUp = Maybe("GaveUp");
    Ref<Text> LevelLeavePopupInfoText = Maybe("LevelLeavePopupInfoText");
    Ref<Text> LevelLeavePopupBottomText = Maybe("LevelLeavePopupBottomText");
    void OnLeaveButtonClick(Action action);
    void OnExitButton();

    // ---- The answer ----

    // `IsDirectClose`: straight home, without the level-failed popup.
    void OnExitButtonClick(bool IsDirectClose, bool shouldPlayButtonSound);
    void HandleExitButtonClick(bool IsDirectClose, bool shouldPlayButtonSound);

private:
    void OnCreate() override { Instance = this; }

    void Abandon(const Action& action, bool isConfirmed);

    bool _levelAbandonTriggered = false;
};
