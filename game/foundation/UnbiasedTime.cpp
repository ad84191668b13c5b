/*
 * Sends the countdowns a beat each second and keeps the clock offset that the plugin reports.
 * Frames drive a fixed step, and the step passes the beat on once the clock's second has changed,
 * provided that TimersShown holds a reason. Starting and returning from a pause open a plugin
 * session; pausing and quitting close it. Standard exceptions from the plugin are reported here
 * and don't reach the caller.
 */
#include "game/foundation/UnbiasedTime.h"

#include "engine/data/Preferences.h"
#include "engine/device/Device.h"
#include "engine/scene/Stage.h"
#include "game/analytics/AnalyticsSDK.h"
#include "game/foundation/GameClock.h"
#include "game/foundation/constants/AnalyticsEvents.h"
#include "game/foundation/constants/PreferenceKeys.h"
#include "game/foundation/constants/Versions.h"

COMPONENT(UnbiasedTime);

using Constants::VersionInfo::UnbiasedTimeFixVersion;

static void Report(const char* where, const std::string& what, AnalyticsSDK::Text family = {}, AnalyticsSDK::Text value3 = {}) {
    AnalyticsSDK::LogActivityEvent(Constants::AnalyticsEvents::DEV_EXCEPTION_EVENT, {.kingdom = where,
                                                                                     .phylum = "Exception",
                                                                                     .analyticsClass = what,
                                                                                     .order = AnalyticsSDK::NowText(),
                                                                                     .family = std::move(family),
                                                                                     .value3 = std::move(value3)});
}

Ref<UnbiasedTime> UnbiasedTime::Instance() {
    static Ref<UnbiasedTime> instance;
    if (!instance) instance = SceneObject::Create("UnbiasedTimeSingleton", Stage::Kept())->Add<UnbiasedTime>();
    return instance;
}

DateTime UnbiasedTime::Now() const { return GameClock::Now(); }

void UnbiasedTime::OnStart() {
    SessionStart();
    // Filled only here, while OnFrame uses it without a check, so frames must not come before the
    // start.
    fixedStep_.emplace(1.0f, [this](float time) { MyFixedStep(time); });
}

void UnbiasedTime::OnFrame() { fixedStep_->Update(); }

void UnbiasedTime::OnPause(bool paused) {
    if (paused)
        SessionEnd();
    else
        SessionStart();
}

void UnbiasedTime::MyFixedStep(float) {
    if (!TimersShown.Any()) return;
    const int second = (DateTime::Now() - TimeSpan::FromSeconds(static_cast<float>(timeOffset_))).Second();
    // Only the second within the minute is compared, 0 to 59. Two steps that fall into the same
    // second make one beat.
    if (second == previousSecond_) return;
    previousSecond_ = second;
    OnTimeUpdate();
}

// ---- The plugin ----

void UnbiasedTime::SessionStart() try {
    if (!Plugin) return;
    Plugin->vtcOnSessionStart();
    timeOffset_ = Plugin->vtcTimestampOffset();
    if (timeOffset_ >= MaxTimeOffset) {
        // Players from before the fix are known to have it. Compared as texts, which does for what is only reported.
        if (baseAppVersion_.empty()) baseAppVersion_ = Preferences::GetText(Constants::PlayerPrefsKeys::BASE_APP_VERSION);
        if (baseAppVersion_.empty() || baseAppVersion_ > UnbiasedTimeFixVersion)
            Report("StartAndroid", "Reset timer", baseAppVersion_, UnbiasedTimeFixVersion);
        // The beat then goes by the device's clock without a shift. This happens whether or not
        // the value was reported.
        timeOffset_ = 0;
    }
    // Not reached if a plugin call throws, and SessionEnd closes nothing until this has been set
    // once.
    isSessionStarted_ = true;
} catch (const std::exception& problem) {
    Report("UnbiasedTime.StartAndroid", problem.what());
    timeOffset_ = 0;
}

void UnbiasedTime::SessionEnd() try {
    if (Plugin && isSessionStarted_) Plugin->vtcOnSessionEnd();
} catch (const std::exception& problem) {
    Report("UnbiasedTime.EndAndroid", problem.what());
}

void UnbiasedTime::UpdateTimeOffset() try {
    if (!Plugin) return;
    timeOffset_ = Plugin->vtcTimestampOffset();
    // The limit itself already counts as a mistake, the same as in SessionStart.
    if (timeOffset_ < MaxTimeOffset) return;
    Report("UpdateTimeOffsetAndroid", "Reset timer");
    timeOffset_ = 0;
} catch (const std::exception& problem) {
    Report("UnbiasedTime.UpdateTimeOffsetAndroid", problem.what());
    timeOffset_ = 0;
}

bool UnbiasedTime::IsUsingSystemTime() const try {
    // Having no plugin counts as going by the device's clock, and so does a plugin that throws.
    return !Plugin || Plugin->vtcUsingDeviceTime();
} catch (const std::exception& problem) {
    Report("UnbiasedTime.UsingSystemTimeAndroid", problem.what());
    return true;
}
