#pragma once

#include "engine/scene/Component.h"

class Card;
class Particles;

// The slicer: up to three open cards fly to the middle of the table and are cut there. Each counts for the streak.
class Slicer : public Component {
public:
    static inline Ref<Slicer> Instance;

    Ref<SceneObject> Scissor = Maybe("Scissor"), ScissorCard_Parent = Maybe("ScissorCard_Parent");
    Ref<Particles> Scissor_PS = Maybe("Scissor_PS");
    int scissorMovetime = 0;  // cards that were cut in halves so far

    void CrumpledPaper_Booster();          // as one of the boosters before the level, whose turn ends with it
    Task<> Crumpled_Anim(bool callPanda);  // `callPanda`: it is one of them, not a reward
    bool IsCutting() const { return Scissor && Scissor->IsActiveInScene(); }

    // ---- Which cards: Slicer.Choice.cpp ----

    static bool IsSlicerCompatibleCard(Card& card);
    static Ref<Card> GetCardToRemove();

private:
    void OnCreate() override { Instance = this; }
};
