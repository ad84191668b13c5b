#include "tools/levels/Levels.h"

// The first level with a basket, a rope, gems, a train and kites. A card that a tutorial points at keeps its slot: 12 and 13 in
// level 131, 21 in level 201, 9 in level 601, and 25 in level 1001.

constexpr int ThreeGems = 1, Hearts = 2;

Shape UnderCloud() { return Row(2).At(0, 70) + Row(2).At(0, -70); }

CloudPatchData Cloud(int first, std::pair<const char*, const char*> left, std::pair<const char*, const char*> right) {
    return {.CloudForm = "_2x2",
            .CardIndexes = {first, first + 1, first + 2, first + 3},
            .KiteDatas = {{.Position = {-58, 55}, .Rotation = 10, .Type = left.first, .Value = left.second},
                          {.Position = {60, -15}, .Rotation = -10, .Type = right.first, .Value = right.second}}};
}

std::map<int, Level> VariantIntroductions() {
    // clang-format off
    return {
        // At this ease the balloons keep the values that they are dealt. Kinder ones give them all the same.
        {71, {"Balloon ride", Drawn(R"(
               o       o
              o o     o o
             o o o o o o o
            o o o o o o o o)"), {.IsBalloonBasketLevel = true, .BalloonCardsEase = LevelEase::MediumHard, .NumberOfBalloonBasketCards = 3}}},

        {131, {"Rope bridge", Peak(3).Doubled(860).At(0, 30) + Row(2, 270).At(0, -110) + Drawn(R"(
            o o o
             o o)").At(0, 105) + Row(2).Doubled(860).At(0, -105), {.DataOfRope = {{13, 12}, {16, 14}}}}},

        {201, {"Treasury", Peak(4).Doubled(720) + Shape{{0, 60}, {0, -20}},
            {.GemBlockerCards = {{21, ThreeGems}}, .GemCards = {{8, 21}, {17, 21}, {14, 21}}}}},

        {601, {"Mountain railway", Peak(2).Doubled(640).At(0, 30) + Peak(2).At(0, 90) + Row(1).At(0, -110), {}, {Drawn(R"(
             o   o   o
            o o o o o o)").Bent(620), Drawn(R"(
             o       o
            o o o o o o)")}}},

        {1001, {"Kite weather", UnderCloud().Doubled(940) + Drawn(R"(
             o o o o
            o o o o o
             o o o o
            o o o o o)"), {
            .CardSuitMapSequence = {{25, Hearts}},
            .CloudPatches = {Cloud(0, {"suit", "Spades"}, {"color", "Red"}), Cloud(4, {"rank", "12"}, {"suit", "Hearts"})}}}},
    };
    // clang-format on
}
