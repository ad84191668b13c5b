#pragma once

#include "engine/data/List.h"
#include "engine/scene/Component.h"

class Card;
class RopeManager;

// The ropes of a level. Each lies between the two cards that it ties, so on a rope level every card has an order of its own.
class Ropes : public Component {
public:
    static inline Ref<Ropes> Instance;

    List<Ref<RopeManager>> RopeDateList;
    void RopeGenerateData();  // once the cards lie on the table
    static int OrderOf(const Card& card);
    static bool isBothRopeCardInMapCard(const Card& card);

private:
    void OnCreate() override { Instance = this; }
};
