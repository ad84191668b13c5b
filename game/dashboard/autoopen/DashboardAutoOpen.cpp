#include "game/dashboard/autoopen/DashboardAutoOpen.h"

#include <fmt/ranges.h>

#include <algorithm>

#include "engine/data/Preferences.h"
#include "engine/data/Problem.h"
#include "game/analytics/AnalyticsSDK.h"
#include "game/device/NotificationPermissionManager.h"
#include "game/foundation/StaticData.h"
#include "game/foundation/constants/AnalyticsEvents.h"
#include "game/foundation/constants/Limits.h"
#include "game/foundation/constants/PreferenceKeys.h"
#include "game/playerdata/FirebaseData.h"
#include "game/playerdata/ServerConfig.h"
#include "game/playerdata/remoteconfig/PopupPriorityData.h"
#include "game/screens/ProcessConfig.h"
#include "game/screens/StackManager.h"

// Which popups are due in a visit, and in which of the three queues they wait.

using namespace Constants::AnalyticsEvents;
using Constants::PlayerPrefsKeys::DELAYABLE_POPUPS;
using enum PopupName;

COMPONENT(DashboardAutoOpen);

ENLIST(ProcessConfig::OnTriggerChange, [](TriggerName trigger) {
    if (DashboardAutoOpen::Instance) DashboardAutoOpen::Instance->OnTriggerChange(trigger);
});
ENLIST(NotificationPermissionManager::IsDaviPrompt, [] { return DashboardAutoOpen::IsCurrent(DAVI_NOTIF_PERMISSION); });

namespace {

// They lead into a level, so they come last.
constexpr PopupName specialEvents[] = {PRE_LEVEL_AUTO_OPEN_POPUP, PRE_DAVI_LEVEL_AUTO_OPEN_POPUP, DAVI_LOST_POPUP};

// Having been put off isn't enough for these: they must still be due.
constexpr PopupName delayablePopupRevalidateConditionRequired[] = {
    ZERIRAR_CASTLE_ENDED,        TRAIN_RACE_ENTRY_STAGE_1,    TRAIN_RACE_ENTRY_STAGE_2,    TRAIN_RACE_ENTRY_STAGE_3,
    TRAIN_RACE_PROGRESS_STAGE_1, TRAIN_RACE_PROGRESS_STAGE_2, TRAIN_RACE_PROGRESS_STAGE_3, TRAIN_RACE_END_STAGE_1,
    TRAIN_RACE_END_STAGE_2,      TRAIN_RACE_END_STAGE_3};

// What the player does at home can make these due.
constexpr PopupName RevalidationPopupNames[] = {NOT_SAVED, STAMP_COLLECTION_PRIZE, STAMP_COLLECTION_GRAND_PRIZE,
                                                DAVI_NOTIF_PERMISSION};

constexpr auto DelayedSeparator = ", ";

bool IsAmong(PopupName name, const auto& names) { return std::ranges::find(names, name) != std::end(names); }
bool IsUrgent(const AutoOpenPopupEvent& event) { return event.score > FirebaseData::GetPopupNonDelayableThreshold(); }

bool IsListed(PopupName name, const std::string& list) {
    return (DelayedSeparator + list + DelayedSeparator).find(DelayedSeparator + NameOf(name) + DelayedSeparator) !=
           std::string::npos;
}

// A list that names something twice is not to be trusted at all.
std::map<std::string, int> NumbersByName(const auto& list, auto numberOf) {
    std::map<std::string, int> numbers;
    for (const auto& item : list)
        if (!numbers.emplace(item.Name, item.Data.*numberOf).second) throw std::invalid_argument(item.Name + " is listed twice");
    return numbers;
}

std::map<std::string, int> GetTriggerNameDisplayLimitMapping() try {
    return NumbersByName(FirebaseData::GetAllTriggers(), &FirebaseData::TriggerData::DisplayLimit);
} catch (...) {
    AnalyticsSDK::LogActivityEvent(DEV_EXCEPTION_EVENT, {.kingdom = "GetTriggerNameDisplayLimitMapping",
                                                         .phylum = "Exceptino",
                                                         .analyticsClass = MessageOf(),
                                                         .order = AnalyticsSDK::NowText()});
    return {};
}

std::map<std::string, int> GetPopupNameScoreMapping() try {
    return NumbersByName(FirebaseData::GetAllPopup(), &FirebaseData::PopupData::Score);
} catch (...) {
    AnalyticsSDK::LogException("GetPopupNameScoreMapping");
    return {};
}

void Save() {
    if (ServerConfig::Instance) ServerConfig::Instance->SaveLocalData();
}

}

// ---- The visit ----

void DashboardAutoOpen::OnCreate() {
    if (Instance) return SceneObject::Destroy(Object());
    Instance = this;
}

void DashboardAutoOpen::OnStart() {
    CurrentTrigger = ProcessConfig::Instance->TriggerName;
    OnVisitBegins();
}

