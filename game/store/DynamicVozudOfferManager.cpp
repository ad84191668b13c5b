#include "game/store/DynamicVozudOfferManager.h"

#include "engine/data/Preferences.h"
#include "game/dashboard/autoopen/DashboardAutoOpen.h"
#include "game/experiments/ExperimentHelper.h"
#include "game/foundation/GameClock.h"
#include "game/foundation/UnbiasedTime.h"
#include "game/foundation/constants/AnalyticsWords.h"
#include "game/foundation/constants/PreferenceKeys.h"
#include "game/foundation/constants/Store.h"
#include "game/meta/gifts/LapserGiftV2Helper.h"
#include "game/playerdata/Ask.h"
#include "game/playerdata/ServerConfig.h"
#include "game/playerdata/ServerDataConfig.h"
#include "game/playerdata/record/ConstantUpdatedData.h"
#include "game/playerdata/record/Harvest.h"
#include "game/playerdata/record/ServerData.h"
#include "game/store/StarterPackManager.h"
#include "game/store/StoreConfig.h"

using namespace Constants::PlayerPrefsKeys;
using namespace ExperimentHelper;
namespace Words = Constants::AnalyticsConstants;
using ServerDataConfig::ConstantUpdatedData, ServerDataConfig::Harvest, ServerDataConfig::Player;
using Manager = DynamicVozudOfferManager;

COMPONENT(DynamicVozudOfferManager);

static Harvest& Timers() { return *ServerDataConfig::Data()->HarvestData; }

const TimedOffer::Terms Manager::terms{
    .start = &Harvest::DynamicVozudOfferLostTimes,
    .duration = &Harvest::DynamicVozudOfferInfinitePowerTime,
    .count = &ConstantUpdatedData::dynamicVozudPackCount,
    .hasSeen = &ServerConfig::HasSeenDynamicVozudOffer,
    .startKey = "DynamicOfferLoseTimeStamp",
    .seenKey = HAS_SEEN_DYNAMIC_VOZUD_OFFER,
    .reminderKey = DID_SEE_DYNAMIC_OFFER_REMINDER,
    .acknowledgeAddress = &ServerConfig::ACKNOWLEDGE_DYNAMIC_VOZUD_OFFER_SEEN,
    .acknowledgeTag = "AcknowledgeDynamicVozudOfferSeen",
    .analyticsName = Words::Home::VOZUD_OFFER,
    .iconName = Words::Home::VOZUD_OFFER,
};

Manager::DynamicVozudOfferManager()
    : TimedOffer({"DynamicVozudOfferManager", "Popups/DynamicVozudOffer/OfferPopup", "VozudOffer.SetRewards"}, terms) {}

// A pause ends only when the player comes home, so that no visit brings two offers.
void Manager::OnCreate() {
    Instance = this;
    if (IsCooldownRunning()) return;
    Timers().DynamicVozudOfferCooldownLostTimes = "None";
    Timers().DynamicVozudOfferCooldownTime = 0;
}

// ---- When it comes ----

// The server has forgotten that this player had an offer.
static bool IsPushed() { return !ServerConfig::Instance->HasSeenDynamicVozudOffer && Player().dynamicVozudPackCount > 0; }

int Manager::GetDaysSinceSignUp() {
    const std::optional<DateTime> signUp = StarterPackManager::GetSignUpDate();
    return signUp ? int((GameClock::Now() - *signUp).TotalDays()) : -1;
}

bool Manager::ShouldShowOfferPopup() const {
    if (IsStarterPackApplicable() && !Player().hasPurchasedStarterPack) {
        const int days = GetDaysSinceSignUp();
        if (days < 0 || days < GetStarterPackVozudTimedOfferDelayDays()) return false;
    }
    if (!IsDynamicVozudOfferApplicable() || Timers().DynamicVozudOfferInfinitePowerTime != 0) return false;
    const int waitingCoins = Preferences::GetInt(IS_START_COLLECTED) == 1 ? Preferences::GetInt(LEVEL_REWARD_COINS) : 0;
    const bool isShort = ServerDataConfig::TotalCoins() + waitingCoins <= GetTimedVozudOfferWalletThreshold();
    return IsPushed() || (isShort && Timers().DynamicVozudOfferCooldownTime == 0);
}

bool Manager::ShouldShowReminder() const {
    return IsDynamicVozudOfferApplicable() && IsReminderDue(GetTimedVozudOfferReminderTime());
}

bool Manager::IsCooldownRunning() {
    const int seconds = Timers().DynamicVozudOfferCooldownTime;
    return seconds >= 1 && SecondsSince(Timers().DynamicVozudOfferCooldownLostTimes) < seconds;
}

static bool IsDue() {
    if (LapserGiftV2Helper::ShouldSuppressPopup(PopupName::TIMED_DYNAMIC_VOZUD_OFFER)) return false;
    const Ref<Manager>& offer = Manager::Instance;
    return StoreConfig::IsInitialized() && offer && (offer->ShouldShowOfferPopup() || offer->ShouldShowReminder());
}

void Manager::OpenByQueue() {
    if (!IsDue()) return;
    if (ServerDataConfig::TotalCoins() <= GetTimedVozudOfferWalletThreshold())
        LogGameAction(Words::Game::THRESHOLD_REACHED, Words::Home::VOZUD_OFFER,
                      ServerDataConfig::IsAPaidUser() ? Words::Home::PAYER : Words::Home::NON_PAYER);
    const bool isReminder = ShouldShowReminder();
    Preferences::SetInt(DID_SEE_DYNAMIC_OFFER_REMINDER, isReminder);
    OpenOfferPopup(!isReminder);
}

ENLIST(PopupCatalogue, {PopupName::TIMED_DYNAMIC_VOZUD_OFFER, IsDue, [] { Manager::Instance->OpenByQueue(); }});
ENLIST(Ask::IsVozudOfferRunning, [] { return Manager::Instance && Manager::Instance->IsOfferRunning(); });
ENLIST(UnbiasedTime::TimersShown, [] { return bool(Manager::Instance); });

void Manager::OnAutoOpen() { Begin(GetTimedVozudOfferDuration(), IsPushed()); }

std::string Manager::GetOfferId() const {
    using namespace Constants::Store::Products;
    if (!IsDynamicVozudOfferApplicable() || !IsOfferRunning() || !ServerConfig::Instance->HasSeenDynamicVozudOffer)
        return VozudOffer;
    return Player().hasPurchasedDynamicVozudPack ? VozudOfferTimed2 : VozudOfferTimed1;
}

// ---- When it goes ----

void Manager::StoreCooldownTime() {
    Timers().DynamicVozudOfferCooldownTime = GetTimedVozudOfferCooldownTime();
    Timers().DynamicVozudOfferCooldownLostTimes = std::to_string(Now().ToBinary());
}

void Manager::OnExpired() {
    StoreCooldownTime();
    LogOfferEnded();
}

void Manager::OnPurchaseSuccess() {
    Player().hasPurchasedDynamicVozudPack = true;
    Clear(terms);
    StoreCooldownTime();
    if (!Instance) return;
    Instance->OnBought();
    Instance->LogOfferEnded();
}
