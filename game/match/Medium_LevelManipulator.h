#pragma once

#include "engine/scene/Component.h"
#include "game/match/LevelEase.h"

class Card;

// The rules for the values of cards on levels of medium ease: some help, some don't.
class Medium_LevelManipulator : public Component {
public:
    static inline Ref<Medium_LevelManipulator> Instance;

    void Map_Manipulation(LevelEase ease, Ref<Card> card);
    void Deck_Manipulation(Ref<Card> card);

    void Easy_Map_Card_Manipulation(Ref<Card> card);
    void Hard_Map_Card_Manipulation(Ref<Card> card);
    void Easy_Deck_Card_Manipulation(Ref<Card> card);
    void Hard_Deck_Card_Manipulation(Ref<Card> card);

    // A turned table card extends a short run.
    void Map_Random_Match_Card(Ref<Card> card);
    // A drawn card matches some open card.
    void Set_Random_Matching_For_Card_Draw(Ref<Card> card);

private:
    void OnCreate() override;
};
