#include "game/events/monthlypass/MonthlyPassEventController.h"

#include "engine/data/Log.h"
#include "engine/data/Problem.h"
#include "engine/ui/Text.h"
#include "engine/ui/Ui.h"
#include "game/analytics/AnalyticsSDK.h"
#include "game/dashboard/autoopen/DashboardAutoOpen.h"
#include "game/events/EventAnalytics.h"
#include "game/events/EventIcons.h"
#include "game/events/EventManager.h"
#include "game/events/monthlypass/MonthlyPassEvent.h"
#include "game/events/monthlypass/MonthlyPassIcon.h"
#include "game/events/monthlypass/MonthlyPassRules.h"
#include "game/events/monthlypass/MonthlyPassStorePackUI.h"
#include "game/events/monthlypass/MonthlyPassThemeManager.h"
#include "game/events/monthlypass/MonthlyPassThemeUIManager.h"
#include "game/events/monthlypass/Popups.h"
#include "game/events/shared/EventTimer.h"
#include "game/foundation/UnbiasedTime.h"
#include "game/foundation/constants/AnalyticsWords.h"
#include "game/foundation/constants/Events.h"
#include "game/rewards/TapPrompt.h"
#include "game/screens/Closing.h"
#include "game/screens/ProcessConfig.h"
#include "game/store/StoreConfig.h"

COMPONENT(MonthlyPassEventController);
ENLIST(EventIcons,
       {Constants::Event::MonthlyPass::Id, SetUpIcon<MonthlyPassEventController>, "MonthlyPassEventController is failed"});

ENLIST(EventManager::OnMonthlyPassDisabled, Closing::Call<&MonthlyPassEventController::DisableEvent>);
ENLIST(DashboardAutoOpen::OnSilentClaim, Closing::Call<&MonthlyPassEventController::RefreshAfterLapserSilentClaim>);

void MonthlyPassEventController::OnCreate() {
    if (Instance) return SceneObject::Destroy(Object());
    Instance = this;
    UnbiasedTime::OnTimeUpdate.Add(this, &MonthlyPassEventController::TimeHandle);
    if (const auto& themes = MonthlyPassThemeManager::Instance) themes->OnThemeChanged.Add(this, [this] { Run(ApplyTheme()); });
}

// ---- Questions ----

Shared<MonthlyPassEventUserProgress> MonthlyPassEventController::GetUserMonthlyPassEventProgress() const {
    return monthlyPassEvent ? monthlyPassEvent->MonthlyPassProgress() : nullptr;
}

bool MonthlyPassEventController::HasEventTimerEnded() const {
    return monthlyPassEvent && GetUserEventProgress()->HasEventTimerEnded();
}
bool MonthlyPassEventController::IsXLVersionRunning() const {
    return monthlyPassEvent && GetUserEventProgress()->IsXLVersionRunning;
}

int MonthlyPassEventController::GetRemainingSecondsForEvent() const {
    return monthlyPassEvent ? static_cast<int>(monthlyPassEvent->RemainingPlayableEventTime1().TotalSeconds()) : 0;
}

bool MonthlyPassEventController::IsEligibleForXLVersion() const try {
    return monthlyPassEvent && MonthlyPassRules::IsEligibleForXLVersion(*monthlyPassEvent);
} catch (...) {
    AnalyticsSDK::LogException("MonthlyPassEventController.IsEligibleForXLVersion");
    return false;
}

// ---- Setting up ----

void MonthlyPassEventController::SetEventUI() { Run(SetUp()); }

Task<> MonthlyPassEventController::SetUp() try {
    monthlyPassEvent = EventManager::Instance->GetMonthlyPassEvent();
    if (!monthlyPassEvent) co_return;
    const Shared<MonthlyPassEventUserProgress> run = GetUserEventProgress();
    if (run->HasEventTimerEnded() && run->HasCollectedUnclaimedRewards) co_return DisableEvent();

    co_await SetupTheme();
    if (!monthlyPassEvent || run->IsEventOver()) co_return;  // it was settled while its theme came
    if (std::exchange(run->ShouldShowPendingEnvelopeRewardsFromNextLoad, false)) run->HasPendingEnvelopeRewards = true;
    EventIcon->Show(monthlyPassEvent);
    StartTimer();
    PreWarmEventPopupTemplate();

    if (!ShouldShowEventStartPopup()) co_return;
    // Not before the other events are set up, which the queue asks when it is first used, and not behind the leaves
    co_await Until([] { return !ProcessConfig::Instance->IsSceneUpdating && !ProcessConfig::Instance->IsPopupProcessing; });
    DashboardAutoOpen::Instance->ForceNondelayableEventOpen(PopupName::MONTHLY_PASS_STARTED);
} catch (...) {
    Log::Info("Feature MPE SetEventUI threw an exception: {}", MessageOf());
    AnalyticsSDK::LogException("MonthlyPassController.SetEventUI");
}

// A theme that is on the device is waited for. One that has far to come doesn't hold the pass up, and is put on when it is there.
Task<> MonthlyPassEventController::SetupTheme() {
    constexpr double patience = 0.5;
    const int month =
        HasEventTimerEnded() ? MonthlyPassThemeManager::DefaultThemeMonth : monthlyPassEvent->GetEventEndTime().Month();
    MonthlyPassThemeManager& themes = *MonthlyPassThemeManager::Instance;
    const Running loading = themes.Run(themes.SetThemeAsync(month, IsXLVersionRunning()));
    if (loading) co_await Within(patience, Until([loading] { return !loading; }));
}

