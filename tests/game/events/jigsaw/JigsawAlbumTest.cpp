#include "engine/net/Http.h"
#include "engine/ui/Image.h"
#include "game/events/jigsaw/JigsawHelper.h"
#include "game/events/jigsaw/album/JigsawAlbumTimelineController.h"
#include "game/events/jigsaw/content/JigsawThemeDownloadManager.h"
#include "game/events/jigsaw/content/PuzzleThemeUIDetails.h"
#include "game/events/jigsaw/popup/CompletePuzzlePagedView.h"
#include "game/playerdata/ServerConfig.h"
#include "tests/game/Await.h"
#include "tests/game/events/jigsaw/Puzzler.h"

using enum PopupStateType;

// The player's first theme is "Countryside-5"; "Voyage-7" runs, and is the sixth since.
struct JigsawAlbum : WithPuzzler {
    void SetUp() override { me.Join(); }

    void ServerKnows(const char* week, int puzzleIndex, bool isWon = false) {
        const auto played = MakeShared<JigsawPuzzleEventUserProgress>();
        played->BundleName = week, played->CurrentPuzzleIndex = puzzleIndex, played->HasCollectedAllPuzzels = isWon;
        ASSERT_TRUE(Await(game, ServerConfig::Instance->SavePuzzleHistory({played})));
    }
    // From the newest
    static std::string Pages() {
        std::string pages;
        for (const JigsawAlbumPageData& page : Puzzler::Jigsaw().jigsawEventPopup->jigsawAlbumTimeline->TimelineData.PageData) {
            std::string themes;
            for (const auto& theme : page.ThemeDetails) themes += theme->ThemeTitle.Identifier + " ";
            pages = themes + "| " + pages;
        }
        return pages;
    }
};

TEST_F(JigsawAlbum, PagesBackToThePlayersFirstThemeAndNoFurther) {
    for (int opening = 0; opening < 2; opening++) {
        me.OpenAlbum();
        EXPECT_EQ(Pages(), "Voyage-7 Countryside-7 | ");
        EXPECT_FALSE(game.Sees("ArrowNext"));
        me.Tap("ArrowPrevious");
        game.Pass(1);
        me.Tap("ArrowPrevious");
        game.Pass(1);
        EXPECT_EQ(Pages(), "Voyage-7 Countryside-7 | Voyage-6 Countryside-6 Voyage-5 | Countryside-5 | ");
        EXPECT_FALSE(game.Sees("ArrowPrevious"));
        me.Rest();
        EXPECT_EQ(JigsawThemeDownloadManager::Instance->DownloadedThemes.Count(), 3);
    }
}

TEST_F(JigsawAlbum, EachKindOfWeekAnswersATapInItsWay) {
    ServerKnows("Farm-7", 3);
    me.OpenAlbum();
    me.Tap("Wild Friends");
    EXPECT_TRUE(game.Sees("New puzzles are on the way"));
    me.Tap("Spring Meadow");
    EXPECT_TRUE(game.Sees("These Puzzles are over!"));

    me.Tap("Summer on the Farm");
    me.Tap("History/Puzzle3");
    EXPECT_EQ(me.State(), ALL_PUZZLES_VIEW_HISTORY) << "it was never finished";
    EXPECT_EQ(game.Find("Wall")->Get<Image>()->Sprite(), "jigsaw/Farm/wall");
    me.Tap("History/Puzzle2");
    me.Tap("AllPuzzlesBtn");
    EXPECT_EQ(me.State(), ALL_PUZZLES_VIEW_HISTORY);
    game.Back();
    game.Pass(0.2);
    EXPECT_EQ(me.State(), ALL_PUZZLES_VIEW);
    EXPECT_EQ(game.Find("Wall")->Get<Image>()->Sprite(), "jigsaw/Reef/wall");

    me.Tap("AlbumBtn");
    me.Tap("The Coral Reef");
    EXPECT_EQ(me.State(), ALL_PUZZLES_VIEW);
}

