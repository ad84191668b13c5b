/*
 * Checks how version texts are ordered and which ones are refused.
 */
#include "game/foundation/AppVersion.h"

#include <gtest/gtest.h>

TEST(AppVersionTest, GoesByNumbersAndNotByLetters) {
    // Each neighbour must be strictly smaller, so 1.65 comes before 1.65.0.
    const char* const inOrder[] = {"0.9",    "1.9",     "1.10", "1.65",  "1.65.0", "1.65.0.0",
                                   "1.65.2", "1.65.10", "1.70", "1.100", "2.0"};
    for (size_t i = 1; i < std::size(inOrder); i++)
        EXPECT_LT(AppVersion::Parse(inOrder[i - 1]), AppVersion::Parse(inOrder[i])) << inOrder[i];
    EXPECT_EQ(AppVersion::Parse("1.071"), AppVersion::Parse("1.71"));
}

TEST(AppVersionTest, KnowsWhatIsNoVersion) {
    // Two to four parts are accepted: "1" has too few, the last one too many.
    for (const char* text : {"", "1", "1.", ".1", "1..2", "1.-2", "v1.2", "1.2b", "1.0.0.0.0"})
        EXPECT_FALSE(AppVersion::Parse(text)) << text;
}
