#pragma once

#include <cstdint>
#include <string>

#include "game/analytics/AnalyticsSDK.h"

// What analytics hear of a theme or a past week that the album downloads.

inline int KiB(int64_t bytes) { return static_cast<int>(bytes / 1024); }

inline void LogAlbumDownload(const std::string& identifier, int sizeInKiB, float progress, const char* status) {
    AnalyticsSDK::LogActivityEvent("download_content", AnalyticsSDK::GetProperties("puzzle_album", "puzzle_set", identifier, {},
                                                                                   {}, sizeInKiB, progress, status));
}
