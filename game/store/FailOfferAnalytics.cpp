#include "game/store/FailOfferAnalytics.h"

#include "game/analytics/AnalyticsSDK.h"
#include "game/events/vezavorerez/VezavOrerezAnalytics.h"
#include "game/playerdata/ServerDataConfig.h"

using namespace FailOfferExperimentHelper;
using AnalyticsSDK::GetProperties, AnalyticsSDK::LogActivityEvent;

namespace FailOfferAnalytics {

static constexpr auto LossOffer = "loss_offer";

static EventProperties OfThisAttempt(const std::string& phylum, AnalyticsSDK::Text analyticsClass = {}) {
    return GetProperties(LossOffer, phylum, analyticsClass, {}, {}, ServerDataConfig::CurrentLevelAttempts());
}

void LogImpression(const std::string& packId) {
    if (IsImpressionLogged() || packId.empty()) return;
    LogActivityEvent("ui_viewed", OfThisAttempt(packId));
    MarkImpressionLogged();
}

static const char* SuppressionReasonToClass(FailOfferSuppressionReason reason) {
    switch (reason) {
        case FailOfferSuppressionReason::Control: return "control";
        case FailOfferSuppressionReason::PurchaseCooldown: return "purchase_cooldown";
        case FailOfferSuppressionReason::RejectionCooldown: return "rejection_cooldown";
        case FailOfferSuppressionReason::StoreNotReady: return "store_not_ready";
        default: return "disabled";
    }
}

void LogSuppression(FailOfferSuppressionReason reason) {
    if (reason != FailOfferSuppressionReason::None)
        VezavOrerezAnalytics::LogActivityWithEocFallback("game_action",
                                                         OfThisAttempt("suppressed", SuppressionReasonToClass(reason)));
}

void LogRejection(const char* rejectionClass) {
    if (!IsImpressionLogged()) return;
    LogActivityEvent("ui_action", OfThisAttempt("rejected", rejectionClass));
    ClearImpressionLogged();
}

static void LogPurchaseLifecycle(const std::string& packId, const char* stage, AnalyticsSDK::Text value3 = {}) {
    if (packId.empty()) return;
    LogActivityEvent("purchase", GetProperties(stage, packId, LossOffer, {}, {}, {}, {}, value3));
    ClearImpressionLogged();
}

void LogPurchaseInitiated(const std::string& packId) { LogPurchaseLifecycle(packId, "initiated"); }
void LogPurchaseSuccessful(const std::string& packId) { LogPurchaseLifecycle(packId, "successful"); }
void LogPurchaseFailed(const std::string& packId, const std::string& reason) { LogPurchaseLifecycle(packId, "failed", reason); }

}
