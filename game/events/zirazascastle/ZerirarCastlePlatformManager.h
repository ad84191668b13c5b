#pragma once

#include <string>

#include "engine/scene/Component.h"
#include "game/localization/Localize.h"

class Animator;
class PlayerLook;
class Portrait;
class Text;
class Tooltip;
class ZerirarCastleOptionalReward;

// The lake before Ziraza's castle, and what happens on it: the crowd comes through the gate, jumps from platform to platform, and
// those who are out fall into the water. Platform 0 is the quay at the gate, 1 to 6 float, and 7 is the castle with the king.
class ZerirarCastlePlatformManager : public Component {
public:
    static inline Ref<ZerirarCastlePlatformManager> Instance;

    void SetupCastlePlatformsAndPlayers(int currentPlatformNumber, int newPlayersCount, bool hasUserComeAfterLevelPlay);
    void ShowEntryAnim() { Run(UserEntryToCastle()); }
    // Hands the level's result to the controller as the crowd lands. However it ends, the player can leave.
    Task<> PlayersJumpAnimation(int platformNumber, int newPlayerCount, bool hasUserFailed, float delay);

    void OnPlatformClick(int platform);
    void HideTooltips();

private:
    struct Jump;

    void OnCreate() override;

    void ToggleSuccessPlayersVisibility(int visibleCount);
    void SetOptionalRewardsForPlatforms();
    Task<> UserEntryToCastle();
    void ShowKingTooltip(Localize text);
    void PlayKingAnimation(const char* state);

    // ---- ZerirarCastlePlatformManager.Climb.cpp ----
    void GetReady(Jump& jump);
    Task<> Leap(Jump& jump);
    Task<> Land(Jump& jump);
    void TidyUp(Jump& jump);
    void DrownAnimationEmoticons(int platform);
    Task<> PlatformSinkAnimation(int platform);

    Ref<SceneObject> ClosedEntryDoor = InScene("ClosedEntryDoor");
    Ref<Animator> EntryDoorAnimator = InScene("EntryDoor");
    Refs<Animator> PlatformAnimator = InScene("Platform");             // from platform 1
    Refs<SceneObject> platformButtons = InScene("PlatformButtons/*");  // from platform 0
    Refs<ZerirarCastleOptionalReward> ZerirarCastleOptionalRewards = InScene("OptionalReward");

    Ref<Animator> SuccessPlayersAnimator = InScene("SuccessPlayers"), FailedPlayersAnimator = InScene("FailedPlayers");
    Refs<Portrait> Climbers = InScene("Climber"), Droppers = InScene("Dropper");
    Ref<SceneObject> FailedPlayersParent = InScene("FailedPlayersParent");
    Ref<PlayerLook> SuccessUserObject = InScene("SuccessUser"), FailedUserObject = InScene("FailedUser");

    Ref<Animator> EmoticonsAnimator = InScene("Bubbles");
    Refs<SceneObject> EmoticonsAndTextObjects = InScene("Bubble");

    Ref<Tooltip> platformTooltip = InScene("PlatformTooltip");
    Ref<SceneObject> kingTooltip = InScene("KingTooltip");
    Ref<Text> kingTooltipText = InScene("KingTooltip/Text");
    Ref<Animator> kingAnimator = InScene("King"), kingLeftHandAnimator = InScene("LeftHand"),
                  kingRightHandAnimator = InScene("RightHand");
    Ref<Animator> GrandPriceAnimator = InScene("GrandPrize");

    int platformOfTooltip_ = -1;
};
