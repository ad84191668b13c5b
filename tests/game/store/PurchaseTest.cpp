#include "engine/data/Json.h"
#include "engine/data/Problem.h"
#include "engine/device/Device.h"
#include "engine/outside/LocalPurchases.h"
#include "game/dashboard/autoopen/DashboardAutoOpen.h"
#include "game/events/endlesstreasures/EndlessTreasuresEvent.h"
#include "game/experiments/ExperimentHelper.h"
#include "game/experiments/StorePack.h"
#include "game/foundation/GameClock.h"
#include "game/foundation/constants/Store.h"
#include "game/playerdata/ServerConfig.h"
#include "game/playerdata/record/InAppPurchasingData.h"
#include "game/rewards/RewardHelper.h"
#include "game/rewards/RewardKind.h"
#include "game/rewards/TimedPeriod.h"
#include "game/screens/ProcessConfig.h"
#include "game/screens/StackManager.h"
#include "game/store/StoreManager.h"
#include "tests/FullDisk.h"
#include "tests/game/dashboard/AtHome.h"
#include "tests/game/events/WithEvents.h"
#include "tests/game/store/Shopping.h"

using namespace Shopping;
using Words = std::vector<std::string>;

namespace {

constexpr auto Coins1 = "dozarodev_coins_1", Coins2 = "dozarodev_coins_2";

struct Purchase : testing::Test {
    explicit Purchase(int level = 45) : home(level) {}

    AtHome home;
    Game& game = home.game;
    Purchases& service = Purchases::Service();
    int coins = Player().TotolCoins;

    void SetUp() override { SetUpStore(game); }

    // Nothing is left of it that would keep the player from going on.
    void ExpectOver() {
        AwaitRest(game);
        EXPECT_FALSE(StoreUI::Instance->IsProcessingViewShown() || ProcessConfig::Instance->IsPurchasing);
        EXPECT_FALSE(StoreConfig::Instance->CurrentPurchasingProduct || StoreConfig::Instance->IsProcessingPurchaseInUI);
        EXPECT_TRUE(StackExtension::IsNullable());
    }
    void ExpectNotice(const char* header) {
        EXPECT_TRUE(game.Until([&] { return game.Sees(header); })) << game.Seen();
        TapWhenReady(game, "OkayBtn");
        ExpectOver();
    }
    Purchases::Order OrderOf(const std::string& id, const std::string& transaction) {
        return {transaction, {{.Id = id, .Price = 1, .Currency = "USD"}}};
    }
};

}

struct EarlyPurchase : Purchase {
    EarlyPurchase() : Purchase(7) {}
};

static void BuyEveryPack(Purchase& shop) {
    const List<StorePack> packs = StoreConfig::Packs();
    ASSERT_GE(packs.Count(), 18);
    for (const StorePack& pack : packs) {
        SCOPED_TRACE(pack.id);
        ASSERT_TRUE(StoreManager::FindProduct(pack.id));
        EXPECT_EQ(StoreManager::FindProduct(pack.id)->PriceText, pack.price);
        std::vector<int> before;
        for (const PackItem& item : pack.items) before.push_back(RewardKind::Of(item.name).Balance());
        Ask(shop.game, pack.id);
        PayAndCollect(shop.game);
        for (int i = 0; const PackItem& item : pack.items) {
            const int gain = RewardKind::Of(item.name).Balance() - before[i++];
            EXPECT_EQ(gain, RewardHelper::IsTimedReward(item.name) ? item.duration : item.quantity) << item.name;
        }
        shop.ExpectOver();
    }
}

TEST_F(Purchase, EveryPackGivesWhatItLists) {
    BuyEveryPack(*this);
    EXPECT_TRUE(Player().PendingPurchasePack.empty() && service.PendingOrders().empty());
    EXPECT_TRUE(Player().hasPurchasedNoAdsPack && Player().hasPurchasedStarterPack && Player().hasPurchasedDynamicVozudPack);
    EXPECT_EQ(ServerDataConfig::Data()->InAppPurchaseData->TotalIapPackCount, StoreConfig::Packs().Count());
}

