#pragma once

#include "engine/data/Enum.h"
#include "engine/data/List.h"
#include "engine/scene/Component.h"
#include "engine/ui/Taps.h"

class Image;
class Text;

ENUM(DOUBLE_CARD_VALUES, J = 11, Q, K)

// A card on the level creator's table, with what the designer has marked it as. A tap chooses it, and it can be dragged.
class LevelCreateCardData : public Component, public TakesDrags {
public:
    List<int> Depended_On;  // the cards that lie on it
    bool IsWildCard = false, IsLocked = false, IsBlockerLocked = false;
    bool HasDoubleValue = false;
    DOUBLE_CARD_VALUES doubleCardValue = DOUBLE_CARD_VALUES::J;
    bool IsPlusCard = false;
    int Plus_Card_Value = 0;
    bool IsIncrementalCard = false;
    int IncrementValue = 0;
    bool IsBombCard = false;
    int BombMoves = 0;

    Ref<Text> CardIndex_Txt = InScene("CardIndex_Txt");
    Ref<SceneObject> Chosen = InScene("Chosen");

    void ShowMarks();  // after one was changed
    bool Touches(const LevelCreateCardData& other) const;

private:
    void OnTap() override;
    void OnDragStart(Vector2) override { OnTap(); }
    void OnDrag(Vector2 place, Vector2 by) override;

    Ref<SceneObject> WildCard = InScene("WildCard"), Lock = InScene("Lock"), BlockerLock = InScene("BlockerLock");
    Refs<SceneObject> Plus_Cards = InScene("Plus_Cards/*");
    Ref<Image> Arrow = InScene("Arrow");
    Ref<Text> Bomb = InScene("Bomb"), Double = InScene("Double");
};
