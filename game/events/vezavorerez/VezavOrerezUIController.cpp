#include "game/events/vezavorerez/VezavOrerezUIController.h"

#include "engine/content/Strings.h"
#include "engine/content/Templates.h"
#include "engine/ui/Image.h"
#include "game/areas/CastleButton.h"
#include "game/content/RequestOutcome.h"
#include "game/dashboard/DashboardToast.h"
#include "game/dashboard/DashboardUI.h"
#include "game/dashboard/notices/NoInternetRetry.h"
#include "game/events/vezavorerez/LeagueReport.h"
#include "game/events/vezavorerez/VezavOrerezAnalytics.h"
#include "game/events/vezavorerez/VezavOrerezButtonController.h"
#include "game/events/vezavorerez/VezavOrerezEventController.h"
#include "game/events/vezavorerez/VezavOrerezEventJoinPopup.h"
#include "game/events/vezavorerez/VezavOrerezEventUserProgress.h"
#include "game/events/vezavorerez/VezavOrerezLeaderboardData.h"
#include "game/events/vezavorerez/VezavOrerezPopup.h"
#include "game/localization/LocalizationData.h"
#include "game/match/LevelDifficultyIndicator.h"
#include "game/playerdata/NetworkData.h"
#include "game/screens/Closing.h"
#include "game/screens/Popups.h"
#include "game/screens/ProcessConfig.h"
#include "game/social/board/LeaderboardFinalReward.h"

COMPONENT(VezavOrerezUIController);

using namespace LeagueReport;

static const Ref<VezavOrerezEventController>& league = VezavOrerezEventController::Instance;

void VezavOrerezUIController::OnStart() {
    league->OnDataRefreshed.Add(this, &VezavOrerezUIController::OnLeaderboardDataRefreshed);
}

void VezavOrerezUIController::OnLeaderboardDataRefreshed(const VezavOrerezLeaderboardData& data) {
    UpdateEventIconUI();
    if (eventLeaderboardPopup) eventLeaderboardPopup->FillData(data);
}

template <class View>
Task<Ref<View>> VezavOrerezUIController::SpawnEventTemplate(std::string address, Ref<SceneObject> parent, const char* caller,
                                                            const char* lack) try {
    const auto loaded = co_await RequestOutcome<TemplateAsset>::Of(address, {.Priority = AddressablesRequestPriority::Critical});
    if (loaded.Error) {
        Fault("VezavOrerezUIController.SpawnEventTemplate", "addressableLoadFailed", address, loaded.Error->Message);
        co_return nullptr;
    }
    const Ref<SceneObject> made = Templates::Make(loaded.Asset->Name, parent);
    if (const Ref<View> view = made->Get<View>()) co_return view;
    Fault(caller, lack, made->Name());
    SceneObject::Destroy(made);
    co_return nullptr;
} catch (...) {
    Failure(caller, address, Presences({{"requestManager", AddressablesRequestManager::Instance}}));
    co_return nullptr;
}

static void LogViewed(const std::string& entryPoint) {
    if (!entryPoint.empty())
        VezavOrerezAnalytics::LogEocPopupViewed(VezavOrerezAnalytics::GetEocVersionIdFromController(), entryPoint);
}

// ---- The icon ----

Task<> VezavOrerezUIController::SpawnEventIconButton() {
    if (EventIconButtonController || isSpawningEventIcon) co_return;
    const Hold spawning(isSpawningEventIcon);
    SetDashboardMode(false);
    EventIconButtonController = co_await SpawnEventTemplate<VezavOrerezButtonController>(
        eventIconTemplate, eventIconSpawnPoint, "VezavOrerezUIController.SpawnEventIconButton", "missingButtonComponent");
    if (!EventIconButtonController) SetDashboardMode(true);
}

void VezavOrerezUIController::DespawnEventIconButton() {
    if (const auto icon = std::exchange(EventIconButtonController, nullptr)) SceneObject::Destroy(icon->Object());
    SetDashboardMode(true);
}

void VezavOrerezUIController::RemoveEventIconAndShowAreaButton() {
    DespawnEventIconButton();
    RefreshDashboardLevelHeader();
}

// The level button stays: it starts the league's levels too.
void VezavOrerezUIController::SetDashboardMode(bool isNormalMode) {
    areaIconContainer->SetActive(isNormalMode);
    eventIconSpawnPoint->SetActive(!isNormalMode);
}

void VezavOrerezUIController::UpdateDoviDadedeButtonState(VezavOrerezButtonState state) {
    if (EventIconButtonController) EventIconButtonController->UpdateEventState(state);
}

void VezavOrerezUIController::UpdateEventIconUI() {
    const auto progress = league->GetUserEventProgress();
    if (!EventIconButtonController || !progress) return;
    EventIconButtonController->SetRankLabel(progress->CurrentRank);
    EventIconButtonController->ShowRankChangeVisual(progress->CurrentRank != progress->LastSeenRank);
}

