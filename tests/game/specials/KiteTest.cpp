#include "engine/Engine.h"
#include "game/specials/kite/CloudPatchObject.h"
#include "game/specials/kite/KiteBlockerManager.h"
#include "game/specials/kite/KiteObject.h"
#include "tests/Payloads.h"
#include "tests/game/match/Cards.h"
#include "tests/game/specials/Powers.h"
#include "tests/game/specials/Spread.h"

namespace {

// Clouds over the slots from 0 on, each with its kites: "rank 0", "suit Hearts", "color Red".
std::string Clouds(const List<List<std::string>>& clouds) {
    List<std::string> all;
    for (int slot = 0; slot < clouds.Count(); slot++) {
        List<std::string> kites;
        for (const std::string& kite : clouds[slot])
            kites.Add(fmt::format(R"({{"pos":[0,0],"tp":"{}","val":"{}"}})", kite.substr(0, kite.find(' ')),
                                  kite.substr(kite.find(' ') + 1)));
        all.Add(
            fmt::format(R"({{"ct":"_2x2","cp":[{},0],"kbc":[{}],"kbk":[{}]}})", -250 + 120 * slot, slot, fmt::join(kites, ",")));
    }
    return fmt::format(R"("kb":[{}])", fmt::join(all, ","));
}

KiteBlockerManager& Sky() { return *KiteBlockerManager::Instance; }

}

TEST(Kites, WhichOneACardCuts) {
    const struct {
        List<List<std::string>> clouds;
        const char *card, *cut;  // its cloud and its value
    } cases[] = {
        {{{"color Red", "suit Hearts", "rank 4"}}, "5H", "0 4"},
        {{{"color Red", "suit Hearts", "rank 4"}}, "6H", "0 Hearts"},
        {{{"color Red", "suit Hearts", "rank 4"}}, "6D", "0 Red"},
        {{{"color Red", "suit Hearts", "rank 4"}}, "6C", ""},
        {{{"suit Hearts", "rank 0"}, {"rank 1", "rank 4"}}, "5H", "1 4"},
        {{{"rank 4", "rank 0", "rank 1"}, {"rank 4", "rank 0"}, {"color Red"}}, "5H", "2 Red"},
        {{{"rank 4", "rank 0"}, {"color Black"}}, "5H", "0 4"},
        {{{"rank 0"}}, "KS+", "0 0"},
        {{{"rank 0"}}, "KS", ""},
        {{{"suit Clubs"}}, "5Sb", "0 Clubs"},
        {{{"suit DiamondsandHearts"}}, "5H", ""},
        {{{"rank 1", "rank 2"}, {"suit Clubs"}}, "W", "1 Clubs"},
    };
    for (const auto& one : cases) {
        Table table(OnAnAce({9, 9, 9, 9}, Clouds(one.clouds)));
        Become(*table.At(3), one.card);
        table.Rules().KiteAndCloudFlyOffManager(table.At(3));
        const Ref<KiteObject> kite = table.Rules().CurrentSelectedKite;
        EXPECT_EQ(kite ? fmt::format("{} {}", kite->Data.CloudIndex, kite->Data.Value) : "", one.cut) << one.card;
    }
}

TEST(Kites, TheLastOneTakesItsCloudAlong) {
    Table table(OnAnAce({9, 2, 3, 7}, Clouds({{"rank 1", "rank 2"}})));
    PlaySlot(table, 1, 1.5);
    EXPECT_EQ(Sky().KiteBlockersInGame[0]->KiteObjects.Count(), 1);
    EXPECT_TRUE(table.At(0)->Is_Folded);
    EXPECT_EQ(Vector2(table.At(1)->Object().Position()), Vector2());

    PlaySlot(table, 2, 1.5);
    EXPECT_TRUE(Sky().KiteBlockersInGame.empty());
    EXPECT_FALSE(table.At(0)->Is_Folded);
    EXPECT_FALSE(table.game.Sees("FGCloudImage"));
}

TEST(Kites, AllFlyOffWhenNothingElseIsLeft) {
    const std::string oneCloud = Clouds({{"rank 11"}});
    const struct {
        const char* last;
        std::string layout;
        List<int> moves;
    } cases[] = {
        {"a card", OnAnAce({9, 9, 2}, Clouds({{"rank 5", "rank 6"}, {"rank 7"}})), {2}},
        {"a pair on a rope", OnAnAce({9, 2, 3}, oneCloud + R"(,"RoapCards":[{"FirstIndex":2,"SecondIndex":1}])"), {1}},
        {"the cloth over a card that is tied to one under the cloud",
         OnAnAce({7, 9, 2}, oneCloud + R"(,"RoapCards":[{"FirstIndex":0,"SecondIndex":1}],"ColorCards":[{"index":1,"Value":2}],
                                          "CSM":[{"Index":2,"Suit":2}])"),
         {2, 1}}};
    for (const auto& one : cases) {
        Table table(one.layout);
        for (const int slot : one.moves) PlaySlot(table, slot, 4);
        EXPECT_TRUE(Sky().KiteBlockersInGame.empty()) << one.last;
        EXPECT_FALSE(table.At(0)->Is_Folded) << one.last;
        EXPECT_FALSE(Sky().IsKiteBlockersFadeOffOnBoardEmptyAnimRunning);
    }
}