TEST_F(EarlyPurchase, WhatOpensAtALaterLevelIsGivenAndBeginsThere) {
    WithEvents(home, {"zuziruz_uzazu_v3"});
    BuyEveryPack(*this);
    const int seconds = TimedPeriod::Dice.Duration(), doubled = TimedPeriod::DoubleRewards.Duration();
    EXPECT_FALSE(TimedPeriod::Dice.IsOn() || TimedPeriod::Slicer.IsOn());
    EXPECT_FALSE(TimedPeriod::DoubleRewards.IsOn() || TimedPeriod::NoAds.IsOn());
    game.Pass(60);
    Player().CurrentLevelIndex = 11;
    home.Arrive();
    EXPECT_TRUE(TimedPeriod::Dice.IsOn());
    EXPECT_GE(TimedPeriod::Dice.SecondsLeft(), seconds - 30);
    EXPECT_FALSE(TimedPeriod::Slicer.IsOn());

    Player().CurrentLevelIndex = 14;  // the first live event
    home.Arrive();
    EXPECT_GE(TimedPeriod::DoubleRewards.SecondsLeft(), doubled - 30);
    EXPECT_TRUE(TimedPeriod::DoubleRewards.IsOn() && !TimedPeriod::NoAds.IsOn());
    Player().CurrentLevelIndex = 15;  // the first adverts
    home.Arrive();
    EXPECT_TRUE(TimedPeriod::NoAds.IsOn());
}

TEST_F(Purchase, AnalyticsHearOfEachStepOnce) {
    Ask(game, "dozarodev_adventurer_pack");
    PayAndCollect(game);
    const std::string pack = "successful dozarodev_adventurer_pack shop";
    EXPECT_EQ(Events("purchase"),
              (Words{"initiated dozarodev_adventurer_pack shop", pack, pack + ": spend USD", pack + ": earn undo",
                     pack + ": earn wild", pack + ": earn coins", pack + ": earn lucky_dice", pack + ": earn lucky_dice"}));
    const EventProperties earned = AnalyticsSDK::Reported("purchase")[5].Properties;
    EXPECT_EQ(earned, (EventProperties{.kingdom = "successful",
                                       .phylum = "dozarodev_adventurer_pack",
                                       .analyticsClass = "shop",
                                       .value = 16000,
                                       .value2 = 16000,
                                       .value3 = "inventory",
                                       .totalValue = coins + 16000}));
    EXPECT_EQ(Count("ui_action", "home purchase_successful"), 1);
}

TEST_F(Purchase, WhatIsNotPaidEndsWithANotice) {
    Ask(game, Coins1);
    game.Tap("Cancel");
    ExpectNotice("Purchase Cancelled!");
    Ask(game, Coins1);
    TapWhenReady(game, "More");
    TapWhenReady(game, "Decline");
    ExpectNotice("Purchase Cancelled!");
    StoreConfig::Instance->Buy(MakeShared<StorePack>(StorePack{.id = "nowhere"}));
    ExpectNotice("Purchase Cancelled!");

    Words reasons;
    for (const auto& event : AnalyticsSDK::Reported("purchase"))
        if (event.Properties.kingdom == "failed") reasons.push_back(*event.Properties.value3);
    EXPECT_EQ(reasons, (Words{"UserCancelled", "PaymentDeclined", "ProductUnavailable"}));
    EXPECT_EQ(Player().TotolCoins, coins);
    EXPECT_FALSE(Player().isAPaidUser);

    service.Failed({OrderOf(Coins1, "late")});  // nobody waits for it
    game.Pass(1);
    ExpectOver();
}

TEST_F(Purchase, DeferredPaymentsAreHandedOverOnTheNextVisit) {
    for (const char* id : {Coins1, Coins2}) {
        Ask(game, id);
        TapWhenReady(game, "More");
        TapWhenReady(game, "Defer");
        ExpectNotice("Purchase Pending");
    }
    ASSERT_TRUE(game.Until([] { return Player().PendingPurchasePack.Count() == 2; }, 40));
    ExpectOver();
    EXPECT_EQ(Player().TotolCoins, coins);

    ProcessConfig::Instance->SetCurrentTrigger(TriggerName::FOREGROUND);
    game.Pass(2);
    EXPECT_FALSE(game.Sees("StoreState"));
    ProcessConfig::Instance->TriggerName = TriggerName::LEVEL_LOSE;
    home.Arrive();
    for (int gain : {2000, 12500}) {
        TapWhenReady(game, "StoreSuccessContinueButton");
        game.Pass(3);
        EXPECT_EQ(Player().TotolCoins, coins + gain);
        EXPECT_EQ(game.Until([&] { return game.Sees("StoreState"); }, 0.5), gain == 2000) << "the next comes at once";
    }
    EXPECT_TRUE(Player().PendingPurchasePack.empty());
}

