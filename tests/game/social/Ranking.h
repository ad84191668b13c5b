#pragma once

#include <gtest/gtest.h>

#include "engine/data/Json.h"
#include "engine/data/Preferences.h"
#include "engine/draw/Bitmap.h"
#include "game/analytics/AnalyticsSDK.h"
#include "game/playerdata/NetworkData.h"
#include "game/social/leaderboard/GlobalLeaderboardSessionManager.h"
#include "tests/game/Wire.h"

// What the tests of the global leaderboard share. The player's id is "me".
namespace Ranking {

using Session = GlobalLeaderboardSessionManager;
inline const std::string ListPath = "/user/globalLeaderboard", Photo = "Avatar_FB_button";

inline Shared<GlobalLeaderboardUser> User(const std::string& id, int level, int shields = 0, int wins = 0) {
    return MakeShared<GlobalLeaderboardUser>(
        GlobalLeaderboardUser{.uniqueId = id,
                              .UserName = id,
                              .currentLevel = level,
                              .profileData = ProfileData{.WeeklyWins = wins, .ShieldCount = shields}});
}

inline std::string UrlOf(const std::string& id) { return "https://photos.example/" + id; }

// "p0" at the best level, and each next one a level lower.
inline GlobalLeaderboardUsers Ladder(int count, int bestLevel, bool withPhotos = false) {
    GlobalLeaderboardUsers users;
    for (int i = 0; i < count; ++i) {
        users.Add(User("p" + std::to_string(i), bestLevel - i));
        if (!withPhotos) continue;
        users.back()->imageUrl = UrlOf(users.back()->uniqueId);
        users.back()->profileData->AvatarID = Photo;
    }
    return users;
}

inline std::string AnswerOf(const GlobalLeaderboardUsers& users) {
    return R"({"status": "SUCCESS", "data": {"users": )" + ToJson(users) + "}}";
}

inline std::string Png(int width = 8, int height = 8) { return Bitmap(width, height).ToPng(); }

inline void GoOnlineAsMe() {
    Preferences::SetText("user_unique_id", "me");
    NetworkData::SetIsOnline(true);
}

// Answers for every photo after so long, and notes whose were asked for.
struct PhotoServer {
    std::vector<std::string> asked;

    explicit PhotoServer(double seconds = 0) {
        Http::AnswerWith([=, this](const HttpRequest& request) -> std::optional<Http::Reply> {
            if (!request.Url.starts_with(UrlOf(""))) return {};
            asked.push_back(request.Url.substr(UrlOf("").size()));
            EXPECT_TRUE(request.Headers.empty());
            return Http::Reply{{.Status = 200, .Text = asked.back() == "broken" ? "<html>" : Png()}, seconds};
        });
    }
    ~PhotoServer() { Http::AnswerWith({}); }
};

inline std::vector<EventProperties> Told(const char* event, const char* phylum) {
    std::vector<EventProperties> told;
    for (const auto& reported : AnalyticsSDK::Reported(event))
        if (reported.Properties.kingdom == "global_leaderboard" && reported.Properties.phylum == phylum)
            told.push_back(reported.Properties);
    return told;
}

}
