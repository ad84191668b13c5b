#include "backend/Server.h"
#include "engine/Engine.h"
#include "engine/data/Json.h"
#include "engine/data/JsonDocument.h"
#include "engine/data/Random.h"
#include "engine/device/Device.h"
#include "engine/input/Input.h"
#include "engine/motion/Animator.h"
#include "engine/ui/Canvas.h"
#include "game/board/BoardManager.h"
#include "game/cards/Card.h"
#include "game/developer/HintPlayer.h"
#include "game/developer/Words.h"
#include "game/events/davi/DaviDownloadManager.h"
#include "game/events/trainrace/TrainRaceEventUserProgress.h"
#include "game/events/zirazascastle/ZerirarCastleEventUserProgress.h"
#include "game/match/GameManager.h"
#include "game/playerdata/record/EventUserProgressCollection.h"
#include "game/playerdata/record/LivesData.h"
#include "game/playerdata/record/PowersData.h"
#include "game/specials/boosters/Booster.h"
#include "game/specials/davi/DaviPath.h"
#include "game/specials/davi/DogWalker.h"
#include "game/specials/davi/PathWaypoints.h"
#include "game/specials/pluscards/ZovoraziPlusCards.h"
#include "game/specials/undo/ZovoraziUndo.h"
#include "game/tutorial/FirstTimeUserInterface.h"
#include "tests/game/events/Visitor.h"
#include "tests/game/events/davi/WithPuzzles.h"

// The daily puzzle in the level: its path, the dog's run home, and the ways out.

using namespace Davi;

namespace {

// On a 5: slot 2 is a 6 and lies on the path, slot 1 a 7 that covers the 8 on the path. Two kings lie beside it.
constexpr auto SmallPuzzle = R"json({"en":"MAP","data":{"NumOfCards":5,
"CardPosition":["(0,0)","(0,-70)","(-210,0)","(200,180)","(320,180)"],"CardRotation":[0,0,0,0,0],
"DependedOn":[{"index":0,"depend":[1]}],"MapSequence":[7,6,5,12,25],"DeckFirstCard":4,"NumberOfDeckCards":3,"TalonSequence":[9,22,4],
"PSP":{"dummyStones":[{"x":0,"y":200}],"obstacles":[{"name":"unknown","scale":1},{"name":"bush","position":{"x":-400,"y":200},"scale":1}],
"mainPath":{"stoneSize":100,"startPoint":{"x":-400,"y":0},"dogPosition":{"x":-560,"y":0},"kennelPosition":{"x":518,"y":100},
"runs":[{"dir":"EAST","steps":5},{"dir":"NORTH","steps":1},{"dir":"EAST","steps":2}],"pathDependencies":[0,2]}}}})json";

BoardManager& Board() { return *BoardManager::Instance; }

void WaitForTable(Game& game) {
    ASSERT_TRUE(game.Until([] { return !ProcessConfig::IsBusy() && (HintPlayer::NextCard() || HintPlayer::IsWon()); }, 60))
        << game.Seen();
    game.Pass(1);  // the leaves
}

void Solve(Game& game, const char* puzzle = nullptr) {
    OpenPuzzlePopup(game);
    if (puzzle) WriteFirstPuzzle(puzzle);
    game.Tap("SolveButton");
    WaitForTable(game);
}

void Play(Game& game, int slot) {
    Input::Tap(Vector2(Board().Initial_Map_Cards[slot]->Object().WorldPosition()));
    game.Pass(1.2);
}

void Draw(Game& game, int cards) {
    for (; cards > 0; cards--) Input::Tap(Vector2(Board().Deck_Cards.back()->Object().WorldPosition())), game.Pass(1);
}

void Lose(Game& game) {
    Draw(game, 2);
    ASSERT_TRUE(Meets(game, "DaviContinuePopup")) << game.Seen();
    game.Pass(1);
    game.Tap("WantToContinueCanvas/CloseBtn");
    ASSERT_TRUE(Meets(game, "DaviRetryButton")) << game.Seen();
    game.Pass(1);
}

struct DogPath : testing::Test {
    AtHome home{30, [] { WithStreak(7), Player().hasUserSeenPlayOnPopup = Player().IsExtraCardsActivated = true; }};
    Game& game = home.game;
};

}

