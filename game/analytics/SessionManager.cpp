/*
 * Follows one run of the app through start, pause, resume and quit, and reports each step.
 * StartNewSession works out how the session relates to the last one from a date in the
 * preferences, then announces it through OnSessionStarted. Pausing stops the connection checks and
 * reports where the player stood; resuming reports the return and starts the checks again. Apart
 * from that, it reports the player's balances one by one when asked.
 */
#include "game/analytics/SessionManager.h"

#include "engine/data/Preferences.h"
#include "engine/device/Device.h"
#include "engine/device/Hardware.h"
#include "game/analytics/AnalyticsSDK.Extras.h"
#include "game/analytics/GameAnalyticsConfig.h"
#include "game/analytics/NavigationManager.h"
#include "game/foundation/GameClock.h"
#include "game/foundation/Launch.h"
#include "game/foundation/Persist.h"
#include "game/foundation/constants/AnalyticsEvents.h"
#include "game/foundation/constants/AnalyticsWords.h"
#include "game/foundation/constants/Limits.h"
#include "game/foundation/constants/PreferenceKeys.h"
#include "game/foundation/constants/Rewards.h"
#include "game/playerdata/NetworkData.h"
#include "game/playerdata/ServerDataConfig.h"
#include "game/playerdata/record/ConstantUpdatedData.h"
#include "game/playerdata/record/Harvest.h"
#include "game/playerdata/record/LivesData.h"
#include "game/playerdata/record/PowersData.h"
#include "game/playerdata/record/ServerData.h"

COMPONENT(SessionManager);

namespace Events = Constants::AnalyticsEvents;
namespace Words = Constants::AnalyticsConstants;
namespace Keys = Constants::PlayerPrefsKeys;
using AnalyticsSDK::LogActivityEvent;

// With no screen on the stack the kingdom stays absent instead of becoming an empty text, which
// would say something else.
static EventProperties OnTopScreen() {
    const std::string screen = NavigationManager::PeekScreen();
    return screen.empty() ? EventProperties{} : EventProperties{.kingdom = screen};
}

void SessionManager::OnCreate() {
    // An object that Persist turns down is destroyed here, so it doesn't report the app as opened.
    if (!Persist(*this)) return SceneObject::Destroy(Object());
    LogActivityEvent(Events::APP_OPEN, {});
}

// ---- The session and its day ----

static DateTime LastSessionDate() {
    // A missing or unreadable date becomes DateTime::Min, which stands for no earlier session.
    return DateTime::Parse(Preferences::GetText(Keys::LAST_SESSION_DATE)).value_or(DateTime::Min).Date();
}

static int GetDayCountFromPreviousSession() {
    const DateTime last = LastSessionDate();
    // The last date has no time of day, and the cast cuts off the fraction: from 3 May to 5 May at
    // 18:00 is 2.75 days, so 2. The result is 0 both on the same day and without an earlier
    // session.
    return last == DateTime::Min ? 0 : static_cast<int>((GameClock::Now() - last).TotalDays());
}

// Notes today as the day of the last session. A day that comes again, since a clock was turned back, has no first session.
static bool IsFirstSessionOfDay() {
    const std::string today = GameClock::Now().ToText(Constants::DefaultValue::DATE_FORMAT);
    if (Preferences::GetText(Keys::LAST_SESSION_DATE) == today) return false;
    // Has to be worked out before the next line overwrites the stored date. With 5 May stored and
    // the clock at 4 May, the texts differ, but the day is earlier, so this is false.
    const bool isNewDay = GameClock::Now().Date() >= LastSessionDate();
    // LastSessionDate parses this text again, so the format has to stay one that DateTime::Parse
    // can read.
    Preferences::SetText(Keys::LAST_SESSION_DATE, today);
    return isNewDay;
}