TEST_F(Purchase, PacksThatWaitLeaveTheHomeScreenFree) {
    const auto isBusy = [] { return DashboardAutoOpen::Instance->CheckAnyEventPending(); };
    const PackItem envelope{.name = "red_envelope", .quantity = 1};
    Player().PendingPurchasePack = {MakeShared<StorePack>(StorePack{.id = "with_envelope", .items = {envelope}}),
                                    StoreConfig::FindPack(Coins1)};
    home.Arrive();
    ASSERT_TRUE(game.Until([] { return DashboardAutoOpen::IsCurrent(PopupName::PROCESS_PURCHASE); })) << game.Seen();
    DashboardAutoOpen::Instance->ResetEvents();
    TapWhenReady(game, "StoreSuccessContinueButton");
    home.Rest();
    EXPECT_FALSE(isBusy()) << "no icon answers any more";

    home.Arrive();
    home.Rest();
    EXPECT_EQ(Player().TotolCoins, coins + 2000);
    EXPECT_TRUE(Player().PendingPurchasePack.empty());
}

TEST_F(Purchase, AnOrderThatComesAgainIsNotGrantedAgain) {
    for (int i = 0; i < 2; ++i) service.Pending(OrderOf(Coins1, "same"));
    service.Pending(OrderOf("dozarodev_unheard_of", "other"));
    EXPECT_EQ(Player().PendingPurchasePack.Count(), 1);
    EXPECT_EQ(ServerDataConfig::Data()->InAppPurchaseData->TotalIapPackCount, 1);
    ExpectOver();
}

TEST_F(Purchase, AnOrderForAnotherPackWaitsUntilThePurchaseIsOver) {
    Ask(game, Coins1);
    TapWhenReady(game, "More");
    TapWhenReady(game, "Defer");
    ExpectNotice("Purchase Pending");
    Ask(game, Coins2);
    game.Pass(31);
    EXPECT_EQ(service.PendingOrders().Count(), 1);
    service.Failed({OrderOf(Coins1, "earlier")});  // which isn't the one under way
    PayAndCollect(game);
    EXPECT_EQ(Player().TotolCoins, coins + 10500);
    EXPECT_TRUE(game.Until([&] { return service.PendingOrders().empty(); }));
    EXPECT_EQ(StoreConfig::GetPendingPurchaseFromUserData()->id, Coins1);
}

TEST_F(Purchase, APassStaysPendingUntilItsEventHasTakenIt) {
    StoreConfig::Instance->Buy(MakeShared<StorePack>(StorePack{.id = Constants::Store::Products::MonthlyPassID}));
    TapWhenReady(game, "Pay");
    ASSERT_TRUE(game.Until([&] { return game.Sees("StoreSuccessTickView"); }));
    Player().PendingPurchasePack.Add(StoreConfig::FindPack(Coins1));
    game.Pass(1);
    game.Back();
    EXPECT_TRUE(game.Sees("StoreSuccessTickView"));
    ASSERT_TRUE(game.Until([&] { return !game.Sees("StoreState"); }));
    EXPECT_FALSE(game.Sees("StoreSuccessContinueButton"));
    ExpectOver();
    EXPECT_EQ(Player().PendingPurchasePack.Count(), 2);
    EXPECT_EQ(StoreConfig::GetPendingPurchaseFromUserData()->id, Coins1) << "it keeps no other pack waiting";
}

TEST_F(Purchase, WhatCanBeOwnedOnceIsNotSoldAgainWhileItWaits) {
    using namespace Constants::Store::Products;
    const char* orders[][2] = {{NoAdsOfferID, NoAdsID}, {StarterPackID, StarterPackID}, {MonthlyPassID, MonthlyPassID}};
    for (const auto& [paid, wanted] : orders) {
        SCOPED_TRACE(wanted);
        service.Pending(OrderOf(paid, paid));  // recorded, and the game has ended before it was handed over
        StoreUI::Instance->ShowStore(false);
        game.Pass(0.5);
        EXPECT_FALSE(game.Sees(std::string(wanted) + "/PurchaseButton"));
        LeaveStore(game);
        StoreConfig::Instance->Buy(MakeShared<StorePack>(StorePack{.id = wanted}));
        EXPECT_TRUE(game.Until([&] { return game.Sees("StoreSuccessTickView"); })) << game.Seen();
        EXPECT_FALSE(game.Sees("Pay"));
        if (!StoreConfig::IsPass(wanted)) TapWhenReady(game, "StoreSuccessContinueButton");
        game.Pass(5);
        ExpectOver();
    }
    EXPECT_TRUE(Player().hasPurchasedNoAdsPack);
    EXPECT_EQ(ServerDataConfig::Data()->InAppPurchaseData->TotalIapPackCount, 3);
}

