#include "engine/data/Json.h"
#include "engine/data/Names.h"
#include "game/events/EventAnalytics.h"
#include "game/events/royalchallenge/Challenge.h"
#include "game/events/royalchallenge/GroupGrowth.h"
#include "game/events/royalchallenge/Protocol.h"
#include "game/events/royalchallenge/VozudChallengeV3ExperimentHelper.h"
#include "game/foundation/constants/AnalyticsWords.h"
#include "game/foundation/constants/Server.h"
#include "game/playerdata/NetworkService.h"
#include "game/playerdata/ServerConfig.h"
#include "game/playerdata/ServerDataConfig.h"

// The second protocol: the server moves everybody, and every answer is the whole roster.

using namespace Challenge;
using Controller = VozudChallengeEventController;
using Roster = Controller::Roster;

namespace {

using AnalyticsSDK::Text;
using std::to_string;
namespace Words = Constants::AnalyticsConstants;

// An answer without a roster is a failure.
Roster RosterIn(const VozudChallengeResponse& answer) {
    if (!answer.data || answer.data->uniqueId.empty()) throw std::runtime_error("The answer holds no roster");
    return MakeShared<VozudChallengeData>(*answer.data);
}

Task<VozudChallengeResponse> Post(std::string url, std::string request) {
    co_return FromJson<VozudChallengeResponse>(co_await NetworkService::PostJsonAsync(std::move(url), std::move(request)));
}

// ---- Analytics ----

void Log(const char* kingdom, Text analyticsClass, Text order, int trophies, int value, int rank, Text value3 = {}) {
    AnalyticsSDK::LogActivityEvent(Constants::AnalyticsEvents::VOZUD_CHALLENGE,
                                   {.kingdom = kingdom,
                                    .phylum = IdOf(Controller::Instance->GetVozudChallengeEvent()),
                                    .analyticsClass = analyticsClass,
                                    .order = order,
                                    .family = to_string(trophies),
                                    .value = value,
                                    .value2 = float(rank),
                                    .value3 = value3});
}

void LogLeaderboardBucketEvent(int bucketValue, int trophies, int startSize, int rank) {
    Log(Words::START, {}, to_string(bucketValue), trophies, startSize, rank);
}

void LogLeaderboardUpdateEvent(int previousPosition, int rank, bool isAutoFetch) {
    Log(Words::UPDATE, Words::Home::POSITION_UPDATE, isAutoFetch ? "bg" : "user_trigger", Controller::GetTotalTrophies(),
        previousPosition, rank);
}

void LogLeaderboardExpandEvent(int trophies, int expandCount, int rank) {
    Log(Words::EXPANSION, Words::Home::TRIGGER, {}, trophies, expandCount, rank);
}

// People first, then bots. At the start there is no rank before.
void LogLeaderboardAddUserEvent(int trophies, int rank, const List<VozudChallengeUser>& added, std::optional<int> rankBefore) {
    for (const bool areBots : {false, true}) {
        std::string listed;
        int count = 0;
        for (const VozudChallengeUser& user : added)
            if (user.isBot == areBots) listed += fmt::format("{0}:{1};", user.uniqueId, user.baseTrophies), count++;
        if (count > 0)
            Log(rankBefore ? Words::EXPANSION : Words::START, areBots ? "add_bots" : "add_users",
                rankBefore ? to_string(*rankBefore) : Text(), trophies, count, rank, listed);
    }
}

List<VozudChallengeUser> FirstOf(const VozudChallengeData& roster, int count) {
    return {roster.users.begin(), roster.users.begin() + std::clamp(count, 0, roster.users.Count())};
}

bool IsBehind(const VozudChallengeData& answered) {
    const int own = answered.OwnIndex();
    return own >= 0 && TotalTrophies() > answered.users[own].baseTrophies;
}

// A win may have been counted while the answer was on its way.
void KeepOwnTrophies(const VozudChallengeData& taken) {
    if (IsBehind(taken)) Controller::UpdateUserWithLocalData();
}

// Not from a server that hasn't seen the player's latest trophies yet. Tells whether they were taken.
bool TakeStandings(const Roster& answered, bool isAutoFetch) {
    if (IsBehind(*answered)) return false;
    Controller::SetRoster(answered);
    LogLeaderboardUpdateEvent(answered->previousPosition, answered->currentPosition, isAutoFetch);
    NoteTrophiesSeenOnline();
    return true;
}

}

