#include "engine/Engine.h"
#include "engine/ui/Image.h"
#include "game/match/Unrest.h"
#include "game/specials/gem/Gem.h"
#include "game/specials/gem/GemCard.h"
#include "game/specials/gem/GemCardSlot.h"
#include "game/specials/gem/Shield.h"
#include "game/specials/kite/KiteBlockerManager.h"
#include "tests/Heard.h"
#include "tests/Payloads.h"
#include "tests/game/specials/Powers.h"
#include "tests/game/specials/Spread.h"

static const std::string ThreeGems =
    R"("GBC":[{"index":3,"Value":1}],"GC":[{"index":0,"Value":3},{"index":1,"Value":3},{"index":2,"Value":3}])";

TEST(Gems, ThreeInARowFillTheShieldInOrderAndBreakItOnce) {
    Table table(OnAnAce({2, 3, 4, 2, 9}, ThreeGems + R"(,"DependedOn":[{"index":4,"depend":[3]}])"));
    PlaySlot(table, 3, 0.3);
    EXPECT_TRUE(table.At(3)->IsOnTable()) << "a shield can't be played";

    const List<Ref<GemCardSlot>> slots = table.At(3)->Get<Shield>()->gemCard->GemSlots;
    for (int slot : {0, 1, 2}) PlaySlot(table, slot, 0.2);
    EXPECT_TRUE(Gem::isGemCollectAnimationStart);
    table.game.Pass(1);
    for (int i : {0, 1, 2}) {
        EXPECT_EQ(table.At(i)->Get<Gem>()->gemCard->CardGem->Object().Parent(), Ref(slots[i]->Object()));
        EXPECT_EQ(table.At(i)->Get<Gem>()->gemCard->CardGem->Sprite(), "gems/blue_3_" + std::to_string(i));
    }

    table.game.Pass(3);
    EXPECT_EQ(table.Board().Current_Cards.front(), table.At(3));
    EXPECT_EQ(&table.Waste(), table.At(2).Get());
    EXPECT_FALSE(table.At(4)->Is_Folded);
    EXPECT_FALSE(Unrest::Any()) << "or the offer of more cards would never come";
    const SoundNames heard = Heard();
    EXPECT_EQ(std::ranges::count(heard, "GemAttachedAudio"), 3);
    EXPECT_EQ(std::ranges::count(heard, "ShieldUnlockAudio"), 1);
}

TEST(Gems, AShieldThatIsTheLastCardWinsTheLevel) {
    Table table(OnAnAce({2, 3, 4, 9}, ThreeGems));
    for (int slot : {0, 1, 2}) PlaySlot(table, slot, 0.5);
    EXPECT_TRUE(table.game.Until([&] { return table.Rules().Current_Game_State == Game_States::WIN; }));
}

TEST(Gems, EachGoesToItsOwnShieldEvenACoveredOne) {
    Table table(OnAnAce(
        {2, 9, 9, 9, 9, 9, 9, 9, 9, 9},
        R"("IsScrollableLevel":1,"DependedOn":[{"index":2,"depend":[3]}],"GBC":[{"index":1,"Value":1},{"index":2,"Value":0}],"GC":[)"
        R"({"index":0,"Value":2},{"index":3,"Value":2},{"index":4,"Value":2},{"index":5,"Value":2},{"index":6,"Value":2},)"
        R"({"index":7,"Value":1},{"index":8,"Value":1},{"index":9,"Value":1}])"));
    EXPECT_EQ(table.At(0)->Get<Gem>()->gemCard->CardGem->Sprite(), "gems/green");
    EXPECT_EQ(table.At(7)->Get<Gem>()->gemCard->CardGem->Sprite(), "gems/blue");
    EXPECT_TRUE(table.At(2)->Get<Shield>()->gemCard->GemBlocker->IsActiveInScene());
    PlaySlot(table, 0, 1.5);
    EXPECT_EQ(table.At(1)->Get<Shield>()->gemCard->NextGemIndex(), 0);
    EXPECT_EQ(table.At(2)->Get<Shield>()->gemCard->NextGemIndex(), 1);
    EXPECT_EQ(table.At(2)->Get<Shield>()->gemCard->GemSlots.Count(), 5);
}

TEST(Gems, AnUndoTakesOneOutOfItsShieldUntilThatBreaks) {
    Table table(OnAnAce({2, 3, 4, 2, 9}, ThreeGems));
    Powers::Undos() = 5;
    Powers::Play(table, 0);
    const Ref<Image> gem = table.At(1)->Get<Gem>()->gemCard->CardGem;
    const Vector2 onItsCard(gem->Object().WorldPosition());
    Powers::Play(table, 1);
    Powers::Undo(table);
    EXPECT_EQ(table.At(3)->Get<Shield>()->gemCard->NextGemIndex(), 1);
    EXPECT_EQ(gem->Sprite(), "gems/blue");
    EXPECT_NEAR(gem->Object().WorldPosition().x, onItsCard.x, 0.5);
    EXPECT_NEAR(gem->Object().WorldPosition().y, onItsCard.y, 0.5);

    for (int slot : {1, 2}) Powers::Play(table, slot);
    EXPECT_EQ(table.Board().GetMapCardCount(), 1);
    EXPECT_FALSE(table.game.Sees("UndoBtn"));
}

TEST(Gems, OneThatIsUndoneGivesItsKiteBack) {
    Table table(OnAnAce({2, 3, 4, 9, 9}, ThreeGems + R"(,"kb":[{"ct":"_2x2","cp":[230,0],"kbc":[4],"kbk":[)"
                                                     R"({"pos":[0,0],"tp":"rank","val":"1"}]}])"));
    Powers::Undos() = 5;
    table.game.Pass(2);
    Powers::Play(table, 0);
    EXPECT_TRUE(KiteBlockerManager::Instance->KiteBlockersInGame.empty());
    Powers::Undo(table);
    EXPECT_EQ(KiteBlockerManager::Instance->KiteBlockersInGame.Count(), 1);
    EXPECT_TRUE(table.At(4)->Is_Folded);
}

TEST(Gems, AShieldThatBrokeUnderACardIsNotTurnedUpByIt) {
    Table table(OnAnAce({2, 3, 4, 9, 5, 9}, ThreeGems + R"(,"DependedOn":[{"index":3,"depend":[4]}])"));
    for (int slot : {0, 1, 2}) Powers::Play(table, slot);
    ASSERT_FALSE(table.At(3)->IsOnTable());
    table.Tap(*table.At(4));
    EXPECT_FALSE(table.game.Until([&] { return table.At(3)->isFlipAnim; }, 2));
}

TEST(Gems, AShieldThatWasFullWhenTheLevelWasLeftFreesItsCard) {
    for (const bool isBack : {false, true})
        Game::Live(
            [=](Game& game) {
                Table table(game, OnAnAce({2, 3, 4, 9, 9}, ThreeGems), [] { UseNoBuyIn(true); });
                if (!isBack) {
                    const Ref<GemCard> shield = table.At(3)->Get<Shield>()->gemCard;
                    for (int slot : {0, 1, 2}) PlaySlot(table, slot, 0.5);
                    EXPECT_TRUE(game.Until([&] { return shield->IsAllGemsCollected(); }));
                    return Engine::Pause(true);
                }
                EXPECT_EQ(table.Board().Current_Cards.front(), table.At(3));
                EXPECT_TRUE(table.At(3)->CardMask->IsActive()) << "locks may use up all that lies on it";
            },
            Table::Persistent);
}
