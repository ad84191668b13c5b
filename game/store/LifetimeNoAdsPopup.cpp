#include "game/store/LifetimeNoAdsPopup.h"

#include "game/analytics/AnalyticsSDK.h"
#include "game/foundation/constants/AnalyticsEvents.h"
#include "game/foundation/constants/AnalyticsWords.h"
#include "game/foundation/constants/Store.h"
#include "game/screens/ProcessConfig.h"
#include "game/store/PurchaseEvents.h"
#include "game/store/StoreConfig.h"

namespace Words = Constants::AnalyticsConstants;

COMPONENT(LifetimeNoAdsPopup);

LifetimeNoAdsPopup::LifetimeNoAdsPopup()
    : Offer({"LifetimeNoAdsPopup", "Popups/NoAdsLifetime/LifetimePopup", "LifetimeNoAdsPopup.SetLocalizedPrice"}) {}

std::string LifetimeNoAdsPopup::GetOfferId() const { return Constants::Store::Products::NoAdsID; }

void LifetimeNoAdsPopup::OnPopupViewed(const SceneObject&) {
    AnalyticsSDK::LogActivityEvent(Constants::AnalyticsEvents::UI_VIEWED,
                                   {.kingdom = Words::LIFETIME_NO_ADS, .phylum = Words::POPUP, .value3 = Words::NO_ADS_TOGGLE});
}

void LifetimeNoAdsPopup::BuyPack() {
    if (ProcessConfig::IsBusy()) return;
    if (!StoreConfig::FindPack(GetOfferId()))
        return PurchaseEvents::LogTrouble(Tag("OnBuyButtonClick") + " | Store Pack Not Found");
    Offer::BuyPack();
    CloseOfferPopup();
}
