/*
 * Plays the jigsaw event in the whole running game: a Puzzler comes home, taps and waits, and the
 * tests compare the screen with the saved week, the list of finished weeks and the analytics. A
 * test usually joins first, then writes a position straight into the saved week, and after that
 * opens the puzzle or lets the clock run past the end. The weeks follow each other as Reef-7,
 * Safari-7 and Wonders-7. The last tests hand start, preparation and play to ExpectPaidOnce, with
 * steps that first look at what is already done.
 */
#include "engine/Journey.h"
#include "engine/data/Preferences.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "game/device/LiveActivityEvents.h"
#include "game/events/jigsaw/content/PuzzleThemeManager.h"
#include "game/foundation/constants/PreferenceKeys.h"
#include "game/meta/gifts/LapserGiftV2Helper.h"
#include "game/playerdata/NetworkData.h"
#include "game/playerdata/record/XLEventUserProgressCollection.h"
#include "game/rewards/Payment.h"
#include "game/rewards/RewardHelper.h"
#include "game/social/UserProfileInfo.h"
#include "game/widgets/JigsawReward.h"
#include "tests/game/events/jigsaw/Puzzler.h"
#include "tests/game/rewards/PaidOnce.h"

using enum PopupStateType;

struct JigsawWeek : WithPuzzler {
    // The hours lead from Monday 10:00 to the next Monday 10:00, two hours past the end at 08:00,
    // so the following week is already running. The two seconds let the game notice.
    void LetTheWeekEnd() { game.BeAway(7 * 24), game.Pass(2); }
    void WinTheGrandPrize() {
        me.StandBeforeLastPiece(6);
        me.Open();
        me.FinishPuzzle();
        me.Tap("ClaimBtn");
        me.Rest();
    }
};

// ---- Joining ----

TEST_F(JigsawWeek, IsJoinedWithItsPicturesAndShowsItsTokenEverywhere) {
    me.Arrive();
    EXPECT_EQ(me.Week().BundleName, "Reef-7");
    EXPECT_EQ(me.Week().EventEndTimeInUTCString, "2027-01-18 08:00:00");
    EXPECT_TRUE(EventManager::Instance->IsEventRunning("008"));
    EXPECT_EQ(RewardHelper::IconOf("jigsaw_puzzle_piece"), "jigsaw/Reef/token");
    EXPECT_EQ(EventManager::Instance->DescribeForLiveActivity().Jigsaw.PieceRequirements, (PieceMatrix{{2, 1, 1}, {1, 1, 2}}));
    // From 10:00 on the 11th to 08:00 on the 18th is 6 days and 22 hours, and the time played
    // since then takes it just below that.
    EXPECT_TRUE(game.Sees("6d 21h"));
}

TEST_F(JigsawWeek, PicturesAreFetchedTenLevelsAhead) {
    // Level 40 is eleven short of 51 and fetches nothing. Level 41 is ten short and gets the pack,
    // yet neither the icon nor a saved week.
    me.Arrive(R"({"LevelStart": 51})");
    EXPECT_FALSE(PuzzleThemeManager::Instance->CurrentPuzzlePack);
    me.Await(Words::BecomePlayer(41));
    me.ComeHome();
    me.Rest();
    EXPECT_EQ(PuzzleThemeManager::Instance->CurrentBundleName, "Reef-7");
    EXPECT_FALSE(game.Sees("JigsawIcon"));
    EXPECT_FALSE(me.Record().UserEventProgressList->JigsawPuzzle);
}

TEST_F(JigsawWeek, AGiftOfNothingLeavesTheInputOn) {
    me.Arrive();
    // The gift is as large as the first piece's cost, so it is empty here and the piece is free.
    // Tap waits until the game listens, so the one on Piece1x1 would fail if the input stayed off.
    me.Jigsaw().GetCurrentPuzzleDetails()->PieceRequirements[0][0] = 0;
    me.Open();
    me.Tap("GiftBtn");
    me.Tap("Piece1x1");
    EXPECT_EQ(me.Jigsaw().GetCurrentPuzzleRevealedPiecesCount(), 1);
}

