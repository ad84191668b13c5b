#include "game/ads/GoogleMobileAdsConsentController.h"

#include <charconv>

#include "engine/Engine.h"
#include "engine/data/Preferences.h"
#include "engine/outside/Consent.h"
#include "game/ads/AdPrivacy.h"
#include "game/ads/AppLovinController.h"
#include "game/ads/XMediatorController.h"
#include "game/analytics/AnalyticsSDK.h"
#include "game/analytics/NavigationManager.h"
#include "game/foundation/constants/AnalyticsEvents.h"
#include "game/foundation/constants/AnalyticsWords.h"

COMPONENT(GoogleMobileAdsConsentController);

using Error = GoogleMobileAdsConsentController::Error;
using AnalyticsSDK::LogActivityEvent;
using Constants::AnalyticsConstants::ScreenName::ADMOB_CONSENT, Constants::AnalyticsConstants::ScreenName::PRIVACY_OPTIONS;
namespace Events = Constants::AnalyticsEvents;

static constexpr auto ConsentTimestampKey = "UMP_ConsentTimestamp";
static constexpr int ConsentExpiryDays = 395;

static void LogFormViewed(const char* formName) {
    LogActivityEvent(Events::UI_VIEWED, {.kingdom = formName, .value3 = NavigationManager::PreviousScreen});
}

static void LogUpdateAdmobConsent(const char* formName, bool doNotSell) {
    LogActivityEvent(Events::UI_ACTION, {.kingdom = ADMOB_CONSENT,
                                         .phylum = formName,
                                         .analyticsClass = AdPrivacy::GetConsentStatus(),
                                         .family = AdPrivacy::TextOf(doNotSell)});
}

static void LogFormFailed(const char* operation, const char* what, const std::string& error) {
    LogActivityEvent(Events::DEV_EXCEPTION_EVENT, {.kingdom = std::string("GoogleMobileAdsConsentController.") + operation,
                                                   .phylum = what,
                                                   .analyticsClass = error,
                                                   .order = AnalyticsSDK::NowText()});
}

static Task<> Complete(Task<Error> step, GoogleMobileAdsConsentController::Completion onComplete) {
    const Error error = co_await std::move(step);
    if (onComplete) onComplete(error);
}

// ---- How long a consent holds ----

static bool IsConsentExpired() {
    const std::string stamp = Preferences::GetText(ConsentTimestampKey);
    int64_t given = 0;
    const auto [end, fault] = std::from_chars(stamp.data(), stamp.data() + stamp.size(), given);
    if (fault != std::errc() || end != stamp.data() + stamp.size()) return false;
    return (double(DateTime::UtcNow().ToUnixSeconds()) - double(given)) / 86400 >= ConsentExpiryDays;
}

static void SaveConsentTimestamp() {
    if (Consent::Status() == ConsentStatus::Obtained)
        Preferences::SetText(ConsentTimestampKey, std::to_string(DateTime::UtcNow().ToUnixSeconds()));
}

bool GoogleMobileAdsConsentController::CheckAndResetIfConsentExpired() try {
    if (!IsConsentExpired()) return false;
    LogActivityEvent(Events::DEV_EVENT,
                     {.kingdom = "ConsentExpiry", .phylum = "Consent expired after 13 months", .analyticsClass = "resetting"});
    ResetConsentInformation();
    return true;
} catch (...) {
    AnalyticsSDK::LogException("CheckAndResetIfConsentExpired");
    return false;
}

void GoogleMobileAdsConsentController::ResetConsentInformation() try {
    Consent::Reset();
    Preferences::Delete(ConsentTimestampKey);
    UpdatePrivacyButton();
} catch (...) {
    AnalyticsSDK::LogException("ResetConsentInformation");
}

// ---- The first form ----

bool GoogleMobileAdsConsentController::CanRequestAds() { return Consent::CanRequestAds(); }

void GoogleMobileAdsConsentController::GatherConsent(Completion onComplete) { Run(Complete(Gather(), std::move(onComplete))); }

