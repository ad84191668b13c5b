#include <fmt/format.h>
#include <gtest/gtest.h>

#include <filesystem>
#include <map>

#include "engine/data/Files.h"
#include "engine/data/Json.h"
#include "engine/data/Packing.h"
#include "game/board/LayoutCheck.h"
#include "game/experiments/VariableValue.h"
#include "game/foundation/constants/Limits.h"
#include "tools/levels/composing/Kinds.h"
#include "tools/levels/workshop/Fitting.h"
#include "tools/levels/workshop/RealGame.h"

// All levels as players get them: from content/levels, and from the packs that the build has unfolded.

namespace {

constexpr int LastLevel = Constants::Limit::MaxLevels;

std::string Whole(const std::string& path) { return Files::Read(std::filesystem::absolute(path).string()).value_or(""); }

// Asked in their order, it opens each pack once.
class Shelf {
public:
    std::string Document(int level) {
        if (level <= LastBuiltIn) return Whole(BuiltInPath(level));
        const std::string name = fmt::format("Level_{}.json", level);
        for (const Pack& pack : AllPacks()) {
            if (open_.contains(name) || level < pack.First || level > pack.Last) continue;
            open_.clear();
            for (ZipEntry& entry : Unzip(Whole(fmt::format("{}/{}", PacksFolder, pack.Served()))))
                open_[entry.Name] = std::move(entry.Content);
        }
        return open_.at(name);
    }
    Data Layout(int level) { return *FromJson<MAP>(Document(level)).data; }

private:
    std::map<std::string, std::string> open_;
};

// No level is so hard that this many attempts would all be lost.
void ExpectEachIsWon(int first, int last, int step) {
    constexpr int MostAttempts = 40;
    Shelf shelf;
    RealGame game;
    for (int level = first; level <= last; level += step) {
        game.Use(level, shelf.Document(level));
        RealGame::Result result;
        for (int attempt = 1; attempt <= MostAttempts && !result.isWon; attempt++) {
            result = game.Play(level, RealGame::DealOf(level, attempt));
            EXPECT_EQ(result.trouble, "") << "level " << level << ", attempt " << attempt;
        }
        EXPECT_TRUE(result.isWon) << "level " << level;
    }
}

struct LongAllLevels : testing::TestWithParam<int> {};

}

TEST(Levels, AllKeepTheRulesAndTheSpecialsComeInTheirRhythm) {
    const std::map<Kind, int> introductions = {
        {Kind::KeyAndDoor, 6}, {Kind::Plus, 13},    {Kind::UpDown, 21}, {Kind::Wide, 31},       {Kind::Wild, 41},
        {Kind::Double, 51},    {Kind::Lock, 61},    {Kind::Basket, 71}, {Kind::Mirror, 81},     {Kind::ColourCloth, 101},
        {Kind::Rope, 131},     {Kind::Tint, 161},   {Kind::Gems, 201},  {Kind::Freeze, 251},    {Kind::ColourWild, 301},
        {Kind::Bomb, 401},     {Kind::Pirate, 501}, {Kind::Train, 601}, {Kind::SuitCloth, 801}, {Kind::Kites, 1001}};
    Shelf shelf;
    std::map<Kind, int> first, last;
    std::map<std::string, int> outlines;
    for (int level = 1; level <= LastLevel; level++) {
        const Data layout = shelf.Layout(level);
        ASSERT_EQ(FaultOf(layout) + FlawOf(layout), "") << level;

        const Kinds kinds = KindsOf(layout);
        ASSERT_LE(kinds.size(), 3u) << level;
        for (Kind kind : kinds) first.try_emplace(kind, level), last[kind] = level;
        for (const auto& [kind, seen] : last) ASSERT_LT(level - seen, 40) << "level " << level << ", kind " << int(kind);

        const auto [before, isNew] = outlines.try_emplace(fmt::format("{}", fmt::join(layout.CardPosition, "")), level);
        ASSERT_TRUE(isNew || level - before->second > Memory) << level << " repeats " << before->second;
        before->second = level;
    }
    EXPECT_EQ(first, introductions);
}

// Whoever changes the recipe changes levels whose talons were fitted to what they were before.
TEST(Levels, TheRecipeStillMakesTheBuiltInOnes) {
    const Fits fits = ReadFits();
    for (int level = 1; level <= LastBuiltIn; level++) ASSERT_EQ(DocumentAt(level, fits), Whole(BuiltInPath(level))) << level;
}

TEST(Levels, NoneHasABlemish) {
    const Fits fits = ReadFits();
    for (int level = 1; level <= LastLevel; level += level <= 1001 ? 1 : 23)
        EXPECT_EQ(ComplaintsAbout(LevelAt(level, fits)), std::vector<std::string>()) << level;
}

TEST(Levels, BothEconomiesListThePacksThatAreServed) {
    const std::string server = Json::Parse(Whole("content/settings.json"))["content_server"].AsText();
    List<LevelPack> served;
    for (const Pack& pack : AllPacks()) served.Add({pack.First, pack.Last, server + "/" + pack.Served()});
    for (const char* payload : {"no_buy_in_control", "no_buy_in_v2_control"}) {
        const Json economy = Json::Parse(Whole(fmt::format("content/ABTestDefaults/{}.json", payload)));
        EXPECT_EQ(ToJson(FromJson<List<LevelPack>>(economy["levelData"].Text())), ToJson(served)) << payload;
    }
}

TEST(Levels, ASampleIsWonInTheRealGame) { ExpectEachIsWon(62, LastLevel, 137); }

TEST_P(LongAllLevels, AreWonInTheRealGame) { ExpectEachIsWon(GetParam() + 1, GetParam() + 250, 1); }
INSTANTIATE_TEST_SUITE_P(, LongAllLevels, testing::Range(0, LastLevel, 250));
