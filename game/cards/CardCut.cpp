#include "game/cards/CardCut.h"

#include "engine/motion/Tween.h"
#include "engine/ui/Graphic.h"
#include "engine/ui/Image.h"
#include "game/specials/slicer/Slicer.h"

COMPONENT(CardCut);

static void Show(std::initializer_list<Ref<SceneObject>> halves) {
    for (const Ref<SceneObject>& half : halves)
        if (half) half->SetActive(true);
}

void CardCut::OnEnable() { Run(Cut()); }

Task<> CardCut::Cut() {
    const int cuts = Slicer::Instance->scissorMovetime;
    const float side = cuts == 0 || cuts == 2 ? 1 : cuts == 1 ? -1 : 0;
    if (side != 0) {
        Jump(TopMask, {300 * side, -400}, 250, 1, 1);
        Jump(BottomMask, {200 * side, -400}, 100, 1, 1);
        for (Ref<SceneObject> half : {Ref<SceneObject>(TopMask), Ref<SceneObject>(BottomMask)}) RotateBy(half, -180 * side, 1);
    }
    FadeTo(TopMask, 0, 2);
    FadeTo(BottomMask, 0, 2);

    co_await Seconds(0.1);
    CardName = Card1->Sprite();
    const auto has = [this](const char* word) { return CardName.find(word) != std::string::npos; };
    const bool isRed = has("diamonds") || has("hearts") || has("red"), isBlack = has("clubs") || has("spades") || has("black");
    if (isRed || isBlack) {
        // It outlives the halves.
        const Ref<SceneObject> blast = isRed ? CardBlast_Red_PS : CardBlast_Black_PS;
        blast->SetParent(Object().Parent());
        blast->SetActive(true);
    }
    co_await Seconds(2);
    Object().SetActive(false);
}

void CardCut::ShowObstacle(Obstacle obstacle, int upDownvalue) {
    switch (obstacle) {
        case Obstacle::BOMB: return Show({Bomb});
        case Obstacle::PIRATE: return Show({PirateUpper, PirateLower});
        case Obstacle::UP_DOWN:
            return upDownvalue < 1 ? Show({DecrementUpper, DecrementLower}) : Show({IncrementUpper, IncrementLower});
        case Obstacle::ROPE: return Show({Rope});
        default: return;
    }
}

void CardCut::ShowBonusRim() { Show({BonusRimUpper, BonusRimLower}); }
