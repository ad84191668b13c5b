#pragma once

#include <string>

#include "engine/scene/Component.h"
#include "game/widgets/BezierAnimator.h"

class Image;

// The race ticket on the level's streak meter, and its flights to the wallet and back. It only shows what TrainRaceLogic counts.
class TrainRaceStreakMeterOverlay : public Component {
public:
    static inline bool IsTicketAnimationInFlight = false;  // undo and the other buttons wait meanwhile
    static inline std::string LastShownTicketSprite;       // for the list of what giving up would cost

private:
    void OnEnable() override;
    void OnDisable() override;

    Task<> SpawnAndTravelTicket(int streaksAwarded);
    Task<> PlayTicketReturnFromWallet();
    Ref<SceneObject> TakeTicket(Vector3 place);
    void PutTicketAway(Ref<SceneObject> ticket);

    Ref<SceneObject> overlayRoot = InScene("OverlayRoot");
    Ref<Image> ticketIcon = InScene("TicketIcon");

    Setting<std::string> ticketAnimTemplate{"ticketAnimTemplate"};
    Setting<float> animationDelay{"animationDelay", 1.1f}, flyPeakScaleMultiplier{"flyPeakScaleMultiplier", 1.9125f};
    Setting<float> iconShowDuration{"iconShowDuration", 0.35f}, iconPunchScale{"iconPunchScale", 1.2f},
        settleDuration{"settleDuration", 0.3f};
    Setting<float> walletPunchDuration{"walletPunchDuration", 0.45f}, walletLossPunchDuration{"walletLossPunchDuration", 0.3f};
    Setting<float> returnAnimationDelay{"returnAnimationDelay", 0}, returnDuration{"returnDuration", 0.65f};
    Setting<InterpolationType> returnEase{"returnEase"};
    Setting<int> returnSegments{"returnSegments", 60};
    Setting<float> returnDownAmplitudeFactor{"returnDownAmplitudeFactor", 0.05f},
        returnUpAmplitudeFactor{"returnUpAmplitudeFactor", 0.05f};
    Setting<bool> returnGoDownFirst{"returnGoDownFirst", true};
};
