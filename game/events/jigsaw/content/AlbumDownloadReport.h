#pragma once

#include <cstdint>
#include <string>

#include "game/analytics/AnalyticsSDK.h"
#include "game/foundation/constants/AnalyticsEvents.h"
#include "game/foundation/constants/AnalyticsWords.h"

// What analytics hear of a theme or a past week that the album downloads.

inline int KiB(int64_t bytes) { return static_cast<int>(bytes / 1024); }

inline void LogAlbumDownload(const std::string& identifier, int sizeInKiB, float progress, const char* status) {
    AnalyticsSDK::LogActivityEvent(Constants::AnalyticsEvents::DOWNLOAD_CONTENT,
                                   {.kingdom = Constants::AnalyticsConstants::Home::PUZZLE_ALBUM,
                                    .phylum = Constants::AnalyticsConstants::PUZZLE_SET,
                                    .analyticsClass = identifier,
                                    .value = sizeInKiB,
                                    .value2 = progress,
                                    .value3 = status});
}
