/*
 * Checks how a player's recent results and actions change the difficulty of the next level.
 * Results in LevelResultWindowV2 give a share of wins, SetUserLevelTuning turns it into a mood,
 * and the mood and the latest results give the talon change. Actions can open zones, which are
 * kept by level number and go before the mood. The last tests follow the tuning into a dealt level
 * and look at players who return after a break.
 */
#include "game/match/PersonalisedLevelTuningManager.h"

#include <gtest/gtest.h>

#include "engine/device/Device.h"
#include "game/analytics/AnalyticsSDK.h"
#include "game/board/LevelMapData.h"
#include "game/match/PersonalizerConfigValue.h"
#include "game/match/PersonalizerLevelTuning.h"
#include "game/match/PlayerAnalytics.h"
#include "game/playerdata/FirebaseConfig.h"
#include "game/playerdata/ServerDataConfig.h"
#include "game/playerdata/record/ConstantUpdatedData.h"
#include "game/playerdata/record/PowersData.h"
#include "game/playerdata/record/ServerData.h"
#include "game/playerdata/record/UserLevelPlayData.h"
#include "game/playerdata/remoteconfig/LevelDifficulty.h"
#include "game/playerdata/remoteconfig/LevelManipulation.h"
#include "game/playerdata/remoteconfig/StaticRemoteData.h"
#include "tests/Payloads.h"
#include "tests/game/board/Table.h"

namespace {

using ServerDataConfig::Player;
auto& Zones() { return ServerDataConfig::Data()->PersonalizedLevelTuningDetails->LevelZones; }
PersonalisedLevelTuningManager& Tuning() { return *PersonalisedLevelTuningManager::Instance; }

// Oldest first. A loss is a level won with extra cards.
void HavePlayed(int losses, int wins) {
    auto& results = Player().LevelResultWindowV2;
    results.assign(static_cast<size_t>(losses), {.didWin = false, .LevelDetails = {.MinimumFiveCardsUsed = 1}});
    // Wins go in after the losses, so they are the most recent: with 47 losses and 3 wins, the
    // last ten hold seven losses.
    results.insert(results.end(), static_cast<size_t>(wins), {.didWin = true});
}

// Loads only the persistent scene and sets the player on level 120, which the zone numbers below
// are counted from.
struct PersonalTuning : testing::Test {
    Game game{Table::Persistent};

    PersonalTuning() {
        FirebaseConfig::Instance->OnSplashSceneLoaded();
        UsePayload("personalised_level_tunning");
        Player().CurrentLevelIndex = 120;
    }
};

}

TEST_F(PersonalTuning, TheShareOfWinsGivesTheMoodAndTheLastTenTheTalon) {
    struct Case {
        int losses, wins;
        const char* mood;
        float change;
    };
    // The share is taken over the last 50 results. Of 16 losses and 44 wins, the ten oldest losses
    // drop out, leaving 44 / 50 = 0.88 and Boredom; 30 / 50 = 0.6 is still Inflow and 29 / 50 =
    // 0.58 is Anxiety. With 49 results there are too few, so the mood is Inflow with no change.
    for (const Case& one : {Case{16, 44, "Boredom", -0.3f},
                            {13, 37, "Inflow", -0.2f},
                            {20, 30, "Inflow", -0.2f},
                            {21, 29, "Anxiety", 0},
                            {47, 3, "Anxiety", 0.15f},
                            {49, 0, "Inflow", 0}}) {
        HavePlayed(one.losses, one.wins);
        Tuning().SetUserLevelTuning(false);
        EXPECT_EQ(Tuning().GetCurrentPersonalizerName(), one.mood) << one.wins;
        EXPECT_EQ(Tuning().GetNextLevelTalonChange(), one.change) << one.wins;
    }
    const auto changes = AnalyticsSDK::Reported("lsi_threshold_reached");
    // The mood goes from Inflow to Boredom, back to Inflow and on to Anxiety. The last return to
    // Inflow, for want of results, is not reported.
    ASSERT_EQ(changes.size(), 3u);
    EXPECT_EQ(changes[0].Properties.kingdom, "Inflow");
    EXPECT_EQ(changes[0].Properties.phylum, "Boredom");
    EXPECT_EQ(changes[0].Properties.value2, 0.88f);

    HavePlayed(50, 0);
    // Fifty losses would change the mood again, but with true the change is not reported.
    Tuning().SetUserLevelTuning(true);
    EXPECT_EQ(AnalyticsSDK::Reported("lsi_threshold_reached").size(), 3u);
    Player().CurrentLevelIndex = 50;
    Tuning().SetUserLevelTuning(false);
    // At level 50 the talon stays as it is, although the fifty losses are still there.
    EXPECT_EQ(Tuning().GetNextLevelTalonChange(), 0);
}

