#include <fmt/format.h>

#include <array>
#include <cstdio>

#include "engine/content/Templates.h"
#include "engine/data/Files.h"
#include "engine/data/Json.h"
#include "engine/data/Preferences.h"
#include "game/attempt/GameStateFileHandler.h"
#include "game/attempt/GameStateHelper.h"
#include "game/attempt/GameStateManager.h"
#include "game/foundation/constants/PreferenceKeys.h"
#include "game/hud/StreakMeter.h"
#include "game/hud/Wallet.h"
#include "game/match/StreakReward.h"
#include "game/match/StreakRewardManager.h"
#include "game/match/TalonCardManipulation.h"
#include "game/playerdata/ServerConfig.h"
#include "game/playerdata/record/CurrentUpdatedData.h"
#include "game/playerdata/record/UserLevelPlayData.h"
#include "game/specials/basket/BalloonBasketGameLevelUI.h"
#include "game/specials/basket/BalloonView.h"
#include "game/specials/bomb/Bomb.h"
#include "game/specials/bomb/Bombs.h"
#include "game/specials/freeze/FireCard.h"
#include "tests/Payloads.h"
#include "tests/game/attempt/LevelReader.h"
#include "tests/game/attempt/Seen.h"
#include "tests/game/specials/Powers.h"
#include "tests/game/specials/Spread.h"

// A level may be put away in the middle of anything. It comes back as it was before the move or as it is after it, and whatever
// the move pays or costs is there once.

using namespace Powers;
using namespace Constants::PlayerPrefsKeys;

