#include <gtest/gtest.h>

#include "engine/Engine.h"
#include "engine/data/Files.h"
#include "engine/data/Preferences.h"
#include "engine/data/Problem.h"
#include "engine/data/Random.h"
#include "engine/input/Input.h"
#include "game/analytics/AnalyticsSDK.h"
#include "game/board/BoardManager.h"
#include "game/cards/Card.h"
#include "game/delivery/DownloadConfig.h"
#include "game/experiments/ExperimentHelper.h"
#include "game/foundation/constants/PreferenceKeys.h"
#include "game/match/GameManager.h"
#include "game/match/HintPlayer.h"
#include "game/playerdata/FirebaseConfig.h"
#include "game/playerdata/ServerConfig.h"
#include "game/playerdata/record/ConstantUpdatedData.h"
#include "game/playerdata/record/ServerData.h"
#include "tests/Game.h"

namespace {

constexpr auto Persistent = "Startup/Persistent";

bool IsReady() {
    return GameManager::Instance && GameManager::Instance->Current_Game_State == Game_States::PLAY &&
           !BoardManager::Instance->Is_Card_Draw;
}

// The app starts: for a player who is at this level, or for the one who was here before.
void Start(Game& game, int level = 0) {
    ExperimentHelper::isNoBuyIn = true;
    FirebaseConfig::Instance->OnSplashSceneLoaded();
    if (level)
        ServerConfig::Instance->ServerData->ConstantData->CurrentLevelIndex = level;
    else
        ASSERT_TRUE(ServerConfig::Instance->LoadLocalData());
    DownloadConfig::LoadGame();
    ASSERT_TRUE(game.Until(IsReady, 20)) << "the level never began";
}

void Play(Game& game, int moves) {
    for (double seconds = 0; moves > 0 && seconds < 60; seconds += 0.1) {
        if (const Ref<Card> card = HintPlayer::NextCard()) {
            const Vector2 place(card->Object().WorldPosition());
            Input::Add({InputEvent::Kind::Press, place});
            Input::Add({InputEvent::Kind::Release, place});
            moves--;
        }
        if (HintPlayer::IsWon() || HintPlayer::IsStuck()) break;
        game.Pass(0.1);
    }
}

// The home button. The system may end the app at any time after it.
void PutAway() {
    ServerConfig::Instance->SaveLocalData();
    Engine::Pause(true);
}

std::string Face(const Card& card) { return Card::GetType(card.Card_Type) + Card::GetName(card.Card_Number()); }

// What the player sees of a level: every card with its place, and the counters.
std::string Seen() {
    const BoardManager& board = *BoardManager::Instance;
    const GameManager& level = *GameManager::Instance;
    std::string seen = "table";
    for (const Ref<Card>& card : board.Map_Cards)
        if (card && card->Object().IsActive()) seen += " " + card->GetCardCode() + (card->Is_Folded ? "-" : "+");
    seen += "\ntalon";
    for (const Ref<Card>& card : board.Deck_Cards) seen += " " + Face(*card);
    seen += "\nwaste";  // its last five cards are kept
    for (int i = std::max(0, board.Current_Cards.Count() - 5); i < board.Current_Cards.Count(); i++)
        seen += " " + Face(*board.Current_Cards[i]);
    return seen + "\nmoves " + std::to_string(level.moveNumber) + ", streak " + std::to_string(level.Streak);
}

}

TEST(ResumeTest, ALevelGoesOnWhereItWas) {
    for (int level = 12; level <= 60; level += 3) {
        SCOPED_TRACE(level);
        Game::Live(
            [=](Game& game) {
                Random::Seed(level);
                Start(game, level);
                Play(game, 3 + level % 7);
                game.Pass(4);
                Files::Write("seen", Seen());
                PutAway();
            },
            Persistent);
        Game::Live(
            [=](Game& game) {
                Start(game);
                EXPECT_EQ(Seen(), Files::Read("seen").value()) << level;
                for (const std::string& problem : Problems::All()) ADD_FAILURE() << level << problem;
            },
            Persistent);
    }
}

// Whatever moves when the app is put away: the last move counts whole or not at all.
TEST(ResumeTest, AtAnyMomentNoCardIsLost) {
    const auto count = [] {
        return std::to_string(BoardManager::Instance->GetMapCardCount()) + " on the table, " +
               std::to_string(BoardManager::Instance->Deck_Cards.Count()) + " in the talon";
    };
    for (int level = 12; level <= 60; level += 3) {
        SCOPED_TRACE(level);
        Game::Live(
            [=](Game& game) {
                Random::Seed(level);
                Start(game, level);
                Play(game, 2 + level % 9);
                game.Pass(6);
                Files::Write("before", count());
                Play(game, 1);
                game.Pass(Random::Between(0, 1.5));
                PutAway();
                const std::string snapshot = Files::Read("GameState.bin").value();
                Engine::Pause(false);
                game.Pass(8);
                Files::Write("after", count());
                Files::Write("GameState.bin", snapshot);
                Preferences::SetInt(Constants::PlayerPrefsKeys::GAME_STATE_SAVE_SUCCESS, 1);
            },
            Persistent);
        Game::Live(
            [=](Game& game) {
                Start(game);
                const std::string before = Files::Read("before").value(), after = Files::Read("after").value();
                EXPECT_TRUE(count() == before || count() == after) << level << ": " << count() << "\n" << before << "\n" << after;
            },
            Persistent);
    }
}
