#pragma once

#include <functional>
#include <string>

#include "engine/data/List.h"
#include "engine/data/Shared.h"
#include "engine/scene/Component.h"
#include "engine/scene/Event.h"

struct EndlessTreasuresEvent;
struct IEvent;
struct IEventUserProgress;
struct JigsawPuzzleEvent;
struct LiveActivityEvents;
struct MonthlyPassEvent;
struct MovieNightEvent;
struct SkyDashEvent;
struct StampCollectionEvent;
struct TrainRaceEvent;
struct UserLevelPlayData;
struct VezavOrerezEvent;
struct VozudChallengeEvent;
struct ZerirarCastleEvent;

namespace FirebaseData {
struct EventUserProgressCollection;
}
namespace ServerDataConfig {
struct LevelEndProgressData;
}

// The catalogue of live events: knows all definitions, and which of them run for this player now. Events are known by their type
// id (Constants::Event). It lives as long as the app.
class EventManager : public Component {
public:
    static inline Ref<EventManager> Instance;

    using Events = List<Shared<IEvent>>;
    Events AllEvents;
    Events CurrentRunningEvents;  // one of a kind at most, in the order in which they were admitted

    static FirebaseData::EventUserProgressCollection& AllProgress();
    static Shared<IEventUserProgress> StoredProgress(const std::string& id);

    // ---- Preparing, at the start and on every home screen: EventManager.Catalogue.cpp ----

    // Calls back when the events are there, or when they can't be had.
    void FetchAndPrepareEvents(std::function<void(bool)> onComplete);
    // On the device, when one of them is new: whoever joins now finishes under these rules.
    void KeepDefinitions() const;
    void VerfiyVozudChallengeEvent();
    Task<Shared<VezavOrerezEvent>> RefreshVezavOrerezEventFromAbTest();
    void Reset();

    // ---- Which run: EventManager.Running.cpp ----

    // Whether it runs and the player takes part, so that other events may give its pieces or envelopes.
    bool IsEventRunning(const std::string& id) const;
    void VerifyRunningEvents();  // starts those that can run now and ends the others
    void HideRunningEvents();    // the clock can't be trusted
    void DisableEvents();        // the player changes the account
    void OrderEvents(Events events);
    static inline Event<> OnTopBarEnabled, OnTopBarDisabled, OnMonthlyPassDisabled;

    static double CalculateHoursSinceLastOccurrence(const IEvent& event);  // -1 when its start can't be read
    static bool IsUnlocked(const IEvent& event);  // switched on, and the player has come to its level
    static bool IsWithinTimeRange(const IEvent& event);
    static bool IsActiveAsPerTimer(const IEvent& event);
    static bool ShouldShowEventAfterTimeOver(const IEvent& event);  // it still has something for the player
    static bool ShouldHideEventAfterComplete(const IEvent& event);
    static bool ShouldHideJigsawAfterEventComplete(const IEvent& event);

    // ---- The running event of a kind, or none: EventManager.Queries.cpp ----

    template <class Definition>
    Shared<Definition> FindRunning() const {
        for (const Shared<IEvent>& event : CurrentRunningEvents)
            if (const auto running = event.As<Definition>()) {
                if (!running->UserProgress) running->SetUserProgress();
                return running;
            }
        return nullptr;
    }
    Shared<IEvent> GetProgressBarEvent() const;
    Shared<VozudChallengeEvent> GetVozudChallengeEvent() const;
    Shared<MonthlyPassEvent> GetMonthlyPassEvent() const;
    Shared<ZerirarCastleEvent> GetZerirarCastleEvent() const;  // also when the player has finished it
    Shared<SkyDashEvent> GetSkyDashEvent() const;
    Shared<EndlessTreasuresEvent> GetEndlessTreasuresEvent() const;
    Shared<JigsawPuzzleEvent> GetJigsawPuzzleEvent() const;
    Shared<MovieNightEvent> GetMovieNightEvent() const;
    Shared<StampCollectionEvent> GetStampCollectionEvent() const;
    Shared<VezavOrerezEvent> GetVezavOrerezEvent() const;
    Shared<TrainRaceEvent> GetTrainRaceEvent() const;
    bool IsJigsawPuzzlePlayed() const;  // it runs, and the player takes part
    LiveActivityEvents DescribeForLiveActivity() const;

