#include "game/attempt/PlayingHandle.h"

#include <fmt/format.h>
#include <gtest/gtest.h>

#include "game/analytics/AnalyticsSDK.h"
#include "game/attempt/GivingUp.h"
#include "game/attempt/PauseMenu.h"
#include "game/board/BoardManager.h"
#include "game/hud/Wallet.h"
#include "game/playerdata/SavedRecord.h"
#include "game/playerdata/ServerDataConfig.h"
#include "game/playerdata/record/ConstantUpdatedData.h"
#include "game/playerdata/record/CurrentUpdatedData.h"
#include "game/playerdata/record/LivesData.h"
#include "game/playerdata/record/ServerData.h"
#include "game/playerdata/remoteconfig/Economy.h"
#include "game/playerdata/remoteconfig/StaticRemoteData.h"
#include "game/screens/ProcessConfig.h"
#include "game/tutorial/FirstTimeUserInterface.h"
#include "tests/Payloads.h"
#include "tests/game/board/Table.h"
#include "tests/game/meta/UseLives.h"
#include "tests/game/store/Shopping.h"

namespace {

PlayingHandle& Attempt() { return *PlayingHandle::Instance; }
int Retries() { return ServerDataConfig::CurrentLevelRetries(); }

}

TEST(PlayingHandleTest, PausingWaitsForATutorial) {
    Table table(12);
    const size_t before = AnalyticsSDK::Reported("ui_action").size();
    FirstTimeUserInterface::Instance->IsTutorialProcessing = true;
    PauseMenu::Instance->OnPauseButtonClick();
    table.game.Pass(1);
    EXPECT_FALSE(PauseMenu::Instance->PauseGame->IsActive());
    EXPECT_EQ(AnalyticsSDK::Reported("ui_action").size(), before + 1);

    FirstTimeUserInterface::Instance->IsTutorialProcessing = false;
    table.game.Tap("PauseBtn");
    table.game.Pass(1);
    EXPECT_TRUE(PauseMenu::Instance->PauseGame->IsActive());
}

TEST(PlayingHandleTest, WhoGivesUpKeepsTheWalletAndTriesTheLevelAgain) {
    Table table(12);
    Wallet::Instance->AddCoins(40, false);
    const int coins = ServerDataConfig::TotalCoins();
    const auto lastScreen = [](const char* event) { return AnalyticsSDK::Reported(event).back().Properties.kingdom; };
    table.game.Tap("PauseBtn");
    table.game.Pass(1);
    EXPECT_EQ(lastScreen("ui_action"), "game");
    table.game.Tap("pauseGiveUpBtn");
    table.game.Pass(1);
    EXPECT_EQ(lastScreen("ui_viewed"), "quit");
    table.game.Tap("GaveUp");
    ASSERT_TRUE(table.game.Until([] { return Attempt().IsLevelFailed; }, 5));
    EXPECT_EQ(ServerDataConfig::TotalCoins(), coins + 40);
    EXPECT_EQ(Retries(), 0) << "there were cards left in the talon";
    EXPECT_EQ(AnalyticsSDK::Reported("level_lose").size(), 1u);
    ASSERT_TRUE(table.game.Until([] { return ProcessConfig::Instance->IsSceneUpdating; }));
    const auto saved = SavedRecord::ReadLocal();
    ASSERT_TRUE(saved);
    EXPECT_EQ(saved->ConstantData->TotolCoins, coins + 40) << "at home they must outlive a kill";

    ASSERT_TRUE(table.game.Until([&] { return table.IsReady() && !Attempt().IsLevelFailed; }, 30));
    EXPECT_EQ(ServerDataConfig::CurrentLevelIndex(), 12);
    EXPECT_EQ(ServerDataConfig::CurrentLevelAttempts(), 2);
    EXPECT_EQ(ServerDataConfig::GetLivesData()->Lives, 4);
}

TEST(PlayingHandleTest, WhoStaysWithAnEmptyTalonGetsBackToTheTable) {
    Table table(12);
    table.game.Tap("PauseBtn");
    table.game.Pass(1);
    table.game.Tap("pauseGiveUpBtn");
    table.game.Pass(1);
    const auto talon = std::exchange(BoardManager::Instance->Deck_Cards, {});
    table.game.Tap("LeaveGame/CloseBtn");
    BoardManager::Instance->Deck_Cards = talon;
    table.game.Pass(1);
    EXPECT_FALSE(GivingUp::Instance->LeaveGame->IsActive());
}

TEST(PlayingHandleTest, ALeaveThatComesToNothingCanBeRepeated) {
    Table table(12);
    UseLives(false);  // or the game would ask first
    int leaves = 0;
    const auto leave = [&] {
        leaves++;
        GivingUp::Instance->OnExitButtonClick(false, true);
    };
    // An ad comes in between while the question closes.
    GivingUp::Instance->LeaveGame->SetActive(true);
    GivingUp::Instance->OnLeaveButtonClick(leave);
    GivingUp::Instance->OnLeaveButtonClick(leave);
    EXPECT_EQ(leaves, 1);
    ProcessConfig::Instance->IsAdDisplaying = true;
    table.game.Pass(1);
    EXPECT_EQ(table.Rules().Current_Game_State, Game_States::PLAY);

    ProcessConfig::Instance->IsAdDisplaying = false;
    GivingUp::Instance->OnLeaveButtonClick(leave);
    EXPECT_EQ(leaves, 2);
    EXPECT_EQ(table.Rules().Current_Game_State, Game_States::OVER);
}

