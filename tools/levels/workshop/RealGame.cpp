/*
 * Runs the game without a window in a temporary folder and plays deals by tapping the cards its
 * hints name. The constructor starts the engine and adds a content root of its own, into which Use
 * writes level documents. Play resets the player's state, seeds the random numbers, makes the
 * scene and steps the engine until the deal is won, stuck or in trouble. PlayPuzzle sets up the
 * puzzle's state first and then goes through Play as well.
 */
#include "tools/levels/workshop/RealGame.h"

#include <fmt/format.h>
#include <unistd.h>

#include <filesystem>
#include <fstream>

#include "engine/Engine.h"
#include "engine/content/Content.h"
#include "engine/content/Templates.h"
#include "engine/data/Problem.h"
#include "engine/data/Random.h"
#include "engine/draw/Screen.h"
#include "engine/scene/Stage.h"
#include "engine/time/Clock.h"
#include "engine/time/Routine.h"
#include "game/board/BoardManager.h"
#include "game/board/LevelMapData.h"
#include "game/cards/Card.h"
#include "game/developer/BuiltInPayloads.h"
#include "game/developer/HintPlayer.h"
#include "game/events/davi/DaviDailyPuzzleController.h"
#include "game/match/GameManager.h"
#include "game/playerdata/FirebaseConfig.h"
#include "game/playerdata/FirebaseData.h"
#include "game/playerdata/ServerDataConfig.h"
#include "game/playerdata/record/ConstantUpdatedData.h"
#include "game/playerdata/record/CurrentUpdatedData.h"
#include "game/playerdata/record/DaviDailyPuzzleProgress.h"
#include "game/playerdata/record/ServerData.h"
#include "game/playerdata/remoteconfig/LevelManipulation.h"
#include "game/playerdata/remoteconfig/StaticRemoteData.h"
#include "game/screens/InputController.h"
#include "game/specials/pluscards/Plus.h"
#include "game/tutorial/SeenTutorials.h"

static const FirebaseData::LevelManipulation& Config() {
    return *FirebaseConfig::Instance->FirebaseStaticData->LevelManipulationData;
}

// The order decides for a level that is in several lists: bonus goes before super hard, and super
// hard before hard.
RealGame::Grade RealGame::GradeOf(int level) {
    const FirebaseData::LevelDifficulty& grades = *Config().LevelDifficulty;
    if (grades.IsBonusLevel(level)) return Grade::Bonus;
    return grades.IsSuperHardLevel(level) ? Grade::SuperHard : grades.IsHardLevel(level) ? Grade::Hard : Grade::Plain;
}

int RealGame::EaseOf(int level) { return static_cast<int>(FirebaseData::GetEaseLevel(level, *Config().EasesV3)); }

// The process id in the folder's name keeps runs that go on at the same time out of each other's
// files.
RealGame::RealGame() : folder_(std::filesystem::temp_directory_path() / fmt::format("dozarodev-levels-{}", getpid())) {
    Screen::OpenHidden();
    Engine::StartHeadless(folder_);
    Templates::MakeScene("Startup/Persistent");
    FirebaseConfig::Instance->OnSplashSceneLoaded();
    UseBuiltInPayloads();
    // Use opens its files without making folders, so this one has to exist before.
    std::filesystem::create_directories(folder_ + "/own/levels");
    Content::AddRoot(folder_ + "/own");
}

RealGame::~RealGame() {
    Stage::ClearAll();
    Routine::StopAll();
    Content::RemoveRoot(folder_ + "/own");
    // With an error code to fill, remove_all reports a failure there instead of throwing out of
    // the destructor.
    std::error_code none;
    std::filesystem::remove_all(folder_, none);
}

// The stream is a temporary, so the file is written out and closed when the statement ends, before
// a Play that follows. A second document for the same level replaces the first.
void RealGame::Use(int level, const std::string& document) {
    std::ofstream(fmt::format("{}/own/levels/Level_{}.json", folder_, level)) << document;
}

// Nobody taps faster.
constexpr double secondsBetweenTaps = 0.2;

RealGame::Result RealGame::Play(int level, int deal) {
    Result result;
    ServerDataConfig::Data()->ConstantData->CurrentLevelIndex = level;
    *ServerDataConfig::Data()->CurrentData = {};
    SeenTutorials::AddAll();
    InputController::Instance->EnableInput();
    // Otherwise a problem left from an earlier deal would end this one at its first step.
    Problems::Clear();
    // Seeded before the scene is made, so that what is drawn at random while it is built follows
    // the deal too. A negative deal wraps around to a huge unsigned number, which keeps 30005 and
    // -30005 apart.
    Random::Seed(static_cast<uint64_t>(deal));
    double start = Clock::Now();
    Templates::MakeScene("Scenes/ZovOrazi");

    double lastTap = start;
    while (result.trouble.empty()) {
        Engine::Step();
        result.seconds = Clock::Now() - start;
        // Noted before the check for a win, so a deal can be won and still report trouble.
        if (!Problems::All().empty()) result.trouble = Problems::All()[0];
        result.isWon = HintPlayer::IsWon();
        if (result.isWon || HintPlayer::IsStuck()) break;
        if (Clock::Now() - lastTap < secondsBetweenTaps) continue;
        if (Ref<Card> card = HintPlayer::NextCard()) {
            // The click returns nothing to go by; comparing both counters before and after tells a
            // move from a refusal.
            int moves = GameManager::Instance->moveNumber, refused = GameManager::Instance->invalidMoveCount;
            card->Card_Click();
            if (GameManager::Instance->invalidMoveCount != refused) result.trouble = "A hint was refused: " + card->GetCardCode();
            // Without a move lastTap stays as it was, so the next step may tap again at once.
            if (GameManager::Instance->moveNumber == moves) continue;
            ++result.moves;
            lastTap = Clock::Now();
        }
        // Without a hint the board gets thirty seconds from the last move, or from the start,
        // before the deal is given up.
        if (Clock::Now() - lastTap > 30) result.trouble = "The board hangs";
    }
    result.left = BoardManager::Instance->GetMapCardCount();
    // Plus cards that still fly would miss their table when the next deal replaces it.
    while (Plus::IsPlusCardAnimating && Clock::Now() - lastTap < 30) Engine::Step();
    return result;
}

RealGame::Result RealGame::PlayPuzzle(int number, const std::string& document, int deal) {
    // The player's level is the same for every puzzle; the puzzle's number goes in through the
    // progress record and the map data.
    constexpr int LevelOfPlayer = 27;
    Stage::ClearScene();  // a puzzle that ends takes its mark with it
    *ServerDataConfig::Data()->ConstantData->DaviDailyPuzzleProgress = {.CurrentLevel = number, .HasSeenDaviInGameFTUE = true};
    DaviDailyPuzzleController::SetIsDaviPuzzleLevel(true);
    LevelMapData::Instance->LoadDaviMapData(number, document);
    return Play(LevelOfPlayer, deal);
}
