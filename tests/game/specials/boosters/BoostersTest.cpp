#include <algorithm>

#include "engine/Engine.h"
#include "engine/data/Preferences.h"
#include "engine/data/Random.h"
#include "game/foundation/GameClock.h"
#include "game/hud/StreakMeter.h"
#include "game/playerdata/FirebaseData.h"
#include "game/playerdata/record/Harvest.h"
#include "game/playerdata/remoteconfig/Constants.h"
#include "game/rewards/TimedPeriod.h"
#include "game/screens/InputController.h"
#include "game/specials/bomb/Bomb.h"
#include "game/specials/boosters/BoosterManager.h"
#include "game/specials/drape/Drape.h"
#include "game/specials/fish/Fish.h"
#include "game/specials/freeze/Ice.h"
#include "game/specials/gem/Gem.h"
#include "game/specials/lock/TrapLock.h"
#include "game/specials/mirror/Mirror.h"
#include "game/specials/pirate/Pirate.h"
#include "game/specials/slicer/Slicer.h"
#include "game/specials/slicer/SlicerHelper.h"
#include "game/specials/updown/UpDown.h"
#include "game/specials/windmill/Windmill.h"
#include "game/specials/windmill/WindmillHelper.h"
#include "tests/Heard.h"
#include "tests/Payloads.h"
#include "tests/game/match/Cards.h"
#include "tests/game/mixed/RandomPlayer.h"
#include "tests/game/specials/boosters/Boosted.h"

namespace {

const List<int> Talon{1, 1, 1, 1, 1, 1, 1, 1, 1, 1, 7};  // ten Aces under a 7

auto Choose(std::vector<Boosters> kinds) {
    return [kinds] {
        for (Boosters kind : kinds) Booster::Of(kind).Select(true);
    };
}

std::vector<int> SlotsOnTable(Table& table) {
    std::vector<int> slots;
    for (const Ref<Card>& card : table.Board().Map_Cards)
        if (card->Object().IsActive()) slots.push_back(card->Card_Index);
    return slots;
}

int WindmillPlace(Table& table) {
    return table.Board().Deck_Cards.IndexWhere([](const Ref<Card>& card) { return card->isWindMillCard; });
}

void DrawUntilTheGustIsOver(Table& table) {
    while (WindmillPlace(table) >= 0) {
        table.Draw();
        table.game.Pass(0.5);
    }
    ASSERT_TRUE(Windmill::IsWindCardAnimRunning);
    ASSERT_TRUE(table.game.Until([&] { return !Windmill::IsWindCardAnimRunning; }));
}

}

// ---- The dice ----

TEST(Dice, AddsWhatItShowsUnderTheTalon) {
    Table table(SideBySide({4, 10}, Talon), [] {
        FirebaseData::ConstantData()->CustomDiceOutput = {4, 9};  // no dice has a 9
        Booster::Of(Boosters::Dice).Select(true);
    });
    table.game.Pass(0.5);
    const List<Ref<Card>>& talon = table.Board().Deck_Cards;
    ASSERT_EQ(talon.Count(), 14);
    for (int i = 0; i < 14; i++) {
        EXPECT_EQ(talon[i]->Is_DiceCard, i < 4);
        EXPECT_EQ(talon[i]->Object().Place(), i);
        EXPECT_NEAR(talon[i]->Object().Position().x, BoardManager::TalonPlace(i, 14), 0.1);
        EXPECT_EQ(talon[i]->HasLayoutValue, i >= 4);
    }
    EXPECT_EQ(StockOf(Boosters::Dice), 2);
    EXPECT_FALSE(Booster::Of(Boosters::Dice).IsSelected());
    EXPECT_EQ(ServerDataConfig::GetCustomDiceUsedCount(), 1);
    const EventProperties roll = Reported("game_action", "booster_trigger").at(0);
    EXPECT_EQ(roll.analyticsClass, "custom");
    EXPECT_EQ(roll.value, 4);
    EXPECT_EQ(roll.value2, 3);
    EXPECT_EQ(std::ranges::count(Heard(), "Dice_Clip"), 1);
}

