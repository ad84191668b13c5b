#include "engine/input/Input.h"
#include "engine/ui/Text.h"
#include "game/developer/Words.h"
#include "game/events/stamps/StampCollectionPack.h"
#include "game/events/stamps/lobby/StarRedemption.h"
#include "game/rewards/RewardKind.h"
#include "game/social/UserProfileInfo.h"
#include "tests/game/events/stamps/WithStamps.h"
#include "tests/game/store/Shopping.h"

using namespace Stamps;

namespace {

struct StampLobby : Collector {};
struct StampPrize : Collector {};

int Balance(const char* reward) { return RewardKind::Of(reward).Balance(); }
StampCollectionEvent& Rules() { return *Album().GetStampCollectionEvent(); }

void CompleteAllPacks() {
    Words::CollectStamps(144);
    Progress().HasCompletedAllPacks = true;
}

}

// ---- The album ----

TEST_F(StampLobby, APageThatComesToRestHasBeenSeen) {
    Words::CollectStamps(14);
    for (const int pack : {0, 1, 11}) Progress().CurrentCollectionProgress[pack].UnseenStampCount = 2;
    Progress().CurrentCollectionProgress[1].StampCollection[1] = {"c_s02_i02", true, 3};
    OpenLobby();
    EXPECT_TRUE(game.Sees("14/144") && game.Sees("pack_1/Tick") && game.Sees("pack_2/Unseen"));

    game.Tap("pack_2");
    game.Pass(0.4);
    EXPECT_TRUE(game.Sees("Set 2/12") && game.Sees("New") && game.Sees("+3"));
    EXPECT_FALSE(Progress().CurrentCollectionProgress[1].StampCollection[1].IsNew);
    EXPECT_EQ(Told("ui_viewed", "sub_collection").at(0).value3, "c_s02_i01;c_s02_i02;");
    EXPECT_EQ(Progress().CurrentCollectionProgress[0].UnseenStampCount, 2);  // though it is drawn already

    game.Tap("ArrowPrevious");
    game.Pass(0.5);
    for (const InputEvent& event : {InputEvent{InputEvent::Kind::Press, {-300, -20}},
                                    {InputEvent::Kind::Move, {-100, -20}},
                                    {InputEvent::Kind::Move, {200, -20}},
                                    {InputEvent::Kind::Release, {200, -20}}}) {
        Input::Add(event);
        game.Pass(0.05);
    }
    game.Pass(0.5);
    EXPECT_EQ(Told("ui_viewed", "sub_collection").back().analyticsClass, "pack_12");
    game.Back();
    game.Pass(0.3);
    EXPECT_FALSE(game.Sees("Unseen"));
    game.Back();
    EXPECT_TRUE(game.Until(IsFree, 1));
}

TEST_F(StampLobby, AMissingStampLeadsToEnvelopesThatOpenOverTheLobby) {
    Shopping::SetUpStore(game);
    OpenLobby();
    game.Tap("pack_1");
    TapWhenThere(game, "Snail");
    ASSERT_TRUE(Meets(game, "Envelope Packs"));
    EXPECT_EQ(Told("ui_action", "stamp_click").at(0).value3, "c_s01_i03");
    EXPECT_EQ(Shopping::Tiles("CoinPackParentExpandedView"), "");
    TapWhenThere(game, "dozarodev_dynasty_pack/PurchaseButton");
    TapWhenThere(game, "Pay");
    TapWhenThere(game, "StoreSuccessContinueButton");
    OpenEnvelope(game);
    EXPECT_TRUE(Meets(game, "6/144"));

    TapWhenThere(game, "StampLobby/CloseBtn");
    ASSERT_TRUE(game.Until(IsFree));
    game.Tap("ShopBtn");
    game.Pass(0.5);
    EXPECT_FALSE(game.Sees("Envelope Packs"));
    EXPECT_NE(Shopping::Tiles("CoinPackParent"), "");
}

TEST_F(StampLobby, WithoutEnvelopesInTheStoreAMissingStampComesForward) {
    UsePayload("game_store", R"({"StorePacks": [{"id": "dozarodev_coins_1"}]})");
    OpenLobby();
    game.Tap("pack_1");
    TapWhenThere(game, "Snail");
    game.Pass(0.8);
    EXPECT_TRUE(game.Sees("You can collect this stamp from events, and rewards!"));
    Input::Tap({-690, 170});  // on another stamp, which stays where it is
    game.Pass(0.8);
    EXPECT_FALSE(game.Sees("Preview") || ProcessConfig::Instance->InProcess(false));
    EXPECT_EQ(Told("ui_action", "stamp_click").size(), 1u);
}

