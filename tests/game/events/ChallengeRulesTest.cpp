#include "tests/game/events/Challenger.h"

#include "game/events/royalchallenge/BotSimulation.h"
#include "game/events/royalchallenge/GroupGrowth.h"
#include "game/events/royalchallenge/VozudChallengeV3ExperimentHelper.h"
#include "game/experiments/VozudChallengeV3VariableValue.h"
#include "game/foundation/GameClock.h"
#include "game/foundation/TimeManager.h"
#include "tests/game/dashboard/AtHome.h"

using namespace VozudChallengeV3ExperimentHelper;
using enum VozudChallengeV3BotType;

namespace {

// At home without a server, six days before the end, in a group that the test makes up.
struct ChallengeRules : testing::Test {
    ChallengeRules() {
        GameClock::SetTime(DateTime(2027, 3, 2, 8, 0, 0, DateTime::Kind::Utc));
        NetworkData::SetIsOnline(false);
        TimeManager::Instance->SetTestingMode(true);
        home.Arrive(AtHome::Quiet);
        Preferences::SetText("user_unique_id", "me");
        progress = event().UserProgress;
        progress->IsEventStarted = true;
    }

    static VozudChallengeEvent& event() { return *Controller::Instance->GetVozudChallengeEvent(); }
    static FirebaseData::VozudChallengeConfig& config() { return *FirebaseData::GetVozudChallengeConfig(); }
    static void Pass(double minutes) { GameClock::SetTime(GameClock::UtcNow().AddMinutes(minutes)); }

    static void Group(int size, int position, int trophies) {
        VozudChallengeData roster{.slug = State().Slug = "g", .uniqueId = "g", .currentPosition = position};
        for (int place = 1; place <= size; place++)
            roster.users.Add(
                {.baseTrophies = trophies + position - place, .uniqueId = place == position ? "me" : std::to_string(place)});
        Challenger::Record().TotalTrophies = trophies;
        Controller::SetRoster(MakeShared<VozudChallengeData>(roster));
    }
    static void Bots(List<int> competitive, int position, int trophies) {
        V3() = {.IsActive = true, .LastAppForegroundUnix = GameClockUnixSeconds(), .CurrentPosition = position};
        for (const int score : competitive) V3().Bots.Add({"bot" + std::to_string(V3().Bots.Count()), "", Competitive, score});
        V3().Bots.Add({"filler", "", Backfill});
        Challenger::Record().TotalTrophies = trophies;
        GetVozudChallengeV3Value()->BotScoreProbabilities = {{"top", {0, 0, 0, 1}}, {"low", {0, 0, 1}}, {"bf", {0, 0}}};
    }
    static List<int> Scores() {
        List<int> scores;
        for (const auto& bot : V3().Bots) scores.Add(bot.baseTrophies);
        return scores;
    }

    AtHome home{30};
    Shared<IEventUserProgress> progress;
};

std::string Listed(const VozudChallengeEvent::Items& items) {
    std::string text;
    for (const LeaderboardRewardItem& item : items) text += item.RewardName + " " + item.GetDisplayCount() + ";";
    return text;
}

}

TEST_F(ChallengeRules, PrizesFitThePlayersEconomyAndOptionalOnesComeOnce) {
    auto challenge = FromJson<VozudChallengeEvent>(R"({
        "NoBuyInRewards": [{"Rank": 1, "Rewards": [{"RewardName": "wild", "RewardValue": 9}]}],
        "RewardsV2": [{"Rank": 1,
            "Rewards": [{"DefaultRewardItem": {"RewardName": "coins", "RewardValue": 2500},
                         "NoBuyInWithLivesRewardItem": {"RewardName": "infinite_life", "RewardValue": 3600}}],
            "OptionalRewards": [
                {"Condition": {"EventId": "002"}, "RewardByUserType": {"Default": {"RewardName": "undo", "MilestoneRewardQuantity": 5}}},
                {"Condition": {"EventId": "013"}, "RewardByUserType": {"Default": {"RewardName": "wild", "MilestoneRewardQuantity": 1}}}]}],
        "ParticipationRewardsV2": [{"BuyInRewardItem": {"RewardName": "slicer", "RewardValue": 2}}]})");
    Problems::Expect("assignRewardToUser");
    const std::tuple<UserType, const char*, const char*> cases[] = {
        {UserType::NO_BUY_IN_WITH_LIVES, "infinite_life 60m;undo x5;", "undo x1;"},
        {UserType::EARLY_LEVELS_WITH_LIVES, "coins 2.5K;undo x5;", "undo x1;"},
        {UserType::BUY_IN, "coins 2.5K;undo x5;", "slicer x2;"}};
    for (const auto& [type, first, ninth] : cases) {
        challenge.SetRewardsForUser(type);
        challenge.UpdateDataForEvent(), challenge.UpdateDataForEvent();
        EXPECT_EQ(Listed(challenge.GetLeaderboardReward(1)), first);
        EXPECT_EQ(Listed(challenge.GetLeaderboardReward(9)), ninth);
    }
    challenge.RewardsV2 = challenge.EventRewardsV2 = {};
    EXPECT_EQ(Listed(challenge.GetLeaderboardReward(1)), "wild x9;");
}

