#include "game/playerdata/FirebaseData.h"

#include "engine/data/Json.h"
#include "engine/data/Problem.h"
#include "engine/data/Random.h"
#include "game/analytics/AnalyticsSDK.h"
#include "tests/game/playerdata/PlayerDataTest.h"

using namespace FirebaseData;

class FirebaseDataTest : public PlayerDataTest {
protected:
    static void Play(int level) { Constant().CurrentLevelIndex = level; }
    static LevelManipulation& Levels() { return *Config().LevelManipulationData; }
    static size_t Failures() { return AnalyticsSDK::Reported("dev_exception_event").size(); }
};

TEST_F(FirebaseDataTest, AConfigWithoutASectionKeepsTheDefaultsOfTheGame) {
    StaticRemoteData config;
    FromJson(R"({"EventsV2":[],"EconomyData":{"v":9},"ED":{"v":2,"xs":0.5},"constantdata":{"InitialCoins":100}})", config);
    EXPECT_EQ(config.EconomyData->version, 2);
    EXPECT_EQ(config.EconomyData->xNextPlusCards, 1.5f);
    EXPECT_FALSE(config.BonunsLevelEconomyData);
    EXPECT_EQ(config.MirrorCardHintRange.end, 89);
    EXPECT_EQ(config.ConstantData->InitialCoins, 100);
    EXPECT_EQ(config.ConstantData->WindMillUnlockedIndex, 160);
}

TEST_F(FirebaseDataTest, ALevelOutsideAllRowsCostsWhatTheLastRowSays) {
    Problems::Expect("GetLevelCostData");
    FromJson(R"({"l":[{"lrange":[5],"lc":1},{"lrange":[1,10],"lc":100},{"lrange":[11,50],"lc":200,"xlr":2.35}]})",
             *Config().EconomyData);
    for (auto [level, cost] : {std::pair(1, 100), {10, 100}, {30, 200}, {70, 200}, {0, 200}})
        EXPECT_EQ(GetLevelCostData(level).LevelCost, cost);
    EXPECT_EQ(static_cast<int>(GetLevelRewards(11)), 469);  // 2.35 is a little less in single precision
    EXPECT_EQ(Config().EconomyData->GetValues(5, Config().EconomyData->xStreak), 20);
    Config().EconomyData->Levels.clear();
    EXPECT_THROW(GetLevelCostData(3), MissingReference);
    EXPECT_EQ(Failures(), 1u);
}

TEST_F(FirebaseDataTest, PricesRiseWithEachPurchase) {
    Economy& economy = *Config().EconomyData;
    FromJson(R"({"l":[{"lrange":[1,50],"fuc":100,"cucm":[1.5,2.0],"fpcc":300}]})", economy);
    EXPECT_EQ(
        (std::vector{economy.UndoValues(1, 0), economy.UndoValues(1, 1), economy.UndoValues(1, 2), economy.UndoValues(1, 9)}),
        (std::vector{100, 150, 200, 200}));
    EXPECT_EQ((std::vector{economy.PlusFiveCards(1, 0, 0), economy.PlusFiveCards(1, 1, 0), economy.PlusFiveCards(1, 2, 0)}),
              (std::vector{300, 750, 1200}));
    economy.Levels[0].ConsecutiveUndoCostMultiplier.clear();
    EXPECT_EQ(economy.UndoValues(1, 1), 300);
}

TEST_F(FirebaseDataTest, AChallengesPositionsAreReadUnderEitherName) {
    VozudChallengeConfig config;
    FromJson(R"({"sp":[{"p":3,"c":0.25},{"v":4,"c":0.25},{"v":1,"c":0.5,"p":5}]})", config);
    EXPECT_EQ(config.StartPosChances[0].Position(), 3);
    EXPECT_EQ(config.StartPosChances[1].Position(), 4);
    EXPECT_EQ(config.StartPosChances[2].Position(), 5);
}

