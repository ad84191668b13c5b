#pragma once

#include <string>

// Files and folders below the data folder of the game.

namespace Constants::File {
inline constexpr auto EventsFolder = "/PlayableEvents";
inline constexpr auto EventsPath = "/PlayableEvents/PlayableEventsDataFile";
inline constexpr auto EventsKeptAt = "eventRulesKeptAt";  // the preference that says when it was written, in UTC
inline constexpr auto ProfileImage = "/profile.png";
inline constexpr auto GlobalLeaderboard = "/GlobalLeaderboard";
inline constexpr auto GlobalLeaderboardUserDataCache = "/GlobalLeaderboard/GlobalLeaderboardData.json";
inline constexpr auto GlobalLeaderboardProfilePictureCache = "/GlobalLeaderboard/GlobalLeaderboardProfileImages";

// The data folder followed by one of the paths above
std::string GetFilePath(const std::string& path);

namespace Extention {
inline constexpr auto JSON = ".json";
inline constexpr auto DAT = ".dat";
inline constexpr auto PNG = ".png";
}
}
