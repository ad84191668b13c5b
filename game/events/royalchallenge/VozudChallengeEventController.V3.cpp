#include <cmath>

#include "engine/data/Json.h"
#include "game/events/EventAnalytics.h"
#include "game/events/royalchallenge/BotSimulation.h"
#include "game/events/royalchallenge/Challenge.h"
#include "game/events/royalchallenge/Protocol.h"
#include "game/events/royalchallenge/VozudChallengeV3ExperimentHelper.h"
#include "game/events/vezavorerez/VezavOrerezAnalytics.h"
#include "game/experiments/VozudChallengeV3VariableValue.h"
#include "game/foundation/Stopwatch.h"
#include "game/foundation/constants/AnalyticsEvents.h"
#include "game/foundation/constants/AnalyticsWords.h"
#include "game/playerdata/NetworkService.h"
#include "game/playerdata/ServerConfig.h"
#include "game/playerdata/ServerDataConfig.h"

// The third protocol: the server makes the group once and then only tells what the people in it have won. The bots are moved
// here.

using namespace Challenge;
using namespace Constants::AnalyticsConstants::VozudChallengeV3;
using namespace VozudChallengeV3ExperimentHelper;
using Controller = VozudChallengeEventController;
using Roster = Controller::Roster;

namespace {

using AnalyticsSDK::Text;
using Users = List<VozudChallengeV3User>;
using enum VozudChallengeV3BotType;

constexpr auto Kingdom = Constants::AnalyticsConstants::VOZUD_CHALLENGE;

// Its two members of this protocol go along as keys that the roster doesn't know.
VozudChallengeUser EntryOf(const VozudChallengeV3User& user) { return FromJson<VozudChallengeUser>(ToJson(user)); }

Users Only(bool bots, Users users) {
    users.RemoveWhere([bots](const VozudChallengeV3User& user) { return user.isBot != bots || user.uniqueId.empty(); });
    return users;
}

// The server may not have seen the player's latest win yet.
void KeepOwnTrophies(VozudChallengeData& roster) {
    if (const int own = roster.OwnIndex(); own >= 0)
        roster.users[own].baseTrophies = std::max(roster.users[own].baseTrophies, TotalTrophies());
}

// ---- Analytics ----

void Log(const char* phylum, bool hasClass, int value, std::optional<float> value2 = {}, Text value3 = {}) {
    const std::string& tag = V3().PlayerEngTag;
    const Text eligibility = hasClass ? Text(IsEligibleFromEngTag(tag) ? ELIGIBLE : INELIGIBLE) : Text();
    VezavOrerezAnalytics::LogActivityWithEocFallback(Constants::AnalyticsEvents::GAME_ACTION,
                                                     {.kingdom = Kingdom,
                                                      .phylum = phylum,
                                                      .analyticsClass = eligibility,
                                                      .order = NormalizeEngTagForAnalytics(tag),
                                                      .family = ResolveLocaleTagForAnalytics(),
                                                      .value = value,
                                                      .value2 = value2,
                                                      .value3 = value3});
}

void LogV3PlayerPoolEvent(const Stopwatch& asking, Text errorCode) {
    AnalyticsSDK::LogActivityEvent(Constants::AnalyticsEvents::DownloadLifeCycle::COMPLETED,
                                   {.kingdom = Kingdom,
                                    .phylum = PLAYER_POOL,
                                    .analyticsClass = errorCode ? FAILED : SUCCESS,
                                    .value = int(asking.Milliseconds()),
                                    .value3 = errorCode});
}

void LogV3ConstructedEvent(int real, const Users& bots, StartEventV3Request::Shares composition) {
    const int backfill = int(std::ranges::count(bots, Backfill, &VozudChallengeV3User::botType));
    const auto share = [&](const char* tag) {
        return int(std::floor(composition[EngTagKey(V3().PlayerEngTag)][tag] * float(real)));
    };
    const int a = share("A"), b = share("B"), c = share("C"), d = std::max(0, real - a - b - c);
    Log(CONSTRUCTED, true, real, {},
        fmt::format("A:{0},B:{1},C:{2},D:{3},bot:{4},bfbot:{5}", a, b, c, d, bots.Count() - backfill, backfill));
    if (backfill > 0) Log(BACKFILL_USED, false, backfill);
}

// ---- Joining ----

StartEventV3Request JoinRequest(const IEvent& event, const VozudChallengeV3VariableValue& tuning) {
    return {.locale = ResolveLocaleTag(),
            .weeklyWins = ServerDataConfig::GetLevelsWonInLast7Days(),
            .lbSz = tuning.LeaderboardSize,
            .botCnt = tuning.BotCount,
            .engTagComp = tuning.EngTagComposition.empty() ? std::nullopt : std::optional(tuning.EngTagComposition),
            .startDate = event.StartInUtc(),
            .endDate = event.EndInUtc(),
            .installDate = GetInstallDateString()};
}

Task<std::optional<StartEventV3Data>> AskForGroup(StartEventV3Request request) {
    const Stopwatch asking;
    try {
        const auto answer = FromJson<StartEventV3Response>(
            co_await NetworkService::PostJsonAsync(ServerConfig::Instance->START_VOZUD_CHALLENGE_V3, ToJson(request)));
        LogV3PlayerPoolEvent(asking, answer.data ? Text() : ERR_SERVER_5XX);
        co_return answer.data;
    } catch (...) {
        LogV3PlayerPoolEvent(asking, ClassifyPlayerPoolError(MessageOf()));
        throw;
    }
}

Users AtTheStart(Users bots, const List<int>& startScores) {
    int competitive = 0;
    for (VozudChallengeV3User& bot : bots) {
        const int index = bot.botType() == Backfill ? -1 : competitive++;
        bot.baseTrophies = startScores.Has(index) ? startScores[index] : 0;
        bot.onlineStartedAtUnix = 0;
        bot.frameId = AssignBasicFrameIfMissing(bot.frameId);
    }
    return bots;
}

Roster FirstRoster(const StartEventV3Data& group, const Users& bots) {
    const Roster roster = MakeShared<VozudChallengeData>(VozudChallengeData{.slug = group.slug,
                                                                            .uniqueId = group.uniqueId,
                                                                            .isCompleted = group.isCompleted,
                                                                            .createdAt = group.createdAt,
                                                                            .updatedAt = group.updatedAt});
    for (const Users& users : {Only(false, group.users), bots})
        for (const VozudChallengeV3User& user : users) roster->users.Add(EntryOf(user));
    if (const int own = roster->OwnIndex(); own >= 0)
        roster->users[own].baseTrophies += std::max(0, PendingTrophies());
    else
        ReportFault("StartEventV3", "player not in roster", group.slug);
    KeepOwnTrophies(*roster);
    Controller::Rank(*roster);
    return roster;
}

void BeginSimulation(const Users& bots, const std::string& engTag, int position) {
    const int64_t now = GameClockUnixSeconds();
    V3() = {.IsActive = true, .LastAppForegroundUnix = now, .CurrentPosition = position, .PlayerEngTag = engTag};
    for (const VozudChallengeV3User& bot : bots) V3().Bots.Add({bot.uniqueId, bot.userName, bot.botType(), bot.baseTrophies});
    BotSimulation::AssignBotOnlineSlots(now);
}

// ---- Later standings ----

Task<std::optional<GetEventV3Data>> AskForStandings(std::string url) {
    const GetEventV3Request request{State().Slug, Config().CanViewOtherUserProfile};
    co_return FromJson<GetEventV3Response>(co_await NetworkService::PostJsonAsync(std::move(url), ToJson(request))).data;
}

void Merge(VozudChallengeData& roster, const GetEventV3Data& standings) {
    for (const VozudChallengeV3User& user : *standings.users)
        if (VozudChallengeUser* known = roster.Find(user.uniqueId); known && !known->isBot) {
            known->baseTrophies = user.baseTrophies;
            known->lastActive = user.lastActive;
        }
    roster.isCompleted = standings.isCompleted;
    roster.updatedAt = standings.updatedAt;
}

// The roster's file was lost.
Roster Rebuilt(const GetEventV3Data& standings) {
    const Roster roster =
        MakeShared<VozudChallengeData>(VozudChallengeData{.slug = standings.slug,
                                                          .uniqueId = Preferences::GetText(StaticData::UserUniqueID),
                                                          .isCompleted = standings.isCompleted,
                                                          .updatedAt = standings.updatedAt});
    for (const VozudChallengeV3User& user : Only(false, *standings.users)) roster->users.Add(EntryOf(user));
    for (const VozudChallengeV3BotState& bot : V3().Bots) {
        // The record doesn't know their faces.
        const auto* served =
            standings.users->Find([&](const VozudChallengeV3User& user) { return user.uniqueId == bot.uniqueId; });
        VozudChallengeV3User user = served ? *served : VozudChallengeV3User{{.uniqueId = bot.uniqueId}};
        user.userName = bot.userName;
        user.baseTrophies = bot.baseTrophies;
        user.isBot = true;
        user.frameId = AssignBasicFrameIfMissing(user.frameId);
        user.type = NameOf(bot.botType);
        user.onlineStartedAtUnix = bot.onlineStartedAtUnix;
        roster->users.Add(EntryOf(user));
    }
    return roster;
}

// The bots as they stand here, and the people as the server counts them.
Roster FinalRoster(VozudChallengeData old, const CompleteEventV3Data& standings) {
    const Roster roster = MakeShared<VozudChallengeData>(old);
    roster->users.RemoveWhere([](const VozudChallengeUser& user) { return !user.isBot; });
    for (const VozudChallengeV3User& user : Only(false, standings.users.value_or(Users()))) {
        const VozudChallengeUser* known = old.Find(user.uniqueId);
        roster->users.Add(known && !known->isBot ? *known : EntryOf(user));
        roster->users.back().baseTrophies = user.baseTrophies;
        if (!user.lastActive.empty()) roster->users.back().lastActive = user.lastActive;
    }
    roster->slug = standings.slug;
    roster->isCompleted = true;
    roster->previousPosition = old.currentPosition;
    roster->updatedAt = standings.updatedAt;
    Controller::Rank(*roster);
    return roster;
}

}

