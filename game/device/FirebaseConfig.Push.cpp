/*
 * Brings the Firebase services up and handles what depends on them: user ids, consent and push
 * messages. Init starts a coroutine that awaits the dependency check and then runs
 * OnDependenciesChecked, where collection is turned on and IsFirebaseInitialized is set. Coming
 * back from a pause calls Init again, which does nothing once that flag is true. Consent given too
 * early is stored and applied when the services are up, while early calls for user ids do nothing.
 * Incoming tokens are kept and handed to AppsFlyer, and push messages are parsed and logged as
 * received.
 */
#include "game/playerdata/FirebaseConfig.h"

#include "engine/data/Json.h"
#include "engine/data/Preferences.h"
#include "game/analytics/AnalyticsSDK.h"
#include "game/analytics/AppsFlyerManager.h"
#include "game/analytics/GameAnalyticsConfig.h"
#include "game/device/NotificationManager.h"
#include "game/foundation/StaticData.h"
#include "game/foundation/constants/AdNetworks.h"
#include "game/foundation/constants/AnalyticsEvents.h"
#include "game/foundation/constants/AnalyticsWords.h"
#include "game/playerdata/PushNotificationData.h"
#include "game/playerdata/ServerConfig.h"

using namespace Constants;
using PushMessages::Status;

static void Report(const char* event, const char* phylum, const std::string& what, const std::string& order) {
    AnalyticsSDK::LogActivityEvent(event, {.kingdom = "InitFirebase", .phylum = phylum, .analyticsClass = what, .order = order});
}

static const char* NameOf(Status status) {
    switch (status) {
        case Status::Available: return "Available";
        case Status::UnavailableDisabled: return "UnavailableDisabled";
        case Status::UnavailableInvalid: return "UnavailableInvalid";
        case Status::UnavailableMissing: return "UnavailableMissing";
        case Status::UnavailablePermission: return "UnavailablePermission";
        case Status::UnavailableOther: return "UnavailableOther";
    }
    // Reached only by a value outside the listed ones; having no default lets a compiler warn
    // about a status left out.
    return "";
}

// ---- Bringing the services up ----

void FirebaseConfig::Init() {
    if (!IsFirebaseInitialized) InitFirebase();
}

void FirebaseConfig::OnPause(bool paused) {
    IsAppPaused = paused;
    if (!paused) Init();
}

void FirebaseConfig::InitFirebase() {
    // Init can be called again while the check is still awaited, and the held task keeps a second
    // one from starting beside it.
    if (!initializing_) initializing_ = Start(CheckDependencies());
}

Task<> FirebaseConfig::CheckDependencies() {
    const int64_t startTime = AnalyticsSDK::Now();
    auto elapsed = [startTime] { return AnalyticsSDK::Now() - startTime; };
    // Tells the two failures apart: an exception from the check itself is reported with the
    // elapsed time, one from the steps after it with the status that the check had given.
    bool isChecked = false;
    try {
        dependencyStatus = co_await PushMessages::CheckAndFixDependencies();
        isChecked = true;
        OnDependenciesChecked(startTime);
    } catch (const std::exception& problem) {
        if (isChecked)
            AnalyticsSDK::LogActivityEvent(AnalyticsEvents::DEV_EXCEPTION_EVENT, {.kingdom = "InitFirebase",
                                                                                  .phylum = "CallbackException",
                                                                                  .analyticsClass = problem.what(),
                                                                                  .order = NameOf(dependencyStatus),
                                                                                  .family = AnalyticsSDK::NowText()});
        else
            Report(AnalyticsEvents::DEV_EXCEPTION_EVENT, "TaskFaulted", problem.what(), std::to_string(elapsed()));
    }
    // Comes after the try block, so the duration is reported for failed checks too.
    AnalyticsSDK::LogActivityEvent(
        AnalyticsEvents::DEV_EVENT,
        {.kingdom = AnalyticsConstants::SPLASH_TIMING, .phylum = "FirebaseConfig.Init", .value2 = static_cast<float>(elapsed())});
}

