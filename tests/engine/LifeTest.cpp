/*
 * Checks that a claimed folder refuses a second claim, from the same process or another, until the
 * holder has ended, even by SIGKILL.
 */
#include "engine/Life.h"

#include <gtest/gtest.h>

#include <csignal>
#include <filesystem>

TEST(Life, AFolderServesOneGameUntilThatHasEndedEvenByAKill) {
    std::string folder = std::filesystem::temp_directory_path() / "dozarodev-XXXXXX";
    ASSERT_TRUE(mkdtemp(folder.data()));
    const auto claim = [&] { return Life::Claim(folder) ? 1 : 0; };
    const int result = Life::Live([&] {
        if (claim() != 1 || claim() != 0 || Life::Live(claim) != 0) return 1;
        return std::raise(SIGKILL);
    });
    // A killed life gives -1; 1 would mean that a claim went wrong.
    EXPECT_EQ(result, -1);
    EXPECT_EQ(claim(), 1);
    std::filesystem::remove_all(folder);
}