// ---- Stars ----

TEST_F(StampLobby, AChestTakesTheDuplicatesThatFitItsPrice) {
    using enum StampType;
    struct Spare {
        int Stars;
        StampType Type;
        int Copies, Left;
    };
    const struct {
        int Carried, Cost;
        std::vector<Spare> Stamps;
    } cases[] = {{0, 4, {{3, SILVER, 2, 2}, {2, SILVER, 2, 1}, {1, SILVER, 2, 1}}},
                 {0, 2, {{3, SILVER, 2, 2}, {2, GOLD, 2, 1}}},
                 {0, 2, {{2, GOLD, 2, 2}, {2, SILVER, 2, 1}}},
                 {1, 7, {{2, SILVER, 5, 2}}},
                 {0, 20, {{2, SILVER, 3, 1}, {0, SILVER, 2, 2}}},
                 {9, 5, {{1, SILVER, 4, 4}}}};
    for (const auto& one : cases) {
        StampCollectionEventUserProgress progress;
        progress.PreviousStampStars = one.Carried, progress.StampStars = 30;
        progress.CurrentCollectionProgress = {{.PackId = "pack"}};
        List<CollectionPack> packs{{.PackId = "pack"}};
        auto& owned = progress.CurrentCollectionProgress[0].StampCollection;
        for (const Spare& stamp : one.Stamps) {
            owned.Add({.Id = std::to_string(owned.Count()), .CollectedCount = stamp.Copies});
            packs[0].Stamps.Add({.Id = owned.back().Id, .Stars = stamp.Stars, .StampType = stamp.Type});
        }
        StarRedemption::Spend(one.Cost, progress, &packs);
        EXPECT_EQ(progress.PreviousStampStars, std::max(one.Carried - one.Cost, 0));
        EXPECT_EQ(progress.PreviousStampStars + progress.StampStars, one.Carried + 30 - one.Cost);
        for (int i = 0; i < owned.Count(); i++)
            EXPECT_EQ(owned[i].CollectedCount, one.Stamps[i].Left) << &one - cases << " " << i;
    }
    EXPECT_EQ(Told("stamp_star_chest", "stamp_redeemed").size(), std::size(cases) - 1);
    EXPECT_EQ(Told("stamp_star_chest", "stamp_redeemed").at(3).value3, "0,3;");
}

TEST_F(StampLobby, AChestIsBoughtOnceAndPaysWhateverItHolds) {
    Rules().StarsReward[0].Reward = {.RewardName = "no_ads", .MilestoneRewardQuantity = 3600};
    Progress().StampStars = 119;
    OpenLobby();
    EXPECT_TRUE(game.Sees("RedeemBtn/Notice"));
    game.Tap("RedeemBtn");
    TapWhenThere(game, "Offer2/TooDearBtn");
    EXPECT_TRUE(Meets(game, "Not enough stars!"));
    EXPECT_EQ(Told("ui_action", "collection").at(0).value, 0);

    game.Tap("Offer1/BuyBtn");
    CallOperation(*game.Find("Offer1"), "OnRedeemButtonClick(0)");
    EXPECT_EQ(Progress().StampStars, 69);
    EXPECT_EQ(Balance("no_ads"), 3600);
    TapWhenThere(game, "TapOpenButton");
    EXPECT_TRUE(game.Until([] { return !ProcessConfig::Instance->InProcess(false); }));
    EXPECT_TRUE(game.Sees("StampLobby"));
}

TEST_F(StampLobby, AChestsEnvelopeOpensAtOnceAndNotAtAllAfterTheSeason) {
    Progress().StampStars = 100;
    OpenLobby();
    const auto buy = [&] {
        ASSERT_TRUE(game.Until([] { return !ProcessConfig::Instance->InProcess(false); }));
        game.Tap("RedeemBtn");
        TapWhenThere(game, "Offer1/BuyBtn");
        TapWhenThere(game, "TapOpenButton");
    };
    buy();
    OpenEnvelope(game);
    EXPECT_TRUE(Meets(game, "3/144"));
    GameClock::SetTime(March(22));
    buy();
    EXPECT_FALSE(Meets(game, "TapToOpenBtn", 5));
    EXPECT_TRUE(Progress().RewardEnvelopeDetailsList.empty());
}

// ---- Prizes ----

