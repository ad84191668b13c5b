#include <array>
#include <atomic>
#include <deque>
#include <mutex>
#include <thread>

#include "engine/data/DateTime.h"
#include "engine/data/Problem.h"
#include "game/analytics/AnalyticsSDK.Extras.h"
#include "game/analytics/NavigationManager.h"
#include "game/analytics/sdk/Analytics.h"
#include "game/foundation/Extensions.h"
#include "game/foundation/Launch.h"
#include "game/foundation/constants/AnalyticsEvents.h"
#include "game/foundation/constants/Server.h"
#include "game/playerdata/Ask.h"
#include "game/playerdata/ServerDataConfig.h"

namespace AnalyticsSDK {

static constexpr std::array<std::string_view, 5> IgnoredNetworkErrorPatterns = {
    "Cannot resolve destination host", "Request timeout", "Unable to complete SSL connection", "Unable to read data",
    "Network Error"};
static constexpr size_t EventsKept = 1000;

using HM::Tessary::Analytics;

static std::mutex guard;  // other threads report too
static std::deque<ReportedEvent> reported;

static void Remember(ReportedEvent event) {
    std::lock_guard lock(guard);
    if (reported.size() == EventsKept) reported.pop_front();
    reported.push_back(std::move(event));
}

std::int64_t Now() { return DateTime::UtcNow().ToUnixMilliseconds(); }
std::string NowText() { return std::to_string(Now()); }

// ---- What the game adds to an event ----

// The game's state belongs to the main thread. Others get what that saw last.
static const std::thread::id mainThread = std::this_thread::get_id();
template <std::invocable Look>
static auto AsLastSeen(Look look) {
    static std::atomic<decltype(look())> seen;  // one for each lambda
    if (std::this_thread::get_id() == mainThread) seen = look();
    return seen.load();
}

int GetLevelNumber() {
    return AsLastSeen(
        [] { return ShouldUseCurrentLevel ? ServerDataConfig::CurrentLevelIndex() : ServerDataConfig::LastLevelWonIndex(); });
}

int GetAttemptNumber() {
    return AsLastSeen([] {
        return ShouldUseCurrentLevel ? ServerDataConfig::CurrentLevelAttempts() : ServerDataConfig::LastLevelWonAttemptsCount();
    });
}

// Until the record has come, one on the first level may be a placeholder for that of a player who has installed again.
static bool IsLevelKnown() {
    return AsLastSeen([] {
        return !Launch::Current.IsUnderWay || Launch::Current.isUserDataFetched || ServerDataConfig::CurrentLevelIndex() >= 2;
    });
}

static int KnownLevel() { return IsLevelKnown() ? GetLevelNumber() : 0; }
static int KnownAttempt() { return IsLevelKnown() ? GetAttemptNumber() : 0; }

std::string GetDailyPuzzleEventName(std::string_view eventName) {
    const bool isDailyPuzzle = AsLastSeen([] { return Ask::IsDaviPuzzleLevel(); });
    std::string name(eventName);
    if (isDailyPuzzle && name != Constants::AnalyticsEvents::DEV_EXCEPTION_EVENT) name += "_dp";
    return name;
}

// ---- Events ----

static EventProperties WithLevel(EventProperties properties, std::string level, std::string attempt) {
    properties.order = std::move(level);
    properties.family = std::move(attempt);
    return properties;
}

EventProperties InLevel(EventProperties properties) {
    using namespace ServerDataConfig;
    return WithLevel(std::move(properties), LevelIndexForAnalytics(), LevelAttemptsForAnalytics());
}

EventProperties BeforeAttempt(EventProperties properties) {
    using namespace ServerDataConfig;
    return WithLevel(std::move(properties), std::to_string(CurrentLevelIndex()), std::to_string(CurrentLevelAttempts() + 1));
}

EventProperties AfterAttempt(EventProperties properties) {
    using namespace ServerDataConfig;
    return WithLevel(std::move(properties), std::to_string(CurrentLevelIndex()), std::to_string(CurrentLevelAttempts()));
}

// Whether it comes through LogException or a routine writes it by hand, a failure reaches the log and the tests. Its texts have
// no fixed meaning, so all of them are told.
static void NoteFailure(const EventProperties& failure) {
    std::string what = failure.kingdom.value_or("");
    for (const Text& detail : {failure.analyticsClass, failure.order, failure.family, failure.value3})
        if (detail && !detail->empty()) what += " (" + *detail + ")";
    ReportProblem(failure.phylum.value_or(""), what);
}

void LogActivityEvent(std::string_view eventName, const EventProperties& properties, bool isPriority, bool shouldFlushEvent) {
    if (eventName == Constants::AnalyticsEvents::DEV_EXCEPTION_EVENT) NoteFailure(properties);
    LogActivityEventWithLevel(eventName, properties, KnownLevel(), KnownAttempt(), isPriority, shouldFlushEvent);
}

void LogActivityEventWithLevel(std::string_view eventName, const EventProperties& properties, int level, int attemptNumber,
                               bool isPriority, bool shouldFlushEvent) {
    std::string name = GetDailyPuzzleEventName(eventName);
    Remember({name, properties});
    Analytics::Instance().LogActivityEvent(std::move(name), properties, isPriority, level, attemptNumber, shouldFlushEvent);
}

HM::Tessary::IEventBaseParams RecordActivityEvent(std::string_view eventName, const EventProperties& properties) {
    std::string name = GetDailyPuzzleEventName(eventName);
    Remember({name, properties});
    return Analytics::Instance().RecordActivityEvent(std::move(name), properties, false, KnownLevel(), KnownAttempt());
}

void LogEconomyEvent(std::string_view eventName, std::string_view currency, std::string_view transaction,
                     const EventProperties& properties, bool isPriority, bool shouldFlushEvent) {
    LogEconomyEventWithLevel(eventName, currency, transaction, properties, GetLevelNumber(), GetAttemptNumber(), isPriority,
                             shouldFlushEvent);
}

void LogEconomyEventWithLevel(std::string_view eventName, std::string_view currency, std::string_view transaction,
                              const EventProperties& properties, int level, int attemptNumber, bool isPriority,
                              bool shouldFlushEvent) {
    HM::Tessary::EconomyEventDetails details{
        {GetDailyPuzzleEventName(eventName), properties, level, attemptNumber}, std::string(currency), std::string(transaction)};
    Remember({details.BaseEventDetails.EventName, properties, details.Currency, details.Transaction});
    Analytics::Instance().LogEconomyEvent(std::move(details), isPriority, shouldFlushEvent);
}

void LogUIViewedEvent(const SceneObject& currentScreen, EventProperties properties) {
    LogUIViewedEvent(Extensions::GetCurrentScreenName(currentScreen), std::move(properties));
}

void LogUIViewedEvent(const std::string& kingdom, EventProperties properties) {
    NavigationManager::PushScreen(kingdom);
    properties.kingdom = kingdom;
    if (!properties.value3 && !NavigationManager::PreviousScreen.empty()) properties.value3 = NavigationManager::PreviousScreen;
    LogActivityEvent(Constants::AnalyticsEvents::UI_VIEWED, properties);
}

void LogUIClosedEvent(const SceneObject& currentScreen, EventProperties properties) {
    LogUIClosedEvent(Extensions::GetCurrentScreenName(currentScreen), std::move(properties));
}

void LogUIClosedEvent(const std::string& kingdom, EventProperties properties) {
    NavigationManager::PopScreen(kingdom);
    properties.kingdom = kingdom;
    LogActivityEvent(Constants::AnalyticsEvents::UI_CLOSED, properties);
}

static void LogFailure(std::string message, std::string_view phylum, Text analyticsClass, Text order, Text family,
                       std::optional<int> value, std::optional<float> value2) {
    if (ShouldIgnoreExceptionForLogging(message)) return;
    LogActivityEvent(Constants::AnalyticsEvents::DEV_EXCEPTION_EVENT, {.kingdom = std::move(message),
                                                                       .phylum = std::string(phylum),
                                                                       .analyticsClass = std::move(analyticsClass),
                                                                       .order = std::move(order),
                                                                       .family = std::move(family),
                                                                       .value = value,
                                                                       .value2 = value2});
}

void LogException(std::string_view phylum, Text analyticsClass, Text order, Text family, std::optional<int> value,
                  std::optional<float> value2) {
    if (!std::current_exception()) return;
    LogFailure(MessageOf(), phylum, std::move(analyticsClass), std::move(order), std::move(family), value, value2);
}

void LogException(const std::exception& ex, std::string_view phylum, Text analyticsClass, Text order, Text family,
                  std::optional<int> value, std::optional<float> value2) {
    LogFailure(ex.what(), phylum, std::move(analyticsClass), std::move(order), std::move(family), value, value2);
}

void LogUncaught(const std::string& operation, const std::string& message) {
    if (ShouldIgnoreExceptionForLogging(message)) return;
    static std::map<std::string, int> toldOf;
    if (std::lock_guard lock(guard); ++toldOf[operation] > 10) return;
    // The engine has noted it in the log already.
    LogActivityEventWithLevel(Constants::AnalyticsEvents::DEV_EXCEPTION_EVENT, {.kingdom = message, .phylum = operation},
                              KnownLevel(), KnownAttempt());
}

bool ShouldIgnoreExceptionForLogging(std::string_view message) {
    for (std::string_view pattern : IgnoredNetworkErrorPatterns)
        if (message.find(pattern) != std::string_view::npos) return true;
    return false;
}

void LogAPIEvent(std::string_view functionName, std::string_view url, std::string_view type, std::string_view error,
                 std::int64_t startTime) {
    std::string path(url);
    const std::string& server = Constants::API::BASE_URL();
    for (size_t at = path.find(server); !server.empty() && at != std::string::npos; at = path.find(server))
        path.erase(at, server.size());
    const std::int64_t now = Now();
    LogActivityEvent(Constants::AnalyticsEvents::DEV_API_EVENT, {.kingdom = std::string(functionName),
                                                                 .phylum = std::string(type),
                                                                 .analyticsClass = std::move(path),
                                                                 .order = std::string(error),
                                                                 .family = std::to_string(now),
                                                                 .value2 = static_cast<float>(now - startTime)});
}

void NoInternetButtonClick(std::string kingdom, std::string phylum) {
    LogActivityEvent(Constants::AnalyticsEvents::UI_ACTION, {.kingdom = std::move(kingdom), .phylum = std::move(phylum)});
}

void LogFirstAppOpen() { LogActivityEvent(Constants::AnalyticsEvents::FIRST_OPEN, {}); }

std::vector<ReportedEvent> Reported() {
    std::lock_guard lock(guard);
    return {reported.begin(), reported.end()};
}

std::vector<ReportedEvent> Reported(std::string_view eventName) {
    std::vector<ReportedEvent> found = Reported();
    std::erase_if(found, [&](const ReportedEvent& event) { return event.Name != eventName; });
    return found;
}

}
