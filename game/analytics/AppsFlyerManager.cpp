/*
 * Sends what the player does to the attribution service and keeps what the service finds out about
 * the install. Ordinary events go through SendEvent, which queues them until Setup has started the
 * service; one-time events go through SendOnce, which doesn't queue and sets a flag in the
 * preferences after sending. The retention check needs both a started service and a set clock, so
 * it runs from Setup and again at session start, and whichever comes later does the work. The push
 * token waits for the service in the same way.
 */
#include "game/analytics/AppsFlyerManager.h"

#include <fmt/format.h>

#include "engine/data/Json.h"
#include "engine/data/Preferences.h"
#include "engine/outside/Attribution.h"
#include "game/analytics/AnalyticsSDK.Extras.h"
#include "game/analytics/SessionManager.h"
#include "game/experiments/ABTestHelper.h"
#include "game/foundation/Extensions.h"
#include "game/foundation/GameClock.h"
#include "game/foundation/Persist.h"
#include "game/foundation/StaticData.h"
#include "game/foundation/constants/AdNetworks.h"
#include "game/foundation/constants/AnalyticsEvents.h"
#include "game/foundation/constants/AnalyticsWords.h"
#include "game/foundation/constants/PreferenceKeys.h"
#include "game/foundation/constants/Server.h"
#include "game/localization/LocalizationManager.h"
#include "game/playerdata/FirebaseConfig.h"

COMPONENT(AppsFlyerManager);

namespace Events = Constants::AnalyticsEvents;
namespace Words = Constants::AnalyticsConstants;
namespace Keys = Constants::PlayerPrefsKeys;
namespace Conversions = Constants::Appsflyer::Events;
using AnalyticsSDK::LogActivityEvent;

namespace {

// The player is still there on one of these days after the first.
struct Retention {
    // Both ends count, in calendar days since the first launch, which is day 0.
    int FirstDay, LastDay;
    const char* FlagKey;
    const char* Event;
};
// Rows may overlap, and each has its own flag: day 14 fits both 14 to 14 and 8 to 14, so two
// events go out, while day 13 fits only 8 to 14. Days 0 and 1 fit none.
constexpr Retention Retentions[] = {
    {14, 14, Keys::HAS_SENT_D14_RETAINED_EVENT, Conversions::D14_RETAINED},
    {30, 30, Keys::HAS_SENT_D30_RETAINED_EVENT, Conversions::D30_RETAINED},
    {2, 3, Keys::HAS_SENT_D2_D3_RETAINED_EVENT, Conversions::D2_D3_RETAINED},
    {4, 7, Keys::HAS_SENT_D4_D7_RETAINED_EVENT, Conversions::D4_D7_RETAINED},
    {8, 14, Keys::HAS_SENT_D8_D14_RETAINED_EVENT, Conversions::D8_D14_RETAINED},
    {15, 21, Keys::HAS_SENT_D15_D21_RETAINED_EVENT, Conversions::D15_D21_RETAINED},
    {22, 30, Keys::HAS_SENT_D22_D30_RETAINED_EVENT, Conversions::D22_D30_RETAINED},
};

// The player has got this far within so many hours.
struct LevelMilestone {
    int Level;
    const char* Event;
    // Measured from the first launch and from the sign-up alike; the limit itself still counts.
    int Hours;
};
constexpr LevelMilestone LevelMilestones[] = {
    {25, Conversions::TWENTY_FIVE_LEVELS_COMPLETE, 24},
    {40, Conversions::FORTY_LEVELS_COMPLETE, 48},
    {60, Conversions::SIXTY_LEVELS_COMPLETE, 72},
    {80, Conversions::EIGHTY_LEVELS_COMPLETE, 96},
};

// Handed to Extensions::TrimToMaxLength for the failure event; the log entry gets the error whole.
constexpr int LongestConversionError = 80;

}

void AppsFlyerManager::OnCreate() {
    // An object that Persist turns down is destroyed before it subscribes, so none of the handlers
    // below is attached to it.
    if (!Persist(*this)) return SceneObject::Destroy(Object());
    Attribution::OnConversionDataSuccess.Add(this, &AppsFlyerManager::onConversionDataSuccess);
    Attribution::OnConversionDataFail.Add(this, &AppsFlyerManager::onConversionDataFail);
    Attribution::OnAppOpenAttribution.Add(this, &AppsFlyerManager::onAppOpenAttribution);
    Attribution::OnAppOpenAttributionFailure.Add(this, &AppsFlyerManager::onAppOpenAttributionFailure);
    // The service usually starts while the login is still under way, before the game's clock knows the day.
    SessionManager::OnSessionStarted.Add(this, [this](bool, int) { CheckRetentionEvents(); });
}

// ---- Starting the service ----

