/*
 * Checks which tiles the store shows for a player's purchases and offers, how tiles are reused,
 * translated and priced, and how buying a booster leads through the store and back. The fixture
 * starts each of its tests at home on level 45 with purchases initialized. Tests then change the
 * player's record, the user type or a payload and have the store updated or reset before they read
 * it with the Shopping helpers, because the lists are built from that shared state.
 */
#include "engine/Journey.h"
#include "engine/content/Strings.h"
#include "engine/content/Templates.h"
#include "engine/device/Device.h"
#include "engine/ui/Button.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "game/dashboard/DashboardUI.h"
#include "game/experiments/ExperimentHelper.h"
#include "game/playerdata/UserType.h"
#include "game/playerdata/record/PowersData.h"
#include "game/rewards/RewardCell.h"
#include "game/screens/Popups.h"
#include "game/screens/StackManager.h"
#include "game/specials/boosters/Booster.h"
#include "game/store/PackTexts.h"
#include "game/store/ProductData.h"
#include "game/store/StorePackUI.h"
#include "tests/Payloads.h"
#include "tests/game/dashboard/AtHome.h"
#include "tests/game/store/Shopping.h"

using namespace Shopping;

namespace {

struct StoreScreen : testing::Test {
    // Must stay above game, which refers into it: members are initialized in the order of their
    // declaration.
    AtHome home{45};
    Game& game = home.game;

    void SetUp() override { SetUpStore(game); }
    // Updates the products first, so that a test can change Player() or Timers() and compare at
    // once. The bar separates the combo packs from the coin packs.
    std::string ShortList() {
        StoreConfig::Instance->UpdateStoreProducts();
        return Tiles("ComboPackParent") + " | " + Tiles("CoinPackParent");
    }
    // With none left in stock, the tap on the booster leads to the LocalBuyButton that the tests
    // press next.
    void AskForSlicer() {
        ServerDataConfig::CrumpledData()->Counts = 0;
        TapWhenReady(game, "LevelBtn");
        TapWhenReady(game, "Crumpled");
    }
};

// Cuts out the tags of styled text, so "<b>$5</b>" becomes "$5". It expects a '>' after each '<'.
std::string Plain(std::string text) {
    for (size_t open; (open = text.find('<')) != text.npos;) text.erase(open, text.find('>', open) - open + 1);
    return text;
}

}

TEST_F(StoreScreen, TheShortListFollowsWhatThePlayerHasAndIsOffered) {
    UsePayload("fail_offer");
    StoreConfig::UpdateStore();
    EXPECT_EQ(ShortList(), "dynasty_pack vozud_offer builder_pack | no_ads coins_1 coins_2 MoreButton");
    // With both timed offers on, vozud_offer leaves the list. With time left on its timer,
    // no_ads_offer takes the place of no_ads.
    UsePayload("timed_vozud_offer", R"({"IsEnabled": true})");
    UsePayload("timed_no_ads_offer", R"({"IsEnabled": true})");
    Timers().NoAdsOfferInfinitePowerTime = 60;
    EXPECT_EQ(ShortList(), "dynasty_pack builder_pack | no_ads_offer coins_1 coins_2 MoreButton");
    EXPECT_EQ(Tiles("ComboPackParentExpandedView"), "dynasty_pack builder_pack adventurer_pack");

    // Whoever owns the pack without ads no longer sees its tile, and coins_3 moves up, so that
    // three tiles still stand before MoreButton. The dynasty pack stays on show after its
    // purchase, and empire_pack joins the expanded list.
    Player().hasPurchasedNoAdsPack = Player().hasPurchasedDynastyPack = true;
    EXPECT_EQ(ShortList(), "dynasty_pack builder_pack | coins_1 coins_2 coins_3 MoreButton");
    EXPECT_EQ(Tiles("ComboPackParentExpandedView"), "dynasty_pack empire_pack builder_pack adventurer_pack");
    StoreUI::Instance->ShowStore(false);
    game.Pass(0.5);
    EXPECT_FALSE(game.Sees("POPULAR"));
}

TEST_F(StoreScreen, MoreShowsAllAndTheNextOpeningBeginsShortAgain) {
    StoreUI::Instance->ShowStore(true);
    TapWhenReady(game, "MoreButton");
    EXPECT_TRUE(game.Sees("ContentRectExtended"));
    EXPECT_EQ(Tiles("CoinPackParentExpandedView"), "no_ads coins_1 coins_2 coins_3 coins_4 coins_5 coins_6");
    game.Back();
    // The result of the tap is ignored on purpose: the store is already closing, and what counts
    // is that no purchase begins.
    Journey::TapOn("dozarodev_dynasty_pack/PurchaseButton");  // too late
    game.Pass(0.5);
    EXPECT_FALSE(StoreUI::Instance->IsProcessingViewShown());
    // Two openings in a row must leave a single entry on the stack, and the list must be short
    // again.
    for (int i = 0; i < 2; ++i) StoreUI::Instance->ShowStore(true);
    game.Pass(0.5);
    EXPECT_TRUE(game.Sees("MoreButton"));
    EXPECT_EQ(StackManager::Instance->Stacks.size(), 1u);
}

