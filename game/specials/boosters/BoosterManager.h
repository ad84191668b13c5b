#pragma once

#include <string>

#include "engine/scene/Component.h"

class Card;
class FadeGroup;
class Image;
class Particles;
class Text;

// The lucky dice and the thunder, which help at the start of a level.
class BoosterManager : public Component {
public:
    static inline Ref<BoosterManager> Instance;

    // ---- The dice rolls over the table, and as many cards as it shows slide under the talon: specials/dice/ ----

    Ref<Image> Cover = InScene("Cover");
    Ref<SceneObject> DiceParentofParent = InScene("DiceParentofParent");  // comes in from the side
    Ref<SceneObject> Dice_Parent = InScene("Dice_Parent");                // bounces meanwhile
    Ref<FadeGroup> Dice = InScene("RollingDice");
    Ref<Image> Dice_Result = InScene("Dice_Result");
    Ref<Particles> ItemSparkles_PS = InScene("ItemSparkles_PS"), MagicDust_Ps = InScene("MagicDust_Ps");
    Ref<Text> DiceresultNumberText = InScene("DiceresultNumberText");

    void DiceBooster() { Run(DiceAnim(true)); }
    // `callPanda`: the boosters that are chosen as well follow.
    Task<> DiceAnim(bool callPanda);

    // ---- The thunder strikes every open card: BoosterManager.cpp ----

    Ref<SceneObject> ThunderParent = InScene("ThunderParent");
    Setting<std::string> ThunderTemplate{"ThunderTemplate", "Boosters/Thunder"};
    Setting<std::string> ElectricFieldTemplate{"ElectricFieldTemplate", "Boosters/ElectricField"};

    void Thunder_Booster();  // only ends the boosters
    Task<> ThunderAnim(bool callPanda);

private:
    void OnCreate() override { Instance = this; }

    Task<> RollIn();
    Task<> AddCardsInDeck(int numberOfCards, bool callPanda);
    Task<> CardThunderHitAnim(Ref<Card> card);
};