TEST_F(JigsawAlbum, AsksForTheHistoryAgainAfterAFailure) {
    ServerKnows("Seaside-7", 6, true);
    game.Backend().Misbehave({.Path = "/puzzle-history/get", .Status = 500});
    Problems::Expect("FetchUserProgressForBundleNamesAsync");
    me.OpenAlbum();
    EXPECT_FALSE(game.Sees("View"));
    me.Tap("JigsawAlbum/CloseButton");
    me.Tap("AlbumBtn");
    EXPECT_TRUE(me.Appears("View"));
}

TEST_F(JigsawAlbum, APastWeekThatCannotBeDownloadedSaysSoAndCanBeTriedAgain) {
    ServerKnows("Farm-7", 3);
    me.OpenAlbum();
    game.Backend().Misbehave({.Path = "/JigsawPuzzle/Android/Puzzles/Farm/1/bundle.zip", .Status = 404});
    Problems::Expect("LoadPuzzleHandleByVersion"), Problems::Expect("AlbumThemeManager.LoadPuzzleThemePack");
    me.Tap("Summer on the Farm");
    me.Tap("Try Again");
    EXPECT_TRUE(me.Appears("History"));
}

TEST_F(JigsawAlbum, EveryWaitCanBeCancelled) {
    ServerKnows("Farm-7", 3);
    Http::SlowDown("/puzzle-history/get", 3);
    me.Open();
    me.Tap("AlbumBtn");
    me.Tap("CancelBtn");
    game.Pass(4);
    EXPECT_EQ(me.State(), ALL_PUZZLES_VIEW);

    me.Tap("AlbumBtn");
    Http::SlowDown("/JigsawPuzzle/Android/Puzzles/Farm/1/bundle.zip", 3);
    me.Tap("Summer on the Farm");
    me.Tap("CancelBtn");
    game.Pass(4);
    EXPECT_EQ(me.State(), ALBUM_TIMELINE) << "the pictures came too late";
    me.Tap("Summer on the Farm");
    EXPECT_EQ(me.State(), ALL_PUZZLES_VIEW_HISTORY);
}

TEST_F(JigsawAlbum, IntroducesAWeekOnlyWhileTheFramesAreWorthIt) {
    struct Case {
        const char* week;
        std::set<std::string> won;
        int reachedBefore;
        bool isShown;
    };
    const Case cases[] = {{"Seaside-7", {}, 1, true},
                          {"Seaside-7", {"Seaside-7"}, 1, false},
                          {"Reef-7", {}, 1, false},
                          {"Reef-7", {}, 2, true},
                          {"Wonders-7", {}, 2, false},
                          {"Wonders-7", {"Reef-7"}, 2, true},
                          {"Wonders-7", {"Reef-7", "Safari-7"}, 1, true},
                          {"Unknown", {}, 2, false}};
    for (const Case& one : cases) {
        me.Week().BundleName = one.week;
        JigsawHelper::ThemeProgress().GetFrameProgress("Voyage-7").PuzzleSetsCompleted = one.won;
        const auto first = MakeShared<JigsawPuzzleEventUserProgress>();
        first->BundleName = "Seaside-7", first->CurrentPuzzleIndex = one.reachedBefore;
        JigsawThemeDownloadManager::Instance->Remember(first);
        EXPECT_EQ(JigsawHelper::CanShowAlbumFTUE(), one.isShown)
            << one.week << " after " << one.won.size() << ", " << one.reachedBefore;
    }
}

TEST_F(JigsawAlbum, FinishedPicturesGoRoundInBothDirectionsHoweverManyTheyAre) {
    for (const int finished : {4, 5}) {
        me.StandBeforeLastPiece(finished + 1);
        me.Open();
        me.Tap("AllPuzzlesBtn");
        me.Tap("Puzzle1");
        const auto pager = me.Jigsaw().jigsawEventPopup->completedPuzzleParent;
        int page = 1;
        for (const int step : {-1, 1, -1, -1, 1, 1, 1}) {
            me.Tap(step < 0 ? "ArrowPrevious" : "ArrowNext");
            game.Pass(0.5);
            page = (page - 1 + step + finished) % finished + 1;
            List<std::string> shown;
            for (const Ref<SceneObject>& view : pager->items)
                if (view->Position().x == 0) shown.Add(view->Find("Canvas/Painting")->Get<Image>()->Sprite());
            EXPECT_EQ(shown, List<std::string>{"jigsaw/Reef/" + std::to_string(page)});
        }
        me.Rest();
    }
}
