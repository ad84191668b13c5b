#include <gtest/gtest.h>

#include "engine/data/Json.h"
#include "game/events/vezavorerez/VezavOrerezLeaderboardData.h"
#include "tests/backend/GameClient.h"
#include "tests/backend/ServerOnAClock.h"

namespace {

using Board = VezavOrerezLeaderboardData;
const std::string JoinPath = "/kings-league/join", BoardPath = "/kings-league/get-leaderboard-details";
const DateTime Sunday(2027, 2, 28, 0, 0, 0, DateTime::Kind::Utc);

class LeagueService : public testing::Test, protected ServerOnAClock {
protected:
    LeagueService() : ServerOnAClock(Sunday.AddHours(9)) {}

    struct Player : GameClient {
        std::string Id, Board;

        Reply Ask(const std::string& board) const { return Post(BoardPath, ToJson(VezavOrerezLeaderboardRequest{board})); }
        void Save(int shields, const std::string& board) const {
            constexpr auto record = R"({{"ConstantData": {{"CurrentLevelIndex": 1101, "UserEventProgressList":
                {{"VezavOrerez": {{"LeaderboardId": "{}", "ShieldCount": {}}}}}}}}})";
            ASSERT_EQ(SaveWhole(0, Json::Parse(fmt::format(record, board, shields))).Status, 200);
        }
    };
    static Board Read(const GameClient::Reply& reply) {
        EXPECT_EQ(reply.Status, 200) << reply.Body;
        return FromJson<VezavOrerezLeaderboardResponse>(reply.Body).Data.value();
    }
    static Board Look(const Player& player) { return Read(player.Ask(player.Board)); }
    static int IndexOf(const Player& player, const Board& board) {
        return board.Players.IndexWhere([&](const auto& one) { return one.UId == player.Id; });
    }
    static int ShieldsOf(const Player& player, const Board& board) { return board.Players[IndexOf(player, board)].Shields; }

    Player Join(const char* device) {
        Player player{{port, device}};
        player.Id = player.Login(RecordAt(1101))["uniqueId"].AsText();
        player.Board = Read(player.Post(JoinPath, "{}")).LeaderId;
        return player;
    }
    void GoTo(double days) { now = Sunday.AddDays(days).Ticks(); }
};

}

TEST_F(LeagueService, TwoGamesMeetInOneGroupAndSeeEachOthersShields) {
    const Player ann = Join("ann"), ben = Join("ben");
    EXPECT_EQ(ann.Board, ben.Board);
    EXPECT_EQ(Read(ann.Post(JoinPath, "{}")).LeaderId, ann.Board);
    ann.Save(12, ann.Board);
    ben.Save(90, "league-of-another-week");

    const Board board = Look(ben);
    EXPECT_EQ(board.Players.Count(), 40);
    EXPECT_EQ(board.WeekId, "10_2027-02-28");
    EXPECT_EQ(ShieldsOf(ann, board), 12);
    EXPECT_EQ(ShieldsOf(ben, board), 0);
    EXPECT_EQ(GameClient{port}.Post(JoinPath, "{}").Status, 401);
    EXPECT_EQ(ann.Ask("league-99").Status, 404);
}

TEST_F(LeagueService, TheStandingsFreezeWithTheWeekAndStay) {
    const Player ann = Join("ann");
    GoTo(6.9999);
    ann.Save(30, ann.Board);
    EXPECT_FALSE(Look(ann).IsCompleted);
    EXPECT_EQ(ann.Post(JoinPath, "{}").Status, 409) << "a clock that is ahead would claim this week twice";

    GoTo(7);
    const Board last = Look(ann);
    EXPECT_TRUE(last.IsCompleted);
    ann.Save(500, ann.Board);
    GoTo(22);
    const Board later = Look(ann);
    for (int i = 0; i < 40; i++) EXPECT_EQ(later.Players[i].UId, last.Players[i].UId);
    EXPECT_EQ(ShieldsOf(ann, later), 30);

    const Player ben = Join("ben");
    EXPECT_NE(ben.Board, ann.Board);
    EXPECT_EQ(ben.Ask(ann.Board).Status, 403);
}

// Twenty minutes are five wins; with its hard and bonus rounds, ten of them make about fourteen shields.
TEST_F(LeagueService, TwentyMinutesADayReachTheUpperHalfButNotTheTop) {
    std::set<int> levelSets;
    for (int week = 0; week < 21; week++) {
        GoTo(7 * week + 0.4);
        const Player ann = Join("ann");
        const Board first = Look(ann);
        levelSets.insert(first.StartLevel);
        EXPECT_TRUE(first.StartLevel > 1100 && first.GetLevelEndIndex() <= 13500);
        ann.Save(7 * 7, ann.Board);
        GoTo(7 * week + 7);
        const int rank = IndexOf(ann, Look(ann)) + 1;
        EXPECT_TRUE(rank > 3 && rank <= 20) << "week " << week << ": " << rank;
    }
    EXPECT_EQ(levelSets.size(), 21u);
}
