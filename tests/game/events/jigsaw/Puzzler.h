#pragma once

#include <gtest/gtest.h>

#include "backend/Server.h"
#include "engine/data/Json.h"
#include "engine/device/Device.h"
#include "game/analytics/AnalyticsSDK.h"
#include "game/dashboard/autoopen/DashboardAutoOpen.h"
#include "game/developer/Words.h"
#include "game/events/EventManager.h"
#include "game/events/jigsaw/JigsawEventController.h"
#include "game/events/jigsaw/JigsawPuzzleEvent.h"
#include "game/events/jigsaw/JigsawPuzzleEventUserProgress.h"
#include "game/events/jigsaw/popup/JigsawEventPopup.h"
#include "game/playerdata/ServerDataConfig.h"
#include "game/playerdata/record/ConstantUpdatedData.h"
#include "game/playerdata/record/EventUserProgressCollection.h"
#include "game/playerdata/record/JigsawThemeProgress.h"
#include "game/playerdata/record/LevelEndProgressData.h"
#include "game/playerdata/record/ServerData.h"
#include "game/screens/ProcessConfig.h"
#include "tests/game/events/Visitor.h"

// A player of level 40 in the whole game, on the Monday of "Reef-7", the second week of the theme "Voyage-7". No other event
// runs. The first puzzle costs 2 1 1 / 1 1 2 and pays 300 coins.
struct Puzzler : Visitor {
    explicit Puzzler(Game& running) : Visitor{running} {}

    // Before the game's first frame, in every life
    static void Serve(Game& game, const char* change = nullptr) {
        const DateTime monday(2027, 1, 11, 10, 0, 0, DateTime::Kind::Utc);
        if (Device::UtcNow().Date() != monday.Date()) Device::SetClock(monday);
        Words::OnlyEvents(game.Backend(), "jigsaw_puzzle");
        if (change) game.Backend().PatchPayload("jigsaw_puzzle", Json::Parse(change));
    }

    // At home with the week joined. The player knows the rules; the gift of the week has not been offered.
    void Arrive(const char* change = nullptr) const {
        Serve(game, change);
        Await(Words::BecomePlayer(40));
        Record().hasSeenJigsawFTUIOnce = true;
        Record().JigsawThemeProgress->FirstPlayedTheme = "Countryside-5";
        ComeHome(TriggerName::IDLE_TIME);
        Rest();
    }
    void Join() const { Arrive(), Week().HasSeenFTUE = true; }

    // The level's result is written when the last home screen has gone, as a level does.
    void ComeFromAWin(int tokens, bool areDoubled = false) const {
        const int listener = DashboardAutoOpen::OnVisitEnds.Add([=] { NoteWin(tokens, areDoubled); });
        ComeHome(TriggerName::LEVEL_WIN);
        DashboardAutoOpen::OnVisitEnds.Remove(listener);
    }
    static void NoteWin(int tokens, bool areDoubled = false) {
        const auto result = Record().LevelEndProgressData = MakeShared<ServerDataConfig::LevelEndProgressData>();
        result->ActiveEventIdsAtLevelEnd = {"008"};
        result->LevelPlayData = MakeShared<UserLevelPlayData>();
        result->LevelPlayData->NumberOfPuzzlePieceReward = tokens;
        result->LevelPlayData->Is2xPowerActivated = areDoubled;
    }

    // Past whatever opens before it
    bool Meets(const char* name) const {
        Running walking = Start(Words::Home());
        game.Until([&] { return game.Sees(name) || !walking; }, 60);
        walking.Stop();
        return game.Sees(name);
    }
    // As soon as it is there and the game listens
    void Tap(const char* name) const {
        ASSERT_TRUE(game.Until([&] { return game.Sees(name) && !ProcessConfig::Instance->InProcess(false); }, 15)) << name << "\n"
                                                                                                                   << game.Seen();
        game.Pass(0.4);
        game.Tap(name);
        game.Pass(0.1);
    }
    void Open() const { Tap("JigsawIcon"); }
    void OpenAlbum() const { Open(), Tap("AlbumBtn"), Appears("Weeks"); }

    // All but the last piece of that puzzle are uncovered, and the tokens buy it.
    static void StandBeforeLastPiece(int puzzle) {
        Week().CurrentPuzzleIndex = puzzle;
        const PieceMatrix costs = Jigsaw().GetCurrentPuzzleDetails()->PieceRequirements;
        Week().CurrentPuzzleProgress = PuzzleMatrixHelper::NewMatrix(costs.Count(), costs[0].Count(), 1);
        Week().CurrentPuzzleProgress[0][0] = 0;
        Week().AvailablePuzzleTokens = costs[0][0];
    }
    void FinishPuzzle() const { Tap("Piece1x1"), Tap("ContinueBtn"); }

    static JigsawEventController& Jigsaw() { return *JigsawEventController::Instance; }
    static PopupStateType State() { return Jigsaw().jigsawEventPopup->stateMachine.CurrentStateType(); }
    static ServerDataConfig::ConstantUpdatedData& Record() { return *ServerDataConfig::Data()->ConstantData; }
    static JigsawPuzzleEventUserProgress& Week() { return *Record().UserEventProgressList->JigsawPuzzle; }
    static List<Shared<JigsawPuzzleEventUserProgress>>& History() { return ServerDataConfig::Data()->PendingPuzzleHistories; }
    static int Coins() { return ServerDataConfig::TotalCoins(); }
};

struct WithPuzzler : testing::Test {
    Game own;
    Game& game = own;
    Puzzler me{own};
};
