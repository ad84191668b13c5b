#include "tools/levels/Levels.h"

// A new level is one entry in the list below. The sheet that `levels sheet` draws shows it with the numbers of its slots, by which
// special cards are placed. A card that a tutorial points at keeps its slot: 12 in level 1, 4 in level 6, 8 and 11 in level 13,
// 11 in level 21, 0 in level 31, 6 and 13 in level 41, and 20 in level 51.

namespace {

constexpr int Key = 1, Door = 2;
constexpr int Up = 1, Down = -1;
constexpr int Jack = 10, Queen = 11, King = 12;

const Shape Hand = Fan(5, 230, 80).Gathered();
const Shape Flower = Wheel(8, 135).Woven() + Shape{{0, 0}};

const Shape Lantern = Drawn(R"(
  1
 2 2
3 3 3
 2 2
  1)");

const Shape Fir = Drawn(R"(
    o
   o o
    o
   o o
  o o o)");

const Shape Hourglass = Drawn(R"(
o o o o
 o o o
  o o
 o o o
o o o o)");

const Shape SmallHeart = Drawn(R"(
 o   o
o o o o
 o o o
  o o
   o)").Backwards();

const Shape Tower = Drawn(R"(
o   o
o o o
 o o
o o o)");

const Shape Bell = Drawn(R"(
  o
 o o
 o o
o o o)");

}  // namespace

