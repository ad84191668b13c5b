#pragma once

#include <string>

#include "engine/scene/Component.h"

class Text;

// The panel of the castle's main screen: how many levels are won, how many still climb, the time left, and the tap that goes on.
class ZerirarCastleManager : public Component {
public:
    static inline Ref<ZerirarCastleManager> Instance;

    void SetupCastleCurrentState(int newPlayersCount, bool hasUserComeAfterLevelPlay);
    void AnimateUserLevelProgress(int platform);
    void AnimateRemainingParticipants(int previous);
    void TimerHandler(const std::string& text);
    void OnTapAnywhere();

    Ref<SceneObject> TapToContinue = InScene("TapToContinue");  // while it is shown, any tap closes the screen

private:
    void OnCreate() override;
    void OnEnable() override;
    void OnDisable() override;

    void UpdateProgressData();

    Ref<Text> TimerText = InScene("TimerText");
    Ref<Text> LevelsProgressText = InScene("Levels/Value"), ParticipantsText = InScene("Participants/Value");
    Ref<SceneObject> LevelsProgressTextEfx = InScene("Levels/Efx"), ParticipantsTextEfx = InScene("Participants/Efx");
};
