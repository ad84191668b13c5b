#include "engine/Engine.h"
#include "game/attempt/GameStateData.h"
#include "game/attempt/GameStateManager.h"
#include "game/attempt/OutOfMoves.h"
#include "game/attempt/PlayOnOffer.h"
#include "game/screens/InputController.h"
#include "game/specials/lock/TrapLock.h"
#include "game/specials/train/TrainLevel.h"
#include "tests/Payloads.h"
#include "tests/game/hud/Finger.h"
#include "tests/game/specials/Powers.h"
#include "tests/game/specials/Spread.h"
#include "tests/game/store/Shopping.h"

// Where two specials, or a special and a hasty player, once got in each other's way.

using namespace Powers;

namespace {

const std::string Tied = R"("RoapCards":[{"FirstIndex":1,"SecondIndex":0}])";

std::string ThenATableOf(const std::string& layout) { return R"(,"ExtraSegments":[{)" + layout + "}]"; }

void RideOn(Table& table) {
    ASSERT_TRUE(table.game.Until(
        [&] { return TrainLevel::Instance->CurrentTrainSegment == 2 && !TrainLevel::Instance->IsBetweenSegments; }, 20));
    table.game.Pass(3);
}

}

TEST(MixedFaults, TheTalonServesOnAfterATrainsTableEndsWithABomb) {
    Table table(OnAnAce({2}, R"("BC":[{"index":0,"maxMoves":5}])" + ThenATableOf(Spread({9}))));
    Rest(table);
    PlaySlot(table, 0);
    RideOn(table);
    Draw(table);
    EXPECT_EQ(table.Board().Deck_Cards.Count(), 4);
}

TEST(MixedFaults, TheLastCardLandsAlsoWhenAPlusCardArrivesInTheSameFrame) {
    Table table(OnAnAce({2}, ThenATableOf(Spread({9})).substr(1)));
    Rest(table);
    table.Tap(*table.At(0));
    ASSERT_TRUE(table.game.Until([&] { return table.Board().IsLevelComplete(); }));
    table.Board().CheckIfAllMapCardsCompleted();
    RideOn(table);
    EXPECT_LT(Vector2(table.Waste().Object().Position()).Length(), 1);
}

TEST(MixedFaults, NothingOfTheNextTableIsPlayedInPlaceOfTheLastWildCard) {
    Table table(OnAnAce({2, 5}, R"("WildCards":[1])" + ThenATableOf(Spread({9, 4}))));
    PlaySlot(table, 0, 0.2);
    PlaySlot(table, 1);
    RideOn(table);
    EXPECT_EQ(table.Board().GetMapCardCount(), 2);
}

TEST(MixedFaults, NoTapCountsWhileTheOfferComesAtALaterStation) {
    Table table(Spread({2}, R"("NumberOfDeckCards":1,"DeckFirstCard":0)" + ThenATableOf(Spread({9}))),
                [] { Player().IsExtraCardsActivated = true; });
    PlaySlot(table, 0);
    const std::string& banner = OutOfMoves::Instance->currentRunningAnimation;
    ASSERT_TRUE(table.game.Until([&] { return !banner.empty(); }, 20));
    table.game.Until([&] { return InputController::CanInput; });
    EXPECT_TRUE(PlayOnOffer::Instance->WantToContinueCanvas->IsActive());
}

TEST(MixedFaults, NoMenuCoversTheWinAfterTheLastShieldBreaks) {
    const std::string table =
        OnAnAce({2, 3, 4, 9}, R"("GBC":[{"index":3,"Value":1}],)"
                              R"("GC":[{"index":0,"Value":3},{"index":1,"Value":3},{"index":2,"Value":3}])");
    for (const bool isTrain : {false, true}) {
        Table level(table + (isTrain ? ThenATableOf(Spread({9})) : ""));
        for (int slot : {0, 1}) Play(level, slot);
        PlaySlot(level, 2, 0.8);
        level.game.Tap("PauseBtn");
        level.game.Pass(0.5);
        ASSERT_TRUE(level.game.Sees("PauseGame"));
        if (isTrain)
            RideOn(level);
        else
            ASSERT_TRUE(level.game.Until([&] { return level.game.Sees("Win"); }, 30));
        EXPECT_FALSE(level.game.Sees("PauseGame"));
        if (isTrain) level.game.Tap("PauseBtn");
    }
}

