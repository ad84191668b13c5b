#include <fmt/format.h>
#include <gtest/gtest.h>

#include "engine/content/Templates.h"
#include "engine/data/Problem.h"
#include "engine/ui/Image.h"
#include "game/analytics/AnalyticsSDK.h"
#include "game/hud/StreakMeter.h"
#include "game/hud/Wallet.h"
#include "game/match/StreakReward.h"
#include "game/match/StreakRewardManager.h"
#include "game/playerdata/FirebaseData.h"
#include "game/playerdata/SavedRecord.h"
#include "game/playerdata/ServerConfig.h"
#include "game/playerdata/record/ServerData.h"
#include "game/playerdata/remoteconfig/Economy.h"
#include "game/specials/undo/UndoManager.h"
#include "game/specials/undo/ZovoraziUndo.h"
#include "tests/Payloads.h"
#include "tests/game/specials/Powers.h"

using namespace Powers;

namespace {

const StreakReward& OnMeter() { return *StreakRewardManager::Instance->Current_Reward->Get<StreakReward>(); }

void FillMeter(Table& table, StreakReward::Kind kind, int value) {
    StreakRewardManager& meter = *StreakRewardManager::Instance;
    SceneObject::Destroy(meter.Current_Reward);
    meter.Current_Reward = Templates::Make(meter.Rewards.Get()[kind], meter.Rewards_Parent);
    meter.Current_Reward->Get<StreakReward>()->SetNewRewardData(value);
    for (int slot = 0; slot < 5; slot++) Play(table, slot);
}

// The first card lies on two plus cards.
constexpr auto OverPlusCards = R"json("NumOfCards": 4, "CardPosition": ["(-50,60)", "(50,60)", "(0,0)", "(300,0)"],
    "CardRotation": [0, 0, 0, 0], "MapSequence": [7, 7, 1, 9], "NumberOfDeckCards": 4, "DeckFirstCard": 0,
    "DependedOn": [{"index": 0, "depend": [2]}, {"index": 1, "depend": [2]}],
    "PlusCards": [{"index": 0, "Value": 2}, {"index": 1, "Value": 3}])json";

}

TEST(Undo, ComesFromStockThenAtTheEconomysPrices) {
    for (const bool isNoBuyIn : {true, false}) {
        Table table(Row(7, 5));
        UseNoBuyIn(isNoBuyIn);
        const FirebaseData::LevelCostData& row = FirebaseData::GetLevelCostData(12);
        const auto times = [&](int step) { return int(row.FirstUndoCost * row.ConsecutiveUndoCostMultiplier[step]); };
        const List<int> prices = isNoBuyIn ? List<int>{0, row.UndoCost[0], row.UndoCost[1]}
                                           : List<int>{0, row.FirstUndoCost, times(0), times(1), times(1)};
        Undos() = 1;
        for (const int price : prices) {
            Coins() = price;
            EXPECT_FALSE(ZovoraziUndo::Instance->IsShown());
            Draw(table);
            Undo(table);
            EXPECT_EQ(table.Board().Deck_Cards.Count(), 5);
            EXPECT_EQ(std::pair(Undos(), Coins()), std::pair(0, 0)) << price;
        }
        EXPECT_EQ(table.Rules().UndoCount, prices.Count() - 1);

        Draw(table);
        Undo(table);
        EXPECT_EQ(table.Board().Deck_Cards.Count(), 4);
        EXPECT_EQ(AnalyticsSDK::Reported("game_move").back().Properties.analyticsClass, "coin_purchase_fail");
    }
}

TEST(Undo, QuickTapsTakeBackOneMove) {
    Table table(Row(7, 5));
    Play(table, 0);
    Play(table, 1);
    const int owned = Undos();
    for (int taps = 0; taps < 3; taps++) {
        ZovoraziUndo::Instance->OnUndoButtonClick();
        table.game.Pass(0.2);
    }
    Rest(table);
    EXPECT_EQ(table.Board().GetMapCardCount(), 6);
    EXPECT_EQ(Undos(), owned - 1);
    const EventProperties done = AnalyticsSDK::Reported("game_action").back().Properties;
    EXPECT_EQ(fmt::format("{} {} {}", *done.kingdom, *done.phylum, *done.value3),
              "power_move undo " + table.At(1)->GetCardCode());
}