namespace {

// ---- What a player who leaves now finds again ----

using Kept = std::array<std::string, 3>;  // the level, what it did for live events, and what the player owns

Kept Leave() {
    GameStateManager::SaveData();
    Preferences::SetInt(GAME_STATE_SAVE_SUCCESS, 0);  // the level goes on
    static const std::int64_t now = GameStateManager::GetData()->SaveStateTime;
    GameStateData saved = *GameStateManager::GetData();
    saved.SaveStateTime = now;
    GameStateFileHandler::WriteToBinaryFile("left", saved);
    return {Files::Read("left").value(), Preferences::GetText(GAME_END_PROGRESS_FOR_SAVE_STATE),
            fmt::format("{} {} {}", Coins(), Undos(), Wilds())};
}

std::string FileOf(int moment, int part) { return fmt::format("left-{}-{}", moment, part); }

void Write(int moment, const Kept& kept) {
    for (int part = 0; part < std::ssize(kept); part++) Files::Write(FileOf(moment, part), kept[part]);
}

void Return(int moment) {
    UseNoBuyIn(true);
    Files::Write("GameState.bin", Files::Read(FileOf(moment, 0)).value());
    Preferences::SetText(GAME_END_PROGRESS_FOR_SAVE_STATE, Files::Read(FileOf(moment, 1)).value());
    Preferences::SetInt(GAME_STATE_SAVE_SUCCESS, 1);
    ServerConfig::Instance->ServerData->CurrentData->AttemptNumber = 1;  // the one that goes on
    std::sscanf(Files::Read(FileOf(moment, 2))->c_str(), "%d %d %d", &Coins(), &Undos(), &Wilds());
}

std::string Standing() {
    return Seen() + SpecialsSeen() +
           fmt::format("\n{} coins won, {} owned, {} undos, {} wild cards\n{}", Wallet::Instance->walletValue, Coins(), Undos(),
                       Wilds(), ToJson(*BoardManager::Instance->LevelPlayData));
}

// ---- Moves ----

struct Case {
    const char* what;
    std::string layout;
    void (*act)(Table&);
    void (*prepare)(Table&) = [](Table&) {};
    double seconds = 5;  // that it takes
};

void TapFirst(Table& table) { table.Tap(*table.At(0)); }
void TapUndo(Table& table) { table.game.Tap("UndoBtn"); }

void TapBalloon(Table& table) { table.Tap(*BalloonBasketGameLevelUI::Instance->Balloons[0]->Card1); }
void FillBalloon(Table&) {  // with a red card that fits
    BalloonView& balloon = *BalloonBasketGameLevelUI::Instance->Balloons[0];
    balloon.Card1->Card_Type = 2;
    balloon.Card1->SetCard_Number(2);
    balloon.CopyCard();
}

const Case cases[] = {
    {"a match", OnAnAce({2, 9}, ""), TapFirst},
    {"a thaw", OnAnAce({9, 2, 3, 4, 5}, R"("FreezeCard":[0])"), [](Table& table) { table.Draw(); },
     [](Table& table) {
         for (int slot = 1; slot <= 4; slot++) Play(table, slot);
         while (!table.Board().Deck_Cards.back()->Get<FireCard>()) Draw(table);
     }},
    {"a bomb that is defused", OnAnAce({2, 9}, R"("BC":[{"index":0,"maxMoves":5}])"), TapFirst},
    {"a leaf that locks a card", OnAnAce({9, 9, 9}, R"("BlockerLockedCards":[0])"), [](Table& table) { table.Draw(); }},
    {"a blocker lock that opens", OnAnAce({2, 9, 9}, R"("BlockerLockedCards":[0])"), TapFirst},
    {"a pirate's theft", OnAnAce({9, 9}, R"("PirateCard":[0])"), [](Table&) {}, [](Table&) {}, 13},
    {"a balloon", OnAnAce({9, 9}, R"("IBBL":true,"BBCC":2)"), TapBalloon, FillBalloon},
    {"an undo of that", OnAnAce({9, 9}, R"("IBBL":true,"BBCC":2)"), TapUndo,
     [](Table& table) {
         FillBalloon(table);
         TapBalloon(table);
         Rest(table);
         Undos() = 1;
     }},
    {"the last balloon", OnAnAce({9, 9}, R"("IBBL":true,"BBCC":1)"), TapBalloon, FillBalloon},
    {"a key that finds its door",
     OnAnAce({2, 7, 7, 9},
             R"("DependedOn":[{"index":1,"depend":[0]}],"FishCards":[{"index":1,"Value":1},{"index":2,"Value":2}])"),
     TapFirst},
    {"a mirror", OnAnAce({9, 9}, R"("MirrorCards":[0])"), TapFirst},
    {"a train's ride",
     OnAnAce({2}, "") + R"(,"ExtraSegments":[{)" + Spread({9, 8}, R"("CSM":[{"Index":0,"Suit":1},{"Index":1,"Suit":2}])") + "}]",
     TapFirst, [](Table&) {}, 15},
    {"a wild card that is bought", OnAnAce({9, 9}, ""),
     [](Table& table) { table.Tap(*table.Board().Wild_Card_Parent->GetBelow<Card>()); },
     [](Table&) { Wilds() = 0, Coins() = 9000; }},
    {"an undo of a pair that had filled the meter",
     OnAnAce({6, 2, 3, 4, 5, 9, 9}, R"("RoapCards":[{"FirstIndex":5,"SecondIndex":0}])"), TapUndo,
     [](Table& table) {
         FillMeterFor(table, StreakReward::Coins, 50);
         Play(table, 0);
         Undos() = 1;
     }},
    {"a full meter that pays coins", OnAnAce({6, 2, 3, 4, 5, 9}, ""), TapFirst,
     [](Table& table) { FillMeterFor(table, StreakReward::Coins, 50); }},
    {"a full meter that gives cards", OnAnAce({6, 2, 3, 4, 5, 9}, ""), TapFirst,
     [](Table& table) { FillMeterFor(table, StreakReward::ExtraCards, 2); }},
    {"a full meter that gives a wild card", OnAnAce({6, 2, 3, 4, 5, 9}, ""), TapFirst,
     [](Table& table) { FillMeterFor(table, StreakReward::WildCard, 1); }},
    {"an undo of a wild card", OnAnAce({9, 9}, ""), TapUndo, [](Table& table) { Wilds() = Undos() = 2, PlayWild(table); }},
    {"a lock", OnAnAce({2, 9}, R"("LockedCards":[0])"), TapFirst},
    {"a cloth", OnAnAce({9, 2, 9}, R"("ColorCards":[{"index":0,"Value":2}],"CSM":[{"Index":1,"Suit":2}])"), TapFirst,
     [](Table& table) { Play(table, 1); }},
    {"a pair on a rope", OnAnAce({2, 9, 5}, R"("RoapCards":[{"FirstIndex":1,"SecondIndex":0}])"), TapFirst},
    {"a windmill", OnAnAce({9, 9, 8, 2, 3, 4, 5}, R"("DependedOn":[{"index":2,"depend":[0]}])"),
     [](Table& table) { table.Draw(); },
     [](Table& table) {
         for (int slot = 3; slot <= 6; slot++) Play(table, slot);
         table.Board().Deck_Cards.back()->SetWindMill();
         GameStateHelper::NoteTalon(table.Board().Deck_Cards);
     },
     8},
    {"the last gem of a shield",
     OnAnAce({4, 2, 3, 9, 9},
             R"("GBC":[{"index":3,"Value":1}],"GC":[{"index":0,"Value":3},{"index":1,"Value":3},{"index":2,"Value":3}])"),
     TapFirst, [](Table& table) { Play(table, 1), Play(table, 2); }},
    {"a kite", OnAnAce({2, 7, 9}, R"("kb":[{"ct":"_2x2","cp":[-130,0],"kbc":[1],"kbk":[{"pos":[0,0],"tp":"rank","val":"1"}]}])"),
     TapFirst},
    {"a wide table that moves on",
     R"json("NumOfCards":4,"CardPosition":["(-580,0)","(-400,0)","(700,0)","(900,0)"],"CardRotation":[0,0,0,0],)json"
     R"("IsScrollableLevel":1,"MapSequence":[1,8,8,8],"NumberOfDeckCards":5,"DeckFirstCard":0)",
     TapFirst},
    {"a chest", OnAnAce({6, 2, 3, 4, 5, 9}, ""),
     [](Table& table) {
         TapFirst(table);
         table.game.Pass(1);
         table.game.Tap("TapToOpenBtn"), table.game.Pass(1.3);
         table.game.Tap("TapToContinueBtn");
     },
     [](Table& table) { FillMeterFor(table, StreakReward::Chest, 1); }, 8},
};

struct LeftInAMove : testing::TestWithParam<Case> {};

}

