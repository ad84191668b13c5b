#include "game/events/monthlypass/MonthlyPassEventController.h"
#include "engine/data/Problem.h"
#include "game/analytics/AnalyticsSDK.h"
#include "game/dashboard/DashboardUI.h"
#include "game/device/AudioManager.h"
#include "game/events/EventAnalytics.h"
#include "game/events/monthlypass/MonthlyPassEvent.h"
#include "game/events/monthlypass/MonthlyPassIcon.h"
#include "game/events/monthlypass/MonthlyPassOffer.h"
#include "game/events/monthlypass/MonthlyPassRules.h"
#include "game/events/monthlypass/MonthlyPassTrack.h"
#include "game/events/monthlypass/Popups.h"
#include "game/foundation/constants/AnalyticsEvents.h"
#include "game/foundation/constants/AnalyticsWords.h"
#include "game/playerdata/ServerConfig.h"
#include "game/playerdata/ServerDataConfig.h"
#include "game/playerdata/record/ConstantUpdatedData.h"
#include "game/playerdata/record/ServerData.h"
#include "game/rewards/TapPrompt.h"
#include "game/screens/Closing.h"
#include "game/social/look/EventDelegatesManager.h"
#include "game/store/StoreConfig.h"
#include "game/store/StoreUI.h"

using AnalyticsSDK::LogActivityEvent;
using namespace Constants::AnalyticsEvents;
namespace Words = Constants::AnalyticsConstants;
using Constants::AnalyticsConstants::Home::BONUS_BANK, Constants::AnalyticsConstants::Home::SEASON_PASS;
using Controller = MonthlyPassEventController;
using BankPopup = MonthlyPassBonusBankPopupMapper;
using EventPopup = MonthlyPassEventPopupMapper;
using VIPPopup = MonthlyPassVIPPopupMapper;

COMPONENT(MonthlyPassEventController, OnVipPassActivateButtonClick, OnVIPPassPopupPurchaseClicked,
          OnMonthlyPassVIPPopupCloseIconClick, OnBonusBankPopupPurchaseClicked, CloseBonusBankPopup, OpenNewXlStartPopup,
          OnActivateXLClicked, OnMonthlyPassPurchaseVIPPassContinueClick);

static bool IsOpen(const auto& popup) { return popup && popup->IsOpen(); }

// Who has come as far as an offer needs no introduction.
void Controller::MarkIntroductionSeen() {
    ServerDataConfig::Player().hasSeenMonthlyPassFTUI = true;
    MarkEventStartPopupSeen();
    ServerConfig::Instance->SaveLocalData();
}

void Controller::CloseOffers() {
    if (const auto xl = Loaded<MonthlyPassXLPopup>()) xl->Close();
    CloseBonusBankPopup();
    CloseEventVIPPopup();
}

// ---- The VIP pass, or the XL one for who has used that up ----

void Controller::OnVipPassActivateButtonClick() {
    Closing::Click();
    OnMonthlyPassVIPPopupOpen();
}

bool Controller::IsVIPPopupClosed() const {
    const bool isOnItsWay = loading_.contains(VIPPopup::Path) || StoreUI::Instance->IsProcessingViewShown();
    return !isOnItsWay && !IsOpen(Loaded<VIPPopup>());
}

void Controller::OnMonthlyPassVIPPopupOpen() { Run(LoadAndOpenVipPopupAsync(true)); }

Task<> Controller::LoadAndOpenVipPopupAsync(bool mayRetry) {
    if (!monthlyPassEvent || !IsVIPPopupClosed()) co_return;
    try {
        const Ref<VIPPopup> popup = co_await LoadLazyPopup<VIPPopup>();
        const bool isXL = IsEligibleForXLVersion();
        const bool isForSale = GetRemainingSecondsForEvent() > 0 && (isXL || !GetUserEventProgress()->HasPurchasedPass);
        if (!isForSale) co_return CloseEventVIPPopup();
        if (popup && StoreConfig::IsInitialized()) {
            popup->IsXL = isXL;
            popup->ApplyTheme();
            popup->Open();
            co_return AnalyticsSDK::LogUIViewedEvent(popup->Object(),
                                                     {.phylum = Words::Home::PRE_PURCHASE,
                                                      .value = GetRemainingSecondsForEvent(),
                                                      .value2 = GetUserEventProgress()->NumberOfMilestonesCompleted()});
        }
    } catch (...) {
        AnalyticsSDK::LogException("MonthlyPassEventController.ShowVipPopupInner");
    }
    if (mayRetry) FallbackToStoreInitAndRetryVip();
}

void Controller::FallbackToStoreInitAndRetryVip() try {
    StoreUI::Instance->InitializeStore([self = Ref(this)] {
        StoreUI::Instance->ShowProcessingView(false);
        if (self) self->Run(self->LoadAndOpenVipPopupAsync(false));
    });
} catch (...) {
    LogActivityEvent(DEV_EXCEPTION_EVENT, {.kingdom = "OnMonthlyPassVIPPopupOpen",
                                           .phylum = "ShowMonthlyPassStartPopup",
                                           .analyticsClass = MessageOf(),
                                           .order = AnalyticsSDK::NowText()});
}

