/*
 * Checks the CSV files that the memory logger leaves in the Files folder. Captures add rows to one
 * shared file, while the dump of the largest assets goes to a file of its own; both are read back
 * as text.
 */
#include "game/foundation/MemoryProfileLogger.h"

#include <gtest/gtest.h>
#include <unistd.h>

#include <algorithm>
#include <filesystem>

#include "engine/data/Files.h"
#include "engine/draw/Bitmap.h"
#include "engine/draw/Sprites.h"

TEST(MemoryProfileLoggerTest, EveryCheckpointAddsARowBelowOneHeader) {
    const std::string folder = std::filesystem::temp_directory_path() / ("memory-" + std::to_string(getpid()));
    Files::SetFolder(folder);
    Sprites::Add("small", Bitmap(8, 8));
    // At four bytes a pixel, 256 x 256 takes 262144 bytes, the 256.0 KB expected below.
    Sprites::Add("large", Bitmap(256, 256));

    MemoryProfileLogger::Capture("Level 3", "won, at last");
    MemoryProfileLogger::Capture("Level 3", "the \"castle\"");
    MemoryProfileLogger::DumpTopAssets(1);

    const List<std::string> files = Files::FilesIn("");
    ASSERT_EQ(files.Count(), 2);
    const std::string largest = *Files::Read(files[0]), rows = *Files::Read(files[1]);
    EXPECT_EQ(largest, "Category,Name,Size (KB),Extra\nSprite,large,256.0,256x256\n");
    // Three line ends are one header and two captures.
    EXPECT_EQ(std::count(rows.begin(), rows.end(), '\n'), 3);
    EXPECT_TRUE(rows.starts_with("Date,"));
    EXPECT_NE(rows.find(",\"won, at last\","), std::string::npos);
    // Fields with commas or quotes are quoted, and inner quotes doubled.
    EXPECT_NE(rows.find(",\"the \"\"castle\"\"\","), std::string::npos);
    std::filesystem::remove_all(folder);
}