TEST(Dice, IsFairAfterTheFirstRollsAndFreeInItsPeriod) {
    Table table(SideBySide({4, 10}, Talon), [] {
        ServerDataConfig::Data()->HarvestData->CustomDiceUsedCount = 3;
        TimedPeriod::Dice.Grant(600);
        Booster::Of(Boosters::Dice).Select(true);
    });
    const EventProperties roll = Reported("game_action", "booster_trigger").at(0);
    EXPECT_EQ(roll.analyticsClass, "regular");
    EXPECT_EQ(table.Board().Deck_Cards.Count(), 10 + *roll.value);
    EXPECT_EQ(StockOf(Boosters::Dice), 3);
}

TEST(Dice, IsNotTakenFromTheStockWhenItsPeriodEndedOnTheWayToTheLevel) {
    Table table(SideBySide({4, 10, 12, 2}, Talon), [] {
        TimedPeriod::Dice.Grant(60);
        Choose({Boosters::Dice, Boosters::Crumpled})();
        GameClock::SetTime(GameClock::UtcNow().AddSeconds(60));
    });
    EXPECT_EQ(table.Board().Deck_Cards.Count(), 10);
    EXPECT_EQ(StockOf(Boosters::Dice), 3);
    EXPECT_EQ(StockOf(Boosters::Crumpled), 2) << "what the player chose stays chosen";
}

TEST(Dice, StaysFreeWhenItsPeriodEndsWhileItRolls) {
    Table table(SideBySide({4, 10}, Talon), [] {
        TimedPeriod::Dice.Grant(60);
        Booster::Of(Boosters::Dice).Select(true);
        Start([]() -> Task<> {
            co_await Until([] { return BoosterManager::Instance && BoosterManager::Instance->Dice_Parent->IsActive(); });
            GameClock::SetTime(GameClock::UtcNow().AddSeconds(60));
            TimedPeriod::Dice.EndIfOver();
        }());
    });
    EXPECT_FALSE(TimedPeriod::Dice.IsOn());
    EXPECT_GT(table.Board().Deck_Cards.Count(), 10);
    EXPECT_EQ(StockOf(Boosters::Dice), 3);
}

// ---- The slicer ----

TEST(Slicer, CutsWhatNoRunReachesAndCountsForTheStreak) {
    Table table(SideBySide({8, 9, 10, 2, 4, 13}, Talon), Choose({Boosters::Crumpled}));  // 8 9 10 follow the 7
    EXPECT_EQ(SlotsOnTable(table), std::vector({0, 1, 2}));
    EXPECT_EQ(StreakMeter::Instance->Streak, 3);
    EXPECT_EQ(table.Waste().Card_Number(), 7);
    EXPECT_EQ(StockOf(Boosters::Crumpled), 2);
    EXPECT_EQ(Reported("game_action", "booster_move").size(), 3);
    EXPECT_TRUE(table.PlayToTheEnd());
}

TEST(Slicer, TurnsUpWhatLayBelowAndWinsTheLevelWithTheLastCard) {
    Table table(SideBySide({2, 4}, Talon, R"("DependedOn": [{"index":0,"depend":[1]}])"), Choose({Boosters::Crumpled}));
    EXPECT_TRUE(SlotsOnTable(table).empty());
    EXPECT_EQ(Reported("game_action", "booster_fail").at(0).value, 2);
    EXPECT_EQ(StockOf(Boosters::Crumpled), 2);
    EXPECT_TRUE(table.game.Until([&] { return table.game.Sees("Win"); }, 20));
    EXPECT_EQ(ServerDataConfig::CurrentLevelIndex(), 13);
}

TEST(Slicer, CostsNothingWhereThereIsNothingToCut) {
    Table table(SideBySide({2, 4}, Talon, R"("LockedCards": [0, 1])"), Choose({Boosters::Crumpled}));
    EXPECT_EQ(SlotsOnTable(table).size(), 2);
    EXPECT_EQ(StockOf(Boosters::Crumpled), 3);
    EXPECT_FALSE(Booster::Of(Boosters::Crumpled).IsSelected());
    EXPECT_EQ(Reported("game_action", "booster_fail").at(0).value, 0);
}

TEST(Slicer, TakesOnlyTheLockOfACardWhereItMay) {
    SlicerHelper::allowedObstacles.Add(Obstacle::LOCKED);
    Table table(SideBySide({8, 9, 2, 4}, Talon, R"("LockedCards": [0])"), Choose({Boosters::Crumpled}));
    EXPECT_TRUE(table.At(0)->IsOnTable());
    EXPECT_FALSE(table.At(0)->Get<TrapLock>());
    EXPECT_NEAR(table.At(0)->Object().Position().x, -210, 0.1);
    EXPECT_EQ(StreakMeter::Instance->Streak, 2);
    EXPECT_EQ(Reported("game_action", "booster_move").at(0).phylum, "remove_obstacle");
}

