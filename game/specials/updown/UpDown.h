#pragma once

#include "game/cards/Special.h"

class Image;

// An arrow on a card: while it lies open, its rank climbs or falls with every move.
class UpDown : public Special {
public:
    int IncrementValue = 0;         // 1 or -1
    Ref<Image> ArrowBorder, Arrow;  // none until the card has lain open

    static void CheckIncrementalCards(int influencer);  // all of them: 1 after a move, -1 after an undo

private:
    void OnFaceUp() override { ShowArrow(); }
    void OnFaceDown() override { HideArrow(); }
    void OnPlayed() override { HideArrow(); }
    void OnPutBack() override { ShowArrow(); }

    void ShowArrow();
    void HideArrow();
    Task<> ArrowAnim();
    void ChangeCardValue(int influencer);
    void LogUpDownCardValueChanged() const;
};