TEST(StoreCounter, StandsAtTheEdgeWithAndWithoutTheProfileBesideIt) {
    for (const int level : {12, 45})
        Game::Live(
            [level](Game& game) {
                AtHome home(game, level);
                SetUpStore(game);
                // The second opening would reveal a counter that is moved on from its last
                // position each time instead of being set to a fixed one.
                for (int opening = 0; opening < 2; ++opening) {
                    StoreUI::Instance->ShowStore(true);
                    game.Pass(1);
                    if (level == 12) game.Picture("store-coin-counter.png");
                    // This is x = -825, 135 to the right of an edge at -960, with a tolerance of
                    // 1.
                    EXPECT_NEAR(DashboardUI::Instance->CoinButton->Object().WorldPosition().x, 135 - 960, 1) << level;
                    LeaveStore(game);
                    game.Pass(1);
                }
            },
            AtHome::Persistent);
}

TEST_F(StoreScreen, TilesAreUsedAgainAndPacksWithoutAProductGetNone) {
    StoreConfig& store = *StoreConfig::Instance;
    // Keeps the tiles that exist before SetStore, so that reuse can be told by identity and not
    // just by equal content.
    const List<Ref<StorePackUI>> built{store.ExtendedStorePacks[0], store.StorePacksSmall[0]};
    List<StorePack> packs{*StoreConfig::FindPack("dozarodev_dynasty_pack"), *StoreConfig::FindPack("dozarodev_coins_1")};
    packs[0].items[3] = {.name = "purple_envelope", .quantity = 1};
    // No product has this id, so this pack must get no tile, and one of the two packs remains.
    packs[1].id = "unlisted";
    // Read before the store is opened from the stamps, to see below that closing it puts the order
    // back.
    const int storeOrder = StoreUI::Instance->Store->Get<Canvas>()->Order();

    store.SetStore(packs, true, OpenIndent::Stamp);
    store.OpenStoreWithFilteredPacks(true);
    game.Pass(0.5);
    game.Picture("store-envelopes.png");
    ASSERT_EQ(store.ExtendedStorePacks.Count(), 1);
    EXPECT_TRUE(built.Contains(store.ExtendedStorePacks[0]));
    // The envelope went in at index 3 and must be shown as the first item.
    EXPECT_EQ(store.ExtendedStorePacks[0]->storePack.items[0].name, "purple_envelope");
    EXPECT_TRUE(store.MonthlyPassStorePacksUI.empty());
    EXPECT_TRUE(game.Sees("Envelope Packs") && game.Sees("25K"));
    // The overlays are at 34 while this store is open and go back to 24 once it has closed.
    EXPECT_EQ(Extends::GetOverlays()->Get<Canvas>()->Order(), 34);

    game.Back();
    game.Pass(0.5);
    EXPECT_FALSE(store.isFromStampCollection);
    EXPECT_EQ(StoreUI::Instance->Store->Get<Canvas>()->Order(), storeOrder);
    EXPECT_EQ(Extends::GetOverlays()->Get<Canvas>()->Order(), 24);
}

TEST_F(StoreScreen, TheTilesFollowTheLanguageAndStayThoseOfTheAlbum) {
    StoreConfig& store = *StoreConfig::Instance;
    // Looks up the tile and its text at each call, so it also holds good after the tiles have been
    // set up anew.
    const auto title = [&] { return store.ExtendedStorePacks[0]->Object().Find("TitleText")->Get<Text>()->Content(); };
    EXPECT_EQ(title(), "Dynasty Pack");
    Strings::SetLanguage("de");
    EXPECT_EQ(title(), PackTexts::Title(*StoreConfig::FindPack("dozarodev_dynasty_pack")));
    EXPECT_NE(title(), "Dynasty Pack");

    store.SetStore(List<StorePack>{*StoreConfig::FindPack("dozarodev_dynasty_pack")}, true, OpenIndent::Stamp);
    // An initialization that comes late must not replace the packs given to SetStore. The coin
    // packs return with ResetStoreUI.
    StoreConfig::Instance->OnInitialized();
    EXPECT_EQ(Tiles("ComboPackParentExpandedView"), "dynasty_pack");
    EXPECT_EQ(Tiles("CoinPackParentExpandedView"), "");
    StoreConfig::ResetStoreUI();
    EXPECT_NE(Tiles("CoinPackParentExpandedView"), "");
}