TEST(Slicer, TakesOnlyTheClothOfACardWhereItMay) {
    SlicerHelper::allowedObstacles.Add(Obstacle::COLOR_SUIT);
    Table table(SideBySide({8, 9, 2, 4}, Talon, R"("ColorCards": [{"index":0,"Value":2}])"), Choose({Boosters::Crumpled}));
    table.game.Pass(1);
    const Ref<Card> card = table.At(0);
    EXPECT_TRUE(card->IsOnTable());
    EXPECT_FALSE(card->Get<Drape>());
    EXPECT_NEAR(card->Object().Position().x, -210, 0.1);
    EXPECT_NEAR(card->Object().Scale().x, 1, 0.01);
    EXPECT_EQ(Reported("game_action", "booster_move").at(0).phylum, "remove_obstacle");
    EXPECT_EQ(SlotsOnTable(table).size(), 2);
    EXPECT_TRUE(table.PlayHint());
}

TEST(Slicer, LeavesTheLastStepOfTheMeterToThePlayer) {
    Table table(SideBySide({8, 2, 4, 12, 12}, Talon));
    StreakMeter::Instance->Streak = 2;
    Slicer::Instance->Run(Slicer::Instance->Crumpled_Anim(false));
    table.game.Pass(3);
    EXPECT_EQ(SlotsOnTable(table).size(), 2);
    EXPECT_EQ(StreakMeter::Instance->Streak, 4);
}

TEST(Boosters, WhichCardsTheSlicerAndTheWindmillMayTake) {
    Game game("");
    const struct {
        const char* name;
        std::vector<bool Card::*> marks;
        bool isCut, isBlown;
    } cases[] = {
        {"plain", {}, true, true},
        {"double", {&Card::Has_DoubleValue}, false, true},
        {"rope", {&Card::IsRope}, false, true},
        {"rope that moves", {&Card::IsRope, &Card::IsSecondCardMove}, false, false},
        {"tint", {&Card::IsTintCard}, false, false},
        {"wild", {&Card::Is_WildCard}, false, false},
    };
    for (const auto& one : cases) {
        Card& card = *SceneObject::Create("card")->Add<Card>();
        for (bool Card::* mark : one.marks) card.*mark = true;
        EXPECT_EQ(Slicer::IsSlicerCompatibleCard(card), one.isCut) << one.name;
        EXPECT_EQ(WindmillHelper::CanRemoveCard(card), one.isBlown) << one.name;
    }
    Card& mirror = *SceneObject::Create("mirror")->Add<Card>();
    Special::On<Mirror>(mirror);
    EXPECT_FALSE(Slicer::IsSlicerCompatibleCard(mirror));
    EXPECT_TRUE(WindmillHelper::CanRemoveCard(mirror));
    mirror.Get<Mirror>()->isMirrorCardActivated = true;
    EXPECT_FALSE(Slicer::IsSlicerCompatibleCard(mirror) || WindmillHelper::CanRemoveCard(mirror));
    Card& pirate = *SceneObject::Create("pirate")->Add<Card>();
    Special::On<Pirate>(pirate);
    Card& upAndDown = *SceneObject::Create("up and down")->Add<Card>();
    Special::On<UpDown>(upAndDown);
    for (Card* card : {&pirate, &upAndDown}) {
        EXPECT_FALSE(Slicer::IsSlicerCompatibleCard(*card)) << card->Name();
        EXPECT_TRUE(WindmillHelper::CanRemoveCard(*card)) << card->Name();
    }
    Card& gem = *SceneObject::Create("gem")->Add<Card>();
    Special::On<Gem>(gem);
    EXPECT_TRUE(Slicer::IsSlicerCompatibleCard(gem) && WindmillHelper::CanRemoveCard(gem));
    Card& bomb = *SceneObject::Create("bomb")->Add<Card>();
    Special::On<Bomb>(bomb);
    Card& locked = *SceneObject::Create("lock")->Add<Card>();
    Special::On<TrapLock>(locked);
    Card& frozen = *SceneObject::Create("ice")->Add<Card>();
    Special::On<Ice>(frozen);
    Card& key = *SceneObject::Create("key")->Add<Card>();
    Special::On<Fish>(key);
    for (Card* card : {&bomb, &locked, &frozen, &key})
        EXPECT_FALSE(Slicer::IsSlicerCompatibleCard(*card) || WindmillHelper::CanRemoveCard(*card));
}

