#include <gtest/gtest.h>

#include "engine/data/Json.h"
#include "engine/device/Device.h"
#include "game/ads/RewardedAd.h"
#include "game/dashboard/autoopen/DashboardAutoOpen.h"
#include "game/events/EventManager.h"
#include "game/events/movienight/MovieNightEvent.h"
#include "game/events/movienight/MovieNightEventController.h"
#include "game/events/movienight/MovieNightEventUserProgress.h"
#include "game/events/movienight/MovieNightPopupPack.h"
#include "game/foundation/GameClock.h"
#include "game/playerdata/record/EventUserProgressCollection.h"
#include "game/playerdata/record/Harvest.h"
#include "game/rewards/Payment.h"
#include "tests/game/ads/WithAds.h"
#include "tests/game/events/WithEvents.h"
#include "tests/game/rewards/PaidOnce.h"

// The track has ten packs and 20 tickets. It begins with 150 coins and an undo; the fourth and the last are chests.

using namespace WithAds;

namespace {

MovieNightEventUserProgress& Track() { return *EventManager::AllProgress().MovieNight; }
Shared<MovieNightEvent> Night() { return EventManager::Instance->GetMovieNightEvent(); }

// Open every day, so that no test minds which it is
void ServeAllWeek(Game& game) {
    Words::OnlyEvents(game.Backend(), "movie_night");
    const int today = int(Device::UtcNow().Weekday());
    const std::string week =
        fmt::format(R"({{"Instances": [], "StartDay": {}, "Duration": 168, "PlayableDuration": 168}})", (today + 5) % 7);
    game.Backend().PatchPayload("movie_night", Json::Parse(week));
}

void OpenByIcon(Game& game) {
    game.Tap("MovieNightIcon");
    game.Pass(0.5);
}

// The orders of the packs in the six frames; "-" for a spent one
std::string Strip(Game& game) {
    std::string strip;
    for (int slot = 1; slot <= 6; ++slot) {
        const std::string frame = "Pack" + std::to_string(slot);
        const int order = game.Find(frame)->Get<MovieNightPopupPack>()->Pack.MilestoneOrder;
        strip += (game.Sees(frame + "/Check") ? "-" : std::to_string(order)) + (game.Sees(frame + "/VideoIcon") ? "* " : " ");
    }
    return strip;
}

struct MovieNight : testing::Test {
    Game game;

    void SetUp() override {
        ServeAllWeek(game);
        ComeHome(game, AdNetworkType::AppLovin, 55);
    }
    void Watch(const char* frame) {
        ASSERT_TRUE(game.Until(AdManager::IsRewardedEnable));
        game.Tap(std::string(frame) + "/TakeBtn");
        SitThroughAd(game);
    }
};

}

TEST(MovieNightEvent, LetsInOnlyWhomItsConditionsName) {
    AtHome home(55);
    const auto mayEnter = [](const char* json) { return FromJson<MovieNightEvent>(json).CheckEntryCondition(); };
    Player().TotolCoins = 500;
    EXPECT_FALSE(mayEnter("{}"));
    EXPECT_TRUE(mayEnter(R"({"EventStartConditions": {"MaxWalletLimit": 500}})"));
    EXPECT_FALSE(mayEnter(R"({"EventStartConditions": {"MaxWalletLimit": 499}})"));
    EXPECT_TRUE(mayEnter(R"({"EventStartConditions": {"MaxWalletLimit": -1}})"));
    Player().isAPaidUser = true;
    EXPECT_FALSE(mayEnter(R"({"EventStartConditions": {"MaxWalletLimit": -1}})"));
    EXPECT_TRUE(mayEnter(R"({"EventStartConditions": {"MaxWalletLimit": -1, "ShouldShowToPaidUser": true}})"));
    ServerDataConfig::Data()->HarvestData->NoAdsOfferInfinitePowerTime = 600;
    EXPECT_FALSE(mayEnter(R"({"EventStartConditions": {"MaxWalletLimit": -1, "ShouldShowToPaidUser": true}})"));
}

