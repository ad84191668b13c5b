#pragma once

#include "engine/data/List.h"
#include "engine/scene/Component.h"
#include "game/rewards/Payment.h"

class Text;

// The grand prize of a week, over the home screen. Its rewards stay when it closes, and fly from there.
class JigsawGrandPrizePopup : public Component {
public:
    void Open(const List<Reward>& rewards);
    Task<> SendOff(Payment paid);

private:
    Ref<SceneObject> popup = InScene("Popup"), cells = InScene("Cells");
    Ref<SceneObject> grandPrizeItemRewardsPanel = InScene("Items"), grandPrizeTimedItemRewardsPanel = InScene("TimedItems");
    Ref<Text> grandPrizeTitle = InScene("PrizeTitle");
};
