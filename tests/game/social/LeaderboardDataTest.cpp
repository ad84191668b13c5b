#include "engine/data/Files.h"
#include "engine/device/Device.h"
#include "engine/draw/Picture.h"
#include "engine/draw/Sprites.h"
#include "game/playerdata/FirebaseConfig.h"
#include "game/social/pictures/ProfilePicture.h"
#include "tests/game/Await.h"
#include "tests/game/dashboard/AtHome.h"
#include "tests/game/social/Ranking.h"

using namespace Ranking;
using Ids = std::vector<std::string>;

namespace {

constexpr auto CacheFile = "GlobalLeaderboard/GlobalLeaderboardData.json",
               Photos = "GlobalLeaderboard/GlobalLeaderboardProfileImages";

Session& Ready(Game& game) {
    FirebaseConfig::Instance->OnSplashSceneLoaded();
    game.Pass(0.1);
    GoOnlineAsMe();
    return *Session::Instance;
}

struct LeaderboardData : testing::Test {
    Game game{AtHome::Persistent};
    Session& session = Ready(game);

    void Request(const std::string& id, Session::OnPicture callback = nullptr, bool isPriority = false) {
        session.RequestImageDownload(id, UrlOf(id), Photo, isPriority, std::move(callback));
    }
};

}

TEST_F(LeaderboardData, IsFetchedUntilItHasComeOnceAndBadAnswersKeepTheOldList) {
    Wire wire;
    const auto fetch = [&] {
        session.FetchAndCacheFromApiAsync();
        session.FetchAndCacheFromApiAsync();
        game.Pass(0.2);
    };
    session.SetUsers(Ladder(3, 50));
    NetworkData::SetIsOnline(false);
    fetch();
    EXPECT_EQ(wire.Count(ListPath), 0);

    NetworkData::SetIsOnline(true);
    Problems::Expect("GlobalLeaderboardSessionManager.FetchAndCacheFromApiAsync");
    for (const char* answer : {R"({"status": "ok", "data": {"users": []}})", R"({"status": "success"})",
                               R"({"status": "success", "data": {}})", "<html>"}) {
        wire.AnswerNext(ListPath, answer);
        fetch();
        EXPECT_EQ(session.Users().Count(), 3) << answer;
        EXPECT_EQ(Told("download_completed", "data").back().value3, "failed");
    }
    EXPECT_FALSE(Files::Exists(CacheFile));

    wire.AnswerNext(ListPath, AnswerOf(Ladder(1100, 2000)));
    fetch();
    fetch();
    EXPECT_EQ(wire.Count(ListPath), 5);
    EXPECT_EQ(Told("download_completed", "data").back().value3, "success");
    EXPECT_EQ(session.Users().Count(), 1000);
    EXPECT_EQ(Json::Parse(*Files::Read(CacheFile)).Count(), 1100);
    EXPECT_NEAR(Preferences::GetInt("global_leaderboard_last_fetch_utc"), DateTime::UtcNow().ToUnixSeconds(), 2);
}

TEST_F(LeaderboardData, PlacesThePlayer) {
    const struct {
        const char* what;
        int listed, ownRow;
        Shared<GlobalLeaderboardUser> me;
        int rank, count;
    } cases[] = {
        {"in place of the server's row", 5, 3, User("me", 1999, 0, 1), 2, 5},
        {"after its equals", 5, -1, User("me", 1999), 3, 6},
        {"a shield beats any level", 5, -1, User("me", 1, 1), 1, 6},
        {"below the last", 5, -1, User("me", 1), -1, 5},
        {"equal to the last of a full list", 1000, -1, User("me", 1001), -1, 1000},
        {"equal to the last with a place left", 999, -1, User("me", 1002), 1000, 1000},
        {"without an id", 5, -1, User("", 5000), -1, 5},
        {"without a list", 0, -1, User("me", 5000), -1, 0},
    };
    for (const auto& [what, listed, ownRow, me, rank, count] : cases) {
        const auto users = Ladder(listed, 2000);
        if (ownRow >= 0) users[ownRow]->uniqueId = "me";
        session.SetUsers(users);
        session.TrackAndPatchCurrentUser(me);
        EXPECT_EQ(session.CurrentUserRank(), rank) << what;
        EXPECT_EQ(session.Users().Count(), count) << what;
    }
}

TEST(LeaderboardCache, ServesTheNextStartsForAWeek) {
    Game::Live(
        [](Game& game) {
            Ready(game).GlobalLeaderboardFetchAndCacheData(Json::Parse(R"([{"u": "a", "l": 7}, null, {"u": "b"}])"));
            Device::SetClock(Device::UtcNow().AddDays(6.9));
            EXPECT_FALSE(Session::IsProfileImageCacheExpired());
            Device::SetClock(Device::UtcNow().AddDays(0.1));
            EXPECT_TRUE(Session::IsProfileImageCacheExpired());
            Device::SetClock(Device::UtcNow().AddDays(-7));
        },
        AtHome::Persistent);
    Game::Live(
        [](Game& game) {
            EXPECT_EQ(Ready(game).Users().Count(), 2);
            Preferences::SetText("globalleaderboard_profile_image_cache_timestamp", "2001-01-01 00:00:00");
        },
        AtHome::Persistent);
    Game::Live(
        [](Game& game) {
            EXPECT_TRUE(Ready(game).Users().empty());
            EXPECT_FALSE(Files::FolderExists("GlobalLeaderboard"));
            EXPECT_FALSE(Preferences::Has("global_leaderboard_last_fetch_utc"));
            Problems::Expect("DeserializeLeaderboardFromJson");
            EXPECT_TRUE(Session::DeserializeLeaderboardFromJson("[{").empty());
        },
        AtHome::Persistent);
}

