/*
 * Plays levels in the game itself, without a visible window, by tapping the cards that HintPlayer
 * names until the board is won, stuck or in trouble. One RealGame starts the engine once and then
 * serves many rounds, each of which resets the player's data, the problems and the random seed
 * before it loads the board. PlayRealGame adds up such rounds and prints a row of averages for
 * each level.
 */
#include "tools/levels/RealGame.h"

#include <fmt/format.h>
#include <unistd.h>

#include <filesystem>

#include "engine/Engine.h"
#include "engine/content/Templates.h"
#include "engine/data/Problem.h"
#include "engine/data/Random.h"
#include "engine/draw/Screen.h"
#include "engine/scene/Stage.h"
#include "engine/time/Clock.h"
#include "engine/time/Routine.h"
#include "game/board/BoardManager.h"
#include "game/board/LevelLayout.h"
#include "game/board/LevelMapData.h"
#include "game/cards/Card.h"
#include "game/developer/BuiltInPayloads.h"
#include "game/developer/HintPlayer.h"
#include "game/match/GameManager.h"
#include "game/playerdata/FirebaseConfig.h"
#include "game/playerdata/ServerDataConfig.h"
#include "game/playerdata/record/ConstantUpdatedData.h"
#include "game/playerdata/record/CurrentUpdatedData.h"
#include "game/playerdata/record/ServerData.h"
#include "game/screens/InputController.h"
#include "game/tutorial/SeenTutorials.h"

// The process number in the folder's name keeps apart the data of several runs at the same time.
RealGame::RealGame() : folder_(std::filesystem::temp_directory_path() / fmt::format("dozarodev-levels-{}", getpid())) {
    Screen::OpenHidden();
    Engine::StartHeadless(folder_);
    Templates::MakeScene("Startup/Persistent");
    FirebaseConfig::Instance->OnSplashSceneLoaded();
    UseBuiltInPayloads();
}

RealGame::~RealGame() {
    Stage::ClearAll();
    Routine::StopAll();
    std::error_code none;
    // With an error code it does not throw, which in a destructor would end the program; a folder
    // that can't be removed just stays.
    std::filesystem::remove_all(folder_, none);
}

// Nobody taps faster.
constexpr double secondsBetweenTaps = 0.2;

RealGame::Result RealGame::Play(int level, int deal) {
    Result result;
    ServerDataConfig::Data()->ConstantData->CurrentLevelIndex = level;
    *ServerDataConfig::Data()->CurrentData = {};
    SeenTutorials::AddAll();
    InputController::Instance->EnableInput();
    // Otherwise a problem of the round before would end this one at its first step.
    Problems::Clear();
    // Seeded before the scene is made, so that the same deal number can bring the same cards
    // again.
    Random::Seed(static_cast<uint64_t>(deal));
    double start = Clock::Now();
    Templates::MakeScene("Scenes/ZovOrazi");

    double lastTap = start;
    while (result.trouble.empty()) {
        Engine::Step();
        result.seconds = Clock::Now() - start;
        // Only the first problem is told. The step is still judged below, so a round can be both
        // won and in trouble.
        if (!Problems::All().empty()) result.trouble = Problems::All()[0];
        result.isWon = HintPlayer::IsWon();
        if (result.isWon || HintPlayer::IsStuck()) break;
        if (Clock::Now() - lastTap < secondsBetweenTaps) continue;
        if (Ref<Card> card = HintPlayer::NextCard()) {
            // Noted before the tap, as only a change in these counters tells whether it was taken
            // as a move or refused.
            int moves = GameManager::Instance->moveNumber, refused = GameManager::Instance->invalidMoveCount;
            card->Card_Click();
            if (GameManager::Instance->invalidMoveCount != refused) result.trouble = "A hint was refused: " + card->GetCardCode();
            if (GameManager::Instance->moveNumber == moves) continue;
            ++result.moves;
            lastTap = Clock::Now();
        }
        // Counts from the last tap that was a move, or from the start if there was none.
        if (Clock::Now() - lastTap > 30) result.trouble = "The board hangs";
    }
    result.left = BoardManager::Instance->GetMapCardCount();
    return result;
}

int PlayRealGame(int deals, const std::vector<int>& levels) {
    RealGame game;
    int faults = 0;
    fmt::print("level  talon   won  left  moves  seconds\n");
    for (int level : levels) {
        int won = 0, left = 0, moves = 0;
        double seconds = 0;
        for (int deal = 1; deal <= deals; ++deal) {
            RealGame::Result result = game.Play(level, deal);
            won += result.isWon;
            left += result.left;
            moves += result.moves;
            seconds += result.seconds;
            if (result.trouble.empty()) continue;
            ++faults;
            fmt::print("       deal {}: {}\n", deal, result.trouble);
        }
        // The talon is read from the level loaded last, so at least one deal must have been
        // played.
        fmt::print("{:5}  {:5}  {:3.0f}%  {:4.1f}  {:5.1f}  {:7.1f}\n", level,
                   LevelMapData::Instance->map.data->NumberOfDeckCards, won * 100.0 / deals, double(left) / deals,
                   double(moves) / deals, seconds / deals);
        // Shows each row at once, even when the output goes into a file or a pipe.
        std::fflush(stdout);
    }
    return faults > 0;
}
