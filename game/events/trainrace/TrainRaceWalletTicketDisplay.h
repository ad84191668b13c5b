#pragma once

#include "engine/scene/Component.h"
#include "engine/scene/Event.h"

class Text;

// Counts the race tickets of this level, which only a win banks. It is seen while it holds any.
class TrainRaceWalletTicketDisplay : public Component {
public:
    static inline Ref<TrainRaceWalletTicketDisplay> Instance;

    Ref<SceneObject> TargetPoint = InScene("TargetPoint");
    Event<int> OnWalletTapped;  // with the tickets that the station has banked
    void OnWalletClicked();

private:
    void OnCreate() override { Instance = this; }
    void OnEnable() override;
    void OnDisable() override;

    void Refresh();
    void AnimateLabelTo(int target);
    void Hide();

    Ref<SceneObject> displayRoot = InScene("DisplayRoot");
    Ref<Text> ticketCountLabel = InScene("TicketCount");
    Setting<float> incrementDuration{"incrementDuration", 0.4f};
    int displayedCount_ = 0;  // on which the label last settled
};