TEST_F(ChallengeRules, RanksTiesForThePlayerAndKnowsWhoIsOnline) {
    Group(0, 0, 40);
    Challenger::Roster().users = {{.baseTrophies = 40, .uniqueId = "a"},
                                  {.baseTrophies = 40, .uniqueId = "Z"},
                                  {.baseTrophies = 30, .uniqueId = "me"},
                                  {.baseTrophies = 50, .uniqueId = "x"}};
    Controller::EnsureRosterSorted();
    EXPECT_EQ(Controller::GetLeaderboardWinUsers(Challenger::Roster().users), "r1_x:50;r2_Z:40;r3_a:40;");
    Controller::UpdateUserWithLocalData();
    EXPECT_EQ(Challenger::Roster().currentPosition, 2);
    Controller::EnsureRosterSorted();
    EXPECT_EQ(Challenger::Roster().OwnIndex(), 1);

    for (const auto& [minutes, isOnline] : {std::pair(60.0, true), {60.5, false}, {-1, false}})
        EXPECT_EQ(VozudChallengeUser{.lastActive = GameClock::UtcNow().AddMinutes(-minutes).ToIso()}.ShouldShowOnline(),
                  isOnline);
    for (const auto& [minutes, words] :
         {std::pair(50, "25 min"), {60, "30 min"}, {90, "1 hr"}, {180, "2 hr"}, {300, "2 hr"}, {420, "4 hr"}})
        EXPECT_EQ(Controller::MidpointNotifDisplayTime(TimeSpan::FromMinutes(minutes)), words);
}

TEST_F(ChallengeRules, BandsAndBucketsSurroundThePlayer) {
    using namespace GroupGrowth;
    Problems::Expect("GetLevelBucketRange");
    for (const auto& [level, bucket] :
         {std::pair(1, List<int>{1, 50}), {50, {1, 50}}, {51, {51, 100}}, {0, {101, 200}}, {250, {101, 200}}})
        EXPECT_EQ(GetLevelBucketRange({0, 50, 100, 200}, level), bucket);
    EXPECT_EQ(GetLevelBucketRange({10}, 7), (List<int>{7, 32}));

    config().StartBand = {-5.5, 5.5}, config().ExpandBand = {0.75, 1.2}, config().MinBandAbs = {-30, -5},
    config().MaxBandAbs = {5, 60};
    Group(1, 1, 2);
    EXPECT_EQ(GetStartBands(), (List<int>{-3, 7}));
    Group(1, 1, 10);
    EXPECT_EQ(GetExpandBands(), (List<int>{5, 15}));
    Group(1, 1, 100);
    EXPECT_EQ(GetExpandBands(), (List<int>{75, 121}));
}

TEST_F(ChallengeRules, TheGroupGrowsOnlyForALeaderWithRoomAndTimeLeft) {
    using namespace GroupGrowth;
    config().ExpandTriggerChances = {{{1, 2}}}, config().ExpandSlotsChances = {{{5, 2}}}, config().OfflineExpandSpotPenalty = 3;
    Preferences::SetInt(LAST_ONLINE_TROPHY, 40);
    const struct {
        int size, position, trophies;
        bool canExpand;
        int slots, penalty;
    } cases[] = {{15, 1, 79, true, 5, 0}, {15, 2, 80, false, 8, 3}, {28, 1, 80, true, 2, 2}, {30, 1, 80, false, 0, 0}};
    for (const auto& one : cases) {
        Group(one.size, one.position, one.trophies);
        EXPECT_EQ(CanExpand(event(), progress), one.canExpand) << one.size;
        EXPECT_EQ(GetNumberOfExpansionSlots(), one.slots) << one.size;
        EXPECT_EQ(OfflinePenalty(progress), one.penalty) << one.size;
    }

    Group(15, 1, 80);
    NoteTime(PREVIOUS_EXPANSION_TIME), NoteTime(PREVIOUS_FETCH_TIME);
    EXPECT_FALSE(CanFetch(event()));
    Pass(180);
    EXPECT_TRUE(CanFetch(event()));
    EXPECT_FALSE(CanExpand(event(), progress));
    Pass(1);
    EXPECT_TRUE(CanExpand(event(), progress));
    GameClock::SetTime(progress->EndTime().AddMinutes(-360));
    EXPECT_FALSE(CanExpand(event(), progress));
    Pass(361);
    EXPECT_EQ(OfflinePenalty(progress), 0) << "a rank that is won stays";
}

