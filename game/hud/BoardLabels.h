#pragma once

#include <functional>
#include <string>

#include "engine/scene/Component.h"

class Card;
class CardMatchCoin;
class TextCallout;

// What rises over the table: the coins of a played card, and praise.
class BoardLabels : public Component {
public:
    static inline Ref<BoardLabels> Instance;

    void LevelStart();  // the level scene calls it

    // ---- Coins ----

    Setting<std::string> Card_Match_Coin_Template{"Card_Match_Coin_Template", "Hud/CardMatchCoin"};
    Ref<SceneObject> Card_Match_Coin_Parent = Maybe("Card_Match_Coin_Parent");
    void ShowCardClickRewardAnim(Ref<Card> currentCard);
    // Then it is told how many came, and whether the wallet shall show it.
    void Card_Match_Coin(Vector3 position, int value, std::function<void(int, bool)> done);
    Ref<CardMatchCoin> NewCoinLabel(Vector3 position);

    // ---- Praise ----

    Setting<std::string> TextCalloutTemplate{"TextCalloutTemplate", "Hud/TextCallout"};
    Ref<::TextCallout> TextCallout;
    void ShowStreakTextCallout(Vector3 position, int streak);
    void ShowDiceTextCallout();
    void ShowCrumpledTextCallout();
    void ShowWindmillTextCallout();

private:
    void OnCreate() override { Instance = this; }
    Ref<::TextCallout> NewCallout(Vector3 position);
};
