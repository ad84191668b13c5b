#include <gtest/gtest.h>

#include "engine/data/Json.h"
#include "game/events/royalchallenge/Protocol.h"
#include "tests/backend/GameClient.h"
#include "tests/backend/ServerOnAClock.h"

namespace {

constexpr auto Pattern = "yyyy-MM-dd HH:mm:ss";
const std::string V2 = "/vozud-challenge/v2", V3 = "/vozud-challenge/v3";
const DateTime Monday(2027, 3, 1, 8, 0, 0, DateTime::Kind::Utc);

class ChallengeService : public testing::Test, protected ServerOnAClock {
protected:
    ChallengeService() : ServerOnAClock(Monday.AddHours(2)) {}

    struct Player : GameClient {
        std::string Id, Slug;
    };
    Player Arrive(const char* device) {
        Player player{{port, device}};
        player.Id = player.Login(RecordAt(30))["uniqueId"].AsText();
        return player;
    }
    static void Save(const Player& player, int trophies) {
        const auto record = fmt::format(
            R"({{"ConstantData": {{"CurrentLevelIndex": 30, "TotalTrophies": {}}}, "VozudChallengeData": {{"Slug": "{}"}}}})",
            trophies, player.Slug);
        ASSERT_EQ(player.SaveWhole(0, Json::Parse(record)).Status, 200);
    }

    StartEventRequest Opening(List<int> levels = {1, 50}) const {
        return {15, 10, {-5, -1, 1, 4, 9, 16}, start.ToText(Pattern), start.AddDays(7).ToText(Pattern), 1, levels, true};
    }
    static VozudChallengeResponse Ask(const Player& player, const std::string& path, const auto& request) {
        const GameClient::Reply reply = player.Post(V2 + path, ToJson(request));
        EXPECT_EQ(reply.Status, 200) << path << reply.Body;
        return FromJson<VozudChallengeResponse>(reply.Body);
    }
    VozudChallengeData Join(Player& player, List<int> levels = {1, 50}) const {
        const VozudChallengeData roster = Ask(player, "/start", Opening(levels)).data.value();
        player.Slug = roster.slug;
        player.Id = roster.users[roster.currentPosition - 1].uniqueId;
        return roster;
    }
    static VozudChallengeData Look(const Player& player, bool isSeen = true) {
        return Ask(player, "", GetEventRequest{player.Slug, isSeen}).data.value();
    }
    void GoTo(double days) { now = start.AddDays(days).Ticks(); }

    DateTime start = Monday;
};

}

TEST_F(ChallengeService, BuildsTheGroupThatIsAskedForOnceAWeek) {
    for (const auto& [device, levels] : {std::pair("ann", List<int>{1, 50}), {"ben", {401, 800}}, {"cy", {6401, 13501}}}) {
        Player player = Arrive(device);
        const VozudChallengeData roster = Join(player, levels);
        ASSERT_EQ(roster.users.Count(), 15);
        EXPECT_EQ(roster.currentPosition, 10);
        EXPECT_EQ(roster.users.front().baseTrophies, 16);
        EXPECT_EQ(roster.users.back().baseTrophies, 1);
        EXPECT_TRUE(std::ranges::is_sorted(roster.users, std::greater(), &VozudChallengeUser::baseTrophies));
        for (const VozudChallengeUser& user : roster.users) {
            EXPECT_EQ(user.isBot, user.uniqueId != player.Id);
            if (!user.isBot) continue;
            EXPECT_EQ(user.currentLevelIndex, std::clamp(user.currentLevelIndex, std::max(levels[0], 24), levels[1]));
            EXPECT_FALSE(user.userName.empty() || user.signupDate.empty() || !DateTime::Parse(user.lastActive));
        }
        EXPECT_EQ(ToJson(Join(player, {51, 100})), ToJson(roster)) << "a game that forgot its group finds it again";
    }
}

TEST_F(ChallengeService, TwoGamesMeetAndSeeEachOthersTrophiesUntilTheStandingsFreeze) {
    Player ann = Arrive("ann"), ben = Arrive("ben"), stranger = Arrive("cy");
    Join(ann);
    GoTo(1);
    EXPECT_EQ(Join(ben).users.Count(), 15);
    ASSERT_EQ(ben.Slug, ann.Slug);
    Save(ann, 500), Save(ben, 400);
    EXPECT_EQ(Look(ann, false).Find(ben.Id)->baseTrophies, 400);
    EXPECT_EQ(Look(ben).currentPosition, 2);
    EXPECT_EQ(Look(ann).previousPosition, 10) << "a look in the background leaves the climb to be shown";
    EXPECT_EQ(Look(ann).previousPosition, 1);

    const CompleteEventRequest end{ann.Slug};
    EXPECT_EQ(ben.Post(V2 + "/complete", ToJson(end)).Status, 409) << "nobody ends it early for the others";
    GoTo(7.1);
    EXPECT_EQ(stranger.Post(V2 + "/complete", ToJson(end)).Status, 403);
    EXPECT_EQ(stranger.Post(V2 + "/start", ToJson(Opening())).Status, 409);
    EXPECT_EQ(ann.Post(V2, R"({"slug": "challenge-99"})").Status, 404);
    EXPECT_EQ((GameClient{port, "nobody"}.Post(V2, ToJson(end)).Status), 401);

    const auto scores = [&] {
        const VozudChallengeData roster = Ask(ann, "/complete", end).data.value();
        EXPECT_TRUE(roster.isCompleted);
        std::string text;
        for (const VozudChallengeUser& user : roster.users) text += fmt::format("{}:{} ", user.uniqueId, user.baseTrophies);
        return text;
    };
    const std::string frozen = scores();
    EXPECT_TRUE(frozen.starts_with(ann.Id + ":500 " + ben.Id + ":400 ")) << frozen;
    Save(ann, 0), Save(ben, 900);
    GoTo(12);
    EXPECT_EQ(scores(), frozen);
}

