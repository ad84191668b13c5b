#pragma once

#include <functional>
#include <string>

#include "engine/data/List.h"
#include "engine/data/NotBuiltYet.h"
#include "engine/data/Shared.h"
#include "engine/scene/Component.h"

struct EventBase;
struct LiveActivityEvents;
struct VezavOrerezEvent;
struct ZerirarCastleEvent;

// Knows which live events run for this player.
class EventManager : public Component {
public:
    static inline Ref<EventManager> Instance;

    // Calls back when the events are there, or when they can't be had.
    void FetchAndPrepareEvents(std::function<void(bool)> onComplete) {
        NotBuiltYet();
        onComplete(false);
    }
    bool IsEventRunning(const std::string& /*id*/) const { return NotBuiltYet(); }
    bool IsJigsawPuzzlePlayed() const { return NotBuiltYet(); }  // it runs, and the player takes part
    Shared<VezavOrerezEvent> GetVezavOrerezEvent() const { return NotBuiltYet(); }
    Shared<ZerirarCastleEvent> GetZerirarCastleEvent() const { return NotBuiltYet(); }
    Shared<EventBase> GetTrainRaceEvent() const { return NotBuiltYet(); }
    Shared<EventBase> GetVozudChallengeEvent() const { return NotBuiltYet(); }
    LiveActivityEvents DescribeForLiveActivity() const;
    // Those in which a player who leaves the level loses something, the most important first.
    List<Shared<EventBase>> GetQuitScreenEvents() const { return NotBuiltYet(); }

    // What the running level did for the events, kept with the interrupted level.
    static void SaveGameEndProgressForSaveState();
    void CheckForProgressOnGameEnd() { NotBuiltYet(); }  // the same for a won level
    void VerifyRunningEvents() { NotBuiltYet(); }        // starts those that can run now and ends the others
    void HideRunningEvents() { NotBuiltYet(); }
    void Reset() { NotBuiltYet(); }

    // For the teasers of the home screen. A level is -1 where there is no such event.
    int GetEventUnlockLevel(const std::string& /*id*/) const { return NotBuiltYet(), -1; }
    int GetJigsawEventForeshadowUnlockLevel() const { return NotBuiltYet(), -1; }
    int GetStampCollectionEventForeshadowUnlockLevel() const { return NotBuiltYet(), -1; }
    bool IsEventActiveAsPerTimer(const std::string& /*id*/) const { return NotBuiltYet(); }
    std::string GetEventName(const std::string& id) const { return NotBuiltYet(), id; }
    Shared<EventBase> GetSkyDashEvent() const { return NotBuiltYet(); }
    void UpdatePreviousRunningEvents() { NotBuiltYet(); }  // before a level
};
