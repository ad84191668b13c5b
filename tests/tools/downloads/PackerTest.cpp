#include "tools/downloads/Packer.h"

#include <gtest/gtest.h>

#include "backend/Downloads.h"
#include "engine/content/Catalog.h"
#include "engine/content/Content.h"
#include "engine/content/Templates.h"
#include "engine/data/Files.h"
#include "engine/data/Json.h"
#include "engine/data/Packing.h"
#include "tests/Game.h"

namespace {

struct PackerTest : testing::Test {
    Game game{""};
    const Packer packer{Files::FullPath("sources"), Files::FullPath("packed"), "https://files.example"};

    void Source(const std::string& path, const std::string& text = "{}") { Files::Write("sources/" + path, text); }
    CatalogEntry Entry() { return FromJson<Catalog>(*Files::Read("packed/content/catalog.json")).Bundles[0]; }
};

}

TEST_F(PackerTest, OnlyWhatChangedIsPackedAgainAndWhatIsGoneIsNotServed) {
    Source("bundles/fair/records/Fair.json");
    Source("levels/dog/1-2/Level_1.json");
    Source("files/avatar/1.png", "picture");
    EXPECT_EQ(packer.Run(), 4);
    EXPECT_EQ(packer.Run(), 0);
    const CatalogEntry first = Entry();
    EXPECT_EQ(first.Address, "https://files.example/content/bundles/fair.zip");
    EXPECT_EQ(first.Records, List<std::string>{"Fair"});

    Files::Delete("sources/bundles/fair/records/Fair.json");
    Source("bundles/fair/records/Fair.json", R"({"Rides": 3})");
    Files::DeleteFolder("sources/levels");
    EXPECT_EQ(packer.Run(), 2);
    EXPECT_NE(Entry().Version, first.Version);

    Backend::Downloads served;
    served.Add(packer.Target);
    EXPECT_EQ(served.Read("/avatar/1.png"), "picture");
    for (const char* path :
         {"/levels/dog/1-2.zip", "/", "/avatar", "/../packed.stamps", "/avatar/../../packed.stamps", "//etc/passwd"})
        EXPECT_FALSE(served.Read(path)) << path;
}

TEST_F(PackerTest, RecordsTakeTheirTranslationsAlongAndFollowThem) {
    Source("bundles/fair/records/Fair.json", R"({"Rides": [{"Name": {"en": "Wheel", "fr": "Roue"}}], "None": []})");
    Packer translating = packer;
    translating.Game = Files::FullPath("game");
    Files::Write("game/translations/fr.json", R"({"Wheel": "Volant"})");
    for (const std::string german : {"Rad", "Riesenrad"}) {
        Files::Write("game/translations/de.json", Json::Object({{"Wheel", german}}).Text());
        translating.Run();
        const auto [name, record] = Unzip(*Files::Read("packed/content/bundles/fair.zip"))[0];
        EXPECT_EQ(Json::Parse(record),
                  Json::Parse(R"({"Rides": [{"Name": {"en": "Wheel", "fr": "Roue", "de": ")" + german + R"("}}], "None": []})"));
    }
}

TEST_F(PackerTest, MistakesStopTheBuild) {
    struct Case {
        const char *Path, *Text, *Told;
    };
    for (auto [path, text, told] : {Case{"bundles/zoo/sprites/fair/tent.png", "", "would hide"},
                                    {"bundles/zoo/templates/kit/Button.xml", "", "would hide the one in content"},
                                    {"bundles/zoo/strings/de.json", R"({"btn": {"btn_play": "Los"}})", "btn/btn_play would hide"},
                                    {"bundles/zoo/run.sh", "", "doesn't belong"},
                                    {"bundles/zoo/records/Zoo.json", "{ half", "Zoo.json"},
                                    {"bundles/fair/bundle.json", R"({"Needs": ["zoo"]})", "no bundle"},
                                    {"bundles/fair/bundle.json", R"({"Lables": ["Fair"]})", "it takes"},
                                    {"areas/v2/garden/records/gardn.json", "{}", "it needs records/garden.json"},
                                    {"stamps/x.json", "{}", "lies in no bundle"}}) {
        Files::DeleteFolder("sources");
        Source("bundles/fair/sprites/fair/tent.svg");
        Source(path, text);
        try {
            packer.Run();
            ADD_FAILURE() << path;
        } catch (const std::runtime_error& error) {
            EXPECT_NE(std::string(error.what()).find(told), std::string::npos) << error.what();
        }
    }
}

// A player's device would only leave out what is broken.
TEST(Downloads, EveryTemplateOfEveryBundleLoads) {
    Game game("");
    std::vector<std::string> names;
    for (const char* sources : {"content/downloads", "content/built-in"})
        for (const auto& entry : std::filesystem::recursive_directory_iterator(sources)) {
            if (entry.path().filename() != "templates") continue;
            Content::AddRoot(entry.path().parent_path());
            std::ranges::copy(Content::AllBelow(entry.path(), ".xml"), std::back_inserter(names));
        }
    EXPECT_FALSE(names.empty());
    for (const std::string& name : names) EXPECT_TRUE(Templates::Find(name)) << name;
}
