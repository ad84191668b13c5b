/*
 * Checks the small helpers that the game shares: reading numbers, rounding, drawing by chance,
 * scrolling, dates and moves in the world. The first tests are plain calculations. The later ones
 * create a `Game` first, since they work with scene objects, the player's language or the passing
 * of time.
 */
#include "game/foundation/Extends.h"

#include <gtest/gtest.h>

#include <vector>

#include "engine/ui/ScrollView.h"
#include "game/foundation/Culture.h"
#include "tests/Game.h"

using namespace Extends;

TEST(ExtendsTest, NumbersAreReadWithEitherDecimalSeparator) {
    // Text that is no whole number in the range of an int gives 0 and no error. A fraction isn't
    // rounded, so "12.5" is 0, but "1.2e1" is whole and gives 12.
    const std::pair<const char*, int> whole[] = {{"12", 12},
                                                 {"12.0", 12},
                                                 {"12,0", 12},
                                                 {"12.5", 0},
                                                 {" -7 ", -7},
                                                 {"+3", 3},
                                                 {"1.2e1", 12},
                                                 {"1e3", 1000},
                                                 {"", 0},
                                                 {"1,000.0", 0},
                                                 {"12a", 0},
                                                 {"99999999999", 0},
                                                 {"0.0", 0},
                                                 {".", 0},
                                                 {"--1", 0},
                                                 {"2147483647", 2147483647},
                                                 {"-2147483648", -2147483647 - 1}};
    for (const auto& [text, value] : whole) EXPECT_EQ(IntConversion(text), value) << text;
    // A double is exact for whole numbers only up to 2^53, about 9.0e15, so a detour through one
    // would change the last digits here.
    EXPECT_EQ(LongConversion("5249876543210987654"), 5249876543210987654);
    EXPECT_EQ(LongConversion("-9223372036854775808"), std::numeric_limits<int64_t>::min());

    EXPECT_EQ(FloatConversion("1,25"), 1.25f);
    EXPECT_EQ(FloatConversion("-1.25"), -1.25f);
    EXPECT_EQ(FloatConversion("25e-2"), 0.25f);
    EXPECT_EQ(FloatConversion("1.80"), 1.8f);
    EXPECT_EQ(FloatConversion("letters"), 0);
    EXPECT_EQ(DoubleConversion("-0,1"), -0.1);
    EXPECT_EQ(DoubleConversion(""), 0);
}

TEST(ExtendsTest, ScoresGoToTheNearestThousandAndHalvesToTheEvenOne) {
    // 1500 and 2500 lie halfway and both go to 2000, the even thousand. 2501 is past the half and
    // goes to 3000.
    const std::pair<float, float> cases[] = {{499, 0}, {500, 0}, {1500, 2000}, {2500, 2000}, {2501, 3000}, {-1500, -2000}};
    for (const auto& [score, slab] : cases) EXPECT_EQ(Slabs(score), slab) << score;
}

TEST(ExtendsTest, ChancesDecideWhichValueIsDrawn) {
    struct Entry {
        int Value;
        float Chances;
    };
    // The chances add up to 0.6, so the remaining 0.4 gives the default value 0. In 10000 draws
    // that is about 2000, 4000 and 4000. The margin of 300 is more than six standard deviations,
    // so chance hardly ever fails the test.
    const std::vector<Entry> entries = {{1, 0.2f}, {2, 0.4f}};
    int drawn[3] = {};
    for (int i = 0; i < 10000; ++i) ++drawn[GetProbableValue(entries)];
    EXPECT_NEAR(drawn[1], 2000, 300);
    EXPECT_NEAR(drawn[2], 4000, 300);
    EXPECT_NEAR(drawn[0], 4000, 300);
    EXPECT_EQ(GetProbableValue(std::vector<Entry>()), 0);
}

