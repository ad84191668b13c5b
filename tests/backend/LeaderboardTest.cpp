#include <gtest/gtest.h>

#include "backend/Population.h"
#include "engine/data/Json.h"
#include "game/social/leaderboard/GlobalLeaderboardSessionManager.h"
#include "tests/backend/GameClient.h"
#include "tests/backend/ServerOnAClock.h"

using namespace Backend;

TEST(Population, GoesOnPlayingAndHasVeteransAndNewcomersOnAnyDate) {
    for (const DateTime now : {DateTime(2026, 12, 26), DateTime(2027, 7, 5, 13), DateTime(2040, 2, 29)}) {
        std::set<std::string> ids, names;
        int newcomers = 0, withShields = 0, advanced = 0;
        for (const SimulatedPlayer& player : Population::All(now)) {
            const auto progress = player.ProgressAt(now);
            ids.insert(player.UniqueId), names.insert(player.Look.UserName);
            newcomers += progress.Levels < 9;
            withShields += progress.Shields > 0;
            advanced += player.WinsBetween(now, now.AddDays(1)) > 0;
            for (int hour = 0; hour < 24; ++hour) ASSERT_GE(player.WinsBetween(now.AddHours(hour), now.AddHours(hour + 1)), 0);
        }
        EXPECT_EQ(int(ids.size()), Population::Seats);
        EXPECT_EQ(advanced, Population::Seats);
        EXPECT_GT(names.size(), 600u);
        EXPECT_GT(newcomers, Population::Seats - 1000) << "a player of level 10 gets in";
        EXPECT_GT(withShields, 5);
    }
}

TEST(LeaderboardService, RanksSavedGamesAmongTheSimulatedAsTheGameDoes) {
    const ServerOnAClock backend(DateTime(2027, 3, 5, 18, 0, 0, DateTime::Kind::Utc));
    GameClient phone{backend.port, "phone"};
    EXPECT_EQ(phone.Get("/user/globalLeaderboard").Status, 401);
    EXPECT_TRUE(phone.Get("/pictures/12.png").Body.starts_with("\x89PNG"));
    EXPECT_EQ(phone.Get("/pictures/twelve.png").Status, 404);

    phone.Login(RecordAt(1500));
    const std::string answer = phone.Get("/user/globalLeaderboard").Body;
    EXPECT_EQ(answer, phone.Get("/user/globalLeaderboard").Body);
    const GlobalLeaderboardUsers users = FromJson<GlobalLeaderboardAPIResponse>(answer).data.value().users.value();
    ASSERT_EQ(users.Count(), 1000);
    for (int i = 1; i < 1000; ++i) ASSERT_LE(GlobalLeaderboardSessionManager::CompareUsers(users[i - 1], users[i]), 0) << i;
    EXPECT_EQ(users.Find([](const auto& user) { return user->GetShieldCount() == 0; })->currentLevel, 1499);
}
