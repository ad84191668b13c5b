/*
 * Plays the spin wheel at the home screen: the draw and its animation, the wait for the next free
 * spin, prizes restored from the record, and the wheel's place in the queue of popups. Tests fix
 * the outcome with Rig or the time of the last spin with SpunAgo, then act by taps, the back key
 * or direct calls. The wheel's state lies partly in the saved record and partly in singletons, so
 * the helpers change both where needed. After a spin, AwaitReopening marks the point at which the
 * prize can be checked.
 */
#include "tests/game/meta/Meta.h"

#include "engine/data/Preferences.h"
#include "engine/ui/Image.h"
#include "engine/ui/Taps.h"
#include "engine/ui/Text.h"
#include "game/experiments/StorePack.h"
#include "game/meta/spin/SpinWheel.h"
#include "game/meta/spin/SpinWheelConfig.h"
#include "game/meta/spin/SpinWheelTimeHandle.h"
#include "game/meta/spin/SpinWheelUI.h"
#include "game/playerdata/FirebaseData.h"
#include "game/playerdata/record/SpinData.h"
#include "game/playerdata/remoteconfig/GoogleAD.h"
#include "game/rewards/RewardController.h"
#include "game/screens/Closing.h"
#include "tests/Heard.h"
#include "tests/Payloads.h"
#include "tests/game/store/Shopping.h"

using namespace Meta;
using FirebaseData::SpecialPowers;

namespace {

ServerDataConfig::SpinData& Spin() { return *ServerDataConfig::Data()->SpinData; }
SpinWheelConfig& Wheel() { return *SpinWheelConfig::Instance; }

// No slot has a chance, but for this one.
void Rig(SpinIndex kind, int winner) {
    // A reference, so the served slots themselves are changed. For winner 3 the chances become -1,
    // 0, 0, 102, 0 and so on; for winner -1 no slot has one. Emptying the saved spin data
    // afterwards drops the slots chosen before.
    auto& slots = FirebaseData::GetSpinSlots(kind);
    for (int i = 0; i < slots.Count(); i++) slots[i].Chances = i == winner ? 102 : i == 0 ? -1 : 0;
    RewardController::SaveSpinData({});
}

void SpunAgo(double hours, SpinIndex next = SpinIndex::Premium) {
    Spin().SpinIndex = next;
    Spin().FreeSpinLostTimes = std::to_string(GameClock::Now().AddHours(-hours).ToBinary());
    // The time handle has to read the record again, or it would go on counting from the former
    // stamp.
    SpinWheelTimeHandle::Instance->RestoreData();
}

void AwaitReopening(Game& game) {
    // The wheel is also idle just before it starts, so the start has to be seen first. Otherwise
    // the second wait could end before the spin has begun.
    ASSERT_TRUE(game.Until([] { return Wheel().IsSpinning; }));
    ASSERT_TRUE(game.Until([] { return Wheel().IsIdle() && IsFree(); }, 15)) << game.Seen();
}

std::vector<int> Amounts() {
    std::vector<int> amounts;
    for (const auto& slot : Wheel().SpinSlotData) amounts.push_back(slot.Amount);
    return amounts;
}

}

TEST(SpinWheel, StopsWithThePrizeUnderThePointerAndPaysIt) {
    Home home(9);
    Game& game = home.game;
    Rig(SpinIndex::Free, 3);
    const int dice = Balance("lucky_dice");
    Tap(game, "SpinBtn");
    Tap(game, "FreeSpinBtn");
    // The wheel has 8 slots of 45 degrees. Slot 3 comes under the pointer after 4 * 8 - 3 = 29
    // slots, and 29 * 45 = 1305.
    EXPECT_EQ(SpinWheel::GetWheelAngle(), 1305);
    // The back key during the spin must neither stop the wheel nor cost the prize.
    game.Back();
    ASSERT_TRUE(game.Until([&] { return game.Sees("SpinWheel/Glow"); }));
    const auto& popup = *SpinWheelUI::Instance->Popup;
    const Vector3 prize = popup.SlotIcon[3]->Object().WorldPosition();
    EXPECT_NEAR(prize.x, popup.Pointer->WorldPosition().x, 0.5);
    // The same x would also fit the slot opposite the pointer; a positive y rules that out.
    EXPECT_GT(prize.y, 0);

    AwaitReopening(game);
    EXPECT_EQ(Balance("lucky_dice"), dice + 1);
    EXPECT_NE(Spin().SpinIndex, SpinIndex::Free);
    EXPECT_FALSE(Spin().IsSpinPurchaseButNotAdded);
    // The next free spin is 8 hours away, which is 480 minutes.
    EXPECT_EQ(Reminders("Spinner is ready"), std::vector{480});
    const auto report = Reports("reward_granted", "spin").at(0);
    EXPECT_EQ(report.Currency, "lucky_dice");
    EXPECT_EQ(report.Properties,
              (EventProperties{.kingdom = "spin", .phylum = "free", .value = 1, .value2 = 0, .totalValue = dice + 1}));
    EXPECT_EQ(Reports("game_action", "popup_load_perf").back().Properties.phylum, "spinner_reopen");
}

