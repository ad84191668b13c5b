#pragma once

#include <string>

#include "engine/scene/Component.h"

class Text;

// The label on undo, the wild card and +5: how many the player owns, that it is free, or its price in coins.
class PowerBadge : public Component {
public:
    Ref<SceneObject> Count = InScene("Count"), Free = InScene("Free"), Cost = InScene("Cost");

    void SetCount(int owned);
    void SetPrice(const std::string& coins);
    // The count, or "free" in its place; neither when the player owns none.
    void SetCounter(bool isOwned, bool isFree);
    bool ShowsStock() const { return Count->IsActive() || Free->IsActive(); }
    void Hide();

    // The count can travel with a card, and must come home before that card goes.
    void PutCountOn(Ref<SceneObject> carrier) { Count->SetParent(carrier); }
    void TakeCountBack();

private:
    void OnCreate() override { home_ = Count->Position(); }

    Ref<Text> CountText = InScene("CountText"), CostText = InScene("CostText");
    Vector3 home_;
};
