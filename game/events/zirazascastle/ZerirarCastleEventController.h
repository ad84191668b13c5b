#pragma once

#include <string>

#include "engine/data/DateTime.h"
#include "engine/data/List.h"
#include "engine/data/Shared.h"
#include "engine/scene/Component.h"

class HomeIcon;
struct PlayerProbabilityMapping;
struct ZerirarCastleEvent;
struct ZerirarCastleEventUserProgress;

// The rules of the climb through Ziraza's castle: joining, the field that shrinks after each level, winning, falling, and the
// wait before the next run. The home screen and the level have one each; only that at home has an icon.
class ZerirarCastleEventController : public Component {
public:
    static inline Ref<ZerirarCastleEventController> Instance;

    static Shared<ZerirarCastleEventUserProgress> GetUserZerirarCastleEventProgress();  // may be absent
    const Shared<ZerirarCastleEvent>& GetZerirarCastleEvent() const { return zerirarCastleEvent; }
    bool IsEventSetUp() const { return bool(zerirarCastleEvent); }
    int GetRewardCount() const;  // the coins that all winners share

    // ---- A run ----

    void SetEventUI();  // takes up where the record stands
    void JoinEvent();
    static int GetRandomPlayerCountFromProbabilityMapping(const List<PlayerProbabilityMapping>& bands);

    // Whether a level waits to be taken into a run. One that doesn't count now never will.
    static bool HasLevelToTake();
    static bool DidPlayerComePostWin();
    static bool IsZerirarProgressionAllowed();  // a level was begun or won

    // A level is taken in these steps: the new count is drawn; the crowd sets off; it lands.
    int GetNewPlayersCount() const;
    void TakeLevel(bool isWon);
    void WonLevelDuringEvent(int newPlayersCount, bool hasUserFailed);

    void FailedEvent(bool failedBecauseOfTimer);

    // ---- Timers: ZerirarCastleEventController.Timers.cpp ----

    TimeSpan RemainingCooldownTime() const;
    void SeenEventCycleCompleteTime();
    const std::string& GetTimerText() const { return timerText; }
    std::string GetEventRemainingTime() const;
    void UnsubscribeTimers();

    // ---- Icon and invitation: ZerirarCastleEventController.Icon.cpp ----

    void HideNotification() { ShowNotification(false); }
    bool IsEventIconVisible() const;
    bool ShouldShowEventStartPopup() const;
    static void MarkStartPopupShown();
    static void ResetStartPopupSessionState();

private:
    void OnCreate() override;
    void OnStart() override;
    void OnDestroy() override;

    void StampEventTimes();
    void SetFinalPlayersCount();
    void ReachNextPlatform();
    void GiveOptionalRewardsForCurrentPlatform();
    void WinEvent();
    void CoolOff(bool failedBecauseOfTimer, bool wonInCurrentInstance);
    void ResetUserProgress();

    void StartTimer();
    void StartCooldownTimer(bool failedBecauseOfTimer, bool wonInCurrentInstance);
    void ResetEvent();
    void Listen(int& listener, void (ZerirarCastleEventController::*tick)());
    void OnTimeUpdate();
    void OnCooldownTimeUpdate();
    void OnEventTimeUpdate();
    void SetTimerText(const std::string& text);

    void ToggleEventIconVisibilty(bool isShown);
    void ShowNotification(bool isShown);
    void UpdateEventIconProgress();
    void AnimateIcon(bool isClimbing);
    bool IsStartPopupLevelCooldownElapsed() const;

    Ref<HomeIcon> ZerirarCastleIcon = Maybe("ZerirarCastleIcon");

    Shared<ZerirarCastleEvent> zerirarCastleEvent;
    bool isEventTimerOn = false, isCooldownTimerRunning = false;
    bool isEventCycleIntervalRunning = false;  // the cool-off after a run whose time ran out, until the player is told
    bool hasUserWonEvent = false;
    DateTime cooldownEndTime;
    std::string timerText;
    int runListener_ = 0, eventListener_ = 0;  // the first is for the run or for its cool-off, never both
};

// The player's run; throws while the record has none.
inline ZerirarCastleEventUserProgress& Climb() { return *ZerirarCastleEventController::GetUserZerirarCastleEventProgress(); }
