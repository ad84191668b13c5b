#include "game/events/trainrace/TrainRaceEventController.h"

#include "engine/data/Json.h"
#include "engine/data/Random.h"
#include "game/events/trainrace/Guarded.h"
#include "game/events/trainrace/TrainRaceBotRoster.h"
#include "game/events/trainrace/TrainRaceUIController.h"
#include "game/playerdata/NetworkService.h"
#include "game/playerdata/ServerConfig.h"
#include "game/playerdata/ServerDataConfig.h"

// The server names the rivals. Without its answer a station keeps the nameless ones with which it began.

using namespace TrainRaceLogic;

// The first station chooses the run's bucket only when it is entered, by the level that the player has now.
static int ResolveBotCount(int stage) {
    return WithRace("TrainRaceEventController.ResolveBotCount", [stage](TrainRaceEvent& race, Progress& progress) {
        const int level = stage == 0 ? ServerDataConfig::CurrentLevelIndex() : progress.BucketLevel;
        return BuildInitialBots(race.GetStageConfig(stage, level)).Count();
    });
}

// The others join after the first level; every other time one is there already.
static List<TrainRaceBot> BuildBotsFromDtos(const TrainRaceBotRosterData& answer) {
    List<TrainRaceBot> bots;
    for (const std::optional<TrainRaceBotDto>& bot : answer.bots)
        if (bot) bots.Add({bot->botId, bot->name, bot->avatarId, bot->frameId, bot->badgeId, bot->nameStyleId});
    if (!bots.empty() && Random::Range(0, 2) == 1) bots[0].IsVisible = true;
    return bots;
}

static Task<List<TrainRaceBot>> FetchRoster(int stage) try {
    const TrainRaceBotRosterRequest request{ResolveBotCount(stage), GetUsedBotIds()};
    if (request.numberOfBots < 1) co_return List<TrainRaceBot>();
    const auto answer = FromJson<TrainRaceBotRosterResponse>(
        co_await NetworkService::PostJsonAsync(ServerConfig::Instance->TRAIN_RACE_BOTS, ToJson(request)));
    co_return answer.data ? BuildBotsFromDtos(*answer.data) : List<TrainRaceBot>();
} catch (...) {
    AnalyticsSDK::LogException("TrainRaceEventController.FetchBotDtosAsync");
    co_return List<TrainRaceBot>();
}

static void Install(int stage, const List<TrainRaceBot>& roster) {
    if (roster.empty()) return;
    InstallBotsForCurrentStage(stage, roster);
    if (const auto& race = TrainRaceEventController::Instance) race->UIController->RefreshRaceTracks();
}

void TrainRaceEventController::PrefetchBotsForEntry(int stage) {
    if (!HasPendingBotsForStage(stage) && stage != botPrefetchInFlightStage_) Start(PrefetchBotsForEntryAsync(this, stage));
}

Task<> TrainRaceEventController::PrefetchBotsForEntryAsync(Ref<TrainRaceEventController> asking, int stage) {
    asking->botPrefetchInFlightStage_ = stage;
    const List<TrainRaceBot> roster = co_await FetchRoster(stage);
    if (asking) asking->botPrefetchInFlightStage_ = -1;
    if (IsRaceActive() && GetCurrentStageIndex() == stage)
        Install(stage, roster);
    else
        StorePendingBots(stage, roster);
}

Task<> TrainRaceEventController::FetchAndInstallRosterAsync(int stage) { Install(stage, co_await FetchRoster(stage)); }
