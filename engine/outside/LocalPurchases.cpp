/*
 * Sells what a JSON catalogue lists by asking the person at the screen. Buy starts Sell, which
 * finds only products that an earlier FetchProducts has put into products_, and which ends in a
 * failure, a delivery or a deferral. A delivered order stays in pending_ until Confirm takes it
 * out. Save writes pending_ and deferred_ into one file, and the constructor reads it back into
 * pending_ alone, so a deferred payment counts as paid at the next start.
 */
#include "engine/outside/LocalPurchases.h"

#include <fmt/format.h>

#include <algorithm>
#include <cmath>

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

constexpr double SecondsUntilPaid = 30;

struct Currency {
    std::string_view Languages, Code, Before, After;
    double ForADollar;
    const char* Point;  // none: only whole ones
};
// The first entry is the fallback: its empty Languages can't contain a code of two letters.
constexpr Currency Currencies[] = {
    {"", "USD", "$", "", 1, "."},     {"de es fr it nl", "EUR", "", " €", 1, ","}, {"pt", "BRL", "R$ ", "", 5, ","},
    {"pl", "PLN", "", " zł", 4, ","}, {"ja", "JPY", "¥", "", 150, nullptr},
};

const Currency& LocalCurrency() {
    const std::string language = Device::Facts().Language.substr(0, 2);
    // Without the check of the size, an empty language would be found in the first entry, and a
    // single letter inside another's code.
    const auto found = std::ranges::find_if(
        Currencies, [&](const Currency& one) { return language.size() == 2 && one.Languages.find(language) != language.npos; });
    return found == std::end(Currencies) ? Currencies[0] : *found;
}

// A price of 4.99 dollars becomes 499 hundredths and "4,99 €" in euros. In yen it becomes 74850
// hundredths, of which only the whole 748 are kept: "¥748".
Purchases::Product ReadProduct(const Json& from) {
    const Currency& currency = LocalCurrency();
    const std::string id = from["id"].AsText(), title = from["title"].AsText();
    const long hundredths = std::lround(from["price"].AsDouble() * currency.ForADollar * 100), whole = hundredths / 100;
    const std::string amount =
        currency.Point ? fmt::format("{}{}{:02}", whole, currency.Point, hundredths % 100) : std::to_string(whole);
    // Taken from the rounded hundredths, not from the file, so that the number agrees with the
    // text.
    const double price = currency.Point ? double(hundredths) / 100 : double(whole);
    return {
        id, id, title, title, fmt::format("{}{}{}", currency.Before, amount, currency.After), price, std::string(currency.Code)};
}

// Read once, at the first call, so the currency stays the same for the whole run even if the
// device's language changes. A missing file gives an empty catalogue.
const List<Purchases::Product>& Catalogue() {
    static const List<Purchases::Product> all = [] {
        List<Purchases::Product> read;
        const Json file = Json::Parse(Content::Read("outside/products.json").value_or("[]"));
        for (const Json& product : file.Items()) read.push_back(ReadProduct(product));
        return read;
    }();
    return all;
}

// The result points into the given list, so it holds only as long as that list isn't changed.
const Purchases::Product* Find(const List<Purchases::Product>& products, const std::string& id) {
    return products.Find([&](const auto& product) { return product.Id == id; });
}

// Waits for the connection; false when patience is at its end.
Task<bool> ReachStore(Purchases::Patience patience) {
    double wait = patience.FirstSeconds;
    // With 3 attempts the connection is looked at three times, with two waits between. Counting
    // starts at 1, so 0 attempts never match and it goes on without end.
    for (int attempt = 1; !Device::HasInternet(); ++attempt) {
        if (attempt == patience.Attempts) co_return false;
        co_await RealSeconds(wait);
        wait = std::min(wait * patience.Factor, patience.LongestSeconds);
    }
    co_return true;
}

}

LocalPurchases::LocalPurchases() {
    // A memory that can't be read is reported and doesn't stop the start; the orders read before
    // the error stay. One whose product has left the catalogue is skipped.
    try {
        const Json memory = Json::Parse(Files::Read(Memory()).value_or("[]"));
        for (const Json& order : memory.Items())
            if (const Product* product = Find(Catalogue(), order["product"].AsText()))
                pending_.push_back({order["transaction"].AsText(), {*product}});
    } catch (const std::exception& error) {
        ReportProblem("LocalPurchases", error.what());
    }
}

// Only the product's id is kept, and its title and price come from the catalogue at the next
// start. Cart[0] is there because Sell puts exactly one product into each order.
void LocalPurchases::Save() const {
    Json memory = Json::List();
    for (const List<Order>* orders : {&pending_, &deferred_})
        for (const Order& order : *orders)
            memory.Add(Json::Object({{"transaction", order.TransactionId}, {"product", order.Cart[0].Id}}));
    Files::TryWrite(Memory(), memory.Text());
}

