#include <fmt/format.h>

#include "game/analytics/AnalyticsSDK.h"
#include "game/dashboard/DashboardConfig.h"
#include "game/dashboard/DashboardToast.h"
#include "game/dashboard/DashboardTutorial.h"
#include "game/dashboard/DashboardUI.h"
#include "game/dashboard/LastLevel.h"
#include "game/dashboard/autoopen/DashboardAutoOpen.h"
#include "game/dashboard/levelstart/BeforeLevel.h"
#include "game/events/EventManager.h"
#include "game/events/vezavorerez/VezavOrerezEvent.h"
#include "game/events/vezavorerez/VezavOrerezEventController.h"
#include "game/experiments/AutoPopupVariableValue.h"
#include "game/experiments/ExperimentHelper.h"
#include "game/foundation/Extensions.h"
#include "game/foundation/constants/AnalyticsEvents.h"
#include "game/foundation/constants/AnalyticsWords.h"
#include "game/localization/LocalizationData.h"
#include "game/playerdata/FirebaseData.h"
#include "game/playerdata/ServerConfig.h"
#include "game/playerdata/remoteconfig/Constants.h"
#include "game/screens/Animating.h"
#include "game/screens/InputController.h"
#include "game/screens/PopupManager.h"
#include "game/screens/ProcessConfig.h"
#include "game/tutorial/FTUERules.h"

using ServerDataConfig::CurrentLevelIndex;
namespace Events = Constants::AnalyticsEvents;
namespace Words = Constants::AnalyticsConstants;

COMPONENT(DashboardConfig, OnLevelButtonClick);

static const Ref<VezavOrerezEventController>& league = VezavOrerezEventController::Instance;

static const char* Written(bool flag) { return flag ? "True" : "False"; }

// ---- The popup comes by itself, as the last of those that are due ----

static bool IsPreLevelTrigger() {
    return DashboardAutoOpen::IsAfterLevelOrLaunch() || DashboardAutoOpen::IsTrigger({TriggerName::DAVI_LEVEL_WIN});
}

static bool IsPreLevelPopupDue() {
    const int level = CurrentLevelIndex();
    if (level <= 3 && !FirebaseData::ConstantData()->ShowAutoPopupAfterTaskFTUE) return false;
    if (const auto settings = ExperimentHelper::GetAutoPopupVariableValue(); settings && !settings->IsEnabled) return false;
    return IsPreLevelTrigger() && !FTUERules::ShouldShowCreditFTUE(level) && !ServerDataConfig::DidLastPlayedLevelFail;
}

static void OpenPreLevelPopup() {
    if (IsPreLevelTrigger()) DashboardConfig::Instance->OnLevelButtonClick(false);
}

ENLIST(PopupCatalogue, {PopupName::PRE_LEVEL_AUTO_OPEN_POPUP, IsPreLevelPopupDue, OpenPreLevelPopup});

// ---- What can stand between the level button and the popup ----

static void ReportLeagueGuardFailure(bool isButtonClick) {
    const auto presence = [](bool isThere) { return isThere ? "present" : "null"; };
    const bool hasEvent = EventManager::Instance && EventManager::Instance->GetVezavOrerezEvent();
    AnalyticsSDK::LogException("DashboardConfig.OnLevelButtonClick.VezavOrerezPendingGuard",
                               fmt::format("klController={},klEvent={},dashboardUI={}", presence(bool(league)),
                                           presence(hasEvent), presence(bool(DashboardUI::Instance))),
                               fmt::format("isButtonClick={},klRunning={},currentLevel={}", Written(isButtonClick),
                                           Written(ServerDataConfig::IsVezavOrerezRunning()), CurrentLevelIndex()),
                               AnalyticsSDK::NowText(), CurrentLevelIndex());
}

// A week of the league that is over has to be closed before the next level.
static bool IsHeldByLeagueCycle(bool isButtonClick) try {
    if (!league) return false;
    if (league->IsPendingEndOfCycleClaim()) {
        if (isButtonClick) league->OpenEventEndLeaderboard(false);
        return true;
    }
    if (!league->IsCycleEndedForProgress()) return false;
    league->OpenEventEndLeaderboard(false);
    return true;
} catch (...) {
    ReportLeagueGuardFailure(isButtonClick);
    return false;
}

static bool IsHeldByQueue() {
    DashboardAutoOpen& queue = *DashboardAutoOpen::Instance;
    const EventStatus status = queue.GetEventStatus();
    if (status == EventStatus::SKIPPABLE) {
        queue.SkipEventProgress();
        return false;
    }
    if (status == EventStatus::STOPPED && !queue.GetIsEventProcessing()) return false;
    AnalyticsSDK::LogActivityEvent(Events::DEV_EVENT, {.kingdom = status == EventStatus::RUNNING ? "RUNNING" : "STOPPED",
                                                       .phylum = Written(queue.GetIsEventProcessing())});
    return true;
}

bool DashboardConfig::IsHeldByLeagueOrLastLevel(bool isButtonClick) {
    if (const Shared<VezavOrerezEvent> event = league ? league->GetEventFromAllEvents() : nullptr) {
        if (ServerDataConfig::IsVezavOrerezRunning()) return false;
        if (const int unlock = event->GetEventUnlockLevel(); unlock != -1) {
            if (CurrentLevelIndex() < unlock) return false;
            HandOverToLeague(isButtonClick);
            return true;
        }
    }
    if (!HasPlayedAllLevels()) return false;
    DashboardAutoOpen::Instance->SkipEventProgress();
    OnMoreLevelButton();
    return true;
}

