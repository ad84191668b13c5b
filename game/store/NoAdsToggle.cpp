#include "game/store/NoAdsToggle.h"

#include <fmt/format.h>

#include "engine/ui/Choice.h"
#include "game/analytics/AnalyticsSDK.h"
#include "game/device/AudioManager.h"
#include "game/experiments/ExperimentHelper.h"
#include "game/foundation/Enlist.h"
#include "game/foundation/UnbiasedTime.h"
#include "game/foundation/constants/AnalyticsEvents.h"
#include "game/foundation/constants/AnalyticsWords.h"
#include "game/localization/LocalizationData.h"
#include "game/playerdata/ServerDataConfig.h"
#include "game/playerdata/record/ConstantUpdatedData.h"
#include "game/rewards/TimedPeriod.h"
#include "game/screens/ProcessConfig.h"
#include "game/specials/train/TrainLevel.h"
#include "game/store/LifetimeNoAdsPopup.h"
#include "game/store/NoAdsOfferManager.h"
#include "game/widgets/Tooltip.h"

using namespace NoAdsBenefitService;
using LocalizationData::GetLocalizedString;
namespace Events = Constants::AnalyticsEvents;
namespace Words = Constants::AnalyticsConstants;

COMPONENT(NoAdsToggle, OnToggleTap);

ENLIST(UnbiasedTime::TimersShown, [] { return NoAdsToggle::Instance && NoAdsToggle::Instance->IsFeatureEnabled(); });

// ---- What the player has ----

NoAdsBenefitType NoAdsBenefitService::GetBenefitType() {
    if (ServerDataConfig::Player().hasPurchasedNoAdsPack) return NoAdsBenefitType::Lifetime;
    return TimedPeriod::NoAds.IsOn() && !TimedPeriod::NoAds.IsOver() ? NoAdsBenefitType::Timed : NoAdsBenefitType::None;
}

TimeSpan NoAdsBenefitService::GetTimedBenefitRemainingTime() {
    return TimeSpan::FromSeconds(std::max(0, TimedPeriod::NoAds.SecondsLeft()));
}

std::string NoAdsBenefitService::FormatDuration(TimeSpan time) {
    using enum Localize;
    const auto of = [](int count, Localize unit) { return std::to_string(count) + GetLocalizedString(unit); };
    if (time.Days() >= 1) return of(time.Days(), TIME_DAY) + " " + of(time.Hours(), TIME_HOUR);
    if (time.Hours() >= 1) return of(time.Hours(), TIME_HOUR) + " " + of(time.Minutes(), TIME_MINUTE);
    return of(std::max(1, time.Minutes()), TIME_MINUTE);
}

// ---- The switch ----

void NoAdsToggle::OnCreate() {
    if (Instance) return SceneObject::Destroy(Object());
    Instance = this;
    UnbiasedTime::OnTimeUpdate.Add(this, &NoAdsToggle::OnTimeUpdate);
}

void NoAdsToggle::Initialize() try {
    isFeatureEnabled_ = ExperimentHelper::IsNoAdsToggleEnabled();
    ShouldShow = isFeatureEnabled_ && ServerDataConfig::CurrentLevelIndex() >= ExperimentHelper::GetNoAdsToggleUnlockLevel() &&
                 !TrainLevel::IsCurrentLevelTrainLevel();
    ShouldShow ? Show() : Hide();
} catch (...) {
    AnalyticsSDK::LogException("NoAdsToggle.Initialize");
    Hide();
}

void NoAdsToggle::Show() {
    if (!ShouldShow) return;
    toggleContainer->SetActive(true);
    UpdateToggleState();
}

void NoAdsToggle::Hide() { toggleContainer->SetActive(false); }

void NoAdsToggle::DismissAllNoAdsUI() {
    lifetimeNoAdsPopup->CloseOfferPopup();
    if (NoAdsOfferManager::Instance) NoAdsOfferManager::Instance->CloseOfferPopup();
    Hide();
}

void NoAdsToggle::UpdateToggleState() {
    toggleState->Show(GetBenefitType() == NoAdsBenefitType::None ? "toggleOnState" : "toggleOffState");
}

void NoAdsToggle::OnTimeUpdate() {
    if (!toggleContainer->IsActive()) return;
    UpdateToggleState();
    if (!tooltipObject->IsShown()) return;
    GetBenefitType() == NoAdsBenefitType::None ? tooltipObject->Hide() : WriteTooltip();
}

void NoAdsToggle::WriteTooltip() {
    tooltipObject->SetWords(GetBenefitType() == NoAdsBenefitType::Lifetime
                                ? GetLocalizedString(Localize::NO_ADS_TOGGLE_TOOLTIP_FOREVER)
                                : fmt::format(fmt::runtime(GetLocalizedString(Localize::NO_ADS_TOGGLE_TOOLTIP_TIMED)),
                                              FormatDuration(GetTimedBenefitRemainingTime())));
}

// ---- A tap ----

static void LogToggleTap(const char* adsAre, const char* detail) {
    AnalyticsSDK::LogActivityEvent(
        Events::UI_ACTION, {.kingdom = Words::NO_ADS_TOGGLE, .phylum = Words::TAP, .analyticsClass = adsAre, .value3 = detail});
}

static void LogTooltipViewed(bool isLifetime) {
    const auto hours = isLifetime ? std::optional<int>() : int(GetTimedBenefitRemainingTime().TotalHours());
    AnalyticsSDK::LogActivityEvent(Events::UI_VIEWED, {.kingdom = Words::NO_ADS_TOGGLE,
                                                       .phylum = Words::TOOLTIP,
                                                       .analyticsClass = isLifetime ? Words::LIFETIME : Words::TIMED,
                                                       .value = hours});
}

void NoAdsToggle::OnToggleTap() {
    if (ProcessConfig::IsBusy()) return;
    AudioManager::Instance->OnButtonClick();
    const NoAdsBenefitType benefit = GetBenefitType();
    if (benefit == NoAdsBenefitType::None) {
        const Ref<NoAdsOfferManager>& offer = NoAdsOfferManager::Instance;
        const bool isTimedOfferAvailable = ExperimentHelper::IsNoAdsOfferApplicable() && offer && offer->IsOfferRunning();
        LogToggleTap(Words::ON, isTimedOfferAvailable ? Words::TIMED_OFFER : Words::LIFETIME);
        return isTimedOfferAvailable ? offer->OpenOfferPopup(false) : lifetimeNoAdsPopup->Open();
    }
    const bool isLifetime = benefit == NoAdsBenefitType::Lifetime;
    LogToggleTap(Words::OFF, isLifetime ? Words::LIFETIME_BENEFIT : Words::TIMED_BENEFIT);
    WriteTooltip();
    tooltipObject->Toggle();
    if (tooltipObject->IsShown()) LogTooltipViewed(isLifetime);
}

void NoAdsToggle::CloseLifetimePopup() { lifetimeNoAdsPopup->CloseOfferPopup(); }

void NoAdsToggle::OnPurchaseSuccess() {
    UpdateToggleState();
    CloseLifetimePopup();
}