TEST(MixedFaults, TheOfferToPlayOnTakesThePlaceOfTheQuestionWhetherToGiveUp) {
    Table table(Spread({2, 3, 4, 5, 6, 12}, R"("NumberOfDeckCards":2,"DeckFirstCard":0,"TalonSequence":[8])"), [] {
        UseNoBuyIn(true);
        Player().IsExtraCardsActivated = true;
    });
    for (int slot : {0, 1, 2, 3}) Play(table, slot);
    PlaySlot(table, 4, 0.5);  // the meter is full, and its reward on its way
    table.Draw();
    ASSERT_TRUE(table.game.Until([&] { return table.game.Back(), table.game.Sees("PauseGame"); }, 2));
    table.game.Pass(0.3);
    table.game.Tap("pauseGiveUpBtn");
    ASSERT_TRUE(table.game.Until([&] { return table.game.Sees("LeaveGame"); }, 2));
    ASSERT_TRUE(table.game.Until([&] { return table.game.Sees("WantToContinueCanvas"); }, 20));
    EXPECT_FALSE(table.game.Sees("LeaveGame"));
}

TEST(MixedFaults, TheOfferToPlayOnWaitsUntilTheStoreIsLeft) {
    Table table(Spread({2, 3, 4, 5, 6, 12}, R"("NumberOfDeckCards":2,"DeckFirstCard":0,"TalonSequence":[8])"), [] {
        UseNoBuyIn(true);
        Player().IsExtraCardsActivated = true;
    });
    Shopping::SetUpStore(table.game);
    for (int slot : {0, 1, 2, 3}) Play(table, slot);
    PlaySlot(table, 4, 0.5);
    table.Draw();
    ASSERT_TRUE(table.game.Until([&] { return TapIfReached(table, "Coins"), table.game.Sees("Store"); }, 3));
    table.game.Pass(10);
    EXPECT_FALSE(table.game.Sees("WantToContinueCanvas"));
    Shopping::LeaveStore(table.game);
    EXPECT_TRUE(table.game.Until([&] { return table.game.Sees("WantToContinueCanvas"); }));
}

TEST(MixedFaults, ABombThatRunsOutClosesThePauseMenu) {
    Table table(OnAnAce({9, 9}, R"("BC":[{"index":0,"maxMoves":1}])"), [] { UseNoBuyIn(true); });
    Rest(table);
    table.Draw();
    EXPECT_TRUE(table.game.Until([&] { return table.game.Back(), table.game.Sees("PauseGame"); }, 0.3));
    EXPECT_TRUE(table.game.Until([&] { return table.game.Sees("BombRevive"); }));
    EXPECT_FALSE(table.game.Sees("PauseGame"));
}

TEST(MixedFaults, ABombThatRunsOutWaitsUntilTheStoreIsLeft) {
    Table table(OnAnAce({9, 9}, R"("BC":[{"index":0,"maxMoves":1}])"), [] { UseNoBuyIn(true); });
    Shopping::SetUpStore(table.game);
    Rest(table);
    table.Draw();
    ASSERT_TRUE(table.game.Until([&] { return TapIfReached(table, "Coins"), table.game.Sees("Store"); }, 0.3));
    table.game.Pass(5);
    EXPECT_FALSE(table.game.Sees("BombRevive"));
    Shopping::LeaveStore(table.game);
    EXPECT_TRUE(table.game.Until([&] { return table.game.Sees("BombRevive"); }));
}

TEST(MixedFaults, UndoLeavesAShieldAloneThatBrokeUnderTheCard) {
    Table table(OnAnAce({2, 3, 4, 9, 5, 9}, R"("GBC":[{"index":3,"Value":1}],"DependedOn":[{"index":3,"depend":[4]}],)"
                                            R"("GC":[{"index":0,"Value":3},{"index":1,"Value":3},{"index":2,"Value":3}])"));
    for (int slot : {0, 1, 2, 4}) Play(table, slot);
    Undos() = 1;
    Undo(table);
    EXPECT_TRUE(table.At(4)->IsOnTable());
    EXPECT_FALSE(table.At(3)->Is_Folded);
}

TEST(MixedFaults, NoDrawComesBetweenTheCardsOfARope) {
    Table table(OnAnAce({2, 9, 5}, Tied));
    Rest(table);
    table.Tap(*table.At(0));
    while (table.Board().Deck_Cards.Count() == 5) table.Draw();
    Rest(table);
    const List<Ref<Card>>& pile = table.Board().Current_Cards;
    EXPECT_EQ(pile[1], table.At(0));
    EXPECT_EQ(pile[2], table.At(1));
    EXPECT_EQ(&table.Waste(), pile[3].Get());
}