TEST_F(MovieNight, OtherEventsAddToItsPacksOnceAndOnlyWhileTheyRun) {
    MovieNightEvent& night = *Night();
    const List<Reward> plain = night.GrandPrize();
    EXPECT_EQ(night.GetNthMovieNightReward(4).Rewards().Count(), 2);
    for (auto* optionals : {&night.OptionalMilestones, &night.OptionalGrandPrizeMilestones})
        for (OptionalMilestone& optional : *optionals) optional.Condition->EventId = night.Id;
    night.UpdateDataForEvent();
    night.UpdateDataForEvent();
    EXPECT_EQ(night.GetNthMovieNightReward(4).Rewards(), (List<Reward>{{"coin1", 250}, {"undo", 1}, {"brown_envelope", 1}}));
    EXPECT_EQ(night.GetNthMovieNightReward(6).Rewards(), (List<Reward>{{"jigsaw_puzzle_piece", 3}}));
    EXPECT_EQ(night.GrandPrize()[4], (Reward{"green_envelope", 1}));

    night.OptionalGrandPrizeMilestones.clear();
    night.UpdateDataForEvent();
    EXPECT_EQ(night.GrandPrize()[4].Name, "green_envelope") << "a definition may bring the finished prize";
    night.MovieNightGrandPrizeUpdated.reset();
    night.UpdateDataForEvent();
    EXPECT_EQ(night.GrandPrize(), plain) << "the grand prize needs no optional milestones";
}

TEST_F(MovieNight, APackWithoutVariantsIsReportedAndKeepsWhatItHas) {
    Problems::Expect("MovieNightEvent.SetRewardsForUser");
    Night()->MovieNightPacks[0].RewardByUserType->Default.reset();
    Night()->SetRewardsForUser(UserType::None);
    Night()->UpdateDataForEvent();
    EXPECT_EQ(Night()->GetNthMovieNightReward(1).Rewards(), (List<Reward>{{"coin1", 150}}));
}

TEST_F(MovieNight, ItLeavesAReturningPlayerAloneForFiveLevels) {
    for (const int levels : {4, 5}) {
        Track().HasSeenMovieNightEventStart = false;
        Player().LapserV2LevelsPlayed = levels;
        ProcessConfig::Instance->SetCurrentTrigger(TriggerName::APP_LAUNCH);
        GoHome(game);
        EXPECT_EQ(Track().HasSeenMovieNightEventStart, levels == 5);
    }
}

TEST_F(MovieNight, TheStripMovesOnUntilItsLastSixPacksAreInView) {
    EXPECT_TRUE(Track().HasSeenMovieNightEventStart) << "it opened by itself, and gave the turn back";
    Track().CurrentRewardOrder = 4;
    OpenByIcon(game);
    EXPECT_EQ(Strip(game), "4* 5 6 7 8 9 ");
    const int coins = Player().TotolCoins;
    Watch("Pack1");
    EXPECT_EQ(Player().TotolCoins, coins + 250);
    game.Pass(4);
    EXPECT_EQ(Strip(game), "5* 6 7 8 9 10 ");
    EXPECT_TRUE(game.Sees("2/20"));
    Watch("Pack1");
    game.Pass(4);
    EXPECT_EQ(Strip(game), "- 6* 7 8 9 10 ");

    const EventProperties tickets = Told("reward_granted", "event").back();
    EXPECT_EQ(tickets, (EventProperties{"event", "009_1", Track().EventStartTimeInUTCString, "5", {}, 1, {}, "adhoc", 3}));
}

TEST_F(MovieNight, ASkippedAdvertAndALockedPackGiveNothing) {
    OpenByIcon(game);
    game.Tap("Pack2/TakeBtn");
    game.Pass(0.5);
    EXPECT_TRUE(game.Sees("LockedToastMessage"));
    game.Tap("Pack1/TakeBtn");
    SkipAd(game);
    game.Pass(1);
    EXPECT_EQ(Track().CurrentRewardOrder, 1);
    game.Tap("MovieNightPopup/CloseBtn");
}

TEST_F(MovieNight, APackWhoseAdvertIsToldLateIsPaidOnceThoughASecondOneHasOpenedIt) {
    OpenByIcon(game);
    game.Tap("Pack1/TakeBtn");
    SkipAd(game);
    ASSERT_TRUE(game.Until([] { return AdManager::IsRewardedEnable() && !ProcessConfig::IsBusy(); }));
    const int coins = Player().TotolCoins;
    game.Tap("Pack1/TakeBtn");
    game.Pass(0.05);
    RewardedAd::PayIfLate();  // now the network says that the first one was watched after all
    SitThroughAd(game);
    game.Pass(5);
    EXPECT_EQ(Track().CurrentRewardOrder, 2);
    EXPECT_EQ(Player().TotolCoins, coins + 150);
}

TEST_F(MovieNight, ItCanBeClosedInTheMiddleOfAClaimOnceTheTicketHasLanded) {
    OpenByIcon(game);
    Watch("Pack1");
    game.Back();
    game.Pass(1.3);
    EXPECT_TRUE(game.Sees("MovieNightPopup"));
    game.Back();
    game.Pass(0.5);
    EXPECT_FALSE(game.Sees("MovieNightPopup"));
    EXPECT_EQ(Payment::CoinsOnTheirWay(), 0);
    OpenByIcon(game);
    EXPECT_EQ(Strip(game), "2* 3 4 5 6 7 ");
}

