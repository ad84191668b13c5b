#pragma once

#include "engine/scene/Component.h"

class Image;
class Text;

// One day of the streak on the affection meter.
class AffectionNodeUI : public Component {
public:
    int LevelNumber() const { return levelNumber; }
    void SetLevelNumber(int level);
    void SetCheckpoint(bool isOne) { isCheckpoint = isOne; }
    void SetUpcoming(bool isUpcoming);
    void ActivateUpcomingIndicator() { SetUpcoming(true); }

    // Days after the given one look locked. The paw stands on that day; with SetProgressState on the one before.
    void SetPreLevelProgressState(int upcomingLevel) { RefreshVisual(upcomingLevel, upcomingLevel); }
    void SetProgressState(int upcomingLevel) { RefreshVisual(upcomingLevel, upcomingLevel - 1); }
    void SetPostLevelProgressState(int completedLevel) { RefreshVisual(completedLevel, completedLevel); }
    void SetLockedAppearance(bool isLocked);

    void PlayPawHoverEffect();
    void StopPawHoverEffect();
    void PlayPawJumpEffect();
    void PlayNodeScaleAnimation();
    void PlayHeartHitEffect();

private:
    void OnDisable() override { StopPawHoverEffect(); }
    void RefreshVisual(int upcomingLevelNumber, int previousLevelNumber);

    Ref<Text> levelNumberText = InScene("levelNumberText");
    Ref<Image> normalFrame = InScene("normalFrame"), checkpointFrame = InScene("checkpointFrame");
    Ref<SceneObject> prevLevelIndicator = InScene("prevLevelIndicator"), upcomingIndicator = InScene("upcomingIndicator");
    Ref<SceneObject> heartHitParticle = InScene("heartHitParticle");

    int levelNumber = 0;
    bool isCheckpoint = false, hasPawHover = false;
    Vector3 pawOriginalLocalPos;
};
