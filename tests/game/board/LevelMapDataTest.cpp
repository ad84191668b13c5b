#include "game/board/LevelMapData.h"

#include <fmt/format.h>

#include <fstream>

#include "engine/data/Json.h"
#include "engine/data/Log.h"
#include "engine/data/Preferences.h"
#include "engine/data/Problem.h"
#include "game/analytics/AnalyticsSDK.h"
#include "game/attempt/GameStateData.h"
#include "game/cards/ObstacleType.h"
#include "game/foundation/constants/PreferenceKeys.h"
#include "tests/game/playerdata/PlayerDataTest.h"

namespace {

constexpr int DefaultCards = 24;

// Three cards in a row, the later ones on top.
std::string Layout(std::string_view more = "") {
    return fmt::format(
        R"json({{"en":"MAP","data":{{"NumOfCards":3,"CardPosition":["(0,0)","(50,-10.5)","(100,0)"],"CardRotation":[0,5,0],)json"
        R"json("DependedOn":[{{"index":0,"depend":[1]}},{{"index":1,"depend":[2]}}],"NumberOfDeckCards":8{}}}}})json",
        more);
}

}

class LevelMapDataTest : public PlayerDataTest {
protected:
    Ref<LevelMapData> loader = SceneObject::Create("LevelMapData")->Add<LevelMapData>();
    const std::filesystem::path repository = std::filesystem::current_path();
    const size_t failuresBefore = AnalyticsSDK::Reported("dev_exception_event").size();

    ~LevelMapDataTest() override { std::filesystem::current_path(repository); }

    // The game comes with this level only.
    void BuiltIn(int level, const std::string& text) {
        std::filesystem::create_directories(folder + "/content/levels");
        std::filesystem::current_path(folder);
        std::ofstream(fmt::format("content/levels/Level_{}.json", level)) << text;
        Constant().CurrentLevelIndex = level;
    }
    const Data& Load(int level, const std::string& text, int segment = -1) {
        BuiltIn(level, text);
        loader->LoadMapData(level, segment);
        return *loader->map.data;
    }
    size_t Failures() const { return AnalyticsSDK::Reported("dev_exception_event").size() - failuresBefore; }
};

TEST_F(LevelMapDataTest, EveryBuiltInLevelCanBePlayed) {
    int level = 1;
    for (; std::filesystem::exists(fmt::format("content/levels/Level_{}.json", level)); level++) {
        Constant().CurrentLevelIndex = level;
        loader->LoadMapData(level);
        ASSERT_EQ(Failures(), 0u) << level;
    }
    EXPECT_GT(level, 550);
}

TEST_F(LevelMapDataTest, TutorialsFindTheCardsThatTheyPointAt) {
    const auto load = [&](int level) -> const Data& {
        Constant().CurrentLevelIndex = level;
        loader->LoadMapData(level);
        return *loader->map.data;
    };
    const auto covered = [&](int slot) {
        return loader->map.data->DependedOn.Find([=](const Depended_On& card) { return card.index == slot; }) != nullptr;
    };
    const auto slots = [](const auto& specials) {
        List<int> found;
        for (const auto& special : specials) found.Add(SlotOf(special));
        return found;
    };
    const Data& first = load(1);
    EXPECT_EQ(std::abs(first.MapSequence[12] % 13 - (*first.DeckFirstCard - 1) % 13), 1);
    EXPECT_FALSE(covered(12));
    EXPECT_TRUE(slots(load(6).FishCards).Contains(4));
    EXPECT_FALSE(covered(4));
    EXPECT_EQ(slots(load(13).PlusCards), (List<int>{8, 11}));
    EXPECT_TRUE(covered(8) && covered(11));  // or they would never come into the talon
    EXPECT_TRUE(slots(load(21).IncrementalCards).Contains(11));
    EXPECT_TRUE(load(31).IsScrollableLevel);
    EXPECT_EQ(load(41).WildCards, (List<int>{6, 13}));
    EXPECT_EQ(slots(load(51).DoubleValueCardsV2), List<int>{20});
    EXPECT_TRUE(load(71).IsBalloonBasketLevel);
    EXPECT_EQ(ToJson(load(131).DataOfRope[0]), ToJson(Json_Rope_Data{13, 12}));
    EXPECT_FALSE(covered(12) || covered(13));
    EXPECT_EQ(slots(load(201).GemBlockerCards), List<int>{21});
    EXPECT_FALSE(covered(21));
    EXPECT_EQ(load(601).NumOfCards, 10);
    EXPECT_FALSE(covered(9));
    EXPECT_FALSE(load(1001).CloudPatches.empty() || covered(25));
}