TEST_F(FirebaseDataTest, ABonusLevelHasItsOwnEconomy) {
    Levels().LevelDifficulty->BonusLevels = {12};
    Config().BonunsLevelEconomyData = MakeShared<Economy>();
    Play(12);
    EXPECT_EQ(StaticRemoteData::GetEconomyData(), Config().BonunsLevelEconomyData);
    Play(13);
    EXPECT_EQ(StaticRemoteData::GetEconomyData(), Config().EconomyData);
    // The win of the level before is paid now.
    FromJson(R"({"l":[{"lrange":[1,50],"lc":100}]})", *Config().EconomyData);
    FromJson(R"({"l":[{"lrange":[1,50],"lc":0}]})", *Config().BonunsLevelEconomyData);
    EXPECT_EQ(GetLevelCostData(12).LevelCost, 0);
    EXPECT_EQ(GetLevelCostData(13).LevelCost, 100);
}

TEST_F(FirebaseDataTest, EasesComeFromTheBandElseFromThePattern) {
    Problems::Expect("GetEaseLevel");
    List<EasesV3> bands;
    FromJson(R"([{"startLevel":100,"endLevel":199,"Eases":[[1,3,5]]}])", bands);
    for (auto [level, ease, failures] :
         {std::tuple(100, 1, 0), {101, 3, 0}, {102, 5, 0}, {103, 1, 1}, {200, 1, 1}, {25, 3, 1}, {17, 2, 1}, {59, 4, 1}}) {
        EXPECT_EQ(static_cast<int>(GetEaseLevel(level, bands)), ease) << level;
        EXPECT_EQ(Failures(), failures) << level;
    }
}

TEST_F(FirebaseDataTest, TheOlderEaseTableIsReadLikeText) {
    FromJson(R"({"EasesV2":[[1,2,3],[4,5,6]]})", Levels());
    for (int level : {1, 4, 6}) {
        Play(level);
        EXPECT_EQ(static_cast<int>(EaseBaseData()), level);
    }
    Record().CurrentData->LastBalanceMode = LevelEase::Hard;
    for (int i = 0; i < 50; ++i) EXPECT_LT(EaseBaseData(), LevelEase::Hard);  // never two hard levels in a row
}

TEST_F(FirebaseDataTest, ALostLevelBecomesEasierByItsRetries) {
    EXPECT_EQ(EaseRetriesBaseData(LevelEase::Hard, 1), LevelEase::Easy);
    FromJson(
        R"({"EaseRetries":[{"Ease":5,"EaseData":[{"MinRetries":0,"MaxRetries":2,"LevelEaseIndex":4},{"MinRetries":2,"MaxRetries":0,"LevelEaseIndex":"Medium"}]}]})",
        Levels());
    for (auto [retries, ease] : {std::pair(1, LevelEase::MediumHard),
                                 {2, LevelEase::MediumHard},
                                 {3, LevelEase::Medium},
                                 {90, LevelEase::Medium},
                                 {0, LevelEase::Easy}}) {
        Record().CurrentData->LevelRetriesCount = retries;
        EXPECT_EQ(EaseRetriesBaseData(LevelEase::Hard, retries), ease) << retries;
    }
}

TEST_F(FirebaseDataTest, TheWheelFindsItsTableInAnyLetterCase) {
    Problems::Expect("GetSpinSlots");
    EXPECT_EQ(GetSpinSlots(SpinIndex::Premium).Count(), 8);  // the game's own
    Config().SpinRewardData = MakeShared<SpinRewardData>();
    FromJson(R"({"SpinTypes":[{"Type":"premium","Rewards":[{"ID":"wild","MinQty":-1,"MaxQty":2}]}]})", *Config().SpinRewardData);
    EXPECT_EQ(GetSpinSlots(SpinIndex::Premium).Count(), 1);
    EXPECT_EQ(GetSpinSlots(SpinIndex::Free).Count(), 8);
}

