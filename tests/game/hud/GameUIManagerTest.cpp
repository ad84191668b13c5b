#include "game/hud/BoardLabels.h"
#include "game/hud/CoinCounter.h"
#include "game/hud/GameUIManager.h"

#include <gtest/gtest.h>

#include "engine/ui/Button.h"
#include "engine/ui/Text.h"
#include "game/attempt/PauseMenu.h"
#include "game/hud/TalonTray.h"
#include "game/hud/TextCallout.h"
#include "game/playerdata/ServerConfig.h"
#include "game/playerdata/record/ConstantUpdatedData.h"
#include "tests/game/board/Table.h"

TEST(GameUIManager, TheTrayGrowsWithTheTalon) {
    Table table(12);
    const std::pair<int, float> widths[] = {{4, 400}, {10, 400}, {25, 550}, {45, 600}};
    for (const auto& [cards, width] : widths) {
        TalonTray::Instance->DeckResize(cards);
        table.game.Pass(1.1);
        EXPECT_FLOAT_EQ(TalonTray::Instance->DeckDisplay->Size().x, width) << cards;
    }
}

TEST(GameUIManager, PraiseStaysOnTheScreen) {
    Table table(12);
    for (float x : {-900.0f, 0.0f, 900.0f}) {
        BoardLabels::Instance->ShowStreakTextCallout({x, 100, 0}, 4);
        const SceneObject& word = *BoardLabels::Instance->TextCallout->OnFire;
        const float half = word.Get<Text>()->TextSize().x / 2;
        EXPECT_GT(word.ToWorld({-half, 0}).x, -960) << x;
        EXPECT_LT(word.ToWorld({half, 0}).x, 960) << x;
        if (x == 0) EXPECT_NEAR(word.ToWorld({}).x, 0, 1);
    }
}

TEST(PlayingUI, TheBackKeyPausesAndGoesOn) {
    Table table(12);
    table.game.Back();
    table.game.Pass(0.5);
    EXPECT_TRUE(PauseMenu::Instance->PauseGame->IsActive());
    EXPECT_FLOAT_EQ(CoinCounter::Instance->CoinButton->Object().Position().x, 129);
    table.game.Back();
    table.game.Pass(0.5);
    EXPECT_FALSE(PauseMenu::Instance->PauseGame->IsActive());
    EXPECT_FLOAT_EQ(CoinCounter::Instance->CoinButton->Object().Position().x, 226);
    EXPECT_FLOAT_EQ(PauseMenu::Instance->pauseBtnCanvashGroup->Alpha(), 1);
}