TEST_F(MovieNight, WithoutAnAdvertANoticeLeadsBackToIt) {
    OpenByIcon(game);
    Service().Mishap = AdMishap::NoFill;
    game.Tap("Pack1/TakeBtn");
    SkipAd(game);
    game.Pass(1);
    game.Tap("Pack1/TakeBtn");
    game.Pass(0.5);
    EXPECT_TRUE(game.Sees("No Ads Available"));
    game.Tap("NoAds/CloseBtn");
    game.Pass(1);
    game.Tap("Pack1/TakeBtn");
    game.Pass(0.5);
    Service().Mishap = AdMishap::None;
    AdManager::LoadRewarded("");
    ASSERT_TRUE(game.Until(AdManager::IsRewardedEnable, 70));
    game.Tap("NoAds/TryAgainButton");
    SitThroughAd(game);
    EXPECT_EQ(Track().CurrentRewardOrder, 2);
}

TEST_F(MovieNight, AfterThePauseThereIsNoSecondTrackForWhoNoLongerQualifies) {
    Track().CurrentRewardOrder = 11;
    OpenByIcon(game);
    Await(game, Words::Home());
    EXPECT_NEAR(Track().CooldownTimeStamp, GameClock::UtcNow().AddHours(12).ToUnixSeconds(), 200);
    GoHome(game);
    EXPECT_FALSE(game.Sees("MovieNightIcon"));

    Track().CooldownTimeStamp = 1;
    Player().isAPaidUser = true;
    GoHome(game);
    EXPECT_FALSE(game.Sees("MovieNightIcon"));
    Player().isAPaidUser = false;
    GoHome(game);
    EXPECT_TRUE(game.Sees("MovieNightIcon"));
}

TEST_F(MovieNight, AGrandPrizeThatIsDueOutlastsTheEvent) {
    Track().CurrentRewardOrder = 11;
    Track().IsGrandPrizeRewardPending = true;
    Track().SetEndTime(GameClock::UtcNow().AddHours(-1));
    const int coins = Player().TotolCoins;
    GoHome(game);
    EXPECT_EQ(Player().TotolCoins, coins + 1500);
    EXPECT_TRUE(Track().IsEventOver());
    EXPECT_EQ(Track().CooldownTimeStamp, 0);
    EXPECT_FALSE(game.Sees("MovieNightIcon"));
}

static void DieDuringTheFirstAdvert() {
    Game::Live([](Game& game) {
        ServeAllWeek(game);
        ComeHome(game, AdNetworkType::AppLovin, 55);
        OpenByIcon(game);
        game.Tap("Pack1/TakeBtn");
        EXPECT_TRUE(Appears(game, "SkipAdBtn"));
    });
}

TEST(MovieNightClaim, APackWhoseAdvertTheGameDidNotSurviveIsShownAtTheNextStart) {
    DieDuringTheFirstAdvert();
    Game::Live([](Game& game) {
        ASSERT_TRUE(Appears(game, "MovieNightPopup", 30));
        EXPECT_EQ(Strip(game), "1* 2 3 4 5 6 ");
        game.Pass(4);
        EXPECT_EQ(Strip(game), "2* 3 4 5 6 7 ");
        EXPECT_EQ(Track().CollectedTickets, 1);
        game.Tap("MovieNightPopup/CloseBtn");
        Await(game, Words::Home());
    });
}

TEST(MovieNightClaim, WhoClosesTheRecoveredPackWhileItOpensHasItAllTheSame) {
    DieDuringTheFirstAdvert();
    Game::Live([](Game& game) {
        ASSERT_TRUE(Appears(game, "MovieNightPopup", 30));
        game.Tap("MovieNightPopup/CloseBtn");
        game.Pass(2);
        EXPECT_FALSE(game.Sees("MovieNightPopup"));
        EXPECT_EQ(Track().CurrentRewardOrder, 2);
        Await(game, Words::Home());
    });
}

TEST(LongPaidOnce, TheMovieNightsGrandPrize) {
    ExpectPaidOnce({.Prepare =
                        [](Game& game) {
                            ServeAllWeek(game);
                            Arrive(game, AdNetworkType::AppLovin, 55);
                            GoHome(game);
                            Track().CurrentRewardOrder = 11;
                        },
                    .Take =
                        [](Game& game) {
                            Await(game, Words::Home());
                            if (game.Sees("MovieNightIcon")) OpenByIcon(game);
                            Await(game, Words::Home());
                        },
                    .Pays = {{"coins", 1500}, {"wild", 1}, {"undo", 2}}});
}