// Not while the player looks at the pass
Task<> MonthlyPassEventController::ApplyTheme() {
    if (const auto pass = Loaded<MonthlyPassEventPopupMapper>(); pass && pass->IsOpen())
        co_await Until([pass] { return !pass->Object().IsActive(); });
    EventIcon->SetTheme();
    ApplyThemeToLoadedPopups();
    if (StoreConfig::Instance)
        for (const Ref<MonthlyPassStorePackUI>& tile : StoreConfig::Instance->MonthlyPassStorePacksUI) tile->SetTheme();
}

void MonthlyPassEventController::DisableEvent() {
    if (std::exchange(monthlyPassEvent, nullptr)) EventIcon->Hide();
    isEventTimerOn = false;
}

void MonthlyPassEventController::RefreshAfterLapserSilentClaim() try {
    if (HasEventTimerEnded() && GetUserEventProgress()->HasCollectedUnclaimedRewards) return DisableEvent();
    EventIcon->UpdateEventIconBadge();
    EventIcon->UpdateEventIconState(false);
} catch (...) {
    AnalyticsSDK::LogException("MonthlyPassEventController.RefreshAfterLapserSilentClaim");
}

// ---- The countdown ----

void MonthlyPassEventController::StartTimer() {
    const TimeSpan left = monthlyPassEvent->RemainingPlayableEventTime1();
    isEventTimerOn = !HasEventTimerEnded();
    SetTimerText(EventTimer::TextOf(left));
    if (!isEventTimerOn || GetUserEventProgress()->JoinTime() != DateTime::Min) return;
    monthlyPassEvent->JoinEvent();
    EventAnalytics::LogEventStart(*monthlyPassEvent);
}

void MonthlyPassEventController::TimeHandle() {
    if (!isEventTimerOn || !EventTimer::MayTick()) return;
    const TimeSpan left = monthlyPassEvent->RemainingPlayableEventTime1();
    SetTimerText(EventTimer::TextOf(left));
    if (left > TimeSpan() || !HasEventTimerEnded()) return;
    if (ProcessConfig::Instance->IsPurchasing || RewardShowTime::IsOn()) return;  // what is being handed over comes first
    isEventTimerOn = false;
    OnTimerComplete();
    LogTimeComplete();
}

void MonthlyPassEventController::OnTimerComplete() {
    EventIcon->UpdateEventIconState(false);
    CloseOffers();
    CloseEventPopup();
    DashboardAutoOpen::Instance->ForceNondelayableEventOpen(PopupName::MONTHLY_PASS_ENDED);
}

void MonthlyPassEventController::LogTimeComplete() const {
    EventAnalytics::LogEventEndWithoutLevel(*monthlyPassEvent, Constants::AnalyticsConstants::Home::TIME_COMPLETE,
                                            monthlyPassEvent->CurrentMilestone().MilestoneOrder - 1);
}

void MonthlyPassEventController::SetTimerText(const std::string& text) {
    EventIcon->EventTimerText->SetText(text);
    for (const auto& [path, popup] : popups_)
        if (popup && popup->TimerText) popup->TimerText->SetText(text);
}

// ---- Making its popups ----

void MonthlyPassEventController::Adopt(const std::string& path, SceneObject& popup) {
    const Ref<MonthlyPassPopupMapperBase> mapper = popups_[path] = popup.Get<MonthlyPassPopupMapperBase>();
    mapper->FixOverlayCanvas("MonthlyPassPopupMapperBase");
    if (mapper->TimerText) mapper->TimerText->SetText(EventIcon->EventTimerText->Content());
    mapper->ApplyTheme();
}

void MonthlyPassEventController::Instantiate(const std::string& path, Ref<SceneObject> parent) try {
    Adopt(path, *SceneObject::Clone(PopupLazyLoader::RequireTemplate(path), parent ? parent : Ref(Object())));
} catch (...) {
    AnalyticsSDK::LogException("MonthlyPassEventController.InstantiateLazyPopup");
}

Task<> MonthlyPassEventController::Load(std::string path, std::string context) try {
    if (!loading_.insert(path).second) co_return;
    const auto loaded =
        co_await PopupLazyLoader::LoadAndInstantiateAsync(path, Object(), "MonthlyPassEventController." + context);
    loading_.erase(path);
    if (loaded.Success) Adopt(path, *loaded.Content);
} catch (...) {
    AnalyticsSDK::LogException("MonthlyPassEventController." + context + ".Wire");
}

// The hall is large: its picture is drawn in the background, so that the first tap finds it ready.
void MonthlyPassEventController::PreWarmEventPopupTemplate() const {
    const Ref<SceneObject> original = PopupLazyLoader::GetOrLoadTemplate(MonthlyPassEventPopupMapper::Path);
    if (!original) return;
    MonthlyPassThemeUIManager::ApplyTheme(*original, *MonthlyPassThemeManager::CurrentThemeSO(), IsXLVersionRunning());
    Ui::Prepare(*original);
}

void MonthlyPassEventController::ApplyThemeToLoadedPopups() try {
    for (const auto& [path, popup] : popups_)
        if (popup) popup->ApplyTheme();
} catch (...) {
    AnalyticsSDK::LogException("MonthlyPassEventController.ApplyThemeToLoadedPopups");
}
