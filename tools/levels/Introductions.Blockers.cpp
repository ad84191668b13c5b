#include "tools/levels/Levels.h"

// The levels that introduce what lies on single cards. The cards that their tutorials point at lie open from the start: 7 and 23
// in level 61, 4 in level 81, 6 in level 101, 22 and 23 in level 161, 26 in level 301, 11 in level 401, and 24 in level 801.
// They lie where the tutorial's words don't hide them.

namespace {

constexpr int Red = 1, Black = 2;
constexpr int Spades = 0, Hearts = 2, BothBlack = 4, BothRed = 5;

const Shape Dungeon = Drawn(R"(
 o o
o o o
o o o)");

const Shape Lamp = Drawn(R"(
  1
 2 2
3 3 3
 2 2
  1)");

const Shape Icicles = Drawn(R"(
o o o o
 o o o
  o o)");

const Shape Rainbow = Drawn(R"(
  o o o o
 o o o o o
  o o o o)")
                          .Bent(1400);

}

std::map<int, Level> BlockerIntroductions() {
    // clang-format off
    return {
        {61, {"Dungeon", Dungeon.Flipped().At(-430, 0) + Dungeon + Dungeon.At(430, 0), {.LockedCards = {7, 23}}}},

        {81, {"Hall of mirrors", Fan(5, 230, 80).Gathered().At(0, 40) + Peak(4).Doubled(850), {.MirrorCards = {4, 6, 16}}}},

        {101, {"Curtain call", Fan(7, 220, 76).Gathered().Doubled(800) + Lamp, {.ColorCards = {{6, BothRed}, {13, BothBlack}}}}},

        {161, {"Red and black", Peak(4).Doubled(800) + Drawn(R"(
            o o
            o o)").At(0, 110), {.TintCards = {{22, Red}, {23, Black}, {4, Black}, {14, Red}}}}},

        {251, {"Icicles", Icicles.Doubled(800) + Shape{{-62, -50}, {62, -50}}, {.FreezeCards = {18, 19}}}},

        {301, {"Two rainbows", Rainbow.Doubled(696) + Shape{{0, 150}}, {.ColorWildCards = {{26, Red}, {6, Black}, {19, Red}}}}},

        {401, {"Powder keg", Drawn(R"(
               5
              4 4
            3 3 3 3
             2 2 2
              1 1)") + Peak(3).Doubled(860), {.BC = {{11, 12}, {3, 12}}}}},

        {501, {"Pirate ship", Drawn(R"(
                1       1
               2 2     2 2
              3 3 3   3 3 3
             2 2 2 2 2 2 2 2
              1 1 1 1 1 1 1)"), {.PirateCard = {22}}}},

        {801, {"Four curtains", Drawn(R"(
             o o
            o o o
           o o o o
            o o o)").Doubled(740) + Shape{{0, 60}}, {.ColorCards = {{24, Hearts}, {3, Spades}}}}},
    };
    // clang-format on
}
