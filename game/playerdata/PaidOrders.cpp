#include "game/playerdata/PaidOrders.h"

#include <algorithm>

#include "engine/data/Json.h"
#include "game/foundation/constants/Store.h"
#include "game/playerdata/record/ConstantUpdatedData.h"
#include "game/playerdata/record/InAppPurchasingData.h"
#include "game/playerdata/record/ServerData.h"

using namespace Constants::Store::Products;
using ServerDataConfig::PaidOrder, ServerDataConfig::ServerData;

static constexpr int MostRemembered = 50;

static Shared<StorePack> PackOf(const PaidOrder& order) {
    const auto pack = MakeShared<StorePack>(StorePack{.id = order.ProductId});
    for (const PackItemV2& item : order.Items)
        pack->items.Add({.name = item.name, .quantity = item.quantity, .duration = item.duration});
    return pack;
}

// From now on it is the player's, however long it takes until it is handed over.
static void MarkOwned(ServerDataConfig::ConstantUpdatedData& player, const std::string& product) {
    player.isAPaidUser = true;
    player.hasPurchasedDynastyPack |= product == DynastyPackID;
    player.hasPurchasedStarterPack |= product == StarterPackID;
    player.hasPurchasedNoAdsPack |= product == NoAdsID || product == NoAdsOfferID;
}

// Purchases of older versions have left no orders.
static void CarryOverOwnership(const ServerDataConfig::ConstantUpdatedData& from, ServerDataConfig::ConstantUpdatedData& into) {
    into.isAPaidUser |= from.isAPaidUser;
    into.LastIAPDate = std::max(into.LastIAPDate, from.LastIAPDate);
    into.hasPurchasedNoAdsPack |= from.hasPurchasedNoAdsPack;
    into.hasPurchasedDynastyPack |= from.hasPurchasedDynastyPack;
    into.hasPurchasedStarterPack |= from.hasPurchasedStarterPack;
}

namespace PaidOrders {

bool Has(const ServerData& record, const std::string& transactionId) {
    return !transactionId.empty() && record.InAppPurchaseData->PaidOrders.Find(
                                         [&](const PaidOrder& order) { return order.TransactionId == transactionId; });
}

void Add(ServerData& record, PaidOrder order) {
    MarkOwned(*record.ConstantData, order.ProductId);
    List<PaidOrder>& orders = record.InAppPurchaseData->PaidOrders;
    if (orders.Count() >= MostRemembered) {
        orders.RemoveAt(0);
        // Also one that is older than all is remembered, but mustn't bring back those that the list has forgotten.
        order.TimestampUnix = std::max(order.TimestampUnix, orders[0].TimestampUnix);
    }
    orders.insert(std::ranges::upper_bound(orders, order.TimestampUnix, {}, &PaidOrder::TimestampUnix), std::move(order));
}

static void CarryOver(const List<PaidOrder>& orders, ServerData& into) {
    const List<PaidOrder>& known = into.InAppPurchaseData->PaidOrders;
    // Of what was paid until then, a full list can't tell any more whether the player has had it.
    const int64_t forgottenUntil = known.Count() < MostRemembered ? -1 : known[0].TimestampUnix;
    List<PaidOrder> missing = orders;
    missing.RemoveWhere([&](const PaidOrder& order) {
        return order.TransactionId.empty() || order.TimestampUnix <= forgottenUntil || Has(into, order.TransactionId);
    });
    // Only now, as a full list forgets an older one for each.
    for (const PaidOrder& order : missing) {
        Add(into, order);
        into.ConstantData->PendingPurchasePack.Add(PackOf(order));
    }
}

void CarryOver(const Json& ofAccount, ServerData& into) {
    if (ofAccount.IsList()) CarryOver(FromJson<List<PaidOrder>>(ofAccount), into);
}

void CarryOver(const ServerData& from, ServerData& into) {
    CarryOver(from.InAppPurchaseData->PaidOrders, into);
    CarryOverOwnership(*from.ConstantData, *into.ConstantData);
}

}