TEST_F(DogPath, IsSolvedByItsOwnCardsAndPaysWithTheStreakAlone) {
    const int coins = ServerDataConfig::TotalCoins(), stars = ServerDataConfig::TotalStars();
    Solve(game, SmallPuzzle);
    EXPECT_EQ(game.Find("pathParent")->ChildCount(), 10);
    EXPECT_EQ(game.Find("obstaclesParent")->ChildCount(), 1);
    EXPECT_EQ(Progress().FailedAttemptsOnDay, 1);
    for (int slot : {2, 1}) Play(game, slot);
    EXPECT_FALSE(Board().IsLevelComplete());
    Play(game, 0);
    EXPECT_EQ(Progress().CurrentStreak, 8);
    const EventProperties won = LastTold("level_win_dp", "daily_puzzle");
    EXPECT_EQ(std::tuple(won.order, won.family, won.value, won.value2, won.value3), std::tuple("1", "1", 4, 2.f, "2"));

    ASSERT_TRUE(Meets(game, "Tap to skip"));
    game.Back();
    ASSERT_TRUE(Meets(game, "AffectionMeterObject"));
    EXPECT_EQ(Vector2(DaviPath::Instance->dogRect->Position()), Vector2(300, 100));
    const EventProperties streak = LastTold("ui_viewed_dp", "streak_increase");
    EXPECT_EQ(std::tuple(streak.phylum, streak.analyticsClass, streak.order), std::tuple("8", "7", "14"));
    game.Pass(3.1);
    EXPECT_FALSE(game.Sees("TapToSkip"));
    ASSERT_TRUE(Meets(game, "Tap to continue", 0.5));
    EXPECT_FALSE(game.Sees("PauseGame"));
    game.Tap("TapToSkip");

    ASSERT_TRUE(Meets(game, "HarvestPopup")) << game.Seen();
    EXPECT_FALSE(DaviDailyPuzzleController::IsDaviPuzzleLevel());
    EXPECT_EQ(std::tuple(ServerDataConfig::CurrentLevelIndex(), ServerDataConfig::TotalCoins(), ServerDataConfig::TotalStars()),
              std::tuple(30, coins, stars));
    EXPECT_EQ(Preferences::GetInt(Constants::PlayerPrefsKeys::LEVEL_REWARD_COINS), 0) << "the next level would pay these";
}

// Cards stay on a solved table, so nothing that asks whether it is empty holds the player back.
TEST_F(DogPath, ASolvedTableTakesNoMoreTaps) {
    Player().IsUndoActivated = true;
    std::string puzzle = SmallPuzzle;
    puzzle.replace(puzzle.find("12,25"), 5, "8,9");
    Solve(game, puzzle.c_str());
    Play(game, 2);
    const Vector2 undo(game.Find("UndoBtn")->WorldPosition());
    const auto placeOf = [](const Ref<Card>& card) { return Vector2(card->Object().WorldPosition()); };
    const Vector2 nine = placeOf(Board().Initial_Map_Cards[3]), talon = placeOf(Board().Deck_Cards.back());
    for (int slot : {1, 0})
        for (int tap = 0; tap < 40 && Board().Map_Cards.Contains(Board().Initial_Map_Cards[slot]); tap++)
            Input::Tap(placeOf(Board().Initial_Map_Cards[slot])), game.Pass(0.05);
    ASSERT_TRUE(Board().IsLevelComplete());
    const int moves = GameManager::Instance->moveNumber;
    for (int round = 0; round < 40; round++)
        for (const Vector2 place : {nine, talon, undo}) Input::Tap(place), game.Pass(0.04);
    EXPECT_EQ(std::tuple(GameManager::Instance->moveNumber, Board().GetMapCardCount()), std::tuple(moves, 2));
    EXPECT_TRUE(Meets(game, "Tap to continue", 20)) << game.Seen();
    EXPECT_EQ(Progress().CurrentStreak, 8);
}

