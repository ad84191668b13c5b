#include "engine/data/Random.h"
#include "game/developer/TestingControls.h"
#include "game/developer/Words.h"
#include "game/events/stamps/StampCollectionPack.h"
#include "game/events/stamps/StampCollectionRewardController.h"
#include "game/events/stamps/StampRewardConfigVariableValue.h"
#include "game/events/stamps/envelopes/EnvelopeOpening.h"
#include "game/playerdata/record/LevelEndProgressData.h"
#include "game/playerdata/remoteconfig/LevelManipulation.h"
#include "game/playerdata/remoteconfig/StaticRemoteData.h"
#include "game/rewards/Payment.h"
#include "game/screens/InputLock.h"
#include "tests/game/events/stamps/WithStamps.h"

using namespace Stamps;

namespace {

struct Envelopes : Collector {
    static StampCollectionRewardController& Opener() { return *StampCollectionRewardController::Instance; }
    static const List<CollectionPack>& Packs() { return Album().GetCollection()->Packs; }
    static const StampDetails& At(StampPlace place) { return Packs()[place.Pack].Stamps[place.Stamp]; }
    static List<StampPlace> Open(const char* envelope) {
        Progress().RewardEnvelopeDetailsList.Add({envelope});
        return EnvelopeOpening::OpenNext(Packs(), Progress());
    }
};

}

// ---- The draw ----

TEST_F(Envelopes, HoldTheirNumberOfDifferentStampsAndKeepTheCounts) {
    int copies = 0, stars = 0;
    std::set<StampPlace> owned;
    for (int round = 0; round < 8; round++)
        for (const auto& [envelope, count] : {std::pair("brown_envelope", 2),
                                              {"green_envelope", 3},
                                              {"blue_envelope", 4},
                                              {"purple_envelope", 6},
                                              {"red_envelope", 6},
                                              {"pink_envelope", 0}}) {
            const List<StampPlace> places = Open(envelope);
            EXPECT_EQ(int(std::set(places.begin(), places.end()).size()), count) << envelope;
            for (const StampPlace place : places) copies++, stars += owned.insert(place).second ? 0 : At(place).Stars;
        }
    EXPECT_EQ(Progress().CurrentCollectedStamps, int(owned.size()));
    EXPECT_EQ(Progress().StampStars, stars);
    for (const StampPackProgress& pack : Progress().CurrentCollectionProgress) {
        EXPECT_EQ(pack.UnseenStampCount, std::ranges::count(pack.StampCollection, true, &StampProgress::IsNew));
        for (const StampProgress& stamp : pack.StampCollection) copies -= stamp.CollectedCount;
    }
    EXPECT_EQ(copies, 0);
}

TEST_F(Envelopes, ARedOneBeginsWithAMissingGoldStampAndAPurpleOneWithARareOne) {
    UsePayload("stamp_reward_config", R"({"NewStampProbability": 0, "PurpleKThreshold": 99})");
    for (int i = 0; i < 10; i++) {
        const StampPlace first = Open("red_envelope")[0];
        EXPECT_TRUE(At(first).IsGold());
        EXPECT_EQ(Progress().CurrentCollectionProgress[first.Pack].StampCollection[first.Stamp].CollectedCount, 1);
        EXPECT_GE(At(Open("purple_envelope")[0]).Stars, 3);
    }
    Words::CollectStamps(144);
    EXPECT_GE(At(Open("red_envelope")[0]).Stars, 3);
}

