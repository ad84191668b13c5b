/*
 * Plays the pass through a running game: the tests prepare a record, come home or open the pass,
 * tap objects by name, and check what is seen and what the player owns. Level data and queued
 * popups set the automatic openings going, and ExpectHomeIsFree tells whether these have given the
 * dashboard back. Time moves through game.Pass, game.Until and the helpers built on them, so a
 * step that follows an animation or a purchase has to wait through one of these. The last two
 * tests don't use the fixture but hand their steps to ExpectPaidOnce, which supplies the Game.
 */
#include "engine/content/Templates.h"
#include "engine/data/Preferences.h"
#include "engine/ui/Button.h"
#include "engine/ui/ScrollView.h"
#include "engine/ui/Text.h"
#include "game/dashboard/autoopen/DashboardAutoOpen.h"
#include "game/developer/Words.h"
#include "game/device/LiveActivityEvents.h"
#include "game/device/NotificationConsole.h"
#include "game/events/monthlypass/MonthlyPassOffer.h"
#include "game/events/monthlypass/Popups.h"
#include "game/events/skydash/SkyDashEventUserProgress.h"
#include "game/experiments/StorePack.h"
#include "game/foundation/EventClock.h"
#include "game/foundation/constants/PreferenceKeys.h"
#include "game/match/GameManager.h"
#include "game/playerdata/FirebaseConfig.h"
#include "game/rewards/RewardCell.h"
#include "game/rewards/RewardKind.h"
#include "game/screens/InputController.h"
#include "game/screens/ProcessConfig.h"
#include "game/screens/StackManager.h"
#include "game/social/UserProfileInfo.h"
#include "tests/game/Watching.h"
#include "tests/game/events/monthlypass/PassTest.h"
#include "tests/game/rewards/PaidOnce.h"

using namespace Pass;
using Shopping::AwaitRest, Shopping::TapWhenReady;

namespace {

struct PassScreens : AtHomeTest {
    // A failed ASSERT leaves only this helper, not the test that called it, so later steps still
    // run and may fail as well. The first failure is the one to read.
    void Await(const char* thing, double seconds = 20) {
        ASSERT_TRUE(Meets(game, thing, seconds)) << thing << " never came: " << game.Seen();
    }
    // The short pass lets a movement that was just set off begin, so that the wait for rest
    // doesn't end before it.
    void Settle() {
        game.Pass(0.2);
        AwaitRest(game);
    }
    void OpenPass() {
        game.Tap("MonthlyPassIcon/Button");
        Settle();
    }
    // A popup that closes without ending its turn would leave one of these behind: a pending
    // event, an entry on the stack, blocked input or a running process. The queue gets three
    // seconds to empty, and the rest must hold right after.
    void ExpectHomeIsFree() {
        EXPECT_TRUE(game.Until([] { return !DashboardAutoOpen::Instance->CheckAnyEventPending(); }, 3));
        EXPECT_TRUE(StackExtension::IsNullable() && InputController::CanInput && !ProcessConfig::Instance->InProcess(false));
    }
    // Only this of all that may open by itself
    void Queue(PopupName popup) { DashboardAutoOpen::Instance->ForceNondelayableEventOpen(popup); }
    // The doubling is set in the preferences and in the level's data alike, so that both tell the
    // same story. The queued check is what takes the gems in.
    void ComeHomeWith(int gems, bool isDoubled = false) {
        Preferences::SetInt(Constants::PlayerPrefsKeys::IS_2X_INFINITE, isDoubled);
        Player().LevelEndProgressData = WonLevel(gems, isDoubled);
        Queue(PopupName::CHECK_EVENT_PROGRESS);
    }
    // The handle turns false when the task has ended, and up to 120 seconds may pass until then.
    void Walk(Task<> way) {
        const Running walk = Start(std::move(way));
        ASSERT_TRUE(game.Until([&] { return !walk; }, 120)) << game.Seen();
    }
    // For the purchase inside a level, where no look follows at once. The extra second gives the
    // popups time to close after the pass has been granted.
    void BuyInLevel() {
        TapWhenReady(game, "MonthlyPassVIPPassPopup/PurchaseButton");
        TapWhenReady(game, "Pay");
        ASSERT_TRUE(game.Until([] { return Record().HasPurchasedPass; }));
        game.Pass(1);
    }
    // Ends while the look is showing, so the caller can still change the state before it is
    // dismissed.
    void BuyXL() {
        Shopping::SetUpStore(game);
        OpenPass();
        TapWhenReady(game, "XLButton");
        TapWhenReady(game, "MonthlyPassXL/PurchaseButton");
        TapWhenReady(game, "Pay");
        Await("MonthlyPassLook");
    }
};

}

