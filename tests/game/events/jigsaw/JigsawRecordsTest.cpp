/*
 * Checks the rules behind the jigsaw event, first on small tables and then on the content that
 * ships. The tables pin how versions and round names are parsed and how tokens are spread over
 * piece costs. Two tests build an event from inline JSON, change the clock or the running events,
 * and ask it again, since its week follows the one and its rewards the other. The last two read
 * the real documents and follow names from record to record, down to the sprites on disk.
 */
#include "game/content/Rounds.h"
#include "game/events/EventHelper.h"
#include "game/events/jigsaw/content/JigsawLook.h"
#include "game/foundation/FileHandler.h"
#include "game/foundation/GameClock.h"
#include "game/rewards/RewardKind.h"
#include "tests/game/events/EventsTest.h"
#include "tests/game/events/jigsaw/Puzzler.h"

#include <filesystem>

#include "backend/Calendar.h"
#include "backend/Content.h"
#include "engine/content/Templates.h"
#include "game/events/jigsaw/content/PuzzleThemeUIDetails.h"

TEST(JigsawRecords, VersionsAreReadWithOrWithoutTheirLetter) {
    // Spaces at the ends and one leading v of either case are ignored. The rest has to be a number
    // as a whole, so "3a" gives -1.
    const std::pair<const char*, float> cases[] = {{"3", 3}, {"v3", 3}, {"V2.5", 2.5f}, {" v12 ", 12},
                                                   {"", -1}, {" ", -1}, {"v", -1},      {"3a", -1}};
    for (const auto& [text, version] : cases) EXPECT_EQ(JigsawPuzzleInstance::ParsedVersion(text), version) << text;
}

TEST(JigsawRecords, OnlyANumberAfterADashIsARound) {
    // Just the last dash counts, and just with a number behind it: "a-b-1" loses "-1" and keeps
    // its first dash, while "Reef-" stays whole.
    const std::pair<const char*, const char*> cases[] = {{"Reef-12", "Reef"}, {"Reef", "Reef"}, {"Reef-", "Reef-"},
                                                         {"Reef2", "Reef2"},  {"12", "12"},     {"a-b-1", "a-b"}};
    for (const auto& [name, source] : cases) EXPECT_EQ(Rounds::SourceOf(name), source);
}

TEST(JigsawRecords, TokensBuyTheCheapestPiecesFirst) {
    struct Case {
        List<int> costs;
        int tokens, affordable;
        float fraction;
        bool all;
    };
    // Costs of 4, 2 and 3 are bought as 2, 3, 4. Five tokens pay for 2 and 3 and leave none, so
    // the fraction is 0; seven leave 2 of the 4 that the next piece costs, hence 0.5. Free pieces
    // need no tokens, a negative balance gives no negative fraction, and an empty list is complete
    // from the start.
    const Case cases[] = {{{4, 2, 3}, 5, 2, 0, false}, {{4, 2, 3}, 7, 2, 0.5f, false}, {{4, 2, 3}, 9, 3, 1, true},
                          {{0, 0}, 0, 2, 1, true},     {{2}, -3, 0, 0, false},         {{}, 4, 0, 1, true}};
    for (const Case& one : cases) {
        const auto reach = JigsawEventController::CalculateProgress(one.costs, one.tokens);
        EXPECT_EQ(std::tuple(reach.Affordable, reach.Fraction, reach.CanCompleteAll),
                  std::tuple(one.affordable, one.fraction, one.all))
            << one.tokens;
    }
}

