#include "engine/data/Preferences.h"
#include "game/dashboard/autoopen/DashboardAutoOpen.h"
#include "game/foundation/GameClock.h"
#include "game/playerdata/SavedRecord.h"
#include "game/playerdata/ServerConfig.h"
#include "game/playerdata/record/AdvertismentData.h"
#include "game/playerdata/record/StarterPackData.h"
#include "game/screens/StackManager.h"
#include "game/store/DynamicVozudOfferManager.h"
#include "game/store/NoAdsOfferManager.h"
#include "game/store/StarterPackManager.h"
#include "tests/Payloads.h"
#include "tests/game/dashboard/AtHome.h"
#include "tests/game/store/Shopping.h"

using namespace Shopping;
using Vozud = DynamicVozudOfferManager;

namespace {

struct Offers : testing::Test {
    AtHome home{30};
    Game& game = home.game;

    void SetUp() override { SetUpStore(game); }

    // Whether the queue has this popup now. It is the only one that opens.
    bool Opens(PopupName popup) {
        home.Arrive(AtHome::Quiet);
        return OpensInThisVisit(popup);
    }
    bool OpensInThisVisit(PopupName popup) {
        const auto events = PopupCatalogue.Build([](PopupName) { return 0; });
        if (!std::ranges::find(events, popup, &AutoOpenPopupEvent::popupName)->rule()) return false;
        DashboardAutoOpen::Instance->ForceNondelayableEventOpen(popup);
        return game.Until([&] { return game.Sees("PurchaseButton"); }, 2);
    }
    void Close() {
        AwaitRest(game);
        static int closings = 0;
        ++closings % 2 ? game.Back() : game.Tap("CloseBtn");
        ExpectTurnGivenBack();
    }
    void ExpectTurnGivenBack() {
        EXPECT_TRUE(game.Until([] { return !DashboardAutoOpen::Instance->CheckAnyEventPending(); }, 3));
        EXPECT_TRUE(StackExtension::IsNullable());
    }
    void Wait(int seconds) {
        GameClock::SetTime(GameClock::UtcNow().AddSeconds(seconds));
        game.Pass(2);
    }
    void SignedUpDaysAgo(double days) { Preferences::SetText("SignupDate", GameClock::UtcNow().AddDays(-days).ToIso()); }
};

struct VozudOffer : Offers {
    static constexpr PopupName Popup = PopupName::TIMED_DYNAMIC_VOZUD_OFFER;
    VozudOffer() {
        UsePayload("timed_vozud_offer",
                   R"({"IsEnabled": true, "NWT": 600, "ROD": 3600, "ROR": 300, "NRCP": 7200, "PRCP": 1000})");
        Player().TotolCoins = 600;
    }
};

}

TEST_F(VozudOffer, RunsRemindsOnceEndsAndPauses) {
    Player().TotolCoins = 601;
    EXPECT_FALSE(Opens(Popup));
    Player().TotolCoins = 600;
    ASSERT_TRUE(Opens(Popup));
    EXPECT_EQ(Vozud::Instance->GetOfferId(), "dozarodev_vozud_offer_timed_1");
    EXPECT_TRUE(game.Sees("60% OFF"));
    Close();
    EXPECT_FALSE(Opens(Popup));
    EXPECT_TRUE(game.Sees("VozudOfferIcon"));

    Wait(3300);
    ASSERT_TRUE(Opens(Popup)) << "the reminder";
    Close();
    EXPECT_FALSE(Opens(Popup));
    EXPECT_EQ(Player().dynamicVozudPackCount, 1);

    TapWhenReady(game, "VozudOfferIcon");
    game.Pass(1);
    Wait(300);
    EXPECT_FALSE(game.Sees("PurchaseButton") || game.Sees("VozudOfferIcon"));
    EXPECT_EQ(Count("timed_offer_start", "vozud_offer"), 1);
    EXPECT_EQ(Count("timed_offer_end", "vozud_offer"), 1);
    Wait(7100);
    EXPECT_FALSE(Opens(Popup));
    Wait(100);
    EXPECT_FALSE(Vozud::Instance->ShouldShowOfferPopup()) << "not in the same visit";
    EXPECT_TRUE(Opens(Popup));
}

TEST_F(VozudOffer, IsBoughtAtItsLastMomentAndAPushedOneIsTheSecondPack) {
    ASSERT_TRUE(Opens(Popup));
    TapWhenReady(game, "PurchaseButton");
    Wait(3600);
    PayAndCollect(game);
    ExpectTurnGivenBack();
    EXPECT_EQ(Player().TotolCoins, 8600);
    EXPECT_EQ(Timers().DynamicVozudOfferCooldownTime, 1000);
    EXPECT_EQ(Count("timed_offer_end", "vozud_offer"), 1);
    EXPECT_FALSE(Opens(Popup));

    ServerConfig::Instance->HasSeenDynamicVozudOffer = false;
    ASSERT_TRUE(Opens(Popup));
    EXPECT_EQ(Vozud::Instance->GetOfferId(), "dozarodev_vozud_offer_timed_2");
    EXPECT_EQ(Count("game_action", "timed_offer_activated vozud_offer pushed"), 1);

    AwaitRest(game);
    GameClock::SetTime(GameClock::UtcNow().AddSeconds(3600));
    game.Tap("PurchaseButton");
    PayAndCollect(game);
    EXPECT_EQ(Player().TotolCoins, 8600 + 13000) << "the popup hadn't noticed yet that its time was over";
}