// ---- The icon ----

TEST_F(PassScreens, DoubledGemsFlyToTheIconWhichThenCallsThePlayer) {
    // The 6 already include the doubling, which is why +3 is shown before +6. They fill the first
    // three milestones exactly, 1 + 2 + 3, so the fourth stands at 0/3 below.
    ComeHomeWith(6, true);
    Await("+3");
    Await("+6");
    Await("OPEN");
    ExpectHomeIsFree();
    EXPECT_EQ(Record().CurrentMilestoneOrder, 4);
    EXPECT_TRUE(game.Sees("MonthlyPassIcon/Badge") && game.Sees("3"));
    EXPECT_FALSE(game.Sees("DooberParent"));
    EXPECT_EQ(Shopping::Count("event", "milestone_complete 003"), 3);

    OpenPass();
    EXPECT_TRUE(game.Sees("FREE3/ClaimButton") && game.Sees("0/3"));
    EXPECT_FALSE(game.Sees("VIP3/ClaimButton"));
    game.Back();
    game.Pass(0.3);
    // Looking at the pass is enough to quiet the icon, though the rewards are still unclaimed.
    EXPECT_FALSE(game.Sees("OPEN"));
}

TEST_F(PassScreens, GemsCountOnceForWhoLeavesBeforeOrDuringTheirFlight) {
    // These 2 gems have no flight queued, so arriving must count them by itself.
    Player().LevelEndProgressData = WonLevel(2);
    home.Arrive(AtHome::Quiet);
    ComeHomeWith(2);
    game.Pass(1);
    // Leaves while the second 2 gems are on their way. Altogether 4 gems fill milestones of 1 and
    // 2 and leave 1 in the third. A win lost or counted twice would give another pair.
    home.Arrive(AtHome::Quiet);
    EXPECT_EQ(std::pair(Record().CurrentMilestoneOrder, Record().MilestoneRequirementAchieved), std::pair(3, 1));
}

TEST_F(PassScreens, TheBankShowsItselfWhenItOpensAndOffersEachCellOnce) {
    Shopping::SetUpStore(game);
    // Makes the condition hold through the pass's own event, so the optional VIP reward is there
    // and the bank has an envelope to show.
    Definition().VIPOptionalMilestones[0].Condition->EventId = "003";
    Definition().UpdateDataForEvent();
    Reach(30, 0);
    // One behind the 30 reached, so the end of the track is still news to the player.
    Record().LastViewedMilestoneValue = 29;
    Record().TotalCoinsCollectedInBonusBank = 1000;
    ProcessConfig::Instance->TriggerName = TriggerName::LEVEL_WIN;
    home.Arrive(AtHome::Quiet);
    ComeHomeWith(8);
    for (int time = 0; time < 2; time++) {
        Await("MonthlyPassBank");
        // One cell on both rounds shows that opening the bank again doesn't add to the cells of
        // the first time.
        EXPECT_EQ(game.Find("EnvelopeRewardsPanel")->ChildCount(), 1);
        TapWhenReady(game, "MonthlyPassBank/CloseBtn");
        TapWhenReady(game, "MonthlyPassPopup/CloseBtn");
        ExpectHomeIsFree();
        // Forgets the last offer, which makes the bank due again when the pass is opened for the
        // second round.
        Player().lastSeenBonusBankProgessPopup = 0;
        OpenPass();
    }
    EXPECT_TRUE(Player().hasSeenBonusBankUnlock);
}

// ---- The track ----

TEST_F(PassScreens, ARewardIsClaimedOnceAndThePassWaitsForItsShow) {
    Reach(5, 5);
    OpenPass();
    const int coins = Has("coins"), undos = Has("undo");
    // Holds on to the button itself, so the second tap reaches the same one whatever the first has
    // done to the track.
    const Ref<Button> claim = game.Find("FREE5/ClaimButton")->Get<Button>();
    claim->OnTap(), claim->OnTap();
    // Going back during the show must not close the pass: half a second later it is still there.
    // Once the tick is shown, the same call closes it.
    game.Back();
    game.Pass(0.5);
    EXPECT_TRUE(game.Sees("MonthlyPassPopup"));
    game.Pass(1.2);
    EXPECT_TRUE(game.Sees("FREE5/TickIcon"));
    EXPECT_EQ(std::pair(Has("coins") - coins, Has("undo") - undos), std::pair(300, 1));
    game.Back();
    game.Pass(0.3);
    ExpectHomeIsFree();
}

