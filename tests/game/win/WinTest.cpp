#include <gtest/gtest.h>

#include "engine/data/Preferences.h"
#include "engine/data/Random.h"
#include "engine/ui/Text.h"
#include "game/hud/Wallet.h"
#include "game/match/PlayingScore.h"
#include "game/playerdata/FirebaseConfig.h"
#include "game/playerdata/ServerDataConfig.h"
#include "game/playerdata/record/UserLevelPlayData.h"
#include "game/playerdata/remoteconfig/Economy.h"
#include "game/playerdata/remoteconfig/LevelDifficulty.h"
#include "game/playerdata/remoteconfig/LevelManipulation.h"
#include "game/playerdata/remoteconfig/StaticRemoteData.h"
#include "game/win/Celebration.h"
#include "game/win/LevelWin.h"
#include "game/win/WinPopup.h"
#include "tests/Payloads.h"
#include "tests/game/board/Table.h"
#include "tests/game/hud/Finger.h"

static int StoredReward() { return Preferences::GetInt("levelRewardCoins"); }

static void LeaveTalonCards(Table& table, int count) {
    while (table.Board().Deck_Cards.Count() > count) table.Board().Deck_Cards.RemoveAt(0);
}

TEST(Win, PaysWalletTalonAndLevelTimesItsDifficulty) {
    Table table(12);
    UseNoBuyIn(false);
    FirebaseData::StaticRemoteData& config = *FirebaseConfig::Instance->FirebaseStaticData;
    config.EconomyData->Levels = {
        {.LevelRange = {1, 100}, .LevelCost = 100, .xLevelReward = 2.35f, .xRemainingCardRewards = {20, 10}}};
    config.LevelManipulationData->LevelDifficulty->HardLevels = {12};
    config.LevelManipulationData->LevelDifficulty->HardLevelRewardMultiplier = 2;
    LeaveTalonCards(table, 3);
    table.Board().Deck_Cards[0]->Set_Wild_Card();
    Wallet::Instance->SetWalletValue(120);
    const int stars = ServerDataConfig::TotalStars();

    LevelWin& win = *LevelWin::Instance;
    win.UpdateGameState();
    EXPECT_EQ(win.GetTalonCoins(), 20 + 30 + 2 * 40);
    EXPECT_EQ(StoredReward(), 2 * (120 + 130 + 234));  // 2.35 x 100 is a little less than 235
    EXPECT_EQ(ServerDataConfig::CurrentLevelIndex(), 13);
    EXPECT_EQ(ServerDataConfig::LastLevelWonIndex(), 12);
    EXPECT_EQ(ServerDataConfig::TotalStars(), stars + 1);
    EXPECT_EQ(Preferences::GetInt("IsStarCollected"), 1);

    // The win counts once, however many notice it.
    win.UpdateGameState();
    win.OnLevelComplete();
    EXPECT_EQ(ServerDataConfig::CurrentLevelIndex(), 13);
}

TEST(Win, ALevelThatBeganUnderDoubleRewardsKeepsThemForItsShields) {
    const struct {
        bool atTheStart, atTheWin;
        int shields;
    } cases[] = {{false, false, 1}, {true, false, 2}, {false, true, 2}};
    Table table(12);
    for (const auto& [atTheStart, atTheWin, shields] : cases) {
        table.Board().LevelPlayData->Is2xPowerActivated = atTheStart;
        Preferences::SetInt("Is2xInfinite", atTheWin);
        EXPECT_EQ(LevelWin::GetVezavOrerezShieldCountForWin(12, 12), shields);
    }
}

TEST(Win, AHurriedPlayerGetsTheSameReward) {
    int reward = 0;
    const struct {
        double skippedAfter;
        bool looks = true;  // at the reward, before going on
    } players[] = {{99}, {0.1}, {0.8}, {2.5}, {4}, {6.5}, {7.2, false}, {7.4, false}, {8.5}, {10}, {11.5}};
    for (const auto& [skippedAfter, looks] : players) {
        Table table(5, [] { Random::Seed(4); });
        ASSERT_TRUE(table.PlayToTheEnd());
        const int coins = ServerDataConfig::TotalCoins();
        ASSERT_TRUE(table.game.Until([&] { return table.game.Sees("TapToSkip"); }, 5));
        if (!table.game.Until([&] { return table.game.Sees("NextBtn"); }, skippedAfter)) TapIfReached(table, "TapToSkip");
        ASSERT_TRUE(table.game.Until([&] { return table.game.Sees("NextBtn"); }, 20)) << table.game.Seen();
        if (looks) table.game.Pass(1);
        if (reward == 0) reward = StoredReward();
        EXPECT_EQ(StoredReward(), reward) << skippedAfter;
        std::string shown = WinPopup::Instance->WinPopupWallet->Wallet_Coin_Txt->Content();
        std::erase(shown, ',');
        EXPECT_EQ(shown, std::to_string(reward)) << skippedAfter;

        // And it gets there once, also when the button is tapped again and again.
        for (int taps = 0; taps < 4; taps++) {
            TapIfReached(table, "NextBtn");
            table.game.Pass(0.05);
        }
        ASSERT_TRUE(table.game.Until([&] { return !table.game.Sees("NextBtn") && table.IsReady(); }, 30));
        EXPECT_EQ(ServerDataConfig::TotalCoins(), coins + reward) << skippedAfter;
        EXPECT_EQ(StoredReward(), 0);
        EXPECT_EQ(ServerDataConfig::CurrentLevelIndex(), 6);
    }
}

TEST(Win, TheTitleSaysHowItWasWon) {
    Table table(12);
    ServerDataConfig::SetLastLevelWonDetails();
    const struct {
        int talon, mistakes, cardsBought;
        bool isBonusLevel;
        GameWinType title;
    } cases[] = {
        {3, 1, 0, false, GameWinType::FLAWLESS}, {3, 2, 0, false, GameWinType::SUPER}, {1, 0, 0, false, GameWinType::THRILLING},
        {0, 0, 1, false, GameWinType::SUPER},    {5, 0, 0, false, GameWinType::VOZUD}, {0, 0, 0, true, GameWinType::JACKPOT},
    };
    const List<Ref<Card>> talon = table.Board().Deck_Cards;
    for (const auto& win : cases) {
        table.Board().Deck_Cards = talon;
        LeaveTalonCards(table, win.talon);
        PlayingScore::Instance->CurrentLevelMistakeCounts = win.mistakes;
        table.Rules().Plus5CardCount = win.cardsBought;
        table.Rules().IsBonusLevel = win.isBonusLevel;
        Celebration::Instance->ShowLevelWinText();
        EXPECT_EQ(Celebration::Instance->GetWinType(), win.title) << win.talon << " cards, " << win.mistakes << " mistakes";
    }
}