TEST(LeaderboardPhotos, AreScaledDownInProportion) {
    for (const auto [width, height, toWidth, toHeight] :
         {std::array{512, 256, 256, 128}, {100, 3000, 8, 256}, {10000, 1, 256, 1}, {200, 200, 200, 200}, {300, 300, 256, 256}}) {
        const auto scaled = ProfilePicture::Decode(Png(width, height));
        ASSERT_TRUE(scaled);
        EXPECT_EQ(std::pair(scaled->width, scaled->height), std::pair(toWidth, toHeight));
    }
}

TEST(LeaderboardPhotos, AreMeasuredBeforeTheyAreUnpacked) {
    const auto pixelsIn = [](const std::string& file) { return Bitmap::PixelsIn(std::as_bytes(std::span(file))); };
    using namespace std::string_literals;
    EXPECT_EQ(pixelsIn(Png(30, 7)), 210);
    EXPECT_EQ(pixelsIn("\xff\xd8\xff\xe0\0\4ab\xff\xc0\0\21\10\1\0\0\3"s), 768);
    EXPECT_EQ(pixelsIn("\xff\xd8\xff\xe0"s), 0);
    EXPECT_FALSE(ProfilePicture::Decode("<svg width='90000' height='90000'/>"));
    EXPECT_FALSE(ProfilePicture::Decode(Png().substr(0, 40)));
}

TEST_F(LeaderboardData, StrangersChooseNeitherFileNorProtocolNorSize) {
    {
        PhotoServer server;
        for (const std::string& id : {std::string("../../escape"), std::string(400, '/')}) Request(id);
        game.Pass(0.5);
        EXPECT_EQ(Files::FilesIn(Photos).Count(), 2);
        EXPECT_FALSE(Files::Exists("escape.png"));
    }
    Wire wire;
    EXPECT_FALSE(Await(game, ProfilePicture::Download("file:///etc/passwd")));
    EXPECT_EQ(wire.Count("passwd"), 0);

    const std::string url = "https://content.hollowmint.example/pictures/7.png";
    EXPECT_EQ(Await(game, ProfilePicture::Download(url)).value().width, 256);
    EXPECT_LE(wire.Requests("7.png").at(0).MostBytes, 4u << 20);
    EXPECT_EQ(Await(game, Http::Send({.Url = url, .MostBytes = 100}).Follow(nullptr)).Result, HttpResult::BadData);
}

TEST_F(LeaderboardData, PhotosComeTwoAtATimeAndOnceEach) {
    PhotoServer server(1);
    Ids answered;
    const auto note = [&](const char* who) {
        return [&, who](Shared<Picture> photo) { answered.push_back(photo ? who : "none"); };
    };
    session.RequestImageDownload("drawn", UrlOf("drawn"), "Avatar_01", false, note("drawn"));
    Request("a", note("first"));
    Request("a", note("second"));
    for (const char* id : {"broken", "c", "c", "urgent"}) Request(id);
    Request("urgent", note("urgent"), true);
    EXPECT_EQ(server.asked, (Ids{"a", "broken", "urgent"}));
    game.Pass(3);
    EXPECT_EQ(server.asked, (Ids{"a", "broken", "urgent", "c"}));
    std::ranges::sort(answered);  // they are decoded side by side
    EXPECT_EQ(answered, (Ids{"none", "second", "urgent"}));
    EXPECT_EQ(Told("download_completed", "profile_images").back().value, 3);

    Request("broken");
    EXPECT_EQ(server.asked.size(), 4u);
    session.ClearSpriteCache();
    Request("a", note("from the disk"));
    Request("broken");
    EXPECT_EQ(answered.back(), "from the disk");
    EXPECT_EQ(server.asked.size(), 5u);
}

TEST_F(LeaderboardData, TheOldestPhotoLeavesTheMemoryUnlessItIsShown) {
    PhotoServer server;
    // Photos that are fetched side by side arrive in any order.
    Request("0");
    game.Pass(0.2);
    for (int i = 1; i < 20; ++i) Request(std::to_string(i));
    game.Pass(2);
    Shared<Picture> shown = session.TryGetCachedSprite("0");
    const std::string sprite = shown->Sprite;
    Request("20");
    game.Pass(0.2);
    EXPECT_FALSE(session.TryGetCachedSprite("0"));
    EXPECT_EQ(session.GetSpriteCacheMemorySummary(), "20 sprites, 5.0 KB");
    EXPECT_TRUE(Sprites::Exists(sprite));
    shown = nullptr;
    EXPECT_FALSE(Sprites::Exists(sprite));
}

TEST_F(LeaderboardData, FetchesThePhotosOfBothEndsAndAroundThePlayer) {
    PhotoServer server;
    const auto users = Ladder(60, 100, true);
    users[30]->uniqueId = "me";
    session.SetUsers(users);
    session.FetchAndCacheProfileImages();
    game.Pass(4);
    Ids expected;
    for (const auto& [from, to] : {std::pair(0, 11), {48, 59}, {24, 36}})
        for (int i = from; i <= to; ++i) expected.push_back("p" + std::to_string(i));
    EXPECT_EQ(server.asked, expected);
}