const std::vector<Level>& AllLevels() {
    static const std::vector<Level> levels = {
        {"First steps", Drawn(R"(
             o o o o o o
            o o o o o o o)")},

        {"Two tents", Peak(3).Doubled(460)},

        {"Diamond", Drawn(R"(
               1 1
              2 2 2
             3 3 3 3
              2 2 2
               1 1)")},

        {"Valley", Drawn(R"(
            o           o
             o o     o o
              o o o o o
               o o o o)")},

        {"Small rainbow", Drawn(R"(
             o o o o o
            o o o o o o
             o o o o o)").Bent(330)},

        {"Three hands", Hand.At(-420, 0) + Hand + Hand.At(420, 0), {.FishCards = {{4, Door}, {8, Key}}}},

        {"Bow tie", Drawn(R"(
            1           1
             2 2     2 2
            3 3 3 3 3 3 3
             2 2     2 2
            1           1)")},

        {"Lanterns", Lantern.Doubled(560)},

        {"Moon", Drawn(R"(
             o o o o o o
            o o o o o o o)").Bent(-330)},

        {"Stairs", Drawn(R"(
            o o
             o o o
              o o o o
               o o o o
                o o o o o)")},

        {"Flower bed", Flower.Doubled(640) + Peak(2)},

        {"Waves", Drawn(R"(
             o     o     o     o
            o o   o o   o o   o o
               o o   o o   o o
                o     o     o)")},

        {"Castle wall", Drawn(R"(
            o o   o o   o o
             o o o o o o o
            o o o o o o o o)"), {.PlusCards = {{8, 1}, {11, 2}}}},

        {"Fence", Row(11) + Row(10).At(0, 67)},

        {"Heart", Drawn(R"(
              o o   o o
             o o o o o o
              o o o o o
               o o o o
                o o o
                 o o
                  o)", 50).Backwards()},

        {"Pyramid", Drawn(R"(
                 o
                o o
               o o o
              o o o o
             o o o o o
            o o o o o o)", 60)},

        {"Two wheels", (Wheel(10, 145).Woven() + Shape{{0, 0}}).Doubled(620)},

        {"Bridge", Drawn(R"(
             o o o o o o o o
            o o o o o o o o o)").Bent(760).At(0, 45) + Drawn(R"(
             o
            o o)").Doubled(980).At(0, -115)},

        {"Ship", Drawn(R"(
                  o
                 o o
                o o o
             o   o o   o
              o o o o o o
               o o o o o)", 60)},

        {"Three peaks", Drawn(R"(
               o     o     o
              o o   o o   o o
             o o o o o o o o o
            o o o o o o o o o o)")},

        {"Gate", Drawn(R"(
             o o o o o o o o
            o o o o o o o o o
             o o         o o
            o o o       o o o)"), {.IncrementalCards = {{11, Up}, {13, Down}}}},

        {"Fish", Drawn(R"(
            1       1 1
             2 2   2 2 2
              3 3 3 3 3 3
             2 2   2 2 2
            1       1 1)")},

        {"Peacock", Fan(13, 330, 150).Woven() + Fan(8, 220, 130).At(0, -30).Woven() + Shape{{0, -60}}},

        {"Two hearts", SmallHeart.Doubled(560)},

        {"Rainbow", Drawn(R"(
             o o o o o o o o
            o o o o o o o o o
             o o o o o o o o)").Bent(560)},

        {"Crown", Drawn(R"(
            o     o     o     o
             o   o o   o o   o
              o o o o o o o o
               o o o o o o o)")},

        {"Kites", Lantern.Turned(20).Doubled(700) + Lantern},

        {"Fir trees", Fir.Doubled(720) + Drawn(R"(
                o
               o o
              o o o
               o o
              o o o)")},

        {"Necklace", Drawn(R"(
             o o o o o o o o o
            o o o o o o o o o o)").Bent(-800).At(0, 60) + Lantern.At(0, -20)},

        {"Steps up and down", Drawn(R"(
                    o o
                  o o o o
                o o o o o o
              o o o o o o o o
            o o o o o o o o o o)", 60)},

        {"Long road", Peak(3).At(1000, 0).Flipped().Flipped() + Drawn(R"(
             o o o o o o o o
            o o o o o o o o o)") + Peak(3).At(1400, 0), {.IsScrollableLevel = true}},

        {"Umbrella", Drawn(R"(
               o o o o
              o o o o o
             o o o o o o)").Bent(300).At(0, 40) + Row(3, 0, -50).At(0, -80)},

        {"Windmills", (Wheel(4, 120) + Wheel(4, 120, 45) + Shape{{0, 0}}).Doubled(860) + Wheel(4, 120) + Wheel(4, 120, 45) + Shape{{0, 0}}},

        {"Honeycomb", Drawn(R"(
              2   2   2   2
            1   1   1   1   1
              2   2   2   2
            1   1   1   1   1
              2   2   2   2)", 60)},

        {"Cup", Drawn(R"(
            o o o o o o o
             o o o o o o
              o o o o o
                 o o
                o o o
               o o o o)", 60)},

        {"Butterfly", Drawn(R"(
            1 1 1       1 1 1
             2 2 2     2 2 2
              3 3 3 4 3 3 3
             2 2 2     2 2 2
            1 1 1       1 1 1)")},

        {"Leaning towers", Drawn(R"(
             o o
            o o o
             o o
            o o o)").Turned(12).Doubled(700) + Drawn(R"(
             o o
            o o o
             o o
            o o o)")},

        {"Pagoda", Drawn(R"(
                o o o
                 o o
              o o o o o
               o o o o
            o o o o o o o
             o o o o o o)", 58)},

        {"Big hand", Fan(13, 520, 100).Woven() + Fan(9, 420, 75).At(0, -55).Woven()},

        {"Mountain range", Drawn(R"(
                  o
                 o o       o
                o o o     o o
             o o o o o o o o o o
            o o o o o o o o o o o)")},

        {"Hourglasses", Hourglass.Doubled(640), {.WildCards = {6, 13}}},

        {"Sun", Wheel(14, 150).Woven() + Wheel(6, 75).Woven() + Peak(3).Doubled(860)},

        {"Two towers", Tower.Doubled(800) + Drawn(R"(
            o o o o
             o o o
            o o o o)")},

        {"Sails", Drawn(R"(
            o
            o o
             o o
             o o o
              o o o o)", 60).Doubled(620)},

        {"Treasure chest", Drawn(R"(
              o o o o o o
             o o o o o o o
            1             1
            1 1 1  1  1 1 1
             1 1 1   1 1 1)", 60)},

        {"Waterfall", Drawn(R"(
            o o o o o o o
             o o o o o o
              o o o o o
             o o o o o o
            o o o o o o o)")},

        {"Throne", Drawn(R"(
            o           o
            o o o o o o o
             o o o o o o
            o o o o o o o
            o o       o o)")},

        {"Dominoes", (Row(2) + Row(2).At(0, -60) + Row(2).At(0, -120) + Row(2).At(0, -180)).Centred().Turned(8).Doubled(840) + (Row(2) + Row(2).At(0, -60) + Row(2).At(0, -120) + Row(2).At(0, -180)).Centred().Turned(-8).Doubled(280)},

        {"Smile", Drawn(R"(
             o o o o o o o o o
            o o o o o o o o o o
             o o o o o o o o o)").Bent(-700)},

        {"Great wall", Drawn(R"(
            o o   o o   o o   o o
             o o o o o o o o o o
            o o o o o o o o o o o
             o o o o o o o o o o)")},

        {"Crown jewels", Peak(4).Doubled(700) + Shape{{0, 30}}, {.DoubleValueCardsV2 = {{20, Queen}}}},

        {"Snake", Drawn(R"(
             o o o       o o o
            o o o o     o o o o
            o o   o o   o o   o o
            o o   o o o o o   o o
                   o o o o)")},

        {"Carpet", Drawn(R"(
            o o o o o o o o
             o o o o o o o
            o o o o o o o o
             o o o o o o o)").Turned(6)},

        {"Bells", Bell.Doubled(990) + Bell.Doubled(330)},

        {"Arcade", Drawn(R"(
             o o o o o o o o o o
            o o o o o o o o o o o
            o o   o o   o o   o o
             o     o     o     o
            o o   o o   o o   o o)", 60)},

        {"Eye", Drawn(R"(
                 1 1 1
               2 2 2 2 2
             3 3       3 3
               2 2 2 2 2
                 1 1 1)") + Shape{{0,0}}},

        {"Double rainbow", Drawn(R"(
             o o o o o
            o o o o o o
             o o o o o)").Bent(260).Doubled(640)},

        {"Bracelet", Wheel(12, 150).Woven().Doubled(400) + Wheel(12, 150).Woven()},

        {"Big wheel", Wheel(16, 150).Woven() + Wheel(8, 80).Woven() + Shape{{0, 0}} + Peak(3).Doubled(860)},

        {"Palace", Drawn(R"(
            o     o   o   o     o
            o o  o o o o o o  o o
             o   o o o o o o   o
            o o o o o o o o o o o
             o o o o o o o o o o)", 62)},
    };
    return levels;
}