void Controller::OnVIPPassPopupPurchaseClicked() {
    LogActivityEvent(UI_ACTION, {.kingdom = SEASON_PASS,
                                 .phylum = Words::Home::ACTIVATE,
                                 .value = GetRemainingSecondsForEvent(),
                                 .value2 = GetUserEventProgress()->NumberOfMilestonesCompleted()});
    Closing::Click();
    CloseBonusBankPopup();
    MarkIntroductionSeen();
    MonthlyPassOffer::Buy(Loaded<VIPPopup>()->IsXL);
}

void Controller::OnMonthlyPassVIPPopupCloseIconClick() {
    Closing::Click();
    MarkIntroductionSeen();
    CloseEventVIPPopup();
}

void Controller::CloseEventVIPPopup() {
    if (StoreUI::Instance->Store->IsActive()) DashboardUI::Instance->OnCoinInStore(0);
    if (const auto popup = Loaded<VIPPopup>()) popup->Close();
}

// ---- The same for what is in the bank ----

Task<> Controller::ShowBonusBankPopup() {
    const Shared<MonthlyPassEvent> pass = monthlyPassEvent;
    if (!StoreConfig::IsInitialized() || !MonthlyPassRules::IsBonusBankOfferDue(*pass)) co_return;
    ServerDataConfig::Player().lastSeenBonusBankProgessPopup = pass->BonusBankThreshold();
    if (pass->BonusBankThreshold() == 1) MonthlyPassRules::StartBonusBankPopupCooldownTimer(*pass);

    const Ref<BankPopup> popup = co_await LoadLazyPopup<BankPopup>();
    if (!popup || !IsOpen(Loaded<EventPopup>())) co_return;
    popup->ApplyTheme();
    popup->ShowVipRewardsInMonthlyPass(*pass);
    AudioManager::Instance->OnPopupOpenSound(0.1f);
    co_await popup->Open();
    AnalyticsSDK::LogUIViewedEvent(popup->Object(), {.value2 = pass->BonusBankFill()});
}

void Controller::OnBonusBankPopupPurchaseClicked() {
    LogActivityEvent(UI_ACTION, {.kingdom = BONUS_BANK, .phylum = Words::Home::ACTIVATE});
    Closing::Click();
    MarkIntroductionSeen();
    MonthlyPassOffer::Buy(false);
}

void Controller::CloseBonusBankPopup() {
    if (!IsOpen(Loaded<BankPopup>())) return;
    Closing::CloseSound(0.15f);
    Loaded<BankPopup>()->Close();
}

// ---- The XL pass, from the full bank ----

void Controller::OpenNewXlStartPopup() {
    Closing::Click();
    AudioManager::Instance->OnPopupOpenSound(0);
    const auto popup = InstantiateLazyPopup<MonthlyPassXLPopup>();
    if (!popup) return;
    popup->ApplyTheme();
    popup->Open();
    EventAnalytics::LogXLEventStartViewed(*monthlyPassEvent);
}

void Controller::OnActivateXLClicked() try {
    Closing::Click();
    MonthlyPassOffer::Buy(true);
} catch (...) {
    AnalyticsSDK::LogException("MonthlyPassXLPopup.OnActivateButtonClick");
}

// ---- Bought ----

// The pass opens again at the end.
Task<> Controller::OnPassPurchased() {
    constexpr double untilAllAreClosed = 0.25;
    const RewardShowTime showing;
    CloseOffers();
    if (const auto pass = Loaded<EventPopup>()) pass->Close();
    co_await RealSeconds(untilAllAreClosed);
    co_await ShowProfileRewardPopup();
}

Task<> Controller::ShowProfileRewardPopup() try {
    const auto popup = ShouldShowProfileRewardPopup() ? InstantiateLazyPopup<XlVipPassProfileRewardPopup>() : nullptr;
    if (!popup) co_return;
    const RewardShowTime showing;
    const Shared<MonthlyPassEventUserProgress> run = GetUserEventProgress();
    const bool isXL = run->HasPurchasedXLPass;
    popup->Init(isXL);
    co_await popup->Answer();

    MonthlyPassRules::AddVipAssetToProfileCollection(*run, isXL);
    popup->Close();
    const Ref<EventPopup> pass = Loaded<EventPopup>();
    if (isXL && pass) pass->Close();
    if (!IsOpen(pass)) co_await popup->FlyFrameTo(dashboardFrameParent, Object());
    if (isXL) co_return co_await ResumeXLTransition();
    co_await Seconds(0.3);
    OnMonthlyPassPurchaseVIPPassContinueClick();
} catch (...) {
    AnalyticsSDK::LogException("MonthlyPassEventController.ShowProfileRewardPopup");
}

void Controller::OnMonthlyPassPurchaseVIPPassContinueClick() {
    if (const auto view = Object().GetBelow<MonthlyPassPurchasedVIPMapper>())
        view->Close([view] { SceneObject::Destroy(view->Object()); });
    StoreConfig::Instance->ResetPurchaseProcess();
    if (const auto run = GetUserEventProgress(); !run->HasGotVipFrame)
        MonthlyPassRules::AddVipAssetToProfileCollection(*run, false);
    EventDelegatesManager::PublishProfileUpdate();
    EventIcon->UpdateEventUI(false);

    const Ref<EventPopup> pass = Loaded<EventPopup>();
    if (HasEventTimerEnded()) return;
    if (IsOpen(pass)) {
        pass->Track->SetupEventPopup(monthlyPassEvent);
        pass->Track->UpdateEventBonusBank();
    } else {
        OnMonthlyPassIconClickAction(true);
    }
}
