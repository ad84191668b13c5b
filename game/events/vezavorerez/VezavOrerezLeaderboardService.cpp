#include "game/events/vezavorerez/VezavOrerezLeaderboardService.h"

#include "engine/data/Json.h"
#include "engine/data/Names.h"
#include "engine/data/Preferences.h"
#include "engine/data/Problem.h"
#include "engine/time/Workers.h"
#include "game/events/EventManager.h"
#include "game/events/vezavorerez/LeagueReport.h"
#include "game/events/vezavorerez/VezavOrerezEvent.h"
#include "game/events/vezavorerez/VezavOrerezEventUserProgress.h"
#include "game/foundation/EventClock.h"
#include "game/foundation/StaticData.h"
#include "game/foundation/TimeManager.h"
#include "game/foundation/UnbiasedTime.h"
#include "game/foundation/constants/Events.h"
#include "game/foundation/constants/PreferenceKeys.h"
#include "game/foundation/constants/Server.h"
#include "game/playerdata/NetworkData.h"
#include "game/playerdata/NetworkService.h"
#include "game/playerdata/ServerConfig.h"

COMPONENT(VezavOrerezLeaderboardService);

using namespace LeagueReport;
using Constants::PlayerPrefsKeys::VEZAV_OREREZ_LAST_FETCH_UTC;
using enum VezavOrerezErrorKind;
using Service = VezavOrerezLeaderboardService;
using Player = VezavOrerezLeaderboardPlayer;

namespace {

constexpr auto JoinRequestBody = "{}";
constexpr int CacheGuardMinutesFromEnd = 30, SecondsBetweenTries = 60;

Shared<VezavOrerezEvent> RunningLeague() {
    return EventManager::Instance ? EventManager::Instance->GetVezavOrerezEvent() : nullptr;
}
bool IsNetworkUp() { return NetworkData::CanReachServer(); }
std::string Cut(const std::string& text, size_t most) { return text.size() > most ? text.substr(0, most) + "..." : text; }

Shared<VezavOrerezEventUserProgress> RunningProgress() {
    const auto league = RunningLeague();
    return league ? league->VezavOrerezProgress() : nullptr;
}

// ---- What is done to an answer ----

// The server hears of a win only with the next save.
void SortPlayersLocalFirstDescByShields(Service::Data& data) {
    if (data.Players.Count() < 2) return;
    const int rank = data.GetPlayerRank();
    if (const auto progress = RunningProgress(); progress && rank > 0 && progress->LeaderboardId == data.LeaderId)
        data.Players[rank - 1].Shields = std::max(data.Players[rank - 1].Shields, progress->ShieldCount);
    const std::string own = Service::LocalUserId();
    std::ranges::stable_sort(data.Players, std::greater(),
                             [&](const Player& one) { return std::pair(one.Shields, one.UId == own); });
}

void EndLeaderboardIfRequired(Service::Data& data) {
    const auto league = RunningLeague();
    if (league && league->RemainingPlayableEventTime() == TimeSpan() && TimeManager::Instance->IsTimeReliable())
        data.IsCompleted = true;
}

void PersistLeaderboardIdOnProgress(const std::string& leaderboardId) {
    const auto progress = RunningProgress();
    if (!progress) return;
    progress->LeaderboardId = leaderboardId;
    ServerConfig::Instance->SaveLocalData();
}

DateTime ReadLastFetchFromPrefs() {
    const std::string stored = Preferences::GetText(VEZAV_OREREZ_LAST_FETCH_UTC);
    if (stored.empty()) return DateTime::Min;
    if (const auto time = DateTime::Parse(stored)) return time->ToUtc();
    AnalyticsSDK::LogException(
        std::invalid_argument("That is no time"), "VezavOrerezLeaderboardService.ReadLastFetchFromPrefs", "stored=present",
        fmt::format("key={},storedPreview={},storedLen={}", VEZAV_OREREZ_LAST_FETCH_UTC, Cut(stored, 64), stored.size()),
        AnalyticsSDK::NowText(), int(stored.size()));
    return DateTime::Min;
}

std::string TypeNameOf(std::exception_ptr error) try {
    if (error) std::rethrow_exception(error);
    return "";
} catch (const NetworkService::NetworkError&) {
    return "NetworkError";
} catch (const BadJson&) {
    return "BadJson";
} catch (...) {
    return "Exception";
}

}

std::string Service::LocalUserId() { return Preferences::GetText(StaticData::UserUniqueID); }