Task<Error> GoogleMobileAdsConsentController::Gather() {
    Error error;
    try {
        error = co_await Consent::Update();
    } catch (...) {
        AnalyticsSDK::LogException("GatherConsent");
        co_return "Consent setup error";
    }
    try {
        UpdatePrivacyButton();
        if (error || CanRequestAds()) co_return error;
        if (Engine::IsPaused()) co_await Until([] { return !Engine::IsPaused(); });
        co_return co_await ShowConsentFormIfRequired();
    } catch (...) {
        AnalyticsSDK::LogException("ConsentInformation.Update.Callback");
        co_return "Consent update error";
    }
}

Task<Error> GoogleMobileAdsConsentController::ShowConsentFormIfRequired() try {
    const Error error = co_await Consent::ShowFormIfRequired();
    UpdatePrivacyButton();
    if (error) {
        LogFormFailed("GatherConsent", "Failed to show admob consent", *error);
        co_return error;
    }
    LogFormViewed(ADMOB_CONSENT);
    // What was kept may be the answer of 13 months ago.
    LogUpdateAdmobConsent(ADMOB_CONSENT, AdPrivacy::ResolveDoNotSell(true));
    SaveConsentTimestamp();
    co_return std::nullopt;
} catch (...) {
    AnalyticsSDK::LogException("ConsentForm.LoadAndShowConsentFormIfRequired");
    co_return "Consent form error";
}

// ---- The button in the settings, and its form ----

void GoogleMobileAdsConsentController::IsPrivacyOptionsRequired(Ref<SceneObject> privacyOptionsButton) {
    privacyOptionsButton_ = std::move(privacyOptionsButton);
    if (isPrivacyOptionsRequiredCached) return UpdatePrivacyButton();
    Run(UpdateForPrivacyButton());
}

Task<> GoogleMobileAdsConsentController::UpdateForPrivacyButton() {
    co_await Consent::Update();
    isPrivacyOptionsRequiredCached = true;
    UpdatePrivacyButton();
}

void GoogleMobileAdsConsentController::OnFrame() try {
    if (!std::exchange(needsPrivacyButtonUpdate, false) || Engine::IsPaused() || !privacyOptionsButton_) return;
    privacyOptionsButton_->SetActive(Consent::PrivacyOptions() == PrivacyOptionsRequirement::Required);
} catch (...) {
    AnalyticsSDK::LogException("UpdatePrivacyButtonOnMainThread");
}

void GoogleMobileAdsConsentController::EnsureConsentInfoUpdatedThenShowPrivacyForm(Completion onComplete) {
    Run(Complete(WaitAndShowPrivacyForm(), std::move(onComplete)));
}

Task<Error> GoogleMobileAdsConsentController::WaitAndShowPrivacyForm() {
    constexpr int mostRetries = 5;
    for (int retry = 0;; ++retry) {
        co_await Seconds(0.5 + 0.2 * retry);
        const Error error = co_await ShowPrivacyOptionsForm();
        const auto says = [&](const char* words) { return error && error->find(words) != std::string::npos; };
        if (retry == mostRetries || !(says("being loaded") || says("loading"))) co_return error;
    }
}

Task<Error> GoogleMobileAdsConsentController::ShowPrivacyOptionsForm() {
    Error error;
    try {
        error = co_await Consent::ShowPrivacyOptionsForm();
    } catch (...) {
        AnalyticsSDK::LogException("ShowPrivacyOptionsForm");
        co_return "Privacy form setup error";
    }
    try {
        UpdatePrivacyButton();
        if (error) {
            LogFormFailed("ShowPrivacyOptionsForm", "Failed to show admob privacy options", *error);
            co_return "ShowPrivacyOptionsForm: " + *error;
        }
        LogFormViewed(PRIVACY_OPTIONS);
        if (AppLovinController::Instance) AppLovinController::Instance->RefreshDoNotSellFromCmp();
        if (XMediatorController::Instance) XMediatorController::Instance->RefreshConsent();
        LogUpdateAdmobConsent(PRIVACY_OPTIONS, AppLovinController::GetDoNotSell());
        co_return std::nullopt;
    } catch (...) {
        AnalyticsSDK::LogException("ShowPrivacyOptionsForm.Callback");
        co_return "Privacy form error";
    }
}