TEST_F(JigsawWeek, OpensWithoutAnyTheme) {
    // This calendar has a week but no themes, and the week's name has no round number. The frame
    // progress may complain about that, but the board has to work.
    game.Backend().ReplacePayload("jigsaw_puzzle_instance", R"({"Instances": [
        {"BundleIdentifier": "Reef", "BundleVersion": "1", "StartDate": "2027-01-11", "StartTime": "08:00", "Duration": 168}]})");
    Problems::Expect("SetupFrameProgress");
    me.Arrive();
    me.Open();
    me.Tap("GiftBtn");
    me.Tap("Piece1x1");
    EXPECT_EQ(me.Week().BundleName, "Reef");
    EXPECT_EQ(me.Jigsaw().GetCurrentPuzzleRevealedPiecesCount(), 1);
}

TEST_F(JigsawWeek, TheFirstOpeningNeedsAConnectionAndAFailedDownloadCanBeTriedAgain) {
    me.Arrive();
    Device::SetInternet(false);
    me.Open();
    ASSERT_TRUE(me.Appears("Try Now"));
    EXPECT_EQ(Told("event_start_failed", "player").size(), 1);

    Device::SetInternet(true);
    NetworkData::SetIsOnline(true);
    // A finished week still waits to be saved, and the server answers with a 500. So Try Now finds
    // the connection but stops at the save, and Retry gets through and empties the list.
    me.History().Add(MakeShared<JigsawPuzzleEventUserProgress>(me.Week()));
    game.Backend().Misbehave({.Path = "/puzzle-history/save/v2", .Status = 500});
    Problems::Expect("SavePuzzleHistory");
    me.Tap("Try Now");
    me.Tap("Retry");
    EXPECT_TRUE(me.Appears("GiftBtn"));
    EXPECT_TRUE(me.History().empty());
}

TEST_F(JigsawWeek, WhoDeclinesTheDownloadIsLeftAloneByTheQueue) {
    me.Join();
    Device::SetInternet(false);
    NetworkData::SetIsOnline(false);
    // Joining had to come first, while there was a connection. Now the week points at a bundle
    // that would have to be fetched.
    me.Week().BundleName = "Safari-9", me.Week().BundleVersion = "2", me.Week().IsPuzzleDownloaded = false;
    Problems::Expect("PuzzleThemeManager"), Problems::Expect("VersionedAddressablesController");
    me.ComeFromAWin(3);
    ASSERT_TRUE(me.Appears("Try Now"));
    me.Rest();
    EXPECT_TRUE(game.Sees("Exclamation"));
    EXPECT_EQ(me.Week().AvailablePuzzleTokens, 0);
    me.ComeFromAWin(3);
    EXPECT_FALSE(me.Appears("Try Now", 3));
}

// ---- Tokens ----

TEST_F(JigsawWeek, TokensOfAWinFlyToTheIconAndEnoughOfThemOpenThePuzzle) {
    me.Join();
    me.ComeFromAWin(3);
    ASSERT_TRUE(me.Appears("DooberText"));
    EXPECT_FALSE(game.Sees("JigsawIcon/Badge"));
    EXPECT_FALSE(me.Appears("Board", 8)) << "four pieces are worth an opening";
    me.Rest();
    EXPECT_EQ(me.WordsOf("JigsawIcon/Badge/Count"), "3");

    // The win's 3 tokens bought three pieces at 1 each, one too few for an opening. These 5 make
    // it 8, the price of all six pieces: 2 + 1 + 1 + 1 + 1 + 2.
    Pay({{"jigsaw_puzzle_piece", 5}});
    game.Pass(6);
    EXPECT_EQ(game.Find("JigsawIcon/Frame")->Get<Image>()->Sprite(), "home/frame_green");
    me.ComeHome(TriggerName::LEVEL_LOSE);
    EXPECT_TRUE(me.Appears("Board"));
    me.Rest();
    me.ComeHome(TriggerName::LEVEL_LOSE);
    EXPECT_FALSE(me.Appears("Board", 4)) << "it pauses for a quarter of an hour";
}

