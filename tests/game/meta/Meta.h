/*
 * Helpers that bring a test to the home screen, move its clock, tap objects by name and read back
 * what the game recorded. A test builds a Home, acts through Tap or Later, then checks balances,
 * reports or reminders. They work on the game's singletons, so a game must be running before they
 * are used.
 */
#pragma once

#include <gtest/gtest.h>

#include <algorithm>

#include "engine/Journey.h"
#include "game/ads/AdManager.h"
#include "game/analytics/AnalyticsSDK.h"
#include "game/dashboard/autoopen/DashboardAutoOpen.h"
#include "game/device/NotificationConsole.h"
#include "game/foundation/GameClock.h"
#include "game/playerdata/FirebaseConfig.h"
#include "game/playerdata/NetworkData.h"
#include "game/playerdata/OneSave.h"
#include "game/playerdata/ServerDataConfig.h"
#include "game/playerdata/record/ConstantUpdatedData.h"
#include "game/playerdata/record/ServerData.h"
#include "game/playerdata/remoteconfig/StaticRemoteData.h"
#include "game/rewards/RewardKind.h"
#include "game/screens/InputController.h"
#include "game/screens/ProcessConfig.h"
#include "game/screens/StackManager.h"
#include "tests/game/dashboard/AtHome.h"

// What the tests of lives, wheel, daily bonus and gifts share.
namespace Meta {

inline FirebaseData::StaticRemoteData& Config() { return *FirebaseConfig::Instance->FirebaseStaticData; }
inline int Balance(const char* reward) { return RewardKind::Of(reward).Balance(); }
// Jumps count from the present game time, so they add up: 10 minutes and then 1 hour make 70
// minutes. Let the game run on afterwards, so that its countdowns can notice.
inline void Later(TimeSpan span) { GameClock::SetTime(GameClock::UtcNow() + span); }

// At home with a record that counts as loaded, as the countdowns need it
struct Home : AtHome {
    explicit Home(int level, const Prepare& prepare = nullptr, Arrival arrival = Quiet)
        : AtHome(
              level,
              [&] {
                  // Set before prepare runs, so a test's own preparation has the last word.
                  FirebaseConfig::Instance->IsGameActivated = true;
                  if (prepare) prepare();
              },
              arrival) {}
};

inline bool IsFree() { return InputController::CanInput && !ProcessConfig::Instance->InProcess(false); }

// As soon as the game listens and a finger can reach it; tells whether that came about.
inline bool TapWhenOffered(Game& game, const char* name, double seconds = 12) {
    // The tap is part of the polled condition: it is tried again until TapOn returns an empty
    // text, but not while input is blocked. The short pass after it runs on success alone.
    return game.Until([&] { return IsFree() && Journey::TapOn(name).empty(); }, seconds) && (game.Pass(0.05), true);
}
// A failed assertion leaves this helper, not the test that called it.
inline void Tap(Game& game, const char* name) { ASSERT_TRUE(TapWhenOffered(game, name)) << name << " among " << game.Seen(); }

inline void LoadAd(Game& game) {
    FirebaseConfig::Instance->IsFirebaseInitialized = true;
    NetworkData::SetIsOnline(true);
    AdManager::InitializeAds();
    AdManager::LoadRewarded("");
    ASSERT_TRUE(game.Until(AdManager::IsRewardedEnable));
}

inline void ExpectAtRest(Game& game) {
    const auto isAtRest = [] {
        return IsFree() && StackExtension::IsNullable() && !DashboardAutoOpen::Instance->CheckAnyEventPending();
    };
    EXPECT_TRUE(game.Until(isAtRest, 15)) << game.Seen();
}

// What `look` finds in the record when the next save begins
template <class Look>
auto AtNextSave(Look look) {
    // Shared, because the hook outlives this call. It stays empty until a save begins, and later
    // saves don't overwrite the first finding.
    const auto found = std::make_shared<std::optional<decltype(look())>>();
    OneSave::AroundWriting.Add([=] {
        if (!*found) *found = look();
    });
    return found;
}

inline std::vector<AnalyticsSDK::ReportedEvent> Reports(const char* event, const char* kingdom) {
    auto reports = AnalyticsSDK::Reported(event);
    std::erase_if(reports, [&](const auto& report) { return report.Properties.kingdom != kingdom; });
    return reports;
}

// In how many minutes each notification with this text comes
inline std::vector<int> Reminders(std::string_view text) {
    std::vector<int> minutes;
    // Adding 0.5 before the cast rounds to whole minutes: 479.6 becomes 480.
    for (const PendingNotification& pending : NotificationConsole::Instance->GetPendingNotifications())
        if (pending.Notification.Body.find(text) != std::string::npos)
            minutes.push_back(static_cast<int>((pending.DeliveryTime - DateTime::Now()).TotalMinutes() + 0.5));
    return minutes;
}

}