TEST_F(Purchase, ATreasureWhoseEventDoesNotRunIsNeitherRecordedNorConfirmed) {
    const auto treasures = MakeShared<EndlessTreasuresEvent>();
    treasures->Id = "007";
    treasures->EndlessPacks = {FromJson<EndlessPack>(R"({"PackId": "dozarodev_coins_1", "PaymentType": "PAID"})")};
    ExperimentHelper::GetEndlessTreasuresEventValue({treasures});
    Ask(game, Coins1);
    TapWhenReady(game, "Pay");
    ExpectNotice("Purchase Pending");
    service.FetchPurchases();
    game.Pass(0.1);
    EXPECT_FALSE(Player().isAPaidUser);
    EXPECT_EQ(service.PendingOrders().Count(), 1);

    // Once it can be had, the player isn't charged again.
    treasures->EndlessPacks.clear();
    Ask(game, Coins1);
    TapWhenReady(game, "StoreSuccessContinueButton");
    game.Pass(5);
    EXPECT_EQ(Player().TotolCoins, coins + 2000);
    EXPECT_TRUE(service.PendingOrders().empty());
}

TEST_F(Purchase, ThePlayerIsAskedForPatienceAfterTenSeconds) {
    Ask(game, Coins1);
    game.Pass(9);
    EXPECT_FALSE(game.Sees("pleaseWaitText"));
    game.Pass(1.5);
    EXPECT_TRUE(game.Sees("pleaseWaitText"));
}

TEST_F(Purchase, ThoseWhoWaitForTheStoreAreCalledOnce) {
    int calls = 0;
    StoreUI::Instance->StoreEvents.Add([&] { ++calls; });
    StoreUI::Instance->ShowStore(false);
    TapWhenReady(game, "dozarodev_coins_1/PurchaseButton");
    TapWhenReady(game, "Cancel");
    TapWhenReady(game, "OkayBtn");
    game.Pass(1);
    EXPECT_EQ(calls, 0) << "the store is still open";
    for (int i = 0; i < 2; ++i) {
        StoreUI::Instance->ShowStore(false);
        TapWhenReady(game, "dozarodev_coins_1/PurchaseButton");
        PayAndCollect(game);
        EXPECT_EQ(calls, 1);
    }

    StoreUI::Instance->StoreEvents.Add([&] { StoreConfig::CanRemoveStoreListener = ++calls > 2; });
    for (int i = 0; i < 3; ++i) StoreUI::Instance->CloseStore(true);
    EXPECT_EQ(calls, 3) << "it asked for one more call";
}

TEST_F(Purchase, RewardsThatWereShownAreAddedWhenTheGameComesBack) {
    ServerDataConfig::InAppPurchasingData& saved = *ServerDataConfig::Data()->InAppPurchaseData;
    saved.SaveRewards = {{FirebaseData::SpecialPowers::Coins, false, 70}, {FirebaseData::SpecialPowers::Coins, false, 30}};
    saved.IsRewardDisplayedButNotAdded = true;
    for (int i = 0; i < 2; ++i) home.Arrive(AtHome::Quiet);
    EXPECT_EQ(Player().TotolCoins, coins + 100);
}

TEST_F(Purchase, TheServiceKeepsAnOrderUntilTheRecordIsOnTheDisk) {
    Problems::Expect("");  // all that can't be written is reported
    FillDisk(1000);        // there is room for the order, and none for the record
    Ask(game, Coins1);
    PayAndCollect(game);
    EXPECT_EQ(service.PendingOrders().Count(), 1) << "a game that ends now has lost what was paid for";
    const int bought = Player().TotolCoins;
    EXPECT_GT(bought, coins);
    Ask(game, Coins1);  // of which the service sells no second one before that
    const bool isToldSo = game.Until([&] { return game.Sees("Purchase Cancelled!"); });
    FillDisk();  // also for what a failure has to say
    EXPECT_TRUE(isToldSo) << game.Seen();
    ServerConfig::Instance->SaveLocalData();
    service.FetchPurchases();
    game.Pass(0.5);
    EXPECT_TRUE(service.PendingOrders().empty());
    EXPECT_EQ(Player().TotolCoins, bought);
}

// ---- Setting up ----

TEST_F(Purchase, AnOpenStoreStaysOpenWhenFurtherProductsCantBeFetched) {
    Device::SetInternet(false);
    StoreManager::Instance->FetchProducts({"dozarodev_treasure_of_an_earlier_trail"});
    game.Pass(60);
    EXPECT_TRUE(StoreConfig::IsInitialized());
}

