#pragma once

#include "engine/data/List.h"
#include "engine/scene/Component.h"
#include "game/match/LevelEase.h"

class Card;

// The rules for the values of cards on hard levels: few of them help.
class Hard_LevelManipulator : public Component {
public:
    static inline Ref<Hard_LevelManipulator> Instance;

    void Map_Manipulation(LevelEase ease, Ref<Card> card);
    void Deck_Manipulation(Ref<Card> card);

    void Easy_Map_Card_Manipulation(Ref<Card> card);
    void Medium_Map_Card_Manipulation(Ref<Card> card);
    void Hard_Map_Card_Manipulation(Ref<Card> card);
    void Easy_Deck_Card_Manipulation(Ref<Card> card);
    void Medium_Deck_Card_Manipulation(Ref<Card> card);
    void Hard_Deck_Card_Manipulation(Ref<Card> card);

    // A turned table card opens no play.
    void Map_Non_Matching_Card(Ref<Card> card);
    // A turned table card repeats no open one.
    void Check_Duplication(Ref<Card> card);
    // A drawn card matches nothing on the table.
    void Set_Not_Matching_For_Card_Draw(Ref<Card> card);

    List<int> Get_Map_Card_Numbers() const;  // of the open table cards, in rising order
    int Get_Non_Matching_Number(List<int> candidates) const;

private:
    void OnCreate() override;
};
