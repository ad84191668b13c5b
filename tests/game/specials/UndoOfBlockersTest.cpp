#include "game/cards/ThemeManager.h"
#include "game/hud/StreakMeter.h"
#include "game/playerdata/ServerDataConfig.h"
#include "game/playerdata/record/PowersData.h"
#include "game/specials/bomb/Bomb.h"
#include "game/specials/drape/Drape.h"
#include "game/specials/freeze/Ice.h"
#include "game/specials/lock/TrapLock.h"
#include "game/specials/mirror/Mirror.h"
#include "game/specials/pirate/Pirate.h"
#include "game/specials/undo/UndoManager.h"
#include "game/specials/updown/UpDown.h"
#include "tests/game/specials/Blockers.h"

static void Undo(BlockerTable& table) {
    ServerDataConfig::UndoData()->Counts = 9;
    EXPECT_TRUE(UndoManager::Instance->Pop(true));
    table.Settle();
}

TEST(UndoOfBlockers, BombsArrowsAndMirrorsGoBackWithEachKindOfMove) {
    BlockerTable table({12, 13, 1, 6}, {1, 9, 5},
                       R"("BC":[{"index":0,"maxMoves":8}],"IncrementalCards":[{"index":1,"Value":1}],"MirrorCards":[2])");
    const auto seen = [&] {
        return fmt::format("{} {} {} {}", table.At(0)->Get<Bomb>()->CurrentTextValue, table.At(1)->Card_Img->Sprite(),
                           table.At(2)->Card_Img->Sprite(), Mirror::IsAtWork(*table.At(2)));
    };
    List<std::string> before{seen()};
    table.Play(3);
    before.Add(seen());
    table.Turn();
    before.Add(seen());
    table.Play(2);
    EXPECT_EQ(table.At(0)->Get<Bomb>()->CurrentTextValue, 5);
    for (int move = 2; move >= 0; move--) {
        Undo(table);
        table.game.Pass(0.8);
        EXPECT_EQ(seen(), before[move]);
    }
}

namespace {

struct Layer {
    const char* layout;
    bool (*isAwake)(const Card&);
};
const Layer specials[] = {
    {R"("LockedCards":[0])", [](const Card& card) { return card.Get<TrapLock>()->Lock->IsActive(); }},
    {R"("BC":[{"index":0,"maxMoves":3}])",
     [](const Card& card) { return card.Get<Bomb>()->Frame->IsActive() || card.Get<Bomb>()->HasBombStarted; }},
    {R"("PirateCard":[0])", [](const Card& card) { return bool(card.Get<Pirate>()->PirateRoutine); }},
    {R"("MirrorCards":[0])", [](const Card& card) { return Mirror::IsAtWork(card); }},
    {R"("IncrementalCards":[{"index":0,"Value":1}])",
     [](const Card& card) { return card.Get<UpDown>()->ArrowBorder->Object().IsActive(); }},
    {R"("ColorCards":[{"index":0,"Value":1}])", [](const Card& card) { return bool(card.Get<Drape>()->colorcard); }},
    {R"("FreezeCard":[0])",
     [](const Card& card) { return card.Get<Ice>()->CloneFreezeCard || BoardManager::Instance->Deck_Cards.Count() > 2; }}};

struct CoveredBlocker : testing::TestWithParam<int> {};

}

TEST_P(CoveredBlocker, SleepsAfterAnUndoAndWakesAnew) {
    const auto& [layout, isAwake] = specials[GetParam()];
    SCOPED_TRACE(layout);
    BlockerTable table({12, 6, 9}, {1, 1, 5}, std::string(layout) + R"(,"DependedOn":[{"index":0,"depend":[1]}])");
    for (int time = 0; time < 2; time++) {
        table.Play(1);
        table.game.Pass(0.5);
        EXPECT_TRUE(isAwake(*table.At(0)));
        Undo(table);
        EXPECT_FALSE(isAwake(*table.At(0)));
        EXPECT_EQ(table.At(0)->Card_Img->Sprite(), "cards/back");
    }
}
INSTANTIATE_TEST_SUITE_P(Each, CoveredBlocker, testing::Range(0, static_cast<int>(std::size(specials))));

