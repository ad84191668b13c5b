#include "game/analytics/AnalyticsSDK.h"

#include <fmt/format.h>

#include <array>
#include <deque>
#include <mutex>

#include "engine/data/DateTime.h"
#include "engine/data/Log.h"
#include "engine/data/NotBuiltYet.h"
#include "engine/data/Problem.h"
#include "game/analytics/NavigationManager.h"
#include "game/foundation/Extensions.h"
#include "game/foundation/constants/AnalyticsEvents.h"
#include "game/foundation/constants/Server.h"

namespace AnalyticsSDK {

static constexpr std::array<std::string_view, 5> IgnoredNetworkErrorPatterns = {
    "Cannot resolve destination host", "Request timeout", "Unable to complete SSL connection", "Unable to read data",
    "Network Error"};
static constexpr size_t EventsKept = 1000;

static std::mutex guard;  // the connectivity probe and other workers report too
static std::deque<ReportedEvent> reported;

static std::string InOneLine(const ReportedEvent& event) {
    std::string line = event.Name;
    auto add = [&](const char* name, const auto& value) {
        if (value) line += fmt::format(" {}={}", name, *value);
    };
    const EventProperties& says = event.Properties;
    add("kingdom", says.kingdom);
    add("phylum", says.phylum);
    add("class", says.analyticsClass);
    add("order", says.order);
    add("family", says.family);
    add("value", says.value);
    add("value2", says.value2);
    add("value3", says.value3);
    add("totalValue", says.totalValue);
    if (!event.Currency.empty()) line += fmt::format(" currency={} transaction={}", event.Currency, event.Transaction);
    return line;
}

static void Report(ReportedEvent event) {
    Log::Info("event {}", InOneLine(event));
    std::lock_guard lock(guard);
    if (reported.size() == EventsKept) reported.pop_front();
    reported.push_back(std::move(event));
}

EventProperties GetProperties(Text kingdom, Text phylum, Text analyticsClass, Text order, Text family, std::optional<int> value,
                              std::optional<float> value2, Text value3, std::optional<int> totalValue) {
    return {std::move(kingdom),
            std::move(phylum),
            std::move(analyticsClass),
            std::move(order),
            std::move(family),
            value,
            value2,
            std::move(value3),
            totalValue,
            {}};
}

void LogActivityEvent(std::string_view eventName, const EventProperties& properties, bool, bool) {
    Report({std::string(eventName), properties, "", ""});
}

void LogActivityEventWithLevel(std::string_view eventName, const EventProperties& properties, int, int, bool, bool) {
    Report({std::string(eventName), properties, "", ""});
}

void LogEconomyEvent(std::string_view eventName, std::string_view currency, std::string_view transaction,
                     const EventProperties& properties, bool, bool) {
    Report({std::string(eventName), properties, std::string(currency), std::string(transaction)});
}

void LogEconomyEventWithLevel(std::string_view eventName, std::string_view currency, std::string_view transaction,
                              const EventProperties& properties, int, int, bool isPriority, bool shouldFlushEvent) {
    LogEconomyEvent(eventName, currency, transaction, properties, isPriority, shouldFlushEvent);
}

void LogUIViewedEvent(const SceneObject& currentScreen, Text phylum, Text analyticsClass, Text order, Text family,
                      std::optional<int> value, std::optional<float> value2, Text value3) {
    LogUIViewedEvent(Extensions::GetCurrentScreenName(currentScreen), std::move(phylum), std::move(analyticsClass),
                     std::move(order), std::move(family), value, value2, std::move(value3));
}

void LogUIViewedEvent(const std::string& kingdom, Text phylum, Text analyticsClass, Text order, Text family,
                      std::optional<int> value, std::optional<float> value2, Text value3) {
    NavigationManager::PushScreen(kingdom);
    if (!value3 && !NavigationManager::PreviousScreen.empty()) value3 = NavigationManager::PreviousScreen;
    LogActivityEvent(Constants::AnalyticsEvents::UI_VIEWED,
                     GetProperties(kingdom, std::move(phylum), std::move(analyticsClass), std::move(order), std::move(family),
                                   value, value2, std::move(value3)));
}

void LogUIClosedEvent(const SceneObject& currentScreen, Text phylum, Text analyticsClass, Text order, Text family,
                      std::optional<int> value, std::optional<float> value2) {
    LogUIClosedEvent(Extensions::GetCurrentScreenName(currentScreen), std::move(phylum), std::move(analyticsClass),
                     std::move(order), std::move(family), value, value2);
}

void LogUIClosedEvent(const std::string& currentScreen, Text phylum, Text analyticsClass, Text order, Text family,
                      std::optional<int> value, std::optional<float> value2) {
    NavigationManager::PopScreen(currentScreen);
    LogActivityEvent(Constants::AnalyticsEvents::UI_CLOSED,
                     GetProperties(currentScreen, std::move(phylum), std::move(analyticsClass), std::move(order),
                                   std::move(family), value, value2));
}

static void LogFailure(std::string message, std::string_view phylum, Text analyticsClass, Text order, Text family,
                       std::optional<int> value, std::optional<float> value2) {
    if (ShouldIgnoreExceptionForLogging(message)) return;
    NoteProblem(phylum, analyticsClass ? message + " (" + *analyticsClass + ")" : message);
    LogActivityEvent(Constants::AnalyticsEvents::DEV_EXCEPTION_EVENT,
                     GetProperties(std::move(message), std::string(phylum), std::move(analyticsClass), std::move(order),
                                   std::move(family), value, value2));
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
    const std::int64_t now = DateTime::UtcNow().ToUnixMilliseconds();
    LogActivityEvent(Constants::AnalyticsEvents::DEV_API_EVENT,
                     GetProperties(std::string(functionName), std::string(type), std::move(path), std::string(error),
                                   std::to_string(now), {}, static_cast<float>(now - startTime)));
}

void NoInternetButtonClick(Text kingdom, Text phylum, Text analyticsClass, Text order, Text family, std::optional<int> value,
                           std::optional<float> value2) {
    LogActivityEvent(Constants::AnalyticsEvents::UI_ACTION,
                     GetProperties(std::move(kingdom), std::move(phylum), std::move(analyticsClass), std::move(order),
                                   std::move(family), value, value2));
}

void Init() { NotBuiltYet(); }
// Until there is a service to sign in to, nobody has to wait for it.
Task<bool> Initialize() {
    NotBuiltYet();
    co_return true;
}
void LogFirstAppOpen() { LogActivityEvent(Constants::AnalyticsEvents::FIRST_OPEN, {}); }

void SetUId(const std::string&) { NotBuiltYet(); }
std::string GetInstallationId() { return NotBuiltYet(); }
void RegisterOnOnlineStatusChanged() { NotBuiltYet(); }
void DeregisterOnOnlineStatusChanged() { NotBuiltYet(); }
void SendEventsToServer(bool) { NotBuiltYet(); }
void Reset() { NotBuiltYet(); }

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
