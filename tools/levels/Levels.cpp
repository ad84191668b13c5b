/*
 * Turns a table of hand-made layouts into one map from level number to level, which the `write`
 * command looks up, lays out and saves. Shapes that several entries share are built once at
 * program start, and the list copies them when it is first asked for, so it must not be asked for
 * while globals are still being built. A special card is tied to its place only by its slot,
 * counted from 0 through the shape's parts in the order they are added. A card added to or taken
 * from an early part therefore moves the special cards of the parts behind it.
 */
#include "tools/levels/Levels.h"

// A new hand-made level is one entry in the list below. The sheet that `levels sheet` draws shows it with the numbers of its
// slots, by which special cards are placed. A card that a tutorial points at keeps its slot: 12 in level 1, 4 in level 6, 8 and
// 11 in level 13, 11 in level 21, 0 in level 31, 6 and 13 in level 41, and 20 in level 51.

namespace {

// The second number of a FishCards entry. Each level of the list that has such cards has exactly
// one of either.
constexpr int Key = 1, Door = 2;
constexpr int Up = 1, Down = -1;
// Ranks count from 0 for the ace, so the king is 12 and not 13. The values in MapSequence count
// the same way, and there 12 and 0 are neighbours.
constexpr int Jack = 10, Queen = 11, King = 12;

// Five cards. In "Three hands" the door at slot 4 is thus the last card of the left hand, and the
// key at 8 the fourth of the middle one.
const Shape Hand = Fan(5, 230, 80).Gathered();
// Only the wheel is woven, as the middle card is added afterwards. That card has the last slot, 8,
// and since a card can be covered only by later ones, nothing within the flower lies on it. A
// second flower starts at slot 9, where "Flower bed" has its key.
const Shape Flower = Wheel(8, 135).Woven() + Shape{{0, 0}};
// Two wheels of four instead of one of eight, so that the second four, set between the first, have
// the later slots and can lie on them but never under them.
const Shape Windmill = Wheel(4, 120) + Wheel(4, 120, 45) + Shape{{0, 0}};

// Nine cards, and six levels use them. "Lantern festival" marks slots 7 and 16, which are the same
// card in its first two lanterns, and 18, the first card of the third.
const Shape Lantern = Drawn(R"(
  1
 2 2
3 3 3
 2 2
  1)");

// Nine cards, so the plus cards at 0, 9 and 18 in "Fir trees" are the first of each tree, the
// larger one in the middle coming last.
const Shape Fir = Drawn(R"(
    o
   o o
    o
   o o
  o o o)");

// Stands behind two wheels of seven cards in its level and so starts at slot 14. Redrawing it
// leaves the wild cards at 6 and 13, the hubs of those wheels, where the tutorial expects them.
const Shape Hourglass = Drawn(R"(
1 1 1 1
 2 2 2
  3 3
 2 2 2
1 1 1 1)");

// Eleven cards: the plus cards at 0 and 11 in "Two hearts" are the first of each heart.
const Shape SmallHeart = Drawn(R"(
 2   2
3 3 3 3
 2 2 2
  1 1)");

// Ten cards, which puts the key at 0 and the door at 10 in "Two towers" on the same card of either
// tower.
const Shape Tower = Drawn(R"(
1   1
2 2 2
 3 3
2 2 2)");

// Eight cards, so the wild cards at 0 and 8 belong to the outer pair of bells. Four stand evenly
// when the outer pair is three times as far apart as the inner: 970 and 323 put them at about
// -485, -162, 162 and 485.
const Shape Bell = Drawn(R"(
  o
 o o
 o o
o o o)");

// clang-format off
const Shape Domino = Drawn(R"(
o o
o o
o o
o o)", 60);
// clang-format on

}

