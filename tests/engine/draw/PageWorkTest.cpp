#include "engine/draw/PageWork.h"

#include <gtest/gtest.h>

#include <stdexcept>

TEST(PageWork, WhatCantBeDrawnHoldsNobodyUp) {
    std::string told;
    const auto ask = [&](char name, std::function<bool()> draw) {
        PageWork::Ask({Atlas::Reserve(10, 10), 100, std::move(draw),
                       [&told, name](bool isDrawn) { (told += name) += isDrawn ? "+ " : "- "; }});
    };
    for (const char name : {'a', 'b', 'c'}) {
        ask(name, [] { return true; });
        ask(name, []() -> bool { throw std::runtime_error("there is no memory left"); });
    }
    EXPECT_TRUE(PageWork::Finish());
    EXPECT_EQ(told, "a+ a- b+ b- c+ c- ");
}

TEST(PageWork, NobodyDrawsOnAPlaceThatIsGivenBack) {
    Patch patch = Atlas::Reserve(10, 10);
    bool isDrawn = false;
    PageWork::Ask({patch, 1000000, [&] { return isDrawn = true; }, [](bool) {}});
    PageWork::Finish(0);  // no time is left
    PageWork::Release(patch);
    EXPECT_TRUE(isDrawn);
    PageWork::Ask({patch = Atlas::Reserve(10, 10), 100, []() -> bool { throw std::logic_error("it was given back"); },
                   [](bool) { ADD_FAILURE() << "it was given back"; }});
    PageWork::Release(patch);
    EXPECT_TRUE(PageWork::Finish());
}
