#pragma once

#include "engine/data/List.h"
#include "engine/data/NotBuiltYet.h"
#include "engine/scene/Component.h"

class Card;

// The balloons with a card each, in a basket beside the table.
class BalloonBasketGameLevelUI : public Component {
public:
    static inline Ref<BalloonBasketGameLevelUI> Instance;

    Task<> FlipCards() {
        NotBuiltYet();
        co_return;
    }
    void Show() { NotBuiltYet(); }
    void PlayFlyOffAnimation() { NotBuiltYet(); }
    List<Ref<Card>> GetActiveBalloonCards() const { return NotBuiltYet(); }
};