TEST(ExtendsTest, AChildIsBroughtIntoViewAsFarAsTheEndsAllow) {
    Game game("");
    const Ref<SceneObject> window = SceneObject::Create("Window"), content = SceneObject::Create("Content", window);
    window->SetSize({400, 200});
    content->SetSize({1000, 200});
    const Ref<ScrollView> view = window->Add<ScrollView>();
    view->SetMoves("x");
    // The content is 600 wider than the window and can move 300 either way. The child at -450 has
    // its left edge at -500 and comes to -200, the window's edge. The one at 450 would need a move
    // of 600, stops after 300 and ends at 100.
    const std::tuple<float, int, float> cases[] = {{-450, 0, -200}, {-150, 0, -200}, {-150, 50, -150}, {450, 0, 100}};
    for (const auto& [place, offset, left] : cases) {
        const Ref<SceneObject> child = SceneObject::Create("Child", content);
        child->SetSize({100, 100});
        child->SetPosition({place, 0, 0});
        BringChildIntoView(*view, *child, offset);
        EXPECT_FLOAT_EQ(Vector2(child->WorldPosition()).x - 50, left);
        EXPECT_FLOAT_EQ(content->Position().y, 0);
    }
}

TEST(ExtendsTest, DatesAndDurationsReadAsInThePlayersLanguage) {
    Game game("");
    EXPECT_EQ(GetDaysFormat(TimeSpan(25, 0, 0)), "1d 1h");
    EXPECT_EQ(GetDaysFormat(TimeSpan(5, 3, 9)), "05:03:09");
    EXPECT_EQ(GetDaysFormat(TimeSpan(0, 0, 59)), "00:59");
    // Only the largest unit is shown and the rest is cut off, with hours as the largest here: 26h
    // and not a day.
    EXPECT_EQ(ReturnTime(TimeSpan(26, 30, 0)), "26h");
    EXPECT_EQ(ReturnTime(TimeSpan(0, 1, 30)), "1m");

    const DateTime date = GetDateTime("26-12-2026 21:30:05");
    EXPECT_EQ(date, DateTime(2026, 12, 26, 21, 30, 5));
    for (const char* wrong : {"", "26-12-2026", "26-13-2026 21:30:05"}) EXPECT_ANY_THROW(GetDateTime(wrong)) << wrong;
    EXPECT_EQ(Culture{"de-DE"}.ShortDate(date), "26.12.2026");
    EXPECT_EQ(Culture{"en-US"}.ShortDate(date), "12/26/2026");
    EXPECT_EQ(Culture::Invariant().ShortDate(date), "12/26/2026");
}

TEST(ExtendsTest, PlacesInTheWorld) {
    Game game("");
    const auto at = [](Vector3 place) {
        const Ref<SceneObject> object = SceneObject::Create("Stone");
        object->SetWorldPosition(place);
        return object;
    };
    // From the origin they are 5, 50 and 10 away, which gives the order here, near, far.
    const Ref<SceneObject> here = at({3, 4, 0}), far = at({-50, 0, 0}), near = at({10, 0, 0});
    List<Ref<SceneObject>> stones = {far, here, near};
    SortList(stones, {});
    EXPECT_EQ(stones, (List<Ref<SceneObject>>{here, near, far}));
    EXPECT_EQ(DirectionTo(*here, {3, 9, 0}), (Vector3{0, 1, 0}));
    EXPECT_EQ(DirectionTo(*here, {3, 4, 0}), Vector3());

    here->SetAngles({0, 350, 0});
    RotateToDir(*here, {1, 0, 1}, 0.5f);  // 45 degrees, by way of 0
    // From 350 to 45 the short way is 55 degrees, and half of it leads to 377.5, which is 17.5.
    // The long way would end at 197.5.
    EXPECT_NEAR(std::remainder(here->WorldAngles().y, 360), 17.5f, 0.01f);
}

TEST(ExtendsTest, WhatShrinksAwayTakesItsFrameAlong) {
    Game game("");
    const Ref<SceneObject> frame = SceneObject::Create("Frame"), picture = SceneObject::Create("Picture", frame);
    SetAnimateDisable(picture);
    // After 0.4 seconds the frame is still there, after 0.6 it is gone. The parent is switched
    // off, not the picture itself.
    game.Pass(0.4);
    EXPECT_TRUE(frame->IsActive());
    game.Pass(0.2);
    EXPECT_FALSE(frame->IsActive());
    EXPECT_TRUE(picture->IsActive());
}
