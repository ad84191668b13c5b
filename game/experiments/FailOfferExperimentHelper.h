#pragma once

#include <string>

#include "engine/data/Enum.h"
#include "engine/data/Shared.h"

struct FailOfferVariableValue;

ENUM(FailOfferSuppressionReason, None, Disabled, Control, PurchaseCooldown, RejectionCooldown, StoreNotReady)

// When the store offers a pack to a player who is about to lose, and which. It comes with five more cards, which are played at
// once. The rules lie with the store.
namespace FailOfferExperimentHelper {

Shared<FailOfferVariableValue> GetFailOfferValue();  // absent without the experiment
FailOfferSuppressionReason GetSuppressionReason();
inline bool IsFailOfferEligible() { return GetSuppressionReason() == FailOfferSuppressionReason::None; }

std::string GetFailOfferPackIdForCurrentTier();  // empty when there is none
bool IsPayerWithinLookback(int days);
bool IsFailOfferPackId(const std::string& productId);

// After either the offer stays away for a while; the dog's puzzles don't count.
void RecordFailOfferPurchase();
void RecordFailOfferRejection();
void ResetCooldownState();  // when the league's rounds begin or cease to count in place of levels

void GrantPlus5Bonus();
void MarkPlusCardConsumePending();
void ConsumePlusCardIfPending();

// The offer was shown, and has been neither taken nor turned down since.
bool IsImpressionLogged();
void MarkImpressionLogged();
void ClearImpressionLogged();

// The popup that has made the offer waits for the end of the purchase.
bool IsFailOfferPurchaseInProgress();
void MarkFailOfferPurchaseInProgress();
void ClearFailOfferPurchaseInProgress();

}
