#include "engine/motion/Animator.h"
#include "game/match/AIManager.h"
#include "game/specials/bomb/Bomb.h"
#include "game/specials/drape/ColorCardHandler.h"
#include "game/specials/drape/Drape.h"
#include "tests/game/specials/Blockers.h"

TEST(Drape, TheRightSuitLiftsItAndIsSpent) {
    BlockerTable table({9, 6, 12}, {1, 5}, R"("ColorCards":[{"index":0,"Value":2}],"IncrementalCards":[{"index":2,"Value":1}])");
    table.Play(1);
    Become(*table.Rules().Head_Card, "8D");
    table.Play(0);
    EXPECT_TRUE(table.At(0)->Get<Drape>()) << "neither its rank nor its colour counts";

    Become(*table.Rules().Head_Card, "2H");
    const int moves = table.Rules().moveNumber, rank = table.Rank(2);
    table.Play(0);
    EXPECT_FALSE(table.At(0)->Get<Drape>());
    EXPECT_FALSE(table.At(0)->Object().Find("Drape"));
    EXPECT_TRUE(table.At(0)->IsOnTable());
    EXPECT_EQ(table.Waste().Card_Number(), 5);
    EXPECT_EQ(table.Rules().moveNumber, moves + 1);
    EXPECT_EQ(table.Rank(2), rank % 13 + 1);
    EXPECT_EQ(Logged("game_move", "remove_obstacle", "suit_drape"), 1);
}

TEST(Drape, FallsOverItsCard) {
    BlockerTable table({9}, {1}, R"("ColorCards":[{"index":0,"Value":2}])");
    Drape& drape = *table.At(0)->Get<Drape>();
    drape.EnableColorCard();
    const Ref<Animator> cloth = drape.colorcard->skeleton;
    EXPECT_EQ(cloth->Current(), "Entry");
    table.game.Pass(1);
    EXPECT_EQ(cloth->Current(), "idle");
}

TEST(Drape, OfTwoSuitsTakesEitherAndWakesWhatItHid) {
    BlockerTable table({9, 12}, {1, 1, 5}, R"("ColorCards":[{"index":0,"Value":4}])");
    Bomb::Set_BombCard2(*table.At(0), 4);
    Become(*table.Rules().Head_Card, "5C");
    table.Play(0);
    EXPECT_EQ(table.Talon(), 1) << "the talon replaces the only waste card";
    EXPECT_TRUE(table.At(0)->Get<Bomb>()->HasBombStarted);
    EXPECT_EQ(table.At(0)->Get<Bomb>()->CurrentTextValue, 4);
    EXPECT_EQ(Logged("game_move", "remove_obstacle", "colour_drape"), 1);
}

TEST(Drape, TheVeryLastWasteCardLeavesThePlayerOutOfMoves) {
    BlockerTable table({9, 12}, {5}, R"("ColorCards":[{"index":0,"Value":4}])");
    Become(*table.Rules().Head_Card, "5C");
    table.Tap(*table.At(0));
    table.game.Pass(1.2);
    EXPECT_TRUE(table.Waste().Is_BlankCard);
    EXPECT_TRUE(table.game.Until([&] { return table.game.Sees("End_Game_Btn") || table.game.Sees("WantToContinueCanvas"); }));
}

// Or a player without moves would get no offer.
TEST(Drape, TheSearchForMovesAgreesWithTheRule) {
    BlockerTable table({10}, {1, 5}, R"("ColorCards":[{"index":0,"Value":2}])");
    const std::pair<const char*, bool> cases[] = {{"JS+", false}, {"KD+", true}, {"2Dr", true}, {"RW", true}, {"BW", false}};
    for (const auto& [waste, lifts] : cases) {
        Become(*table.Rules().Head_Card, waste);
        EXPECT_EQ(AIManager::Instance->IsMatchAvailableInBoard(), lifts) << waste;
        EXPECT_EQ(!AIManager::Instance->Get_Hint_Card(table.Waste(), true).empty(), lifts) << waste;
    }
}

TEST(Tint, IsDealtInItsColourAndMatchesOnlyThat) {
    BlockerTable table({6, 6, 12}, {1, 5},
                       R"("TintCards":[{"index":0,"Value":1},{"index":1,"Value":2}],)"
                       R"("CW":[{"index":2,"Value":1}])");
    EXPECT_EQ(table.At(0)->Card_Img->Sprite(), "cards/tint_red_6");
    EXPECT_EQ(table.At(1)->Card_Img->Sprite(), "cards/tint_black_6");
    EXPECT_EQ(table.At(2)->Card_Img->Sprite(), "cards/color_wild_red");
    Become(*table.Rules().Head_Card, "5S");
    for (int slot : {0, 2, 1}) table.Play(slot);
    EXPECT_EQ(table.Board().Map_Cards, (List<Ref<Card>>{table.At(0), table.At(2)}));
}

TEST(DoubleValue, AKingIsAlsoAnAce) {
    BlockerTable table({1, 12, 7}, {1, 2}, R"("DoubleValueCardsV2":[{"index":0,"Value":12}])");
    EXPECT_EQ(table.At(0)->Name(), "Double-AK");
    EXPECT_FLOAT_EQ(table.At(0)->Object().Scale().x, 1.35f);
    table.Play(0);
    table.Play(1);
    EXPECT_EQ(table.Board().GetMapCardCount(), 1);
}
