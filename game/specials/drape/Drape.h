#pragma once

#include "game/cards/Special.h"
#include "game/specials/drape/ColorCardTypes.h"

class ColorCardHandler;

// A cloth over a card, which a waste card of its suit lifts, or one of either suit. What lies below it shows itself only then.
class Drape : public Special {
public:
    ColorCardTypes colorCardType = ColorCardTypes::NONE;
    Ref<ColorCardHandler> colorcard;  // while it is seen

    void EnableColorCard();
    // It flies off. The action runs as soon as the card is bare.
    static Task<> DisableColorCard(Ref<Card> card, std::function<void()> action);

private:
    void OnTurnsDown() override { RemoveColorCard(); }
    bool TakesTap() override;
    void RemoveColorCard();
};
