#include "game/store/FailOfferAnalytics.h"

#include "game/analytics/AnalyticsSDK.h"
#include "game/events/vezavorerez/VezavOrerezAnalytics.h"
#include "game/foundation/constants/AnalyticsEvents.h"
#include "game/foundation/constants/AnalyticsWords.h"
#include "game/playerdata/ServerDataConfig.h"

using namespace FailOfferExperimentHelper;
namespace Events = Constants::AnalyticsEvents;
namespace Words = Constants::AnalyticsConstants;
using AnalyticsSDK::LogActivityEvent;

namespace FailOfferAnalytics {

static EventProperties OfThisAttempt(const std::string& phylum, AnalyticsSDK::Text analyticsClass = {}) {
    return {.kingdom = Words::LossOffer::KINGDOM,
            .phylum = phylum,
            .analyticsClass = analyticsClass,
            .value = ServerDataConfig::CurrentLevelAttempts()};
}

void LogImpression(const std::string& packId) {
    if (IsImpressionLogged() || packId.empty()) return;
    LogActivityEvent(Events::UI_VIEWED, OfThisAttempt(packId));
    MarkImpressionLogged();
}

static const char* SuppressionReasonToClass(FailOfferSuppressionReason reason) {
    switch (reason) {
        case FailOfferSuppressionReason::Control: return Words::LossOffer::SUPPRESSED_CONTROL;
        case FailOfferSuppressionReason::PurchaseCooldown: return Words::LossOffer::SUPPRESSED_PURCHASE_COOLDOWN;
        case FailOfferSuppressionReason::RejectionCooldown: return Words::LossOffer::SUPPRESSED_REJECTION_COOLDOWN;
        case FailOfferSuppressionReason::StoreNotReady: return Words::LossOffer::SUPPRESSED_STORE_NOT_READY;
        default: return Words::LossOffer::SUPPRESSED_DISABLED;
    }
}

void LogSuppression(FailOfferSuppressionReason reason) {
    if (reason != FailOfferSuppressionReason::None)
        VezavOrerezAnalytics::LogActivityWithEocFallback(
            Events::GAME_ACTION, OfThisAttempt(Words::LossOffer::PHYLUM_SUPPRESSED, SuppressionReasonToClass(reason)));
}

void LogRejection(const char* rejectionClass) {
    if (!IsImpressionLogged()) return;
    LogActivityEvent(Events::UI_ACTION, OfThisAttempt(Words::LossOffer::PHYLUM_REJECTED, rejectionClass));
    ClearImpressionLogged();
}

static void LogPurchaseLifecycle(const std::string& packId, const char* stage, AnalyticsSDK::Text value3 = {}) {
    if (packId.empty()) return;
    LogActivityEvent(Events::PURCHASE,
                     {.kingdom = stage, .phylum = packId, .analyticsClass = Words::LossOffer::CLASS, .value3 = value3});
    ClearImpressionLogged();
}

void LogPurchaseInitiated(const std::string& packId) { LogPurchaseLifecycle(packId, Words::Home::INITIATED); }
void LogPurchaseSuccessful(const std::string& packId) { LogPurchaseLifecycle(packId, Words::Home::SUCCESSFUL); }
void LogPurchaseFailed(const std::string& packId, const std::string& reason) {
    LogPurchaseLifecycle(packId, Words::FAILED, reason);
}

}
