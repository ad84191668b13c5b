#pragma once

#include "engine/data/List.h"
#include "engine/scene/Component.h"
#include "game/match/LevelEase.h"

class Card;

// The rules for the values of cards on easy levels: mostly such that a run can go on.
class Easy_LevelManipulator : public Component {
public:
    static inline Ref<Easy_LevelManipulator> Instance;

    Setting<int> EaseIndex{"EaseIndex", 2};  // one in so many table cards doesn't help

    void Map_Manipulation(LevelEase ease, Ref<Card> card);
    void Deck_Manipulation(Ref<Card> card);

    void Easy_Map_Card_Manipulation(Ref<Card> card);
    void Medium_Map_Card_Manipulation(Ref<Card> card);
    void Easy_Deck_Card_Manipulation(Ref<Card> card);

    // A turned table card goes on with the best run.
    void Map_Best_Match_Card(Ref<Card> card);
    // A drawn card starts the longest run.
    void Set_Best_Matching_For_Card_Draw(Ref<Card> card);

private:
    void OnCreate() override;
};
