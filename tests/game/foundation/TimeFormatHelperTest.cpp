/*
 * Checks that seconds are shown in the largest unit that fits at least twice, rounded down: 119
 * stays "119s", 172799 gives "47h".
 */
#include "game/foundation/TimeFormatHelper.h"

#include <gtest/gtest.h>

TEST(TimeFormatHelper, NamesOneUnitFromTwoOfItOn) {
    const std::pair<int, const char*> cases[] = {{172800, "2d"}, {172799, "47h"}, {86400, "24h"}, {7200, "2h"}, {5400, "90m"},
                                                 {120, "2m"},    {119, "119s"},   {0, "0s"},      {-5, "-5s"}};
    for (const auto& [seconds, text] : cases) EXPECT_EQ(TimeFormatHelper::ToTimeText(seconds), text);
}
