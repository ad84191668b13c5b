#pragma once

#include "engine/draw/Color.h"
#include "engine/scene/Component.h"
#include "game/match/Unrest.h"

class Card;

// The part of a wide table that can be played. What lies to the right of it is dimmed, and comes into view once the cards on the
// left are gone.
class ViewArea : public Component {
public:
    static inline Ref<ViewArea> Instance;
    static inline Unrest::Kind IsLevelScrolling{"IsLevelScrolling", Unrest::Buttons | Unrest::Release};

    Ref<SceneObject> LeftBorder = Maybe("LeftBorder"), RightBorder = Maybe("RightBorder");
    float Clamp_x = 0, DoubleValueClamp_x = 0;
    Setting<Color> OutsideOfViewAreaCardColor{"OutsideOfViewAreaCardColor", Color{0.55f, 0.6f, 0.75f, 1}};
    void SetUp(bool isWide);  // before the deal
    float EdgeFor(const Card& card) const;
    void ShowBordersAgain();  // an undo has taken cards out of view

    static bool IsThereAnyCardOutside_ViewArea();
    static Ref<Card> CardOnLeft();
    void ScrollToLeftmostCard(Ref<Card> played = nullptr);  // while any are out of view
    Task<> ScrollAnim(float distance);

    // Once the table has moved: whether the card is in view now, and its look. True when that has changed.
    bool Update(Card& card) const;
    // The clouds go along with the cards.
    static void MoveClouds(float by, double seconds);

private:
    void OnCreate() override { Instance = this; }
    void SetScrollableClamp();
    void StartArrowsAnimation();
    void HideBorders();
};
