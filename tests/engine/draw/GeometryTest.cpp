#include "engine/draw/Geometry.h"

#include <gtest/gtest.h>

#include "engine/draw/Color.h"

TEST(Geometry, AMatrixPlacesTheChildFirstAndLeadsBack) {
    const Matrix place = Matrix::Move({100, 50}) * Matrix::Turn(90) * Matrix::Scale({2, 3});
    const Vector2 seen = place * Vector2{10, 1};
    EXPECT_NEAR(seen.x, 97, 1e-4);
    EXPECT_NEAR(seen.y, 70, 1e-4);
    const Vector2 back = place.Inverse() * seen;
    EXPECT_NEAR(back.x, 10, 1e-4);
    EXPECT_NEAR(back.y, 1, 1e-4);
    EXPECT_EQ(Matrix::Scale({0, 1}).Inverse() * Vector2(5, 5), Vector2());  // a card seen edge on can't be hit
}

TEST(Geometry, TheRectangleAroundAMirroredThing) {
    const Rect around = (Matrix::Move({10, 0}) * Matrix::Scale({-1, 2})).Around({1, 1, 3, 4});
    EXPECT_EQ(around, (Rect{6, 2, 3, 8}));
}

TEST(Color, IsReadFromText) {
    const std::pair<const char*, const char*> cases[] = {
        {"#FFCB00", "#ffcb00ff"},
        {"#f0a", "#ff00aaff"},
        {"#12345678", "#12345678"},
        {"red", "#ff0000ff"},
        {"#12345", ""},
        {"#gg0000", ""},
        {"", ""},
        {"reddish", ""},
    };
    for (const auto& [text, expected] : cases) {
        const auto color = Color::Parse(text);
        EXPECT_EQ(color ? color->ToText() : "", expected) << text;
    }
}