TEST_F(LevelMapDataTest, ALayoutThatCantBePlayedGivesWayToTheDefaultOne) {
    Problems::Expect("LoadMapData");
    const std::string segment = R"json(,"ExtraSegments":[{"NumOfCards":1,"CardPosition":["(0,0)"],"CardRotation":[0]}])json";
    const auto changed = [](std::string from, const std::string& to) {
        std::string text = Layout();
        return text.replace(text.find(from), from.size(), to);
    };
    const std::string damaged[] = {
        "",
        "<html>",
        "{}",
        Layout().substr(0, 120),
        changed(R"("NumOfCards":3)", R"("NumOfCards":4)"),
        changed(R"("NumOfCards":3)", R"("NumOfCards":-3)"),
        changed("(50,-10.5)", "somewhere"),
        changed("(50,-10.5)", "(nan,nan)"),
        changed("(50,-10.5)", "(50,-1000)"),
        changed(R"("NumberOfDeckCards":8)", R"("NumberOfDeckCards":0)"),
        changed(R"("NumberOfDeckCards":8)", R"("NumberOfDeckCards":2147483647)"),
        changed(R"("depend":[1])", R"("depend":[3])"),
        changed(R"("depend":[1])", R"("depend":[0])"),
        changed(R"("depend":[2])", R"("depend":[0])"),
        Layout(R"(,"HD":{"TC":1000000})"),
        Layout(R"(,"WildCards":[3])"),
        Layout(R"(,"PlusCards":[{"index":1,"Value":6}])"),
        Layout(R"(,"FishCards":[{"index":1,"Value":1}])"),
        Layout(R"(,"FishCards":[{"index":1,"Value":1},{"index":2,"Value":2}])"),  // the key lies under its door
        Layout(R"(,"GBC":[{"index":2,"Value":1}],"GC":[{"index":0,"Value":2},{"index":1,"Value":2}])"),
        Layout(R"(,"kb":[{"kbc":[1]}])"),
        Layout(R"(,"GC":[{"index":1,"Value":-1}])"),
        Layout(R"(,"MapSequence":[0,52,1])"),
        Layout(R"(,"ExtraSegments":[{"NumOfCards":1}])"),
    };
    size_t failures = 0;
    for (const std::string& text : damaged) {
        const Data& layout = Load(7, text);
        EXPECT_EQ(layout.NumOfCards, DefaultCards) << text;
        EXPECT_EQ(Failures(), ++failures) << text;
    }
    EXPECT_EQ(Load(7, Layout(segment), 3).NumOfCards, DefaultCards);
    EXPECT_EQ(Load(7, Layout()).NumOfCards, 3);
}

TEST_F(LevelMapDataTest, AMissingLevelPlaysTheDefaultLayoutAndIsReportedUnlessAllArePlayed) {
    Problems::Expect("Level not found at path: levels/Level_2");
    BuiltIn(1, Layout());
    for (const int level : {2, 13501}) {
        Problems::Clear();
        Constant().CurrentLevelIndex = level;
        loader->LoadMapData(level);
        EXPECT_EQ(loader->map.data->NumOfCards, DefaultCards);
        EXPECT_EQ(loader->map.data->CardPosition[20], "(380.7998,37.5)");
        EXPECT_EQ(Problems::All().size(), level == 2 ? 1u : 0u);
    }
}

TEST_F(LevelMapDataTest, ATrainGoesOnInTheSegmentThatIsPlayed) {
    const std::string train =
        Layout(R"json(,"ExtraSegments":[{"NumOfCards":1,"CardPosition":["(0,0)"],"CardRotation":[0]},)json"
               R"json({"NumOfCards":2,"CardPosition":["(0,0)","(9,9)"],"CardRotation":[0,0],"ExtraSegments":[{}]}])json");
    for (auto [segment, cards] : {std::pair(-1, 3), {1, 3}, {2, 1}, {3, 2}}) {
        EXPECT_EQ(Load(601, train, segment).NumOfCards, cards);
        EXPECT_EQ(loader->map.data->ExtraSegments.Count(), 2);
    }
    EXPECT_EQ(Failures(), 0u);
}

