#include "engine/ui/Text.h"
#include "game/specials/bomb/Bomb.h"
#include "game/specials/bomb/BombRevive.h"
#include "game/specials/bomb/BombReviveManager.h"
#include "game/specials/bomb/Bombs.h"
#include "game/specials/gem/Gem.h"
#include "game/specials/lock/TrapLock.h"
#include "game/specials/undo/UndoManager.h"
#include "game/specials/undo/ZovoraziUndo.h"
#include "tests/Heard.h"
#include "tests/game/specials/Blockers.h"
#include "tests/game/specials/Powers.h"
#include "tests/game/store/Shopping.h"

namespace {

// Two bombs that the next move sets off.
struct Revive : testing::Test {
    BlockerTable table{
        {12, 12, 6, 4}, {1, 1, 5}, R"("BC":[{"index":0,"maxMoves":1},{"index":1,"maxMoves":1}],"LockedCards":[3])"};
    Game& game = table.game;

    void Own(int undos, int wildCards, int coins) {
        Powers::Undos() = undos;
        Powers::Wilds() = wildCards;
        Powers::Coins() = coins;
    }
    void AwaitPopup(const char* name) {
        ASSERT_TRUE(game.Until([&] { return game.Sees(name); })) << game.Seen();
        game.Pass(1);
    }
    void SetOff(int slot) {
        table.Tap(*table.At(slot));
        AwaitPopup("BombRevive");
    }
    void ExpectRevived() {
        ASSERT_TRUE(game.Until([&] { return table.Waste().Is_WildCard; })) << game.Seen();
        table.Settle();
        EXPECT_EQ(table.At(0)->Get<Bomb>()->CurrentTextValue, 1);
        EXPECT_EQ(table.At(1)->Get<Bomb>()->TurnBasedBombCardCountdownText->Content(), "1");
        EXPECT_TRUE(UndoManager::Instance->Undo_Data_Record.empty());
        EXPECT_FALSE(game.Sees("BombRevive"));
    }
};

}

TEST_F(Revive, FromStockTakesTheMoveBackAndPlaysAWildCard) {
    Own(2, 3, 0);
    SetOff(2);
    EXPECT_FALSE(game.Sees("playOnButtonParent"));
    game.Tap("continueButtonParent");
    ExpectRevived();
    EXPECT_TRUE(table.At(2)->IsOnTable());
    EXPECT_EQ(BombRevive::OwnedUndos(), 1);
    EXPECT_EQ(BombRevive::OwnedWildCards(), 2);

    // The other bomb is next, and may be survived as well.
    SetOff(0);
}

TEST_F(Revive, BuysOnlyWhatIsMissingAlsoWhenTheMoveCannotBeTakenBack) {
    Own(0, 1, 5000);
    const int price = ZovoraziUndo::CurrentCost();
    SetOff(3);
    game.Tap("playOnButtonParent");
    ExpectRevived();
    EXPECT_FALSE(table.At(3)->Get<TrapLock>());
    EXPECT_GT(price, 0);
    EXPECT_EQ(ServerDataConfig::TotalCoins(), 5000 - price);
    EXPECT_EQ(BombRevive::OwnedUndos() + BombRevive::OwnedWildCards(), 0);
}

TEST_F(Revive, WaitsUntilTheUndoIsAccepted) {
    Own(1, 1, 0);
    SetOff(2);
    std::optional<Unrest::Work> flying(std::in_place, Gem::isGemCollectAnimationStart);
    game.Tap("continueButtonParent");
    game.Pass(4);
    EXPECT_FALSE(table.Waste().Is_WildCard);
    flying.reset();
    ExpectRevived();
    EXPECT_TRUE(table.At(2)->IsOnTable());
}

TEST_F(Revive, WithoutCoinsTheOfferStaysAndDecliningTwiceLoses) {
    Own(0, 0, 1);
    SetOff(2);
    game.Tap("playOnButtonParent");
    Shopping::LeaveStore(game);
    AwaitPopup("BombRevive");
    EXPECT_EQ(ServerDataConfig::TotalCoins(), 1);
    game.Tap("BombRevive/CloseBtn");
    AwaitPopup("BombReviveButton");
    game.Tap("WantToContinueCanvas/CloseBtn");
    AwaitPopup("GameOver");
    EXPECT_EQ(std::ranges::count(Heard(), "BombBlast_Clip"), 1);
}

TEST_F(Revive, TheLastChanceBuysWhatIsMissingAndStaysWithoutCoins) {
    Own(3, 0, 0);
    SetOff(2);
    game.Back();
    AwaitPopup("BombReviveButton");
    game.Tap("BombReviveButton");
    Shopping::LeaveStore(game);
    AwaitPopup("BombReviveButton");
    Powers::Coins() = BombRevive::Price() + 7;
    game.Tap("BombReviveButton");
    ExpectRevived();
    EXPECT_EQ(Powers::Coins(), 7);
    EXPECT_EQ(BombRevive::OwnedUndos(), 2);
}

TEST_F(Revive, TheSecondPopupFollowsTheSameRules) {
    Own(1, 0, 5000);
    SetOff(2);
    Bombs::Instance->bombReviveManager->OnCloseButtonClick([] { Bombs::Instance->bombReviveConfimationManager->Setup({}); });
    AwaitPopup("BombReviveConfirmation");
    const int price = BombRevive::Price();
    game.Tap("BombReviveConfirmation/playOnButtonParent");
    ExpectRevived();
    EXPECT_EQ(Powers::Coins(), 5000 - price);
}

TEST_F(Revive, GoesOnByItselfOnceCoinsWereBought) {
    Own(0, 0, 1);
    Shopping::SetUpStore(game);
    SetOff(2);
    const int price = BombRevive::Price();
    game.Tap("playOnButtonParent");
    game.Pass(1);
    EXPECT_FALSE(game.Sees("BombRevive"));
    Shopping::LeaveStore(game);
    AwaitPopup("BombRevive");  // nothing was bought

    game.Tap("playOnButtonParent");
    Shopping::TapWhenReady(game, "dozarodev_coins_1/PurchaseButton");
    Shopping::PayAndCollect(game);
    ExpectRevived();
    EXPECT_EQ(Powers::Coins(), 1 + 2000 - price);
}
