#include "game/hud/CoinCounter.h"

#include <gtest/gtest.h>

#include "engine/ui/Button.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Text.h"
#include "game/playerdata/ServerConfig.h"
#include "game/playerdata/record/ConstantUpdatedData.h"
#include "game/playerdata/record/ServerData.h"
#include "tests/game/board/Table.h"

TEST(CoinCounter, RunsToTheTotal) {
    Table table(12);
    CoinCounter& counter = *CoinCounter::Instance;
    int& total = ServerConfig::Instance->ServerData->ConstantData->TotolCoins;
    const Text& text = *counter.CoinText;
    counter.Coins = 1200;
    counter.CoinText->SetText("1,200");
    total = 1450;
    counter.Run(counter.CoinTextAnim(false));
    EXPECT_EQ(text.Content(), "1,311");
    table.game.Pass(3);
    EXPECT_EQ(text.Content(), "1,450");
    total = 1234567;
    counter.Run(counter.CoinTextAnim(false));
    EXPECT_EQ(text.Content(), "1.23M");
}

TEST(CoinCounter, ComesForwardOnceAndGoesBack) {
    Table table(12);
    CoinCounter& counter = *CoinCounter::Instance;
    const int order = counter.CoinCanvas->Order();
    counter.CloseCoinInStore();
    EXPECT_EQ(counter.CoinCanvas->Order(), order);
    counter.OnCoinInStore(false);
    counter.OnCoinInStore(false);
    EXPECT_EQ(counter.CoinCanvas->Order(), order + 26);
    EXPECT_FALSE(counter.CoinButton->IsInteractable());
    counter.CloseCoinInStore();
    table.game.Pass(0.3);
    EXPECT_EQ(counter.CoinCanvas->Order(), order);
    EXPECT_FLOAT_EQ(counter.CoinButton->Object().Position().x, 226);
}