TEST_F(PassScreens, AVipChestOffersThePassAndThenTellsWhatIsInIt) {
    OpenPass();
    game.Tap("FREE2/Tile");
    Await("Collect more diamonds to unlock this reward!", 1);
    // Without the pass, a VIP chest leads to the offer first. Its contents, three cells, come only
    // after the offer was left, so the two never cover each other.
    game.Tap("VIP5/Tile");
    Await("$4.99");  // the store is set up on the way
    Settle();
    EXPECT_FALSE(game.Sees("RewardTooltip"));
    game.Back();
    game.Pass(0.5);
    EXPECT_EQ(game.Find("RewardTooltip")->GetAllBelow<RewardCell>().size(), 3u);
}

TEST_F(PassScreens, WhatScrollsAwayLeavesATwinAtTheEdge) {
    OpenPass();
    EXPECT_TRUE(game.Sees("ActivateButton") && !game.Sees("DummyActivateButton") && !game.Sees("DummyRuby"));
    // Position 1 is the far end, where the real button and ruby have left the view and their twins
    // must stand in for them.
    game.Find("RewardsScrollRect")->Get<ScrollView>()->SetPositionX(1);
    game.Pass(0.1);
    EXPECT_TRUE(game.Sees("DummyActivateButton") && game.Sees("DummyRuby"));
    game.Tap("BonusBank/Background");
    Await("BonusBankTooltip", 1);
}

// ---- Buying ----

TEST_F(PassScreens, ThePassFromTheStoreBringsItsRowItsLookAndAMonthWithoutAds) {
    Shopping::SetUpStore(game);
    Reach(1, 1);
    UserProfileInfo& profile = *ServerDataConfig::GetCurrentUserProfileInfo();
    // A known frame is needed here to prove that the one worn before is kept as PreviousFrameID.
    profile.FrameID = "Frame_Basic_03";
    game.Tap("ShopBtn");
    TapWhenReady(game, "dozarodev_vip_pass/PurchaseButton");
    TapWhenReady(game, "MonthlyPassVIP/PurchaseButton");
    TapWhenReady(game, "Pay");
    TapWhenReady(game, "MonthlyPassLook/NextBtn");
    Await("VIP1/ClaimButton");
    // 30 days are 2592000 seconds. The 60 allow for the time that the steps since the purchase
    // have taken.
    EXPECT_NEAR(Has("no_ads"), 30 * 86400, 60);
    EXPECT_TRUE(Player().PendingPurchasePack.empty());
    EXPECT_EQ(profile.FrameID + " " + profile.PreviousFrameID + " " + profile.NameStyleID,
              "Frame_VIP_01 Frame_Basic_03 Namestyle_VIP_01");
    // The frame ends with the pass's month, whereas the ad-free time runs its full 30 days from
    // the purchase.
    EXPECT_EQ(profile.PremiumFramesCollected.back().Expiry, "2027-03-31 23:59:59");
    EXPECT_FALSE(game.Sees("ActivateButton"));
    Settle();
    game.Back();
    game.Pass(0.5);
    ExpectHomeIsFree();
    EXPECT_TRUE(game.Sees("LevelBtn"));
}

TEST_F(PassScreens, WhoNeverGetsAdsHasDoubleRewardsInPlaceOfAMonthWithout) {
    Shopping::SetUpStore(game);
    // Ads are already gone for good, so a month without them would be worth nothing. The offer and
    // the grant must both switch, here to one day (86400 seconds) of x2.
    Player().hasPurchasedNoAdsPack = true;
    Reach(1, 1);
    game.Tap("ShopBtn");
    TapWhenReady(game, "dozarodev_vip_pass/PurchaseButton");
    Await("MonthlyPassVIP/PurchaseButton");
    game.Pass(1);
    game.Picture("pass_without_ads.png");
    EXPECT_TRUE(game.Sees("Double Rewards") && !game.Sees("30 Days"));
    TapWhenReady(game, "MonthlyPassVIP/PurchaseButton");
    TapWhenReady(game, "Pay");
    Await("MonthlyPassLook/NextBtn");
    EXPECT_EQ(Has("no_ads"), 0);
    EXPECT_NEAR(Has("x2"), 86400, 60);
}