TEST_F(JigsawWeek, TokensAreTakenOnceWhenThePlayerLeavesEarly) {
    me.Join();
    me.ComeFromAWin(2);
    ASSERT_TRUE(me.Appears("DooberText"));
    // Leaving cuts the flight short. The tokens have to be in the week exactly once, neither lost
    // with the animation nor added again on the next visit.
    me.ComeHome();
    me.Rest();
    EXPECT_EQ(me.Week().AvailablePuzzleTokens, 2) << "in the middle of their flight";
    me.NoteWin(3);
    me.ComeHome();
    EXPECT_EQ(me.Week().AvailablePuzzleTokens, 5) << "before it";
}

TEST_F(JigsawWeek, DoubledTokensAllLand) {
    me.Join();
    Preferences::SetInt(Constants::PlayerPrefsKeys::IS_2X_INFINITE, 1);
    // The 6 already includes the doubling. The text shows half of it first and then counts up, and
    // the week gets 6, not 12.
    me.ComeFromAWin(6, true);
    ASSERT_TRUE(me.Appears("DooberText"));
    EXPECT_TRUE(me.WordsOf("DooberText").ends_with("3"));
    game.Pass(1.2);
    EXPECT_TRUE(me.WordsOf("DooberText").ends_with("6"));
    me.Rest();
    EXPECT_FALSE(game.Sees("JigsawIcon/DooberParent"));
    EXPECT_EQ(me.Week().AvailablePuzzleTokens, 6);
}

TEST_F(JigsawWeek, APieceCostsItsTokensOnceAndOneTooDearShowsTheRules) {
    me.Join();
    me.Week().AvailablePuzzleTokens = 3;
    me.Open();
    me.Tap("Piece2x3");
    // Goes straight to the game without the waiting in Puzzler's Tap, so it follows the first tap
    // closely. The piece costs 2 of the 3 tokens, and 1 has to remain.
    game.Tap("Piece2x3");
    game.Pass(0.1);
    EXPECT_EQ(me.Week().CurrentPuzzleProgress, (PieceMatrix{{0, 0, 0}, {0, 0, 1}}));
    EXPECT_EQ(me.WordsOf("Tokens/Count"), "1");
    const auto spent = Told("event_action", "event").at(0);
    EXPECT_EQ(std::tuple(spent.family, spent.value, spent.value3), std::tuple("2x3", 2, "5"));

    me.Tap("Piece1x1");
    EXPECT_TRUE(me.Appears("JigsawHowToPlay"));
    game.Back();
    game.Pass(0.2);
    EXPECT_EQ(me.State(), PUZZLE_PLAY);
    EXPECT_EQ(me.Week().AvailablePuzzleTokens, 1);
}

// ---- Rewards ----

TEST_F(JigsawWeek, TheLastPieceIsNotBoughtFromABoardThatSlidesAway) {
    me.Join();
    me.StandBeforeLastPiece(1);
    me.Open();
    game.Pass(1);
    JigsawEventPopup& room = *me.Jigsaw().jigsawEventPopup;
    room.AnimateOutPlayScreen(true);
    game.Pass(0.2);
    // An answer that is not empty means that the tap did not go through. Buying here would finish
    // a puzzle whose board is leaving.
    EXPECT_NE(Journey::TapOn("Piece1x1"), "");
    room.AnimateInPlayScreen(true, [] {});
    me.FinishPuzzle();
    EXPECT_TRUE(me.Appears("Puzzle2"));
}