void DashboardConfig::HandOverToLeague(bool isButtonClick) try {
    const bool isHeard = isButtonClick && !ProcessConfig::IsBusy();
    if (league->CanUserJoin() && isHeard) return league->OnEventIconClick(Words::VezavOrerez::ENTRY_NEXT_LEVEL_BUTTON);
    if (!league->IsEventInRunnableWindow() && HasPlayedAllLevels()) {
        DashboardAutoOpen::Instance->SkipEventProgress();
        return OnMoreLevelButton();
    }
    if (!isHeard || !DashboardToast::Instance || std::exchange(isLeagueToastShowing, true)) return;
    Run(DashboardToast::Instance->Show(LocalizationData::GetLocalizedString(Localize::VEZAV_OREREZ_COMING_SOON_TOAST),
                                       [this] { isLeagueToastShowing = false; }));
} catch (...) {
    AnalyticsSDK::LogException("DashboardConfig.OnLevelButtonClick.VezavOrerez");
}

void DashboardConfig::OnMoreLevelButton() {
    if ((league && league->IsUserEligibleForEvent()) || ProcessConfig::IsBusy()) return;
    PopupManager::Instance->OpenLazyPopup("MoreLevel");
}

static std::string BusyFlags() {
    const ProcessConfig& game = *ProcessConfig::Instance;
    const std::pair<bool, const char*> flags[] = {
        {!InputController::CanInput, "I"}, {game.IsRebooting, "R"},   {game.IsLogging, "L"}, {game.IsPopupProcessing, "P"},
        {game.IsSceneUpdating, "S"},       {game.IsDownloading, "D"}, {game.IsViewing, "V"}, {game.IsAdDisplaying, "A"},
        {Animating::IsAny(), "N"}};
    std::string text;
    for (const auto& [isSet, letter] : flags)
        if (isSet) text += (text.empty() ? "" : ",") + std::string(letter);
    return text.empty() ? "none" : text;
}

// The reward of the last level doesn't keep a player in a hurry from the next.
static bool IsHeldByBusyGame() {
    const DashboardAutoOpen& queue = *DashboardAutoOpen::Instance;
    if (!ProcessConfig::IsBusy() || (queue.CurrentEvent && queue.IsPopupSkipable(queue.CurrentEvent->popupName))) return false;
    if (!DashboardAutoOpen::IsCurrent(PopupName::PRE_LEVEL_AUTO_OPEN_POPUP))
        AnalyticsSDK::LogActivityEvent(Events::DEV_EVENT, {.kingdom = Words::Home::START_LEVEL,
                                                           .phylum = Written(!queue.CurrentEvent),
                                                           .family = BusyFlags(),
                                                           .value = int(queue.CheckAnyEventPending()),
                                                           .value3 = Written(queue.GetIsEventProcessing())});
    return true;
}

// ---- The popup opens ----

static void LogBoosterSelectViewedEvent(bool isAutoOpen) {
    AnalyticsSDK::LogUIViewedEvent(
        *BeforeLevel::Instance->LevelStart,
        AnalyticsSDK::BeforeAttempt({.analyticsClass = isAutoOpen ? AnalyticsSDK::Text(Words::AUTO) : std::nullopt,
                                     .value2 = float(DashboardAutoOpen::GetPopupScore(PopupName::PRE_LEVEL_AUTO_OPEN_POPUP))}));
}

void DashboardConfig::OnLevelButtonClick(bool isButtonClick) {
    if (league && league->isJoinFlowInFlight) return;
    if (const auto& tutorial = DashboardTutorial::Instance; tutorial && tutorial->IsLevelPlayButtonTutorial)
        tutorial->CloseLevelPlayButtonTutorial();
    if (isButtonClick)
        AnalyticsSDK::LogActivityEvent(Events::UI_ACTION, {.kingdom = Extensions::GetCurrentScreenName(Object()),
                                                           .phylum = Words::Home::START_LEVEL,
                                                           .value = CurrentLevelIndex(),
                                                           .value3 = Words::BUTTON_CLICK});
    if (!CheckIsLevelDownloaded()) {
        return ShowExceptionRaisePopup([this] { OnLevelButtonClick(false); }, false, false);
    }
    if (IsHeldByLeagueCycle(isButtonClick) || (isButtonClick && IsHeldByQueue())) return;
    if (IsHeldByLeagueOrLastLevel(isButtonClick) || IsHeldByBusyGame()) return;

    DashboardAutoOpen::Instance->SkipEventProgress();
    ProcessConfig::Instance->ShouldAnimateButton = isPrelevelPopupProcessing = true;
    BeforeLevel::Instance->SetLevelData();
    if (!isButtonClick) ServerConfig::Instance->SaveGlobalData(false);
    BeforeLevel::Instance->OpenLevelStart([isButtonClick] {
        OnLevelDataOpen();
        LogBoosterSelectViewedEvent(!isButtonClick);
    });
}

void DashboardConfig::OnLevelButtonClickWithAction(std::function<void()> Action) {
    if (HasPlayedAllLevels()) return OnMoreLevelButton();
    if (ProcessConfig::IsBusy()) return;
    isPrelevelPopupProcessing = true;
    BeforeLevel::Instance->SetLevelData();
    OnLevelDataOpen();
    BeforeLevel::Instance->OpenLevelStart([Action = std::move(Action)] {
        LogBoosterSelectViewedEvent(false);
        if (Action) Action();
    });
}

Task<> DashboardConfig::AutoLevelOn() {
    isPrelevelPopupProcessing = true;
    co_await Seconds(0.7);
    BeforeLevel::Instance->SetLevelData();
    OnLevelDataOpen();
    BeforeLevel::Instance->OpenLevelStart([] { LogBoosterSelectViewedEvent(true); });
}

void DashboardConfig::StartPrelevelPopupAfterDelay(int delay) {
    SetEvent([this] { OnLevelButtonClick(false); }, delay / 1000.f);
}
