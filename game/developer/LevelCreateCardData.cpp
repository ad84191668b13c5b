#include "game/developer/LevelCreateCardData.h"

#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "game/developer/LevelCreator.h"

COMPONENT(LevelCreateCardData);

void LevelCreateCardData::ShowMarks() {
    WildCard->SetActive(IsWildCard);
    Lock->SetActive(IsLocked);
    BlockerLock->SetActive(IsBlockerLocked);
    for (int i = 0; i < Plus_Cards.Count(); i++) Plus_Cards[i]->SetActive(IsPlusCard && i + 1 == Plus_Card_Value);
    Bomb->SetText(IsBombCard ? "bomb " + std::to_string(BombMoves) : "");
    Double->SetText(HasDoubleValue ? NameOf(doubleCardValue) + "+" : "");
    Object().SetScale(HasDoubleValue ? 1.35f : 1);

    Arrow->Object().SetActive(IsIncrementalCard);
    if (!IsIncrementalCard) return;
    IncrementValue = IncrementValue < 0 ? -1 : 1;
    Arrow->Object().SetAngles({0, 0, IncrementValue > 0 ? 0.0f : 180.0f});
    Arrow->SetColor(IncrementValue > 0 ? Color{0.25f, 0.7f, 0.25f, 1} : Color{0.85f, 0.2f, 0.3f, 1});
}

// Cards whose rims only graze each other lie side by side.
bool LevelCreateCardData::Touches(const LevelCreateCardData& other) const {
    constexpr int Steps = 10;
    const Rect own = Object().Area().Shrunk(4), theirs = other.Object().Area().Shrunk(4);
    for (int across = 0; across <= Steps; across++)
        for (int up = 0; up <= Steps; up++) {
            const Vector2 point{own.x + own.width * across / Steps, own.y + own.height * up / Steps};
            if (theirs.Contains(other.Object().FromWorld(Object().ToWorld(point)))) return true;
        }
    return false;
}

void LevelCreateCardData::OnTap() { LevelCreator::Instance->Choose(this); }

void LevelCreateCardData::OnDrag(Vector2 place, Vector2 /*by*/) {
    constexpr float Grid = 5;
    const Vector2 at = Object().Parent()->FromWorld(place);
    Object().SetPosition({std::round(at.x / Grid) * Grid, std::round(at.y / Grid) * Grid, 0});
}
