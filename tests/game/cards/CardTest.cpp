#include "game/cards/Card.h"

#include <gtest/gtest.h>

#include "engine/data/Problem.h"
#include "game/analytics/AnalyticsSDK.h"
#include "game/attempt/GameStateData.h"
#include "game/board/LevelMapData.h"
#include "game/cards/CardsManager.h"
#include "game/specials/bomb/Bomb.h"
#include "game/specials/drape/Drape.h"
#include "game/specials/fish/Fish.h"
#include "game/specials/gem/Shield.h"
#include "game/specials/lock/TrapLock.h"
#include "game/specials/mirror/Mirror.h"
#include "game/specials/pirate/Pirate.h"
#include "game/specials/pluscards/Plus.h"
#include "game/specials/updown/UpDown.h"
#include "tests/game/board/Table.h"

namespace {

struct CardTest : testing::Test {
    Table table{R"json("NumOfCards": 1, "CardPosition": ["(0,0)"], "CardRotation": [0], "NumberOfDeckCards": 3)json"};
    Card& card = *CardsManager::Instance->GetCard(table.Board().Animation_Parent);
};

}

TEST_F(CardTest, BecomesTheCardOfItsValue) {
    card.SetCardData(27, 1, 2, 0, 0, 3);
    EXPECT_EQ(card.Name(), "Hearts-2");
    EXPECT_EQ(card.Manipulation, 1) << "a level without values leaves them to the difficulty";
    table.Board().tableCardsDefined = true;
    card.SetCardData(27, 0, 0, 0, 0, 0);
    EXPECT_EQ(card.Card_Number(), 2);
    EXPECT_EQ(card.Manipulation, 0);
    card.SetCardData(-2, 0, 0, 0, 0, 0);
    EXPECT_EQ(card.Manipulation, 1);
    EXPECT_GE(card.Card_Number(), 1);
}

TEST_F(CardTest, KeepsItsRankWhenGivenAnImpossibleOne) {
    Problems::Expect("negative Card_Number");
    card.SetCardData(27, 0, 0, 0, 0, 0);
    card.SetCard_Number(-1);
    EXPECT_EQ(card.Card_Number(), 2);
    EXPECT_EQ(AnalyticsSDK::Reported("dev_exception_event").back().Properties.kingdom, "negative Card_Number");
}

TEST_F(CardTest, ItsCodeTellsSlotSuitAndRank) {
    card.Card_Index = 12;
    card.Card_Type = 2;
    card.SetCard_Number(7);
    EXPECT_EQ(card.GetCardCode(), "12_H7");
    card.Set_Wild_Card();
    EXPECT_EQ(card.GetCardCode(), "12_W14");
    card.wildCardType = WildCardType::Red;
    EXPECT_EQ(card.GetCardCode(), "12_R14");
    Special::On<Fish>(card);
    EXPECT_EQ(card.GetCardCode(), "12_ZZ");
}

TEST_F(CardTest, NamesItsObstacleByTheFirstThatCounts) {
    struct Case {
        Obstacle code;
        const char* name;
        std::function<void(Card&)> make;
    };
    const Case cases[] = {
        {Obstacle::LOCKED, "trap_card", [](Card& c) { Special::On<TrapLock>(c), Special::On<UpDown>(c); }},
        {Obstacle::COLOR_SUIT, "suit_drape",
         [](Card& c) { Special::On<TrapLock>(c), Special::On<Drape>(c).colorCardType = ColorCardTypes::Clubs; }},
        {Obstacle::COLOR, "colour_drape", [](Card& c) { Special::On<Drape>(c).colorCardType = ColorCardTypes::ClubsandSpades; }},
        {Obstacle::BOMB, "counter_bomb_card", [](Card& c) { Special::On<Bomb>(c), Special::On<Pirate>(c); }},
        {Obstacle::TINT_DOUBLE, "tint_double_value_cards", [](Card& c) { c.IsTintCard = c.Has_DoubleValue = true; }},
        {Obstacle::NONE, "mirror_card", [](Card& c) { Special::On<Mirror>(c).isMirrorCardActivated = true; }},
        {Obstacle::NONE, "shield_gem", [](Card& c) { Special::On<Shield>(c); }},
        {Obstacle::ROPE, "rope", [](Card& c) { c.IsRope = true; }},
    };
    for (const Case& one : cases) {
        Card& fresh = *CardsManager::Instance->GetCard(table.Board().Animation_Parent);
        EXPECT_FALSE(fresh.GetObstacleName());
        one.make(fresh);
        EXPECT_EQ(fresh.GetObstacle(), one.code) << one.name;
        EXPECT_EQ(fresh.GetObstacleName(), one.name);
    }
}

TEST_F(CardTest, IsAPlainCardAgainAfterAReset) {
    Plus::Set_Card_As_Plus_Card(card, 2);
    Special::On<TrapLock>(card);
    Special::On<Pirate>(card);
    card.IsTintCard = card.IsRope = card.IsOutsideOfViewArea = true;
    Special::On<Shield>(card);
    card.Depended_On = {1, 2};
    card.Reset();
    EXPECT_FALSE(card.GetObstacleName());
    EXPECT_FALSE(card.Get<Plus>());
    EXPECT_TRUE(card.Depended_On.empty());
}

TEST_F(CardTest, AnImpossibleValueIsMendedBeforeItIsShown) {
    Problems::Expect("ValidateCardSprite");
    card.Card_Type = 1;
    card.SetCard_Number(0);
    card.SetCardSprite(false);
    EXPECT_GE(card.Card_Number(), 1);
    EXPECT_LE(card.Card_Number(), 13);
}

TEST_F(CardTest, ComesBackFromAnInterruptedLevel) {
    card.RestoreHeadCard({.CardNumber = 14, .CardSuitType = 1});
    EXPECT_EQ(card.Card_Number(), 13);
    EXPECT_TRUE(card.Is_Revealed);
    card.RestoreCard({.CardNumber = 5, .CardSuitType = 3, .CardIndex = 8, .IsRevealed = false});
    EXPECT_EQ(card.GetCardCode(), "8_C5");
}