// Nothing is bought here. A pass that is owned while its look was never taken is enough for the
// queued popup to show it.
TEST_F(PassScreens, GoingBackEndsTheTurnOfALookThatWasStillOwed) {
    Record().HasPurchasedPass = true;
    Queue(PopupName::MONTHLY_PASS_VIP_PROFILE_REWARD);
    TapWhenReady(game, "MonthlyPassLook/NextBtn");
    Await("MonthlyPassPopup");
    Settle();
    // The queued turn covers the look and the pass that follows it, so it may end only when the
    // pass is closed.
    game.Back();
    ExpectHomeIsFree();
}

TEST_F(PassScreens, BothPlainViewsOfABoughtPassLeadToItsLookAndBackToThePass) {
    for (const std::string view : {"VipProfileRewardPopup", "PurchasedVIPView"}) {
        Record().HasPurchasedPass = true;
        // The round before has granted the frame, so it is taken away again to make the look owed
        // once more.
        Record().HasGotVipFrame = false;
        const auto shown = Templates::Make("Popups/MonthlyPass/" + view, MonthlyPassEventController::Instance->Object());
        // The announcement needs Init and leads on to the look, while the other view is itself the
        // look and is simply opened.
        if (const auto announcement = shown->Get<VipPassProfileRewardPopup>()) {
            announcement->Init();
            TapWhenReady(game, "NextBtn");
            Await("MonthlyPassLook");
        } else {
            shown->Get<MonthlyPassPurchasedVIPMapper>()->Open();
        }
        TapWhenReady(game, "NextBtn");
        Await("MonthlyPassPopup");
        Settle();
        EXPECT_TRUE(Record().HasGotVipFrame) << view;
        game.Back();
        game.Pass(0.5);
        ExpectHomeIsFree();
    }
}

TEST_F(PassScreens, TheMoveToXLPaysBankAndTrackOnceAlsoWhenTheCutoffPassesMeanwhile) {
    BeVipWithFullBank(2);
    const int coins = Has("coins"), wilds = Has("wild");
    BuyXL();
    // Less than five days are left now, too few to be offered XL. As it was bought before, the
    // move must still be carried through.
    SetClock(3, 30);
    for (const char* button : {"MonthlyPassLook/NextBtn", "MonthlyPassVault/ClaimBtn", "MonthlyPassUnclaimed/ClaimBtn"})
        TapWhenReady(game, button);
    Await("MonthlyPassPopup");
    Settle();
    // The full bank pays 5000 and the two waiting milestones 1200, together 6200 coins.
    EXPECT_EQ(std::pair(Has("coins") - coins, Has("wild") - wilds), std::pair(6200, 1));
    EXPECT_TRUE(Record().IsXLVersionRunning && Record().HasGotVipXLFrame && !Record().IsEventOver());
    // The XL round starts with an empty track, so a status carried over from the first round would
    // show here.
    EXPECT_EQ(Record().FreeRewardsStatus, List<MilestoneRewardStatus>(30, UNACHIEVED));
    EXPECT_EQ(Shopping::Count("event_end", "player 003_1 all_milestone_complete"), 1);
    EXPECT_EQ(ServerDataConfig::GetCurrentUserProfileInfo()->FrameID, "Frame_XL_VIP");
    EXPECT_TRUE(game.Sees("XL VIP") && game.Sees("0/1"));
    game.Back();
    ExpectHomeIsFree();
}

TEST_F(PassScreens, TheXLLookLeadsToTheVaultAlsoOverTheOpenPass) {
    // With no milestone waiting, the popup for unclaimed rewards is left out and the vault leads
    // straight to the XL pass.
    BeVipWithFullBank(0);
    OpenPass();
    Record().HasPurchasedXLPass = true;
    // Run directly rather than through the queue, so that the look comes up while the pass is
    // still open beneath it.
    MonthlyPassEventController::Instance->Run(MonthlyPassEventController::Instance->ShowProfileRewardPopup());
    TapWhenReady(game, "MonthlyPassLook/NextBtn");
    TapWhenReady(game, "MonthlyPassVault/ClaimBtn");
    Await("XL VIP");
    EXPECT_EQ(Record().RestartCount, 2);
}

