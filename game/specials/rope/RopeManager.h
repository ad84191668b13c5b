#pragma once

#include <vector>

#include "engine/data/List.h"
#include "engine/scene/Component.h"
#include "game/match/Unrest.h"

class Card;
class Line;

// On a rope level every card has an order of its own. Flying cards are drawn above this one.
namespace RopCard_HighestIndex {
inline int HighestIndex = 0;
}

// A rope between two cards. Both must be open before one can be played; the other then follows it onto the waste pile.
class RopeManager : public Component {
public:
    // A matched card is on its way to the waste pile. On rope levels two moves at most go on at a time: Card::ropeMove.
    static inline Unrest::Kind IsRopeAnimationWork{"IsRopeAnimationWork", Unrest::Play | Unrest::Undo};
    static inline Unrest::Kind IsLoading{"IsLoading", Unrest::Judgement};  // its cards count as held meanwhile

    List<Ref<Card>> Cards_script;    // the two cards, set by the board
    List<Ref<SceneObject>> RopePos;  // the knot on each
    Ref<Line> lineRenderer = InScene("Line");

    bool IsCardUp = false;    // it is drawn, and swings
    bool IsCardMove = false;  // both are open: the pair can be played

    // ---- The rule: RopeManager.cpp ----

    Task<> LoadRope();
    // After one of its cards has turned, come into view or lost its cloth.
    Task<> ActiveOrDisactive_CurrentRopeCards(float DelayInShowRope);
    bool IsAnyRopeCardIsColorCard() const;
    void SetCardFadingAndInteractable(bool fadeIn, bool interactable);
    void MarkCardAsSecondMove(Ref<Card> card);  // the other one
    void HandleCardFlipped(Ref<SceneObject> landed);
    void AfterAnimationCompleteSetData(Ref<SceneObject> landed);
    void EndMove();
    void ChangeRopeCard(Ref<Card> card, Ref<SceneObject> posRect);
    void OnOffRope_Dot(bool IsOn);
    void DestoryRop();

    // ---- What lies above what: RopeManager.Layers.cpp ----

    void IndexOf_Card_Rope_Dot();
    void Set_Moving_CardIndex(Ref<Card> MoveCard);
    void SetLayerOfRopeDotForTrainUndoLevel();
    void ResetLayerOnUndo();

    // ---- How it hangs: RopeManager.Swing.cpp ----

    struct RopeSegment {
        Vector2 posNow, posOld;
    };
    std::vector<RopeSegment> ropeSegments;
    Setting<float> SegmenthLenthDistance{"SegmenthLenthDistance", 6000};  // more makes it tighter, and of more segments
    Setting<float> smoothingFactor{"smoothingFactor", 0.8f};              // how much of its swing it keeps in each step
    Setting<float> dampingFactor{"dampingFactor", 0.5f};
    Setting<float> lineWidth{"lineWidth", 0.065f};

private:
    void OnFrame() override;
    void OnFixedStep() override;

    void RopeBridge_Start();
    void Simulate();
    void ApplyConstraint(Vector2 first, Vector2 last);

    int TotalCardFlipped = 0;  // landings of the pair so far
    float ropeSegLen = 0;
};
