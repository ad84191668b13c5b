#pragma once

#include <string>

#include "engine/data/List.h"
#include "engine/draw/Color.h"

// What cards look like: the pictures in one folder of content/sprites, by fixed names. Lists of faces begin with the Ace,
// those of double-value cards with the Jack.
struct Theme {
    explicit Theme(std::string folder);

    std::string Name;
    List<std::string> Spades, Diamonds, Hearts, Clubs;
    List<std::string> Black_DoubleValueCards, Red_DoubleValueCards;
    List<std::string> TintBlack, TintRed;
    List<std::string> TintBlackDoubleValueCards, TintRedDoubleValueCards;
    std::string Card_Back, Plus_Card_Btn, Dice_Card;
    std::string BonusLevelCard, BonusLevelDiceCard;
    List<std::string> PlusCard;  // by how many cards it adds, from 1
    List<std::string> StreakCardSprite;
    std::string Wild_Card, RedWildCard, BlackWildCard;
    std::string WindCard, FlowerCard;  // the key and the door
    std::string FireCard;
    std::string WindCardBack, WindCardFront;
    std::string MirrorPlain, MirrorWild;
    List<std::string> LeftForegrounds, RightForegrounds, TalonBackgrounds;  // by the level's difficulty
    List<Color> CloudColors;                                                // likewise, in the light of the place that tools/sprites/tables.py draws
};
