#pragma once

#include <optional>
#include <string>
#include <utility>

#include "engine/scene/Component.h"
#include "engine/scene/Event.h"
#include "game/foundation/BootCountHelper.h"

// Sets the game's clock: by the game server whenever an answer tells its time, else by how long the device has been on since the
// last known time, and only as a last resort by the device's clock, which the player can turn.
class TimeManager : public Component {
public:
    static inline Ref<TimeManager> Instance;
    static inline Event<int> OnAddMinutesSet;
    static inline Event<> OnShowEvents, OnHideEvents;  // the time can be trusted, or no longer
    static inline Event<> OnServerTime;                // the server has told the time, and the game's clock is right

    // How long the device was off, if only its own clock says so. Whoever asks first has to see to it.
    static TimeSpan TakeUnprovenAbsence() { return std::exchange(unprovenAbsence_, {}); }

    // Live events run only while it holds.
    bool IsTimeReliable() const { return isTimeReliable_; }

    // Takes "yyyy-MM-dd HH:mm:ss" in UTC. Anything else, such as an empty text, counts as no answer.
    void SetGameClockFromServerTime(const std::string& serverTimeInString, bool IsOnDataSave);
    // Asks the server for its time and then shows or hides the live events. Nobody needs to wait for it.
    void FetchTimeAndUpdateEvents();
    Task<> FetchAndUpdateServerTime();
    void UpdateEventsBasedOnTimeReliability();

    void SetLastKnownTime();
    void CheckTimeIntegrity();
    static int64_t GetDeviceElapsedTime();  // milliseconds since the device was started
    static void SetTime(DateTime currentDeviceTime);

    // ---- A developer's game runs some minutes ahead ----
    void SetTestingMode(bool enabled);
    void SetTimeDuration(int minutes);
    void ResetTimeDuration() { SetTimeDuration(0); }
    void ForceApplyTimeDuration();
    int GetTimeDuration() const { return addMinutes_; }

private:
    void OnCreate() override;
    void OnStart() override;
    void OnPause(bool paused) override;

    void Adjust(const std::string& serverTime, bool IsOnDataSave);
    void GoByDeviceAlone();
    std::optional<DateTime> TimeByDeviceElapsed(int bootCount) const;
    void ApplyTimeDuration();
    void ApplyTestingTime();
    void UpdateTimeOnAppForeground();
    void ShowRelevantEvents();
    void HideAllEvents();
    Task<> FetchAndUpdate();

    BootCountHelper BootCounter;
    bool isTimeReliable_ = true;
    bool isServerTimeKnown_ = false;  // in this run
    bool isTestingMode_ = false;
    int addMinutes_ = 0;
    int64_t lastSavedElapsedTime_ = 0;
    static inline TimeSpan unprovenAbsence_;
};