int VezavOrerezLeaderboardData::GetPlayerRank() const {
    const std::string own = Service::LocalUserId();
    return own.empty() ? 0 : 1 + Players.IndexWhere([&](const Player& one) { return one.UId == own; });
}

bool VezavOrerezApiError::IsBoardLost() const try {
    if (Exception) std::rethrow_exception(Exception);
    return false;
} catch (const NetworkService::NetworkError& error) {
    return error.Status == 403 || error.Status == 404;
} catch (...) {
    return false;
}

std::string VezavOrerezApiError::ToString() const {
    return fmt::format("VezavOrerezApiError[kind={},endpoint={},url={},elapsedMs={},apiStatus={},exType={},msg={},raw={}]",
                       NameOf(Kind), Endpoint, Url, ElapsedMs, ApiStatus, TypeNameOf(Exception), Message, Cut(RawResponse, 200));
}

// ---- One request and its answer ----

struct Service::Exchange {
    std::optional<std::string> LeaderboardId;  // none: the player joins
    VezavOrerezApiError Error;                 // as far as it is known
    DateTime Started = DateTime::UtcNow();

    explicit Exchange(std::optional<std::string> leaderboardId) : LeaderboardId(std::move(leaderboardId)) {
        using namespace Constants::Event::VezavOrerez;
        Error.Endpoint = LeaderboardId ? EndpointLeaderboard : EndpointJoin;
        if (const auto& server = ServerConfig::Instance)
            Error.Url = LeaderboardId ? server->VEZAV_OREREZ_LEADERBOARD : server->VEZAV_OREREZ_JOIN;
    }

    void Refuse(const OnFail& onFail, VezavOrerezErrorKind kind, const char* message) {
        Error.Kind = kind;
        Error.Message = message;
        if (onFail) onFail(Error);
    }

    void Fail(VezavOrerezErrorKind kind, std::string message) {
        Error.Kind = kind;
        Error.Message = std::move(message);
        Error.ElapsedMs = DateTime::UtcNow().ToUnixMilliseconds() - Started.ToUnixMilliseconds();
    }

    // In a catch block
    void Catch(VezavOrerezErrorKind kind) {
        Fail(kind, MessageOf());
        Error.Exception = std::current_exception();
        const size_t length = Error.RawResponse.size();
        Failure(fmt::format("VezavOrerezLeaderboardService.{}{}", LeaderboardId ? "FetchLeaderboardAsync" : "JoinEventAsync",
                            kind == DESERIALIZE_ERROR ? ".Deserialize" : ""),
                Presences({{"serverConfig", ServerConfig::Instance}, {"rawResponse", length}}),
                fmt::format("endpoint={},url={},{}rawLen={},elapsedMs={},{}InProgress=True,online={}", Error.Endpoint, Error.Url,
                            LeaderboardId ? "leaderboardId=" + *LeaderboardId + "," : "", length, Error.ElapsedMs,
                            LeaderboardId ? "fetch" : "join", Written(IsNetworkUp())),
                int(Error.ElapsedMs), float(length));
    }

    // Without standings, Error tells why.
    Task<std::optional<Data>> Ask() {
        VezavOrerezErrorKind failure = HTTP_ERROR;
        try {
            const std::string body = LeaderboardId ? ToJson(VezavOrerezLeaderboardRequest{*LeaderboardId}) : JoinRequestBody;
            Error.RawResponse = co_await NetworkService::PostJsonAsync(Error.Url, body);
            failure = DESERIALIZE_ERROR;
            std::function parse = [text = Error.RawResponse] { return FromJson<VezavOrerezLeaderboardResponse>(text); };
            VezavOrerezLeaderboardResponse reply = co_await OnWorker(std::move(parse));
            const bool hasBoard = reply.Data && !reply.Data->LeaderId.empty();
            if (hasBoard && SameIgnoringCase(reply.Status, Constants::API::Result::SUCCESS)) co_return std::move(reply.Data);
            Error.ApiStatus = reply.Status;
            Fail(API_STATUS_FAILURE, fmt::format("{} API returned non-success status", LeaderboardId ? "Leaderboard" : "Join"));
        } catch (...) {
            Catch(failure);
        }
        co_return std::nullopt;
    }

    void Tell(const Caller& caller, const std::optional<Data>& data) {
        try {
            if (data) return caller.Complete ? caller.Complete(*data) : void();
        } catch (...) {
            Catch(HTTP_ERROR);
        }
        if (caller.Fail) caller.Fail(Error);
    }
};

