#include "backend/Profiles.h"

#include "backend/Accounts.h"
#include "backend/Population.h"
#include "backend/SavedGame.h"
#include "engine/data/JsonDocument.h"

namespace Backend {

std::string DateText(DateTime time) { return time.ToText("yyyy-MM-dd'T'HH:mm:ss'+00:00'"); }

GlobalLeaderboardUser ProfileOf(const SimulatedPlayer& player, DateTime now) {
    const SimulatedPlayer::Progress progress = player.ProgressAt(now);
    const Look& look = player.Look;
    return {.uniqueId = player.UniqueId,
            .imageUrl = player.PictureUrl,
            .UserName = look.UserName,
            .currentLevel = progress.Levels,
            .currentAreaIndex = progress.Area,
            .signupDate = DateText(player.SignedUp),
            .dailybonusStreak = progress.BestStreak,
            .profileData = ProfileData{.WeeklyWins = progress.WeeklyWins,
                                       .ShieldCount = progress.Shields,
                                       .LeaderboardWins = progress.PodiumFinishes,
                                       .FrameID = look.FrameID,
                                       .AvatarID = look.AvatarID,
                                       .NameStyleID = look.NameStyleID,
                                       .BadgeID = look.BadgeID,
                                       .FirstTryWins = progress.FirstTryWins}};
}

GlobalLeaderboardUser ProfileOf(const Account& account) {
    const Json record = account.Record.empty() ? Json() : Json::Parse(account.Record);
    const Json &profile = record["CurrentUserProfileInfo"], &user = record["UserProfileData"];
    const std::string chosenName = user["UserName"].AsText();
    return {.uniqueId = account.UniqueId,
            .imageUrl = user["ImageURL"].AsText(),
            .UserName = chosenName.empty() ? account.Name : chosenName,
            .currentLevel = int(std::clamp<int64_t>(LevelOf(record).value_or(1), 1, INT32_MAX)) - 1,
            .currentAreaIndex = record["Area"]["CurrentAreaUnlockedIndex"].AsInt(),
            .signupDate = DateText(DateTime::FromUnixMilliseconds(account.SignedUp)),
            .dailybonusStreak = record["DailyBonusData"]["BestStreak"].AsInt(),
            .profileData =
                ProfileData{.WeeklyWins = profile["WeeklyWins"]["CurrentWins"].AsInt(),
                            .ShieldCount = record["ConstantData"]["UserEventProgressList"]["VezavOrerez"]["ShieldCount"].AsInt(),
                            .LeaderboardWins = profile["LeaderboardWins"].AsInt(),
                            .FrameID = profile["FrameID"].AsText(),
                            .AvatarID = profile["AvatarID"].AsText(),
                            .NameStyleID = profile["NameStyleID"].AsText(),
                            .BadgeID = profile["BadgeID"].AsText(),
                            .FirstTryWins = profile["FirstTryWins"].AsInt()}};
}

}
