#include "engine/device/Device.h"
#include "engine/draw/Picture.h"
#include "engine/ui/Image.h"
#include "engine/ui/ScrollView.h"
#include "engine/ui/Text.h"
#include "game/playerdata/ServerConfig.h"
#include "game/playerdata/ServerDataConfig.h"
#include "game/playerdata/remoteconfig/Constants.h"
#include "game/social/UserProfileInfo.h"
#include "game/social/leaderboard/GlobalLeaderboardController.h"
#include "game/social/leaderboard/GlobalLeaderboardPopup.h"
#include "game/social/leaderboard/GlobalLeaderboardUserRow.h"
#include "game/widgets/RecyclingList.h"
#include "tests/game/dashboard/AtHome.h"
#include "tests/game/social/Ranking.h"

using namespace Ranking;

namespace {

// The player has completed 19 levels.
struct Board : AtHome {
    explicit Board(const GlobalLeaderboardUsers& users = {}, int level = 20) : AtHome(level) {
        game.Pass(0.2);
        GoOnlineAsMe();
        Session::Instance->SetUsers(users);
    }

    void Tap(const char* name, double seconds = 0.5) { game.Tap(name), game.Pass(seconds); }
    void Open() { Tap("GlobalLeaderboardIcon"); }
    RecyclingList& Rows() const { return *game.Find("GlobalLeaderboard/List")->Get<RecyclingList>(); }
    void ScrollTo(int first) {
        Rows().View().SetPositionY(1 - float(first) / float(Rows().Count() - 6));
        game.Pass(0.05);
    }
    Ref<SceneObject> In(int index, const char* path) const { return Rows().RowOf(index)->Find(path); }
    std::string Words(int index, const char* path) const { return In(index, path)->Get<Text>()->Content(); }
    std::string Avatar(int index) const { return In(index, "Row/Player/Portrait/Avatar")->Get<Image>()->Sprite(); }
    static std::string PhotoOf(const char* id) { return Session::Instance->TryGetCachedSprite(id)->Sprite; }
};

}

TEST(LeaderboardPopup, HasItsIconFromLevelTenWhileItIsSwitchedOn) {
    Board home({}, 10);
    EXPECT_TRUE(home.game.Sees("GlobalLeaderboardIcon"));
    for (const auto& [isEnabled, minLevel] : {std::pair(true, 11), {false, 1}}) {
        Session::Tuning()->global_leaderboard_enabled = isEnabled;
        Session::Tuning()->global_leaderboard_min_level = minLevel;
        GlobalLeaderboardController::Instance->SetEventUI();
        EXPECT_FALSE(home.game.Sees("GlobalLeaderboardIcon"));
    }
}

TEST(LeaderboardPopup, ShowsAThousandOnEighteenRowsAndKeepsThePlayerInSight) {
    Board home(Ladder(1000, 59));
    home.Open();
    EXPECT_EQ(home.Rows().View().Content()->ChildCount(), 18);
    EXPECT_EQ(Told("ui_viewed", "screen").back().value, 42);
    for (const auto& [first, isPinned] : {std::pair(0, true), {35, true}, {36, false}, {500, false}, {994, false}, {1, true}}) {
        home.ScrollTo(first);
        EXPECT_EQ(home.game.Sees("OwnRow"), isPinned) << first;
        EXPECT_EQ(home.Words(first + 4, "Row/Rank/Number"), std::to_string(first + 5));
    }
    home.Tap("OwnRow", 1);
    EXPECT_EQ(home.Rows().FirstVisibleIndex(), 38);
    EXPECT_EQ(home.Words(41, "Row/Level/LevelCount"), "19");
    EXPECT_NE(home.In(41, "Row/Background")->Get<Image>()->Color(), Color::White);
    home.Tap("BottomButton", 1.2);
    EXPECT_EQ(home.Rows().LastVisibleIndex(), 999);
    EXPECT_FALSE(home.game.Sees("BottomButton"));

    home.game.Back(), home.game.Pass(0.5);
    home.Open();
    EXPECT_EQ(home.Rows().FirstVisibleIndex(), 0);
    EXPECT_EQ(Told("game_action", "entered").size(), 1u);
}

TEST(LeaderboardPopup, ShowsWhateverTheServerSendsAsItStands) {
    Board home(Session::DeserializeLeaderboardFromJson(
        R"([{"u": "a", "n": "<size=300>Ann", "l": 90, "p": {"sc": 2, "w": 9}}, {"u": "b", "l": 80},
            {"u": "c", "i": null, "n": null, "l": 70, "p": {"w": 5}}])"));
    home.Open();
    EXPECT_EQ(home.In(0, "Row/Player/NamePlate/PlainName")->Get<Text>()->LetterCount(), 13);
    EXPECT_EQ(home.Words(0, "Row/WeeklyWinsCount") + home.Words(1, "Row/WeeklyWinsCount") + home.Words(2, "Row/WeeklyWinsCount"),
              "205");
    EXPECT_TRUE(home.In(0, "Row/Shield")->IsActive());
    EXPECT_EQ(home.In(2, "Row/Medal")->Get<Image>()->Sprite(), "icons/medal_3");
    EXPECT_FALSE(home.game.Sees("OwnRow"));
    EXPECT_EQ(Told("ui_viewed", "screen").back().analyticsClass, "unranked");
    EXPECT_TRUE(Told("game_action", "entered").empty());

    home.Tap("WeeklyWinsButton");
    EXPECT_TRUE(home.game.Sees("WeeklyWinsTooltip"));
    home.Tap("WeeklyWinsButton");
    EXPECT_FALSE(home.game.Sees("WeeklyWinsTooltip"));
    EXPECT_EQ(Told("ui_action", "weekly_wins_tooltip").size(), 1u);
}

