#pragma once

#include <optional>
#include <string>

#include "engine/data/Enum.h"
#include "engine/scene/Component.h"
#include "engine/scene/Event.h"
#include "game/events/shared/DownloadGate.h"

class TrainRaceUIController;

ENUM(TrainRaceTimerKind, Event, Cooldown, Finished)

// The train race on the home screen: whether it shows, what a tap or the popup queue opens, and the way from a won station
// through its chest to the next one. The rules are TrainRaceLogic, the screens TrainRaceUIController.
class TrainRaceEventController : public Component {
public:
    static inline Ref<TrainRaceEventController> Instance;
    Ref<TrainRaceUIController> UIController = InScene("TrainRace");

    // ---- Arriving ----

    static bool IsEventAssignedToUser();
    static bool IsEventEnabledForUser();  // and the player has reached its level
    void OnDashboardLoaded();
    static void PreloadStationAssets();
    static bool AreTrainRaceAssetsReady();
    Task<> ShowEventProgressOnGameStart();  // the tickets of a won level fly to the icon

    // ---- The countdown, for the icon and the popups ----

    std::string CurrentTimerText;
    TrainRaceTimerKind CurrentTimerKind = TrainRaceTimerKind::Event;
    Event<> OnTimerTick;
    void RefreshTimerNow();

    // ---- What the player does ----

    void OnEventIconClicked();
    // Over when the race is on the screen, or can't be shown.
    Task<> EnterStage(int stage, bool fromAutoOpen);
    Task<> HandleStageWin(bool fromAutoOpen);

    // ---- The rivals: TrainRaceEventController.Roster.cpp ----

    void PrefetchBotsForEntry(int stage);

    // ---- The popup queue: TrainRaceEventController.AutoOpen.cpp ----

    static bool ShouldAutoOpenEntryPopup(int stage);
    static bool ShouldAutoOpenProgressPopup(int stage);
    static bool ShouldAutoOpenEndPopup(int stage);
    static void MarkEntryPopupShown();
    static void ResetEntryPopupSessionState();
    bool IsCollectingWin() const { return isCollectingWin_; }

    static int GetCurrentStageIndex();
    static int ResolveWinStage();

private:
    void OnCreate() override { Instance = this; }
    void OnEnable() override;
    void OnStart() override { Run(ResolveOnDashboard()); }
    void OnDisable() override;
    void OnDestroy() override { inputBlock_.Set(false); }

    Task<> ResolveOnDashboard();
    Task<> AnswerIconClick();
    Task<bool> OpenWhatIsDue();
    Task<> AdvanceAfterWin(int stage, bool fromAutoOpen);

    // They outlast the home screen: a player who goes straight on to the level still gets rivals with names.
    static Task<> PrefetchBotsForEntryAsync(Ref<TrainRaceEventController> asking, int stage);
    static Task<> FetchAndInstallRosterAsync(int stage);

    DownloadGate::InputBlock inputBlock_;
    bool iconClickInFlight_ = false, isCollectingWin_ = false;
    int botPrefetchInFlightStage_ = -1;
};
