#include "game/ads/AdPrivacy.h"

#include "engine/data/Preferences.h"
#include "engine/outside/Consent.h"
#include "game/analytics/AnalyticsSDK.h"
#include "game/foundation/constants/AnalyticsEvents.h"

namespace AdPrivacy {

static constexpr auto MaxDoNotSellPlayerPrefsKey = "MAX_DoNotSell";
static constexpr int StoreAndAccessInformation = 1;  // the purpose's number in the advertisers' framework

bool HasUserConsent() {
    const ConsentStatus status = Consent::Status();
    return status == ConsentStatus::NotRequired ||
           (status == ConsentStatus::Obtained && Consent::HasPurposeConsent(StoreAndAccessInformation));
}

bool ResolveDoNotSell(bool forceRefresh) {
    if (Consent::PrivacyOptions() != PrivacyOptionsRequirement::Required) return false;
    if (!forceRefresh && Preferences::Has(MaxDoNotSellPlayerPrefsKey))
        return Preferences::GetInt(MaxDoNotSellPlayerPrefsKey) == 1;
    const bool isOptOut = Consent::IsSaleOrShareOptOut();
    Preferences::SetInt(MaxDoNotSellPlayerPrefsKey, isOptOut);
    return isOptOut;
}

void LogPrivacyOptions(bool hasUserConsent, bool doNotSell) {
    AnalyticsSDK::LogActivityEvent(Constants::AnalyticsEvents::AD_PRIVACY_OPTIONS,
                                   {.kingdom = TextOf(hasUserConsent), .phylum = TextOf(doNotSell)});
}

std::string GetPrivacyOptionsRequirementStatusValue() { return NameOf(Consent::PrivacyOptions()); }
std::string GetConsentStatus() { return NameOf(Consent::Status()); }

}
