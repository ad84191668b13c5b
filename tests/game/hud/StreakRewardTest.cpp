#include <gtest/gtest.h>

#include <cmath>
#include <vector>

#include "engine/content/Templates.h"
#include "engine/data/Json.h"
#include "engine/data/Problem.h"
#include "engine/ui/Graphic.h"
#include "game/attempt/GivingUp.h"
#include "game/hud/StreakMeter.h"
#include "game/match/StreakReward.h"
#include "game/match/StreakRewardCoin.h"
#include "game/match/StreakRewardManager.h"
#include "game/playerdata/FirebaseConfig.h"
#include "game/playerdata/remoteconfig/StaticRemoteData.h"
#include "game/specials/undo/ZovoraziUndo.h"
#include "tests/game/board/Table.h"

// The meter's reward is this one, whatever was drawn.
static void Offer(StreakReward::Kind kind, int value) {
    StreakRewardManager& rewards = *StreakRewardManager::Instance;
    SceneObject::Destroy(rewards.Current_Reward);
    rewards.Current_Reward = Templates::Make(rewards.Rewards.Get()[kind], rewards.Rewards_Parent);
    rewards.Current_Reward->Get<StreakReward>()->SetNewRewardData(value);
}

// Six cards that can be played one after the other
static constexpr auto Row =
    R"json("NumOfCards": 6, "CardPosition": ["(-300,0)", "(-180,0)", "(-60,0)", "(60,0)", "(180,0)", "(300,0)"],
    "CardRotation": [0, 0, 0, 0, 0, 0], "MapSequence": [1, 2, 3, 4, 5, 6], "NumberOfDeckCards": 12, "DeckFirstCard": 0)json";

static void FillMeter(Table& table) {
    for (int cards = 0; cards < 5; cards++) {
        ASSERT_TRUE(table.PlayHint());
        table.game.Pass(0.3);
    }
}

TEST(StreakReward, CardsLandInTheTalon) {
    struct Case {
        StreakReward::Kind kind;
        int value;
    };
    for (const Case& reward : {Case{StreakReward::ExtraCards, 3}, Case{StreakReward::WildCard, 1}}) {
        Table table{std::string(Row)};
        const int talon = table.Board().Deck_Cards.Count();
        Offer(reward.kind, reward.value);
        FillMeter(table);
        const std::string name = "reward-" + std::to_string(reward.kind);
        for (int i = 1; i <= 6; i++) {
            table.game.Picture(name + "-" + std::to_string(i) + ".png");
            table.game.Pass(0.25);
        }
        EXPECT_TRUE(table.game.Until([&] { return !StreakRewardManager::Instance->isStreakAnimRunning(); }, 5));
        table.game.Pass(1);
        table.game.Picture(name + "-7.png");
        EXPECT_EQ(table.Board().Deck_Cards.Count(), talon + reward.value);
        int wild = 0;
        for (const Ref<Card>& card : table.Board().Deck_Cards) wild += card->Is_WildCard;
        EXPECT_EQ(wild, reward.kind == StreakReward::WildCard);
        EXPECT_TRUE(table.IsReady());
        table.Draw();
        table.game.Pass(1);
        EXPECT_EQ(table.Board().Deck_Cards.Count(), talon + reward.value - 1);
    }
}

TEST(StreakReward, CardsFlyDownWithoutAJump) {
    Table table{std::string(Row)};
    Offer(StreakReward::ExtraCards, 3);
    const int talon = table.Board().Deck_Cards.Count();
    FillMeter(table);
    ASSERT_TRUE(table.game.Until([&] { return table.Board().Deck_Cards.Count() == talon + 3; }, 5));
    table.game.Pass(0.1);
    const auto heights = [&] {
        std::vector<float> all;
        for (const Ref<Card>& card : table.Board().Deck_Cards) all.push_back(card->Object().WorldPosition().y);
        return all;
    };
    float farthest = 0;
    for (std::vector<float> last = heights(), now; StreakRewardManager::Instance->isStreakAnimRunning(); last = now) {
        table.game.Pass(1 / 60.0);
        now = heights();
        for (size_t i = 0; i < now.size(); i++) farthest = std::max(farthest, std::abs(now[i] - last[i]));
    }
    EXPECT_LT(farthest, 100);
}

