#include "game/hud/GameUIManager.h"

#include <gtest/gtest.h>

#include "engine/ui/Button.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Text.h"
#include "game/hud/PlayingUI.h"
#include "game/hud/TextCallout.h"
#include "game/playerdata/ServerConfig.h"
#include "game/playerdata/record/ConstantUpdatedData.h"
#include "game/playerdata/record/ServerData.h"
#include "tests/game/board/Table.h"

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
    EXPECT_TRUE(screen.PauseGame->IsActive());
    EXPECT_FLOAT_EQ(screen.CoinButton->Object().Position().x, 129);
    table.game.Back();
    table.game.Pass(0.5);
    EXPECT_FALSE(screen.PauseGame->IsActive());
    EXPECT_FLOAT_EQ(screen.CoinButton->Object().Position().x, 226);
    EXPECT_FLOAT_EQ(screen.pauseBtnCanvashGroup->Alpha(), 1);
}