TEST_F(PassScreens, InALevelThePassBringsFiveCardsAsWellAndItsLookWaitsAtHome) {
    Shopping::SetUpStore(game);
    Walk(Words::Enter());
    const int cards = Has("five_cards");
    game.Tap("GameUI_Header/Coins");
    TapWhenReady(game, "dozarodev_vip_pass/PurchaseButton");
    game.Pass(0.5);
    // Counted to the last second of 31 March, with the started hour cut off instead of rounded up.
    EXPECT_TRUE(game.Sees("21d 11h"));
    BuyInLevel();
    EXPECT_EQ(Has("five_cards"), cards + 1);
    // The level has to be playable again at once: no overlay, no offer and an empty stack. The
    // look is put off until the player is home.
    EXPECT_FALSE(game.Sees("Overlays") || game.Sees("MonthlyPassVIPPassPopup"));
    EXPECT_TRUE(game.Sees("PauseBtn") && StackExtension::IsNullable());
    home.Arrive();
    Await("MonthlyPassLook");
}

TEST_F(PassScreens, ALostLevelGetsItsPopupBackAfterThePurchase) {
    Shopping::SetUpStore(game);
    Walk(Words::Enter());
    // Sets the lost state directly instead of playing to it. The store then lies over a finished
    // level, and without its popup the player would have no way on.
    GameManager::Instance->Current_Game_State = Game_States::OVER;
    StoreUI::Instance->ShowStore(true);
    TapWhenReady(game, "dozarodev_vip_pass/PurchaseButton");
    BuyInLevel();
    Await("GameOver");
}

TEST_F(PassScreens, APassThatIsPaidAfterTheMonthWasSettledWaitsForTheNext) {
    Shopping::SetUpStore(game);
    MonthlyPassOffer::Buy(false);
    // Settles the month between the order and the payment, so the pass is paid for when it can no
    // longer be used.
    Record().HasCollectedUnclaimedRewards = true;
    TapWhenReady(game, "Pay");
    ASSERT_TRUE(game.Until([] { return !StoreConfig::Instance->CurrentPurchasingProduct; }));
    // Nothing may be granted yet. Arriving home begins a new record, and the pass goes to that
    // one.
    EXPECT_EQ(Has("no_ads"), 0);
    home.Arrive();
    Await("MonthlyPassLook", 30);
    EXPECT_TRUE(Record().HasPurchasedPass && !Record().IsEventOver());
    home.Rest();
}

// ---- Envelopes ----

TEST_F(PassScreens, AnEnvelopeThatWasClaimedBeforeTheAlbumComesOnceMore) {
    // The sixth milestone is reached and already claimed, and without an album it held coins
    // instead of an envelope.
    Reach(6, 0);
    static int envelopes = 0;
    // The count rises only for an envelope, since && stops at another name. For other rewards this
    // returns false, which leaves them untaken.
    RewardKind::Takers.Add([](const Reward& reward) { return reward.Name == "brown_envelope" && ++envelopes; });
    MonthlyPassEventController::Instance->CheckForMissedEnvelopeRewards();
    OpenPass();
    EXPECT_EQ(envelopes, 0) << "not before the next visit";
    for (int visit = 0; visit < 2; visit++) {
        game.Back();
        home.Arrive(AtHome::Quiet);
        // The mark announces the envelope on the first visit and is gone on the second, and the
        // count of 1 shows that it isn't given again.
        EXPECT_EQ(game.Sees("Exclamation"), visit == 0);
        OpenPass();
        EXPECT_EQ(envelopes, 1);
    }
}

// ---- The month's end ----

TEST_F(PassScreens, TheEndClosesWhatIsOpenAndKeepsTheBankOfWhoIsNoVip) {
    FirebaseConfig::Instance->IsGameActivated = true;
    Shopping::SetUpStore(game);
    Reach(2, 2);
    Record().TotalCoinsCollectedInBonusBank = 500;
    const int coins = Has("coins");
    OpenPass();
    game.Tap("ActivateButton");
    Await("MonthlyPassVIP");
    // Two seconds before the end, so the month runs out while the pass and the offer are open and
    // both have to be closed for the player.
    SetClock(3, 31, 23, 59, 58);
    Await("MonthlyPassEnd");
    Settle();
    EXPECT_FALSE(game.Sees("MonthlyPassPopup") || game.Sees("MonthlyPassVIP"));
    game.Back();
    TapWhenReady(game, "MonthlyPassUnclaimed/ClaimBtn");
    Settle();
    ExpectHomeIsFree();
    // Only the 200 coins of the first milestone are paid. The 500 in the bank need a bought pass.
    EXPECT_EQ(Has("coins"), coins + 200);
    EXPECT_TRUE(Record().IsEventOver());
    EXPECT_FALSE(game.Sees("MonthlyPassIcon"));
}