Task<Roster> Controller::StartEvent() {
    if (VozudChallengeV3ExperimentHelper::IsVozudChallengeV3Enabled()) co_return co_await StartEventV3();
    if (!CanAskServer()) co_return HeldRoster();
    const Shared<VozudChallengeEvent> event = _vozudChallengeEvent;
    try {
        const StartEventRequest request{.startSize = Config().StartSize,
                                        .startPosition = GroupGrowth::GetStartPosition(),
                                        .startBand = GroupGrowth::GetStartBands(),
                                        .startTime = event->StartInUtc(),
                                        .endTime = event->EndInUtc(),
                                        .trophies = GetCurrentTrophies(),
                                        .levelBucketRange = GroupGrowth::GetLevelBucketRange(
                                            Config().LevelBucketRange, ServerDataConfig::CurrentLevelIndex()),
                                        .shouldFetchUserProfile = Config().CanViewOtherUserProfile};
        const auto answer = co_await Post(ServerConfig::Instance->START_VOZUD_CHALLENGE, ToJson(request));
        LogLeaderboardBucketEvent(request.levelBucketRange[1], request.trophies, request.startSize, request.startPosition);
        const Roster roster = RosterIn(answer);
        SetRoster(roster);
        LogLeaderboardAddUserEvent(GetCurrentTrophies(), roster->currentPosition, FirstOf(*roster, roster->currentPosition - 1),
                                   {});
        KeepOwnTrophies(*roster);
        BeginGroup(*roster);
    } catch (...) {
        EventAnalytics::LogEventFailed(*event);
        if (!IsNetworkNoise()) ReportFailure("StartEvent");
    }
    co_return HeldRoster();
}

Task<Roster> Controller::GetEventData(bool shouldUpdate) {
    if (!CanAskServer() || State().Slug.empty()) co_return HeldRoster();
    try {
        const GetEventRequest request{State().Slug, shouldUpdate, Config().CanViewOtherUserProfile};
        const Roster roster = RosterIn(co_await Post(ServerConfig::Instance->GET_VOZUD_CHALLENGE, ToJson(request)));
        if (TakeStandings(roster, !shouldUpdate)) NoteTime(PREVIOUS_FETCH_TIME);
    } catch (...) {
        if (!IsNetworkNoise()) ReportFailure("GetEventData");
    }
    co_return HeldRoster();
}

Task<Roster> Controller::ExpandEvent(std::optional<int> slots) {
    if (!CanAskServer()) co_return HeldRoster();
    try {
        const Roster before = HeldRoster();
        const int rankBefore = before->currentPosition;
        const ExpandEventRequest request{State().Slug, slots ? *slots : GroupGrowth::GetNumberOfExpansionSlots(),
                                         GroupGrowth::GetExpandBands(), GroupGrowth::GetValidRanks(),
                                         Config().CanViewOtherUserProfile};
        const auto answer = co_await Post(ServerConfig::Instance->EXPAND_VOZUD_CHALLENGE, ToJson(request));
        NoteTime(PREVIOUS_FETCH_TIME);
        const Roster roster = RosterIn(answer);
        if (!SameIgnoringCase(answer.status, Constants::API::Result::SUCCESS)) {
            TakeStandings(roster, true);
            co_return HeldRoster();
        }

        NoteTime(PREVIOUS_EXPANSION_TIME);
        LogLeaderboardExpandEvent(GetTotalTrophies(), request.noOfSlots, roster->previousPosition);
        List<VozudChallengeUser> added = FirstOf(*roster, roster->previousPosition);
        added.RemoveWhere([&](const VozudChallengeUser& user) { return before->Find(user.uniqueId); });
        SetRoster(roster);
        LogLeaderboardAddUserEvent(GetTotalTrophies(), roster->currentPosition, added, rankBefore);
        KeepOwnTrophies(*roster);
        NoteTrophiesSeenOnline();
    } catch (...) {
        if (!IsNetworkNoise()) ReportFailure("ExpandEvent");
    }
    co_return HeldRoster();
}

// When it fails nothing is marked, so that the next visit or the board tries again.
Task<Roster> Controller::CompleteEvent() try {
    if (!CanAskServer() || !co_await ServerDataConfig::SetProfile()) co_return HeldRoster();
    try {
        const CompleteEventRequest request{State().Slug, Config().CanViewOtherUserProfile};
        const Roster roster = RosterIn(co_await Post(ServerConfig::Instance->COMPLETE_VOZUD_CHALLENGE, ToJson(request)));
        SetRoster(roster);
        EndGroup(*roster);
    } catch (...) {
        if (!IsNetworkNoise()) AnalyticsSDK::LogException("SaveDataWithAction");
    }
    co_return HeldRoster();
} catch (...) {
    ReportFailure("CompleteEvent");
    co_return HeldRoster();
}