TEST_F(StampPrize, PacksPayOneAfterTheOtherAndAChestPaysWhatIsInIt) {
    Words::CollectStamps(24);
    for (const int pack : {0, 1}) Progress().CurrentCollectionProgress[pack].IsPackRewardClaimed = false;
    Rules().Collections[1].Reward = {"chestbox1", {"wild", "undo"}, 1, {2, 1}, EventRewardCollectionType::Chest};
    const int coins = Balance("coins"), wild = Balance("wild");
    OpenLobby();
    game.Back();
    TapWhenThere(game, "TapToClaimBtn");
    EXPECT_EQ(Balance("coins"), coins + 500);
    ASSERT_TRUE(Meets(game, "Farmyard"));
    TapWhenThere(game, "TapToClaimBtn");
    EXPECT_TRUE(game.Until(IsFree));
    EXPECT_EQ(Balance("wild"), wild + 2);
    EXPECT_EQ(Told("reward_granted", "event").size(), 3u);
}

TEST_F(StampPrize, ThatCannotBeShownLeavesTheHomeScreenToThePlayer) {
    Progress().CurrentCollectionProgress[0] = {.PackId = "unknown", .IsPackComplete = true};
    Problems::Expect("OpenStampCollectionPackCompletionPopup");
    DashboardAutoOpen::Instance->RevalidatePopups();
    EXPECT_TRUE(game.Until(IsFree, 2));
}

TEST_F(StampPrize, OfTheCollectionBeginsTheGrandOneWhichIsTheLast) {
    CompleteAllPacks();
    Progress().StampStars = 40;
    const int coins = Balance("coins");
    DashboardAutoOpen::Instance->RevalidatePopups();
    TapWhenThere(game, "TapOpenButton");
    EXPECT_EQ(Balance("coins"), coins);
    TapWhenThere(game, "BadgeScreen/OkButton");
    TapWhenThere(game, "StampStart/OkButton");
    OpenEnvelope(game);
    ASSERT_TRUE(game.Until(IsFree));
    EXPECT_EQ(Balance("coins"), coins + 5000);
    EXPECT_EQ(std::pair(Progress().PreviousStampStars, Progress().CurrentCollectedStamps), std::pair(40, 3));

    CompleteAllPacks();
    DashboardAutoOpen::Instance->RevalidatePopups();
    home.Rest();
    EXPECT_EQ(Balance("coins"), coins + 15000);
    EXPECT_TRUE(game.Sees("Completed"));
    const UserProfileInfo& profile = *ServerDataConfig::GetCurrentUserProfileInfo();
    EXPECT_EQ(profile.BadgeID, "Badge_Kingdom_Grand");
    EXPECT_EQ(std::ranges::count(profile.PremiumBadgesCollected, false, &PremiumBadgeData::IsExpired), 2);
    const auto badges = Told("reward_granted", "badge_granted");
    EXPECT_EQ(*badges.at(0).order + *badges.at(1).order, "bcgc");
}

TEST_F(StampPrize, TheGrandCollectionNeedsMoreThanThreeWholeDays) {
    GameClock::SetTime(Progress().EndTime().AddDays(-4.1));
    EXPECT_TRUE(Album().CanStartGrandCollection());
    GameClock::SetTime(Progress().EndTime().AddDays(-3.9));
    CompleteAllPacks();
    DashboardAutoOpen::Instance->RevalidatePopups();
    home.Rest();
    EXPECT_TRUE(Progress().HasCollectedCollectionRewards && !Progress().IsGrandCollectionRunning);
    OpenLobby();
    EXPECT_EQ(game.Find("StampLobby/Timer")->GetBelow<Text>()->Content(), "Completed");
}

TEST_F(StampPrize, TheBadgeIsPutOnAndTakenOffInTheProfile) {
    UserProfileInfo& profile = *ServerDataConfig::GetCurrentUserProfileInfo();
    profile.PremiumBadgesCollected.Add({{"Badge_Fair", "9999-01-01 00:00:00"}});
    Player().hasSeenSocialFTUI = true;
    for (const char* button : {"ProfileBtn", "EditButton", "BadgeTab", "Badge_Kingdom", "LockedBtn"}) TapWhenThere(game, button);
    EXPECT_TRUE(Meets(game, "You need to claim Postmaster Badge from Kingdom Post!"));
    game.Back();
    game.Pass(0.3);
    EXPECT_FALSE(game.Sees("Badge_Starlight"));
    for (const char* button : {"Badge_Fair", "EquipBtn", "Badge_Fair"}) TapWhenThere(game, button);
    EXPECT_TRUE(Meets(game, "Showman Badge!"));
    EXPECT_FALSE(game.Sees("EquipBtn"));
    for (const char* button : {"UnequipBtn", "Badge_Fair", "EquipBtn", "Save"}) TapWhenThere(game, button);
    EXPECT_TRUE(game.Until([&] { return profile.BadgeID == "Badge_Fair"; }));
}
