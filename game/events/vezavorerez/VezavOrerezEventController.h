#pragma once

#include <string>

#include "engine/data/Enum.h"
#include "engine/data/List.h"
#include "engine/data/Shared.h"
#include "engine/scene/Component.h"
#include "engine/scene/Event.h"
#include "game/events/shared/DownloadGate.h"

class Image;
class Payment;
class VezavOrerezButtonController;
class VezavOrerezLeaderboardService;
class VezavOrerezUIController;
struct Reward;
struct VezavOrerezApiError;
struct VezavOrerezEvent;
struct VezavOrerezEventUserProgress;
struct VezavOrerezLeaderboardData;

ENUM(SilentJoinState, Idle, InProgress, Succeeded, Failed)

// The league of players who have caught up with all levels and areas: each week they join a group, play its levels for shields in
// place of stars, and take a prize by their rank. It decides; VezavOrerezUIController shows.
class VezavOrerezEventController : public Component {
public:
    static inline Ref<VezavOrerezEventController> Instance;

    Ref<VezavOrerezUIController> UIController = InScene("VezavOrerez");
    Ref<VezavOrerezLeaderboardService> LeaderboardService = InScene("VezavOrerez");
    Ref<VezavOrerezButtonController> EventIconButton() const;  // none while the league isn't on the home screen

    // ---- Who may play: VezavOrerezEventController.cpp ----

    Shared<VezavOrerezEvent> GetEvent();                      // the running one
    static Shared<VezavOrerezEvent> GetEventFromAllEvents();  // running or not
    Shared<VezavOrerezEventUserProgress> GetUserEventProgress() const;
    int GetPlayerRank() const;  // -1 without progress

    static bool IsUserEligibleForEventByData();  // by their level
    bool IsEventInRunnableWindow();
    bool IsUserEligibleForEvent();  // both, and its screens are downloaded
    bool IsPlayerFulfilledAreaRequirements();
    bool IsEventEnabledForUser();  // all of that, or they have joined
    bool CanUserJoin();            // also without its screens: its rounds are the only levels they have left

    static bool HasUserMissedActivityWindow();  // the prize of a week long past is forfeited
    void ResetEvent();

    // ---- Joining: VezavOrerezEventController.Join.cpp ----

    void OnEventIconClick(std::string entryPoint);
    void OnEventJoinButtonClick();
    void OnEventJoinCloseClick();
    bool isJoinFlowInFlight = false;  // the popup is on its way

    // ---- At home, the standings and the countdown: VezavOrerezEventController.Home.cpp ----

    Task<> OpenLeaderboard(std::string entryPoint);
    void OnLeaderboardPopupCloseClick();
    void ApplyLeaderboardData(const VezavOrerezLeaderboardData& data);
    Event<const VezavOrerezLeaderboardData&> OnDataRefreshed;

    bool IsEventTimerCompleted();
    std::string GetEventTimeLeftLiteral();
    Event<bool, const std::string&> OnTimerUpdate;  // whether it runs, and its text

    // ---- The end of a week: VezavOrerezEventController.End.cpp ----

    bool IsCycleEndedForProgress();   // wins no longer count
    bool IsPendingEndOfCycleClaim();  // and the clock that says so can be trusted
    void OpenEventEndLeaderboard(bool fromAutoOpenQueue);
    bool IsResultAwaited() const { return isResultAwaited_; }  // with no board to be seen

    bool IsUserRewardEligible(int rank) const;
    List<Reward> GetLeaderboardReward(int rank) const;
    void OnClaimRewardClick(float secondsToClaim, int finalRank, Ref<Image> claimGiftboxFromPopup);
    void OnEventEndClaimButtonClick();  // ends the week without a prize

private:
    void OnCreate() override;
    void OnStart() override;

    void TryStartSilentJoin();
    Task<> ShowJoinPopup(std::string entryPoint);
    void OnSilentJoinSucceeded(const VezavOrerezLeaderboardData& data);
    void OnSilentJoinFailed();
    void ProceedAfterJoinSuccess();
    void OnJoinApiFailed();
    Task<> RetryJoin();
    void ReportJoin(const char* operation, const std::string& things) const;

    Task<> WaitUntilResolved();
    Task<> ApplyResolvedEventUI();
    Task<> SpawnDoviDadedeEventIcon();
    void ShowStateOfProgress();
    void OnAreaCompleted();
    Task<> OnAreaCompletedDelayed();
    void FetchLeaderboardOnDashboardLoad();
    void FetchLeaderboard(std::function<void(const VezavOrerezApiError&)> onFail, std::function<void()> onApplied = nullptr);
    void StartTimer();
    void OnTimeUpdate();
    void StopTimer();
    void FinishTimer();

    void HandleCycleEndTransition();
    Task<> ShowFinalLeaderboard();
    void OfferToTryAgain();
    void ClaimUnseen(int finalRank);
    const char* GetNextClaimDestination() const;
    Task<> GiveLeaderboardReward(int finalRank, Ref<Image> giftbox);
    Payment OnRewardScreenTapClaimConfirmed(const List<Reward>& rewards);
    void ResetEventEndProgress();
    static void LeaveRoundsBehind();
    Task<> ResetEventEndUI();

    Shared<VezavOrerezEvent> vezavOrerezEvent;
    bool isEventTimerOn = false, claimClicked = false, isResultAwaited_ = false;
    Running _areaCompletedRoutine, _finalLeaderboardRoutine;
    DownloadGate::InputBlock _dashboardInputBlockedByKl;
    SilentJoinState _silentJoinState = SilentJoinState::Idle;
    int _silentJoinPlayerCount = 0;
    bool _enterPressedDuringInFlight = false;
};
