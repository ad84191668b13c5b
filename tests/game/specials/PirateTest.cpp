#include "engine/draw/Screen.h"
#include "game/attempt/OutOfMoves.h"
#include "game/specials/SpecialTip.h"
#include "game/specials/freeze/FireCard.h"
#include "game/specials/pirate/Pirate.h"
#include "game/specials/pirate/PirateCardHandle.h"
#include "tests/game/specials/Blockers.h"

static const PirateCardHandle& Figure(BlockerTable& table) { return *table.At(0)->Get<Pirate>()->PirateCardHandle; }

static bool Steals(BlockerTable& table, double seconds) {
    return table.game.Until([&, before = table.Talon()] { return table.Talon() < before; }, seconds);
}

TEST(Pirate, StealsFromTheBottomUntilHeIsPlayed) {
    BlockerTable table({6, 12}, {1, 2, 3, 4, 5}, R"("PirateCard":[0])");
    EXPECT_FALSE(Steals(table, 8));
    EXPECT_TRUE(Steals(table, 4));
    EXPECT_EQ(table.Board().Deck_Cards[0]->Card_Number(), 2);
    EXPECT_FALSE(Steals(table, 10));
    EXPECT_TRUE(Steals(table, 2));

    table.Play(0);
    EXPECT_FALSE(Figure(table).Object().IsActive());
    EXPECT_FALSE(table.At(0)->Get<Pirate>()->PirateRoutine);
    EXPECT_FALSE(Steals(table, 13));
    EXPECT_FALSE(ProcessConfig::IsBusy());
}

TEST(Pirate, HisBubbleStaysOnTheScreenAndPointsAtHim) {
    BlockerTable table({6, 12}, {1, 2, 5}, R"("PirateCard":[])");
    const float edge = Screen::GetView().area.Right(), x = edge - 100;
    table.At(0)->Object().SetWorldPosition({x, 0, 0});
    SpecialTip::ShowOnce("IsPirateCardIntroduced", "Specials/PirateTip", table.At(0));
    table.game.Pass(1);
    const Ref<SceneObject> tip = table.game.Find("SpecialTip");
    EXPECT_LE(tip->World().Flat().Around(tip->Area()).Right(), edge);
    EXPECT_NEAR(tip->Find("Tail/bottom")->WorldPosition().x, x, 1);
}

TEST(Pirate, HisTimeStandsStillUnderAPopup) {
    BlockerTable table({6, 12}, {1, 2, 5}, R"("PirateCard":[0])");
    table.game.Pass(4);
    table.game.Tap("PauseBtn");
    table.game.Pass(1);
    const float filled = Figure(table).TargetImage->Amount();
    EXPECT_GT(filled, 0.4f);
    EXPECT_FALSE(Steals(table, 12));
    EXPECT_EQ(Figure(table).TargetImage->Amount(), filled);
    table.game.Back();
    EXPECT_TRUE(Steals(table, 10 * (1 - filled) + 2));
}

TEST(Pirate, LeavesTheWindmillAndTheFire) {
    BlockerTable table({6, 12}, {1, 2, 3, 5}, R"("PirateCard":[0])");
    table.Board().Deck_Cards[0]->isWindMillCard = true;
    FireCard::Set_Fire_Card(*table.Board().Deck_Cards[1]);
    EXPECT_TRUE(Steals(table, 12));
    EXPECT_FALSE(Steals(table, 14));
    EXPECT_TRUE(table.Board().Deck_Cards[0]->isWindMillCard && table.Board().Deck_Cards[1]->Get<FireCard>());
    EXPECT_LT(Figure(table).TargetImage->Amount(), 0.01f);
}

TEST(Pirate, TheLastTheftBringsTheOffer) {
    BlockerTable table({9, 12}, {1, 5}, R"("PirateCard":[0])");
    EXPECT_TRUE(Steals(table, 12));
    EXPECT_TRUE(table.game.Until([&] { return table.game.Sees("End_Game_Btn") || table.game.Sees("WantToContinueCanvas"); }));
}

// A card is played, and lands, while the stolen one is still on its way.
static Ref<Card> MoveDuringATheft(BlockerTable& table) {
    const Ref<Card> loot = table.Board().Deck_Cards[0];
    EXPECT_TRUE(Steals(table, 12));
    table.Tap(*table.At(1));
    table.game.Pass(0.1);
    EXPECT_TRUE(table.game.Until([&] { return ProcessConfig::Instance->MovingCards.empty(); }, 1));
    EXPECT_TRUE(loot->Object().IsActive());
    return loot;
}

TEST(Pirate, AMoveThatEndsDuringATheftDoesntEndIt) {
    BlockerTable table({9, 6, 12}, {1, 2, 5}, R"("PirateCard":[0])");
    const Ref<Card> loot = MoveDuringATheft(table);
    EXPECT_TRUE(ProcessConfig::IsBusy());
    EXPECT_TRUE(table.game.Until([] { return !ProcessConfig::IsBusy(); }, 2));
    EXPECT_FALSE(loot->Object().IsActive());
}

TEST(Pirate, TheLastTheftEndsBeforeThePlayerIsOutOfMoves) {
    BlockerTable table({9, 6, 12}, {1, 5}, R"("PirateCard":[0])");
    const Ref<Card> loot = MoveDuringATheft(table);
    EXPECT_TRUE(table.game.Until([] { return OutOfMoves::Instance->OutOfCardsObject->IsActive(); }));
    EXPECT_FALSE(loot->Object().IsActive());
}