namespace {

// A service that answers a request for products as a test says.
struct Moody : LocalPurchases {
    static inline std::function<void(Moody&)> answer;
    std::vector<std::string> askedFor;
    int confirmed = 0;

    void Confirm(Order) override { ++confirmed; }
    void FetchProducts(std::vector<std::string> ids, Patience) override {
        askedFor = std::move(ids);
        if (answer) answer(*this);
    }
    void Serve() { LocalPurchases::FetchProducts(askedFor, {}); }
};

struct StoreSetUp : testing::Test {
    Moody* service = new Moody;
    bool isUsed = (Purchases::Use(std::unique_ptr<Purchases>(service)), true);
    AtHome home{45, [] { Device::SetInternet(false); }};
    Game& game = home.game;

    StoreSetUp() {
        game.Pass(0.5);
        Device::SetInternet(true);
    }
};

}

TEST_F(StoreSetUp, EveryWayItFailsIsToldAtOnceAndCanBeTriedAgain) {
    const std::function<void(Moody&)> failures[] = {
        [](Moody& store) { store.ProductsFetched({}); },
        [](Moody& store) { store.ProductsFetchFailed("Out of order"); },
        [](Moody& store) { store.ProductsFetchFailed(Constants::Error::RETREIVE_PRODUCTS_SUBSET_ERROR); },
    };
    Moody::answer = failures[0];
    StoreUI::Instance->ShowStore(true);
    for (const auto& failure : failures) {
        Moody::answer = failure;
        TapWhenReady(game, "RetryButton");
        game.Pass(1);
        EXPECT_TRUE(game.Sees("Store Closed"));
        EXPECT_FALSE(StoreManager::Instance->isInitializing);
    }
    Moody::answer = &Moody::Serve;
    TapWhenReady(game, "RetryButton");
    EXPECT_TRUE(game.Until([&] { return game.Sees("MoreButton"); })) << game.Seen();
    EXPECT_EQ(Count("initialize", "shop successful"), 1);
}

TEST_F(StoreSetUp, AnOrderWithoutAnIdIsConfirmedAsWell) {
    service->Pending({"", {{.Id = Coins1}}});
    EXPECT_EQ(Player().PendingPurchasePack.Count(), 1);
    EXPECT_EQ(service->confirmed, 1) << "or it comes, and is granted, at every start";
}

TEST_F(StoreSetUp, APlayerWaitsTenSecondsAndALateAnswerOpensNothing) {
    int calls = 0;
    StoreUI::Instance->StoreEvents.Add([&] { ++calls; });
    StoreUI::Instance->ShowStore(true);
    game.Pass(9.5);
    EXPECT_TRUE(game.Sees("Loading..."));
    game.Pass(1);
    EXPECT_TRUE(game.Sees("Store Closed"));
    game.Back();
    service->Serve();
    game.Pass(1);
    EXPECT_TRUE(StoreConfig::IsInitialized());
    EXPECT_TRUE(StackExtension::IsNullable());
    EXPECT_EQ(calls, 1) << "who waited for the store goes on without it";
}

TEST_F(StoreSetUp, TheWaitBeforeTheNextAttemptGrows) {
    Moody::answer = [](Moody& store) { store.ProductsFetchFailed("Out of order"); };
    for (int i = 0; i < 2; ++i) {
        StoreConfig::InitializePurchase();
        game.Pass(0.2);
    }
    const int attempts = *AnalyticsSDK::Reported("initialize").back().Properties.value;
    Device::PassBy(TimeSpan::FromSeconds(180 * attempts - 2));
    EXPECT_FALSE(StoreConfig::Instance->ShouldReInitializeStore());
    Device::PassBy(TimeSpan::FromSeconds(3));
    EXPECT_TRUE(StoreConfig::Instance->ShouldReInitializeStore());
}

TEST_F(StoreSetUp, WithoutAConnectionThePlayerIsToldAndNothingIsBought) {
    Device::SetInternet(false);
    Ask(game, Coins1);
    EXPECT_TRUE(game.Sees("Connection Failed"));
    TapWhenReady(game, "OkayBtn");
    AwaitRest(game);

    StoreUI::Instance->ShowStore(true);
    game.Pass(1);
    EXPECT_TRUE(game.Sees("No Internet!"));
    Device::SetInternet(true);
    Moody::answer = &Moody::Serve;
    TapWhenReady(game, "Try Again");
    EXPECT_TRUE(game.Until([&] { return game.Sees("MoreButton"); })) << game.Seen();
}