TEST_F(FirebaseDataTest, ASlotDrawsRoundAmounts) {
    SpinSlots slot;
    slot.MinQty = -1;
    slot.MaxQty = 1;
    EXPECT_EQ(slot.Quantity(), 1);
    slot.MinQty = 150;
    slot.MaxQty = 300;
    for (int i = 0; i < 200; ++i) {
        int drawn = slot.Quantity();
        EXPECT_TRUE(drawn % 10 == 0 && drawn >= 150 && drawn <= 300) << drawn;
    }
}

TEST_F(FirebaseDataTest, ADailyBonusFitsThePlayerAndTheirLevel) {
    FromJson(R"({"l":[{"lrange":[1,50],"lc":200}]})", *Config().EconomyData);
    FirebaseData::DailyBonus day;
    FromJson(R"({"streak":3,"rewards":[
        {"rewardName":"undo","rewardQuantity":2},
        {"DefaultReward":{"rewardName":"coin2","rewardMultiple":2.5},"NoBuyInUserReward":{"rewardName":"infinite_life","rewardTime":1800}},
        {"rewardName":"wild","rewardQuantity":1,"levelRanges":[{"minLevel":100,"rewardName":"slicer","rewardQuantity":3}]}]})",
             day);
    day.SetupRewardsByUserType(UserType::BUY_IN);
    day.SetRewardByLevel(99);
    EXPECT_EQ(day.rewards[0].GetDisplayCount(), "x2");
    EXPECT_EQ(day.rewards[1].GetRewardCount(), 500);
    EXPECT_EQ(day.rewards[2].rewardName, "wild");
    day.SetupRewardsByUserType(UserType::NO_BUY_IN);
    day.SetRewardByLevel(100000);
    EXPECT_EQ(day.rewards[1].GetDisplayCount(), "30m");
    EXPECT_EQ(day.rewards[2].rewardName, "slicer");
    EXPECT_EQ(day.rewards[2].GetRewardCount(), 3);
}

TEST_F(FirebaseDataTest, AnAreaPaysByThePlayersEconomy) {
    AreaRewardData area;
    FromJson(R"({"NestedRewards":["coins"],"NestedRewardsQuantity":[100],
                 "NoBuyInUserWithLivesReward":{"NestedRewards":["infinite_life"],"NestedRewardsQuantity":[600]}})",
             area);
    area.SetNestedRewardByUserType(UserType::BUY_IN);
    area.SetNestedRewardByUserType(UserType::NO_BUY_IN);
    EXPECT_EQ(area.NestedRewards[0], "coins");
    area.SetNestedRewardByUserType(UserType::NO_BUY_IN_WITH_LIVES);
    EXPECT_EQ(area.NestedRewardsQuantity[0], 600);
}

TEST_F(FirebaseDataTest, TheChestOfAnAreaIsThatOfThePlayersEconomy) {
    Config().AreaDataV2 = MakeShared<AreaDataV2>();
    FromJson(R"({"Areas":[{"AreaOrder":3,"NestedRewards":["coins"],"NestedRewardsQuantity":[100],
                           "NoBuyInUserWithLivesReward":{"NestedRewards":["infinite_life"],"NestedRewardsQuantity":[600]}}]})",
             *Config().AreaDataV2);
    for (const auto& [user, reward] : {std::pair(UserType::NO_BUY_IN_WITH_LIVES, "infinite_life"), {UserType::BUY_IN, "coins"}}) {
        CurrentUserType = user;
        EXPECT_EQ(GetAreaRewards(3).value().NestedRewards, List<std::string>{reward});
    }
    EXPECT_FALSE(GetAreaRewards(4));
}

TEST_F(FirebaseDataTest, ABasketLevelCountsAsTheFirstKindThatListsIt) {
    PrizeBasketLevels levels;
    levels.L = {4};
    levels.H = {4, 5};
    EXPECT_EQ(levels.GetLevelType(4) + levels.GetLevelType(5) + levels.GetLevelType(6), "LHD");
}
