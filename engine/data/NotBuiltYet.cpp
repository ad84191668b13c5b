/*
 * Logs the name of each calling function once in a run, however many calls it holds, and returns a
 * Neutral.
 */
#include "engine/data/NotBuiltYet.h"

#include <mutex>
#include <set>
#include <string>

#include "engine/data/Log.h"

Neutral NotBuiltYet(std::source_location where) {
    static std::mutex guard;
    static std::set<std::string> told;
    std::lock_guard lock(guard);
    if (told.insert(where.function_name()).second) Log::Info("Not built yet: {}", where.function_name());
    return {};
}
