#include "game/events/monthlypass/MonthlyPassEventController.h"

#include <fmt/format.h>

#include "engine/data/Json.h"
#include "engine/data/Problem.h"
#include "game/analytics/AnalyticsSDK.h"
#include "game/dashboard/autoopen/DashboardAutoOpen.h"
#include "game/device/NotificationConsole.h"
#include "game/device/NotificationIntentData.h"
#include "game/events/EventAnalytics.h"
#include "game/events/EventManager.h"
#include "game/events/HandOff.h"
#include "game/events/monthlypass/MonthlyPassEvent.h"
#include "game/events/monthlypass/MonthlyPassIcon.h"
#include "game/events/monthlypass/MonthlyPassRules.h"
#include "game/events/monthlypass/MonthlyPassThemeManager.h"
#include "game/foundation/DateTimeUtils.h"
#include "game/foundation/constants/AnalyticsEvents.h"
#include "game/foundation/constants/Events.h"
#include "game/foundation/constants/Notifications.h"
#include "game/localization/LocalizationData.h"
#include "game/meta/gifts/LapserGiftV2Helper.h"
#include "game/playerdata/ServerDataConfig.h"
#include "game/playerdata/record/ConstantUpdatedData.h"
#include "game/playerdata/record/LevelEndProgressData.h"
#include "game/screens/ProcessConfig.h"

using enum PopupName;
using Controller = MonthlyPassEventController;
using namespace Constants::AnalyticsEvents;

static void ReportFailure(const char* kingdom) {
    AnalyticsSDK::LogActivityEvent(
        DEV_EXCEPTION_EVENT,
        {.kingdom = kingdom, .phylum = "Exception", .analyticsClass = MessageOf(), .order = AnalyticsSDK::NowText()});
}

// ---- What is due ----

bool Controller::ShouldShowEventStartPopup() const { return monthlyPassEvent && !GetUserEventProgress()->HasSeenEventStartPopup; }

bool Controller::ShouldShowProgression() const {
    if (!monthlyPassEvent || HasEventTimerEnded() || !DashboardAutoOpen::IsAfterLevel()) return false;
    const MonthlyPassEvent& pass = *monthlyPassEvent;
    const bool hasEnoughToClaim =
        MonthlyPassRules::GetNumberOfUnclaimedRewardMilestones(pass) >= pass.GetMinimumUnclaimedRewardsForAutoPopup();
    return hasEnoughToClaim && MonthlyPassRules::IsCoolDownTimerCompleted() && pass.WasPowerupUsedIfConsidered();
}

bool Controller::ShouldShowEventEndPopup() const {
    return HasEventTimerEnded() && !GetUserEventProgress()->HasCollectedUnclaimedRewards;
}

bool Controller::ShouldShowProfileRewardPopup() const {
    const auto run = GetUserEventProgress();
    return run && ((run->HasPurchasedPass && !run->HasGotVipFrame) || (run->HasPurchasedXLPass && !run->HasGotVipXLFrame));
}

bool Controller::ShouldResumeXLTransition() const {
    return monthlyPassEvent && MonthlyPassRules::IsXLOwed(*monthlyPassEvent) && GetUserEventProgress()->HasGotVipXLFrame;
}

namespace {

template <bool (Controller::*Rule)() const>
bool IsDue() {
    return Controller::Instance && (Controller::Instance.Get()->*Rule)();
}

// By the time of its turn, the pass may be over.
bool HasPass() {
    const auto run = Controller::Instance ? Controller::Instance->GetUserEventProgress() : nullptr;
    return run && !run->IsEventOver();
}
bool IsRunning() { return HasPass() && !Controller::Instance->HasEventTimerEnded(); }

template <Task<> (Controller::*Flow)()>
void Begin() {
    if (!HasPass()) return;
    Controller::Instance->Run((Controller::Instance.Get()->*Flow)());
}

void Introduce() {
    if (!IsRunning()) return;
    Begin<&Controller::ShowMonthlyPassStartPopup>();
    Controller::Instance->ScheduleNotificationsForMonthlyPass();
}

void ShowProgression() {
    if (!IsRunning()) return;
    Controller::Instance->OnMonthlyPassIconClickAction(true);
    ProcessConfig::Instance->MonthlyPassAutoPopupPowerUpsAndBoostersCount = 0;
}

bool HasEnded() { return !LapserGiftV2Helper::WasLapserV2Session && IsDue<&Controller::ShouldShowEventEndPopup>(); }

}

ENLIST(PopupCatalogue, {MONTHLY_PASS_STARTED, AutoOpenCatalogue::NeverDue, Introduce});
ENLIST(PopupCatalogue, {MONTHLY_PASS_PROGRESSION, IsDue<&Controller::ShouldShowProgression>, ShowProgression});
ENLIST(PopupCatalogue, {MONTHLY_PASS_ENDED, HasEnded, Begin<&Controller::ShowMonthlyPassEndPopup>});
ENLIST(PopupCatalogue,
       {MONTHLY_PASS_XL_RESUME, IsDue<&Controller::ShouldResumeXLTransition>, Begin<&Controller::ResumeXLTransition>});