static void setCustomerUserId(const std::string& id) {
    // An empty id is not handed over, but it is still reported, under the event for failure.
    if (!id.empty()) Attribution::SetCustomerUserId(id);
    LogActivityEvent(id.empty() ? Events::FAILED_TO_SET_APPSFLYER_CUSTOMER_ID : Events::SET_APPSFLYER_CUSTOMER_ID,
                     {.kingdom = id});
}

void AppsFlyerManager::Setup() {
    Attribution::Init(Constants::Appsflyer::devKey(), Constants::App::APPLE_APP_ID);
    Attribution::StartMeasuring();
    // Has to be set before the calls below: the retention check and the uninstall token send
    // nothing while it is false. The user id comes ahead of the waiting events, so they go out
    // after it is set.
    hasAppsFlyerStarted = true;
    setCustomerUserId(AnalyticsSDK::GetInstallationId());
    SendPendingListEvents();
    LogActivityEvent(Events::APPSFLYER_ID, {.kingdom = Attribution::DeviceId()});
    CheckRetentionEvents();
    RegisterUninstallMeasurement();
}

void AppsFlyerManager::AskForATTPermission(std::function<void()> onComplete) {
    try {
        // The callback runs within this call. What it throws is logged and goes no further, so the
        // preference below is written either way.
        if (onComplete) onComplete();
    } catch (...) {
        AnalyticsSDK::LogException("AppsFlyerManager.AskForATTPermission");
    }
    Preferences::SetInt(Keys::SEEN_ATT_POPUP, 1);
}

void AppsFlyerManager::LogAttPromptViewed() {
    LogActivityEvent(Events::UI_VIEWED,
                     {.kingdom = Words::ScreenName::ATT_PROMPT, .analyticsClass = Constants::App::Platform::IOS});
}

void AppsFlyerManager::SetDeviceLanguage() try {
    if (LocalizationManager::Instance) LocalizationManager::Instance->SetAppsFlyerDeviceLanguage();
} catch (...) {
    AnalyticsSDK::LogException("AppsFlyerManager.SetDeviceLanguage");
}

void AppsFlyerManager::RegisterUninstallMeasurement() {
    // A token already given through SetUninstallFCMToken wins; the one in FirebaseConfig is only a
    // fallback.
    if (pendingUninstallFcmToken_.empty() && FirebaseConfig::Instance)
        pendingUninstallFcmToken_ = FirebaseConfig::Instance->FCMToken;
    FlushUninstallFCMToken();
}

void AppsFlyerManager::SetUninstallFCMToken(const std::string& token) {
    if (token.empty()) return;
    pendingUninstallFcmToken_ = token;
    FlushUninstallFCMToken();
}

void AppsFlyerManager::FlushUninstallFCMToken() try {
    // The last token sent is kept in memory only, so a new run sends the same token again, while a
    // repeat within the run is skipped.
    const bool isNew = !pendingUninstallFcmToken_.empty() && pendingUninstallFcmToken_ != lastSentUninstallFcmToken_;
    if (!hasAppsFlyerStarted || !isNew) return;
    Attribution::SetUninstallToken(pendingUninstallFcmToken_);
    // Noted only after the call returns: if it throws, the token still counts as new and the next
    // flush tries again.
    lastSentUninstallFcmToken_ = pendingUninstallFcmToken_;
} catch (...) {
    AnalyticsSDK::LogException("AppsFlyerManager.FlushUninstallFCMToken");
}

// ---- What the player does ----

void AppsFlyerManager::SendEvent(const std::string& name, const Values& values) {
    if (hasAppsFlyerStarted)
        Attribution::SendEvent(name, values);
    else
        pendingEvents_.emplace_back(name, values);
}

void AppsFlyerManager::SendPendingListEvents() {
    // The queue is emptied before the first event is sent, so the loop walks a list that nothing
    // else can change.
    for (const auto& [name, values] : std::exchange(pendingEvents_, {})) Attribution::SendEvent(name, values);
}

void AppsFlyerManager::SendOnce(const char* name, const char* flagKey) {
    // Without a started service the call leaves no trace: nothing is queued and the flag stays as
    // it is, so a later call can still send.
    if (!hasAppsFlyerStarted || Preferences::GetInt(flagKey) != 0) return;
    SendEvent(name);
    Preferences::SetInt(flagKey, 1);
}

void AppsFlyerManager::onAppFirstOpen() {
    SendEvent(Conversions::FIRST_OPEN);
    LogActivityEvent(Conversions::APPSFLYER_POSTBACK, {.kingdom = Conversions::FIRST_OPEN});
}

void AppsFlyerManager::onLogin() { SendEvent("af_login"); }

void AppsFlyerManager::onRegistrationComplete(const std::string& method) {
    SendEvent("af_complete_registration", {{"af_registration_method", method}});
}

void AppsFlyerManager::onGameAssistOnLevel1(int count) {
    SendEvent(Conversions::APPSFLYER_COUNT_GAME_ASSIST_L1, {{"af_param_1", std::to_string(count)}});
}

