#include "game/events/jigsaw/JigsawEventController.h"
#include "engine/data/Problem.h"
#include "game/analytics/AnalyticsSDK.h"
#include "game/events/EventAnalytics.h"
#include "game/events/EventManager.h"
#include "game/events/HandOff.h"
#include "game/events/jigsaw/JigsawIcon.h"
#include "game/events/jigsaw/JigsawPuzzleEvent.h"
#include "game/events/jigsaw/JigsawPuzzleEventUserProgress.h"
#include "game/foundation/Enlist.h"
#include "game/foundation/constants/AnalyticsEvents.h"
#include "game/foundation/constants/Events.h"
#include "game/foundation/constants/Rewards.h"
#include "game/playerdata/ServerDataConfig.h"
#include "game/playerdata/record/ConstantUpdatedData.h"
#include "game/playerdata/record/LevelEndProgressData.h"
#include "game/rewards/Payment.h"

using Constants::Rewards::JIGSAW_PUZZLE_PIECE;

ENLIST(HandOff::Events, {Constants::Event::JigsawPuzzle::Id, [] { return bool(JigsawEventController::Instance); },
                         [] { return JigsawEventController::Instance->ShowEventProgressOnGameStart(); },
                         JigsawEventController::SkipEventProgressOnGameStart});

static Shared<ServerDataConfig::LevelEndProgressData> LevelEnd() { return ServerDataConfig::Player().LevelEndProgressData; }

static int TokensWon() {
    return LevelEnd() && LevelEnd()->LevelPlayData ? LevelEnd()->LevelPlayData->NumberOfPuzzlePieceReward : 0;
}

// They leave the level's result in the save in which they reach the week, so nothing can take them twice.
static Payment TakeTokensWon() {
    return Pay({{JIGSAW_PUZZLE_PIECE, TokensWon()}}, [] { LevelEnd()->LevelPlayData->NumberOfPuzzlePieceReward = 0; });
}

Task<> JigsawEventController::ShowEventProgressOnGameStart() {
    const Shared<JigsawPuzzleEvent> event = jigsawEvent;
    const auto progress = GetUserJigsawEventProgress();
    const bool isPlayed = event && progress->IsEventStarted && !HasCompletedAllPuzzles() && !IsEventTimerCompleted();
    const int count = TokensWon();
    if (!isPlayed || !progress->IsPuzzleDownloaded || count <= 0) co_return;

    const bool isDoubled = LevelEnd()->LevelPlayData->Is2xPowerActivated;
    const Payment paid = TakeTokensWon();
    EventAnalytics::LogDooberCollected(*event, JIGSAW_PUZZLE_PIECE, count, progress->AvailablePuzzleTokens,
                                       progress->CurrentPuzzleIndex);
    const Running flight = Run(EventIcon->PuzzlePieceDooberAnim(count, isDoubled));
    co_await Seconds(2);
    paid.LandAll();
    co_await flight;
}

void JigsawEventController::SkipEventProgressOnGameStart() try {
    const auto event = EventManager::Instance->GetJigsawPuzzleEvent();
    if (!event || TokensWon() <= 0) return;
    const bool hasCounted =
        LevelEnd()->ActiveEventIdsAtLevelEnd.Contains(event->Id) && ServerDataConfig::CurrentLevelIndex() > event->LevelStart;
    if (hasCounted && !event->HasUserCompletedAllPuzzles()) TakeTokensWon();
} catch (...) {
    AnalyticsSDK::LogActivityEvent(Constants::AnalyticsEvents::DEV_EXCEPTION_EVENT,
                                   {.kingdom = "SkipEventProgressOnGameStart - Jigsaw",
                                    .phylum = "Exception",
                                    .analyticsClass = MessageOf(),
                                    .order = AnalyticsSDK::NowText()});
}