// ---- Joining ----

void Service::JoinEventAsync(OnComplete onComplete, OnFail onFail) {
    Exchange exchange(std::nullopt);
    if (_joinInProgress) return exchange.Refuse(onFail, INVALID_ARGUMENT, "Join already in progress");
    if (!IsNetworkUp()) return exchange.Refuse(onFail, OFFLINE, "No internet connection");
    Run(Join(std::move(exchange), {std::move(onComplete), std::move(onFail)}));
}

Task<> Service::Join(Exchange exchange, Caller caller) {
    const Hold joining(_joinInProgress);
    std::optional<Data> data = co_await exchange.Ask();
    if (data) {
        PersistLeaderboardIdOnProgress(data->LeaderId);
        MarkFetched();
        SortPlayersLocalFirstDescByShields(*data);
        _cachedData = data;
    }
    exchange.Tell(caller, data);
}

// ---- The standings ----

void Service::FetchLeaderboardAsync(const std::string& leaderboardId, OnComplete onComplete, OnFail onFail) {
    Exchange exchange(leaderboardId);
    if (leaderboardId.empty()) return exchange.Refuse(onFail, INVALID_ARGUMENT, "leaderboardId is null/empty");
    if (_fetchInProgress && leaderboardId != _fetchedId)
        return exchange.Refuse(onFail, INVALID_ARGUMENT, "Fetch already in progress");
    if (_fetchInProgress) return _waiting.Add({std::move(onComplete), std::move(onFail)});
    if (TryGetCachedLeaderboard(leaderboardId)) {
        SortPlayersLocalFirstDescByShields(*_cachedData);
        return exchange.Tell({std::move(onComplete), std::move(onFail)}, _cachedData);
    }
    if (!IsNetworkUp()) return exchange.Refuse(onFail, OFFLINE, "No internet connection");
    _fetchedId = leaderboardId;
    _waiting = {{std::move(onComplete), std::move(onFail)}};
    Run(Fetch(std::move(exchange)));
}

Task<> Service::Fetch(Exchange exchange) {
    std::optional<Data> data;
    {
        const Hold fetching(_fetchInProgress);
        data = co_await exchange.Ask();
    }
    if (data) {
        MarkFetched();
        SortPlayersLocalFirstDescByShields(*data);
        EndLeaderboardIfRequired(*data);
        _cachedData = data;
    } else {
        _nextTryUtc = EventClock::UtcNow().AddSeconds(SecondsBetweenTries);
    }
    for (const Caller& caller : std::exchange(_waiting, {})) exchange.Tell(caller, data);
}

// Towards the end every shield counts.
bool Service::TryGetCachedLeaderboard(const std::string& leaderboardId) const {
    const auto league = RunningLeague();
    if (!league || !_cachedData || _cachedData->LeaderId != leaderboardId) return false;
    return league->RemainingPlayableEventTime().TotalMinutes() > CacheGuardMinutesFromEnd && IsFresh(league->ScoreRefreshMins);
}

bool Service::IsFresh(int scoreRefreshMins) const {
    return EventClock::UtcNow() < _lastAutoFetchUtc.AddMinutes(std::max(1, scoreRefreshMins));
}

void Service::MarkFetched() {
    _lastAutoFetchUtc = EventClock::UtcNow().As(DateTime::Kind::Utc);
    Preferences::SetText(VEZAV_OREREZ_LAST_FETCH_UTC, _lastAutoFetchUtc.ToRoundTrip());
    Preferences::Save();
}

// ---- By itself ----

void Service::OnCreate() {
    _lastAutoFetchUtc = ReadLastFetchFromPrefs();
    UnbiasedTime::OnTimeUpdate.Add(this, &Service::OnTimeTick);
    OnTimeTick();
}

void Service::OnTimeTick() try {
    const auto league = RunningLeague();
    if (_fetchInProgress || !league || !league->HasUserJoinedEvent()) return;
    if (IsFresh(league->ScoreRefreshMins) || EventClock::UtcNow() < _nextTryUtc) return;
    FetchLeaderboardAsync(
        league->VezavOrerezProgress()->LeaderboardId, [this](const Data& data) { OnLeaderboardAutoRefreshed(data); }, nullptr);
} catch (...) {
    Failure("VezavOrerezLeaderboardService.OnTimeTick", Presences({{"eventManager", EventManager::Instance}}));
}