TEST_F(ChallengeRules, BotsCatchUpWithAPlayerWhoComesBackAfterTheCooldown) {
    Bots({10, 60, 20, 5}, 9, 57);
    for (int visit = 0; visit < 2; visit++) Pass(14), BotSimulation::HandleV3SessionResume();
    EXPECT_EQ(Scores(), (List<int>{10, 60, 20, 5, 0}));
    Pass(16), BotSimulation::HandleV3SessionResume();
    for (const int bot : {0, 2, 3}) EXPECT_EQ(Scores()[bot], std::clamp(Scores()[bot], 52, 57));
    EXPECT_EQ(Scores()[1], 60);
    EXPECT_EQ(Told("game_action", "vozud_challenge", "bot_step1").back().value3,
              fmt::format("{},{},{},0", Scores()[3] - 5, Scores()[0] - 10, Scores()[2] - 20));

    std::set<int> leads;
    for (int round = 0; round < 80; round++) {
        Bots({10, 30, 20, 5}, 1, 57);
        BotSimulation::RunStep1AppLaunchScoring();
        leads.insert(Scores()[1] - 57);
        EXPECT_EQ(Scores()[3], 5) << "at the top only three follow";
    }
    EXPECT_EQ(leads, (std::set{0, 1, 2, 3, 4, 5}));
}

TEST_F(ChallengeRules, BotsAreOnlineInTurnsAndRestBeforeAndAfterTheEnd) {
    const auto tickAfter = [](double minutes) { Pass(minutes), BotSimulation::HandleV3Step3Tick(); };
    Bots({90, 10, 20, 30}, 9, 28);
    BotSimulation::AssignBotOnlineSlots(GameClockUnixSeconds());
    tickAfter(0), tickAfter(1.9);
    EXPECT_EQ(Scores(), (List<int>{90, 10, 20, 30, 0}));
    tickAfter(20);
    EXPECT_EQ(Scores(), (List<int>{90, 12, 22, 30, 1})) << "once, however long the pause was";
    EXPECT_EQ(Told("game_action", "vozud_challenge", "bot_step3").back().value3, "2,2,-,-");
    tickAfter(24);
    EXPECT_EQ(Scores(), (List<int>{90, 12, 22, 32, 2}));
    const auto online = Told("game_action", "vozud_challenge", "bot_online");
    ASSERT_EQ(online.size(), 3u);
    EXPECT_EQ(online[2], (EventProperties{.kingdom = "vozud_challenge",
                                          .phylum = "bot_online",
                                          .analyticsClass = "bot3",
                                          .order = "low",
                                          .value = 2400,
                                          .value2 = 32}));

    // Five hours before the end only a player at the top is still chased; the next week's schedule doesn't wake them.
    for (const auto& [hours, position, scores] :
         {std::tuple(-5, 9, List<int>{1, 0}), {-5, 3, {4, 0}}, {-3, 3, {1, 0}}, {1, 3, {1, 0}}}) {
        GameClock::SetTime(progress->EndTime().AddHours(hours));
        Bots({1}, position, 28);
        BotSimulation::AssignBotOnlineSlots(GameClockUnixSeconds());
        tickAfter(0), tickAfter(2);
        EXPECT_EQ(Scores(), scores) << hours;
    }
}

TEST(ChallengeWords, TagsAndFailuresAreNamedForAnalytics) {
    for (const auto& [tag, genus, isEligible] :
         {std::tuple(" b ", "b", true), {"", "na", false}, {"nA", "na", false}, {"x", "na", true}}) {
        EXPECT_EQ(NormalizeEngTagForAnalytics(tag), genus);
        EXPECT_EQ(IsEligibleFromEngTag(tag), isEligible);
    }
    for (const auto& [message, kind] : {std::pair("503 Timed Out", "timeout"),
                                        {"HTTP/1.1 502", "server_5xx"},
                                        {"got 404", "server_4xx"},
                                        {"port 5000", "network"}})
        EXPECT_EQ(ClassifyPlayerPoolError(message), kind);
}
