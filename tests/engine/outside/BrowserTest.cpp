/*
 * Opens a web and a mail address while pages are unavailable, and checks that the game shows the
 * place it couldn't open, in a message that Close takes away.
 */
#include "engine/outside/Browser.h"

#include <gtest/gtest.h>

#include "tests/Game.h"

TEST(Browser, APageThatDoesntExistSaysSo) {
    Game game("");
    Browser::HasPages = false;
    for (const auto& [address, place] : {std::pair("https://www.hollowmint.example/privacy", "www.hollowmint.example."),
                                         {"mailto:ann@hollowmint.example?subject=Hello", "ann@hollowmint.example."}}) {
        Browser::Open(address);
        game.Pass(0.5);
        EXPECT_NE(game.Seen().find(place), std::string::npos) << game.Seen();
        game.Tap("Close");
        EXPECT_FALSE(game.Sees("Close"));
    }
}