TEST(SpinWheel, EveryPegThatPassesThePointerClicks) {
    Home home(9);
    Rig(SpinIndex::Free, 3);
    Tap(home.game, "SpinBtn");
    Tap(home.game, "FreeSpinBtn");
    // Called for its effect alone, so that the sounds of the taps above aren't counted.
    Heard();
    home.game.Pass(7);
    // One click for each slot that goes by: 4 * 8 - 3 = 29, the same way that makes 1305 degrees.
    EXPECT_EQ(std::ranges::count(Heard(), "SpinWheel_Clip"), 4 * 8 - 3);
}

TEST(SpinWheel, KeepsItsAmountsUntilTheKindOfSpinChanges) {
    Home home(9);
    home.game.Pass(1.1);  // its clock has found that the spin is a free one
    Tap(home.game, "SpinBtn");
    const auto first = Amounts();
    Tap(home.game, "SpinWheel/CloseBtn");
    ExpectAtRest(home.game);
    // The popup is gone, so the equal amounts below can't come from its old view.
    EXPECT_FALSE(SpinWheelUI::Instance->Popup);
    Tap(home.game, "SpinBtn");
    EXPECT_EQ(Amounts(), first);
    Tap(home.game, "FreeSpinBtn");
    AwaitReopening(home.game);
    EXPECT_NE(Amounts(), first);
}

TEST(SpinWheel, WhatTheChancesLeaveOverGoesToTheLastSlot) {
    Home home(9);
    // With no winner the chances add up to -1, so no slot can claim the draw and the last one has
    // to take it.
    Rig(SpinIndex::Free, -1);
    Wheel().SetSpinSlotData();
    EXPECT_EQ(SpinWheel::Draw().ID, SpecialPowers::CrumpledCards);
}

TEST(SpinWheel, ABoughtSpinHasAPrizeAlsoWhereNoneIsServed) {
    Home home(9, [] { FirebaseData::GetSpinSlots(SpinIndex::Premium).clear(); });
    Problems::Expect("GetSpinSlots");
    SpinWheel::Instance->PremiumRandomRewardGenerator();
    // Eight slots although the served list is empty, and the prize is already noted for restoring
    // before it is paid.
    EXPECT_EQ(Wheel().SpinSlotData.Count(), 8);
    EXPECT_TRUE(RewardController::IsSpinRewardNeedToRestore());
}

TEST(SpinWheel, TheBackKeyClosesTheOddsAndThenEndsTheIntroductionForGood) {
    Home home(8, [] { Preferences::SetInt("user_have_completed_spin_introduction", 0); }, AtHome::WithPopups);
    Game& game = home.game;
    ASSERT_TRUE(game.Until([&] { return game.Sees("TouchBtnIcon"); })) << game.Seen();
    Tap(game, "InfoBtn");
    game.Pass(0.5);
    EXPECT_TRUE(game.Sees("x1 Undo") && game.Sees("18%"));
    // The first press closes just the odds and leaves the wheel idle; the second ends the
    // introduction, which then stays off.
    game.Back();
    game.Pass(0.5);
    EXPECT_TRUE(Wheel().IsIdle());
    game.Back();
    EXPECT_TRUE(game.Until([] { return !DashboardAutoOpen::IsCurrent(PopupName::SPIN_WHEEL_FTUE); }, 2));
    EXPECT_FALSE(SpinWheelConfig::IsSpinIntroductionEnable());
}

TEST(SpinWheel, IsFreeAgainAfterTheWaitButNotBeforeThePlayersEyes) {
    Home home(9, [] { SpunAgo(7); });
    Game& game = home.game;
    Tap(game, "SpinBtn");
    Later(TimeSpan::FromMinutes(10));
    game.Pass(1.1);
    EXPECT_EQ(SpinWheelUI::Instance->Popup->SpinWatchTimeText->Content().substr(0, 3), "00:");
    // Spun 7 hours ago and 10 minutes later, 50 of the 480 minutes are left. The tolerance covers
    // the seconds played meanwhile.
    EXPECT_NEAR(SpinWheelTimeHandle::SecondsLeft(), 50 * 60, 5);
    Later(TimeSpan::FromHours(1));
    game.Pass(2);
    EXPECT_EQ(SpinWheelUI::Instance->Popup->SpinWatchTimeText->Content(), "Free");
    // The text already says Free, but the open wheel keeps its premium slots. The kind changes
    // when it is closed.
    EXPECT_EQ(Spin().SpinIndex, SpinIndex::Premium);
    Tap(game, "SpinWheel/CloseBtn");
    EXPECT_EQ(Spin().SpinIndex, SpinIndex::Free);
}

TEST(SpinWheel, AnUnreadableStampStartsTheWaitOnce) {
    Home home(9, [] {
        SpunAgo(0);
        // Written after SpunAgo has restored its valid stamp, so the running game comes upon the
        // bad one by itself.
        Spin().FreeSpinLostTimes = "yesterday";
    });
    home.game.Pass(2);
    EXPECT_EQ(Spin().SpinIndex, SpinIndex::Premium);
    // If each tick started the wait anew, eight hours would not be enough to end it.
    Later(TimeSpan::FromHours(8));
    home.game.Pass(1.1);
    EXPECT_EQ(Spin().SpinIndex, SpinIndex::Free);
}