TEST_P(LeftInAMove, ALevelComesBackFromBeforeItOrAfterIt) {
    constexpr int mostMoments = 6;
    const Case& one = GetParam();
    Game::Live(
        [&](Game& game) {
            Table table(game, one.layout, [] { UseNoBuyIn(true); });
            WatchInterruptedLevel();
            Rest(table);
            one.prepare(table);
            Rest(table);
            Files::Write("before", Standing());
            one.act(table);
            Kept last;
            int moments = 0;
            for (int frame = 0; frame < one.seconds * 60; frame++) {
                if (const Kept now = Leave(); now != last) {
                    Write(moments++, now);
                    last = now;
                }
                game.Pass(1 / 60.0);
            }
            EXPECT_LE(moments, mostMoments);
            Rest(table);
            Files::Write("after", Standing());
        },
        Table::Persistent);
    for (int moment = 0; moment < mostMoments; moment++)
        Game::Live(
            [&](Game& game) {
                if (!Files::Exists(FileOf(moment, 0))) return;
                Table table(game, one.layout, [=] { Return(moment); });
                WatchInterruptedLevel();
                Rest(table);
                const std::string before = Files::Read("before").value(), after = Files::Read("after").value();
                EXPECT_TRUE(Standing() == before || Standing() == after) << one.what << ", " << moment << "\n"
                                                                         << Standing() << "\n--- before\n"
                                                                         << before << "\n--- after\n"
                                                                         << after;
            },
            Table::Persistent);
}

INSTANTIATE_TEST_SUITE_P(, LeftInAMove, testing::ValuesIn(cases));

// The move that set the bomb off stands, but nothing that was paid for the revive is lost.
TEST(LeftInARevive, ABombHasAMoveLeft) {
    const std::string layout = OnAnAce({9, 2, 9}, R"("BC":[{"index":0,"maxMoves":1}])");
    Game::Live(
        [&](Game& game) {
            Table table(game, layout, [] { UseNoBuyIn(true); });
            Undos() = Wilds() = 3;
            PlaySlot(table, 1);
            ASSERT_TRUE(game.Until([&] { return game.Sees("BombRevive"); }));
            game.Pass(1);
            game.Tap("continueButtonParent");
            ASSERT_TRUE(game.Until([&] { return !Bombs::Instance->IsBombExplodeAnimationRunning; }));
            Write(0, Leave());
        },
        Table::Persistent);
    Game::Live(
        [&](Game& game) {
            Table table(game, layout, [] { Return(0); });
            EXPECT_EQ(table.At(0)->Get<Bomb>()->CurrentTextValue, 1);
            EXPECT_EQ(Undos() + Wilds(), 6);
        },
        Table::Persistent);
}

TEST(LeftAfterAMove, TheTalonIsInItsOrder) {
    Game game;
    Table table(game, OnAnAce({6, 2, 3, 4, 5, 9, 9}, ""), [] { UseNoBuyIn(true); });
    FillMeterFor(table, StreakReward::WildCard, 1);
    TapFirst(table);
    BoardManager& board = table.Board();
    for (int frame = 0; frame < 60; frame++) {  // others come while the wild card does
        board.InsertIntoTalon(board.NewTalonCard(board.Deck_Parent, 0), 0);
        game.Pass(1 / 60.0);
    }
    Rest(table);
    Leave();
    List<int> saved, seen;
    for (const TalonCard& card : GameStateManager::GetData()->TalonCards) saved.Add(card.Id);
    for (const Ref<Card>& card : board.Deck_Cards) seen.Add(card->Object().Id());
    EXPECT_EQ(saved, seen);
    EXPECT_EQ(seen.Count(), 5 + 1 + 60);
}

