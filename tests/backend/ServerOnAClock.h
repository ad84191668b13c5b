#pragma once

#include <unistd.h>

#include <atomic>
#include <filesystem>

#include "backend/Server.h"

// A running server with fresh data, on a clock that the test moves: `now = start.AddDays(7).Ticks();`
struct ServerOnAClock {
    explicit ServerOnAClock(DateTime time) : now(time.Ticks()) {}
    ~ServerOnAClock() {
        server.Stop();
        std::filesystem::remove_all(folder);
    }

    std::atomic<int64_t> now;
    const std::filesystem::path folder = std::filesystem::temp_directory_path() / ("clock-test-" + std::to_string(getpid()));
    Server server{folder, [this] { return DateTime(now, DateTime::Kind::Utc); }};
    const int port = server.Start();
};