TEST_F(PassScreens, AVipKeepsThePassWhileOnlyTheDeviceSaysThatTheMonthIsOver) {
    const auto timer = [&] { return game.Find("MonthlyPassIcon/Button/Pill/Text")->Get<Text>()->Content(); };
    FirebaseConfig::Instance->IsGameActivated = true;
    Reach(3, 2);
    Record().HasPurchasedPass = Record().HasGotVipFrame = true;
    // Read before the device's clock jumps, as this is the time from which the event clock goes
    // on. Afterwards it could no longer be told.
    const DateTime sure = EventClock::UtcNow();
    GameClock::SetTime(DateTime(2029, 8, 1, 0, 0, 0, DateTime::Kind::Utc), GameClock::Source::DeviceAlone);
    EventClock::GoOnFrom(sure);
    home.Arrive();
    home.Rest();
    game.Pass(2);
    EXPECT_NE(timer(), "Finished");
    EXPECT_FALSE(Record().IsEventOver());

    SetClock(3, 11);
    game.Pass(2);
    EXPECT_NE(timer(), "Finished");
    // The end does come once the clock is set past the month by SetClock and not by the device
    // alone.
    SetClock(4, 1);
    Await("MonthlyPassEnd");
}

TEST_F(PassScreens, AReturningPlayerGetsWhatWasLeftWithoutAWord) {
    Reach(2, 2);
    const int undos = Has("undo");
    // Well past the pass's month. The session of a returning player is marked before arriving,
    // since that is when the payment happens, with no icon and no popup for the end.
    SetClock(5, 10);
    Preferences::SetInt(Constants::PlayerPrefsKeys::IS_LAPSER_V2_SESSION, 1);
    home.Arrive();
    game.Pass(1);
    EXPECT_EQ(Has("undo"), undos + 1);
    EXPECT_FALSE(game.Sees("MonthlyPassIcon") || game.Sees("MonthlyPassEnd"));
}

TEST_F(PassScreens, AReturningVipGetsTheBankAsWellAndOnce) {
    BeVipWithFullBank(0);
    const int coins = Has("coins");
    SetClock(5, 10);
    for (int visit = 0; visit < 2; visit++) {
        // Set again for each visit, so the second one is a returning session too. Otherwise it
        // wouldn't show that the bank's 5000 are paid only once.
        Preferences::SetInt(Constants::PlayerPrefsKeys::IS_LAPSER_V2_SESSION, 1);
        home.Arrive();
        game.Pass(1);
        EXPECT_EQ(Has("coins"), coins + 5000);
    }
}

TEST_F(PassScreens, AReturningPlayerIsPaidByAllEventsAtOnceAndSparedTheNewsOfXL) {
    WithEvents(home, {"sky_dash"});
    SkyDashEventUserProgress& dash = *EventManager::AllProgress().SkyDash;
    Reach(1, 1);
    dash.IsEventStarted = true;
    dash.CurrentMilestoneIndex = 2;
    // News of XL about an event that has been settled would lead nowhere, so paying must clear
    // both flags.
    dash.ShouldShowXLFtue = dash.ShouldShowXLMotd = true;
    const int coins = Has("coins");
    SetClock(5, 10);
    Preferences::SetInt(Constants::PlayerPrefsKeys::IS_LAPSER_V2_SESSION, 1);
    home.Arrive();
    // 200 from the pass and 200 from the other event. No time passes between arriving and this
    // check, so both must be paid within the arrival.
    EXPECT_EQ(Has("coins"), coins + 200 + 200);
    EXPECT_FALSE(dash.ShouldShowXLFtue || dash.ShouldShowXLMotd);
    // The texts are joined without a separator, so the comma has to come from a single grant that
    // names both events. Two grants would read as one word.
    std::string paid;
    for (const EventProperties& grant : Told("dev_event", "lapser_silent_grant")) paid += grant.value3.value();
    EXPECT_EQ(paid, "monthly_pass,sky_dash");
}