    // Of those that are switched on, running or not. -1 or empty when there is none.
    Shared<VezavOrerezEvent> GetVezavOrerezEventFromAllEvents() const;
    int GetEventUnlockLevel(const std::string& id) const;
    int GetJigsawEventForeshadowUnlockLevel() const;
    int GetStampCollectionEventForeshadowUnlockLevel() const;
    std::string GetNextJigsawPuzzleEventBundleName() const;
    std::string GetNextJigsawPuzzleEventBundleVersion() const;
    std::string GetNextStampCollectionEventBundleName() const;
    std::string GetEventName(const std::string& id) const;  // else its id
    bool IsEventActiveAsPerTimer(const std::string& id) const;

    // Those in which a player who leaves the level loses something, and those that the 2x power helps; the most important first.
    Events GetQuitScreenEvents() const;
    Events Get2xApplicableEvents() const;
    static int GetRewardCurrentCount(const std::string& rewardName);
    // Whether a milestone of another event may give pieces: its run and the jigsaw's week must overlap.
    static bool ShouldGrantJigsawPieces(const Shared<IEventUserProgress>& currentEventUserProgress);

    // ---- From a won level to the home screen: EventManager.LevelEnd.cpp; events take part through HandOff.h ----

    // What an interrupted level did for the events
    static void SaveGameEndProgressForSaveState(const UserLevelPlayData& deeds);
    void CheckForProgressOnGameEnd();  // the same for a won level, in the player record
    void ShowEventProgressOnGameStart();
    static bool ShouldShowEventProgressOnGame();  // the top bar has a won level to take in
    void CheckAndAddHardLevelEnvelopeReward();
    void ResetLevelProgressData();
    void ResetLevelEndProgressData();
    static int GetMilestoneRequirementCurrency(UserLevelPlayData& levelPlayData, const std::string& currency);
    static void UseMilestoneRequirementCurrency(UserLevelPlayData& levelPlayData, const std::string& currency, int usedQuantity);

    // As they were when the home screen opened
    Shared<FirebaseData::EventUserProgressCollection> copyEventUserProgressList;
    Shared<ServerDataConfig::LevelEndProgressData> copyLevelEndProgressData;
    Running eventRoutine;

    // ---- The larger form of an event, and the passes of the store: EventManager.XL.cpp ----

    static bool ShouldStartXLEvent(const IEvent& event);
    bool ShouldShowVIPStorePass() const;
    bool ShouldShowXLVIPStorePass() const;
    void OnSuccessfullMonthlyPassPurchase();  // these two: monthlypass/EventManager.Purchases.cpp
    void OnSuccessfulXLlMonthlyPassPurchase();

    // ---- Reminders: EventManager.Notifications.cpp ----

    static void ScheduleEventNotification(const IEvent& event);  // once for each week

    // ---- Faces for the climbers of Ziraza's castle, each handed out once ----

    int GetRandomAvatarNumber();  // -1 when all are taken
    bool RemoveAvtarNumber(int number) { return zerirarCastleAvatarNumbers.Remove(number); }
    void ResetAvtarsList();
    List<int> zerirarCastleSuccessAvatarNumbers;

private:
    struct PreviousRunningEvent {
        std::string Id;
        bool IsRunning = false;
    };
    struct Preparation;

    void OnCreate() override;
    Task<> Prepare(std::function<void(bool)> onComplete);
    Shared<IEvent> FindRunning(const std::string& id) const;
    Shared<IEvent> FindEnabled(const std::string& id) const;
    static bool OwesReward(const IEvent& event);
    static bool ShouldRun(const IEvent& event);
    static bool MayEnter(const IEvent& event);
    void Verify(const Shared<IEvent>& event);
    void UpdatePreviousRunningEvents();

    List<PreviousRunningEvent> previousRunningEvents;
    List<std::string> hardRefreshEventIds;
    List<int> zerirarCastleAvatarNumbers;
    Gate preparing_;
};