TEST_F(JigsawWeek, AFinishedPuzzlePaysAndUnlocksTheNext) {
    me.Join();
    me.StandBeforeLastPiece(4);
    const int wilds = EventManager::GetRewardCurrentCount("wild");
    me.Open();
    me.FinishPuzzle();
    // The record has the reward's 3 tokens at once and the counter follows when they arrive, so
    // leaving in between loses none.
    EXPECT_EQ(me.WordsOf("Tokens/Count"), "0") << "until they land";
    EXPECT_EQ(me.Week().AvailablePuzzleTokens, 3);
    game.Pass(1.5);
    game.Back();
    me.Tap("Puzzle5");
    EXPECT_EQ(me.WordsOf("Tokens/Count"), "3");
    EXPECT_EQ(EventManager::GetRewardCurrentCount("wild"), wilds + 1);
    EXPECT_EQ(me.State(), PUZZLE_PLAY);
    EXPECT_EQ(me.Jigsaw().GetCurrentPuzzleCoveredPiecesCount(), 12);
}

TEST_F(JigsawWeek, TheItemsOfARewardAreWholeWhenTheyAreUsedAgain) {
    me.Join();
    me.Open();
    for (const int puzzle : {3, 4, 5}) {
        // The saved week is changed while no board is shown, and the popup is then closed and
        // opened again so that it starts from the new position.
        me.Tap("AllPuzzlesBtn");
        me.StandBeforeLastPiece(puzzle);
        me.Tap("CloseButton"), me.Open();
        me.FinishPuzzle();
        game.Pass(0.5);
        const auto items = game.Find("RewardView")->GetAllBelow<JigsawReward>();
        ASSERT_EQ(items.size(), 2u);
        for (const auto& item : items) {
            // The same items serve one reward after another. An animation that left an image
            // hidden, shrunk or moved would show from the second puzzle on.
            EXPECT_TRUE(item->RewardImage->IsOn());
            EXPECT_NEAR(item->RewardIconAndEffectsParent->Scale().x, 1, 0.01);
            EXPECT_LT((item->RewardImage->Object().WorldPosition() - item->Object().WorldPosition()).Length(), 1);
        }
        me.Tap(fmt::format("Puzzle{}", puzzle + 1).c_str());
    }
}

TEST_F(JigsawWeek, AWeekCountsOnceTowardsTheFrames) {
    me.Join();
    const auto profile = ServerDataConfig::GetCurrentUserProfileInfo();
    // Silver comes with the second finished week of the theme and gold with the fourth: Seaside
    // and Reef, then Safari and Wonders. A repeated week adds nothing, and neither does Meadow or
    // a name that no theme has.
    const std::pair<const char*, const char*> weeks[] = {{"Seaside-7", ""},
                                                         {"Seaside-7", ""},
                                                         {"Meadow-7", ""},
                                                         {"Unknown", ""},
                                                         {"Reef-7", "FrameVoyageSilver-7"},
                                                         {"Safari-7", ""},
                                                         {"Wonders-7", "FrameVoyageGold-7"},
                                                         {"Wonders-7", ""}};
    for (const auto& [week, frame] : weeks) {
        ASSERT_EQ(JigsawEventController::UpdateFrameProgressForCompletedPuzzle(week), *frame != 0) << week;
        if (*frame) EXPECT_EQ(profile->FrameID, frame);
    }
    EXPECT_EQ(profile->PremiumFramesCollected.Count(), 2);
    EXPECT_EQ(Told("reward_granted", "puzzle_album").at(1).order, "GOLD");
}