TEST_F(ChallengeService, GrowsOnlyForTheRanksAskedWithinItsLimitsAndBeforeTheEnd) {
    Player ann = Arrive("ann");
    Join(ann);
    const auto expand = [&](int slots) {
        return Ask(ann, "/expand/v2", ExpandEventRequest{ann.Slug, slots, {102, 115}, {1, 2}});
    };
    EXPECT_NE(expand(2).status, "success");
    Save(ann, 100);
    EXPECT_NE(expand(36).status, "success");
    const VozudChallengeResponse grown = expand(2);
    EXPECT_EQ(grown.status, "success");
    EXPECT_EQ(grown.data->currentPosition, 3);
    EXPECT_EQ(grown.data->users[0].baseTrophies, 115);
    EXPECT_EQ(grown.data->users[1].baseTrophies, 102);
    Save(ann, 1000);
    GoTo(7);
    const VozudChallengeResponse late = expand(1);
    EXPECT_NE(late.status, "success");
    EXPECT_EQ(late.data->users.Count(), 17);
}

// Twenty minutes are about six levels, one of them hard.
TEST_F(ChallengeService, RivalsPlayAtTheirOwnHoursAndTwentyMinutesADayReachTheUpperHalf) {
    Player ann = Arrive("ann");
    int podiums = 0;
    for (int week = 0; week < 24; week++, start = start.AddDays(7)) {
        GoTo(0.1);
        ann.Slug = "", Save(ann, 0);
        VozudChallengeData before = Join(ann, week % 2 ? List<int>{1, 50} : List<int>{801, 1600});
        GoTo(0.3);
        int moved = 0;
        for (const VozudChallengeUser& user : Look(ann).users)
            moved += user.baseTrophies > before.Find(user.uniqueId)->baseTrophies;
        EXPECT_GT(moved, 0);
        EXPECT_LT(moved, 14);

        Save(ann, 7 * 7);
        GoTo(7);
        const int rank = Ask(ann, "/complete", CompleteEventRequest{ann.Slug}).data->currentPosition;
        EXPECT_LE(rank, 8) << "week " << week;
        podiums += rank <= 3;
    }
    EXPECT_LT(podiums, 12) << "the podium takes more than that";
}

TEST_F(ChallengeService, TheThirdProtocolMatchesByLanguageAndEngagementAndLeavesItsBotsAlone) {
    const auto join = [&](Player& player, const char* locale, int weeklyWins,
                          const char* installed = "2026-01-01T10:00:00+00:00") {
        const StartEventV3Request request{locale, weeklyWins, 30, 3, {}, Opening().startTime, Opening().endTime, installed};
        const auto group = FromJson<StartEventV3Response>(player.Post(V3 + "/join", ToJson(request)).Body).data.value();
        player.Slug = group.slug;
        return group;
    };
    Player ann = Arrive("ann"), ben = Arrive("ben"), cy = Arrive("cy"), di = Arrive("di");
    EXPECT_EQ(join(ann, "English", 40).engTag, "A");
    const StartEventV3Data group = join(ben, "English", 50);
    EXPECT_EQ(ben.Slug, ann.Slug);
    EXPECT_NE(join(cy, "SP", 40).slug, ann.Slug);
    EXPECT_EQ(join(di, "English", 40, "2027-02-27T10:00:00+00:00").engTag, "NA");
    EXPECT_NE(di.Slug, ann.Slug);

    const auto bots = [&](const char* type) {
        return std::ranges::count_if(group.users, [&](const auto& user) { return user.isBot && user.type == type; });
    };
    EXPECT_EQ(group.users.Count(), 30);
    EXPECT_EQ(bots("Competitive"), 3);
    EXPECT_EQ(bots("Backfill"), 6);

    Save(ann, 700);
    GoTo(7);
    for (const char* path : {"", "/complete"}) {
        const auto standings = FromJson<GetEventV3Response>(ben.Post(V3 + path, ToJson(GetEventV3Request{ben.Slug})).Body).data;
        EXPECT_EQ(standings->isCompleted, *path != 0);
        EXPECT_EQ(standings->users->front().baseTrophies, 700);
        EXPECT_GT(standings->users.value()[10].baseTrophies, 7);
        for (const VozudChallengeV3User& user : *standings->users) EXPECT_TRUE(!user.isBot || user.baseTrophies == 0);
    }
}