TEST_F(DogPath, SolvedWithAnEmptyTalonItOffersNoMoreCards) {
    std::string puzzle = SmallPuzzle;
    puzzle.replace(puzzle.find("[9,22,4]"), 8, "[4,4,4]");
    Solve(game, puzzle.c_str());
    for (int draw = 0; draw < 2; draw++) Input::Tap(Vector2(Board().Deck_Cards.back()->Object().WorldPosition())), game.Pass(1);
    for (int slot : {2, 1, 0}) Play(game, slot);
    ASSERT_TRUE(Meets(game, "Tap to skip"));
    const Ref<SceneObject> offer = ZovoraziPlusCards::Instance->PlusCards;
    EXPECT_FALSE(game.Sees(offer->Name())) << game.Seen();
    EXPECT_FALSE(game.Until([&] { return game.Sees("DaviContinuePopup"); }, 8));
    EXPECT_TRUE(Meets(game, "Tap to continue"));
}

TEST_F(DogPath, AnUndoneCardBlocksItAgain) {
    Player().IsUndoActivated = true;
    Solve(game, SmallPuzzle);
    Play(game, 2);
    EXPECT_TRUE(DaviPath::Instance->pathCardsDependencyStatus.at(2));
    game.Tap("UndoBtn");
    game.Pass(1.5);
    EXPECT_EQ(DaviPath::Instance->pathCardsDependencyStatus, (std::map<int, bool>{{0, false}, {2, false}}));
}

TEST_F(DogPath, KnowsWhatBoostersHaveTakenAndCanBeWonByThem) {
    for (int deal = 1; deal <= 4; deal++) {
        SCOPED_TRACE(deal);
        Random::Seed(deal);
        Player().CurrentLevelIndex = 45;
        Progress().LastLevelWonDate = Day(-1);
        home.Arrive(AtHome::Quiet);
        OpenPuzzlePopup(game);
        if (deal == 1) WriteFirstPuzzle(SmallPuzzle);
        for (const Booster& booster : Booster::All()) booster.Stock()->Counts = 1, booster.Select(true);
        const int streak = Progress().CurrentStreak;
        game.Tap("SolveButton");
        WaitForTable(game);
        const Running playing = Start(HintPlayer::PlayLevel(6));
        game.Until([&] { return !playing; }, 60);
        game.Pass(5);
        for (const auto [slot, isCleared] : DaviPath::Instance->pathCardsDependencyStatus)
            EXPECT_EQ(isCleared, !Board().Map_Cards.Contains(Board().Initial_Map_Cards[slot])) << slot;
        EXPECT_EQ(Booster::Of(Boosters::Crumpled).Stock()->Counts, 0);
        EXPECT_EQ(Progress().CurrentStreak, streak + Board().IsLevelComplete());
        if (deal == 1) EXPECT_TRUE(Meets(game, "Tap to continue", 20)) << game.Seen();
        ProcessConfig::Instance->TriggerName = TriggerName::APP_LAUNCH;
    }
}

TEST_F(DogPath, ALossCostsNoLifeAndEachRetryIsAnAttempt) {
    const int lives = ServerDataConfig::GetLivesData()->Lives;
    Solve(game, SmallPuzzle);
    Lose(game);
    EXPECT_FALSE(game.Sees("LevelFailPlayButton"));
    std::string lastDrawFits = SmallPuzzle;
    WriteFirstPuzzle(lastDrawFits.replace(lastDrawFits.find("[9,22,4]"), 8, "[4,22,4]"));
    game.Tap("DaviRetryButton");
    ASSERT_TRUE(game.Until([] { return Progress().FailedAttemptsOnDay == 2; }));
    WaitForTable(game);
    EXPECT_TRUE(DaviDailyPuzzleController::IsDaviPuzzleLevel());

    Draw(game, 2);
    game.Back();
    game.Pass(1);
    EXPECT_TRUE(game.Sees("DaviLevelPause"));
    game.Tap("pauseGiveUpBtn");
    ASSERT_TRUE(Meets(game, "DaviQuitPanel"));
    SetTimeOfDay(24.5);
    EXPECT_TRUE(Meets(game, "Over", 3));
    SetTimeOfDay(-1);
    game.Tap("GaveUp");
    ASSERT_TRUE(Meets(game, "sadStateIconDog")) << game.Seen();
    EXPECT_FALSE(DaviDailyPuzzleController::IsDaviPuzzleLevel());
    EXPECT_EQ(ServerDataConfig::GetLivesData()->Lives, lives);
    EXPECT_EQ(ServerDataConfig::CurrentLevelRetries(), 0) << "of the main level, whose ease follows them";
    EXPECT_EQ(Progress().CurrentStreak, 7);
}