Task<Roster> Controller::StartEventV3() {
    if (!CanAskServer()) co_return HeldRoster();
    const Shared<VozudChallengeEvent> event = _vozudChallengeEvent;
    const auto tuning = GetVozudChallengeV3Value();
    if (!tuning) {
        ReportFault("StartEventV3", "v3Config null");
        co_return HeldRoster();
    }
    try {
        const std::optional<StartEventV3Data> group = co_await AskForGroup(JoinRequest(*event, *tuning));
        if (!group) {
            ReportFault("StartEventV3", "join data null");
            co_return HeldRoster();
        }
        const Users bots = AtTheStart(Only(true, group->users), tuning->BotStartScores);
        const Roster roster = FirstRoster(*group, bots);
        BeginSimulation(bots, group->engTag, roster->currentPosition);
        SetRoster(roster);
        LogV3ConstructedEvent(roster->users.Count() - bots.Count(), bots, tuning->EngTagComposition);
        BeginGroup(*roster);
        State().IsCompleted = group->isCompleted;
        ServerConfig::Instance->SaveLocalData();
    } catch (...) {
        EventAnalytics::LogEventFailed(*event);
        if (!IsNetworkNoise()) ReportFailure("StartEventV3");
    }
    co_return HeldRoster();
}

Task<Roster> Controller::GetEventDataV3() try {
    if (!CanAskServer() || State().Slug.empty()) co_return HeldRoster();
    const std::optional<GetEventV3Data> standings = co_await AskForStandings(ServerConfig::Instance->GET_VOZUD_CHALLENGE_V3);
    if (!standings) {
        ReportFault("GetEventDataV3", "refresh data null");
        co_return HeldRoster();
    }
    if (standings->users) {
        const Roster known = GetVozudChallengeData(), roster = known ? known : Rebuilt(*standings);
        if (known) Merge(*known, *standings);
        KeepOwnTrophies(*roster);
        SetRoster(roster);
    }
    NoteTime(PREVIOUS_FETCH_TIME);
    NoteTrophiesSeenOnline();
    BotSimulation::OnBotScoresChanged();
    co_return HeldRoster();
} catch (...) {
    if (!IsNetworkNoise()) ReportFailure("GetEventDataV3");
    co_return HeldRoster();
}

Task<Roster> Controller::CompleteEventV3() try {
    if (!CanAskServer() || !co_await ServerDataConfig::SetProfile()) co_return HeldRoster();
    try {
        const auto standings = co_await AskForStandings(ServerConfig::Instance->COMPLETE_VOZUD_CHALLENGE_V3);
        if (!standings) {
            ReportFault("CompleteEventV3", "complete data null");
            co_return HeldRoster();
        }
        const Roster old = GetVozudChallengeData(), roster = FinalRoster(old ? *old : VozudChallengeData(), *standings);
        SetRoster(roster);
        Log(ENDED, true, roster->currentPosition, float(GetTotalTrophies()));
        EndGroup(*roster);
    } catch (...) {
        if (!IsNetworkNoise()) AnalyticsSDK::LogException("CompleteEventV3.SaveDataWithAction");
    }
    co_return HeldRoster();
} catch (...) {
    ReportFailure("CompleteEventV3");
    co_return HeldRoster();
}
