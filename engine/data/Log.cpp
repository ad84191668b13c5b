/*
 * Sends log lines to one spdlog logger and then to at most one listener. The formatting calls all
 * end in Write, which may withhold an info line from the logger when the disk is short of room,
 * but still hands it to the listener. The logger is made on first use, and the listener is shared
 * between threads under its own mutex.
 */
#include "engine/data/Log.h"

#include <fmt/format.h>
#include <spdlog/sinks/rotating_file_sink.h>
#include <spdlog/sinks/stdout_color_sinks.h>
#include <spdlog/spdlog.h>

#include <memory>
#include <mutex>

#include "engine/data/Files.h"

namespace {

using Listener = std::function<void(Log::Level, std::string_view)>;
std::mutex listenerMutex;
std::shared_ptr<const Listener> listener;

spdlog::logger& Logger() {
    // What the program answers on its standard output stays free of log lines.
    static const auto logger = spdlog::stderr_color_mt("game");
    return *logger;
}

spdlog::level::level_enum LibraryLevel(Log::Level level) {
    switch (level) {
        case Log::Level::Info: return spdlog::level::info;
        case Log::Level::Warn: return spdlog::level::warn;
        case Log::Level::Error: return spdlog::level::err;
    }
    // Reached only by a value outside the enumeration, which then counts as an error.
    return spdlog::level::err;
}

}

void Log::Write(Level level, std::string_view text) {
    // On an almost full disk the player's record needs the room more than what leads up to a problem.
    if (level != Level::Info || Files::HasRoomFor(text.size()))
        Logger().log(LibraryLevel(level), spdlog::string_view_t(text.data(), text.size()));
    std::shared_ptr<const Listener> told;
    {
        // The lock covers only the copying of the pointer. The listener can therefore log or call
        // Listen itself without a deadlock, and one that is replaced meanwhile lives until its
        // call returns.
        std::lock_guard lock(listenerMutex);
        told = listener;
    }
    if (told) (*told)(level, text);
}

void Log::WriteFormatted(Level level, fmt::string_view format, fmt::format_args arguments) {
    Write(level, fmt::vformat(format, arguments));
}

void Log::KeepIn(std::string_view file) try {
    constexpr size_t mostBytes = 4 << 20, olderFiles = 1;
    // A file that can't be opened throws here, before the terminal is narrowed, so the terminal
    // goes on showing info lines. The new sink is added at the end, which leaves the terminal at
    // the front for the next line.
    Logger().sinks().push_back(std::make_shared<spdlog::sinks::rotating_file_sink_mt>(std::string(file), mostBytes, olderFiles));
    Logger().sinks().front()->set_level(spdlog::level::warn);
    Logger().flush_on(spdlog::level::warn);
} catch (const spdlog::spdlog_ex& error) {
    Warn("There is no log file: {}", error.what());
}

void Log::Listen(Listener to) {
    std::lock_guard lock(listenerMutex);
    listener = to ? std::make_shared<const Listener>(std::move(to)) : nullptr;
}