TEST_F(JigsawWeek, AWonFrameIsWornAndCanBeChosenInTheProfile) {
    me.Join();
    me.Record().hasSeenSocialFTUI = true;
    // One week is already in, so winning Reef-7 makes two and earns silver.
    me.Record().JigsawThemeProgress->GetFrameProgress("Voyage-7").PuzzleSetsCompleted = {"Seaside-7"};
    WinTheGrandPrize();
    EXPECT_TRUE(game.Sees("ProfileIcon/FrameVoyageSilver"));
    me.OpenAlbum();
    me.Tap("Won");
    me.Tap("EditButton");
    me.Tap("FrameTab");
    EXPECT_TRUE(me.Appears("FrameVoyageSilver-7")) << game.Seen();
    EXPECT_TRUE(game.Sees("FrameVoyageGold-7"));
}

// ---- XL ----

TEST_F(JigsawWeek, AnEarlyFinishRestartsAsXLAndTwoLostXLWeeksEndThat) {
    me.Join();
    WinTheGrandPrize();
    me.ComeHome(), me.Rest();
    EXPECT_FALSE(me.Week().IsXLVersionRunning) << "not for half an hour";
    game.BeAway(1);
    me.ComeHome();
    me.Tap("PlayXlBtn");
    me.Rest();
    EXPECT_EQ(std::tuple(me.Week().RestartCount, me.Week().AttemptNumber, me.Week().CurrentPuzzleIndex), std::tuple(2, 2, 1));
    EXPECT_TRUE(game.Sees("JigsawIcon/XlBadge"));

    for (const bool startsInXL : {true, false}) {
        // Without tokens the week closes with no last chance. The first lost XL week still hands
        // XL on to the next one, the second does not, and each new week counts its attempts from
        // 1.
        me.Week().AvailablePuzzleTokens = 0;
        LetTheWeekEnd();
        me.Rest();
        me.ComeHome(), me.Rest();
        EXPECT_EQ(me.Week().IsXLVersionRunning, startsInXL);
        EXPECT_EQ(me.Week().AttemptNumber, 1);
    }
    EXPECT_EQ(me.Week().BundleName, "Wonders-7");
    EXPECT_EQ(PuzzleThemeManager::Instance->CurrentBundleName, "Wonders-7");
}

TEST_F(JigsawWeek, PiecesThatWereBoughtAfterTheFinishCountInXL) {
    me.Join();
    WinTheGrandPrize();
    // The last piece took the whole balance, so the 25 tokens found in XL are exactly these.
    Pay({{"jigsaw_puzzle_piece", 25}}).LandAll();
    game.BeAway(1);
    me.ComeHome();
    me.Tap("PlayXlBtn");
    EXPECT_TRUE(me.Week().IsXLVersionRunning);
    EXPECT_EQ(me.Week().AvailablePuzzleTokens, 25);
}

// ---- The end ----

TEST_F(JigsawWeek, EndsAtOnceWithNothingLeftToBuy) {
    me.Join();
    LetTheWeekEnd();
    EXPECT_TRUE(game.Sees("JigsawIcon") && EventManager::Instance->IsEventRunning("008")) << "the next week has begun";
    EXPECT_EQ(RewardHelper::IconOf("jigsaw_puzzle_piece"), "jigsaw/Safari/token");
    EXPECT_EQ(me.History().front()->BundleName, "Reef-7");
    EXPECT_EQ(Told("event_end", "server").size(), 1);
    me.ComeHome(), me.Rest();
    EXPECT_TRUE(me.History().empty()) << "the server has it";
    EXPECT_EQ(me.Week().BundleName, "Safari-7");
}

TEST_F(JigsawWeek, DoesNotEndUnderTheOpenPuzzle) {
    me.Join();
    me.Open();
    game.Pass(1);
    LetTheWeekEnd();
    // The time is up, yet the old week stays until the popup closes. Replacing it earlier would
    // change the puzzles under the player's hands.
    me.Tap("AllPuzzlesBtn");
    me.Tap("Puzzle1");
    me.Tap("CloseButton");
    me.Rest();
    EXPECT_EQ(me.Week().BundleName, "Safari-7");
    EXPECT_EQ(Told("event_end", "server").size(), 1);
}