TEST_F(StoreScreen, TimedItemsShareOneTimeButForTheTimeWithoutAds) {
    // Makes a tile outside the store and puts each active text at or below an object named
    // ThirdRow... in brackets. An empty text still counts, so "[][][7d][8h]" stands for four
    // active texts, the first two of them blank.
    const auto thirdRow = [&](const char* id) {
        const Ref<SceneObject> tile = Templates::Make("Store/NormalComboPack");
        tile->Get<StorePackUI>()->Setup(*StoreConfig::FindPack(id), nullptr, PackType::Normal);
        std::string texts;
        for (const Ref<Text>& text : tile->GetAllBelow<Text>())
            for (Ref<SceneObject> above = text->Object(); above && text->Object().IsActiveInScene(); above = above->Parent())
                if (above->Name().starts_with("ThirdRow")) texts += "[" + text->Content() + "]";
        return texts;
    };
    EXPECT_EQ(thirdRow("dozarodev_builder_pack"), "[][][7d][8h]");
    EXPECT_EQ(thirdRow("dozarodev_dynasty_pack"), "[][][][6h]");
    EXPECT_EQ(thirdRow("dozarodev_empire_pack"), "[x25][x25][2d]");
    EXPECT_EQ(thirdRow("dozarodev_starter_pack"), "");
    // The reset comes after the change of user type, so that the packs are made for the new one.
    // Of these three, only the empire pack differs for BUY_IN: its 2d becomes x25.
    CurrentUserType = UserType::BUY_IN;
    StoreConfig::ResetStoreUI();
    EXPECT_EQ(thirdRow("dozarodev_builder_pack"), "[][][7d][8h]");
    EXPECT_EQ(thirdRow("dozarodev_dynasty_pack"), "[][][][6h]");
    EXPECT_EQ(thirdRow("dozarodev_empire_pack"), "[x25][x25][x25]");
}

TEST_F(StoreScreen, NobodyIsSoldDaysWithoutAdsWhoNeverGetsAny) {
    // Resets the store before it looks, since the items of the pack depend on what the player owns
    // at that time.
    const auto lastItem = [] {
        StoreConfig::ResetStoreUI();
        return StoreConfig::FindPack("dozarodev_builder_pack")->items.back().name;
    };
    EXPECT_EQ(lastItem(), "no_ads");
    Player().hasPurchasedNoAdsPack = true;
    EXPECT_EQ(lastItem(), "x2");
    game.Tap("ShopBtn");
    game.Pass(2);
    game.Picture("store_without_ads.png");
}

TEST_F(StoreScreen, ABoosterIsBoughtForCoinsAndChosen) {
    // Exactly the price, so the purchase must go through and leave 0.
    Player().TotolCoins = 1800;
    AskForSlicer();
    TapWhenReady(game, "LocalBuyButton");
    EXPECT_EQ(Player().TotolCoins, 0);
    EXPECT_EQ(ServerDataConfig::CrumpledData()->Counts, 3);
    EXPECT_TRUE(game.Until([&] { return game.Sees("LevelStart"); }));
    EXPECT_TRUE(Booster::Of(Boosters::Crumpled).IsSelected());
    // One purchase reports two events in this order, first the coins spent and then the boosters
    // earned.
    EXPECT_EQ(Events("coin_purchase"),
              (std::vector<std::string>{"booster_purchase slicer: spend coins", "booster_purchase slicer: earn slicer"}));
}

TEST_F(StoreScreen, WithTooFewCoinsTheBoosterComesOnceTheyAreBought) {
    // One coin short of the price, so the buy button leads to the store. Leaving it without a
    // purchase must bring no booster.
    Player().TotolCoins = 1799;
    AskForSlicer();
    TapWhenReady(game, "LocalBuyButton");
    TapWhenReady(game, "Stall/CloseBtn");
    game.Pass(1);
    EXPECT_EQ(ServerDataConfig::CrumpledData()->Counts, 0);

    AskForSlicer();
    TapWhenReady(game, "LocalBuyButton");
    TapWhenReady(game, "dozarodev_coins_1/PurchaseButton");
    PayAndCollect(game);
    EXPECT_TRUE(game.Until([&] { return game.Sees("LevelStart"); })) << game.Seen();
    // The coin pack brings 2000 and the booster that was asked for before is then paid without
    // another tap: 1799 + 2000 - 1800 = 1999.
    EXPECT_EQ(Player().TotolCoins, 1999);
    EXPECT_EQ(ServerDataConfig::CrumpledData()->Counts, 3);
}