void DashboardAutoOpen::OnDestroy() {
    if (Instance && Instance.Get() != this) return;
    try {
        OnVisitEnds();
        Save();
        LogPopupDelayEvent();
    } catch (...) {
        const std::string message = MessageOf();
        Save();
        AnalyticsSDK::LogActivityEvent(DEV_EXCEPTION_EVENT, {.kingdom = "OnDestroy",
                                                             .phylum = "Exception",
                                                             .analyticsClass = "checkpoint2",
                                                             .order = message,
                                                             .family = AnalyticsSDK::NowText()});
    }
    if (ProcessConfig::Instance) ProcessConfig::Instance->ShouldAnimateButton = true;
}

void DashboardAutoOpen::ConfigureEvents() try {
    if (IsConfigured()) return;
    OnConfiguring();
    Preferences::SetInt(StaticData::IsAppUpdateClosed, 0);
    triggerNameDisplayLimitMapping = GetTriggerNameDisplayLimitMapping();
    popupNameScoreMapping = GetPopupNameScoreMapping();
    AutoOpenEvents = PopupCatalogue.Build(GetPopupScore);
    DivideEvents();
} catch (...) {
    AnalyticsSDK::LogException("ConfigureEvents");
}

void DashboardAutoOpen::RefreshEventIconsAfterSilentClaim() try { OnSilentClaim(); } catch (...) {
    AnalyticsSDK::LogException("DashboardAutoOpen.RefreshEventIconsAfterSilentClaim");
}

ENLIST(DashboardAutoOpen::TurnGoesOn, [] {
    const Ref<NotificationPermissionManager>& permission = NotificationPermissionManager::Instance;
    return permission && permission->IsAwaited();
});

void DashboardAutoOpen::OnTriggerChange(TriggerName trigger) try {
    if (trigger == CurrentTrigger || ProcessConfig::IsBusy() || !StackExtension::IsNullable()) return;
    CurrentTrigger = trigger;
    nonDisplayablePopupSeenCount = 0;
    if (IsConfigured())
        DivideEvents();
    else
        ConfigureEvents();
    DequeEvent();
} catch (...) {
    AnalyticsSDK::LogException("OnTriggerChange");
}

void DashboardAutoOpen::ResetEvents() {
    NondelayableAutoOpenEvents.clear();
    DelayableAutoOpenEvents.clear();
    NondelayableSpecialAutoOpenEvents.clear();
    SkippedAutoOpenEvents.clear();
    StoreDelayed();
}

// ---- What is due ----

bool DashboardAutoOpen::IsTrigger(std::initializer_list<TriggerName> triggers) {
    return std::ranges::find(triggers, ProcessConfig::Instance->TriggerName) != triggers.end();
}
bool DashboardAutoOpen::IsAfterLevel() {
    return IsTrigger({TriggerName::LEVEL_WIN, TriggerName::LEVEL_LOSE, TriggerName::LEVEL_ABANDON});
}
bool DashboardAutoOpen::IsAfterLevelOrLaunch() { return IsAfterLevel() || IsTrigger({TriggerName::APP_LAUNCH}); }

int DashboardAutoOpen::GetPopupScore(PopupName popupName) {
    return Instance ? Instance->ConfiguredScore(popupName) : Constants::DefaultValue::PopupScore;
}

int DashboardAutoOpen::ConfiguredScore(PopupName popupName) const {
    const auto score = popupNameScoreMapping.find(NameOf(popupName));
    return score == popupNameScoreMapping.end() ? Constants::DefaultValue::PopupScore : score->second;
}

void DashboardAutoOpen::DivideEvents() try {
    if (isEventProcessing || !IsConfigured()) return;
    const std::string delayed = Preferences::GetText(DELAYABLE_POPUPS);
    ResetEvents();
    for (const AutoOpenPopupEvent& event : *AutoOpenEvents) try {
            if (Queue* queue = QueueFor(event, IsListed(event.popupName, delayed))) queue->push_back(&event);
        } catch (...) {
            AnalyticsSDK::LogActivityEvent(DEV_EXCEPTION_EVENT, {.kingdom = "DivideEvents",
                                                                 .phylum = "Exception",
                                                                 .analyticsClass = NameOf(event.popupName),
                                                                 .order = MessageOf(),
                                                                 .family = AnalyticsSDK::NowText()});
        }
    StoreDelayed();
} catch (...) {
    AnalyticsSDK::LogException("DashboardAutoOpen.DivideEvent");
}

DashboardAutoOpen::Queue* DashboardAutoOpen::QueueFor(const AutoOpenPopupEvent& event, bool wasDelayed) {
    if (event.rule()) {
        if (IsUrgent(event)) return &NondelayableAutoOpenEvents;
        return IsAmong(event.popupName, specialEvents) ? &NondelayableSpecialAutoOpenEvents : &DelayableAutoOpenEvents;
    }
    const bool comesBack = wasDelayed && (!IsAmong(event.popupName, delayablePopupRevalidateConditionRequired) || event.rule());
    return comesBack ? &DelayableAutoOpenEvents : nullptr;
}