void FirebaseConfig::OnDependenciesChecked(int64_t startTime) {
    const std::string elapsed = std::to_string(AnalyticsSDK::Now() - startTime);
    if (dependencyStatus != Status::Available)
        return Report(AnalyticsEvents::DEV_EVENT, NameOf(dependencyStatus), "Firebase Initializ failed", elapsed);
    if (IsAppPaused) return;  // it begins again when the player is back

    PushMessages::SetCollectionEnabled(true);
    // Has to be set before the user ids are passed on below, as both of those methods do nothing
    // while it is false.
    IsFirebaseInitialized = true;
    // The exchange empties the stored choice as it is taken, so it is applied once.
    if (pendingConsentGranted_) ApplyConsent(*std::exchange(pendingConsentGranted_, std::nullopt));
    Report(AnalyticsEvents::DEV_EVENT, "Info", "Firebase Initialized", elapsed);
    SetCrashlyticsUserId(AnalyticsSDK::GetInstallationId());
    SetFirebaseUserId();
    Start(ServerConfig::Instance->SaveFCMToken());
    GameAnalyticsConfig::LogActivityEvent(AnalyticsEvents::SESSION_START);
}

void FirebaseConfig::SetCrashlyticsUserId(const std::string& userId) {
    if (IsFirebaseInitialized && !userId.empty()) PushMessages::SetCrashReportUserId(userId);
}

void FirebaseConfig::SetFirebaseUserId() {
    if (IsFirebaseInitialized && Preferences::Has(StaticData::UserUniqueID))
        PushMessages::SetUserId(Preferences::GetText(StaticData::UserUniqueID));
}

// ---- Consent ----

void FirebaseConfig::SyncFirebaseAnalyticsConsent(bool granted) {
    // Before the services are up only the latest choice is kept: granted and then denied leaves
    // denied.
    if (IsFirebaseInitialized)
        ApplyConsent(granted);
    else
        pendingConsentGranted_ = granted;
}

// Exceptions end here as a report, so a consent that fails during start-up doesn't keep
// OnDependenciesChecked from going on to the user ids and the token.
void FirebaseConfig::ApplyConsent(bool granted) try {
    PushMessages::SetConsent(granted);
    AnalyticsSDK::LogActivityEvent(
        AnalyticsEvents::DEV_EVENT,
        {.kingdom = "ApplyConsentToFirebase", .phylum = granted ? "Granted" : "Denied", .analyticsClass = "ConsentModeV2"});
} catch (const std::exception& problem) {
    AnalyticsSDK::LogActivityEvent(AnalyticsEvents::DEV_EXCEPTION_EVENT, {.kingdom = "ApplyAnalyticsConsent",
                                                                          .phylum = "Exception",
                                                                          .analyticsClass = problem.what(),
                                                                          .order = granted ? "True" : "False"});
}

// ---- Push messages ----

void FirebaseConfig::OnTokenReceived(const std::string& token) {
    FCMToken = token;
    // The token is already stored at this point, so a failure in AppsFlyer costs only the
    // hand-over.
    try {
        if (AppsFlyerManager::Instance) AppsFlyerManager::Instance->SetUninstallFCMToken(token);
    } catch (...) {
        AnalyticsSDK::LogException("FirebaseConfig.OnTokenReceived", "SetUninstallFCMToken");
    }
}

void FirebaseConfig::OnMessageReceived(const PushMessages::Message& message) {
    const auto data = message.Data.find("data");
    if (message.Data.contains(Appsflyer::UNINSTALL_PUSH_KEY) || data == message.Data.end()) return;
    PushNotificationData push;
    try {
        FromJson(data->second, push);
    } catch (const BadJson& problem) {
        return AnalyticsSDK::LogException(problem, "FirebaseConfig.OnMessageReceived");
    }
    // The title and body inside the JSON win; those of the message itself only fill gaps.
    if (push.title.empty()) push.title = message.Title;
    if (push.body.empty()) push.body = message.Body;
    if (NotificationManager::LastProcessedPushId != push.id)
        NotificationManager::LogPush(AnalyticsConstants::Notification::RECEIVED, push);
}