// The place in the list is the level's number, so an entry put in between renumbers all that
// follow. Fields between the braces must keep the order in which Data declares them. From level 6
// on the talon is left out, because `write` sizes it by playing; up to level 5 `write` chooses the
// values unless MapSequence is given. Level 1 gives them, one for each of its 13 cards: from the
// first waste card, 6, the lower row runs from slot 12 back to 6 as 7 to 12 and then 0, and the
// upper row goes on with 1 to 6, so no draw is needed.
const std::vector<Level>& FirstLevels() {
    // clang-format off
    static const std::vector<Level> levels = {
        {"First steps", Drawn(R"(
             o o o o o o
            o o o o o o o)"), {
            .MapSequence = {1, 2, 3, 4, 5, 6, 0, 12, 11, 10, 9, 8, 7}, .NumberOfDeckCards = 10, .DeckFirstCard = 6}},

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

        {"Eye", Row(8).Bent(640).At(0, 75) + Row(8).Bent(-640).At(0, -75) + Shape{{0, 0}}, {.FishCards = {{0, Key}, {7, Door}}}},

        {"Stairs", Drawn(R"(
            o o
             o o o
              o o o o
               o o o o
                o o o o o)")},

        {"Moon", Drawn(R"(
             o o o o o o o o
            o o o o o o o o o)").Bent(-460)},

        {"Heart", Drawn(R"(
             1 1   1 1
            2 2 2 2 2 2
             3 3 3 3 3
               2 2 2
                 1)")},

        {"Castle wall", Drawn(R"(
            o o   o o   o o
             o o o o o o o
            o o o o o o o o)"), {.PlusCards = {{8, 1}, {11, 2}}}},

        {"Waves", Drawn(R"(
             o     o     o     o
            o o   o o   o o   o o
               o o   o o   o o
                o     o     o)")},

        {"Flower bed", Flower.Doubled(640) + Peak(2), {.FishCards = {{3, Door}, {9, Key}}}},

        {"Two wheels", (Wheel(10, 145).Woven() + Shape{{0, 0}}).Doubled(620)},

        {"Fish", Drawn(R"(
            1       1 1
             2 2   2 2 2
              3 3 3 3 3 3
             2 2   2 2 2
            1       1 1)"), {.PlusCards = {{1, 2}}}},

        {"Fence", Row(11) + Row(10).At(0, 67), {.FishCards = {{2, Key}, {8, Door}}}},

        {"Two hearts", SmallHeart.Doubled(640), {.PlusCards = {{0, 2}, {11, 2}}}},

        {"Ship", Drawn(R"(
                  1
                 2 2
                3 3 3
            4 4 4 4 4 4 4
             3 3 3 3 3 3)"), {.PlusCards = {{0, 1}}}},

        {"Two hills", Drawn(R"(
              o o
             o o o
            o o o o
             o o o)").Doubled(780) + Peak(2).At(0, -60), {.PlusCards = {{3, 2}, {15, 2}, {24, 2}}, .IncrementalCards = {{11, Up}, {23, Down}}}},

        {"Sails", Drawn(R"(
            1
            1 2
              2 3
              2 3 3
                3 3 3)").Doubled(660)},

        {"Umbrellas", Drawn(R"(
              o o o
             o o o o)").Bent(240).Doubled(750) + Lantern, {.IncrementalCards = {{15, Up}}}},

        {"Rainbow", Drawn(R"(
             o o o o o o o o
            o o o o o o o o o
             o o o o o o o o)").Bent(560), {.PlusCards = {{3, 2}, {4, 2}}}},

        {"Crown", Drawn(R"(
            o     o     o     o
             o   o o   o o   o
              o o o o o o o o
               o o o o o o o)"), {.PlusCards = {{1, 3}, {2, 3}}}},

        {"Honeycomb", Drawn(R"(
              2   2   2   2
            1   1   1   1   1
              2   2   2   2
            1   1   1   1   1
              2   2   2   2)", 60)},

        {"Kites", Lantern.Turned(20).Doubled(700) + Lantern, {.FishCards = {{0, Key}, {9, Door}}}},

        {"Necklace", Drawn(R"(
             o o o       o o o
            o o o         o o o)").Bent(-1000) + Lantern.At(0, -20), {.IncrementalCards = {{7, Down}, {10, Up}}}},

        {"Windmills", Windmill.Doubled(860) + Windmill},

        {"Three peaks", Drawn(R"(
               o     o     o
              o o   o o   o o
             o o o o o o o o o
            o o o o o o o o o o)"), {.PlusCards = {{1, 3}}}},

        {"Long road", Shape{{500, 0}} + Drawn(R"(
               o   o   o
              o o o o o o
             o o o o o o o
            o o o o o o o o)") + Shape{{660, 0}, {790, 0}} + Lantern.At(1030, 0) + Peak(3).At(1400, 0), {.PlusCards = {{11, 3}, {15, 3}}, .IsScrollableLevel = true}},

        {"Bridge", Drawn(R"(
             o o o o o o o o
            o o o o o o o o o)").Bent(760).At(0, 45) + Drawn(R"(
             o
            o o)").Doubled(980).At(0, -115)},

        {"Fir trees", Fir.Doubled(720) + Drawn(R"(
                o
               o o
              o o o
               o o
              o o o)"), {.PlusCards = {{0, 3}, {9, 3}, {18, 3}}}},

        {"Butterfly", Drawn(R"(
            1 1 1       1 1 1
             2 2 2     2 2 2
              3 3 3 4 3 3 3
             2 2 2     2 2 2
            1 1 1       1 1 1)"), {.PlusCards = {{1, 2}, {4, 2}}}},

        {"Mountain range", Drawn(R"(
                  o
                 o o       o
                o o o     o o
             o o o o o o o o o o
            o o o o o o o o o o o)"), {.PlusCards = {{0, 5}, {3, 3}}}},

        {"Sunrise", Fan(7, 300, 108).Woven() + Fan(3, 105, 120).Gathered().At(0, -64) + Row(9).At(0, -130)},

        {"Open hands", Fan(7, 260, 95).Gathered().Doubled(740) + Peak(2).At(0, 60), {.IncrementalCards = {{6, Up}, {13, Down}}}},

        {"Two towers", Tower.Doubled(800) + Drawn(R"(
            o o o o
             o o o
            o o o o)"), {.FishCards = {{0, Key}, {10, Door}}}},

        {"Carousel", Flower.Doubled(840) + Flower, {.FishCards = {{1, Key}, {12, Door}}}},

        {"Steps up and down", Drawn(R"(
                    o o
                  o o o o
                o o o o o o
              o o o o o o o o
            o o o o o o o o o o)")},

        {"Hourglass", (Wheel(6, 112).Woven() + Shape{{0, 0}}).Doubled(900) + Hourglass, {.WildCards = {6, 13}}},

        {"Dominoes", Domino.Turned(8).Doubled(840) + Domino.Turned(-8).Doubled(280)},

        {"Treasure chest", Drawn(R"(
              1 1 1 1 1 1
             2 2 2 2 2 2 2
            3 3 3 3 3 3 3 3
             2 2 2 2 2 2 2)"), {.WildCards = {3}, .FishCards = {{10, Key}, {18, Door}}}},

        {"Leaning towers", Tower.Turned(12).Doubled(740) + Tower},

        {"Throne", Drawn(R"(
            1           1
            2 1 1 1 1 1 2
             3 2 2 2 2 3
            2 3 3 3 3 3 2
            1 1       1 1)"), {.IncrementalCards = {{21, Up}, {25, Down}}}},

        {"Waterfall", Drawn(R"(
            1 1 1 1 1 1 1
             2 2 2 2 2 2
              3 3 3 3 3
             2 2 2 2 2 2
            1 1 1 1 1 1 1)"), {.PlusCards = {{3, 2}, {10, 2}}}},

        {"Carpet", Drawn(R"(
            1 1 1 1 1 1 1 1
             2 2 2 2 2 2 2
            3 3 3 3 3 3 3 3
             2 2 2 2 2 2 2)").Turned(6)},

        {"Bells", Bell.Doubled(970) + Bell.Doubled(323), {.WildCards = {0, 8}}},

        {"Smile", Drawn(R"(
             o o o o o o o o o
            o o o o o o o o o o
             o o o o o o o o o)").Bent(-700), {.WildCards = {4, 5}}},

        {"Great wall", Drawn(R"(
            1 1   1 1   1 1   1 1
             2 2 2 2 2 2 2 2 2 2
            3 3 3 3 3 3 3 3 3 3 3
             2 2 2 2 2 2 2 2 2 2)")},

        {"Crown jewels", Peak(4).Doubled(760) + Shape{{0, 110}, {-60, -70}, {60, -70}}, {.DoubleValueCardsV2 = {{20, Queen}}}},

        {"Peacock", Fan(11, 320, 165).Woven() + Fan(7, 185, 150).At(0, -35).Woven() + Shape{{0, -90}}, {.DoubleValueCardsV2 = {{18, King}}}},

        {"River", Drawn(R"(
             o o o o o
            o o o o o)").Bent(620).At(-268, 45) + Drawn(R"(
             o o o o o
            o o o o o o)").Bent(-620).At(268, -45), {.IncrementalCards = {{7, Up}, {18, Down}}}},

        {"Cup", Drawn(R"(
            2 2 2 2 2 2 2
             4 4 4 4 4 4
              3 3 3 3 3
                 2 2
                1 1 1)")},

        {"Arcade", Drawn(R"(
             1 1 1 1 1 1 1 1 1 1
            2 2 2 2 2 2 2 2 2 2 2
            1 1   1 1   1 1   1 1
             2     2     2     2
            1 1   1 1   1 1   1 1)"), {.WildCards = {4}}},

        {"Lantern festival", Lantern.Doubled(972) + Lantern.Doubled(324), {.IncrementalCards = {{7, Up}, {16, Down}}, .WildCards = {18}}},

        {"Pyramid", Drawn(R"(
                o
               o o
              o o o
             o o o o
            o o o o o)") + Peak(3).Doubled(880).At(0, -67), {.PlusCards = {{0, 3}}}},

        {"Old town", Peak(3).Doubled(980).At(0, -60) + Drawn(R"(
              1   1
             2 2 2 2
            3 3 3 3 3
             2 2 2 2
            1 1 1 1 1)"), {.DoubleValueCardsV2 = {{0, Jack}, {6, King}}}},

        {"Fortress", Drawn(R"(
            1   1 1   1 1   1 1   1
            2 2 2 2 2 2 2 2 2 2 2 2
             3 3 3 3 3 3 3 3 3 3 3
            2 2 2 2 2 2 2 2 2 2 2 2)")},

        {"Palace", Drawn(R"(
            1   1   1 1   1   1
            2 2 2 2 2 2 2 2 2 2
             3 3 3 3 3 3 3 3 3
            2 2 2 2 2 2 2 2 2 2
            1 1 1 1 1 1 1 1 1 1)")},
    };
    // clang-format on
    return levels;
}

const std::map<int, Level>& HandMadeLevels() {
    // Put together on the first call and kept until the program ends, so references to its levels
    // stay valid.
    static const std::map<int, Level> all = [] {
        std::map<int, Level> levels = VariantIntroductions();
        // Moves over only the levels whose numbers are still free. Where both give the same
        // number, the one from VariantIntroductions stays and the other is lost with the temporary
        // map.
        levels.merge(BlockerIntroductions());
        int number = 0;
        // The count goes up even when emplace finds the number taken and changes nothing. An
        // introduction numbered 20 would thus replace "Ship", while "Two hills" would still be 21.
        for (const Level& level : FirstLevels()) levels.emplace(++number, level);
        return levels;
    }();
    return all;
}