TEST(SpinWheel, APrizeThatIsRestoredADayLaterLeavesTheFreeSpin) {
    Home home(9, [] {
        SpunAgo(24);
        RewardController::SaveSpinSlots(SpecialPowers::Undo, 5);
    });
    const int undos = Balance("undo");
    home.game.Pass(2);
    home.Arrive();
    home.Rest();
    EXPECT_EQ(Balance("undo"), undos + 5);
    EXPECT_EQ(Reports("reward_granted", "premium_spin").size(), 1u);
    // Paying the old prize must not restart the wait, which was over long ago.
    EXPECT_EQ(Spin().SpinIndex, SpinIndex::Free);
}

// Else the player gets the screen back too early, and the end of this purchase forgets the next one, which then never ends.
TEST(SpinWheel, APrizeLeavesTheQueuesTurnToThePurchaseThatIsHandedOver) {
    Home home(45);
    Game& game = home.game;
    Shopping::SetUpStore(game);
    RewardController::SaveSpinSlots(SpecialPowers::Undo, 5);
    RewardController::GiveSpinWheelReward(SpecialPowers::Undo, 5);
    game.Pass(0.5);
    ServerDataConfig::Player().PendingPurchasePack.Add(StoreConfig::FindPack("dozarodev_builder_pack"));
    DashboardAutoOpen::Instance->AddNondelayableEvent(PopupName::PRE_LEVEL_AUTO_OPEN_POPUP);
    DashboardAutoOpen::Instance->ForceNondelayableEventOpen(PopupName::PROCESS_PURCHASE);
    Shopping::TapWhenReady(game, "StoreSuccessContinueButton");
    game.Pass(1);
    // One second after the button the purchase is still being handed over, so taps must stay
    // blocked until it ends by itself.
    EXPECT_TRUE(StoreConfig::Instance->CurrentPurchasingProduct);
    EXPECT_FALSE(Taps::AreHeard());
    EXPECT_TRUE(game.Until([] { return !StoreConfig::Instance->CurrentPurchasingProduct; }));
}

TEST(SpinWheel, LeavesTheQueuesTurnToThePurchaseThatIsShownOverIt) {
    Home home(45);
    Game& game = home.game;
    Shopping::SetUpStore(game);
    // Both ways of closing the wheel are tried, as each could end the queue's turn of the purchase
    // above it.
    for (const bool byBackKey : {false, true}) {
        Wheel().OnSpinButtonClick(true);
        ASSERT_TRUE(game.Until([] { return Wheel().IsIdle(); }));
        ServerDataConfig::Player().PendingPurchasePack.Add(StoreConfig::FindPack("dozarodev_builder_pack"));
        DashboardAutoOpen::Instance->AddNondelayableEvent(PopupName::PROCESS_PURCHASE);
        DashboardAutoOpen::Instance->DequeEvent();
        ASSERT_TRUE(game.Until([&] { return game.Sees("StoreSuccessContinueButton"); }));
        // The cast gives both branches the type void, which the conditional operator needs.
        byBackKey ? Closing::Ways.Close(SpinWheelUI::Instance->Popup->SpinWheel) : void(Wheel().OnSpinClosed(true, true));
        game.Pass(2);
        EXPECT_FALSE(Wheel().IsSpinOn);
        EXPECT_TRUE(DashboardAutoOpen::IsCurrent(PopupName::PROCESS_PURCHASE)) << byBackKey;
        Shopping::TapWhenReady(game, "StoreSuccessContinueButton");
        home.Rest();
    }
}

TEST(SpinWheel, APendingPrizeThatIsNoneIsDropped) {
    // This kind can't be paid out as a prize. The pending mark must still go, or it would come up
    // again at each start.
    Home home(9, [] { RewardController::SaveSpinSlots(SpecialPowers::x2, 900); }, AtHome::WithPopups);
    home.Rest();
    EXPECT_FALSE(Spin().IsSpinPurchaseButNotAdded);
    EXPECT_EQ(Balance("x2"), 0);
}

TEST(SpinWheel, AnExperimentKeepsItShutAfterTheIntroductionsSpin) {
    Home home(
        8,
        [] {
            Preferences::SetInt("user_have_completed_spin_introduction", 0);
            UsePayload("new_user_flow_improvement", R"({"ssasap": true})");
            FirebaseConfig::AD()->ADEnableLevelIndex = 1;
        },
        AtHome::WithPopups);
    Tap(home.game, "FreeSpinBtn");
    ASSERT_TRUE(home.game.Until([] { return !DashboardAutoOpen::IsCurrent(PopupName::SPIN_WHEEL_FTUE); }, 15));
    EXPECT_EQ(Spin().SpinIndex, SpinIndex::FreeWithAds);
    // Unlike after an ordinary free spin, the wheel doesn't open again.
    EXPECT_FALSE(Wheel().IsSpinOn);
}
