/*
 * Plays a client that asks the backend for train race rivals, first without a login and then with
 * one. Ids from one answer go into the next request as rivals to leave out, so that repeats would
 * show at the end.
 */
#include <gtest/gtest.h>

#include <set>

#include "engine/data/Json.h"
#include "game/events/trainrace/TrainRaceBotRoster.h"
#include "tests/backend/GameClient.h"
#include "tests/backend/ServerOnAClock.h"

TEST(TrainRaceService, NamesAsManyNewRivalsAsAreAskedFor) {
    const ServerOnAClock backend(DateTime(2027, 3, 5, 18, 0, 0, DateTime::Kind::Utc));
    GameClient phone{backend.port, "phone"};
    TrainRaceBotRosterRequest request{4};
    EXPECT_EQ(ToJson(request), R"({"numberOfBots":4,"excludeBots":null})");
    EXPECT_EQ(phone.Post("/train-race/bots", ToJson(request)).Status, 401);
    phone.Login();
    for (int station = 0; station < 3; station++) {
        const auto answer = FromJson<TrainRaceBotRosterResponse>(phone.Post("/train-race/bots", ToJson(request)).Body);
        for (const auto& bot : answer.data.value().bots) {
            EXPECT_FALSE(bot->name.empty());
            // The list grows by four with each answer, to 4, 8 and then 12 ids, so the set below
            // has 12 members only if no rival came twice.
            request.excludeBots.Add(bot->botId);
        }
    }
    EXPECT_EQ(request.excludeBots.Count(), 12);
    EXPECT_EQ(std::set(request.excludeBots.begin(), request.excludeBots.end()).size(), 12u);
    for (const char* body : {"{}", R"({"numberOfBots": -1})", R"({"numberOfBots": 5000})", "[]"})
        EXPECT_EQ(phone.Post("/train-race/bots", body).Status, 400) << body;
}