// A key that the last card has uncovered only looks for its door, and the two lie on a card that can still be played.
TEST(Kites, StayWhileAnotherCardIsYetToComeUp) {
    const std::string keyAndDoor = Clouds({{"rank 11"}}) + R"(,"DependedOn":[{"index":3,"depend":[2]},{"index":5,"depend":[3,4]}],
                                                               "FishCards":[{"index":3,"Value":1},{"index":4,"Value":2}])";
    for (const char* rope : {"", R"(,"RoapCards":[{"FirstIndex":2,"SecondIndex":1}])"}) {
        Table table(OnAnAce({9, 2, 3, 7, 7, 6}, keyAndDoor + rope));
        for (const int slot : {1, 2})
            if (table.At(slot)->IsOnTable()) PlaySlot(table, slot, 2);
        ASSERT_TRUE(table.game.Until([&] { return !table.At(5)->Is_Folded; })) << rope;
        table.game.Pass(2);
        EXPECT_EQ(Sky().KiteBlockersInGame.Count(), 1) << rope;
    }
}

// Tied cards can't be played before their rope has come.
TEST(Kites, StayWhereAnInterruptedLevelHasOnlyTiedCards) {
    const std::string layout = OnAnAce({9, 2, 3}, Clouds({{"rank 11"}}) + R"(,"RoapCards":[{"FirstIndex":2,"SecondIndex":1}])");
    for (const bool isBack : {false, true})
        Game::Live(
            [&](Game& game) {
                Table table(game, layout, [] { UseNoBuyIn(true); });
                Powers::Rest(table);
                if (!isBack) Powers::Draw(table);
                EXPECT_EQ(table.Board().Current_Cards.Count(), 2);
                EXPECT_EQ(Sky().KiteBlockersInGame.Count(), 1);
                Engine::Pause(true);
            },
            Table::Persistent);
}

TEST(Kites, ATiedCardThatCutsOneStillPullsItsPartner) {
    Table table(OnAnAce({9, 2, 7, 8, 5}, Clouds({{"rank 1", "rank 11"}}) + R"(,"RoapCards":[{"FirstIndex":2,"SecondIndex":1}])"));
    table.game.Pass(1);
    PlaySlot(table, 1, 2);
    EXPECT_EQ(&table.Waste(), table.At(2).Get());
    PlaySlot(table, 3);
    EXPECT_EQ(&table.Waste(), table.At(3).Get());
}

TEST(Kites, AnUndoBringsKiteAndCloudBack) {
    Table table(OnAnAce({3, 2, 7}, Clouds({{"rank 1"}})));
    Powers::Undos() = 5;
    table.game.Pass(2);
    const Ref<CloudPatchObject> cloud = Sky().KiteBlockersInGame[0];
    const Ref<KiteObject> kite = cloud->KiteObjects[0];
    const Vector2 place(kite->Object().WorldPosition());
    Powers::Play(table, 1);
    Powers::Undo(table);
    EXPECT_TRUE(table.At(0)->Is_Folded);
    EXPECT_TRUE(cloud->Object().IsActiveInScene() && kite->Object().IsActiveInScene());
    EXPECT_NEAR(kite->Object().WorldPosition().x, place.x, 0.5);
    EXPECT_NEAR(kite->Object().WorldPosition().y, place.y, 0.5);

    for (int slot : {1, 0}) Powers::Play(table, slot);
    EXPECT_EQ(&table.Waste(), table.At(0).Get());
    EXPECT_TRUE(Sky().KiteBlockersInGame.empty());
}

// The gems of a shield may lie outside of the cloud.
TEST(Kites, AShieldThatBrokeUnderACloudStaysOutOfIt) {
    Table table(OnAnAce({9, 2, 3, 4, 5, 9}, Clouds({{"rank 4"}}) +
                                                R"(,"GBC":[{"index":0,"Value":1}],)"
                                                R"("GC":[{"index":1,"Value":0},{"index":2,"Value":0},{"index":3,"Value":0}])"));
    Powers::Undos() = 5;
    table.game.Pass(2);
    for (int slot : {1, 2, 3}) Powers::Play(table, slot);
    ASSERT_EQ(table.Board().Current_Cards.front(), table.At(0));
    const auto isPlain = [&] { return !table.At(0)->Is_Folded && !table.At(0)->IsCardUnderCloud; };
    EXPECT_TRUE(isPlain());
    Powers::Play(table, 4);
    EXPECT_TRUE(isPlain());
    Powers::Undo(table);
    EXPECT_TRUE(isPlain());
}

TEST(Kites, ACloudOfUnknownShapeHoldsNoCards) {
    Table table(OnAnAce({2, 7}, R"("kb":[{"ct":"Whale","cp":[0,0],"kbc":[0],"kbk":[{"pos":[0,0],"tp":"rank","val":"5"}]}])"));
    PlaySlot(table, 0);
    EXPECT_EQ(&table.Waste(), table.At(0).Get());
}