// ---- The windmill ----

TEST(Windmill, ComesFourthOrFifthAndBlowsTheOpenCardsAway) {
    Table table(SideBySide({4, 10, 12, 5}, Talon, R"("DependedOn": [{"index":0,"depend":[1]}], "LockedCards": [3])"),
                Choose({Boosters::WindMill}));
    const int place = WindmillPlace(table);
    EXPECT_TRUE(place == 6 || place == 7) << place;
    EXPECT_EQ(StockOf(Boosters::WindMill), 2);

    DrawUntilTheGustIsOver(table);
    EXPECT_EQ(SlotsOnTable(table), std::vector({0, 3}));
    EXPECT_FALSE(table.At(0)->Is_Folded);
    EXPECT_FALSE(table.Waste().isWindMillCard);
    EXPECT_TRUE(table.IsReady() && InputController::CanInput);
    EXPECT_EQ(Reported("game_action", "booster_move").at(0).value3,
              table.At(1)->GetCardCode() + ", " + table.At(2)->GetCardCode());
}

TEST(Windmill, LiesLowestInAShortTalonAndMayWinTheLevel) {
    Table table(SideBySide({4, 10}, {1, 1, 7}), Choose({Boosters::WindMill}));
    EXPECT_EQ(WindmillPlace(table), 0);
    DrawUntilTheGustIsOver(table);
    EXPECT_TRUE(table.game.Until([&] { return table.game.Sees("Win"); }, 20));
}

TEST(Windmill, ThatClearsTheTableWinsAlsoForWhoPutsTheGameAwayMeanwhile) {
    Table table(SideBySide({4, 10}, {1, 1, 7}), Choose({Boosters::WindMill}));
    while (WindmillPlace(table) >= 0) table.Draw(), table.game.Pass(0.5);
    ASSERT_TRUE(table.game.Until([&] { return table.Board().GetMapCardCount() == 0; }));
    table.game.BeAway(0.1);
    EXPECT_TRUE(table.game.Until([&] { return table.game.Sees("Win"); }, 20));
}

TEST(Windmill, ThatTakesTheLastCardsWhileAKeyFliesIsCelebratedOnce) {
    BlockerTable table({4, 8, 12, 5}, {1, 1, 7},
                       R"("DependedOn":[{"index":0,"depend":[1]}],"FishCards":[{"index":0,"Value":1},{"index":3,"Value":2}])");
    table.Board().Deck_Cards.back()->SetWindMill();
    table.Tap(*table.At(1));
    table.game.Pass(0.5);
    table.Draw();
    ASSERT_TRUE(table.game.Until([&] { return table.Rules().Current_Game_State == Game_States::WIN; }));
    EXPECT_TRUE(InputController::CanInput) << "a second celebration would hold back the tap that skips the first";
}

TEST(Windmill, AsTheLastCardOfAllLeadsToTheOffer) {
    Table table(SideBySide({4, 10}, {1, 7}, R"("DependedOn": [{"index":0,"depend":[1]}])"), [] {
        UseNoBuyIn(true);
        Booster::Of(Boosters::WindMill).Select(true);
    });
    // As locks do. At last the windmill turns up by itself, with nothing below it.
    for (int i = 0; i < 2; i++) {
        table.Board().ConsumeWasteCard();
        table.game.Pass(0.5);
    }
    EXPECT_TRUE(table.game.Until([&] { return table.game.Sees("WantToContinueCanvas"); }, 15)) << table.game.Seen();
    EXPECT_EQ(SlotsOnTable(table), std::vector({0}));
}

TEST(Windmill, TurnedUpByItselfIsNoAceToPlayOn) {
    BlockerTable table({2, 12}, {1, 5}, "");
    table.Board().Deck_Cards.back()->SetWindMill();
    table.Board().ConsumeWasteCard();
    table.Tap(*table.At(0));
    EXPECT_TRUE(table.game.Until([&] { return bool(Windmill::IsWindCardAnimRunning); }, 1));
}

