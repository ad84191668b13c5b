#include <gtest/gtest.h>

#include "tests/Game.h"

namespace {

struct NothingFailsInSilence : testing::EmptyTestEventListener {
    void OnTestEnd(const testing::TestInfo&) override { FailOnUnexpectedProblems(); }
};

}

int main(int count, char** arguments) {
    Problems::Expect("OnLevelOverOpen is null");  // until the level-failed popup has its boosters
    testing::InitGoogleTest(&count, arguments);
    testing::UnitTest::GetInstance()->listeners().Append(new NothingFailsInSilence);
    return RUN_ALL_TESTS();
}
