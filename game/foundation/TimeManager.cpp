/*
 * Sets the game's clock and tells the live events whether to show or hide. A server answer passes
 * through SetGameClockFromServerTime into Adjust, which takes the best source at hand: the
 * server's text, a clock that is already set, the device's uptime since the last save, or the
 * device's own clock. SetLastKnownTime leaves in the preferences what the later fallbacks start
 * from. In testing mode all of this is bypassed, and the clock is the device's time plus the
 * developer's minutes.
 */
#include "game/foundation/TimeManager.h"

#include "engine/data/Preferences.h"
#include "engine/device/Device.h"
#include "game/analytics/AnalyticsSDK.h"
#include "game/analytics/SessionManager.h"
#include "game/foundation/EventClock.h"
#include "game/foundation/Extends.h"
#include "game/foundation/GameClock.h"
#include "game/foundation/NetworkConfig.h"
#include "game/foundation/Persist.h"
#include "game/foundation/UnbiasedTime.h"
#include "game/foundation/constants/AnalyticsEvents.h"
#include "game/foundation/constants/AnalyticsWords.h"
#include "game/foundation/constants/PreferenceKeys.h"
#include "game/foundation/constants/Time.h"

COMPONENT(TimeManager);

using namespace Constants;
using namespace Constants::PlayerPrefsKeys;
using Constants::Time::Format::DATE_TIME;

static constexpr auto PREF_ADD_MINUTES = "TimeManager_AddMinutes";
static constexpr auto LAST_SURE_TIME = "lastSureTime";  // the last known one may have been told by the device alone

static std::optional<DateTime> Read(const std::string& time) { return DateTime::Parse(time, DATE_TIME, DateTime::Kind::Utc); }
static std::optional<DateTime> LastKnownTime() { return Read(Preferences::GetText(LAST_KNOWN_TIME)); }

static void LogTimer(const char* what, const char* how, int bootCount) {
    AnalyticsSDK::LogActivityEvent(AnalyticsEvents::TIMER_V2, {.kingdom = what,
                                                               .phylum = how,
                                                               .value = bootCount,
                                                               .value2 = static_cast<float>(TimeManager::GetDeviceElapsedTime()),
                                                               .value3 = GameClock::UtcNow().ToText(DATE_TIME)});
}

// Runs after each attempt to set the clock, so it has to check that no session has started yet.
static void StartSession() {
    if (SessionManager::Instance && !SessionManager::Instance->HasSessionStarted) SessionManager::Instance->StartNewSession();
}

void TimeManager::OnCreate() {
    if (!Persist(*this)) SceneObject::Destroy(*this);
}

void TimeManager::OnStart() {
    UnbiasedTime::Instance();  // countdowns only listen to its beat, they don't ask for it
    addMinutes_ = Preferences::GetInt(PREF_ADD_MINUTES);
    // Without stored minutes the start leaves the clock alone. With 30 stored, the run begins in
    // testing mode, half an hour ahead of the device.
    if (addMinutes_ < 1) return;
    isTestingMode_ = isTimeReliable_ = true;
    UpdateEventsBasedOnTimeReliability();
    ApplyTimeDuration();
}

void TimeManager::OnPause(bool paused) {
    // Saves the uptime on the way out, because UpdateTimeOnAppForeground counts the time away from
    // it.
    if (paused) return SetLastKnownTime();
    if (!GameClock::IsSet()) return;  // the start will do it
    if (isTestingMode_)
        ApplyTestingTime();
    else
        UpdateTimeOnAppForeground();
}

// ---- Setting the clock ----

void TimeManager::SetGameClockFromServerTime(const std::string& serverTimeInString, bool IsOnDataSave) {
    try {
        Adjust(serverTimeInString, IsOnDataSave);
    } catch (...) {
        // The session starts even if the clock couldn't be set; the caller still gets the
        // exception.
        StartSession();
        throw;
    }
    StartSession();
}