TEST(Windmill, DrawnWithABombsLastMoveLeavesALevelThatCanBeRevived) {
    Table table(SideBySide({4, 10, 12}, {1, 7}, R"("BC": [{"index":0,"maxMoves":2}])"), Choose({Boosters::WindMill}));
    Game& game = table.game;
    for (int i = 0; i < 2; i++) table.Draw(), game.Pass(1);
    ASSERT_TRUE(game.Until([&] { return game.Sees("BombRevive"); }, 15)) << game.Seen();
    game.Pass(1);
    game.Tap("continueButtonParent");
    ASSERT_TRUE(game.Until([&] { return table.Waste().Is_WildCard; }, 15)) << game.Seen();
    game.Pass(2);
    EXPECT_GT(table.At(0)->Get<Bomb>()->CurrentTextValue, 0);
    EXPECT_TRUE(table.PlayHint());
}

// ---- All of them ----

TEST(Boosters, ComeInTheirOrderAndOnceOnlyWhenTheLevelIsResumed) {
    const auto describe = [](Table& table) {
        return fmt::format("{} {} {} {}", SlotsOnTable(table), table.Board().Deck_Cards.Count(), WindmillPlace(table),
                           StreakMeter::Instance->Streak);
    };
    Game::Live(
        [&](Game& game) {
            Table table(game, 45, [] {
                UseNoBuyIn(true);
                Choose({Boosters::Dice, Boosters::Crumpled, Boosters::WindMill})();
            });
            std::vector<std::string> order;
            for (const EventProperties& event : Reported("game_action", "booster_trigger")) order.push_back(*event.phylum);
            EXPECT_EQ(order, (std::vector<std::string>{"lucky_dice", "slicer"}));
            EXPECT_GE(WindmillPlace(table), 0);
            for (const Booster& booster : Booster::All()) EXPECT_EQ(booster.Stock()->Counts, 2) << booster.Name;
            game.Pass(1);
            Preferences::SetText("before", describe(table));
            Engine::Pause(true);
        },
        Table::Persistent);
    Game::Live(
        [&](Game& game) {
            Table table(game, 45, [] { UseNoBuyIn(true); });
            EXPECT_EQ(describe(table), Preferences::GetText("before"));
            EXPECT_TRUE(Reported("game_action", "booster_trigger").empty());
        },
        Table::Persistent);
}

namespace {

// The game is put away and ended so many tenths of a second into the boosters or the gust, and started again.
struct InterruptedAfter : testing::TestWithParam<int> {
    static void PutAway(Game& game) {
        game.Pass(GetParam() / 10.0);
        Engine::Pause(true);
    }
    static void ExpectPlayable(Table& table) {
        EXPECT_TRUE(table.game.Until([&] { return !Windmill::IsWindCardAnimRunning && InputController::CanInput; }));
        table.game.Pass(1);
        EXPECT_FALSE(table.Waste().isWindMillCard);
        for (const Ref<Card>& card : table.Board().Map_Cards) {
            const bool isCovered =
                std::ranges::any_of(card->Depended_On, [&](int above) { return table.At(above)->IsOnTable(); });
            EXPECT_EQ(card->Is_Folded, isCovered) << card->Card_Index;
        }
        const int moves = table.Rules().moveNumber;
        table.Draw();
        EXPECT_EQ(table.Rules().moveNumber, moves + 1);
    }
};
struct BoostersInterruptedAfter : InterruptedAfter {};
struct GustInterruptedAfter : InterruptedAfter {};

}

TEST_P(BoostersInterruptedAfter, AreNotLost) {
    Game::Live(
        [](Game& game) {
            Table table(game, 45);
            Preferences::SetInt("talon", table.Board().Deck_Cards.Count());
            Preferences::SetInt("table", table.Board().GetMapCardCount());
            Choose({Boosters::Dice, Boosters::Crumpled, Boosters::WindMill})();
            BoosterManager::Instance->Run(BoosterManager::Instance->CheckAndTriggerBooster());
            PutAway(game);
        },
        Table::Persistent);
    Game::Live(
        [](Game& game) {
            Table table(game, 45);
            const List<Ref<Card>>& talon = table.Board().Deck_Cards;
            EXPECT_EQ(std::ranges::count_if(talon, [](const Ref<Card>& card) { return card->isWindMillCard; }), 1);
            EXPECT_GE(talon.Count(), Preferences::GetInt("talon") + 1 + 4) << "the first rolls are 4 at least";
            EXPECT_LE(table.Board().GetMapCardCount(), Preferences::GetInt("table") - 3) << "a slicer begins anew";
            for (const Booster& booster : Booster::All()) EXPECT_FALSE(booster.IsSelected()) << booster.Name;
            ExpectPlayable(table);
        },
        Table::Persistent);
}
INSTANTIATE_TEST_SUITE_P(WhileTheDiceDeals, BoostersInterruptedAfter, testing::Values(55));
INSTANTIATE_TEST_SUITE_P(LongRun, BoostersInterruptedAfter, testing::Range(1, 120, 3));