TEST_F(PersonalTuning, AShareOnTheHalfGoesToTheEvenHundredth) {
    UsePayload("personalised_level_tunning", R"({"LsiWindow": 8, "AnxietyLsiThreshold": 0.62, "BoredomLsiThreshold": 0.62})");
    HavePlayed(3, 5);
    Tuning().SetUserLevelTuning(false);
    // 5 / 8 is 0.625, halfway between two hundredths, and goes to the even one, 0.62. Rounded up
    // to 0.63 it would pass the Boredom threshold; equal to both thresholds, it stays Inflow.
    EXPECT_EQ(Tuning().LSI, 0.62f);
    EXPECT_EQ(Tuning().CurrentPersonalizer, Personalizer::Inflow);
}

TEST_F(PersonalTuning, AnActionOpensAZoneAndThenRests) {
    // A zone left over from a level already passed; it is gone once the new zone opens.
    Zones()[119] = 0.5f;
    Tuning().ZoneActionOccurred(ZoneAction::FirstSessionOfTheDay);
    EXPECT_EQ(Zones().size(), 1u) << "it waits for the experiments";
    Tuning().OnPersonalisedLevelTunningExperimentInitialized();
    EXPECT_EQ(Zones(), (std::map<int, float>{{120, 0.2f}, {121, 0.2f}}));
    EXPECT_EQ(Tuning().GetCurrentPersonalizerName(), "breeze");
    EXPECT_EQ(Tuning().GetNextLevelTalonChange(), 0.2f);

    for (const int level : {129, 130}) {
        Player().CurrentLevelIndex = level;
        Tuning().ZoneActionOccurred(ZoneAction::FirstSessionOfTheDay);
        // Ten levels must lie between one zone's start and the next: at 129 the action is reported
        // with 1 and opens nothing, at 130 with 0 and opens a zone.
        EXPECT_EQ(AnalyticsSDK::Reported("zone").back().Properties.value, level == 129 ? 1 : 0);
    }
    EXPECT_EQ(Zones(), (std::map<int, float>{{120, 0.2f}, {121, 0.2f}, {130, 0.1f}}));
}

TEST_F(PersonalTuning, SomeActionsHaveToReachANumber) {
    using enum ZoneAction;
    struct Case {
        ZoneAction action;
        std::optional<int> value;
        int firstLevel;  // of its zone
    };
    // Without this call the actions below would only wait.
    Tuning().OnPersonalisedLevelTunningExperimentInitialized();
    Player().isAPaidUser = true;
    Tuning().ZoneActionOccurred(CoinWalletThresholdReached, 90000);
    Player().isAPaidUser = false;
    for (const Case& one : {Case{LaunchedAfter, {}, 0},
                            {LaunchedAfter, 2, 0},
                            {LaunchedAfter, 3, 120},
                            {WildRushIsComplete, 7, 0},
                            {WildRushIsComplete, 6, 121},
                            {CoinWalletThresholdReached, 19999, 0},
                            {CoinWalletThresholdReached, 20000, 120}}) {
        // Starting each case without zones makes the first key the start of the new zone; 0 stands
        // for none opened.
        Zones().clear();
        Tuning().ZoneActionOccurred(one.action, one.value);
        EXPECT_EQ(Zones().empty() ? 0 : Zones().begin()->first, one.firstLevel) << NameOf(one.action) << one.value.value_or(-1);
    }
    EXPECT_EQ(Tuning().GetCurrentPersonalizerName(), "choke");

    for (const auto& [streak, action] :
         {std::pair{0, CoinWalletThresholdReached}, {5, WildRushLosBeforeFinalRank}, {6, WildRushLostOnFinalRank}}) {
        Player().LevelWinStreak = streak;
        Tuning().OnWildRushStreakBreak();
        // A streak of 0 reports nothing, so the latest event is still that of the coins.
        EXPECT_EQ(AnalyticsSDK::Reported("zone").back().Properties.order, NameOf(action));
    }
}

