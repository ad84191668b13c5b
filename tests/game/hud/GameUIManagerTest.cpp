#include "game/hud/GameUIManager.h"

#include <gtest/gtest.h>

#include "engine/ui/Button.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "game/attempt/PauseMenu.h"
#include "game/hud/PlayingUI.h"
#include "game/hud/TextCallout.h"
#include "game/playerdata/ServerConfig.h"
#include "game/playerdata/record/ConstantUpdatedData.h"
#include "game/playerdata/record/ServerData.h"
#include "tests/game/board/Table.h"

TEST(GameUIManager, TheStreakMeterFollowsTheRun) {
    Table table(12);
    GameUIManager& screen = *GameUIManager::Instance;
    const auto tell = [&](StreakEvent event, int streak) {
        table.Rules().Streak = streak;
        screen.Update_Streak(event);
        return screen.currentRunningStreakAnimation;
    };
    const auto match = [&](int icon, int streak) {
        screen.AddToStreakIconIndex(icon);
        return tell(StreakEvent::Match, streak);
    };
    EXPECT_EQ(tell(StreakEvent::Match, 0), "");
    EXPECT_EQ(match(0, 1), "firststreakanim");
    EXPECT_EQ(match(1, 2), "secondstreakanim");
    EXPECT_EQ(match(2, 3), "thirdstreakanim");
    EXPECT_EQ(tell(StreakEvent::Undo, 2), "thirdstreak_undo_anim");
    EXPECT_EQ(match(3, 3), "thirdstreakanim");

    // A draw empties it, and taking that back fills it again with the last three cards.
    EXPECT_EQ(tell(StreakEvent::Break, 3), "thirdstreak_break_anim");
    EXPECT_EQ(screen.oldStreakValue, 0);
    screen.StreakDots[0]->SetSprite("");
    EXPECT_EQ(tell(StreakEvent::Undo, 3), "thirdstreak_break_undo_anim");
    EXPECT_EQ(screen.oldStreakValue, 3);
    EXPECT_EQ(screen.StreakDots[0]->Sprite(), "level/streak_diamond");

    // What is played while the full meter celebrates begins the next run.
    match(0, 4);
    EXPECT_EQ(match(0, 5), "fivestreakanim");
    table.game.Pass(0.3);
    for (int icon : {2, 3}) screen.AddToStreakIconIndex(icon);
    table.Rules().Streak = 0;
    table.Rules().pendingExtraStreaks = 2;
    ASSERT_TRUE(table.game.Until([&] { return screen.currentStreakLongAnimation.empty(); }, 5));
    EXPECT_EQ(table.Rules().Streak, 2);
    EXPECT_EQ(screen.currentRunningStreakAnimation, "secondstreakanim");
    EXPECT_EQ(screen.StreakDots[1]->Sprite(), "level/streak_club");
    EXPECT_EQ(tell(StreakEvent::Break, 2), "secondstreak_break_anim");
}

// Cards played in a hurry while the meter celebrates can fill it once more.
TEST(GameUIManager, AQuickPlayerGetsEveryReward) {
    Table table(12);
    GameUIManager& screen = *GameUIManager::Instance;
    for (int icon = 0; icon < 12; icon++) screen.AddToStreakIconIndex(icon % 4);
    table.Rules().Streak = 5;
    table.Rules().StreakUpdateAnim(nullptr);
    table.game.Pass(0.6);  // the next run has begun
    table.Rules().pendingExtraStreaks = 6;
    ASSERT_TRUE(table.game.Until([&] { return table.Rules().Streak_Total == 2; }, 5));
    ASSERT_TRUE(table.game.Until([&] { return screen.currentStreakLongAnimation.empty(); }, 5));
    EXPECT_EQ(table.Rules().Streak, 1);
    table.game.Pass(2);
    EXPECT_TRUE(table.IsReady());
}

TEST(GameUIManager, TheTrayGrowsWithTheTalon) {
    Table table(12);
    const std::pair<int, float> widths[] = {{4, 400}, {10, 400}, {25, 550}, {45, 600}};
    for (const auto& [cards, width] : widths) {
        GameUIManager::Instance->DeckResize(cards);
        table.game.Pass(1.1);
        EXPECT_FLOAT_EQ(GameUIManager::Instance->DeckDisplay->Size().x, width) << cards;
    }
}

TEST(GameUIManager, PraiseStaysOnTheScreen) {
    Table table(12);
    for (float x : {-900.0f, 0.0f, 900.0f}) {
        GameUIManager::Instance->ShowStreakTextCallout({x, 100, 0}, 4);
        const SceneObject& word = *GameUIManager::Instance->TextCallout->OnFire;
        const float half = word.Get<Text>()->TextSize().x / 2;
        EXPECT_GT(word.ToWorld({-half, 0}).x, -960) << x;
        EXPECT_LT(word.ToWorld({half, 0}).x, 960) << x;
        if (x == 0) EXPECT_NEAR(word.ToWorld({}).x, 0, 1);
    }
}

TEST(GameUIManager, TheCoinCounterRunsToTheTotal) {
    Table table(12);
    GameUIManager& screen = *GameUIManager::Instance;
    int& total = ServerConfig::Instance->ServerData->ConstantData->TotolCoins;
    const Text& text = *PlayingUI::Instance->CoinText;
    screen.Coins = 1200;
    PlayingUI::Instance->CoinText->SetText("1,200");
    total = 1450;
    screen.Run(screen.CoinTextAnim(false));
    EXPECT_EQ(text.Content(), "1,311");
    table.game.Pass(3);
    EXPECT_EQ(text.Content(), "1,450");
    total = 1234567;
    screen.Run(screen.CoinTextAnim(false));
    EXPECT_EQ(text.Content(), "1.23M");
}

TEST(PlayingUI, TheCoinCounterComesForwardOnceAndGoesBack) {
    Table table(12);
    PlayingUI& screen = *PlayingUI::Instance;
    const int order = screen.CoinCanvas->Order();
    screen.CloseCoinInStore();
    EXPECT_EQ(screen.CoinCanvas->Order(), order);
    screen.OnCoinInStore(false);
    screen.OnCoinInStore(false);
    EXPECT_EQ(screen.CoinCanvas->Order(), order + 26);
    EXPECT_FALSE(screen.CoinButton->IsInteractable());
    screen.CloseCoinInStore();
    table.game.Pass(0.3);
    EXPECT_EQ(screen.CoinCanvas->Order(), order);
    EXPECT_FLOAT_EQ(screen.CoinButton->Object().Position().x, 226);
}

TEST(PlayingUI, TheBackKeyPausesAndGoesOn) {
    Table table(12);
    PlayingUI& screen = *PlayingUI::Instance;
    table.game.Back();
    table.game.Pass(0.5);
    EXPECT_TRUE(PauseMenu::Instance->PauseGame->IsActive());
    EXPECT_FLOAT_EQ(screen.CoinButton->Object().Position().x, 129);
    table.game.Back();
    table.game.Pass(0.5);
    EXPECT_FALSE(PauseMenu::Instance->PauseGame->IsActive());
    EXPECT_FLOAT_EQ(screen.CoinButton->Object().Position().x, 226);
    EXPECT_FLOAT_EQ(PauseMenu::Instance->pauseBtnCanvashGroup->Alpha(), 1);
}
