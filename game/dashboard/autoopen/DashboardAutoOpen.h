#pragma once

#include <functional>
#include <initializer_list>
#include <map>
#include <optional>
#include <string>
#include <vector>

#include "engine/scene/Component.h"
#include "engine/scene/Event.h"
#include "game/dashboard/autoopen/AutoOpenPopupEvent.h"
#include "game/foundation/Enlist.h"
#include "game/screens/TriggerName.h"

// Whether the player may start a level although the queue has something to show.
enum class EventStatus { SKIPPABLE, RUNNING, STOPPED };

// The queue of popups that open by themselves on the home screen, one at a time: first the urgent ones, then as many of the
// others as the reason of the visit allows (the rest wait for the next visit), last the one that leads into the level. It knows
// none of them: features bring theirs, see AutoOpenPopupEvent.h.
class DashboardAutoOpen : public Component {
public:
    static inline Ref<DashboardAutoOpen> Instance;

    // ---- For rules: why the player is here ----

    static bool IsTrigger(std::initializer_list<TriggerName> triggers);
    static bool IsAfterLevel();  // won, lost or abandoned
    static bool IsAfterLevelOrLaunch();
    static int GetPopupScore(PopupName popupName);

    // ---- A popup's turn ----

    // A feature only opens its popup, or nothing. The turn is over when the home screen has come to rest: no screen is open, the
    // game isn't busy, and no TurnGoesOn holds.
    using Names = std::initializer_list<PopupName>;
    static bool IsNextComing() { return Instance && Instance->isEventProcessing && Instance->NextQueue(); }
    static bool IsCurrent(PopupName popupName);
    static bool IsAnyCurrent(Names names);
    const AutoOpenPopupEvent* CurrentEvent = nullptr;  // the one that was opened last, until nothing is pending
    bool GetIsEventProcessing() const { return isEventProcessing; }

    // ---- Putting in and taking out, whatever the rule says ----

    void AddNondelayableEvent(PopupName popupName);
    void AddDelayableEvent(PopupName popupName);
    void ForceNondelayableEventOpen(PopupName popupName);  // now, or as the very next
    void RemoveNonDelayableSpecialEvent(PopupName popupName);
    // Some popups can become due through what the player does at home. Tells whether any has.
    bool RevalidatePopups();

    // ---- May the player do something else? ----

    static bool IsHomeBusy();             // the game or the queue is at work: a tap on an icon opens nothing
    bool CheckAnyEventPending() const;    // for icons and buttons: anything but a popup that can wait
    bool CheckIfAnyEventPending() const;  // anything queued before the way into the level
    bool CheckPendingPopup(bool ignoreSkipPopup) const;
    bool CheckIsPendingNonDelayablePopup(bool shouldCheckSkipablePopup) const;
    static bool IsPopupSkipable(PopupName popupName);
    static bool HasEventRewards() { return EventRewards.Any(); }
    EventStatus GetEventStatus() const;
    void SkipEventProgress();  // the player starts a level: what can wait comes on the next visit

    // ---- The visit ----

    void ConfigureEvents();
    void DequeEvent();       // opens the next
    void OnEventComplete();  // ends a turn; the queue does that by itself
    void ResetEvents();
    void OnTriggerChange(TriggerName trigger);
    static void RefreshEventIconsAfterSilentClaim();

    // ---- Where features enlist ----

    static inline Event<> OnVisitBegins;
    static inline Event<> OnConfiguring;  // before any rule is asked
    static inline Event<> OnSilentClaim;  // a returning player was given his events' rewards without a show
    static inline Event<> OnTurnBegins;
    static inline Event<> OnNothingPending;
    static inline Event<> OnVisitEnds;            // whatever was still to be shown is settled; a save follows
    static inline Reasons<> TurnGoesOn;           // something is shown, or about to be, that isn't on the screen stack
    static inline Reasons<> EventRewards;         // a live event has rewards to show before the next level
    static inline Reasons<PopupName> Suppressed;  // not even by force

private:
    using Queue = std::vector<const AutoOpenPopupEvent*>;
    using Numbers = std::map<std::string, int>;

    void OnCreate() override;
    void OnStart() override;
    void OnFrame() override;
    void OnDestroy() override;

    bool IsConfigured() const { return AutoOpenEvents.has_value(); }
    const AutoOpenPopupEvent* Find(PopupName popupName);
    int ConfiguredScore(PopupName popupName) const;
    void DivideEvents();
    Queue* QueueFor(const AutoOpenPopupEvent& event, bool wasDelayed);
    std::optional<int> InsertByScore(Queue& queue, PopupName popupName);
    void StoreDelayed() const;
    void LogPopupDelayEvent() const;

    int DisplayLimit() const;
    Queue* NextQueue();
    void Open(Queue& queue);
    void CountTowardLimit();
    void OnIdle();
    void FreeHome();

    std::optional<std::vector<AutoOpenPopupEvent>> AutoOpenEvents;
    Queue DelayableAutoOpenEvents, NondelayableAutoOpenEvents, NondelayableSpecialAutoOpenEvents;
    Queue SkippedAutoOpenEvents;  // the player has started a level: they come on the next visit
    Numbers popupNameScoreMapping, triggerNameDisplayLimitMapping;
    TriggerName CurrentTrigger = TriggerName::APP_LAUNCH;
    int nonDisplayablePopupSeenCount = 0;
    bool isEventProcessing = false;
    bool isSkipped = false;
    bool isCounted_ = false;  // the popup that has the turn
    bool hasSettled_ = false;
    double stirredAt_ = 0;  // when the home screen was last not at rest
    double heldSince_ = 0;  // since when it is busy with nothing to be seen of it
};
