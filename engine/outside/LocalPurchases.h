#pragma once

#include "engine/outside/Purchases.h"

// A store in which everything is to be had for a tap on "Pay". It sells what content/outside/products.json lists, in the
// currency that goes with the device's language, needs the device's internet connection, and remembers across starts what is paid
// and not confirmed. Behind "More" a payment can be declined, or put off for half a minute or until the next start.
class LocalPurchases : public Purchases {
public:
    LocalPurchases();

    Task<> Initialize(std::string environment) override;
    Task<> Connect(Patience afterLoss) override;
    void FetchProducts(std::vector<std::string> ids, Patience patience) override;
    void FetchPurchases() override;
    void Buy(std::string id) override;
    void Confirm(Order order) override;

    const List<Product>& Products() const override { return products_; }
    const List<Order>& PendingOrders() const override { return pending_; }

private:
    Task<> Fetch(std::vector<std::string> ids, Patience patience);
    Task<> Sell(std::string id);
    Task<> PayLater(Order order);
    void Deliver(const Order& order);
    void Save() const;

    List<Product> products_;
    List<Order> pending_, deferred_;
};
