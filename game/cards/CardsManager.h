#pragma once

#include "engine/data/List.h"
#include "engine/scene/Component.h"

class Card;

// Makes the cards of a level, and keeps those that are out of play for the next use.
class CardsManager : public Component {
public:
    static inline Ref<CardsManager> Instance;

    List<Ref<Card>> All_Cards;                                              // ready for use, the first is taken first
    Ref<SceneObject> Initial_Card_Parent = InScene("Initial_Card_Parent");  // where they wait
    Setting<std::string> Card_Template{"Card_Template", "Cards/Card"};

    Ref<Card> GetCard(Ref<SceneObject> parent);  // always a new one
    Ref<Card> GetReusableCard(Ref<SceneObject> parent = nullptr);
    void GenerateCard(int count);

    // What was played can't be undone any more: the hidden cards of the waste pile come back, one a frame.
    Task<> OnUndoDataClear();

private:
    void OnCreate() override;
    void OnDestroy() override;
};
