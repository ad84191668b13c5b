#include "game/experiments/ExperimentHelper.h"

#include "engine/data/Log.h"
#include "engine/time/Running.h"
#include "game/analytics/AnalyticsSDK.h"
#include "game/events/endlesstreasures/EndlessTreasuresEvent.h"
#include "game/events/jigsaw/JigsawPuzzleEvent.h"
#include "game/events/shared/EventCalendar.h"
#include "game/events/vezavorerez/VezavOrerezEvent.h"
#include "game/experiments/DaviDailyPuzzleVariableValue.h"
#include "game/experiments/EventForeshadowVariableValue.h"
#include "game/experiments/JigsawPuzzleInstanceVariableValue.h"
#include "game/experiments/StampCollectionInstanceVariableValue.h"
#include "game/experiments/XLEventsConfigVariableValue.h"
#include "game/experiments/ZuziruzUzazuEarlyLevelVariableValue.h"
#include "game/experiments/loading/Loader.h"
#include "game/experiments/loading/Slots.h"
#include "game/foundation/EventClock.h"
#include "game/foundation/constants/Events.h"
#include "game/playerdata/NetworkData.h"

namespace ExperimentHelper {

// ---- How events are tuned ----

bool IsEventForeshadowApplicable() {
    return ValueOr(_eventForeshadowValue.Get(), &EventForeshadowVariableValue::IsEnabled, true);
}
int EventForeshadowUnlockLevel() { return ValueOr(_eventForeshadowValue.Get(), &EventForeshadowVariableValue::unlockLevel, 9); }

bool IsZuziruzUzazuEarlyLevelApplicable(int level) {
    const auto early = _zuziruzUzazuEarlyLevelVariableValue.IfEnabled();
    return early && level <= early->LevelCap;
}

void LoadVozudChallengeV3ValueFromCache() {
    _vozudChallengeV3Value.TryReadCache("ExperimentHelper.LoadVozudChallengeV3ValueFromCache");
}
Shared<VozudChallengeV3VariableValue> VozudChallengeV3Value() { return _vozudChallengeV3Value.Held; }

List<Shared<XLEventConfigItem>> GetXLEventsConfig() {
    return ValueOr(_xlEventsConfigValue.Get(), &XLEventsConfigVariableValue::XLEventsConfig);
}

Shared<XLEventConfigItem> GetXLEventsConfigForEvent(const std::string& eventID) {
    return GetXLEventsConfig().Find([&](const Shared<XLEventConfigItem>& item) { return item && item->Id == eventID; });
}

List<Shared<JigsawPuzzleInstance>> GetJigsawPuzzleInstanceVariableValue() {
    return ValueOr(_jigsawPuzzleInstanceValue.Get("GetJigsawPuzzleInstanceVariableValue"),
                   &JigsawPuzzleInstanceVariableValue::Instances);
}
List<Shared<JigsawThemeDetails>> GetJigsawThemeDetailsVariableValue() {
    return ValueOr(_jigsawPuzzleInstanceValue.Get("GetJigsawThemeDetailsVariableValue"),
                   &JigsawPuzzleInstanceVariableValue::ThemeDetails);
}
int GetJigsawPuzzleInstancePuzzleThresholdFor3StepFTUE() {
    return ValueOr(_jigsawPuzzleInstanceValue.Get("GetJigsawPuzzleInstancePuzzleThresholdFor3StepFTUE"),
                   &JigsawPuzzleInstanceVariableValue::PuzzleThresholdFor3StepFTUE);
}

List<Shared<StampCollectionInstance>> GetStampCollectionInstanceVariableValue() {
    return ValueOr(_stampCollectionInstanceValue.Get("GetStampCollectionInstanceVariableValue"),
                   &StampCollectionInstanceVariableValue::Instances);
}
Shared<StampRewardConfigVariableValue> GetStampRewardConfigVariableValue() { return _stampRewardConfigValue.Get(); }

template <class Calendar>
static void LoadOnceLastHasBegun(const Slot<Calendar>& slot) {
    const auto runs = ValueOr(slot.Held, &Calendar::Instances);
    if (runs.empty()) return;  // a game without the service
    if (!EventCalendar::NextToStart(runs, EventClock::UtcNow())) Start(LoaderOf(slot).Load(false));
}

void LoadNextRuns() {
    if (!NetworkData::CanReachServer()) return;
    LoadOnceLastHasBegun(_jigsawPuzzleInstanceValue);
    LoadOnceLastHasBegun(_stampCollectionInstanceValue);
}

// ---- Events that are asked about before they run ----

static Shared<EndlessTreasuresEvent> _endlessTreasuresValue;
static Shared<JigsawPuzzleEvent> _jigsawPuzzleEventValue;
static Shared<VezavOrerezEvent> _vezavOrerezEvent;

template <class Kind>
static Shared<Kind> Pick(Shared<Kind>& slot, const char* id, const List<Shared<IEvent>>& events, const char* tag) {
    const Shared<IEvent> event = events.Find([id](const Shared<IEvent>& one) { return one && one->Id == id; });
    if (event && !event.As<Kind>())
        AnalyticsSDK::LogException(std::runtime_error("The event is of another kind than its id says"), tag);
    else
        slot = event.As<Kind>();
    return slot;
}

Shared<EndlessTreasuresEvent> GetEndlessTreasuresEventValue(const List<Shared<IEvent>>& EventValues) {
    return Pick(_endlessTreasuresValue, Constants::Event::EndlessTreasures::Id, EventValues, "GetEndlessTreasuresEventValue");
}
Shared<JigsawPuzzleEvent> GetJigsawPuzzleEventValue(const List<Shared<IEvent>>& EventValues) {
    return Pick(_jigsawPuzzleEventValue, Constants::Event::JigsawPuzzle::Id, EventValues, "GetJigsawPuzzleEventValue");
}
Shared<VezavOrerezEvent> SetKingsLeaderEventValue(const List<Shared<IEvent>>& EventValues) {
    return Pick(_vezavOrerezEvent, Constants::Event::VezavOrerez::Id, EventValues, "SetKingsLeaderEventValue");
}

Shared<JigsawPuzzleEvent> GetJigsawPuzzleEventValue() { return _jigsawPuzzleEventValue; }
Shared<VezavOrerezEvent> GetVezavOrerezEventValue() { return _vezavOrerezEvent; }

List<std::string> GetEndlessTreasuresPackIds() {
    List<std::string> ids;
    for (const EndlessPack& pack : ValueOr(_endlessTreasuresValue, &EndlessTreasuresEvent::EndlessPacks))
        if (!pack.PackId.empty() && !ids.Contains(pack.PackId)) ids.Add(pack.PackId);
    return ids;
}

// ---- The dog ----

using Davi = DaviDailyPuzzleVariableValue;

Shared<Davi> GetDaviDailyPuzzleValue() try {
    if (!_daviDailyPuzzleValue.Held) _daviDailyPuzzleValue.ReadCache();
    return _daviDailyPuzzleValue.Held;
} catch (const std::exception& problem) {
    Log::Warn("ExperimentHelper: Failed to load DaviDailyPuzzle data: {}", problem.what());
    return nullptr;
}

bool IsDaviDailyPuzzleEnabled() { return bool(_daviDailyPuzzleValue.IfEnabled("ExperimentHelper.IsDaviDailyPuzzleEnabled")); }

bool IsDaviActivityUnlocked(const std::string& activity, int currentStreak) {
    if (!IsDaviDailyPuzzleEnabled()) return activity == Constants::DaviAcitivities::FEED;
    const auto& streaks = _daviDailyPuzzleValue.Held->activityUnlockMap;
    const auto needed = streaks.find(activity);
    return needed != streaks.end() && needed->second > 0 && currentStreak >= needed->second;
}

List<int> GetDaviCheckpointLevels() { return ValueOr(_daviDailyPuzzleValue.Get(), &Davi::StreakSafePoints); }
std::optional<List<int>> GetDaviDailyPuzzleSafePoints() {
    return ValueOr(_daviDailyPuzzleValue.IfEnabled("ExperimentHelper.GetDaviDailyPuzzleSafePoints"), &Davi::StreakSafePoints,
                   std::optional<List<int>>());
}
int GetDaviNotifMorningTime() { return ValueOr(_daviDailyPuzzleValue.IfEnabled(), &Davi::NotifMorningTime, 1000); }
int GetDaviNotifEveningTime() { return ValueOr(_daviDailyPuzzleValue.IfEnabled(), &Davi::NotifEveningTime, 1800); }
int GetCrateDropLevelIndex() {
    return ValueOr(_daviDailyPuzzleValue.IfEnabled("ExperimentHelper.GetCrateDropLevelIndex"), &Davi::KennelCrateDropLevelIndex,
                   -1);
}
int GetPetBasketRevealLevelIndex() {
    return ValueOr(_daviDailyPuzzleValue.IfEnabled("ExperimentHelper.GetPetBasketRevealLevelIndex"),
                   &Davi::KennelRevealLevelIndex, -1);
}
int GetDaviPreLevelPopupShow() {
    return ValueOr(_daviDailyPuzzleValue.IfEnabled("ExperimentHelper.GetDaviPreLevelPopupShow"), &Davi::PreLevelPopupShow);
}
int GetDaviPreLevelPopupCooldown() {
    return ValueOr(_daviDailyPuzzleValue.IfEnabled("ExperimentHelper.GetDaviPreLevelPopupCooldown"),
                   &Davi::PreLevelPopupCooldown);
}
bool ShouldShowAdsPostDaviLevel() {
    return ValueOr(_daviDailyPuzzleValue.IfEnabled("ExperimentHelper.ShouldShowAdsPostDaviLevel"), &Davi::adToggle) > 0;
}

}