TEST(MixedFaults, ADrawRightAfterAMatchLiesOnTop) {
    Table table(OnAnAce({2, 9}, ""));
    table.Tap(*table.At(0));
    while (table.Board().Deck_Cards.Count() == 5) table.Draw();
    Rest(table);
    EXPECT_EQ(table.Board().Current_Cards[1], table.At(0));
    EXPECT_EQ(&table.Waste(), table.Board().Current_Cards[2].Get());
}

TEST(MixedFaults, AWildCardDoesntSlipOntoThePileThatOpensALock) {
    Table table(OnAnAce({2, 9}, R"("LockedCards":[0])"), [] { Wilds() = 1; });
    Rest(table);
    table.Tap(*table.At(0));
    PlayWild(table);
    EXPECT_FALSE(table.At(0)->Get<TrapLock>());
    EXPECT_EQ(Wilds(), 1);
}

TEST(MixedFaults, AWildCardThatLandsDoesntFreeTheRopeBehindIt) {
    Table table(OnAnAce({5, 6, 9, 9}, Tied), [] { Wilds() = 1; });
    Rest(table);
    table.Tap(*table.Board().Wild_Card_Parent->Child(0)->Get<Card>());
    table.game.Pass(0.3);
    table.Tap(*table.At(0));
    for (int frame = 0; frame < 90; frame++) table.Tap(*table.At(1));
    Rest(table);
    EXPECT_EQ(table.Board().Current_Cards.Count(), 4);
    EXPECT_EQ(table.Rules().moveNumber, 4);
}

TEST(MixedFaults, NoOfferComesWhileAMoveIsLeftOrOnItsWay) {
    const auto lastCard = [](const List<int>& ranks, const std::string& more) {
        return Spread(ranks, more) + R"(,"NumberOfDeckCards":1,"DeckFirstCard":0)";
    };
    const std::pair<const char*, std::string> cases[] = {
        {"a rope's second card", lastCard({2, 9, 10}, Tied)},
        {"a cloth over a wild card",
         lastCard({2, 9, 7}, R"("WildCards":[1],"ColorCards":[{"index":1,"Value":2}],"CSM":[{"Index":0,"Suit":2}])")},
        {"a key and a door under another pair",
         lastCard({2, 7, 7, 7, 7, 3},
                  R"("DependedOn":[{"index":1,"depend":[0]},{"index":3,"depend":[1]},{"index":4,"depend":[2]},)"
                  R"({"index":5,"depend":[3]}],"FishCards":[{"index":1,"Value":1},{"index":2,"Value":2},)"
                  R"({"index":3,"Value":1},{"index":4,"Value":2}])")},
        {"fire on the next table", lastCard({2}, "") + ThenATableOf(Spread({9, 7}, R"("FreezeCard":[0])"))},
    };
    for (const auto& [what, layout] : cases) {
        Table table(layout, [] { Player().IsExtraCardsActivated = true; });
        Rest(table);
        PlaySlot(table, 0, 20);
        EXPECT_FALSE(table.game.Sees("WantToContinueCanvas")) << what;
    }
}

TEST(MixedFaults, APlusCardGivesItsCardsAgainWhenUndoLeavesItOpen) {
    Table table(OnAnAce({9, 9, 2, 9}, Tied + R"(,"DependedOn":[{"index":3,"depend":[2]}],"PlusCards":[{"index":3,"Value":2}])"));
    Rest(table);
    PlaySlot(table, 2, 0.2);
    Draw(table);  // while the plus card waits
    Undos() = 1;
    Undo(table);
    EXPECT_FALSE(table.At(2)->IsOnTable());
    EXPECT_FALSE(table.At(3)->IsOnTable());
    EXPECT_EQ(table.Board().Deck_Cards.Count(), 5 + 2);
}

TEST(MixedFaults, APlusCardKeepsItsCardsWhenTheLevelIsLeftInItsFlight) {
    Table table(OnAnAce(
        {2, 9, 9}, R"("DependedOn":[{"index":1,"depend":[0]}],"PlusCards":[{"index":1,"Value":2}])" + ThenATableOf(Spread({9}))));
    PlaySlot(table, 0, 0.3);
    ASSERT_FALSE(table.At(1)->IsOnTable());
    Engine::Pause(true);
    const GameStateData inFlight = *GameStateManager::GetData();
    EXPECT_EQ(inFlight.BoardCards.Count(), 2);
    EXPECT_EQ(inFlight.TalonCards.Count(), 5);
    EXPECT_EQ(inFlight.TrainLevelTotalTracksCollected, 0);
    Engine::Pause(false);
    Rest(table);
    Engine::Pause(true);
    const GameStateData landed = *GameStateManager::GetData();
    EXPECT_EQ(landed.BoardCards.Count(), 1);
    EXPECT_EQ(landed.TalonCards.Count(), 7);
    EXPECT_EQ(landed.TrainLevelTotalTracksCollected, 1);
}

