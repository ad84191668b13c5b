#include "game/analytics/ApplicationExitInfo.h"

#include <fmt/format.h>

#include "engine/data/Preferences.h"
#include "engine/device/ExitRecords.h"
#include "engine/time/Clock.h"
#include "game/analytics/AnalyticsSDK.h"
#include "game/foundation/Persist.h"
#include "game/foundation/constants/AnalyticsEvents.h"
#include "game/playerdata/ServerDataConfig.h"

COMPONENT(ApplicationExitInfo);

static constexpr auto LastSeenExitTsKey = "last_seen_exit_ts_ms";

void ApplicationExitInfo::OnCreate() {
    if (!Persist(*this)) SceneObject::Destroy(Object());
}

bool ApplicationExitInfo::IsSupported() { return ExitRecords::AreKept(); }

static void LogExit(const ExitRecord& exit) {
    AnalyticsSDK::LogActivityEvent(
        Constants::AnalyticsEvents::DEV_EVENT,
        AnalyticsSDK::AfterAttempt(
            {.kingdom = "APP_EXIT_INFO",
             .phylum = "PREV_EXIT",
             .analyticsClass = exit.Description,
             .value = static_cast<int>(exit.Timestamp / 1000),
             .value2 = static_cast<float>(Clock::RealNow()),
             .value3 = fmt::format("ExitReason: {}, Status: {}, Description: {}, Importance: {}, PSS: {}KB, RSS: {}KB",
                                   NameOf(exit.Reason), exit.Status, exit.Description, NameOf(exit.Importance), exit.PssInKB,
                                   exit.RssInKB)}));
}

void ApplicationExitInfo::PullAndReportOnce() {
    if (std::exchange(pulledThisLaunch_, true) || !IsSupported() || !ExitRecords::Last()) return;
    const ExitRecord& exit = *ExitRecords::Last();
    lastExitReason_ = static_cast<int>(exit.Reason);
    lastExitTimestampMs_ = exit.Timestamp;
    if (exit.Timestamp <= std::atoll(Preferences::GetText(LastSeenExitTsKey, "0").c_str())) return;
    LogExit(exit);
    Preferences::SetText(LastSeenExitTsKey, std::to_string(exit.Timestamp));
}