TEST(Undo, TheFullMetersRewardGoesBackAndIsOfferedAgain) {
    for (const auto [kind, value] :
         {std::pair{StreakReward::Coins, 40}, {StreakReward::ExtraCards, 3}, {StreakReward::WildCard, 1}}) {
        Table table(Row(7, 5));
        FillMeter(table, kind, value);
        const auto gain = [&] { return std::pair(table.Board().Deck_Cards.Count(), Wallet::Instance->walletValue); };
        const std::pair rewarded = gain();
        const int next = OnMeter().ID;

        Undo(table);
        table.game.Picture(fmt::format("undo-reward-{}.png", int(kind)));
        EXPECT_EQ(table.Board().Deck_Cards.Count(), 5);
        EXPECT_EQ(std::pair(StreakMeter::Instance->Streak, StreakMeter::Instance->Streak_Total), std::pair(4, 0));
        EXPECT_EQ(std::pair(OnMeter().ID.Get(), OnMeter().Value.Get()), std::pair(int(kind), value));

        Play(table, 4);
        EXPECT_EQ(gain(), rewarded);
        EXPECT_EQ(OnMeter().ID, next);
    }
}

TEST(Undo, ARewardOfCardsTakesWhatThereIs) {
    Table table(Row(7, 1));
    FillMeter(table, StreakReward::ExtraCards, 3);
    for (int i = 1; i < 4; i++) table.Board().Deck_Cards[i]->Set_Wild_Card();
    Undo(table);
    EXPECT_EQ(table.Board().Deck_Cards.Count(), 3);
    EXPECT_TRUE(table.At(4)->IsOnTable());
}

TEST(Undo, ADrawThatBrokeARunOfFourGivesNoFullMeterBack) {
    Table table(Row(7, 5));
    for (int slot = 0; slot < 4; slot++) Play(table, slot);
    Draw(table);
    Undo(table);
    EXPECT_EQ(std::pair(StreakMeter::Instance->Streak, StreakMeter::Instance->Streak_Total), std::pair(4, 0));
}

TEST(Undo, ABoughtWildCardIsOwnedAfterwards) {
    Table table(Row(7, 5));
    Wilds() = 0;
    Rest(table);
    PlayWild(table);
    const int coins = Coins();
    Undo(table);
    EXPECT_EQ(std::pair(Wilds(), Coins()), std::pair(1, coins));
    ServerConfig::Instance->ServerData = SavedRecord::ReadLocal();
    EXPECT_EQ(Wilds(), 1) << "if the game ended now";
    EXPECT_EQ(table.Rules().Power_Used_Count, 0);
    EXPECT_EQ(table.Board().Wild_Card_Parent->ChildCount(), 1);
    PlayWild(table);
    EXPECT_TRUE(table.Waste().Is_WildCard);
}

TEST(Undo, PlusCardsGoBackWithTheMatchThatUncoveredThemForOneUndo) {
    Table table{std::string(OverPlusCards)};
    Play(table, 2);
    ASSERT_EQ(table.Board().Deck_Cards.Count(), 8);
    const int owned = Undos();
    Undo(table);
    EXPECT_EQ(table.Board().Deck_Cards.Count(), 3);
    EXPECT_EQ(table.Board().GetMapCardCount(), 4);
    EXPECT_EQ(Undos(), owned - 1);
    Play(table, 2);
    EXPECT_EQ(table.Board().Deck_Cards.Count(), 8);
}

TEST(Undo, APlusCardWhoseMatchCannotFollowDoesNotLockTheLevel) {
    Table table{std::string(OverPlusCards)};
    Play(table, 2);
    // As after a pirate's theft: too few are left for both.
    for (List<Ref<Card>>& talon = table.Board().Deck_Cards; talon.Count() > 4; talon.pop_back())
        SceneObject::Destroy(talon.back()->Object());
    Undo(table);
    EXPECT_FALSE(UndoManager::Instance->IsUndoing());
    EXPECT_EQ(table.Board().GetMapCardCount(), 1);
    EXPECT_EQ(table.Board().Deck_Cards.Count(), 4);
}

TEST(Undo, AFailureOnTheWayDoesNotLockTheLevel) {
    Problems::Expect("UndoManager.pop");
    Table table(Row(7, 5));
    Play(table, 0);
    table.game.Tap("UndoBtn");
    SceneObject::Destroy(table.At(0)->Shadow->Object());
    Rest(table);
    EXPECT_FALSE(UndoManager::Instance->IsUndoing());
}