// Or an interrupted level would bring it back as another card.
TEST(UndoOfBlockers, AColourWildCardUnderAClothIsPlainUntilItIsUncoveredAnew) {
    BlockerTable table({12, 6, 9}, {1, 1, 5},
                       R"("ColorCards":[{"index":0,"Value":1}],"CW":[{"index":0,"Value":2}],)"
                       R"("DependedOn":[{"index":0,"depend":[1]}])");
    for (int time = 0; time < 2; time++) {
        table.Play(1);
        EXPECT_TRUE(table.At(0)->IsColorWildCard);
        EXPECT_EQ(table.Rank(0), 14);
        Undo(table);
        EXPECT_FALSE(table.At(0)->IsColorWildCard);
        EXPECT_LE(table.Rank(0), 13);
    }
}

TEST(UndoOfBlockers, APlayedPirateComesBackAndSteals) {
    BlockerTable table({6, 12}, {1, 2, 5}, R"("PirateCard":[0])");
    table.Play(0);
    Undo(table);
    table.game.Pass(1);
    EXPECT_TRUE(table.At(0)->Get<Pirate>()->PirateRoutine);
    EXPECT_TRUE(table.game.Until([&] { return table.Talon() == 1; }, 12));
}

TEST(UndoOfBlockers, APirateOnARopeComesBackToo) {
    BlockerTable table({6, 9, 12}, {1, 2, 5}, R"("PirateCard":[0],"RoapCards":[{"FirstIndex":1,"SecondIndex":0}])");
    table.Play(0);
    table.game.Pass(2);
    EXPECT_FALSE(table.At(0)->Get<Pirate>()->PirateRoutine);
    Undo(table);
    EXPECT_TRUE(table.At(0)->Get<Pirate>()->PirateRoutine);
}

TEST(UndoOfBlockers, NothingBeforeALockAClothOrADefusedBombCanBeTakenBack) {
    BlockerTable table({6, 7, 6, 1, 6, 7, 12}, {1, 5},
                       R"("LockedCards":[1],"ColorCards":[{"index":3,"Value":0}],"BC":[{"index":5,"maxMoves":9}])");
    for (int slot : {0, 2, 4}) {
        table.Play(slot);
        ASSERT_FALSE(UndoManager::Instance->Undo_Data_Record.empty());
        Become(*table.Rules().Head_Card, "6S");
        table.Play(slot + 1);
        EXPECT_TRUE(UndoManager::Instance->Undo_Data_Record.empty()) << slot;
    }
}

TEST(UndoOfBlockers, AWildCardGoesBackFromAnEmptyWastePile) {
    BlockerTable table({6, 1, 12}, {5}, R"("LockedCards":[0],"WildCards":[1])");
    table.Play(0);
    table.Play(1);
    EXPECT_TRUE(table.Waste().Is_WildCard);
    Undo(table);
    EXPECT_TRUE(table.Waste().Is_BlankCard);
    EXPECT_TRUE(table.At(1)->IsOnTable());
}

TEST(UndoOfBlockers, TheStreakComesBackWithItsOwnSuitsAfterALockAndACloth) {
    BlockerTable table({6, 7, 6, 1, 12}, {1, 1, 5}, R"("LockedCards":[1],"ColorCards":[{"index":3,"Value":2}])");
    for (int slot : {0, 2}) {
        Become(*table.At(slot), "6H");
        Become(*table.At(slot + 1), "7C");
        table.Play(slot);
        table.Play(slot + 1);
    }
    ASSERT_FALSE(table.At(1)->Get<TrapLock>() || table.At(3)->Get<Drape>());
    table.Turn();
    Undo(table);
    ASSERT_EQ(StreakMeter::Instance->Streak, 2);
    for (int dot : {0, 1})
        EXPECT_EQ(StreakMeter::Instance->StreakDots[dot]->Sprite(), ThemeManager::Instance->GetStreakCardIcon(2)) << dot;
}