TEST_F(EventsTest, TheJigsawTakesTheWeekThatRunsElseTheNextElseTheFirst) {
    // The weeks are listed out of order, so going by the list would name c after a. Week b has
    // both durations, and its 90 minutes win over the 168 hours.
    const auto event = Define<JigsawPuzzleEvent>("008", R"({"StartTz": "UTC", "Instances": [
        {"BundleIdentifier": "a", "StartDate": "2027-01-04", "StartTime": "08:00", "Duration": 168},
        {"BundleIdentifier": "c", "StartDate": "2027-02-01", "StartTime": "08:00", "Duration": 168},
        {"BundleIdentifier": "b", "StartDate": "2027-01-18", "StartTime": "08:00", "Duration": 168, "DurationInMins": 90}]})");
    struct Case {
        int month, day, hour;
        const char *week, *next;
        double hoursLeft;
    };
    // Week a ends on 11 January at 08:00, so a day is left on the 10th. On the 12th nothing runs
    // and b, the next to start, is named with no time left. Week b ends on the 18th at 09:30: half
    // an hour is left at 09:00, and c follows by 10:00. In March all are over.
    for (const Case& at : {Case{1, 10, 8, "a", "b", 24},
                           {1, 12, 8, "b", "b", 0},
                           {1, 18, 9, "b", "c", 0.5},
                           {1, 18, 10, "c", "c", 0},
                           {3, 1, 0, "a", "a", 0}}) {
        SCOPED_TRACE(at.day);
        GameClock::SetTime(DateTime(2027, at.month, at.day, at.hour, 0, 0, DateTime::Kind::Utc));
        EXPECT_EQ(event->GetBundleName(), at.week);
        EXPECT_EQ(event->GetNextRunningEventInstance()->BundleIdentifier, at.next);
        EXPECT_NEAR(event->RemainingPlayableEventTime().TotalHours(), at.hoursLeft, 0.01);
    }
}

TEST_F(EventsTest, OptionalRewardsJoinAPuzzleOnceAndLeaveWithTheirEvent) {
    // A bundle's names and quantities are two lists matched by position. In the grand prize list,
    // MilestoneOrder is a place inside the last puzzle's reward, counted from one: order 2 swaps
    // the second item for 3 undos, and order 0 fits no place and changes nothing.
    const auto event = Define<JigsawPuzzleEvent>("008", R"({"PuzzleDetails": [
        {"Order": 1, "PieceRequirements": [[1]], "RewardByUserType": {"Default": {"RewardName": "coin2", "MilestoneRewardQuantity": 500}}},
        {"Order": 2, "RewardByUserType": {"Default": {"RewardName": "wild", "MilestoneRewardQuantity": 1}, "BuyInUser": {"RewardName": "slicer", "MilestoneRewardQuantity": 4}}},
        {"Order": 3, "RewardByUserType": {"Default": {"RewardName": "bundle", "MilestoneRewardType": "Bundle", "NestedRewards": ["coins", "wild"], "NestedRewardsQuantity": [9, 1]}}}],
      "OptionalMilestones": [{"MilestoneOrder": 1, "Condition": {"EventId": "006"}, "RewardByUserType": {"Default": {"RewardName": "undo", "MilestoneRewardQuantity": 2}}}],
      "OptionalGrandPrizeMilestones": [
        {"MilestoneOrder": 0, "Condition": {"EventId": "006"}, "RewardByUserType": {"Default": {"RewardName": "slicer", "MilestoneRewardQuantity": 1}}},
        {"MilestoneOrder": 2, "Condition": {"EventId": "006"}, "RewardByUserType": {"Default": {"RewardName": "undo", "MilestoneRewardQuantity": 3}}}]})");
    const auto pays = [&](int puzzle) { return event->PuzzleDetails[puzzle - 1]->Rewards(); };
    const auto other = MakeShared<EventBase>();
    other->Id = "006";
    EventManager::Instance->CurrentRunningEvents.Add(other);
    event->SetRewardsForUser(UserType::BUY_IN);
    event->UpdateDataForEvent();
    // The second update must change nothing. If it added to the list again, puzzle 1 would pay its
    // undos twice.
    event->UpdateDataForEvent();
    EXPECT_EQ(pays(1), (List<Reward>{{"coins", 500}, {"undo", 2}}));
    EXPECT_EQ(pays(2), (List<Reward>{{"slicer", 4}}));
    EXPECT_EQ(pays(3), (List<Reward>{{"coins", 9}, {"undo", 3}}));

    // Dropping what was added is not enough: puzzle 3 also has to get back the wild card that the
    // undos displaced.
    EventManager::Instance->CurrentRunningEvents.Remove(other);
    event->UpdateDataForEvent();
    EXPECT_EQ(pays(1), (List<Reward>{{"coins", 500}}));
    EXPECT_EQ(pays(3), (List<Reward>{{"coins", 9}, {"wild", 1}}));
}