ENLIST(PopupCatalogue, {MONTHLY_PASS_VIP_PROFILE_REWARD, IsDue<&Controller::ShouldShowProfileRewardPopup>,
                        Begin<&Controller::ShowProfileRewardPopup>});

// ---- The gems of a won level ----

ENLIST(HandOff::Events,
       {Constants::Event::MonthlyPass::Id, [] { return bool(Controller::Instance); },
        [] { return Controller::Instance->ShowEventProgressOnGameStart(); }, Controller::SkipEventProgressOnGameStart});

Task<> Controller::ShowEventProgressOnGameStart() try {
    const Shared<MonthlyPassEvent> pass = monthlyPassEvent;
    if (!pass || !MonthlyPassRules::HasLevelFor(*pass)) co_return;
    const auto progress = MonthlyPassRules::TakeInLevel(*pass);
    if (progress) {
        for (const int order : progress->BankSteps) EventAnalytics::LogMilestoneCompletedEvent(*pass, order);
        EventAnalytics::LogDooberCollected(*pass, pass->CurrentMilestone().MilestoneRequirementCurrency, progress->Gems, {},
                                           pass->MonthlyPassProgress()->CurrentMilestoneOrder);
        co_await EventIcon->ShowGems(*progress);
    }

    const bool isAtBank = progress ? pass->MonthlyPassProgress()->HasUserCompletedAllMilestones() : pass->IsBonusBankFull();
    const bool isBankNew = progress && !ServerDataConfig::Player().hasSeenBonusBankUnlock;
    if (isAtBank && (isBankNew || MonthlyPassRules::IsBonusBankOfferDue(*pass)))
        DashboardAutoOpen::Instance->AddDelayableEvent(MONTHLY_PASS_PROGRESSION);
} catch (...) {
    AnalyticsSDK::LogException("ShowEventProgressOnGameStart", ToJson(ServerDataConfig::Player().LevelEndProgressData),
                               "wasMonthlyPassActiveAtLevelEnd=True");
}

void Controller::SkipEventProgressOnGameStart() try {
    const Shared<MonthlyPassEvent> pass = EventManager::Instance->GetMonthlyPassEvent();
    if (!pass || !MonthlyPassRules::TakeInLevel(*pass)) return;
    const MonthlyPassEventUserProgress& run = *pass->MonthlyPassProgress();
    AnalyticsSDK::LogActivityEvent(DEV_EVENT, {.kingdom = "SkipEventProgressOnGameStart",
                                               .phylum = "monthly pass",
                                               .analyticsClass = std::to_string(run.CurrentMilestoneOrder),
                                               .order = std::to_string(run.MilestoneRequirementAchieved)});
} catch (...) {
    ReportFailure("SkipEventProgressOnGameStart - Monthly pass");
}

// ---- Reminders ----

static void Remind(DateTime time, Localize title, Localize message, const std::string& passName) {
    using LocalizationData::GetLocalizedString;
    if (DateTime::Now() > time) return;
    const NotificationIntentData intent{.notificationName = NotificationName::MONTHLY_PASS, .titleLocalizeKey = NameOf(title)};
    NotificationConsole::Instance->SendNotificationV2(fmt::format(fmt::runtime(GetLocalizedString(title)), passName),
                                                      GetLocalizedString(message), time, std::nullopt, false, "", "",
                                                      Constants::IconIdentifier::APP_ICON, ToJson(intent), true);
}

void Controller::ScheduleNotificationsForMonthlyPass() const try {
    using enum Localize;
    if (!monthlyPassEvent) return;
    const DateTime end = DateTimeUtils::LastTimestampOfCurrentMonth();
    const TimeSpan afterLunch = TimeSpan::FromHours(13.5);
    const std::string name = MonthlyPassThemeManager::GetCurrentPassName();
    Remind(end.Date().AddDays(-4) + afterLunch, MONTHLY_PASS_3_DAYS_BEFORE_END_NOTIFICATION_TITLE,
           MONTHLY_PASS_3_DAYS_BEFORE_END_NOTIFICATION_MESSAGE, name);
    Remind(end.Date().AddDays(-2) + afterLunch, MONTHLY_PASS_1_DAY_BEFORE_END_NOTIFICATION_TITLE,
           MONTHLY_PASS_1_DAY_BEFORE_END_NOTIFICATION_MESSAGE, name);
    Remind(end + afterLunch, MONTHLY_PASS_1_DAY_AFTER_END_NOTIFICATION_TITLE, MONTHLY_PASS_1_DAY_AFTER_END_NOTIFICATION_MESSAGE,
           MonthlyPassThemeManager::GetNextPassName());
} catch (...) {
    ReportFailure("ScheduleNotificationsForMonthlyPass");
}