TEST_F(LevelMapDataTest, DocumentsAreReadAsTheyAreWritten) {
    const Data& layout =
        Load(30, Layout(R"(,"isscrollablelevel":1,"EntryFee":50,"DeckFirstCard":5,"ColorCards":[{"index":1,"Value":0}],)"
                        R"("DoubleValueCardsV2":[{"index":0,"Value":12},{"index":1,"Value":13},{"index":2}])"));
    EXPECT_TRUE(layout.IsScrollableLevel);
    EXPECT_EQ(layout.NonMatchLimit, -1);
    EXPECT_EQ(layout.DeckFirstCard, 6);
    EXPECT_EQ(layout.ColorCards[0].Value, 1);
    EXPECT_EQ(
        (std::vector{layout.DoubleValueCardsV2[0].Value, layout.DoubleValueCardsV2[1].Value, layout.DoubleValueCardsV2[2].Value}),
        (std::vector{12, 11, 11}));

    const Data& older = Load(31, Layout(R"(,"DoubleValueCards":[2],"NML":3)"));
    EXPECT_EQ(older.DeckFirstCard, 0);
    EXPECT_EQ(older.NonMatchLimit, 3);
    ASSERT_EQ(older.DoubleValueCardsV2.Count(), 1);
    EXPECT_EQ(older.DoubleValueCardsV2[0].index, 2);
}

TEST_F(LevelMapDataTest, OthersSeeTheOldLayoutEmptied) {
    Load(7, Layout(R"(,"TalonSequence":[1,2,3])"));
    const Shared<Data> old = loader->map.data;
    Load(8, Layout());
    EXPECT_NE(old, loader->map.data);
    EXPECT_EQ(old->NumOfCards, 0);
    EXPECT_TRUE(old->CardPosition.empty());
    EXPECT_EQ(old->TalonSequence.Count(), 3);
}

TEST_F(LevelMapDataTest, ADogPuzzleThatCantBeReadPlaysTheDefaultLayout) {
    std::string log;
    Log::Listen([&](Log::Level, std::string_view line) { log += line; });
    loader->LoadDaviMapData(3, Layout());
    EXPECT_EQ(loader->map.data->NumOfCards, 3);
    loader->LoadDaviMapData(3, "no JSON");
    Log::Listen({});
    EXPECT_EQ(loader->map.data->NumOfCards, DefaultCards);
    EXPECT_NE(log.find("Error parsing Davi map data: "), std::string::npos);
}

TEST_F(LevelMapDataTest, AnInterruptedLevelKeepsWhatIsLeftOfIt) {
    const auto saved = MakeShared<GameStateData>();
    saved->IsLevelLoaded = 1;
    // Slot 2 was played, and the lock of slot 1 is open.
    saved->BoardCards = {{.ObstacleType = int(ObstacleType::BOMB_CARD), .ObstacleValue = 4, .CardIndex = 0}, {.CardIndex = 1}};
    saved->KiteCloudInfo = {{.CloudId = 1, .KiteIds = {1}}};
    const std::string text =
        Layout(R"(,"LockedCards":[0,1],"WildCards":[1,2],"BC":[{"index":0,"maxMoves":9},{"index":1,"maxMoves":9}],)"
               R"("kb":[{"kbk":[{}]},{"kbk":[{},{}]}])");

    const auto resume = [&] {
        loader->map = FromJson<MAP>(text);
        loader->LoadCommonMapData(saved);
        return loader->map.data;
    };
    EXPECT_EQ(resume()->WildCards.Count(), 2);  // the last save belongs to another level

    Preferences::SetInt(Constants::PlayerPrefsKeys::GAME_STATE_SAVE_SUCCESS, 1);
    const Shared<Data> left = resume();
    ASSERT_EQ(left->DependedOn.Count(), 1);
    EXPECT_EQ(left->DependedOn[0].index, 0);
    EXPECT_TRUE(left->LockedCards.empty());
    EXPECT_EQ(left->WildCards, List<int>{1});
    ASSERT_EQ(left->BC.Count(), 1);
    EXPECT_EQ(left->BC[0].maxMoves, 4);
    ASSERT_EQ(left->CloudPatches.Count(), 1);
    EXPECT_EQ(left->CloudPatches[0].Index, 1);
    ASSERT_EQ(left->CloudPatches[0].KiteDatas.Count(), 1);
    EXPECT_EQ(left->CloudPatches[0].KiteDatas[0].Index, 1);

    // Between two segments of a train, the next table is still whole.
    saved->BoardCards.clear();
    loader->map = FromJson<MAP>(text);
    loader->map.data->ExtraSegments = {MakeShared<Data>()};
    loader->LoadCommonMapData(saved);
    EXPECT_EQ(loader->map.data->LockedCards.Count(), 2);
    EXPECT_EQ(loader->map.data->DependedOn.Count(), 2);
}
