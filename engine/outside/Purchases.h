#pragma once

#include <memory>
#include <string>
#include <vector>

#include "engine/data/Enum.h"
#include "engine/data/List.h"
#include "engine/scene/Event.h"
#include "engine/time/Task.h"

// Why nothing was bought.
ENUM(PurchaseFailure, PurchasingUnavailable, ExistingPurchasePending, ProductUnavailable, SignatureInvalid, UserCancelled,
     PaymentDeclined, DuplicateTransaction, ValidationFailure, StoreNotConnected, PurchaseMissing, Unknown)

// The service through which players buy with real money: the store of the device's maker. A paid order is delivered, again and
// again, until the game confirms it.
//
// This is the form of all services of other makers: an interface with what the game asks of one, and a local stand-in that a
// person sees and answers (see Question). `Service` gives the one in use.
class Purchases {
public:
    struct Product {
        std::string Id, StoreId;
        std::string Title, Description;
        std::string PriceText;  // as the player reads it: "$4.99"
        double Price = 0;
        std::string Currency;  // "USD"
    };
    struct Order {
        std::string TransactionId;
        List<Product> Cart;
    };
    struct FailedOrder : Order {
        PurchaseFailure Reason = PurchaseFailure::Unknown;
        std::string Details;
    };
    // How patiently something is tried again: each wait is longer by the factor.
    struct Patience {
        double FirstSeconds = 1, LongestSeconds = 15, Factor = 2;
        int Attempts = 0;  // 0: without end
    };

    static Purchases& Service();
    static void Use(std::unique_ptr<Purchases> service);

    virtual ~Purchases() = default;

    // Both throw when the service can't be used.
    virtual Task<> Initialize(std::string environment) = 0;
    virtual Task<> Connect(Patience afterLoss) = 0;

    virtual void FetchProducts(std::vector<std::string> ids, Patience patience) = 0;
    virtual void FetchPurchases() = 0;  // delivers the orders that were paid and not confirmed
    virtual void Buy(std::string id) = 0;
    virtual void Confirm(Order order) = 0;

    virtual const List<Product>& Products() const = 0;
    virtual const List<Order>& PendingOrders() const = 0;

    Event<List<Product>> ProductsFetched;
    Event<std::string> ProductsFetchFailed;
    Event<Order> Pending, Confirmed;
    Event<Order> Deferred;  // somebody has to pay or approve it yet; then it is delivered as any other
    Event<FailedOrder> Failed;
};