TEST(LeaderboardPopup, APhotoStaysWithItsPlayer) {
    Board home(Ladder(100, 500, true));
    PhotoServer server(0.6);
    home.Open();
    const std::string placeholder = home.Avatar(0);
    home.ScrollTo(18);  // onto the rows of the first six, whose photos are on their way
    home.game.Pass(0.5);
    EXPECT_TRUE(Session::Instance->TryGetCachedSprite("p0"));
    EXPECT_EQ(home.Avatar(18), placeholder);

    Session::Instance->ClearSpriteCache();
    home.ScrollTo(0);
    EXPECT_EQ(home.Avatar(0), Board::PhotoOf("p0")) << "from the disk";
}

TEST(LeaderboardPopup, ThePlayersOwnPhotoComesTooUntilTheyChooseAnotherAvatar) {
    Board home(Ladder(60, 59));
    PhotoServer server;
    ServerConfig::Instance->LoginData.PhotoURL = UrlOf("me");
    ServerDataConfig::GetCurrentUserProfileInfo()->AvatarID = Photo;
    home.Open();
    ASSERT_EQ(server.asked.size(), 1u);
    EXPECT_EQ(home.game.Find("OwnRow/Row/Player/Portrait/Avatar")->Get<Image>()->Sprite(), Board::PhotoOf("me"));

    ServerDataConfig::GetCurrentUserProfileInfo()->AvatarID = "Avatar_03";
    home.ScrollTo(40);
    EXPECT_TRUE(home.Avatar(41).ends_with("Avatar_03"));
}

TEST(LeaderboardPopup, TheTooltipOfARowThatOnlyPeepsInStaysOnTheScreen) {
    Board home(Ladder(100, 500));
    home.Open();
    home.Rows().View().SetPositionY(1 - 0.8f / 94);
    home.Rows().RowOf(0)->Get<GlobalLeaderboardUserRow>()->OnProfileButton();
    home.game.Pass(0.5);
    const Ref<SceneObject> tooltip = home.In(0, "Tooltips/ViewProfileTooltip"), screen = home.game.Find("GlobalLeaderboard");
    EXPECT_LE(screen->FromWorld(tooltip->ToWorld({0, tooltip->Area().Top()})).y, screen->Area().Top());
    home.game.Picture("leaderboard-tooltip-at-the-top.png");
}

TEST(LeaderboardPopup, AJumpAsksOnlyForThePhotosWhereItStops) {
    Board home(Ladder(300, 500, true));
    PhotoServer server;
    home.Open();
    home.game.Pass(1);
    server.asked.clear();
    home.game.Find("GlobalLeaderboard")->Get<GlobalLeaderboardPopup>()->ScrollToBottomQuick();
    home.game.Pass(2);
    EXPECT_EQ(server.asked.size(), 12u);
    EXPECT_EQ(home.Avatar(299), Board::PhotoOf("p299"));
}

TEST(LeaderboardPopup, LeadsToACardWithThePhoto) {
    Board home(Ladder(1, 77, true));
    PhotoServer server(2);
    home.Open();
    home.Tap("ProfileButton");
    home.Tap("ViewProfileButton", 2);
    EXPECT_TRUE(home.game.Sees("78"));
    EXPECT_EQ(home.Avatar(0), Board::PhotoOf("p0"));
    EXPECT_EQ(Told("ui_action", "view_profile").at(0).value, 1);
    EXPECT_EQ(Told("ui_viewed", "profile").at(0).value, 1);
    for (const bool isStillOpen : {true, false}) {
        home.game.Back(), home.game.Pass(0.5);
        EXPECT_EQ(home.game.Sees("GlobalLeaderboard"), isStillOpen);
    }
}

TEST(LeaderboardPopup, WithoutAListItAsksForAConnectionAndThenWaitsForOne) {
    Board home;
    Wire wire;
    NetworkData::SetIsOnline(false);
    home.Open();
    home.Tap("TryAgainButton");
    EXPECT_FALSE(home.game.Sees("GlobalLeaderboard"));

    NetworkData::SetIsOnline(true);
    for (int i = 0; i < 2; ++i) wire.AnswerNext(ListPath, AnswerOf(Ladder(30, 40)), 1.5);
    home.Tap("TryAgainButton");
    EXPECT_TRUE(home.game.Sees("LoadingSpinner"));
    home.Tap("GlobalLeaderboard/CloseBtn", 2);
    EXPECT_FALSE(home.game.Sees("GlobalLeaderboard")) << "a late answer doesn't open it again";

    Session::Instance->SetUsers({});
    home.Open();
    home.game.Pass(1.5);
    EXPECT_FALSE(home.game.Sees("LoadingSpinner"));
    EXPECT_TRUE(home.game.Sees("OwnRow"));
}

TEST(LeaderboardPopup, IsRefreshedEveryFiveMinutesForAPlayerWhoIsInIt) {
    Board home(Ladder(30, 40));
    Wire wire;
    wire.AnswerNext(ListPath, AnswerOf(Ladder(5, 40)));
    const auto requestsAfter = [&](int seconds) {
        Preferences::SetInt("global_leaderboard_last_fetch_utc", int(DateTime::UtcNow().ToUnixSeconds()) - seconds);
        GlobalLeaderboardController::Instance->SetEventUI();
        home.game.Pass(0.2);
        return wire.Count(ListPath);
    };
    EXPECT_EQ(requestsAfter(9999), 0);
    home.Open();
    EXPECT_EQ(requestsAfter(298), 0);
    EXPECT_EQ(requestsAfter(300), 1);
    EXPECT_EQ(Session::Instance->Users().Count(), 5);
}
