/*
 * Keeps the latest logged events in memory behind one mutex, so that Logged can return copies of
 * the parameters by event name.
 */
#include "engine/outside/StoreAnalytics.h"

#include <deque>
#include <mutex>

namespace StoreAnalytics {

static constexpr size_t EventsKept = 200;

static std::mutex guard;
static std::deque<std::pair<std::string, Parameters>> events;

void LogEvent(std::string_view name, Parameters parameters) {
    std::lock_guard lock(guard);
    // At 200 events the oldest makes room, so Logged finds nothing older.
    if (events.size() == EventsKept) events.pop_front();
    events.emplace_back(name, std::move(parameters));
}

std::vector<Parameters> Logged(std::string_view name) {
    std::lock_guard lock(guard);
    std::vector<Parameters> found;
    for (const auto& [eventName, parameters] : events)
        if (eventName == name) found.push_back(parameters);
    return found;
}

}