void TimeManager::Adjust(const std::string& serverTimeInString, bool IsOnDataSave) {
    if (isTestingMode_) return ApplyTestingTime();
    const int bootCount = BootCounter.GetBootCount();
    const char* source = AnalyticsConstants::SERVER_TIME;
    if (auto serverTime = Read(serverTimeInString)) {
        // Positive if the game's clock is ahead, negative if it is behind, so both signs are
        // compared. Once the server is known, a difference of 40 seconds leaves the clock as it
        // is, and this way out also skips the log entry.
        const TimeSpan ahead = GameClock::UtcNow() - *serverTime;
        // A clock that went by the device needs the server's word even when it turns out to be right.
        if (isServerTimeKnown_ && std::max(ahead, -ahead) < TimeSpan(0, 1, 0)) return OnServerTime();
        isTimeReliable_ = isServerTimeKnown_ = true;
        GameClock::SetTime(*serverTime);
        // Has to follow the two steps above: it saves what the game's clock reads, and does so
        // only while the time counts as reliable.
        SetLastKnownTime();
        Preferences::SetInt(LAST_KNOWN_BOOT_COUNT, bootCount);
        unprovenAbsence_ = {};
        OnServerTime();
    } else if (GameClock::IsSet()) {
        // No readable answer, but the clock already runs, so it is left alone.
        source = "none";
    } else if (auto time = TimeByDeviceElapsed(bootCount)) {
        source = AnalyticsConstants::ELAPSED_TIME;
        GameClock::SetTime(*time);
    } else {
        source = AnalyticsConstants::CLIENT_TIME;
        GoByDeviceAlone();
    }
    if (IsOnDataSave) LogTimer(AnalyticsConstants::ADJUSTMENT, source, bootCount);
}

void TimeManager::GoByDeviceAlone() {
    const DateTime now = Device::UtcNow(), lastKnown = LastKnownTime().value_or(now);
    // Last known at 10:00 and a device at 12:00 make two unproven hours. A device behind the last
    // known time, or no last known time at all, makes zero.
    unprovenAbsence_ = std::max(now - lastKnown, TimeSpan());
    // Read before CheckTimeIntegrity, which saves over it if there is no last known time yet.
    const DateTime sure = Read(Preferences::GetText(LAST_SURE_TIME)).value_or(lastKnown);
    GameClock::SetTime(now, GameClock::Source::DeviceAlone);
    CheckTimeIntegrity();
    EventClock::GoOnFrom(sure);  // wherever the game's clock now stands
}

// Since the last known time, as long as the device wasn't restarted
std::optional<DateTime> TimeManager::TimeByDeviceElapsed(int bootCount) const {
    const int storedBootCount = Preferences::GetInt(LAST_KNOWN_BOOT_COUNT, -1);
    const int64_t stored = Extends::LongConversion(Preferences::GetText(LAST_KNOWN_ELAPSED_TIME));
    const int64_t now = GetDeviceElapsedTime();
    const auto time = LastKnownTime();
    // Uptime starts again with each boot, so the difference counts only within the same one. A
    // time of 10:00 saved at 5,000,000 ms and an uptime of 8,600,000 ms now give 11:00. A missing
    // boot count, a zero uptime or an unreadable time gives no answer.
    if (storedBootCount == -1 || storedBootCount != bootCount || stored == 0 || now == 0 || !time) return {};
    return time->AddMilliseconds(static_cast<double>(now - stored));
}

void TimeManager::SetLastKnownTime() {
    if (isTimeReliable_ && GameClock::IsSet()) {
        Preferences::SetText(LAST_KNOWN_TIME, GameClock::UtcNow().ToText(DATE_TIME));
        Preferences::SetText(LAST_SURE_TIME, EventClock::UtcNow().ToText(DATE_TIME));
    }
    lastSavedElapsedTime_ = GetDeviceElapsedTime();
    Preferences::SetText(LAST_KNOWN_ELAPSED_TIME, std::to_string(lastSavedElapsedTime_));
}

