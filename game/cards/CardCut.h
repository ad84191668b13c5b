#pragma once

#include <string>

#include "engine/scene/Component.h"
#include "game/cards/Obstacle.h"

class FadeGroup;
class Image;

// A card that the scissors have cut: its halves fall apart, with whatever was on it.
class CardCut : public Component {
public:
    Ref<FadeGroup> TopMask = InScene("TopMask"), BottomMask = InScene("BottomMask");
    Ref<Image> Card1 = InScene("Card1"), Card2 = InScene("Card2");
    Ref<SceneObject> CardBlast_Red_PS = InScene("CardBlast_Red_PS"), CardBlast_Black_PS = InScene("CardBlast_Black_PS");
    int Direction = 1;
    std::string CardName;

    Ref<SceneObject> PirateUpper = Maybe("PirateUpper"), PirateLower = Maybe("PirateLower"), Bomb = Maybe("Bomb");
    Ref<SceneObject> IncrementUpper = Maybe("IncrementUpper"), IncrementLower = Maybe("IncrementLower");
    Ref<SceneObject> DecrementUpper = Maybe("DecrementUpper"), DecrementLower = Maybe("DecrementLower");
    Ref<SceneObject> Rope = Maybe("Rope");
    Ref<SceneObject> BonusRimUpper = Maybe("BonusRimUpper"), BonusRimLower = Maybe("BonusRimLower");

    void ShowObstacle(Obstacle obstacle, int upDownvalue);
    void ShowBonusRim();

private:
    void OnEnable() override;
    Task<> Cut();
};
