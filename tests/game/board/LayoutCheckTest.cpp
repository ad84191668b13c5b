#include "game/board/LayoutCheck.h"

#include <filesystem>
#include <fstream>
#include <sstream>

#include "engine/data/Json.h"
#include "game/board/LevelLayout.h"
#include "tests/game/specials/Spread.h"

static Data With(const std::string& more) { return FromJson<Data>("{" + OnAnAce({1, 2, 3, 4, 5, 6}, more) + "}"); }

TEST(LayoutCheck, SpecialCardsThatDontFitTogetherAreFaults) {
    const std::string gems = R"("GC":[{"index":0,"Value":5},{"index":1,"Value":5},{"index":2,"Value":5})";
    const std::string table = "{" + Spread({1}) + "}", covered = R"("DependedOn":[{"index":0,"depend":[1]}],)";
    const std::pair<std::string, const char*> cases[] = {
        {R"("GBC":[{"index":5,"Value":1}],)" + gems + "]", ""},
        {R"("GBC":[{"index":5,"Value":0}],)" + gems + "]", "The shield in slot 5 has 3 gems for 5 places"},
        {R"("GBC":[{"index":5,"Value":1}],)" + gems + R"(,{"index":3,"Value":5}])", ""},
        {gems + "]", "The gem in slot 0 has no shield"},
        {R"("FishCards":[{"index":0,"Value":1},{"index":1,"Value":1},{"index":2,"Value":2}])", "2 keys for 1 doors"},
        {covered + R"("kb":[{"cp":[0,0],"kbc":[0]}])", "Slot 0 lies under a cloud and under a card"},
        {covered + R"("RoapCards":[{"FirstIndex":1,"SecondIndex":0}])", "Slot 0 can never be cleared"},
        {covered + R"("RoapCards":[{"FirstIndex":2,"SecondIndex":0}])", ""},
        {fmt::format(R"("ExtraSegments":[{0},{0},{0},{0}])", table), ""},
        {fmt::format(R"("ExtraSegments":[{0},{0},{0},{0},{0}])", table), "The train has 6 stations"},
        {R"("IBBL":true,"BBCC":6)", "The basket has 6 balloons"},
        {R"("ColorCards":[{"index":1,"Value":5}])", ""},
        {R"("ColorCards":[{"index":1,"Value":6}])", "No suit lifts the cloth in slot 1"},
        {R"("TintCards":[{"index":1,"Value":0}])", "The tint in slot 1 has no colour"},
        {R"("CW":[{"index":1,"Value":3}])", "The wild card in slot 1 has no colour"},
        {covered + R"("PlusCards":[{"index":0,"Value":1}],"PSP":{"mainPath":{"pathDependencies":[0]}})",
         "The plus card in slot 0 lies on the dog's path"},
    };
    for (const auto& [more, fault] : cases) EXPECT_EQ(FaultOf(With(more)), fault) << more;

    for (const char* place : {"(-250,0)", " ( -250 , 0 ) ", "-250,0"}) {
        const std::optional<Vec2> read = ReadPlace(place);
        EXPECT_TRUE(read && read->x == -250 && read->y == 0) << place;
    }
    EXPECT_FALSE(ReadPlace("(-250;0)"));

    EXPECT_EQ(FaultOfDogPuzzle(With("")), "The dog has no path");
    EXPECT_EQ(FaultOfDogPuzzle(With(R"("PSP":{"mainPath":{"pathDependencies":[0]}})")), "");
}

TEST(LayoutCheck, WhatCanBeDealtMayStillBreakOurRules) {
    const std::pair<const char*, bool> cases[] = {
        {R"("BombCards":[1])", true},
        {R"("PirateCard":[1],"FreezeCard":[2])", true},
        {R"("IBBL":true,"IsScrollableLevel":true)", true},
        {R"("IsScrollableLevel":true)", true},
        {R"("IBBL":true,"ExtraSegments":[{"NumOfCards":1,"CardPosition":["(0,0) "],"CardRotation":[0]}])", true},
        {R"("LockedCards":[1],"BC":[{"index":1,"maxMoves":5}])", true},
        {R"("MirrorCards":[1],"RoapCards":[{"FirstIndex":2,"SecondIndex":1}])", true},
        {R"("TintCards":[{"index":1,"Value":1}],"DoubleValueCardsV2":[{"index":1}])", false},
        {R"("ColorCards":[{"index":1}],"WildCards":[1])", false},
    };
    for (const auto& [more, isFlawed] : cases) {
        EXPECT_EQ(FaultOf(With(more)), "") << more;
        EXPECT_EQ(!FlawOf(With(more)).empty(), isFlawed) << more;
    }
}

TEST(LayoutCheck, OnAWideTableCardsThatNeedEachOtherAreInViewTogether) {
    const char* partners[] = {R"("FishCards":[{"index":0,"Value":1},{"index":5,"Value":2}])",
                              R"("RoapCards":[{"FirstIndex":5,"SecondIndex":0}])",
                              R"("GBC":[{"index":0,"Value":1}],"GC":[{"index":1},{"index":2},{"index":5}])"};
    for (const char* more : partners)
        for (const int far : {200, 700}) {
            Data layout = With(more);
            layout.IsScrollableLevel = true;
            layout.CardPosition = {"(-580,0)", "(-400,0)", "(-300,0)", "(-200,0)", "(0,0)", "(" + std::to_string(far) + ",0)"};
            EXPECT_EQ(FlawOf(layout).empty(), far == 200) << more;
        }
}

TEST(LayoutCheck, EveryBuiltInLevelKeepsTheRules) {
    for (const auto& file : std::filesystem::directory_iterator("content/levels")) {
        std::ostringstream text;
        text << std::ifstream(file.path()).rdbuf();
        const Data layout = *FromJson<MAP>(text.str()).data;
        EXPECT_EQ(FaultOf(layout) + FlawOf(layout), "") << file.path();
    }
}
