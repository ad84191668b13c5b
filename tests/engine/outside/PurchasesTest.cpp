/*
 * Plays purchases through the store's own dialog, from fetching the products to confirming a paid
 * order. Listen hooks on to the events of the store and writes each one into heard, so the tests
 * compare a whole course of events as one text. Tests about what survives a restart run the game
 * several times with Game::Live.
 */
#include "engine/outside/Purchases.h"

#include <gtest/gtest.h>

#include "engine/device/Device.h"
#include "engine/ui/Taps.h"
#include "tests/Game.h"

namespace {

std::string heard;

void Listen(Purchases& store) {
    store.ProductsFetched.Add([](const auto& products) { heard += std::to_string(products.size()) + " products "; });
    store.ProductsFetchFailed.Add([](const std::string&) { heard += "no products "; });
    store.Pending.Add([](const auto& order) { heard += "paid " + order.Cart[0].PriceText + " "; });
    store.Confirmed.Add([](const auto&) { heard += "confirmed "; });
    store.Failed.Add([](const auto& order) { heard += NameOf(order.Reason) + " "; });
    // Four names, but one comes twice and one is unknown, so 2 products are heard.
    store.FetchProducts({"dozarodev_coins_1", "dozarodev_no_ads", "dozarodev_coins_1", "unknown"}, {});
}

}

TEST(Purchases, APersonPaysOrCancels) {
    Game game("");
    Purchases& store = Purchases::Service();
    Listen(store);
    game.Pass(0.5);
    Taps::Allow(false);  // as the game does while it waits for the store
    store.Buy("dozarodev_no_ads");
    game.Pass(0.5);
    game.Tap("Cancel");
    store.Buy("dozarodev_no_ads");
    game.Pass(0.5);
    // Going back counts as cancelling, like the button.
    game.Back();
    store.Buy("dozarodev_no_ads");
    game.Pass(0.5);
    game.Tap("Pay");
    EXPECT_FALSE(game.Sees("Pay"));
    // The store's buttons could be tapped though the game's taps were off, and the store leaves
    // them off.
    EXPECT_FALSE(Taps::AreHeard());
    EXPECT_EQ(heard, "2 products UserCancelled UserCancelled paid $7.99 ");
    heard.clear();

    // The order paid above is not confirmed yet, so buying the same product again is refused as a
    // duplicate.
    store.Buy("dozarodev_no_ads");
    store.Buy("unknown");
    game.Pass(0.1);
    store.Confirm(store.PendingOrders()[0]);
    EXPECT_TRUE(store.PendingOrders().empty());
    EXPECT_EQ(heard, "DuplicateTransaction ProductUnavailable confirmed ");
}

TEST(Purchases, APaidOrderIsDeliveredUntilItIsConfirmed) {
    Game::Live(
        [](Game& game) {
            Listen(Purchases::Service());
            game.Pass(0.5);
            Purchases::Service().Buy("dozarodev_coins_1");
            game.Pass(0.5);
            // Paid but not confirmed, so the order is still open when the game ends.
            game.Tap("Pay");
        },
        "");
    // The first start after it delivers the order again and confirms it; the second no longer gets
    // it.
    for (const char* expected : {"2 products paid $0.99 confirmed ", "2 products "})
        Game::Live(
            [&](Game& game) {
                Purchases& store = Purchases::Service();
                Listen(store);
                game.Pass(0.5);
                store.FetchPurchases();
                game.Pass(0.1);
                if (!store.PendingOrders().empty()) store.Confirm(store.PendingOrders()[0]);
                EXPECT_EQ(heard, expected);
            },
            "");
}

TEST(Purchases, ADeferredPaymentArrivesWithTheNextStartInTheCurrencyOfTheDevice) {
    const auto speakGerman = [] {
        DeviceFacts facts = Device::Facts();
        facts.Language = "de-DE";
        Device::Change(facts);
    };
    Game::Live(
        [&](Game& game) {
            // Comes before the products are fetched, so that their prices are already written the
            // German way.
            speakGerman();
            Listen(Purchases::Service());
            game.Pass(0.5);
            for (const char* answer : {"Decline", "Defer"}) {
                Purchases::Service().Buy("dozarodev_no_ads");
                // The comma makes both calls the body of the loop: half a second for the dialog,
                // then the tap. More is tapped first to reach the other answers.
                for (const char* button : {"More", answer}) game.Pass(0.5), game.Tap(button);
            }
            Purchases::Service().Buy("dozarodev_no_ads");
            game.Pass(0.5);
            // Deferring is heard only when the product is bought again, as a purchase still
            // pending.
            EXPECT_EQ(heard, "2 products PaymentDeclined ExistingPurchasePending ");
        },
        "");
    Game::Live(
        [&](Game& game) {
            speakGerman();
            Listen(Purchases::Service());
            Purchases::Service().FetchPurchases();
            game.Pass(0.5);
            // The deferred payment has gone through by this start and is heard before the
            // products.
            EXPECT_EQ(heard, "paid 7,99 € 2 products ");
        },
        "");
}

TEST(Purchases, TheStoreNeedsAConnection) {
    Game game("");
    Device::SetInternet(false);
    Purchases& store = Purchases::Service();
    Listen(store);
    // A second request besides the one from Listen, and the only one with a limit of three
    // attempts.
    store.FetchProducts({"dozarodev_coins_1"}, {.Attempts = 3});
    game.Pass(4);  // after 1 and 2 seconds it gives up
    EXPECT_EQ(heard, "no products ");
    Device::SetInternet(true);
    game.Pass(10);  // the first request is more patient
    EXPECT_EQ(heard, "no products 2 products ");
}