Task<> LocalPurchases::Initialize(std::string) { co_await NextFrame(); }

// Looks once and doesn't wait; the patience isn't used here.
Task<> LocalPurchases::Connect(Patience) {
    if (!Device::HasInternet()) throw std::runtime_error("The store can't be reached");
    co_return;
}

void LocalPurchases::FetchProducts(std::vector<std::string> ids, Patience patience) { Start(Fetch(std::move(ids), patience)); }

Task<> LocalPurchases::Fetch(std::vector<std::string> ids, Patience patience) {
    if (!co_await ReachStore(patience)) {
        ProductsFetchFailed("The store can't be reached");
        co_return;
    }
    co_await RealSeconds(0.1);
    // Ids that the catalogue doesn't have are passed over without a failure, and those already
    // fetched aren't added twice. Listeners get everything fetched so far, not only what this call
    // asked for.
    for (const std::string& id : ids)
        if (const Product* product = Find(Catalogue(), id); product && !Find(products_, id)) products_.push_back(*product);
    ProductsFetched(products_);
}

void LocalPurchases::FetchPurchases() {
    // The store is a parameter and not a capture, because captures would be gone with the lambda
    // when the task goes on after the frame.
    Start([](LocalPurchases* self) -> Task<> {
        co_await NextFrame();
        // Goes through a copy, since a listener may call Confirm, which erases from pending_.
        for (const Order& order : List<Order>(self->pending_)) self->Pending(order);
    }(this));
}

void LocalPurchases::Buy(std::string id) { Start(Sell(std::move(id))); }

Task<> LocalPurchases::Sell(std::string id) {
    co_await NextFrame();
    const Product* product = Find(products_, id);
    // A failure carries an order too. For a product that wasn't fetched, it holds one with nothing
    // but the id.
    Order order{Random::Guid(), {product ? *product : Product{id, id}}};
    const auto fail = [&](PurchaseFailure reason) { Failed({order, reason, NameOf(reason)}); };
    if (!product) co_return fail(PurchaseFailure::ProductUnavailable);
    if (!Device::HasInternet()) co_return fail(PurchaseFailure::StoreNotConnected);
    // A product can't be bought again while an order for it is open: one paid but not confirmed is
    // a duplicate, one still deferred is an existing purchase.
    const auto isOfIt = [&](const Order& other) { return other.Cart[0].Id == id; };
    if (pending_.Find(isOfIt)) co_return fail(PurchaseFailure::DuplicateTransaction);
    if (deferred_.Find(isOfIt)) co_return fail(PurchaseFailure::ExistingPurchasePending);

    const std::string offer = product->Title + " for " + product->PriceText + "? Nothing is charged in this store.";
    // "Cancel" has to stay last in both questions, as the back key gives the last answer. Here
    // that is 2, which matches neither case and falls through to UserCancelled.
    const int answer = co_await Question::Ask("Purchase", offer, {"Pay", {"More", true}, "Cancel"}, "outside/Purchase");
    if (answer == 0) co_return Deliver(order);
    if (answer == 1) {
        const int mishap = co_await Question::Ask("Purchase", "What shall become of the payment?", {"Decline", "Defer", "Cancel"},
                                                  "outside/Purchase");
        if (mishap == 0) co_return fail(PurchaseFailure::PaymentDeclined);
        if (mishap == 1) co_return co_await PayLater(order);
    }
    fail(PurchaseFailure::UserCancelled);
}

Task<> LocalPurchases::PayLater(Order order) {
    deferred_.push_back(order);
    // Saved before the wait, so that the order isn't lost if the game is closed meanwhile.
    Save();
    Deferred(order);
    co_await RealSeconds(SecondsUntilPaid);
    // Not saved by itself: Deliver adds the order to pending_ first and then saves both lists, so
    // the file is never without it.
    deferred_.RemoveWhere([&](const Order& other) { return other.TransactionId == order.TransactionId; });
    Deliver(order);
}

void LocalPurchases::Deliver(const Order& order) {
    // Listed and saved before anybody hears of it, because a listener may confirm at once, and
    // Confirm ignores an order that isn't in pending_.
    pending_.push_back(order);
    Save();
    Pending(order);
}

// Takes a copy, so the order outlives the erasing even if the caller passed an element of
// PendingOrders. A second call for the same transaction does nothing and raises no event.
void LocalPurchases::Confirm(Order order) {
    const auto isIt = [&](const Order& paid) { return paid.TransactionId == order.TransactionId; };
    if (std::erase_if(pending_, isIt) == 0) return;
    Save();
    Confirmed(order);
}
