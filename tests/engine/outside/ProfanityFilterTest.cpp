/*
 * Holds the filter to both of its duties: finding rude words in spite of disguise, and sparing
 * honest names.
 */
#include "engine/outside/ProfanityFilter.h"

#include <gtest/gtest.h>

#include "tests/Game.h"

TEST(ProfanityFilter, FindsRudeWordsInDisguise) {
    Game game("");
    for (const char* name : {"shit", "Big SHIT", "BigAss", "ass99", "Sh1t", "s h i t", "xXfuckerXx", "sHiT", "СУКА", "Scheiße"})
        EXPECT_TRUE(ProfanityFilter::ContainsProfanity(name)) << name;
}

TEST(ProfanityFilter, LeavesHonestNamesAlone) {
    Game game("");
    // Includes rude letters inside longer words or across a space, an empty name and bytes that
    // aren't UTF-8.
    for (const char* name : {"", "Cassandra", "Scunthorpe", "Dickens", "Miss Hit", "Hancock", "Essex Girl", "Anna 1987",
                             "Yoshito", "Марина", "さくら", "\xff\xfe"})
        EXPECT_FALSE(ProfanityFilter::ContainsProfanity(name)) << name;
}
