#include <algorithm>
#include <map>

#include "game/analytics/AnalyticsSDK.h"
#include "game/events/jigsaw/JigsawHelper.h"
#include "game/events/jigsaw/JigsawPuzzleEventUserProgress.h"
#include "game/events/jigsaw/JigsawThemeDetails.h"
#include "game/experiments/ExperimentHelper.h"
#include "game/foundation/constants/Events.h"
#include "game/playerdata/NetworkData.h"
#include "game/playerdata/ServerConfig.h"
#include "game/playerdata/ServerDataConfig.h"
#include "game/playerdata/record/ConstantUpdatedData.h"
#include "game/playerdata/record/EventUserProgressCollection.h"
#include "game/playerdata/record/JigsawThemeProgress.h"
#include "game/playerdata/record/ServerData.h"
#include "game/social/UserProfileInfo.h"
#include "game/startup/SplashScreen.h"

using FirebaseData::JigsawFrameType;
using Themes = List<Shared<JigsawThemeDetails>>;

// Players who solved puzzles before there were frames for them get theirs once, from what the server remembers.

Task<std::optional<List<std::string>>> SplashScreen::FetchCompletedBundleNamesAsync(List<std::string> bundleNames) {
    List<std::string> completed;
    try {
        for (const auto& puzzle : co_await JigsawHelper::FetchHistory(bundleNames))
            if (puzzle->WasWeekCompleted()) completed.Add(puzzle->BundleName);

        // The one that the player has just finished may not be there yet.
        const auto& events = ServerDataConfig::Player().UserEventProgressList;
        const auto own = events ? events->JigsawPuzzle : nullptr;
        if (own && !own->BundleName.empty() && !completed.Contains(own->BundleName) && own->WasWeekCompleted())
            completed.Add(own->BundleName);
        co_return completed;
    } catch (...) {
        AnalyticsSDK::LogException("SplashScreen.FetchCompletedBundleNamesAsync");
    }
    co_return std::nullopt;
}

static void Award(FirebaseData::JigsawFrameProgressData& progress, JigsawFrameType frame,
                  const Shared<JigsawFrameRewardDetails>& reward) {
    if (!reward || static_cast<int>(progress.PuzzleSetsCompleted.size()) < reward->RequiredPuzzleSets) return;
    progress.CurrentFrameIdentifier = reward->Identifier;
    progress.CurrentFrameAchieved = frame;
    auto& frames = ServerDataConfig::GetCurrentUserProfileInfo()->PremiumFramesCollected;
    if (std::ranges::none_of(frames, [&](const auto& owned) { return owned.ID == reward->Identifier; }))
        frames.Add({.ID = reward->Identifier});
}

Task<> SplashScreen::InitializeFrameProgressForCompletedPuzzles() try {
    auto& player = ServerDataConfig::Player();
    if (!player.hasSeenJigsawFTUIOnce) co_return;
    if (!player.JigsawThemeProgress) player.JigsawThemeProgress = MakeShared<FirebaseData::JigsawThemeProgress>();
    const auto progress = player.JigsawThemeProgress;
    if (progress->FirstPlayedTheme.empty()) progress->FirstPlayedTheme = Constants::Event::JigsawPuzzle::ThemeIdentifier::FRANCE;
    if (!progress->FrameProgress.empty()) co_return;

    const Themes themes = ExperimentHelper::GetJigsawThemeDetailsVariableValue();
    List<std::string> asked;
    std::map<std::string, Shared<JigsawThemeDetails>> themeOf;
    for (const auto& theme : themes) {
        if (!theme || theme->Identifier.empty()) continue;
        for (const auto& puzzle : theme->Puzzles) {
            if (!puzzle || puzzle->BundleIdentifier.empty()) continue;
            asked.Add(puzzle->BundleIdentifier);
            themeOf[puzzle->BundleIdentifier] = theme;
        }
    }
    // The frames can wait for a start with the network; the player needn't.
    if (asked.empty() || !NetworkData::IsInternetConnection()) co_return;
    const auto completed = co_await FetchCompletedBundleNamesAsync(asked);
    if (!completed) co_return;

    // An empty entry keeps the next start from asking again for a player who has completed nothing.
    if (completed->empty()) progress->GetFrameProgress(themeOf[asked[0]]->Identifier);
    for (const std::string& name : *completed)
        if (const auto theme = themeOf.find(name); theme != themeOf.end())
            progress->GetFrameProgress(theme->second->Identifier).PuzzleSetsCompleted.insert(name);
    for (const auto& theme : themes) {
        if (!theme || !theme->FrameRewards || !progress->FrameProgress.contains(theme->Identifier)) continue;
        auto& frames = progress->GetFrameProgress(theme->Identifier);
        Award(frames, JigsawFrameType::SILVER, theme->FrameRewards->Silver);
        Award(frames, JigsawFrameType::GOLD, theme->FrameRewards->Gold);
    }
    ServerConfig::Instance->SaveLocalData();
} catch (...) {
    AnalyticsSDK::LogException("SplashScreen.InitializeFrameProgressForCompletedPuzzles");
}