TEST(MixedFaults, TheTalonClosesUpBehindAWindmillThatSetsABombOff) {
    Table table(OnAnAce({9, 9}, R"("BC":[{"index":0,"maxMoves":1}])"));
    Rest(table);
    table.Board().Deck_Cards.back()->SetWindMill();
    table.Draw();
    table.game.Pass(1);
    EXPECT_NEAR(table.Board().Deck_Cards.back()->Object().Position().x, 0, 1);
}

TEST(MixedFaults, ACardLandsBeforeThePileAboveHidesIt) {
    Table table(OnAnAce({2, 3, 4, 5, 6, 7, 8, 1}, ""), [] { Wilds() = 1; });
    Rest(table);
    const auto hurry = [&](Ref<Card> card) {
        for (int frame = 0; frame < 5 && &table.Waste() != card.Get(); frame++) table.Tap(*card);
    };
    for (int slot : {0, 1, 2}) hurry(table.At(slot));
    hurry(table.Board().Wild_Card_Parent->GetBelow<Card>());
    for (int slot : {3, 4, 5}) hurry(table.At(slot));
    Rest(table);
}

TEST(MixedFaults, NoWildCardIsOfferedFromAnEmptySlot) {
    Table table(OnAnAce({9, 9}, ""), [] { Wilds() = 2, Fives() = 0; });
    Rest(table);
    ASSERT_TRUE(table.Rules().ShouldShowWildCardOption());
    table.Tap(*table.Board().Wild_Card_Parent->GetBelow<Card>());
    table.game.Pass(0.1);
    EXPECT_FALSE(table.Rules().ShouldShowWildCardOption());
}

TEST(MixedFaults, TheOfferComesAgainWhenTheOnlyMoveIsUndone) {
    Table table(Spread({9, 9}, R"("NumberOfDeckCards":1,"DeckFirstCard":0)"), [] {
        Player().IsExtraCardsActivated = true;
        Wilds() = Undos() = 2, Fives() = 0;
    });
    ASSERT_TRUE(table.game.Until([&] { return table.game.Sees("WildCardButton"); }));
    table.game.Pass(1);
    table.game.Tap("WildCardButton");
    table.game.Pass(3);
    table.game.Tap("UndoBtn");
    EXPECT_TRUE(table.game.Until([&] { return table.game.Sees("WantToContinueCanvas"); }));
}

TEST(MixedFaults, ALockWaitsForACardThatCutsAKite) {
    Table table(OnAnAce({2, 3, 9},
                        R"("LockedCards":[1],"CSM":[{"Index":0,"Suit":2}],)"
                        R"("kb":[{"ct":"_2x2","cp":[300,0],"kbc":[2],"kbk":[{"pos":[0,0],"tp":"suit","val":"Hearts"}]}])"));
    Rest(table);
    PlaySlot(table, 0, 0.05);
    Play(table, 1);
    EXPECT_FALSE(table.At(1)->Get<TrapLock>());
}

TEST(MixedFaults, ALevelThatIsLeftAtOnceGoesOnWithItsFirstMove) {
    for (const bool isBack : {false, true})
        Game::Live(
            [=](Game& game) {
                Table table(game, 12, [] { UseNoBuyIn(true); });
                EXPECT_EQ(table.Rules().moveNumber, 1) << isBack;
                Engine::Pause(true);
            },
            Table::Persistent);
}

TEST(MixedFaults, AKeyStaysUnderItsCloudWhenAWideTableIsResumed) {
    const std::string wide = R"json(
        "NumOfCards":4,"CardPosition":["(-580,0)","(-100,0)","(900,0)","(20,0)"],"CardRotation":[0,0,0,0],"MapSequence":[1,5,6,8],
        "NumberOfDeckCards":6,"DeckFirstCard":0,"IsScrollableLevel":true,"FishCards":[{"index":2,"Value":1},{"index":1,"Value":2}],
        "kb":[{"ct":"_2x2","cp":[900,0],"kbc":[2],"kbk":[{"pos":[0,0],"tp":"rank","val":"12"}]}])json";
    for (const bool isBack : {false, true})
        Game::Live(
            [=](Game& game) {
                Table table(game, wide, [] { UseNoBuyIn(true); });
                if (!isBack) PlaySlot(table, 0, 2);
                Rest(table);
                EXPECT_FALSE(table.At(2)->IsOutsideOfViewArea);
                EXPECT_EQ(table.Board().GetMapCardCount(), 3) << isBack;
                Engine::Pause(true);
            },
            Table::Persistent);
}
