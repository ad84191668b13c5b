#pragma once

// Product ids of the in-app purchase service, and what is remembered of a purchase.

namespace Constants::Store {
namespace Products {
inline constexpr auto DynastyPackID = "dozarodev_dynasty_pack";
inline constexpr auto EmpirePackID = "dozarodev_empire_pack";
inline constexpr auto PremiumSpinWheelID = "dozarodev_premium_spinwheel";
inline constexpr auto MonthlyPassID = "dozarodev_vip_pass";
inline constexpr auto XLMonthlyPassID = "dozarodev_xl_vip_pass";
inline constexpr auto NoAdsID = "dozarodev_no_ads";
inline constexpr auto NoAdsOfferID = "dozarodev_no_ads_offer";
inline constexpr auto VozudOffer = "dozarodev_vozud_offer";
inline constexpr auto VozudOfferTimed1 = "dozarodev_vozud_offer_timed_1";
inline constexpr auto VozudOfferTimed2 = "dozarodev_vozud_offer_timed_2";
inline constexpr auto StarterPackID = "dozarodev_starter_pack";
}

// Where in the game a purchase was made
namespace PurchaseSource {
inline constexpr auto Store = "store";
inline constexpr auto TreasureTrail = "treasureTrail";
inline constexpr auto LossOffer = "lossOffer";
inline constexpr auto Vip = "vip";
}

inline constexpr auto RecentTransactionsLimit = 5;  // recent purchases kept in the player record
}

namespace Constants::StarterPack {
inline constexpr auto DefaultVozudTimedOfferDelayDays = 9;
}

namespace Constants::GooglePurchaseState {
inline constexpr auto PURCHASED = 0;
inline constexpr auto CANCELLED = 1;
inline constexpr auto PENDING = 2;
}

namespace Constants::NoBuyInEconomy {
inline constexpr auto MaxAllowedExtraCardWatchAds = 1;
}

namespace Constants::Error {
// The store's first product fetch may fail with this, and nothing is wrong
inline constexpr auto RETREIVE_PRODUCTS_SUBSET_ERROR = "Retrieve Products succeeded, but could not retrieve the attached subset.";
}

// The two kinds of ranges in which an interstitial ad may come
namespace Constants::ExploratoryPauses::Type {
inline constexpr auto Level = "level";
inline constexpr auto AttemptSinceAd = "attempt_since_ad";
}