static void LogSessionStartRemoteConfigVersion() {
    LogActivityEvent(Events::REMOTE_CONFIG, {.kingdom = Words::SESSION_START,
                                             .family = std::to_string(Preferences::GetInt(Keys::REMOTE_CONFIG_VERSION))});
}

static const char* KindOfConnection() {
    if (!Device::HasInternet()) return Words::NONE;
    return Hardware::Facts().IsOnMobileData ? Words::MOBILE_DATA : Words::WIFI;
}

void SessionManager::StartNewSession() {
    // Sets the flag and tests its old value in one step, so a call while it is set changes and
    // reports nothing.
    if (std::exchange(HasSessionStarted, true)) return;
    currentSessionStartTime_ = GameClock::UtcNow();
    LogSessionStartRemoteConfigVersion();
    // Must come before IsFirstSessionOfDay, which stores today as the last date; after it the
    // count would be 0.
    daysFromPreviousSession_ = GetDayCountFromPreviousSession();
    IsFirstSessionOfTheDay = IsFirstSessionOfDay();
    LogActivityEvent(Events::INTERNET, {.kingdom = KindOfConnection()});
    if (const auto record = ServerDataConfig::Data(); record && IsFirstSessionOfTheDay)
        record->ConstantData->IsFirstAttemptOfTheDay = true;
    // Raised last, so that listeners find the fields above already set. The retention check of
    // AppsFlyerManager hangs on this event.
    OnSessionStarted(IsFirstSessionOfTheDay, daysFromPreviousSession_);
}

DateTime SessionManager::FirstLaunchTime() {
    // Stored as Unix milliseconds; the cast drops any fraction before the conversion.
    return DateTime::FromUnixMilliseconds(static_cast<int64_t>(Preferences::GetFloat(Keys::FIRST_LAUNCH_TIMESTAMP))).ToLocal();
}

int SessionManager::GetDayCountFromFirstAppOpen() {
    // Counts calendar days, not spans of 24 hours: a first launch at 23:50 and a return at 00:10
    // are one day apart.
    return static_cast<int>((GameClock::Now().Date() - FirstLaunchTime().Date()).TotalDays());
}

// ---- Coming and going ----

void SessionManager::OnPause(bool paused) {
    if (!paused) return OnResume();
    NetworkData::StopCheckingConnection();
    try {
        // Both reports share one try block: if the first throws MissingReference, the second is
        // skipped as well.
        LogPriorityAppBackground();
        LogAppBackground();
    } catch (const MissingReference&) {
        // Put away before there was a player.
    }
}

void SessionManager::OnResume() {
    OnAppForeground();
    AnalyticsSDK::CheckForNewSesson();
    LogActivityEvent(Events::APP_FOREGROUND, OnTopScreen());
    if (GameClock::IsSet() && (GameClock::UtcNow() - currentSessionStartTime_).TotalHours() >= 1) {
        StartNewSession();
        GameAnalyticsConfig::LogActivityEvent(Events::SESSION_START);
    }
    // Goes by the loaded scene, so a screen pushed on top of the dashboard still counts as a
    // return to home.
    if (NavigationManager::GetCurrentScreenName() == Words::ScreenName::HOME) {
        OnReturnToHome();
        if (Launch::Current.IsAnalyticsInitilized) AnalyticsSDK::SendEventsToServer(false);
    }
    // Undoes the stop in OnPause, so the connection is checked only while the app is in front.
    Start(NetworkData::StartCheckingConnection());
}

// Where the player stood, should the system end the app while it is away.
void SessionManager::LogPriorityAppBackground() {
    // The last text joins the current and the previous screen: "home" after "game" gives
    // "home_game".
    EventProperties properties =
        AnalyticsSDK::AfterAttempt({.value = ServerDataConfig::TotalCoins(),
                                    .value2 = static_cast<float>(ServerDataConfig::TotalStars()),
                                    .value3 = NavigationManager::PeekScreen() + "_" + NavigationManager::PreviousScreen});
    // Listeners change the properties by reference, so this has to run before they are recorded
    // and mirrored below.
    OnDescribeLevel(properties);
    // The returned stamp goes on to the mirrored event, so both carry the same base parameters.
    const auto stamp = AnalyticsSDK::RecordActivityEvent(Events::BG_PRIORITY, properties);
    GameAnalyticsConfig::LogActivityEvent(Events::BG_PRIORITY, properties, &stamp, AnalyticsSDK::GetInstallationId());
}

