#pragma once

#include <string>

#include "game/experiments/FailOfferExperimentHelper.h"

// What players make of the offer on a lost level. One showing counts once, until it is taken or turned down.
namespace FailOfferAnalytics {

void LogImpression(const std::string& packId);
void LogSuppression(FailOfferSuppressionReason reason);
void LogRejection(const char* rejectionClass);  // what the player did instead

void LogPurchaseInitiated(const std::string& packId);
void LogPurchaseSuccessful(const std::string& packId);
void LogPurchaseFailed(const std::string& packId, const std::string& reason);

}