void TimeManager::CheckTimeIntegrity() {
    const auto lastKnown = LastKnownTime();
    // Nothing to compare with yet, so the present time becomes the mark for later checks.
    if (!lastKnown) return SetLastKnownTime();
    if (*lastKnown <= Device::UtcNow()) return;
    // The device's clock was turned back. What the player already got today must not come again.
    isTimeReliable_ = false;
    // With 10:00 stored and a device at 09:00, the game goes on from 10:00. While the flag is
    // down, SetLastKnownTime leaves the stored time alone.
    GameClock::SetTime(*lastKnown, GameClock::Source::DeviceAlone);
}

void TimeManager::UpdateTimeOnAppForeground() {
    using enum GameClock::Source;
    const int64_t now = GetDeviceElapsedTime();
    // Zero means that an uptime is missing, which leaves only the device's clock. Otherwise the
    // uptime since the last save is added, and a clock that went by the device alone keeps that
    // mark.
    if (lastSavedElapsedTime_ == 0 || now == 0)
        GameClock::SetTime(Device::UtcNow(), DeviceAlone);
    else
        GameClock::SetTime(GameClock::UtcNow().AddMilliseconds(static_cast<double>(now - lastSavedElapsedTime_)),
                           GameClock::IsByDeviceAlone() ? DeviceAlone : Known);
}

int64_t TimeManager::GetDeviceElapsedTime() { return Device::MillisecondsSinceBoot(); }

void TimeManager::SetTime(DateTime currentDeviceTime) { GameClock::SetTime(currentDeviceTime); }

// ---- The server's time and the live events ----

void TimeManager::FetchTimeAndUpdateEvents() { Start(FetchAndUpdate()); }

Task<> TimeManager::FetchAndUpdate() {
    if (isTestingMode_) {
        ApplyTestingTime();
    } else {
        if (!GameClock::IsSet()) Adjust("", false);  // the game doesn't wait for the answer
        co_await FetchAndUpdateServerTime();
    }
    // Comes after the wait, so that it goes by the flag as the server's answer left it.
    UpdateEventsBasedOnTimeReliability();
}

Task<> TimeManager::FetchAndUpdateServerTime() {
    std::string time = co_await NetworkConfig::Instance->FetchCurrentServerTime();
    SetGameClockFromServerTime(time, false);
}

void TimeManager::UpdateEventsBasedOnTimeReliability() {
    if (isTimeReliable_)
        ShowRelevantEvents();
    else
        HideAllEvents();
}

void TimeManager::ShowRelevantEvents() { OnShowEvents(); }

void TimeManager::HideAllEvents() {
    LogTimer(AnalyticsConstants::ANAMOLY, AnalyticsConstants::EVENT_HIDE, BootCounter.GetBootCount());
    OnHideEvents();
}

// ---- A developer's game ----

void TimeManager::SetTestingMode(bool enabled) {
    isTestingMode_ = isTimeReliable_ = enabled;
    // Makes the next readable server answer set the clock even if it differs by less than a
    // minute.
    isServerTimeKnown_ = false;
    if (enabled) UpdateEventsBasedOnTimeReliability();
}

// Stores and announces the minutes without moving the clock. In testing mode,
// ForceApplyTimeDuration or the next return to the game does that.
void TimeManager::SetTimeDuration(int minutes) {
    addMinutes_ = minutes;
    Preferences::SetInt(PREF_ADD_MINUTES, minutes);
    OnAddMinutesSet(minutes);
}

void TimeManager::ForceApplyTimeDuration() {
    if (isTestingMode_) ApplyTimeDuration();
}

void TimeManager::ApplyTimeDuration() {
    // Counted from the device's clock, so repeating it doesn't add up: at 12:00 with 30 minutes it
    // gives 12:30 each time.
    GameClock::SetTime(Device::UtcNow().AddMinutes(addMinutes_));
    SetLastKnownTime();
}

void TimeManager::ApplyTestingTime() {
    isTimeReliable_ = true;
    ApplyTimeDuration();
}