TEST_F(PersonalTuning, WhatThePlayerOwnsPicksTheConfig) {
    // An upper bound of -1 means no limit. The rule "early" ends at level 119 and so misses a
    // player on 120; "rich" needs either 500 coins or 9 to 10 wild cards, not both.
    UsePayload("plt_v3_config", R"({"ax": {"wr": [{"id": "no items", "cd": {"cr": [0], "lr": [{"sr": 1, "er": -1}]}},
        {"id": "early", "cd": {"cr": [0, -1], "lr": [{"sr": 1, "er": 119}]}},
        {"id": "rich", "cd": {"cr": [500, -1], "wcc": [9, 10], "lr": [{"sr": 1, "er": -1}]}, "vl": {"nml": 0, "srp": {"wld": 7}}}]}})");
    const auto pick = [](int coins, int wilds) {
        Player().TotolCoins = coins;
        ServerDataConfig::WildCardData()->Counts = wilds;
        // The call is made for its side effect, as it also sets NextLevelConfigId.
        Tuning().GetNextLevelConfigChange();
        return Tuning().NextLevelConfigId;
    };
    EXPECT_EQ(pick(800, 0), "") << "too few levels are known";
    HavePlayed(50, 0);
    Tuning().SetUserLevelTuning(true);
    EXPECT_EQ(pick(499, 11), "");
    EXPECT_EQ(pick(499, 10), "rich");
    EXPECT_EQ(pick(500, 0), "rich");
    EXPECT_EQ(Tuning().GetNextLevelConfigChange()->NML, 0);
    EXPECT_EQ(Tuning().GetNextLevelConfigChange()->StreakRewardProbability->Wild, 7);
    // A zone on the current level goes before the rules, even with a change of 0 and enough coins
    // for "rich".
    Zones()[120] = 0;
    EXPECT_EQ(pick(500, 0), "breeze");
}

TEST(PersonalTuningInALevel, AStrugglingPlayerGetsMoreCardsAndTheirWinIsWeighed) {
    Table table(54, [] {
        UsePayload("personalised_level_tunning", R"({"pllc": {"fcu": 2, "wcu": 0}})");
        HavePlayed(100, 0);
    });
    const Data& layout = *LevelMapData::Instance->map.data;
    // The raised count is rounded up: 10 cards would become 12.5 and so 13.
    EXPECT_EQ(layout.NumberOfDeckCards, std::ceil(layout.OrigialNumOfDeckCards * 1.25));
    EXPECT_EQ(layout.NonMatchLimit, 3);

    ServerDataConfig::SetLastLevelWonDetails();
    UserLevelPlayData& played = *table.Board().LevelPlayData;
    const auto isWinWith = [&](int extraCards) {
        played.NumberOfPlus5Used = extraCards;
        // Nine wild cards do not spoil the win with one extra card, so with wcu at 0 they do not
        // count against it.
        played.NumberOfWildCardsUsed = 9;
        Tuning().RecordResult();
        EXPECT_EQ(Player().LevelResultWindowV2.back().LevelDetails.MinimumFiveCardsUsed, extraCards);
        return Player().LevelResultWindowV2.back().didWin;
    };
    EXPECT_TRUE(isWinWith(1));
    // Two extra cards reach the fcu of 2 and turn the win into a loss, unless the level is a bonus
    // level, as below.
    EXPECT_FALSE(isWinWith(2));
    FirebaseConfig::Instance->FirebaseStaticData->LevelManipulationData->LevelDifficulty->BonusLevels = {
        ServerDataConfig::LastLevelWonIndex()};
    EXPECT_TRUE(isWinWith(2));
    // Three results were added to a hundred, so the oldest three have dropped out.
    EXPECT_EQ(Player().LevelResultWindowV2.Count(), 100);
}

TEST(PlayerAnalytics, AComebackLastsTwoLevels) {
    // Two days away make a comeback and one does not. A clock set back by two days gives none
    // either, and the days away must not turn negative.
    for (const auto& [daysLater, isComeback] : {std::pair{0, true}, {1, false}, {2, true}, {-2, false}, {1, false}})
        Game::Live(
            [&](Game&) {
                Device::SetClock(Device::UtcNow().AddDays(daysLater));
                PlayerAnalytics& habits = *PlayerAnalytics::Instance;
                habits.CheckUserSessionData();
                EXPECT_GE(habits.UserComebackDays, 0);
                for (const int levels : {0, 1, 2}) {
                    habits.ManipulateLevelCount = levels;
                    EXPECT_EQ(habits.IsNewDayNewSessionManipulationEnable(), isComeback && levels < 2) << daysLater;
                }
                EXPECT_FALSE(habits.IsNewDayNewSessionManipulationEnable());
            },
            Table::Persistent);
}
