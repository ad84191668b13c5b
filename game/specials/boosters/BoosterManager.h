#pragma once

#include <string>

#include "engine/scene/Component.h"

class Card;
class FadeGroup;
class Image;
class Particles;
class Text;

// The boosters that the player chose before the level help at its start, one after the other. Slicer and windmill are components
// of their own.
class BoosterManager : public Component {
public:
    static inline Ref<BoosterManager> Instance;

    // ---- Their turns: BoosterManager.Chosen.cpp ----

    void LevelStart();
    Task<> CheckAndTriggerBooster();  // the next one, after a moment
    Task<> TriggerBooster();
    void ContinueBoosters();  // one of them has ended
    Task<> OnBoosterAnimationComplete();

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

    bool IsWildRushRewardGiven = false, IsDiceRewardGiven = false, IsSlicerRewardGiven = false, IsWindmillRewardGiven = false;

    Task<> RollIn();
    Task<> AddCardsInDeck(int numberOfCards, bool callPanda);
    Task<> CardThunderHitAnim(Ref<Card> card);
};