TEST_F(Envelopes, PurpleOnesWithoutANewStampRaiseTheChanceOfOne) {
    const StampRewardConfigVariableValue odds{.NewStampProbability = 0.25f,
                                              .PurpleKThreshold = 2,
                                              .PurpleK0Probability = 50,
                                              .PurpleK1Probability = 75,
                                              .PurpleK2Probability = 100};
    Words::CollectStamps(144);
    for (const float chance : {25, 25, 50, 75, 100, 100}) {
        const StampDraw draw("purple_envelope", Packs(), Progress());
        EXPECT_EQ(draw.CalculateNSP(0, odds), chance);
        EXPECT_EQ(draw.CalculateNSP(1, odds), 25);
        Open("purple_envelope");
        Open("blue_envelope");
    }
    Words::CollectStamps(143);
    Open("purple_envelope");
    EXPECT_EQ(Progress().PurpleEnvelopeKCounter, 0);
    EXPECT_TRUE(Progress().HasCompletedAllPacks);
    const auto milestones = Told("event", "milestone_complete");
    ASSERT_EQ(milestones.size(), 2u);
    EXPECT_EQ(std::pair(*milestones[0].analyticsClass, *milestones[0].value), std::pair(std::string("pack_12"), 12));
    EXPECT_EQ(milestones[1].value, 13);
}

TEST_F(Envelopes, GoldAndSilverKeepTheirSharesHoweverManyThereAre) {
    const List<CollectionPack> packs{
        {.Stamps = {{.Id = "a", .Stars = 2, .StampType = StampType::GOLD}, {.Id = "b", .Stars = 1}, {.Id = "c", .Stars = 1}}}};
    const StampDraw draw("blue_envelope", packs, Progress());
    StampRewardConfigVariableValue odds{0.25f, {{"1", 2}}, {{"2", 2}}};
    const auto weighted = draw.GenerateStampProbabilities({{0, 0}, {0, 1}, {0, 2}}, odds);
    EXPECT_EQ(weighted.Weights, (std::vector{0.25f, 0.375f, 0.375f}));
    draw.LogDropRateProbabilities(weighted, {0, 1});
    EXPECT_EQ(Told("dev_event", "drop_rate_probability").at(0).value3, "a:0.25,b:0.375,c:0.375#2#b");

    odds.GoldStampProbability = 1;
    EXPECT_EQ(StampDraw::SelectWeightedRandom(draw.GenerateStampProbabilities({{0, 1}, {0, 2}}, odds)), (StampPlace{0, 2}));
}

TEST_F(Envelopes, UnusableOddsAndAShortAlbumStillGiveEveryStamp) {
    UsePayload("stamp_reward_config", R"({"NormalStampStarProbability": null})");
    Progress().CurrentCollectionProgress.resize(2);
    Problems::Expect("StampCollectionRewardController.Get");
    Problems::Expect("out of bound");
    const List<StampPlace> places = Open("purple_envelope");
    EXPECT_EQ(places.Count(), 6);
    EXPECT_TRUE(std::ranges::all_of(places, [](StampPlace place) { return place.Pack < 2; }));
}

// Twenty minutes a day in all the events bring about 25 a week, and a season has six weeks.
TEST_F(Envelopes, FillTheAlbumTowardsTheEndOfASeason) {
    Random::Seed(1);
    constexpr const char* week[] = {"brown_envelope", "green_envelope", "brown_envelope", "blue_envelope",  "green_envelope",
                                    "brown_envelope", "green_envelope", "blue_envelope",  "purple_envelope"};
    std::vector<int> needed;
    for (int season = 0; season < 5; season++) {
        Words::CollectStamps(0);
        int count = 0;
        while (Progress().CurrentCollectedStamps < 144) Open(week[count++ % std::size(week)]);
        needed.push_back(count);
    }
    std::ranges::sort(needed);
    EXPECT_GT(needed[2], 25 * 4.5);
    EXPECT_LT(needed[2], 25 * 6);
}

// ---- The screen ----