TEST(JigsawContent, BothRunsHaveSixPuzzlesThatTheScreensCanShow) {
    Game game("");
    const auto event = EventHelper::DeserilizeEventBySlug(
                           FileHandler::ReadFileFromResources("ABTestDefaults/jigsaw_puzzle_control"), "jigsaw_puzzle")
                           .As<JigsawPuzzleEvent>();
    event->SetRewardsForUser(UserType::NO_BUY_IN_WITH_LIVES);
    for (const auto& [run, mostPrizes] : {std::pair(event->PuzzleDetails, 5), std::pair(event->XLPuzzleDetails, 7)}) {
        // Has to stop the test, since back() and front() need a list that is not empty.
        ASSERT_EQ(run.Count(), 6);
        EXPECT_LE(run.back()->Rewards().Count(), mostPrizes);
        EXPECT_GE(run.front()->PieceRequirements[0][0], 1) << "the gift";
        for (int order = 1; const auto& puzzle : run) {
            int rows = 0, columns = 0;
            EXPECT_EQ(puzzle->Order, order++);
            ASSERT_TRUE(PuzzleMatrixHelper::TryGetRowsCols(puzzle->PieceRequirements, rows, columns));
            EXPECT_TRUE(Templates::Exists("Popups/Jigsaw/Grids/" + std::to_string(rows) + "x" + std::to_string(columns)));
            for (const Reward& reward : puzzle->Rewards())
                EXPECT_NE(RewardKind::Of(reward.Name).Is, RewardKind::Unknown) << reward.Name;
        }
    }
}

TEST(JigsawContent, EverythingThatTheCalendarNamesCanBeDownloaded) {
    const auto calendar =
        FromJson<Backend::Calendar>(Backend::ReadDocument("backend/experiments/jigsaw_puzzle_instance.json")["calendar"]);
    // Without themes the loops below would check nothing and pass.
    ASSERT_FALSE(calendar.themes.empty());
    for (const auto& theme : calendar.themes) {
        const std::string bundles = "downloads/bundles/jigsaw_";
        const auto entry =
            FromJson<PuzzleThemeUIDetails>(Backend::ReadContent(bundles + theme.name + "/records/" + theme.name + ".json"));
        EXPECT_EQ(entry.ThemeTitle.Identifier, theme.name);
        for (const auto& frame : {theme.silver, theme.gold})
            EXPECT_TRUE(
                std::filesystem::exists("content/" + bundles + "frames_" + theme.name + "/templates/" + frame.name + ".xml"));
        // Titles and weeks are paired by position, so both lists have to keep the same order.
        for (int place = 0; const auto& week : theme.puzzles) {
            EXPECT_EQ(entry.PuzzleSetTitles[place++].Identifier, week.name);
            // The version is part of both the folder and the record's file name, so raising it in
            // the calendar needs a pack under the new name.
            const std::string folder = "downloads/puzzles/" + week.name + "/" + week.version;
            const auto pack =
                FromJson<PuzzleThemePack>(Backend::ReadContent(folder + "/records/" + week.name + "_" + week.version + ".json"));
            ASSERT_EQ(pack.content.Puzzle.Count(), 6) << week.name;
            for (const auto& puzzle : pack.content.Puzzle) {
                EXPECT_TRUE(std::filesystem::exists("content/" + folder + "/sprites/" + puzzle->Image + ".svg")) << puzzle->Image;
                EXPECT_FALSE(puzzle->Title.en.empty() || puzzle->Trivia.en.empty()) << puzzle->Image;
            }
        }
    }
}
