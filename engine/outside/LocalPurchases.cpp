#include "engine/outside/LocalPurchases.h"

#include <algorithm>

#include "engine/content/Content.h"
#include "engine/data/Files.h"
#include "engine/data/Json.h"
#include "engine/data/Problem.h"
#include "engine/data/Random.h"
#include "engine/device/Device.h"
#include "engine/outside/Question.h"
#include "engine/time/Wait.h"

namespace {

// Like any service's memory, it isn't among the game's own files.
std::string Memory() { return Files::Folder() + "/../outside/purchases.json"; }

Purchases::Product ReadProduct(const Json& from) {
    const std::string id = from["id"].AsText(), title = from["title"].AsText(), price = from["price"].AsText();
    return {id, id, title, title, "$" + price, from["price"].AsDouble(), "USD"};
}

const List<Purchases::Product>& Catalogue() {
    static const List<Purchases::Product> all = [] {
        List<Purchases::Product> read;
        const Json file = Json::Parse(Content::Read("outside/products.json").value_or("[]"));
        for (const Json& product : file.Items()) read.push_back(ReadProduct(product));
        return read;
    }();
    return all;
}

const Purchases::Product* Find(const List<Purchases::Product>& products, const std::string& id) {
    return products.Find([&](const auto& product) { return product.Id == id; });
}

// Waits for the connection; false when patience is at its end.
Task<bool> ReachStore(Purchases::Patience patience) {
    double wait = patience.FirstSeconds;
    for (int attempt = 1; !Device::HasInternet(); ++attempt) {
        if (attempt == patience.Attempts) co_return false;
        co_await RealSeconds(wait);
        wait = std::min(wait * patience.Factor, patience.LongestSeconds);
    }
    co_return true;
}

}

LocalPurchases::LocalPurchases() {
    try {
        const Json memory = Json::Parse(Files::Read(Memory()).value_or("[]"));
        for (const Json& order : memory.Items())
            if (const Product* product = Find(Catalogue(), order["product"].AsText()))
                pending_.push_back({order["transaction"].AsText(), {*product}});
    } catch (const std::exception& error) {
        ReportProblem("LocalPurchases", error.what());
    }
}

void LocalPurchases::Save() const {
    Json memory = Json::List();
    for (const Order& order : pending_)
        memory.Add(Json::Object({{"transaction", order.TransactionId}, {"product", order.Cart[0].Id}}));
    Files::Write(Memory(), memory.Text());
}

Task<> LocalPurchases::Initialize(std::string) { co_await NextFrame(); }
Task<> LocalPurchases::Connect(Patience afterLoss) { co_await ReachStore(afterLoss); }

void LocalPurchases::FetchProducts(std::vector<std::string> ids, Patience patience) { Start(Fetch(std::move(ids), patience)); }

Task<> LocalPurchases::Fetch(std::vector<std::string> ids, Patience patience) {
    if (!co_await ReachStore(patience)) {
        ProductsFetchFailed("The store can't be reached");
        co_return;
    }
    co_await RealSeconds(0.1);
    for (const std::string& id : ids)
        if (const Product* product = Find(Catalogue(), id); product && !Find(products_, id)) products_.push_back(*product);
    ProductsFetched(products_);
}

void LocalPurchases::FetchPurchases() {
    Start([](LocalPurchases* self) -> Task<> {
        co_await NextFrame();
        for (const Order& order : List<Order>(self->pending_)) self->Pending(order);
    }(this));
}

void LocalPurchases::Buy(std::string id) { Start(Sell(std::move(id))); }

Task<> LocalPurchases::Sell(std::string id) {
    co_await NextFrame();
    const Product* product = Find(products_, id);
    Order order{Random::Guid(), {product ? *product : Product{id, id}}};
    const auto fail = [&](PurchaseFailure reason) { Failed({order, reason, NameOf(reason)}); };
    if (!product) co_return fail(PurchaseFailure::ProductUnavailable);
    if (!Device::HasInternet()) co_return fail(PurchaseFailure::NetworkError);
    if (std::any_of(pending_.begin(), pending_.end(), [&](const Order& paid) { return paid.Cart[0].Id == id; }))
        co_return fail(PurchaseFailure::DuplicateTransaction);

    const std::string offer = product->Title + " for " + product->PriceText + "? Nothing is charged in this store.";
    const int answer = co_await Question::Ask("Purchase", offer, {"Pay", "Cancel"});
    if (answer != 0) co_return fail(PurchaseFailure::UserCancelled);
    pending_.push_back(order);
    Save();
    Pending(order);
}

void LocalPurchases::Confirm(Order order) {
    const auto isIt = [&](const Order& paid) { return paid.TransactionId == order.TransactionId; };
    if (std::erase_if(pending_, isIt) == 0) return;
    Save();
    Confirmed(order);
}
