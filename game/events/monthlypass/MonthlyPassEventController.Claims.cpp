#include "game/events/monthlypass/MonthlyPassEventController.h"
#include "engine/ui/Text.h"
#include "game/analytics/AnalyticsSDK.h"
#include "game/device/AudioManager.h"
#include "game/events/EventAnalytics.h"
#include "game/events/monthlypass/MonthlyPassEvent.h"
#include "game/events/monthlypass/MonthlyPassIcon.h"
#include "game/events/monthlypass/MonthlyPassRules.h"
#include "game/events/monthlypass/MonthlyPassThemeManager.h"
#include "game/events/monthlypass/Popups.h"
#include "game/events/stamps/StampCollectionRewardController.h"
#include "game/foundation/constants/AnalyticsEvents.h"
#include "game/foundation/constants/AnalyticsWords.h"
#include "game/rewards/RewardCell.h"
#include "game/rewards/Shows.h"
#include "game/rewards/TapPrompt.h"
#include "game/store/StoreConfig.h"

using Constants::AnalyticsConstants::Home::SEASON_PASS;
using Controller = MonthlyPassEventController;

List<Milestone> Controller::GetListOfUnclaimedRewards() const {
    return MonthlyPassRules::GetListOfUnclaimedRewards(*monthlyPassEvent);
}
void Controller::MarkUserHasClaimedRewards() { GetUserEventProgress()->MarkUserHasClaimedRewards(); }

// ---- The two reasons to pay out ----

Task<> Controller::ShowMonthlyPassEndPopup() try {
    LogTimeComplete();
    const auto popup = InstantiateLazyPopup<MonthlyPassEndPopupMapper>();
    if (!popup) co_return;
    const std::string cycle = EventAnalytics::GetEventCycleCountInfo(*monthlyPassEvent);
    AudioManager::Instance->OnPopupOpenSound(0);
    popup->Open();
    AnalyticsSDK::LogUIViewedEvent(popup->Object(), {.phylum = SEASON_PASS, .order = cycle});
    co_await popup->Answer();

    const RewardShowTime showing;
    AnalyticsSDK::LogActivityEvent(Constants::AnalyticsEvents::UI_ACTION,
                                   {.kingdom = Constants::AnalyticsConstants::Home::EVENT_END,
                                    .order = cycle,
                                    .value2 = GetUserEventProgress()->NumberOfMilestonesCompleted()});
    co_await popup->Close();
    EventIcon->Hide();
    co_await PayOut();
} catch (...) {
    AnalyticsSDK::LogException("MonthlyPassEventController.ShowMonthlyPassEndPopup");
}

// When the month has ended meanwhile, its end pays out.
Task<> Controller::ResumeXLTransition() try {
    if (ShouldResumeXLTransition()) co_await PayOut();
} catch (...) {
    AnalyticsSDK::LogException("MonthlyPassEventController.ResumeXLTransition");
}

// The bank, then the track. A game that is ended in between finds the rest still due.
Task<> Controller::PayOut() {
    const RewardShowTime showing;
    const Shared<MonthlyPassEvent> pass = monthlyPassEvent;
    const bool wasXL = IsXLVersionRunning();
    if (pass->MonthlyPassProgress()->ShouldShowVault() && !co_await OpenBonusBankVaultPopup()) co_return;

    if (const Payment paid = MonthlyPassRules::CloseTrack(*pass); !paid.Rewards().empty())
        co_await OpenUnclaimedRewardsPopup(paid, wasXL);
    if (pass->UserProgress->IsEventOver()) {
        DisableEvent();
        co_return;
    }
    StoreConfig::Instance->ResetPurchaseProcess();
    co_await SetUp();
    OnMonthlyPassIconClickAction(true);
}

// ---- The vault ----

Task<bool> Controller::OpenBonusBankVaultPopup() {
    const auto vault = co_await LoadLazyPopup<MonthlyPassVaultPopupMapper>();
    if (!vault) co_return false;
    vault->CoinsText->SetText(std::to_string(GetUserEventProgress()->TotalCoinsCollectedInBonusBank));
    vault->Object().SetActive(true);
    AudioManager::Instance->PlayVaultOpenSound();
    co_await vault->Answer();

    SceneObject::Destroy(vault->Object());
    co_await AnimateCoinsToHUDForRewards(MonthlyPassRules::ClaimBonusBank(*monthlyPassEvent), nullptr, 0.4f);
    co_return true;
}

// ---- What was reached and not claimed ----

Task<> Controller::OpenUnclaimedRewardsPopup(Payment paid, bool isXL) {
    constexpr float cellSize = 160;
    const auto popup = InstantiateLazyPopup<MonthlyPassUnclaimedPopupMapper>();
    if (!popup) co_return;
    popup->IsXL = isXL;
    popup->ApplyTheme();
    for (const Reward& reward : paid.Rewards()) {
        const Ref<SceneObject> panel = RewardHelper::IsTimedReward(reward.Name)               ? popup->TimedPanel
                                       : RewardHelper::IsRewardTypeStampEnvelope(reward.Name) ? popup->EnvelopePanel
                                                                                              : popup->ItemPanel;
        panel->SetActive(true);
        RewardCell::Make(reward, panel, RewardCell::Label::OneUnit, cellSize);
    }
    AudioManager::Instance->PlayRewardScreenOpenSound();
    const Running opening = popup->Open();
    AnalyticsSDK::LogUIViewedEvent(
        popup->Object(),
        {.phylum = SEASON_PASS, .value = popup->ItemPanel->ChildCount(), .value2 = popup->TimedPanel->ChildCount()});
    co_await opening;
    co_await popup->Answer();

    // The rewards stay where they are while the popup goes, and fly from there.
    const Ref<SceneObject> cells = popup->Panels;
    cells->SetParent(Object());
    popup->Close([gone = Ref(popup->Object())] { SceneObject::Destroy(gone); });
    co_await Seconds(2);
    const Running flights = AnimateRewardsToHUD(paid, cells);
    SceneObject::Destroy(cells);
    co_await flights;
    co_await StampCollectionRewardController::OpenEnvelopesAmong(paid.Rewards());
}

// ---- Envelopes that were claimed before there was an album for them ----

void Controller::CheckForMissedEnvelopeRewards() try {
    if (monthlyPassEvent && MonthlyPassRules::HasMissedEnvelopeRewards(*monthlyPassEvent))
        GetUserEventProgress()->ShouldShowPendingEnvelopeRewardsFromNextLoad = true;
} catch (...) {
    AnalyticsSDK::LogException("MonthlyPassEventController.CheckForMissedEnvelopeRewards");
}

void Controller::GrantPendingEnvelopeRewards() try {
    MonthlyPassRules::GrantPendingEnvelopeRewards(*monthlyPassEvent);
    const Ref<StampCollectionRewardController> stamps = StampCollectionRewardController::Instance;
    if (!stamps || !stamps->ShouldShowRewards()) return;
    stamps->SetupMonthlyPassRewardsScreen(MonthlyPassThemeManager::GetCurrentPassName());
    stamps->ShowReward();
} catch (...) {
    AnalyticsSDK::LogException("MonthlyPassEventController.GrantPendingEnvelopeRewards");
}
