#include "engine/data/Random.h"

#include <gtest/gtest.h>

#include <climits>
#include <set>

#include "engine/data/List.h"

TEST(Random, DrawsEveryNumberOfItsRangeAndNoOther) {
    Random::Seed(1);
    std::set<int> drawn;
    for (int i = 0; i < 500; ++i) drawn.insert(Random::Range(-2, 3));
    EXPECT_EQ(drawn, (std::set<int>{-2, -1, 0, 1, 2}));
    EXPECT_EQ(Random::Range(5, 5), 5);
    EXPECT_EQ(Random::Range(5, 1), 5);
    EXPECT_LT(Random::Range(INT_MIN, INT_MAX), INT_MAX);
}

TEST(Random, WeighsAndShufflesFairly) {
    Random::Seed(7);
    int counts[4] = {};
    for (int i = 0; i < 40000; ++i) ++counts[Random::Weighted({1, 0, 3, -5})];
    EXPECT_EQ(counts[1] + counts[3], 0);
    EXPECT_NEAR(counts[0], 10000, 400);
    EXPECT_EQ(Random::Weighted({0, 0}), -1);

    // Each entry comes to each place equally often.
    int places[3][3] = {};
    for (int i = 0; i < 30000; ++i) {
        List<int> cards = {0, 1, 2};
        Random::Shuffle(cards);
        for (int place = 0; place < 3; ++place) ++places[cards[place]][place];
    }
    for (auto& card : places)
        for (int count : card) EXPECT_NEAR(count, 10000, 400);
}

TEST(Random, ASeedRepeatsTheDraws) {
    Random::Seed(3);
    std::string guid = Random::Guid();
    float fraction = Random::Between(2, 4);
    Random::Seed(3);
    EXPECT_EQ(Random::Guid(), guid);
    EXPECT_EQ(Random::Between(2, 4), fraction);
    EXPECT_TRUE(fraction >= 2 && fraction <= 4);
    EXPECT_EQ(guid.size(), 36u);
    EXPECT_EQ(guid[14], '4');
    EXPECT_NE(std::string("89ab").find(guid[19]), std::string::npos);
}