bool DashboardAutoOpen::RevalidatePopups() try {
    if (!IsConfigured()) return false;
    bool isAnyDue = false;
    for (const PopupName name : RevalidationPopupNames) {
        const AutoOpenPopupEvent* event = Find(name);
        if (!event || !event->rule()) continue;
        IsUrgent(*event) ? AddNondelayableEvent(name) : AddDelayableEvent(name);
        isAnyDue = true;
    }
    return isAnyDue;
} catch (...) {
    AnalyticsSDK::LogException("DashboardAutoOpen.RevalidatePopups");
    return false;
}

// ---- Putting in and taking out ----

const AutoOpenPopupEvent* DashboardAutoOpen::Find(PopupName popupName) {
    ConfigureEvents();
    const auto event = std::ranges::find(AutoOpenEvents.value(), popupName, &AutoOpenPopupEvent::popupName);
    return event == AutoOpenEvents->end() ? nullptr : &*event;
}

std::optional<int> DashboardAutoOpen::InsertByScore(Queue& queue, PopupName popupName) {
    const AutoOpenPopupEvent* event = Find(popupName);
    if (!event || std::ranges::find(queue, event) != queue.end()) return std::nullopt;
    const auto lesser =
        std::ranges::find_if(queue, [&](auto* queued) { return queued->isPopupEvent && queued->score < event->score; });
    const auto place = queue.insert(lesser, event);
    return place - queue.begin();
}

void DashboardAutoOpen::AddNondelayableEvent(PopupName popupName) try {
    if (const std::optional<int> index = InsertByScore(NondelayableAutoOpenEvents, popupName))
        AnalyticsSDK::LogActivityEvent(DEV_POPUP_EVENT, {.kingdom = "AddNondelayableEvent",
                                                         .phylum = "adding popup",
                                                         .analyticsClass = NameOf(popupName),
                                                         .order = std::to_string(*index),
                                                         .family = AnalyticsSDK::NowText()});
} catch (...) {
    AnalyticsSDK::LogException("AddNondelayableEvent");
}

void DashboardAutoOpen::AddDelayableEvent(PopupName popupName) try {
    InsertByScore(DelayableAutoOpenEvents, popupName);
    StoreDelayed();
} catch (...) {
    AnalyticsSDK::LogException("AddDelayableEvent");
}

void DashboardAutoOpen::ForceNondelayableEventOpen(PopupName popupName) try {
    const AutoOpenPopupEvent* event = Find(popupName);
    if (Suppressed.Any(popupName) || !event || event == CurrentEvent) return;
    NondelayableAutoOpenEvents.insert(NondelayableAutoOpenEvents.begin(), event);

    // The way into the level makes room, but nothing that the player has opened from there.
    StackManager& screens = *StackManager::Instance;
    if (IsCurrent(PRE_LEVEL_AUTO_OPEN_POPUP) && StackExtension::IsContain(screens.PeekScreen(), "LevelStart"))
        return screens.OnBackButtonPressed();
    if (!CurrentEvent && StackExtension::IsNullable()) DequeEvent();
} catch (...) {
    AnalyticsSDK::LogException("ForceNondelayableEventOpen");
}

void DashboardAutoOpen::RemoveNonDelayableSpecialEvent(PopupName popupName) {
    std::erase_if(NondelayableSpecialAutoOpenEvents, [&](auto* event) { return event->popupName == popupName; });
}

// ---- What waits for the next visit ----

// Whenever it changes: the game may end on the home screen without a word.
void DashboardAutoOpen::StoreDelayed() const {
    std::vector<std::string> names;
    for (const Queue* queue : {&SkippedAutoOpenEvents, &DelayableAutoOpenEvents})
        for (const AutoOpenPopupEvent* event : *queue) names.push_back(NameOf(event->popupName));
    Preferences::SetText(DELAYABLE_POPUPS, fmt::to_string(fmt::join(names, DelayedSeparator)));
}

void DashboardAutoOpen::LogPopupDelayEvent() const try {
    if (DelayableAutoOpenEvents.empty()) return;
    std::vector<std::string> names;
    std::vector<int> scores;
    for (const AutoOpenPopupEvent* event : DelayableAutoOpenEvents) {
        names.push_back(NameOf(event->popupName));
        scores.push_back(ConfiguredScore(event->popupName));
    }
    AnalyticsSDK::LogActivityEvent(
        POPUP_DELAYED, AnalyticsSDK::BeforeAttempt(
                           {.kingdom = fmt::to_string(fmt::join(names, ",")), .value3 = fmt::to_string(fmt::join(scores, ","))}));
} catch (...) {
    AnalyticsSDK::LogException("LogPopupDelayEvent");
}