TEST_F(VozudOffer, WaitsForTheStarterPackAndCountsCoinsOnTheirWay) {
    UsePayload("starter_pack", R"({"IsEnabled": true})");
    const Vozud& offer = *Vozud::Instance;
    Preferences::Delete("SignupDate");
    EXPECT_FALSE(offer.ShouldShowOfferPopup());
    SignedUpDaysAgo(8.9);
    EXPECT_FALSE(offer.ShouldShowOfferPopup());
    SignedUpDaysAgo(9.1);
    EXPECT_TRUE(offer.ShouldShowOfferPopup());
    Preferences::SetInt("IsStarCollected", 1);
    Preferences::SetInt("levelRewardCoins", 1);
    EXPECT_FALSE(offer.ShouldShowOfferPopup());
}

TEST_F(Offers, TheStarterPackComesAsOftenAsTheDayAllows) {
    UsePayload("starter_pack", R"({"IsEnabled": true, "MLU": 29, "IDTL": 2, "DTL": 2, "MDP": 2, "PCL": 3})");
    SignedUpDaysAgo(1);
    std::string openings;
    for (int won = 1; won <= 9; ++won) {
        ++Player().CurrentLevelIndex;
        StarterPackManager::IncrementLevelPlayed();
        if (!StarterPackManager::ShouldShowOfferPopup()) continue;
        ASSERT_TRUE(Opens(PopupName::STARTER_PACK));
        openings += std::to_string(won);
        Close();
    }
    EXPECT_EQ(openings, "25");

    GameClock::SetTime(GameClock::UtcNow().AddDays(1));
    for (bool isDue : {false, true}) {
        StarterPackManager::IncrementLevelPlayed();
        EXPECT_EQ(StarterPackManager::ShouldShowOfferPopup(), isDue);
    }
    Player().CurrentLevelIndex = 29;
    EXPECT_FALSE(StarterPackManager::IsOfferWindowActive());
    Player().CurrentLevelIndex = 30;
    EXPECT_TRUE(game.Sees("StarterPackIcon"));
    GameClock::SetTime(GameClock::UtcNow().AddDays(5));
    game.Pass(2);
    EXPECT_FALSE(game.Sees("StarterPackIcon") || StarterPackManager::IsOfferWindowActive());
}

TEST_F(Offers, TheStarterPackIsBoughtOnce) {
    UsePayload("starter_pack", R"({"IsEnabled": true, "IDTL": 0, "DTL": 0})");
    SignedUpDaysAgo(1);
    home.Arrive(AtHome::Quiet);
    StoreConfig::Instance->UpdateStoreProducts();
    EXPECT_EQ(Tiles("ComboPackParent"), "dynasty_pack vozud_offer starter_pack");
    TapWhenReady(game, "StarterPackIcon");
    TapWhenReady(game, "PurchaseButton");
    TapWhenReady(game, "Cancel");
    TapWhenReady(game, "OkayBtn");
    TapWhenReady(game, "PurchaseButton");
    PayAndCollect(game);
    ExpectTurnGivenBack();
    EXPECT_FALSE(game.Sees("StarterPackIcon") || StoreConfig::IsStarterPackOfferActive());
    EXPECT_FALSE(Opens(PopupName::STARTER_PACK) || game.Sees("StarterPackIcon")) << "at any later visit";
}

TEST_F(Offers, NoAdsIsOfferedOnceAfterTheFirstAd) {
    constexpr PopupName popup = PopupName::TIMED_NO_ADS_OFFER;
    UsePayload("timed_no_ads_offer", R"({"IsEnabled": true, "NOD": 900, "NAOR": 300})");
    EXPECT_FALSE(Opens(popup));
    Preferences::SetInt("DidSeeInterstitialAd", 1);
    ASSERT_TRUE(Opens(popup));
    EXPECT_GT(SavedRecord::ReadLocal()->HarvestData->NoAdsOfferInfinitePowerTime, 0) << "a game that ends now has lost it";
    Close();
    Wait(600);
    ASSERT_TRUE(OpensInThisVisit(popup)) << "the reminder";
    Wait(300);
    ExpectTurnGivenBack();
    Preferences::SetInt("DidSeeInterstitialAd", 1);
    EXPECT_FALSE(Opens(popup));
    EXPECT_EQ(Player().noAdsPackCount, 1);
    EXPECT_EQ(Count("game_action", "price_updated no_ads_offer"), 2);
}

TEST_F(Offers, NoAdsFollowsItsTriggerUntilItIsBought) {
    constexpr PopupName popup = PopupName::TIMED_NO_ADS_OFFER;
    UsePayload("timed_no_ads_offer", R"({"IsEnabled": true})");
    UsePayload("no_ads_popup_trigger", R"({"IsEnabled": true, "target_level": 30, "ad_count": 3})");
    ASSERT_TRUE(Opens(popup));
    Close();
    EXPECT_FALSE(Opens(popup));
    Player().AdData->TotalAutomaticAdViewedCount = 3;
    ASSERT_TRUE(Opens(popup));
    TapWhenReady(game, "PurchaseButton");
    PayAndCollect(game);
    ExpectTurnGivenBack();
    Player().AdData->LastNoAdsPopupAdCount = 0;
    EXPECT_TRUE(Player().hasPurchasedNoAdsPack);
    EXPECT_FALSE(Opens(popup) || game.Sees("NoAdsOfferIcon"));
}