TEST_F(JigsawWeek, ItsTimeRunsOutUnderAPuzzleThatCanStillBePlayed) {
    me.Join();
    // Two tokens still buy a piece, and that earns a last chance. Closing the popup gives the
    // chance up and lets the next week start.
    me.Week().AvailablePuzzleTokens = 2;
    me.Open();
    game.Pass(1);
    LetTheWeekEnd();
    EXPECT_TRUE(game.Sees("LastChance"));
    game.Picture("jigsaw-time-out.png");
    me.Tap("CloseButton");
    me.Rest();
    EXPECT_EQ(me.Week().BundleName, "Safari-7");
}

TEST_F(JigsawWeek, AnUncoveredPuzzleIsStillPaidAfterTheEnd) {
    me.Join();
    // All pieces are uncovered but the 300 coins are not paid yet. Paying them also moves the
    // index to 2 before the week goes into the history.
    me.Week().CurrentPuzzleProgress = {{1, 1, 1}, {1, 1, 1}};
    const int coins = me.Coins();
    LetTheWeekEnd();
    me.Tap("ContinueBtn");
    EXPECT_EQ(me.Coins(), coins + 300);
    me.Rest();
    EXPECT_EQ(me.Week().BundleName, "Safari-7");
    EXPECT_EQ(me.History().front()->CurrentPuzzleIndex, 2);
}

TEST_F(JigsawWeek, AWeekWonInItsLastChanceGoesIntoTheHistoryAsWon) {
    me.Join();
    me.StandBeforeLastPiece(6);
    LetTheWeekEnd();
    ASSERT_TRUE(me.Meets("LastChance")) << game.Seen();
    // The next week has begun by the clock, so this title shows that the last chance still uses
    // the old week's pictures.
    EXPECT_EQ(me.Jigsaw().GetPuzzleTitle(), "The Coral Reef");
    me.FinishPuzzle();
    me.Tap("ClaimBtn");
    me.Rest();
    ASSERT_EQ(me.History().Count(), 1);
    EXPECT_TRUE(me.History().front()->HasCollectedAllPuzzels);
    EXPECT_TRUE(me.Record().JigsawThemeProgress->GetFrameProgress("Voyage-7").PuzzleSetsCompleted.contains("Reef-7"));
    EXPECT_EQ(me.Week().BundleName, "Safari-7");
}

TEST_F(JigsawWeek, AWeekWhosePicturesAreGoneStillPaysWhatItOwes) {
    me.Join();
    me.StandBeforeLastPiece(6);
    // The puzzle is whole and just the prize is owed. With no pack to show it, the end has to pay
    // the 3000 coins and record the win without a single tap.
    me.Week().CurrentPuzzleProgress[0][0] = 1;
    PuzzleThemeManager::Instance->SetCurrentPuzzlePack(nullptr);
    const int coins = me.Coins();
    LetTheWeekEnd();
    EXPECT_EQ(me.Week().BundleName, "Safari-7");
    EXPECT_EQ(me.Coins(), coins + 3000);
    EXPECT_TRUE(me.History().front()->HasCollectedAllPuzzels);
    EXPECT_TRUE(me.Record().JigsawThemeProgress->GetFrameProgress("Voyage-7").PuzzleSetsCompleted.contains("Reef-7"));
}

