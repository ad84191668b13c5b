#include <gtest/gtest.h>

#include "tests/Game.h"
#include "tests/Runner.h"

namespace {

struct NothingFailsInSilence : testing::EmptyTestEventListener {
    void OnTestEnd(const testing::TestInfo&) override { FailOnUnexpectedProblems(); }
};

}

int main(int count, char** arguments) {
    setenv("LC_ALL", "C", 1);  // the game follows the language of the machine, and its time zone
    setenv("TZ", "UTC", 1);
    testing::InitGoogleTest(&count, arguments);
    testing::UnitTest::GetInstance()->listeners().Append(new NothingFailsInSilence);
    if (count > 1 && arguments[1] == std::string_view("--each")) return RunEach({arguments + 2, arguments + count});
    return RUN_ALL_TESTS();
}
