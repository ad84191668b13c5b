#include <gtest/gtest.h>

#include <filesystem>
#include <fstream>
#include <set>
#include <sstream>

namespace {

enum Floor { Engine, Ground, CommonRooms, Features, Roof };

Floor FloorOf(const std::filesystem::path& file) {
    static const std::set<std::string> ground = {"foundation", "playerdata",  "analytics",
                                                 "abtest",     "experiments", "localization"},
                                       common = {"screens", "widgets", "rewards", "content", "device"},
                                       roof = {"startup", "developer", "Main.cpp"};
    if (*file.begin() != "game") return Engine;
    const std::string room = *std::next(file.begin());
    return ground.contains(room) ? Ground : common.contains(room) ? CommonRooms : roof.contains(room) ? Roof : Features;
}

std::string TextOf(const std::filesystem::path& file) {
    std::ostringstream text;
    text << std::ifstream(file).rdbuf();
    return text.str();
}

// Plain records may be known everywhere in the game.
bool MayInclude(const std::filesystem::path& file, const std::filesystem::path& header) {
    const Floor own = FloorOf(file), other = FloorOf(header);
    if (other <= own) return true;
    return own != Engine && other != Roof && TextOf(header).find("public Component") == std::string::npos;
}

}

// Who needs something from above raises an Event or keeps a place to enlist at: see game/foundation/Enlist.h.
TEST(Floors, NobodyIncludesAComponentFromAbove) {
    constexpr std::string_view include = "#include \"";
    for (const char* folder : {"engine", "game"})
        for (const auto& entry : std::filesystem::recursive_directory_iterator(folder)) {
            if (!entry.is_regular_file()) continue;
            std::ifstream file(entry.path());
            for (std::string line; std::getline(file, line);) {
                if (!line.starts_with(include)) continue;
                const std::string header = line.substr(include.size(), line.find('"', include.size()) - include.size());
                EXPECT_TRUE(MayInclude(entry.path(), header)) << entry.path() << " includes " << header;
            }
        }
}
