#include "game/cards/Theme.h"

#include <fmt/format.h>

Theme::Theme(std::string folder) : Name(std::move(folder)) {
    const auto one = [&](const char* name) { return fmt::format("{}/{}", Name, name); };
    const auto row = [&](const char* name, int from, int to) {
        List<std::string> pictures;
        for (int i = from; i <= to; i++) pictures.Add(fmt::format("{}/{}_{}", Name, name, i));
        return pictures;
    };
    Spades = row("spades", 1, 13);
    Diamonds = row("diamonds", 1, 13);
    Hearts = row("hearts", 1, 13);
    Clubs = row("clubs", 1, 13);
    Black_DoubleValueCards = row("double_black", 11, 13);
    Red_DoubleValueCards = row("double_red", 11, 13);
    TintBlack = row("tint_black", 1, 13);
    TintRed = row("tint_red", 1, 13);
    TintBlackDoubleValueCards = row("tint_double_black", 11, 13);
    TintRedDoubleValueCards = row("tint_double_red", 11, 13);
    Card_Back = one("back");
    Plus_Card_Btn = "icons/five_cards";
    Dice_Card = one("dice");
    BonusLevelCard = one("back_bonus");
    BonusLevelDiceCard = one("dice_bonus");
    PlusCard = row("plus", 1, 5);
    StreakCardSprite = {"level/streak_spade", "level/streak_diamond", "level/streak_heart",
                        "level/streak_club",  "icons/wild",           "icons/slicer"};
    Wild_Card = one("wild");
    RedWildCard = one("color_wild_red");
    BlackWildCard = one("color_wild_black");
    WindCard = one("key");
    FlowerCard = one("door");
    FireCard = one("fire");
    WindCardBack = one("windmill_back");
    WindCardFront = one("windmill");
    MirrorPlain = one("mirror");
    MirrorWild = one("mirror_wild");
    LeftForegrounds = {"", "", "level/garden_left", "level/shore_left", ""};
    RightForegrounds = {"", "", "level/garden_right", "level/shore_right", ""};
    TalonBackgrounds = List<std::string>(5, "level/footer");
    const Color day, night{0.56f, 0.48f, 0.8f}, storm{0.42f, 0.48f, 0.66f};
    CloudColors = {day, day, night, storm, day};
}