// The talon is put in order once for each of them, and by then a quick player draws again.
TEST(StreakReward, CardsThatHaveLandedDontLetADrawBeUndoneHalfway) {
    Table table{std::string(Row)};
    Offer(StreakReward::ExtraCards, 3);
    FillMeter(table);
    for (int frame = 0; frame < 240; frame++) {
        if (table.Rules().isDeckCardClick)
            ZovoraziUndo::Instance->OnUndoButtonClick();
        else
            table.Draw();
        table.game.Pass(1 / 60.0);
    }
    EXPECT_TRUE(table.game.Until([&] { return table.IsReady(); }, 5));
}

TEST(StreakReward, NoPlusCardWaitsForItInALevelThatIsBeingLeft) {
    Table table(std::string(Row) + R"(,"DependedOn":[{"index":5,"depend":[4]}],"PlusCards":[{"index":5,"Value":2}])");
    Offer(StreakReward::ExtraCards, 3);
    FillMeter(table);
    table.game.Pass(0.9);
    ASSERT_TRUE(StreakRewardManager::Instance->isStreakAnimRunning());
    const Ref<BoardManager> board = BoardManager::Instance;
    GivingUp::Instance->OnExitButtonClick(true, false);
    EXPECT_TRUE(table.game.Until([&] { return !board || !table.At(5)->IsOnTable(); }, 10));
    EXPECT_FALSE(board) << "the plus card flew off";
}

// After an undo the reward is offered again, and then the one that was next.
TEST(StreakReward, UndoneRewardsComeBackInTheirOrder) {
    Table table(12);
    StreakRewardManager& rewards = *StreakRewardManager::Instance;
    const Ref<SceneObject> second = rewards.Current_Reward, third = rewards.Next_Reward;
    rewards.AddNextRewardInQueue();
    EXPECT_EQ(rewards.Next_Reward, second);
    rewards.Current_Reward = Templates::Make(rewards.Rewards.Get()[0], rewards.Rewards_Parent);
    rewards.GetNewReward();
    EXPECT_EQ(rewards.Current_Reward, second);
    EXPECT_EQ(rewards.Next_Reward, third);
}

TEST(StreakReward, EarlyLevelsPayCoins) {
    Table table(10);
    for (int i = 0; i < 40; i++) {
        EXPECT_EQ(StreakRewardManager::Instance->Current_Reward->Get<StreakReward>()->ID, StreakReward::Coins);
        StreakRewardManager::Instance->GetNewReward();
    }
}

TEST(StreakReward, CoinsBendToOneSideAndThenToTheOther) {
    const auto way = StreakRewardCoin::GetPoints({0, 0, 0}, {100, 0, 0}, 61, 0.05f, 0.05f, true);
    EXPECT_EQ(way.front().x, 0);
    EXPECT_FLOAT_EQ(way.back().x, 100);
    EXPECT_NEAR(way.back().y, 0, 1e-4);
    EXPECT_LT(way[15].y, -1);
    EXPECT_GT(way[45].y, 1);
    for (const Vector3& place : StreakRewardCoin::GetPoints({7, 0, 0}, {7, 90, 0}, 9, 1, 1, true)) EXPECT_EQ(place.x, 7);
}

// The remote config says from which level on there is a meter: from the first one, if it has no tutorial for it.
TEST(StreakReward, ComesAtItsEndOnEveryLevelThatHasAMeter) {
    Problems::Expect("HasFTUEInLevel");  // what these lists lack is reported
    for (const char* list : {"null", "[]", R"([{"FtueName":"STREAK_INTRO","Level":2}])"}) {
        Table table(
            2, [=] { FromJson(std::string(R"({"FTUEConfigV2":)") + list + "}", *FirebaseConfig::Instance->FirebaseStaticData); });
        const bool hasMeter = list != std::string("null");
        EXPECT_EQ(StreakMeter::Instance->Streaks->Object().IsActiveInScene(), hasMeter) << list;
        FillMeter(table);
        EXPECT_EQ(StreakRewardManager::Instance->isStreakAnimRunning(), hasMeter);
        EXPECT_TRUE(table.game.Until([] { return !StreakRewardManager::Instance->isStreakAnimRunning(); }, 5)) << list;
        EXPECT_TRUE(table.PlayToTheEnd());
    }
}
