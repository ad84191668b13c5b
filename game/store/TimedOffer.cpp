/*
 * Runs a store offer against the clock. Begin writes its start and length into the player's
 * record, OnTimeUpdate ends it when the time is up, and the icon is switched along with both. The
 * state is reached through the member pointers in terms_, which is only a reference, so the Terms
 * must outlive the offer. A length below 1 means there is no offer, and a start of "None" that it
 * isn't counting yet. OnStart makes the subscription without which the offer wouldn't be ended
 * here.
 */
#include "game/store/TimedOffer.h"

#include "engine/data/Json.h"
#include "engine/data/Preferences.h"
#include "engine/data/Problem.h"
#include "game/analytics/AnalyticsSDK.h"
#include "game/events/vezavorerez/VezavOrerezAnalytics.h"
#include "game/foundation/GameClock.h"
#include "game/foundation/UnbiasedTime.h"
#include "game/foundation/constants/AnalyticsEvents.h"
#include "game/foundation/constants/AnalyticsWords.h"
#include "game/playerdata/NetworkData.h"
#include "game/playerdata/NetworkService.h"
#include "game/playerdata/ServerConfig.h"
#include "game/playerdata/ServerDataConfig.h"
#include "game/playerdata/ServerRequests.h"
#include "game/playerdata/record/ConstantUpdatedData.h"
#include "game/playerdata/record/Harvest.h"
#include "game/playerdata/record/ServerData.h"
#include "game/store/PurchaseEvents.h"

namespace Events = Constants::AnalyticsEvents;
namespace Words = Constants::AnalyticsConstants;

using ServerDataConfig::Player;

static ServerDataConfig::Harvest& Timers() { return *ServerDataConfig::Data()->HarvestData; }

// ---- Its time ----

DateTime TimedOffer::Now() { return UnbiasedTime::Instance()->Now(); }

// The limit of a billion either way keeps the double within the range of an int and leaves
// TimeLeft room to subtract the result.
int TimedOffer::SecondsSince(const std::string& timestamp) {
    const double seconds = GameClock::Since(ServerDataConfig::ReadTimestamp(timestamp, GameClock::UtcNow())).TotalSeconds();
    return int(std::clamp(seconds, -1e9, 1e9));
}

// Stops at zero: with a length of 3600, 600 seconds since the start leave 3000, and 4000 leave 0.
TimeSpan TimedOffer::TimeLeft() const {
    return TimeSpan::FromSeconds(std::max(0, Timers().*terms_.duration - SecondsSince(Timers().*terms_.start)));
}

bool TimedOffer::IsOfferRunning() const { return Timers().*terms_.duration >= 1 && TimeLeft() > TimeSpan(); }

bool TimedOffer::IsReminderDue(int secondsBeforeEnd) const {
    // A 1 under reminderKey rules the reminder out until Clear sets it back to 0. With a length of
    // 3600 and secondsBeforeEnd at 600, it is due from second 3000 until the end.
    return IsOfferRunning() && Preferences::GetInt(terms_.reminderKey) != 1 && TimeLeft().TotalSeconds() <= secondsBeforeEnd;
}

void TimedOffer::OnStart() {
    // A length without a start begins to count now. A start that is already there is kept, so a
    // restart doesn't lengthen the offer.
    if (Timers().*terms_.duration >= 1 && Timers().*terms_.start == "None")
        Timers().*terms_.start = std::to_string(Now().ToBinary());
    ShowIcon(IsOfferRunning());
    UnbiasedTime::OnTimeUpdate.Add(this, &TimedOffer::OnTimeUpdate);
}

// ---- Its beginning and its end ----

// The server only learns of it if it can be reached now.
static Task<> AcknowledgeOfferSeen(std::string address, const char* tag) try {
    if (NetworkData::IsOnline()) co_await NetworkService::PostJsonAsync(address, ToJson(AcknowledgeOfferSeenRequest()));
} catch (...) {
    if (!AnalyticsSDK::ShouldIgnoreExceptionForLogging(MessageOf()))
        PurchaseEvents::LogTrouble(tag, "Exception", MessageOf(), AnalyticsSDK::NowText());
}

void TimedOffer::Begin(int seconds, bool isPushed) {
    LogGameAction(Words::Home::TIMED_OFFER_ACTIVATED, terms_.analyticsName, isPushed ? Words::Home::PUSHED : Words::Home::LOCAL);
    // Must come before the new length is set, as IsOfferRunning reads the old one. An offer still
    // running keeps its start: 600 seconds in, Begin(7200) leaves 6600.
    if (!IsOfferRunning()) Timers().*terms_.start = std::to_string(Now().ToBinary());
    Preferences::SetText(terms_.startKey, Timers().*terms_.start);
    Timers().*terms_.duration = seconds;
    ++(Player().*terms_.count);
    ServerConfig& player = *ServerConfig::Instance;
    // An offer that comes once would be lost if the game ended before the next save.
    player.SaveLocalData();
    player.*terms_.hasSeen = true;
    Preferences::SetInt(terms_.seenKey, 1);
    ::Start(AcknowledgeOfferSeen(player.*terms_.acknowledgeAddress, terms_.acknowledgeTag));
    ShowIcon(true);
    LogOffer(Words::Home::TIMED_OFFER_START);
}

// It doesn't end under the hands of a player who is paying.
void TimedOffer::OnTimeUpdate() try {
    // Clear sets the length to 0, so the end isn't handled twice. While a purchase holds it up,
    // later updates ask again.
    if (Timers().*terms_.duration < 1 || IsOfferRunning() || IsPurchaseUnderWay()) return;
    Clear(terms_);
    ShowIcon(false);
    CloseOfferPopup();
    OnExpired();
} catch (...) {
    // After a failure the updates stop coming until OnStart subscribes again.
    UnbiasedTime::OnTimeUpdate.RemoveOf(this);
    AnalyticsSDK::LogException(Tag("OnTimeUpdate"));
}

// The count stays, so LogOffer can still report it after the end.
void TimedOffer::Clear(const Terms& terms) {
    Timers().*terms.start = "None";
    Timers().*terms.duration = 0;
    Preferences::SetInt(terms.reminderKey, 0);
}

// ---- Analytics ----

void TimedOffer::LogGameAction(const char* kingdom, const char* phylum, std::optional<std::string> analyticsClass) {
    VezavOrerezAnalytics::LogActivityWithEocFallback(
        Events::GAME_ACTION,
        AnalyticsSDK::AfterAttempt({.kingdom = kingdom, .phylum = phylum, .analyticsClass = analyticsClass}));
}

void TimedOffer::LogOffer(const char* event) const {
    AnalyticsSDK::LogActivityEvent(
        event, AnalyticsSDK::AfterAttempt({.kingdom = terms_.analyticsName, .value = Player().*terms_.count}));
}

void TimedOffer::LogOfferEnded() const { LogOffer(Words::Home::TIMED_OFFER_END); }

void TimedOffer::LogOfferIconClick() {
    AnalyticsSDK::LogActivityEvent(Events::UI_ACTION, {.kingdom = Words::ScreenName::HOME, .phylum = terms_.iconName});
}