TEST_F(JigsawWeek, AReturningPlayerIsSparedTheLastChanceUnlessItOwesAReward) {
    me.Join();
    me.StandBeforeLastPiece(1);
    const auto comeBack = [&] {
        Preferences::SetInt(Constants::PlayerPrefsKeys::IS_LAPSER_V2_SESSION, 1);
        LapserGiftV2Helper::GrantSilentRewardsIfEligible();
    };
    comeBack();
    EXPECT_TRUE(me.Week().ShouldShowLastChance) << "of the week that has begun since";
    // Puts the end an hour before the clock's 10:00, so the week is over without a jump in time. A
    // piece that could still be bought is then no reason for a last chance.
    me.Week().EventEndTimeInUTCString = "2027-01-11 09:00:00";
    me.Week().ShouldShowXLFtue = true;
    comeBack();
    EXPECT_FALSE(me.Jigsaw().ShouldShowLastChance() || me.Jigsaw().ShouldShowXLStartPopup());

    // A complete puzzle is a debt, so the same return now has to leave the way to its payment
    // open.
    me.Jigsaw().UpdatePuzzleProgress({{1, 1, 1}, {1, 1, 1}});
    comeBack();
    me.ComeHome();
    const int coins = me.Coins();
    ASSERT_TRUE(me.Meets("ContinueBtn")) << game.Seen();
    me.Tap("ContinueBtn");
    EXPECT_EQ(me.Coins(), coins + 300);
}

// ---- Wherever the game ends ----

static void Begin(Game& game) {
    Puzzler::Serve(game);
    game.Until(
        [] {
            // The game may come up at home or inside a level, so either will do once the scene has
            // settled.
            return !ProcessConfig::Instance->IsSceneUpdating &&
                   (ProcessConfig::IsDashboardSceneActive() || ProcessConfig::IsGameSceneActive());
        },
        30);
}

static void ExpectPuzzlePaidOnce(int puzzle, bool isLastChance, List<Reward> pays) {
    const auto prepare = [=](Game& game) {
        Puzzler(game).Join();
        Puzzler::StandBeforeLastPiece(puzzle);
        // True becomes 1: the last piece is uncovered and just the payment is left. False keeps it
        // covered, with the tokens to buy it.
        Puzzler::Week().CurrentPuzzleProgress[0][0] = isLastChance;
        if (isLastChance) Puzzler::Week().EventEndTimeInUTCString = "2027-01-11 09:00:00";
    };
    const auto take = [=](Game& game) {
        const Puzzler me(game);
        if (isLastChance) me.ComeHome(TriggerName::IDLE_TIME);
        me.Rest();
        // A last chance has no piece left to buy, and a completed count equal to the puzzle means
        // that the piece was bought before. Going on would wait for a Piece1x1 that is gone.
        if (isLastChance || me.Jigsaw().GetCompletedPuzzleCount() == puzzle) return;
        me.Open();
        me.FinishPuzzle();
        me.Rest();
    };
    ExpectPaidOnce({.Start = Begin, .Prepare = prepare, .Take = take, .Pays = std::move(pays)});
}

TEST(LongJigsaw, APuzzleIsPaidOnce) { ExpectPuzzlePaidOnce(5, false, {{"slicer", 1}}); }
TEST(LongJigsaw, TheGrandPrizeIsPaidOnce) { ExpectPuzzlePaidOnce(6, false, {{"wild", 1}, {"undo", 2}}); }
TEST(LongJigsaw, TheGrandPrizeOfALastChanceIsPaidOnce) { ExpectPuzzlePaidOnce(6, true, {{"wild", 1}, {"undo", 2}}); }

TEST(LongJigsaw, TheGiftIsPaidOnce) {
    const auto take = [](Game& game) {
        const Puzzler me(game);
        // The gift may offer itself within four seconds; if not, opening the puzzle brings it.
        // Once HasSeenFTUE is set the gift has been taken, and nothing is tapped.
        if (!me.Appears("GiftBtn", 4) && !me.Week().HasSeenFTUE) me.Open();
        if (!me.Week().HasSeenFTUE) me.Tap("GiftBtn");
        game.Pass(3);
    };
    // Arrive and not Join, since Join marks the gift as seen. The gift is 2 tokens, the cost of
    // the first piece.
    ExpectPaidOnce({.Start = Begin,
                    .Prepare = [](Game& game) { Puzzler(game).Arrive(); },
                    .Take = take,
                    .Pays = {{"jigsaw_puzzle_piece", 2}}});
}
