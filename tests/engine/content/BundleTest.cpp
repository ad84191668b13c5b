/*
 * Packs small archives into the game's files, opens them through the asynchronous Bundle::Open and
 * looks at what Templates, Sprites and Strings find then. What a bundle brings counts for as long
 * as a shared pointer holds it, so dropping the last pointer has to bring the game's own content
 * back. Archives with bad entries, ones that can't be unpacked and downloads of a newer version
 * are judged by the problems reported and by the files left behind.
 */
#include "engine/content/Bundle.h"

#include <gtest/gtest.h>

#include "engine/content/Content.h"
#include "engine/content/Strings.h"
#include "engine/content/Templates.h"
#include "engine/data/Files.h"
#include "engine/data/Packing.h"
#include "engine/data/Problem.h"
#include "engine/draw/Sprites.h"
#include "engine/time/Running.h"
#include "tests/Game.h"

namespace {

struct BundleTest : testing::Test {
    Game game{""};

    void Pack(const std::string& file, const List<ZipEntry>& entries) { Files::Write(file, Zip(entries)); }
    static Task<> Open(std::string file, std::shared_ptr<Bundle>* to) { *to = co_await Bundle::Open(std::move(file)); }
    // Lets the game run until the coroutine has ended, which writes its result through a pointer
    // to the local variable; returning earlier would leave that pointer dangling. The result is
    // null when the file can't be opened.
    std::shared_ptr<Bundle> Opened(const std::string& file) {
        std::shared_ptr<Bundle> bundle;
        Running opening = Start(Open(file, &bundle));
        EXPECT_TRUE(game.Until([&] { return !opening; }));
        return bundle;
    }
};

}

TEST_F(BundleTest, ItsNamesComeFirstWhileItIsHeld) {
    const std::string file = Bundle::FileOf("https://here.example/v2/garden", 3);
    Pack(file, {{"templates/kit/Button.xml", "<object name='Other'/>"},
                {"templates/Areas/Garden.xml", "<object name='Garden'> <use template='kit/Badge'/> </object>"},
                {"sprites/areas/tree.svg", "<svg xmlns='http://www.w3.org/2000/svg' viewBox='0 0 10 10'/>"},
                {"strings/en.json", R"({"area_name": {"area_name_library": "My Garden"}})"}});
    EXPECT_TRUE(Bundle::IsCached("https://here.example/v2/garden", 3));
    EXPECT_FALSE(Bundle::IsCached("https://here.example/v2/garden", 4));
    EXPECT_EQ(Templates::Find("kit/Button")->Name(), "Button");

    for (int round = 0; round < 2; ++round) {  // the second time it is unpacked already
        std::shared_ptr<Bundle> bundle = Opened(file);
        ASSERT_TRUE(bundle);
        // Opening a bundle that is still held gives the same object again, not a second copy.
        EXPECT_EQ(Opened(file), bundle);
        // The names come in alphabetical order here, although the archive has kit/Button first.
        EXPECT_EQ(bundle->Templates(), std::vector<std::string>({"Areas/Garden", "kit/Button"}));
        EXPECT_EQ(Templates::Find("kit/Button")->Name(), "Other");
        EXPECT_TRUE(Templates::Find("Areas/Garden"));
        EXPECT_TRUE(Sprites::Exists("areas/tree"));
        EXPECT_EQ(Strings::Find("area_name/area_name_library"), "My Garden");
        // The bundle has no such key, so the game's own table still answers.
        EXPECT_EQ(Strings::Find("btn/btn_play"), "Play");

        // This was the last pointer, so the bundle's names go at once, and the Button it had
        // covered is found again.
        bundle = nullptr;
        EXPECT_EQ(Templates::Find("kit/Button")->Name(), "Button");
        EXPECT_FALSE(Templates::Exists("Areas/Garden"));
        EXPECT_FALSE(Sprites::Exists("areas/tree"));
        EXPECT_NE(Strings::Find("area_name/area_name_library"), "My Garden");
    }
    EXPECT_TRUE(Problems::All().empty());
}

TEST_F(BundleTest, WhatIsWrongIsReportedAndLeftOut) {
    Problems::Expect("Bundle ");
    Problems::Expect("Template Broken");
    Pack("odd.zip", {{"templates/A.xml", "<object/>"},
                     {"templates/Broken.xml", "<object"},
                     {"templates/../../../escaped.xml", "<object/>"},
                     {"sprites/../defaults/odd.json", "{}"},
                     {"code/run.so", "x"}});
    std::shared_ptr<Bundle> bundle = Opened("odd.zip");
    ASSERT_TRUE(bundle);
    // Counted before the broken template is asked for: the three are the two paths with .. in them
    // and code/run.so.
    EXPECT_EQ(Problems::All().size(), 3u);
    EXPECT_FALSE(Content::Exists("defaults/odd.json"));
    EXPECT_TRUE(Templates::Find("A"));
    EXPECT_FALSE(Templates::Find("Broken"));
    EXPECT_FALSE(Files::Exists("../escaped.xml"));

    Files::Write("no.zip", "this is no zip");
    EXPECT_FALSE(Opened("no.zip"));
    EXPECT_FALSE(Opened("missing.zip"));
}

TEST_F(BundleTest, OneThatCantBeUnpackedLeavesNothingBehind) {
    Problems::Expect("Bundle ");
    std::string deep;  // folders take room, although they count no byte
    for (size_t i = 0; i < Bundle::MostFolders; ++i) deep += "a/";
    // The first path has one folder more than allowed, as sprites/ comes on top of the deep ones.
    // The second needs a folder where the entry before it has already put a file.
    for (const std::string& second : {"sprites/" + deep + "x.svg", std::string("sprites/a.svg/b.svg")}) {
        Pack("bundles/odd.zip", {{"sprites/a.svg", ""}, {second, ""}});
        EXPECT_FALSE(Opened("bundles/odd.zip"));
        EXPECT_TRUE(Files::FoldersIn("bundles").empty());
    }
}

TEST_F(BundleTest, ANewVersionTakesTheOldOnesPlaceAndNoneIsLargerThanItsCatalogSays) {
    const std::string address = "https://content.hollowmint.example/content/bundles/league.zip";
    const auto download = [&](Bundle::Source source) {
        HttpResult result{};
        // Captures nothing and takes all it needs as parameters: a coroutine keeps its parameters
        // in its own frame, but not the captures of its lambda.
        const auto keep = [](Bundle::Source source, HttpResult* to) -> Task<> {
            *to = (co_await Bundle::Download(source, {})).Result;
        };
        Running running = Start(keep(source, &result));
        EXPECT_TRUE(game.Until([&] { return !running; }));
        return result;
    };
    EXPECT_EQ(download({address, 1}), HttpResult::Success);
    // The third value limits the size. The archive has more than 100 bytes, so it is refused, and
    // version 1 stays in the cache.
    EXPECT_EQ(download({address, 2, 100}), HttpResult::BadData);
    EXPECT_TRUE(Bundle::IsCached(address, 1));
    EXPECT_EQ(download({address, 2}), HttpResult::Success);
    game.Pass(0.1);
    EXPECT_TRUE(Bundle::IsCached(address, 2));
    // One file and one folder are left, those of version 2.
    EXPECT_EQ(Files::FilesIn(Bundle::CacheFolder).Count(), 1);
    EXPECT_EQ(Files::FoldersIn(Bundle::CacheFolder).Count(), 1);
}