void AppsFlyerManager::OnPurchase(float revenue, const std::string& currency, int quantity, const std::string& content_id) {
    // All values travel as text. The revenue gets two decimals, so a float of 4.99, held as about
    // 4.98999977, is sent as "4.99".
    SendEvent("af_purchase", {{"af_revenue", fmt::format("{:.2f}", revenue)},
                              {"af_currency", currency},
                              {"af_quantity", std::to_string(quantity)},
                              {"af_content_id", content_id}});
}

void AppsFlyerManager::SendBoosterPurchaseWithCoinsEvent() { SendOnce("booster_coin_purchase", Keys::BOOSTER_COIN_PURCHASE); }
void AppsFlyerManager::SendLivesPurchaseWithCoinsEvent() { SendOnce("lives_coin_purchase", Keys::LIVES_COIN_PURCHASE); }

void AppsFlyerManager::OnLevelCompleted(int level) {
    SendEvent("af_level_achieved", {{"af_level", std::to_string(level)}});
    // Only the exact level triggers a milestone: completing 41 doesn't make up for a 40 that came
    // too late.
    for (const LevelMilestone& milestone : LevelMilestones)
        if (milestone.Level == level) OnLevelsCompleted(milestone.Event, milestone.Hours);
}

// The sign-up counts as well: a player who installs again is no new one.
void AppsFlyerManager::OnLevelsCompleted(const char* name, int hours) {
    // Without a stored first launch there is no start to measure from, and an unreadable sign-up
    // date isn't reported either.
    if (!Preferences::Has(Keys::FIRST_LAUNCH_TIMESTAMP)) return;
    const std::optional<DateTime> signUp = DateTime::Parse(Preferences::GetText(Keys::SIGN_UP_DATE));
    if (!signUp)
        return LogActivityEvent(Events::DEV_EXCEPTION_EVENT, {.kingdom = "AppsFlyerManager.OnLevelsCompleted",
                                                              .phylum = "Exception",
                                                              .analyticsClass = "The date of the sign-up can't be read",
                                                              .order = AnalyticsSDK::NowText()});
    const auto isWithin = [hours](DateTime since) { return GameClock::Since(since).TotalHours() <= hours; };
    // Both starts must lie within the limit: for 48 hours, a launch 30 hours ago and a sign-up 60
    // hours ago send nothing. The clock is asked first, since elapsed time means nothing before it
    // is set.
    if (GameClock::IsSet() && isWithin(SessionManager::FirstLaunchTime()) && isWithin(*signUp)) SendEvent(name);
}

void AppsFlyerManager::CheckRetentionEvents() {
    if (!GameClock::IsSet()) return;
    const int day = SessionManager::GetDayCountFromFirstAppOpen();
    for (const Retention& retention : Retentions)
        if (day >= retention.FirstDay && day <= retention.LastDay) SendOnce(retention.Event, retention.FlagKey);
}

// ---- What the service finds out ----

void AppsFlyerManager::onConversionDataSuccess(const std::string& conversionData) {
    Attribution::WriteLog("onConversionDataSuccess", conversionData);
    const Json data = Json::Parse(conversionData);
    // Only the data of a first launch goes further, so later launches neither report the install
    // again nor replace the stored campaign.
    if (!data["is_first_launch"].AsBool()) return;
    AnalyticsSDK::LogInstallAttributesEvent(FromJson<std::map<std::string, Json>>(data));

    const std::string campaign = data["campaign"].AsText();
    // An install without a campaign name has its attributes reported above, but stores nothing and
    // skips the A/B test helper.
    if (campaign.empty()) return;
    Preferences::SetText(StaticData::CampaignName, campaign);
    LogActivityEvent(Events::SEGMENTS, {.kingdom = Words::CAMPAIGN, .phylum = Words::OBTAIN, .value3 = campaign});
    ABTestHelper::ValidateUserInstallCampaign();
}

void AppsFlyerManager::onConversionDataFail(const std::string& error) {
    Attribution::WriteLog("onConversionDataFail", error);
    // Every failure is written to the log, but only the first becomes an event; the stored flag
    // holds back the rest, in later runs too.
    if (Preferences::Has(Keys::IS_FIRST_CONVERSION_FAIL_EVENT)) return;
    Preferences::SetInt(Keys::IS_FIRST_CONVERSION_FAIL_EVENT, 1);
    LogActivityEvent(Events::CONVERSION_FAIL,
                     {.kingdom = Words::APPSFLYER, .value3 = Extensions::TrimToMaxLength(error, LongestConversionError)});
}

void AppsFlyerManager::onAppOpenAttribution(const std::string& attributionData) {
    Attribution::WriteLog("onAppOpenAttribution", attributionData);
}

void AppsFlyerManager::onAppOpenAttributionFailure(const std::string& error) {
    Attribution::WriteLog("onAppOpenAttributionFailure", error);
}