TEST(PackTexts, PricesKeepTheirCurrencyWhereverItStands) {
    Game game("");
    // The old price is the price before a discount in percent, price / (1 - discount / 100): 1.99
    // at 70 gives 1.99 / 0.3 = 6.63. At 100 this would divide by zero, and the price stays as it
    // is. Whole amounts lose their decimals, as "$5.00" does, and INR turns into its sign.
    const struct {
        const char* text;
        double price;
        int discount;
        const char *shown, *old, *doubled;
    } cases[] = {
        {"$4.99", 4.99, 50, "$4.99", "$9.98", "$9.98"},         {"$5.00", 5, 50, "$5", "$10", "$10.00"},
        {"US$1.99", 1.99, 70, "US$1.99", "US$6.63", "US$3.98"}, {"4,99 €", 4.99, 50, "4,99 €", "9,98 €", "9.98 €"},
        {"¥1,200", 1200, 100, "¥1,200", "¥1,200", "¥2400.00"},  {"¥148", 148, 70, "¥148", "¥493", "¥296.00"},
        {"INR 79.00", 79, 50, "₹79", "₹158", "INR 158.00"},
    };
    for (const auto& one : cases) {
        const Purchases::Product product{.PriceText = one.text, .Price = one.price};
        EXPECT_EQ(Plain(PackTexts::Price(&product)), one.shown);
        EXPECT_EQ(Plain(PackTexts::OldPrice(&product, {.discount = one.discount})), one.old);
        // Works from the text alone and doubles its amount, with two decimals after a point and no
        // separator for thousands: "¥1,200" gives "¥2400.00" and "4,99 €" gives "9.98 €".
        EXPECT_EQ(StoreConfig::GetOfferLocalizePrice(one.text), one.doubled);
    }
    // A key without a translation falls back to the name of the pack.
    EXPECT_EQ(PackTexts::Title({.name = "Own", .LocalizationKey = "NO_SUCH_KEY"}), "Own");
    EXPECT_EQ(PackTexts::Count({.name = "no_ads"}, PackTexts::Coins::Short), "LIFETIME");
}

TEST(PackTexts, TheFirstItemMovesToTheMiddleOfTheRewards) {
    // Of n items the first moves to index (n - 1) / 2, rounded down. With five, A goes to index 2
    // and gives BCADE; with two the index is 0, and nothing moves.
    for (const auto [before, after] : {std::pair{"A", "A"}, {"AB", "AB"}, {"ABC", "BAC"}, {"ABCDE", "BCADE"}}) {
        const auto pack = MakeShared<StorePack>();
        for (const char letter : std::string(before)) pack->items.Add({.name = {letter}});
        const Shared<StorePack> moved = StoreUI::MoveCoinsRewardToMiddle(pack);
        std::string order;
        for (const PackItem& item : moved->items) order += item.name;
        EXPECT_EQ(order, after);
    }
}

TEST_F(StoreScreen, ClassicPacksShowTheirProductAndPassTheGlowAround) {
    const Ref<SceneObject> shelf = SceneObject::Create("Shelf");
    shelf->Add<Canvas>()->SetOrder(100);
    const auto make = [&](float x) {
        const Ref<SceneObject> tile = Templates::Make("Store/ClassicPack", shelf);
        tile->SetPosition({x, 0, 0});
        return tile->Get<ProductData>();
    };
    const Ref<ProductData> combo = make(-200), coins = make(200);
    combo->SetCombo(0, {.Packages = "Novice Pack", .ProductIndex = "novice", .IsSpecialOffersActive = true}, "9,000", 1, 2, 3,
                    "$1.99");
    coins->SetCoin(1, {.Packages = "20,000", .ProductIndex = "coins"}, "20,000", "$4.99");
    const auto glowX = [&] { return combo->Object().Find("Glow/glowimage")->Position().x; };
    game.Pass(1.5);
    game.Picture("store-classic.png");
    EXPECT_TRUE(game.Sees("Novice Pack"));
    EXPECT_GT(glowX(), 0);
    // The glow was right of zero a moment ago, so finding it on the left shows that it has moved
    // on or begun again.
    EXPECT_TRUE(game.Until([&] { return glowX() < 0; }, 2.5));

    // Both buttons are pressed without a pause, and just the press on the combo may be reported as
    // a shop action.
    combo->OnBuyButtonClick();
    coins->OnBuyButtonClick();
    EXPECT_EQ(Count("ui_action", "shop novice"), 1);
    EXPECT_EQ(Count("ui_action", "shop coins"), 0);
}
