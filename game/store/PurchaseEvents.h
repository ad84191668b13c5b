#pragma once

#include <optional>
#include <string>

#include "engine/outside/Purchases.h"

struct Reward;

// What analytics hear of the store.
namespace PurchaseEvents {

void LogPackClickedInShop(const std::string& packId, const Purchases::Product* product);
void LogResultClosed(const char* phylum);

// Packs of the fail offer have events of their own, in place of these three.
void LogPurchaseInit(const std::string& productId);
void LogPurchaseSuccess(const std::string& packId);
void LogPurchaseFailed(const std::string& packId, PurchaseFailure reason);

void LogSpinWheelPurchase(const char* outcome, const std::string& productId);
void LogRevenue(const Purchases::Product& product);
void LogShopPurchaseRewardsEconomy(const std::string& packId, const Reward& reward);  // after the grant

// A failure that isn't reported as an exception
void LogTrouble(const std::string& where, std::optional<std::string> phylum = {}, std::optional<std::string> what = {},
                std::optional<std::string> order = {}, std::optional<std::string> family = {});

}