void SessionManager::LogAppBackground() {
    GameAnalyticsConfig::LogActivityEvent(Events::APP_BACKGROUND, OnTopScreen());
    LogActivityEvent(Events::APP_BACKGROUND, OnTopScreen());
}

void SessionManager::OnQuit() {
    LogActivityEvent(Events::APP_EXIT, OnTopScreen());
    NetworkData::StopCheckingConnection();
}

// ---- What the player owns ----

void SessionManager::SendItemsCurrentBalanceAnalytics(const TimersUsed& used) {
    using namespace ServerDataConfig;
    namespace Rewards = Constants::Rewards;
    // Only noted here, not tested: a second call reports the balances again.
    HasSentBalanceAnalyticsForThisSession = true;
    // A booster without a record counts as 0.
    const auto count = [](const Shared<PowersData>& booster) { return booster ? booster->Counts : 0; };
    // Never below 0: 300 seconds with 120 used leave 180, and with 420 used leave 0.
    const auto left = [](int seconds, int usedSeconds) { return std::max(seconds - usedSeconds, 0); };
    // The player's record has to be loaded by now, as it and the lives data are read directly.
    const Harvest& timed = *Data()->HarvestData;
    const std::pair<const char*, int> balances[] = {
        {Words::Rewards::COINS, TotalCoins()},
        {Words::Game::PLUS_CARD, count(ExtraCardData())},
        {Words::Rewards::WILD_CARD, count(WildCardData())},
        {Words::Game::UNDO, count(UndoData())},
        {Rewards::LUCKY_DICE, count(DiceData())},
        {Rewards::WINDMILL, count(WindMillCardData())},
        {Rewards::SLICER, count(CrumpledData())},
        {Words::Home::LIVES, GetLivesData()->Lives},
        {Rewards::INFINITE_DICE, left(timed.DiceInfinitePowerTime, used.Dice)},
        {Rewards::INFINITE_WINDMILL, left(timed.WindmillInfinitePowerTime, used.Windmill)},
        {Rewards::INFINITE_SLICER, left(timed.SlicerInfinitePowerTime, used.Slicer)},
        {Rewards::X2, left(timed.TwoXRewardsInfinitePowerTime, used.DoubleRewards)},
        {Rewards::INFINITE_LIFE, left(timed.InfiniteLivesPowerTime, used.Lives)},
    };
    for (const auto& [currency, value] : balances) SendItemCurrentBalanceAnalytics(currency, value);
}

void SessionManager::SendItemCurrentBalanceAnalytics(const std::string& currency, int value) {
    using namespace Constants::Rewards;
    // Decides between TIMED and INVENTORY. A new timed reward has to be added here too, or its
    // seconds are reported as a number of items. NO_ADS is not among the balances above, but this
    // method is public and other callers may pass it.
    constexpr std::string_view timed[] = {INFINITE_DICE, INFINITE_SLICER, INFINITE_WINDMILL, X2, NO_ADS, INFINITE_LIFE};
    const bool isTimed = std::ranges::find(timed, currency) != std::end(timed);
    AnalyticsSDK::LogEconomyEvent(Events::SESSION_START, currency, Words::Economy::BALANCE,
                                  {.kingdom = Words::WALLET,
                                   .phylum = currency,
                                   .analyticsClass = isTimed ? Words::PreBooster::TIMED : Words::PreBooster::INVENTORY,
                                   .totalValue = value});
}