// Also those that came between them.
TEST(LeftAfterAMove, TalonCardsKeepWhatTheLevelSaysOfTheirValues) {
    const std::string layout = Spread({9, 9}, R"("NumberOfDeckCards":6,"TalonSequence":[6,-1,5,-2,3,0])");
    for (const bool isBack : {false, true})
        Game::Live(
            [=](Game& game) {
                Table table(game, layout, [=] { isBack ? Return(0) : UseNoBuyIn(true); });
                BoardManager& board = table.Board();
                if (!isBack) {
                    for (const int place : {0, 2, 5}) board.InsertIntoTalon(board.NewTalonCard(board.Deck_Parent, 0), place);
                    Rest(table);
                    Write(0, Leave());
                }
                std::string drawn;
                while (!board.Deck_Cards.empty()) {
                    const int rank = board.Deck_Cards.back()->Card_Number();
                    std::string& chosen = TalonCardManipulation::Instance->lastCardMatchType;
                    chosen.clear();
                    Draw(table);
                    drawn += chosen.empty() ? std::to_string(rank) : rank == 0 ? "none" : "any";
                    drawn += " ";
                }
                EXPECT_EQ(drawn, "4 any any 6 none any 7 any ") << (isBack ? "after the resume" : "at first");
            },
            Table::Persistent);
}

TEST(LeftAfterAMove, ACardPlayedWhileTheFullMeterCelebratesBeginsTheNextRun) {
    Game game;
    Table table(game, OnAnAce({6, 2, 3, 4, 5, 7, 9}, ""), [] { UseNoBuyIn(true); });
    FillMeterFor(table, StreakReward::Coins, 50);
    TapFirst(table);
    game.Pass(0.8);
    table.Tap(*table.At(5));
    for (const double seconds : {0.6, 5.0}) {  // during the celebration, and after it
        game.Pass(seconds);
        Leave();
        EXPECT_EQ(GameStateManager::GetData()->Streak.ItemCount, 1);
    }
}

TEST(LeftAfterAMove, ADrawWhileTheFullMeterCelebratesLeavesTheNextRunItsCards) {
    Game game;
    Table table(game, OnAnAce({6, 2, 3, 4, 5, 7, 8, 9}, ""), [] { UseNoBuyIn(true); });
    WatchInterruptedLevel();
    FillMeterFor(table, StreakReward::Coins, 50);
    TapFirst(table);
    for (const int slot : {5, 6}) {
        game.Pass(0.4);
        table.Tap(*table.At(slot));
    }
    game.Pass(0.3);
    table.Draw();
    Rest(table);
    EXPECT_EQ(StreakMeter::Instance->Streak, 1);
}

// The talon has the cards, or the run that earns them is still there.
TEST(LeftAfterAMove, AMeterThatIsFullAgainWhileItCelebratesPaysOnce) {
    Game game;
    const std::string twoRows = R"json("NumOfCards":11,"MapSequence":[1,2,3,4,5,6,7,8,9,10,11],
        "CardRotation":[0,0,0,0,0,0,0,0,0,0,0],"CardPosition":["(-400,100)","(-250,100)","(-100,100)","(50,100)","(200,100)",
        "(350,100)","(-400,-80)","(-250,-80)","(-100,-80)","(50,-80)","(200,-80)"],"NumberOfDeckCards":6,"DeckFirstCard":0)json";
    Table table(game, twoRows, [] { UseNoBuyIn(true); });
    StreakRewardManager& rewards = *StreakRewardManager::Instance;
    const auto make = [&](StreakReward::Kind kind, int value) {
        const Ref<SceneObject> reward = Templates::Make(rewards.Rewards.Get()[kind], rewards.Rewards_Parent);
        reward->Get<StreakReward>()->SetNewRewardData(value);
        return reward;
    };
    for (Ref<SceneObject>* reward : {&rewards.Current_Reward, &rewards.Next_Reward}) {
        SceneObject::Destroy(*reward);
        *reward = make(StreakReward::ExtraCards, 2);
    }
    rewards.RewardQueue.Add(make(StreakReward::Coins, 50));
    const int talon = table.Board().Deck_Cards.Count();
    for (int slot = 0; slot < 10; slot++)
        ASSERT_TRUE(game.Until([&] { return table.Tap(*table.At(slot)), !table.At(slot)->IsOnTable(); }, 5)) << slot;
    ASSERT_TRUE(game.Until([] { return StreakMeter::Instance->Streak_Total == 2; }));
    for (int frame = 0; frame < 300; frame++) {
        Leave();
        const GameStateData& saved = *GameStateManager::GetData();
        const bool isToCome = saved.Streak.ItemCount == 5 && saved.Streak.RewardType == StreakReward::ExtraCards;
        ASSERT_EQ(saved.TalonCards.Count() - talon, isToCome ? 2 : 4) << "after " << frame << " frames";
        game.Pass(1 / 60.0);
    }
    EXPECT_EQ(table.Board().Deck_Cards.Count(), talon + 4);
}