void VezavOrerezUIController::RefreshDashboardLevelHeader() {
    LevelDifficultyIndicator::Instance->UpdateDashboardDifficultyIndicator();
    DashboardUI::Instance->RefreshLevelHeaderUI();
}

void VezavOrerezUIController::ResolveAreaButtonContent(bool canProgressToNewArea) {
    canProgressToNewArea ? CastleButton::Instance->EnableTaskUnlockUI() : CastleButton::Instance->EnableAreaComingSoonUI();
}

// ---- The invitation ----

Task<bool> VezavOrerezUIController::OpenEventJoinPopup(std::string entryPoint) {
    if (!eventJoinPopup)
        eventJoinPopup = co_await SpawnEventTemplate<VezavOrerezEventJoinPopup>(
            eventJoinPopupTemplate, Object(), "VezavOrerezUIController.OpenEventJoinPopup", "missingPopupComponent");
    if (!eventJoinPopup) co_return false;
    eventJoinPopup->Open();
    LogViewed(entryPoint);
    co_return true;
}

void VezavOrerezUIController::SetEventJoinPopupLoading(bool show) {
    if (eventJoinPopup) eventJoinPopup->ToggleLoading(show);
}

void VezavOrerezUIController::HideEventJoinPopup() {
    if (eventJoinPopup) eventJoinPopup->Hide();
}

void VezavOrerezUIController::CloseEventJoinPopup(std::function<void()> onComplete) {
    if (const auto popup = std::exchange(eventJoinPopup, nullptr)) return popup->Close(std::move(onComplete));
    if (onComplete) onComplete();
}

// ---- The standings ----

Task<bool> VezavOrerezUIController::OpenLeaderboardPopup(std::string entryPoint, std::string previousScreen) {
    while (isSpawningLeaderboard) co_await NextFrame();
    if (!eventLeaderboardPopup) {
        const Hold spawning(isSpawningLeaderboard);
        ProcessConfig::Instance->IsPopupProcessing = true;
        eventLeaderboardPopup = co_await SpawnEventTemplate<VezavOrerezPopup>(
            eventLeaderboardPopupTemplate, Object(), "VezavOrerezUIController.OpenLeaderboardPopup", "MissingComponent");
        ProcessConfig::Instance->IsPopupProcessing = false;
    }
    if (!eventLeaderboardPopup) co_return false;
    eventLeaderboardPopup->previousScreen = std::move(previousScreen);
    Extends::OpenPopup(eventLeaderboardPopup->Object());
    LogViewed(entryPoint);
    co_return true;
}

bool VezavOrerezUIController::CloseLeaderboardPopup() {
    if (!eventLeaderboardPopup) return false;
    const Ref<SceneObject> popup = eventLeaderboardPopup->Object();
    const bool wasOpen = Closing::Pop(popup);
    if (wasOpen) Extends::ClosePopup(popup);
    return wasOpen;
}

void VezavOrerezUIController::OnLeaderboardFetchFailed() {
    if (eventLeaderboardPopup) eventLeaderboardPopup->ShowFetchFailed();
}

void VezavOrerezUIController::CloseTooltipIfOpen() {
    if (eventLeaderboardPopup) eventLeaderboardPopup->CloseTooltipIfOpen();
}

void VezavOrerezUIController::ShowNoInternetPopupWithRetry(std::function<void()> onInternetRestored,
                                                           std::function<void()> onClose) {
    const auto retry = [=] {
        NetworkData::IsInternetConnection() ? onInternetRestored() : ShowNoInternetPopupWithRetry(onInternetRestored, onClose);
    };
    OfferRetryWithoutInternet(retry, {.onClose = onClose, .isReported = false});
}

// ---- The prize ----

void VezavOrerezUIController::TellOfPrize() { Run(DashboardToast::Instance->Show(Strings::Find("text/kl_prize_paid"))); }

Task<bool> VezavOrerezUIController::EnsureFinalRewardLoaded() {
    if (_finalRewardMapper) co_return true;
    const auto loaded = co_await PopupLazyLoader::LoadAndInstantiateAsync(LeaderboardFinalRewardMapper::Path, Object(),
                                                                          "VezavOrerezUIController.EnsureFinalRewardLoaded");
    _finalRewardMapper = loaded.Get<LeaderboardFinalRewardMapper>();
    co_return loaded.Success;
}

Task<> VezavOrerezUIController::ShowEndOfCycleRewardScreen(List<Reward> rewards, Ref<Image> claimGiftboxFromPopup,
                                                           std::function<Payment()> onTapClaimConfirmed) try {
    if (!claimGiftboxFromPopup || !co_await EnsureFinalRewardLoaded()) co_return;
    const Running shown = Run(_finalRewardMapper->Present({rewards, claimGiftboxFromPopup,
                                                           LocalizationData::GetLocalizedString(Localize::KL_REWARD_SCREEN_TITLE),
                                                           onTapClaimConfirmed}));
    CloseLeaderboardPopup();
    co_await shown;
} catch (...) {
    AnalyticsSDK::LogException("VezavOrerezUIController.ShowEndOfCycleRewardScreen");
}