TEST_F(PassScreens, RemindsOfTheLastDaysAndNamesTheNextBall) {
    // Removes what starting the game has planned, so the list below holds the pass's reminders
    // alone.
    NotificationConsole::Instance->CancelAllNotifications();
    SetClock(3, 28);
    MonthlyPassEventController::Instance->ScheduleNotificationsForMonthlyPass();
    std::string planned;
    for (const PendingNotification& one : NotificationConsole::Instance->GetPendingNotifications())
        planned += one.DeliveryTime.ToText("MM-dd HH:mm:ss ") + one.Notification.Title + "\n";
    // From the 29th the last three days are 29, 30 and 31 March. The second reminder falls into
    // April and must name that month's ball, not the one now running.
    EXPECT_EQ(planned, "03-29 13:30:00 ⏳ Last 3 days for Grand Ball! 🌟\n04-01 13:29:59 👑 Goofy Ball started! 💃🕺\n");
    EXPECT_EQ(EventManager::Instance->DescribeForLiveActivity().MonthlyPass.HeaderTitle, "Grand Ball");
}

// ---- Whenever the game ends ----

static void ExpectPaidOnceAtHome(void (*makeDue)(), const std::function<void(Game&)>& take, List<Reward> pays) {
    // Builds the state before the payout: a player at level 40, at home, introduced to the pass
    // and with nothing left to open. A failed ASSERT leaves this lambda before makeDue, so nothing
    // is made due in a half-loaded game.
    const auto prepare = [makeDue](Game& game) {
        Words::OnlyEvents(game.Backend(), "monthly_pass_v2");
        Words::BringPlayerTo(40);
        ProcessConfig::Instance->LoadScene("Dashboard", false);
        ASSERT_TRUE(game.Until([&] { return game.Sees("MonthlyPassIcon") && !ProcessConfig::Instance->IsSceneUpdating; }));
        Introduce();
        const Running walk = Start(Words::Home());
        ASSERT_TRUE(game.Until([&] { return !walk; }, 120));
        makeDue();
    };
    ExpectPaidOnce({.Prepare = prepare, .Take = take, .Pays = pays});
}

// The same 6200 coins and wild as in the move to XL above. The undo is the free reward of the
// second milestone.
TEST(LongPassPaidOnce, OnTheWayToXL) {
    const auto makeDue = [] {
        BeVipWithFullBank(2);
        Record().HasPurchasedXLPass = true;
        DashboardAutoOpen::Instance->ForceNondelayableEventOpen(PopupName::MONTHLY_PASS_VIP_PROFILE_REWARD);
    };
    const auto take = [](Game& game) {
        const Running walk = Start(Words::Home());
        EXPECT_TRUE(game.Until([&] { return !walk; }, 120)) << game.Seen();
        EXPECT_TRUE(Record().IsXLVersionRunning && !Record().IsEventOver());
    };
    ExpectPaidOnceAtHome(makeDue, take, {{"coins", 6200}, {"wild", 1}, {"undo", 1}});
}

TEST(LongPassPaidOnce, ABoughtPass) {
    const auto take = [](Game& game) {
        const auto rest = [&] {
            const Running walk = Start(Words::Home());
            EXPECT_TRUE(game.Until([&] { return !walk; }, 120)) << game.Seen();
        };
        // The store must be ready before buying. The walk home that follows lets a purchase from
        // before finish first.
        EXPECT_TRUE(game.Until(StoreConfig::IsInitialized, 30));
        rest();
        // The player may come here with the pass already paid for, and buying again would then no
        // longer test a single payment.
        if (!Player().isAPaidUser) {
            StoreConfig::Instance->Buy(MakeShared<StorePack>(StorePack{.id = "dozarodev_vip_pass"}));
            Shopping::TapWhenReady(game, "Pay");
            game.Pass(8);
            rest();
        }
        EXPECT_TRUE(Record().HasPurchasedPass);
        EXPECT_TRUE(Player().PendingPurchasePack.empty());
        // An order is done only when the player's data and the purchase service have both let go
        // of it. If either kept it, it could be granted again.
        EXPECT_TRUE(Purchases::Service().PendingOrders().empty());
    };
    // Nothing is made due beforehand, since the purchase itself happens in take.
    ExpectPaidOnceAtHome([] {}, take, {{"no_ads", 30 * 24 * 3600}});
}
