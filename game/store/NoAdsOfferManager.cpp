#include "game/store/NoAdsOfferManager.h"

#include "engine/data/Preferences.h"
#include "game/dashboard/autoopen/DashboardAutoOpen.h"
#include "game/events/movienight/MovieNightEventUserProgress.h"
#include "game/experiments/ExperimentHelper.h"
#include "game/foundation/UnbiasedTime.h"
#include "game/foundation/constants/AnalyticsWords.h"
#include "game/foundation/constants/PreferenceKeys.h"
#include "game/foundation/constants/Screens.h"
#include "game/foundation/constants/Store.h"
#include "game/meta/gifts/LapserGiftV2Helper.h"
#include "game/playerdata/Made.h"
#include "game/playerdata/ServerConfig.h"
#include "game/playerdata/ServerDataConfig.h"
#include "game/playerdata/record/AdvertismentData.h"
#include "game/playerdata/record/ConstantUpdatedData.h"
#include "game/playerdata/record/EventUserProgressCollection.h"
#include "game/playerdata/record/Harvest.h"
#include "game/playerdata/record/ServerData.h"
#include "game/store/StoreConfig.h"

using namespace Constants::PlayerPrefsKeys;
using namespace ExperimentHelper;
namespace Words = Constants::AnalyticsConstants;
using ServerDataConfig::ConstantUpdatedData, ServerDataConfig::Harvest, ServerDataConfig::Player;

COMPONENT(NoAdsOfferManager);

static constexpr auto DidSeeInterstitialAd = "DidSeeInterstitialAd";

static ServerDataConfig::AdvertismentData& Ads() { return *Made(Player().AdData); }

const TimedOffer::Terms NoAdsOfferManager::terms{
    .start = &Harvest::NoAdsOfferLostTimes,
    .duration = &Harvest::NoAdsOfferInfinitePowerTime,
    .count = &ConstantUpdatedData::noAdsPackCount,
    .hasSeen = &ServerConfig::HasSeenNoAdsOffer,
    .startKey = "OfferLoseTimeStamp",
    .seenKey = HAS_SEEN_NO_ADS_OFFER,
    .reminderKey = DID_SEE_NO_ADS_REMINDER,
    .acknowledgeAddress = &ServerConfig::ACKNOWLEDGE_NO_ADS_OFFER_SEEN,
    .acknowledgeTag = "AcknowledgeNoAdsOfferSeen",
    .analyticsName = Words::Home::TIMED_NO_ADS_OFFER,
    .iconName = Constants::Tags::TIMED_NO_ADS_OFFER,
};

NoAdsOfferManager::NoAdsOfferManager()
    : TimedOffer({"NoAdsOfferManager", "Popups/NoAdsOffer/OfferPopup", "SetOfferLocalizedPrice"}, terms) {}

std::string NoAdsOfferManager::GetOfferId() const { return Constants::Store::Products::NoAdsOfferID; }

// ---- When it comes ----

static bool IsTriggered() {
    if (!IsNoAdsOfferApplicable()) return false;
    if (!IsConfigurableAdTriggerApplicable())
        return !ServerConfig::Instance->HasSeenNoAdsOffer && Preferences::GetInt(DidSeeInterstitialAd) == 1;
    const ServerDataConfig::AdvertismentData& ads = Ads();
    return CanShowNoAdsPopupTrigger(ads.LastNoAdsPopupLevel, ads.LastNoAdsPopupAdCount, ServerDataConfig::CurrentLevelIndex(),
                                    ads.TotalAutomaticAdViewedCount);
}

bool NoAdsOfferManager::ShouldShowReminder() {
    if (!IsNoAdsOfferApplicable() || !IsReminderDue(GetNoAdsOfferReminderTime())) return false;
    Preferences::SetInt(DID_SEE_NO_ADS_REMINDER, 1);
    return true;
}

static bool IsDue() {
    const auto& events = Player().UserEventProgressList;
    const bool isMovieNight = events && events->MovieNight && events->MovieNight->IsEventStarted;
    if (LapserGiftV2Helper::ShouldSuppressPopup(PopupName::TIMED_NO_ADS_OFFER) || isMovieNight) return false;
    if (!NoAdsOfferManager::Instance) return false;
    const bool isReminder = NoAdsOfferManager::Instance->ShouldShowReminder();
    return !Player().hasPurchasedNoAdsPack && StoreConfig::IsInitialized() && (isReminder || IsTriggered());
}

// Since the rule was asked, the offer may have run out or been bought.
void NoAdsOfferManager::OpenByQueue() {
    const bool isReminder = Preferences::GetInt(DID_SEE_NO_ADS_REMINDER) == 1 && IsOfferRunning();
    if (Player().hasPurchasedNoAdsPack || (!isReminder && !IsTriggered())) return;
    Preferences::SetInt(DID_SEE_NO_ADS_REMINDER, isReminder);
    OpenOfferPopup(!isReminder);
}

ENLIST(PopupCatalogue, {PopupName::TIMED_NO_ADS_OFFER, IsDue, [] { NoAdsOfferManager::Instance->OpenByQueue(); }});
ENLIST(UnbiasedTime::TimersShown,
       [] { return NoAdsOfferManager::Instance && ServerDataConfig::Data()->HarvestData->NoAdsOfferInfinitePowerTime > 0; });

void NoAdsOfferManager::OnAutoOpen() {
    Ads().LastNoAdsPopupLevel = ServerDataConfig::CurrentLevelIndex();
    Ads().LastNoAdsPopupAdCount = Ads().TotalAutomaticAdViewedCount;
    Begin(GetNoAdsOfferDuration(), Player().noAdsPackCount > 0);
    if (!IsConfigurableAdTriggerApplicable()) Preferences::SetInt(DidSeeInterstitialAd, 0);
    LogGameAction(Words::Home::PRICE_UPDATED, Words::Home::NO_ADS_OFFER);
}

// ---- When it goes ----

void NoAdsOfferManager::OnExpired() {
    LogOfferEnded();
    LogGameAction(Words::Home::PRICE_UPDATED, Words::Home::NO_ADS_OFFER);
}

void NoAdsOfferManager::OnPurchaseSuccess() {
    Player().hasPurchasedNoAdsPack = true;
    Clear(terms);
    if (!Instance) return;
    Instance->OnBought();
    Instance->LogOfferEnded();
}