TEST(PlayingHandleTest, AnAttemptIsReportedUnderItsNumberAndTheFirstOneNamesWhatThePlayerBeginsWith) {
    for (const int attempt : {1, 2})
        Game::Live(
            [=](Game& game) {
                Table table(game, 1, [=] { ServerDataConfig::Data()->CurrentData->AttemptNumber = attempt - 1; });
                for (const char* event : {"level_personalise", "level_start"}) {
                    ASSERT_EQ(AnalyticsSDK::Reported(event).size(), 1u) << event;
                    EXPECT_EQ(AnalyticsSDK::Reported(event)[0].Properties.family, std::to_string(attempt)) << event;
                }
                EXPECT_EQ(AnalyticsSDK::Reported("game_start").size(), attempt == 1 ? 7u : 0u);
            },
            Table::Persistent);
}

TEST(PlayingHandleTest, OnlyAnEmptyTalonCountsAsARetry) {
    Table table(12);
    Attempt().UpdateLevelRetriesCount();
    EXPECT_EQ(Retries(), 0);
    table.Board().Deck_Cards.clear();
    Attempt().UpdateLevelRetriesCount();
    EXPECT_EQ(Retries(), 1);
}

TEST(PlayingHandleTest, PopupsNameTheLevel) {
    Table table(12);
    EXPECT_EQ(Attempt().GetLevelHeaderText(false), "Level 12");
    EXPECT_EQ(Attempt().GetLevelHeaderText(true), "Level 11");
}

// A lost level leads on, by the popup's button or by itself, whatever the player owns.
TEST(PlayingHandleTest, TheNextTryCostsTheFeeIfThereIsOne) {
    struct Case {
        bool isFree;
        int level, coins, coinsLater;
    };
    for (const Case& one : {Case{false, 12, 5000, 4800}, Case{false, 12, 150, 150}, Case{true, 12, 5000, 5000},
                            Case{true, 12, 0, 0}, Case{true, 30, 100, 100}})
        Game::Live(
            [=](Game& game) {
                SCOPED_TRACE(fmt::format("level {} with {} coins", one.level, one.coins));
                UseNoBuyIn(one.isFree);
                Table table(game, one.level);
                ServerDataConfig::Data()->ConstantData->TotolCoins = one.coins;
                const Ref<PlayingHandle> lost = PlayingHandle::Instance;
                GivingUp::Instance->OnExitButtonClick(false, true);
                const auto isNextTry = [&] { return table.IsReady() && PlayingHandle::Instance != lost; };
                const bool isSentHome = game.Until(isNextTry, 20);
                EXPECT_EQ(isSentHome, !one.isFree && one.coins < 500) << "for the gift";
                if (!isSentHome) game.Tap("Try Again");
                EXPECT_TRUE(game.Until(isNextTry, 20));
                EXPECT_EQ(ServerDataConfig::TotalCoins(), one.coinsLater);
                if (one.isFree) EXPECT_TRUE(AnalyticsSDK::Reported("level_buyin").empty());
            },
            Table::Persistent);
}

TEST(PlayingHandleTest, ExactlyTheFeeIsEnough) {
    Table table(12, [] { UseNoBuyIn(false); });
    const auto economy = FirebaseData::StaticRemoteData::GetEconomyData();
    EXPECT_TRUE(economy->HasEnoughCoinForStartLevel(12, 200));
    EXPECT_FALSE(economy->HasEnoughCoinForStartLevel(12, 199));
}

TEST(PlayingHandleTest, WhoCannotPayAndBuysNoCoinsIsAskedAgain) {
    Table table(30);
    UseNoBuyIn(false);
    ServerDataConfig::Data()->ConstantData->TotolCoins = 100;
    GivingUp::Instance->OnExitButtonClick(false, true);
    table.game.Pass(5);
    for (int i = 0; i < 2; i++) {
        table.game.Tap("LevelFailPlayButton");
        Shopping::LeaveStore(table.game);
        table.game.Pass(1);
        EXPECT_TRUE(table.game.Sees("LevelFailPlayButton"));
    }
}

// They fly to the account while the popup can be tapped already.
TEST(PlayingHandleTest, TheWalletsCoinsCountFromTheStart) {
    struct Case {
        int level, coins, coinsLater;
        const char* button;
    };
    for (const Case& one : {Case{30, 290, 30, "Try Again"}, Case{12, 50, 90, "Buy Coins"}})
        Game::Live(
            [=](Game& game) {
                SCOPED_TRACE(one.button);
                UseNoBuyIn(false);
                Table table(game, one.level);
                Wallet::Instance->AddCoins(40, false);
                ServerDataConfig::Data()->ConstantData->TotolCoins = one.coins;
                const Ref<PlayingHandle> lost = PlayingHandle::Instance;
                GivingUp::Instance->OnExitButtonClick(false, true);
                ASSERT_TRUE(game.Until([&] { return game.Sees("LevelFailPlayButton"); }, 10));
                game.Pass(0.4);
                game.Tap("LevelFailPlayButton");
                bool isInStore = false;
                const auto isNextTry = [&] {
                    isInStore |= game.Sees("Store");
                    return table.IsReady() && PlayingHandle::Instance != lost;
                };
                EXPECT_TRUE(game.Until(isNextTry, 20));
                EXPECT_FALSE(isInStore);
                EXPECT_EQ(ServerDataConfig::TotalCoins(), one.coinsLater);
            },
            Table::Persistent);
}