TEST(DogPathBesideLevels, TheHintsThatMirrorsAlwaysBringStayInTheirLevels) {
    AtHome home(85, [] { WithStreak(7); });
    Solve(home.game, SmallPuzzle);
    home.game.Pass(12);
    EXPECT_FALSE(FirstTimeUserInterface::Instance->GetHand()->IsActiveInScene());
}

TEST_F(DogPath, ARetryFetchesALostFileOrGoesHome) {
    Problems::Expect("TryRedownloadCurrentLevel");
    Solve(game, SmallPuzzle);
    Lose(game);
    WriteFirstPuzzle("");
    game.Backend().Misbehave({.Path = "/levels/puzzles/1-30.zip", .Status = 503});
    game.Tap("DaviRetryButton");
    ASSERT_TRUE(Meets(game, "sadStateIconDog")) << game.Seen();
    home.Rest();

    Solve(game, SmallPuzzle);
    Lose(game);
    WriteFirstPuzzle(
        R"json({"en":"MAP","data":{"NumOfCards":1,"CardPosition":["(0,0)"],"CardRotation":[0],"NumberOfDeckCards":3}})json");
    game.Tap("DaviRetryButton");
    ASSERT_TRUE(game.Until([] { return Progress().FailedAttemptsOnDay == 3; }));
    EXPECT_GT(DaviPath::Instance->pathCardsDependencyStatus.size(), 2u) << "the one from the server";
}

// ---- The game is closed in the middle ----

static void PutAwayAfterFirstCard(const char* fileAfterwards) {
    Game::Live([](Game& game) {
        Words::OnlyEvents(game.Backend(), "davi_daily_puzzle");
        const Running becoming = Start(Words::BecomePlayer(30));
        ASSERT_TRUE(game.Until([&] { return !becoming; }, 60));
    });
    Game::Live([=](Game& game) {
        const Running walk = Start(Words::Home());
        ASSERT_TRUE(game.Until([&] { return !walk; }, 120));
        Solve(game, SmallPuzzle);
        Play(game, 2);
        Engine::Pause(true);
        WriteFirstPuzzle(fileAfterwards);
    });
}

TEST(DogPathResumed, GoesOnWithWhatWasClearedAsTheSameAttempt) {
    PutAwayAfterFirstCard(SmallPuzzle);
    Game::Live([](Game& game) {
        WaitForTable(game);
        EXPECT_EQ(DaviPath::Instance->pathCardsDependencyStatus, (std::map<int, bool>{{0, false}, {2, true}}));
        EXPECT_EQ(Progress().FailedAttemptsOnDay, 1);
        Play(game, 1);
        Input::Tap(Vector2(Board().Initial_Map_Cards[0]->Object().WorldPosition()));
        ASSERT_TRUE(game.Until([] { return Progress().CurrentStreak == 1; }));  // the last card is still in the air
        Engine::Pause(true);
    });
    Game::Live([](Game& game) {
        ASSERT_TRUE(Meets(game, "HarvestIcon", 60)) << game.Seen();
        EXPECT_EQ(Progress().CurrentStreak, 1);
    });
}

TEST(DogPathResumed, WithoutItsFileThePlayerComesHome) {
    PutAwayAfterFirstCard("no JSON");
    Game::Live([](Game& game) {
        ASSERT_TRUE(Meets(game, "DailyPuzzleEventIcon", 60)) << game.Seen();
        EXPECT_FALSE(DaviDailyPuzzleController::IsDaviPuzzleLevel());
    });
}

// ---- Beside the other events ----

