#include "backend/Calendar.h"

#include <gtest/gtest.h>

#include <set>

#include "backend/Server.h"
#include "engine/data/Json.h"
#include "game/events/stamps/StampCollectionInstance.h"
#include "game/experiments/ExperimentHelper.h"
#include "tests/game/experiments/Configured.h"

namespace {

constexpr auto Stamps = R"({"epoch": "2026-01-05", "time": "08:00", "days": 42, "collections": ["Seaside", "Orchard"]})";
constexpr auto Jigsaw = R"({"epoch": "2026-01-05", "time": "08:00", "days": 7, "themes": [
    {"name": "Harbour", "puzzles": [{"name": "Pier"}, {"name": "Boat"}, {"name": "Net"}, {"name": "Gull"}], "silver": {"name": "HS"}, "gold": {"name": "HG"}},
    {"name": "Farm", "puzzles": [{"name": "Barn"}, {"name": "Hay"}, {"name": "Hen"}], "silver": {"name": "FS"}, "gold": {"name": "FG"}}]})";

DateTime StartOf(const Json& run) {
    return *DateTime::Parse(run["StartDate"].AsText() + " " + run["StartTime"].AsText(), "yyyy-MM-dd HH:mm");
}

void ExpectOnlyAdded(const Json& before, const Json& after) {
    ASSERT_GE(after.Items().size(), before.Items().size());
    EXPECT_TRUE(std::equal(before.Items().begin(), before.Items().end(), after.Items().begin()));
}

}

TEST(Calendar, OnEveryDayOfFiveYearsOneRunsAndTheNextIsKnownAndNothingServedChanges) {
    for (const char* definition : {Stamps, Jigsaw}) {
        const auto calendar = FromJson<Backend::Calendar>(definition);
        Json before = Json::Object({{"Instances", Json::List()}, {"ThemeDetails", Json::List()}});
        int versionBefore = 0;
        for (DateTime now(2026, 1, 5, 12, 0, 0); now.Year() <= 2030; now = now.AddDays(1)) {
            Json served = Json::Object({{"ThemeDetails", Json::List()}});
            const int version = calendar.FillIn(served, now);
            const auto& runs = served["Instances"].Items();
            const auto current = static_cast<size_t>((now - StartOf(runs[0])).TotalDays()) / calendar.days;
            ASSERT_LT(current + 1, runs.size());
            ASSERT_TRUE(StartOf(runs[current]) <= now && now < StartOf(runs[current + 1]));
            ASSERT_EQ(version > versionBefore, runs.size() > before["Instances"].Items().size());
            if (std::exchange(versionBefore, version) == version) continue;
            for (const char* list : {"Instances", "ThemeDetails"}) ExpectOnlyAdded(before[list], served[list]);
            before = served;
        }

        std::set<std::string> names;
        for (const Json& theme : before["ThemeDetails"].Items())
            for (const Json* name : {&theme["Identifier"], &theme["Puzzles"].Items()[0]["BundleIdentifier"],
                                     &theme["FrameRewards"]["Gold"]["Identifier"]})
                EXPECT_TRUE(names.insert(name->AsText()).second) << name->AsText();
    }
}

TEST(Calendar, TheGameGetsItsDatesFromTheService) {
    Configured::Live([](Game& game) {
        Json definition = Configured::Definition("stamp_collection_instance");
        definition.Set("calendar", Json::Parse(Stamps));
        game.Backend().AddExperiment("stamp_collection_instance", definition);
        Configured::Start(game);
        const auto seasons = ExperimentHelper::GetStampCollectionInstanceVariableValue();
        ASSERT_EQ(seasons.Count(), 3);
        EXPECT_EQ(seasons[1]->StartDate + " " + seasons[1]->CollectionName, "2026-02-16 Orchard");
    });
}
