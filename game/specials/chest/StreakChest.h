#pragma once

#include "engine/scene/Component.h"

class Animator;
class Button;
class FadeGroup;
class Text;

// The chest of the streak meter, large over the table: one tap opens it, the next takes its coins and its wild card.
class StreakChest : public Component {
public:
    Ref<Animator> Chest = InScene("Chest");
    Ref<SceneObject> Chest_Coins = InScene("Chest_Coins"), Chest_WildCard = InScene("Chest_WildCard");
    Ref<Text> CoinsText = InScene("Chest_Coins/Count");
    Setting<Vector2> LeftPos{"LeftPos", {-190, 220}}, RightPos{"RightPos", {190, 220}};
    Ref<Button> TapToOpenBtn = InScene("TapToOpenBtn"), TapToContinueBtn = InScene("TapToContinueBtn");
    Ref<Text> TapToOpenTxt = InScene("TapToOpenTxt"), TapToContinueTxt = InScene("TapToContinueTxt");

    static int DrawCoins();

    // Each ends with the player's tap.
    Task<> ShowChestBox(Vector3 from);
    Task<> ChestOpenAnim(int coinValue);
    Task<> PutAway();

private:
    Task<> WaitForTap(Ref<Button> button);
};