TEST(Boosters, ThatWereFreeCostNothingWhenTheGameIsEndedBeforeTheirTurn) {
    Game::Live(
        [](Game& game) {
            Table table(game, 45, [] { TimedPeriod::Dice.Grant(60); });
            Choose({Boosters::Dice, Boosters::Crumpled})();
            GameClock::SetTime(GameClock::UtcNow().AddSeconds(60));
            TimedPeriod::Dice.EndIfOver();
            BoosterManager::Instance->Run(BoosterManager::Instance->CheckAndTriggerBooster());
            Engine::Pause(true);
        },
        Table::Persistent);
    Game::Live(
        [](Game& game) {
            Table table(game, 45);
            EXPECT_EQ(StockOf(Boosters::Dice), 3);
            EXPECT_EQ(StockOf(Boosters::Crumpled), 2) << "what the player chose stays chosen";
        },
        Table::Persistent);
}

TEST_P(GustInterruptedAfter, StillBlowsTheOpenCardsAway) {
    Game::Live(
        [](Game& game) {
            Table table(game, 45, Choose({Boosters::WindMill}));
            Preferences::SetInt("table", table.Board().GetMapCardCount());
            for (table.Draw(); WindmillPlace(table) >= 0; table.Draw()) game.Pass(0.5);
            PutAway(game);
        },
        Table::Persistent);
    Game::Live(
        [](Game& game) {
            Table table(game, 45);
            ExpectPlayable(table);
            EXPECT_LT(table.Board().GetMapCardCount(), Preferences::GetInt("table"));
        },
        Table::Persistent);
}
INSTANTIATE_TEST_SUITE_P(WhileTheWindmillSwings, GustInterruptedAfter, testing::Values(12));
INSTANTIATE_TEST_SUITE_P(LongRun, GustInterruptedAfter, testing::Range(1, 50, 3));

TEST(Boosters, ThunderStrikesEveryOpenCard) {
    Table table(SideBySide({4, 10, 12}, Talon, R"("DependedOn": [{"index":0,"depend":[1]}])"));
    BoosterManager::Instance->Run(BoosterManager::Instance->ThunderAnim(false));
    table.game.Pass(2);
    EXPECT_EQ(SlotsOnTable(table), std::vector({0}));
    EXPECT_FALSE(table.At(0)->Is_Folded);
}

// ---- On every kind of level ----

namespace {

struct BoostersOnALevel : testing::TestWithParam<std::tuple<int, int>> {};  // its number, and a seed

}

TEST_P(BoostersOnALevel, LeaveItPlayableToAWinOrAnOffer) {
    const auto [level, seed] = GetParam();
    Table table(level, [seed] {
        Random::Seed(seed);
        Player().LevelWinStreak = seed % 7;
        Choose({Boosters::Dice, Boosters::Crumpled, Boosters::WindMill})();
    });
    // Every other player hurries to the windmill, so that it meets a full table.
    const auto isOver = [&] { return table.game.Sees("CloseBtn") || table.Board().IsLevelComplete(); };
    for (int tries = 0; seed % 2 == 0 && WindmillPlace(table) >= 0 && !isOver() && tries < 40; tries++) {
        table.Draw();
        table.game.Pass(0.5);
    }
    RandomPlayer player(table.game, seed);
    EXPECT_NE(player.Play(), RandomPlayer::End::NotYet) << player.Story();
}
INSTANTIATE_TEST_SUITE_P(LongRun, BoostersOnALevel,
                         testing::Combine(testing::Values(6, 13, 21, 31, 41, 51, 61, 71, 81, 101, 131, 161, 201, 251, 301, 401,
                                                          501, 601, 801, 1001),
                                          testing::Range(1, 9)));