TEST(DogPathAmongEvents, NeitherALostNorASolvedPuzzleTouchesThem) {
    Game game;
    const Visitor player{game};
    Device::SetClock(DateTime(2027, 3, 2, 10, 0, 0, DateTime::Kind::Utc));  // a Tuesday: none of them pauses
    player.Await(Words::BecomePlayer(57));
    player.ComeHome();
    player.Await(Words::Win(1));
    for (const char* icon : {"ZerirarCastleIcon", "TrainRaceIcon"}) {
        game.Tap(icon);
        ASSERT_TRUE(player.Appears("StartBtn")) << game.Seen();
        game.Pass(1);
        game.Tap("StartBtn");
        game.Pass(5);
        player.Rest();
    }
    const auto standing = [] {
        return fmt::format("{} {} {} {} {} {}",
                           ToDocument(*ServerDataConfig::Data())["ConstantData"]["UserEventProgressList"].Text(),
                           Player().LevelWinStreak, ServerDataConfig::TotalTrophies(), ServerDataConfig::TotalStars(),
                           ServerDataConfig::TotalCoins(), ServerDataConfig::GetLivesData()->Lives);
    };
    const std::string before = standing();
    ASSERT_FALSE(Player().UserEventProgressList->TrainRace->Bots.empty());
    ASSERT_TRUE(Player().UserEventProgressList->ZerirarCastle->IsClimbing());

    Solve(game, SmallPuzzle);
    Lose(game);
    game.Tap("GameOver/CloseBtn");
    player.Rest();
    EXPECT_EQ(standing(), before);

    Solve(game);
    for (int slot : {2, 1, 0}) Play(game, slot);
    ASSERT_TRUE(Meets(game, "Tap to continue", 30));
    game.Tap("TapToSkip");
    ASSERT_TRUE(Meets(game, "HarvestPopup")) << game.Seen();
    game.Pass(2);
    game.Back();
    player.Rest();
    EXPECT_EQ(standing(), before);
}

// ---- The walk ----

TEST(DogWalk, FollowsTheRunsAndTwoStepsMore) {
    const MainPathJson path{.stoneSize = 100, .runs = {{"EAST", 2}, {"WEST", 0}, {"north", 1}, {"NORTH", 1}}};
    EXPECT_EQ(PathWaypoints::Build(path, 5, 2),
              (List<Vector2>{{0, 5}, {100, 5}, {200, 5}, {200, 5}, {200, 105}, {200, 205}, {200, 305}}));
    const auto turns = DogWalker::BuildTransitionSchedule({"EAST", "EAST", "NORTH", "WEST"}, 0.25f);
    ASSERT_EQ(turns.Count(), 2);
    EXPECT_EQ(std::tuple(turns[1].stepIndex, turns[1].triggerT, turns[1].stateName),
              std::tuple(2, 0.75f, "P-Davi_Run_Transition_Up-Left"));
}

TEST_F(DogPath, TheDogTurnsAtEveryCornerAndHisWalkEndsOnce) {
    Solve(game, SmallPuzzle);
    DogWalker& dog = *DaviPath::Instance->dogRect->Get<DogWalker>();
    const Ref<Animator> animator = DaviPath::Instance->dogAnim->Get<Animator>();
    const MainPathJson path{.stoneSize = 70,
                            .runs = {{"EAST", 2},
                                     {"NORTH", 2},
                                     {"WEST", 2},
                                     {"SOUTH", 2},
                                     {"EAST", 2},
                                     {"SOUTH", 2},
                                     {"WEST", 2},
                                     {"NORTH", 1},
                                     {"EAST", 1}}};
    int arrivals = 0;
    const auto start = [&](int extraDirs) {
        dog.StartWalking(PathWaypoints::Build(path, 0, 2), PathWaypoints::BuildStepDirs(path, extraDirs), [&] { arrivals++; });
    };
    start(2);
    std::string turns;
    for (std::string last; dog.IsWalking(); game.Pass(1 / 60.0))
        if (std::exchange(last, animator->Current()) != last && last.starts_with("P-Davi_Run_Transition_"))
            turns += last.substr(22) + " ";
    EXPECT_EQ(turns, "Right-Up Up-Left Left-Down Down-Right Right-Down Down-Left Left-Up Left-Up Up-Right ")
        << "a double turn plays its first anew";
    EXPECT_EQ(arrivals, 1);

    start(2);
    dog.SkipWalk(), dog.SkipWalk();
    game.Pass(3.5);
    EXPECT_EQ(arrivals, 2);
    start(0);
    EXPECT_EQ(arrivals, 3) << "a refused walk must not keep the level's end waiting";
    start(2);
    dog.StopWalking();
    game.Pass(9);
    EXPECT_EQ(arrivals, 3);
}