TEST_F(Envelopes, EveryCallerIsAnsweredOnceAfterTheLastOfThem) {
    Pay({{"brown_envelope", 1}, {"green_envelope", 1}});
    const Running payer = Start(InputLock::For(2));  // who has a show of their own
    std::string answers;
    Opener().SetupMonthlyPassRewardsScreen("Grand Ball");
    Opener().ShowReward([&] { answers += "a"; });
    TapWhenThere(game, "TapToOpenBtn");
    game.Pass(0.1);
    EXPECT_TRUE(game.Sees("Unclaimed from Grand Ball"));
    EXPECT_EQ(Progress().CurrentCollectedStamps, 2);

    Opener().AddEnvelopeRewardToQueue("blue_envelope");
    Opener().ShowReward([&] { answers += "b"; });
    const Running waiter = Start(StampCollectionRewardController::ShowRewardAndWait());
    TapWhenThere(game, "TapToClaimBtn");
    OpenEnvelope(game);
    EXPECT_TRUE(answers.empty() && waiter);
    OpenEnvelope(game);
    ASSERT_TRUE(game.Until([&] { return !waiter; }));
    EXPECT_EQ(answers, "ab");
    EXPECT_TRUE(IsFree() && game.Sees("StampIcon/Badge"));

    Opener().ShowReward([&] { answers += "c"; });
    EXPECT_EQ(answers, "abc");
}

TEST_F(Envelopes, TheRevealCanBeSkippedAndDuplicatesBecomeStars) {
    Words::CollectStamps(144);
    Pay({{"purple_envelope", 1}});
    Opener().ShowReward();
    TapWhenThere(game, "TapToOpenBtn");
    ASSERT_TRUE(Meets(game, "TapToSkipBtn"));
    game.Tap("TapToSkipBtn");
    game.Pass(0.1);
    EXPECT_FALSE(game.Sees("RevealedStamp/Back") || game.Sees("New"));
    game.Tap("TapToClaimBtn");
    EXPECT_TRUE(Meets(game, "StampChestHUD"));
    EXPECT_TRUE(game.Until(IsFree, 2.6));
    const auto granted = AnalyticsSDK::Reported("reward_granted").back();
    EXPECT_EQ(granted.Currency, "stamp_star");
    EXPECT_EQ(granted.Properties.value, Progress().StampStars);
    EXPECT_EQ(granted.Properties.family, "purple_envelope");
}

TEST_F(Envelopes, WaitWhileTheAlbumHasNoPlaceForTheirStamps) {
    Progress().CurrentCollectionProgress.clear();
    const auto prizes = std::exchange(Album().GetStampCollectionEvent()->Collections, {});
    Pay({{"brown_envelope", 1}});
    bool isAnswered = false;
    Opener().ShowReward([&] { isAnswered = true; });
    EXPECT_TRUE(isAnswered && Opener().ShouldShowRewards());

    Album().GetStampCollectionEvent()->Collections = prizes;
    Opener().ShowReward();
    OpenEnvelope(game);
    EXPECT_EQ(Progress().CurrentCollectedStamps, 2);
}

TEST_F(Envelopes, OfAHardLevelOpenWhenThePlayerComesHome) {
    UsePayload("stamp_reward_config",
               R"({"HardLevelConfig": {"EnvelopeDropProbability": 1, "EnvelopeReward": "brown_envelope"}})");
    FirebaseConfig::Instance->FirebaseStaticData->LevelManipulationData->LevelDifficulty->HardLevels = {
        ServerDataConfig::LastLevelWonIndex()};
    const int level = DashboardAutoOpen::OnVisitEnds.Add([] {
        Player().LevelEndProgressData = MakeShared<ServerDataConfig::LevelEndProgressData>();
        Player().LevelEndProgressData->LevelPlayData = MakeShared<UserLevelPlayData>();
    });
    home.Arrive();
    DashboardAutoOpen::OnVisitEnds.Remove(level);
    OpenEnvelope(game);
    home.Rest();
    EXPECT_EQ(Progress().CurrentCollectedStamps, 2);
}

TEST_F(Envelopes, TheDevelopersPanelGivesTheOneThatItShows) {
    TestingControls::Instance->Object().SetActive(true);
    game.Tap("NextEnvelopeBtn");
    game.Tap("GetEnvelopeBtn");
    OpenEnvelope(game);
    EXPECT_EQ(Progress().CurrentCollectedStamps, 3) << "a green one";
}
