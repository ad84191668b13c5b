#pragma once

#include <optional>
#include <string>

#include "engine/data/DateTime.h"
#include "engine/data/List.h"
#include "engine/data/Shared.h"
#include "engine/scene/Component.h"
#include "engine/scene/Event.h"

class LeaderboardConfig;
class Payment;
struct IEventUserProgress;
struct VozudChallengeData;
struct VozudChallengeEvent;
struct VozudChallengeUser;

// The vozud challenge on the home screen: a week's race for the trophies of won levels, in a group that the first win joins. It
// keeps the group up to date, and the icon with it. The board is LeaderboardController.
class VozudChallengeEventController : public Component {
public:
    static inline Ref<VozudChallengeEventController> Instance;
    using Roster = Shared<VozudChallengeData>;

    // ---- The visit: VozudChallengeEventController.cpp ----

    void SetEventData();  // joins, grows, completes or refreshes the group; then the countdown starts
    void ResetEvent();
    bool BeginNext();  // in its place, if it is open already
    bool HasUserMissedActivityWindow() const;
    static bool IsVozudChallengeEventUnlocked();
    const Shared<VozudChallengeEvent>& GetVozudChallengeEvent() const { return _vozudChallengeEvent; }

    Ref<LeaderboardConfig> eventUI = InScene("VozudChallengeIcon");
    void ShowEventUI();
    void RefreshLeaderboardIconRank();  // the player has seen their position

    // ---- The group: VozudChallengeEventController.Roster.cpp ----

    static Roster HeldRoster();  // may be absent
    static void SetRoster(Roster roster);
    static Roster GetVozudChallengeData();  // with the bots' latest scores
    static int GetCurrentTrophies();
    static int GetTotalTrophies();  // also when the challenge is completed, and the record's are 0
    static bool IsUserRewardEligible(int position) { return position >= 1 && position <= 3; }
    static std::optional<std::string> GetLeaderboardWinUsers(const List<VozudChallengeUser>& users);

    static bool CompareUsersForRank(const VozudChallengeUser& a, const VozudChallengeUser& b);  // whether `a` stands higher
    static void Rank(VozudChallengeData& roster);  // sorts it, and finds the player's position anew
    static void EnsureRosterSorted();
    static int FindNewIndex(const VozudChallengeUser& user);
    static void UpdateUser(const VozudChallengeUser& user);
    static void UpdateUserWithLocalData();
    static void UpdateVozudChallengeData(int index);  // the player's climb to it has been shown

    // ---- The countdown: VozudChallengeEventController.Timer.cpp ----

    Event<bool, const std::string&> OnTimerUpdate;  // whether it runs, and what it says
    bool IsEventTimerCompleted() const;
    TimeSpan GetRemainingEventTimeForDisplay() const;
    void SetTimerText(const std::string& text);
    void RefreshTimerText();
    static std::string MidpointNotifDisplayTime(TimeSpan left);

    // ---- After a won level: VozudChallengeEventController.Trophies.cpp ----

    int trophyCount = 0;  // that the level before this visit has brought
    Task<> ShowEventProgressOnGameStart();
    static void SkipEventProgressOnGameStart();
    bool IsEntryRewardDue();
    Payment TakeEntryReward();  // for its show

    // ---- The server. Each call ends with a roster: the new one, else the one that is held. ----

    Task<Roster> Fetch(bool shouldUpdate);  // by the protocol of the player's group
    Task<Roster> Complete();
    bool IsCompletionDue(const Shared<IEventUserProgress>& progress) const;

    // VozudChallengeEventController.V2.cpp
    Task<Roster> StartEvent();
    Task<Roster> GetEventData(bool shouldUpdate);
    Task<Roster> ExpandEvent(std::optional<int> slots = {});
    Task<Roster> CompleteEvent();

    // VozudChallengeEventController.V3.cpp
    Task<Roster> StartEventV3();
    Task<Roster> GetEventDataV3();
    Task<Roster> CompleteEventV3();

private:
    void OnCreate() override;
    void OnPause(bool paused) override;
    Task<> SetUp();
    Task<> TalkToServer();
    Shared<IEventUserProgress> Progress() const;
    void SetUpLeaderboardButton();
    void ShowIcon(bool isShown);
    void HideEvent();

    void BeginGroup(const VozudChallengeData& roster);
    void EndGroup(const VozudChallengeData& roster);
    bool CanAskServer() const;

    void StartTimer();
    void ListenToTime();
    void OnTimeUpdate();
    void TimeHandle();
    void VozudChallengeNotificationsScheduledForPlayersAfterJoining() const;

    static int TakeInTrophies();

    Shared<VozudChallengeEvent> _vozudChallengeEvent;
    bool isEventTimerOn = false, isShownAsFinished_ = false;
    bool isEntryRewardDue_ = false;
    Shared<Payment> entryReward_;  // paid, and not shown yet
    Gate completing_;
};
