#include "game/content/DownloadConfig.h"

#include "engine/content/Bundle.h"
#include "engine/data/Cipher.h"
#include "engine/data/Files.h"
#include "engine/data/Packing.h"
#include "engine/draw/Bitmap.h"
#include "engine/draw/Sprites.h"
#include "game/areas/Area.h"
#include "game/board/LevelMapData.h"
#include "game/dashboard/DashboardConfig.h"
#include "game/developer/Words.h"
#include "game/foundation/FileSystemManager.h"
#include "game/playerdata/ServerConfig.h"
#include "game/playerdata/ServerDataConfig.h"
#include "game/playerdata/record/Areas.h"
#include "game/playerdata/record/ConstantUpdatedData.h"
#include "game/playerdata/record/PowersData.h"
#include "game/playerdata/record/ServerData.h"
#include "game/playerdata/remoteconfig/AreaDataV2.h"
#include "game/rewards/TimedPeriod.h"
#include "game/screens/ProcessConfig.h"
#include "tests/FullDisk.h"
#include "tests/Payloads.h"
#include "tests/game/content/ContentTest.h"
#include "tests/game/dashboard/AtHome.h"

namespace {

const std::string Orchard = "/content/test/orchard", Pack = "/levels/test/701-702.zip";
constexpr int OrchardsPlace = 3, OrchardsId = 904;

DownloadConfig& Downloads() { return *DownloadConfig::Instance; }
ServerDataConfig::Areas& OwnArea() { return *ServerDataConfig::Data()->Area; }

List<int> LoadedAreas() {
    List<int> ids;
    for (const auto& area : ServerConfig::Instance->AreaScriptable) ids.Add(area->AreaID);
    return ids;
}

void AnswerWithFile(std::string file) {
    Http::AnswerWith([file](const HttpRequest& request) {
        return request.Url.starts_with(ContentServer) ? std::optional(Http::Reply{{.Status = 200, .Text = file}}) : std::nullopt;
    });
}

struct AreaDownloads : ContentTest {
    std::string heard;

    AreaDownloads() {
        Downloads().Action.Add([this] { heard += "ready "; });
        DownloadConfig::OnAreaFailed.Add([this] { heard += "failed "; });
    }
    void MoveToOrchard() {
        OwnArea().CurrentAreaUnlockedIndex = OrchardsPlace + 1;
        OwnArea().AreaId = OrchardsId;
    }
    void MoveToPack() {
        ServerDataConfig::Data()->ConstantData->CurrentLevelIndex = 701;
        UsePayload("no_buy_in_v2", R"({"levelData": [{"startLevel": 701, "endLevel": 702, "data": "pack"}]})");
    }
    bool DownloadBoth(std::string pack = ContentServer + Pack) {
        return Await(Downloads().DownloadAndTrackProgress(pack, OrchardsPlace, true, nullptr));
    }
};

}

// ---- The player's area ----

TEST_F(AreaDownloads, TheFirstComesWithTheGame) {
    Device::SetInternet(false);
    EXPECT_FALSE(Downloads().CheckIfAnyDownloadRequired());
    Downloads().DownloadCurrentArea();
    Downloads().DownloadCurrentArea();
    EXPECT_EQ(heard, "ready ready ");
    EXPECT_EQ(LoadedAreas(), List<int>{1});
    EXPECT_EQ(Told("download_completed", "area"), Texts{"1/1"});
}

TEST_F(AreaDownloads, OneThatIsMissingWaitsForTheSplashScreenToAsk) {
    MoveToOrchard();
    Downloads().DownloadCurrentArea();
    game.Pass(1);
    EXPECT_TRUE(Downloads().shouldAreaDownloadRequired);
    EXPECT_TRUE(Downloads().CheckIfAnyDownloadRequired());
    EXPECT_EQ(heard, "");
    EXPECT_EQ(Told("download_started", "area"), Texts{});
}

TEST_F(AreaDownloads, LaterItIsDownloadedAtOnceAndNobodyHearsOfItBeforeItIsThere) {
    Launch::Current.IsUnderWay = false;
    MoveToOrchard();
    game.Backend().Misbehave({.Path = Orchard, .Status = 503});
    Downloads().DownloadCurrentArea();
    game.Pass(1);
    EXPECT_EQ(std::exchange(heard, ""), "failed ");

    float percent = 0;
    DownloadConfig::DownloadingAction.Add([&](float now) { percent = now; });
    Http::SlowDown(Orchard, 2);
    Downloads().DownloadCurrentArea();
    game.Pass(1);
    Downloads().DownloadCurrentArea();
    EXPECT_NEAR(percent, 50, 3);
    EXPECT_TRUE(Downloads().IsDownloading());
    EXPECT_EQ(heard, "");
    game.Pass(2);
    EXPECT_EQ(heard, "ready ");
    EXPECT_FALSE(Downloads().IsDownloading());
    EXPECT_TRUE(Sprites::Exists(ServerConfig::Instance->AreaScriptable[0]->AreaBackground));
}

TEST_F(AreaDownloads, AChestThatWasNeverOpenedIsPaidOnceAndThePlayerMovesOnWhenTheNextIsThere) {
    Problems::Expect("No such reward: unheard_of");
    MoveToOrchard();
    ASSERT_TRUE(DownloadBoth(""));
    OwnArea().IsAreaCompleted = true;
    OwnArea().AreaProgressData->TaskData = {{}};
    auto& chest = FirebaseConfig::Instance->FirebaseStaticData->AreaDataV2->Areas[OrchardsPlace];
    chest.NestedRewards = {"coins", "coin1", "windmill", "unheard_of"};
    chest.NestedRewardsQuantity = {600, 50, 2, 1};
    const int& coins = ServerDataConfig::Data()->ConstantData->TotolCoins;
    const int before = coins, windmills = ServerDataConfig::WindMillCardData()->Counts;

    Downloads().DownloadCurrentArea();
    EXPECT_EQ(coins, before);  // the experiments may change the chest
    FirebaseConfig::OnRestored();
    Launch::Current.isExperimentFetched = true;
    Downloads().DownloadCurrentArea();
    FirebaseConfig::OnRestored();
    ASSERT_TRUE(ServerConfig::Instance->LoadLocalData());
    EXPECT_EQ(ServerDataConfig::Data()->ConstantData->TotolCoins, before + 650);
    EXPECT_EQ(ServerDataConfig::WindMillCardData()->Counts, windmills + 2);
    EXPECT_TRUE(OwnArea().IsAreaCompleteRewardsCollected);
    EXPECT_TRUE(OwnArea().AreaProgressData->TaskData[0].IsTaskShownCompleted);
    EXPECT_EQ(OwnArea().AreaId, OrchardsId);

    Downloads().CacheNextArea(-1, nullptr);
    ASSERT_TRUE(game.Until(DownloadConfig::IsCachedNextArea));
    game.Pass(0.1);
    Downloads().DownloadCurrentArea();
    EXPECT_EQ(OwnArea().CurrentAreaUnlockedIndex, 5);
    EXPECT_FALSE(OwnArea().IsAreaCompleted);
    EXPECT_EQ(LoadedAreas(), List<int>({OrchardsId, 905}));
    DownloadConfig::UnloadPreviousAssetBundle();
    EXPECT_EQ(LoadedAreas(), List<int>{905});
    EXPECT_FALSE(Sprites::Exists("orchard/apple"));
}

TEST_F(AreaDownloads, AChestFoundAfterTheExperimentsIsPaidAtOnce) {
    Launch::Current.isExperimentFetched = true;
    MoveToOrchard();
    ASSERT_TRUE(DownloadBoth(""));
    OwnArea().IsAreaCompleted = true;
    auto& chest = FirebaseConfig::Instance->FirebaseStaticData->AreaDataV2->Areas[OrchardsPlace];
    chest.NestedRewards.Add("infinite_life");
    chest.NestedRewardsQuantity.Add(900);
    const int before = ServerDataConfig::Data()->ConstantData->TotolCoins;
    Downloads().DownloadCurrentArea();
    EXPECT_GT(ServerDataConfig::Data()->ConstantData->TotolCoins, before);
    EXPECT_GE(TimedPeriod::Lives.Duration(), 900);
    EXPECT_TRUE(OwnArea().IsAreaCompleteRewardsCollected);
}

// ---- Other areas ----

TEST_F(AreaDownloads, WhoAsksForOneIsAlwaysAnswered) {
    Problems::Expect("holds no castle area");
    const auto download = [&](int place) {
        std::string answer = "nothing";
        Downloads().DownloadSpecificArea([&](bool isThere) { answer = isThere ? "yes" : "no"; }, place);
        game.Pass(1);
        return answer;
    };
    EXPECT_EQ(download(5), "no");
    EXPECT_EQ(download(-2), "no");
    for (const std::string& file : {std::string("no zip"), Zip({{"records/other.json", "{}"}})}) {
        AnswerWithFile(file);
        EXPECT_EQ(download(OrchardsPlace), "no");
        EXPECT_FALSE(Bundle::IsCached(ContentServer + Orchard, 1));
    }
    Http::AnswerWith(nullptr);

    Http::SlowDown(Orchard, 60);
    std::optional<bool> aborted;
    Downloads().DownloadSpecificArea([&](bool isThere) { aborted = isThere; }, OrchardsPlace);
    Downloads().AbortRequest();
    EXPECT_EQ(download(OrchardsPlace), "yes");
    EXPECT_EQ(aborted, false);
    EXPECT_EQ(download(OrchardsPlace), "yes");
    EXPECT_EQ(LoadedAreas(), List<int>{OrchardsId});
}

TEST_F(AreaDownloads, TheBarJoinsADownloadThatIsRunning) {
    Http::SlowDown(Orchard, 2);
    int cached = 0;
    for (int i = 0; i < 2; ++i)
        Downloads().CacheNextArea(OrchardsPlace, [&](bool success, std::string, int) { cached += success; });
    List<float> bar;
    EXPECT_TRUE(Await(Downloads().DownloadAndTrackProgress("", OrchardsPlace, true, [&](float share) { bar.Add(share); })));
    EXPECT_NEAR(bar.front(), 0.2, 0.01);
    EXPECT_NEAR(bar[bar.Count() / 2], 0.6, 0.05);
    EXPECT_EQ(bar.back(), 1);
    EXPECT_EQ(cached, 2);
    EXPECT_EQ(LoadedAreas(), List<int>{OrchardsId});
    EXPECT_FALSE(Downloads().IsAreaCaching);
}

TEST_F(AreaDownloads, TheBarSucceedsOnlyWithBothHalves) {
    MoveToPack();
    Device::SetInternet(false);
    EXPECT_FALSE(DownloadBoth(""));
    Device::SetInternet(true);
    for (const std::string& path : {Orchard, Pack})
        for (Server::Trouble trouble :
             {Server::Trouble{.Status = 503}, {.Connection = Server::Cut::During}, {.Damaged = true}, {.Nonsense = true}}) {
            trouble.Path = path;
            game.Backend().Misbehave(trouble);
            Files::Delete("Levels/Level_701.dat");
            EXPECT_FALSE(DownloadBoth()) << path;
            EXPECT_FALSE(Downloads().IsAreaCaching);
            EXPECT_EQ(LoadedAreas().empty(), path == Orchard);
        }
    EXPECT_TRUE(DownloadBoth());
    Device::SetInternet(false);
    EXPECT_TRUE(DownloadBoth(""));
}

TEST_F(AreaDownloads, TheNextOneCanWaitTheNextLevelCant) {
    MoveToPack();
    const auto download = [&] {
        return Await(Downloads().DownloadAndTrackProgress(ContentServer + Pack, OrchardsPlace, false, nullptr));
    };
    game.Backend().Misbehave({.Path = Pack, .Status = 503});
    EXPECT_FALSE(download());
    Bundle::Forget(ContentServer + Orchard, 1);
    game.Backend().Misbehave({.Path = Orchard, .Status = 503});
    EXPECT_TRUE(download());
    EXPECT_FALSE(Bundle::IsCached(ContentServer + Orchard, 1));
}

TEST_F(AreaDownloads, APackThatFindsRoomForTheNextLevelOnlyLetsThePlayerGoOnAndComesAgain) {
    Problems::Expect("");  // all that can't be written is reported
    MoveToPack();
    AnswerWithFile(Zip({{"Level_700.json", std::string(50000, ' ')}, {"Level_701.json", "{}"}}));
    FillDisk(10000);
    std::optional<bool> isWhole;
    Downloads().DownloadAndExtractLevels(ContentServer + Pack, [&](bool result) { isWhole = result; });
    const bool goesOn = Await(Downloads().DownloadAndTrackProgress(ContentServer + Pack, 99, true, nullptr));
    FillDisk();
    EXPECT_EQ(isWhole, false) << "the other levels would never be fetched";
    EXPECT_TRUE(goesOn);
}

TEST_F(AreaDownloads, GivingUpEndsThemAndAsksForTheNetwork) {
    Http::SlowDown(Orchard, 2);
    Downloads().DownloadSpecificArea(nullptr, OrchardsPlace);
    SplashScreen::Instance->IsUserPermissionCatch = true;
    Downloads().RaiseException();
    game.Pass(3);
    EXPECT_FALSE(Downloads().IsDownloading());
    EXPECT_TRUE(LoadedAreas().empty());
    EXPECT_TRUE(game.Sees("Try Now"));
}

TEST_F(AreaDownloads, OnAFullDiskTheyEndAndComeOnceThereIsRoom) {
    Problems::Expect("");  // all that can't be written is reported
    Launch::Current.IsUnderWay = false;
    MoveToOrchard();
    FillDisk(0);
    Downloads().DownloadCurrentArea();
    game.Pass(5);
    EXPECT_EQ(std::exchange(heard, ""), "failed ");
    EXPECT_FALSE(DownloadBoth());
    FillDisk();
    heard.clear();
    EXPECT_TRUE(DownloadBoth());
    Downloads().DownloadCurrentArea();
    game.Pass(5);
    EXPECT_EQ(heard, "ready ");
    EXPECT_TRUE(Sprites::Exists(ServerConfig::Instance->AreaScriptable[0]->AreaBackground));
}

TEST_F(AreaDownloads, AnotherAccountAtHomeGetsItsOwnFirstScene) {
    DashboardConfig home;
    DashboardConfig::Instance = &home;
    SplashScreen::Instance->IsUserPermissionCatch = Launch::Current.CanStartPlay = true;
    ProcessConfig& process = *ProcessConfig::Instance;
    for (int level : {1, 5}) {
        process.IsSceneUpdating = false;
        ServerDataConfig::Data()->ConstantData->CurrentLevelIndex = level;
        ProcessConfig::RestartLoginGame();
        EXPECT_TRUE(game.Until([&] { return process.IsSceneUpdating; }, 0.1)) << level;
    }
    DashboardConfig::Instance = nullptr;
}

TEST(DownloadsAfterAKill, WhatWasHalfDoneIsGoneAndWhatWasWholeStays) {
    static const std::string whole = Bundle::FileOf(ContentServer + Orchard, 1);
    Game::Live([](Game& game) {
        Downloading(game).Await(Downloads().DownloadAndTrackProgress("", OrchardsPlace, false, nullptr));
        const std::string half = Bundle::FileOf(ContentServer + "/content/test/meadow", 1);
        for (const char* stage : {".arrived~part", ".arrived", ".unpacked.part/records/a.json", ".unpacked/records/a.json"})
            Files::Write(half + stage, "half");
        Files::Write("bundles/dropped-123456/old.zip", "old");
    });
    Game::Live([](Game& game) {
        Downloading content(game);
        for (const std::string& left : Content::AllBelow(Files::FullPath(Bundle::CacheFolder), ""))
            EXPECT_TRUE(("bundles/" + left).starts_with(whole)) << left;
        EXPECT_TRUE(content.Await(Downloads().DownloadAndTrackProgress("", OrchardsPlace + 1, true, nullptr)));
        Device::SetInternet(false);
        EXPECT_TRUE(content.Await(Downloads().DownloadAndTrackProgress("", OrchardsPlace, true, nullptr)));
    });
}

// ---- Level packs ----

using DownloadedLevels = ContentTest;

TEST_F(DownloadedLevels, EveryFileLandsInTheFolderItselfAndJsonIsEnciphered) {
    AnswerWithFile(
        Zip({{"deep/Level_1.JSON", "{}"}, {"Level_2.dat", "as it is"}, {"../../Level_3.json", "[]"}, {"..\\Level_4", "x"}}));
    std::optional<bool> isThere;
    Downloads().DownloadAndExtract_Davi_Levels(ContentServer + Pack, [&](bool result) { isThere = result; });
    game.Pass(1);
    EXPECT_EQ(isThere, true);
    EXPECT_EQ(Files::FilesIn("Davi_Dayout_Levels"),
              List<std::string>({"Level_1.dat", "Level_2.dat", "Level_3.dat", "Level_4.dat"}));
    EXPECT_EQ(FileSystemManager::DecryptFile("Davi_Dayout_Levels/Level_1.dat"), "{}");
    EXPECT_EQ(Files::Read("Davi_Dayout_Levels/Level_2.dat"), "as it is");
    EXPECT_EQ(Told("download_completed", "experiment_content").size(), 1u);
}

TEST_F(DownloadedLevels, NoneCanFillTheDevice) {
    std::string huge = Zip({{"Level_1.json", "{}"}});
    huge.replace(huge.find("PK\x01\x02") + 24, 4, std::string("\0\0\0\x10", 4));  // it says that it unpacks to 256 MB
    List<ZipEntry> many;
    for (int i = 0; i <= MostZipEntries; ++i) many.Add({std::to_string(i), ""});
    for (const std::string& zip : {huge, Zip(many), std::string("PK\x05\x06") + std::string(18, '\0')})
        EXPECT_FALSE(DownloadConfig::ExtractZipFromBytes(zip, "Levels"));
    EXPECT_FALSE(Files::FolderExists("Levels"));
}

// ---- Pictures ----

namespace {

struct ProfilePictures : ContentTest {
    static std::string Png(int width) {
        Bitmap(width, 4).WritePng(Files::FullPath("made.png"));
        return *Files::Read("made.png");
    }
    // The widths of the pictures that are handed over; 0 for the default one
    List<int> Own(const std::string& url) {
        List<int> widths;
        Downloads().DownloadProfile(
            [&](std::string sprite) {
                widths.Add(sprite == DownloadConfig::DefaultSprite ? 0 : int(Sprites::Find(sprite).Size().x));
            },
            url);
        game.Pass(40);
        return widths;
    }
};

}

TEST_F(ProfilePictures, ThePlayersOwnIsKeptForWhenItCantBeHad) {
    Problems::Expect("Unsupported image format");
    const std::string url = ContentServer + "/avatar/me.png";
    EXPECT_TRUE(Sprites::Exists(DownloadConfig::DefaultSprite));
    EXPECT_EQ(Own(ToBase64(Png(5))), List<int>{5});
    EXPECT_EQ(Own("abcd"), List<int>{0});
    AnswerWithFile(Png(7));
    EXPECT_EQ(Own(url), List<int>{0});  // a guest
    ServerConfig::Instance->LoginData.LoginMedium = static_cast<ServerDataConfig::LoginType>(1);
    EXPECT_EQ(Own(url), List<int>{7});

    AnswerWithFile("no picture");
    EXPECT_EQ(Own(url), List<int>{7});
    Http::AnswerWith(nullptr);
    Http::SlowDown("me.png", 3600);
    EXPECT_EQ(Own(url), List<int>{7});
    Device::SetInternet(false);
    EXPECT_EQ(Own(url), List<int>({7, 7}));
    Files::Write("profile.png", "half of one");
    EXPECT_EQ(Own(url), List<int>({0, 0}));
}

TEST_F(ProfilePictures, AnotherPlayersIsDroppedAwayFromHome) {
    AnswerWithFile(Png(7));
    Downloads().DownloadUserProfileImage([](std::string) { ADD_FAILURE(); }, ContentServer + "/avatar/you.png");
    game.Pass(1);
    EXPECT_EQ(Told("dev_api_event", "DownloadConfig.DownloadProfileImage").size(), 2u);
    EXPECT_FALSE(Files::Exists("profile.png"));
}

// ---- The start ----

namespace {

// The next start is that of a player in the orchard, on a level of the test pack.
void MoveFarOn(Game& game) {
    Content::AddRoot("tests/castle");
    game.Backend().PatchPayload("no_buy_in_v2", Json::Parse(R"({"levelVersion": 1001, "levelData": [
        {"startLevel": 701, "endLevel": 702, "data": ")" + ContentServer +
                                                            Pack + R"("}]})"));
    ASSERT_TRUE(game.Until([&] { return game.Sees("ZovOrazi"); }));
    OwnArea().CurrentAreaUnlockedIndex = OrchardsPlace + 1;
    OwnArea().AreaId = OrchardsId;
    Await(game, Words::BecomePlayer(701));
}

// Tells whether the player was asked to wait for a download.
bool StartsWithPopup(Game& game) {
    Content::AddRoot("tests/castle");
    game.Backend().ServeFiles("build/test-downloads");
    bool wasAsked = false;
    EXPECT_TRUE(game.Until([&] { return wasAsked |= game.Sees("NewContent"), PassHome(); }, 20)) << game.Seen();
    const Json packed =
        Json::Parse(*Files::Read(std::filesystem::absolute("tests/downloads/levels/test/701-702/Level_701.json").string()));
    EXPECT_EQ(ToDocument(LevelMapData::Instance->map.data->CardPosition), packed["data"]["CardPosition"]);
    EXPECT_EQ(ServerConfig::Instance->CurrentBackground, "orchard/apple");
    return wasAsked;
}

}

TEST(DownloadsAtTheStart, ComeOnceServeOfflineAndComeAgainWhenTheyRot) {
    Game::Live(MoveFarOn);
    Game::Live([](Game& game) {
        Words::OnlyEvents(game.Backend(), "none");  // the dog's puzzles would be a second download
        Http::SlowDown(Pack, 1);
        EXPECT_TRUE(StartsWithPopup(game));
        EXPECT_EQ(std::ranges::count(Downloading::Told("download_started", "experiment_content"), "/"), 1);
    });
    Game::Live([](Game& game) {
        Device::SetInternet(false);
        EXPECT_FALSE(StartsWithPopup(game));
        Files::Write(Bundle::FileOf(ContentServer + Orchard, 1) + ".unpacked/records/orchard.json", "rot");
    });
    Game::Live([](Game& game) {
        Problems::Expect("DownloadConfig.OpenArea");
        EXPECT_TRUE(StartsWithPopup(game));
        Files::Delete("Levels/Level_701.dat");
        Files::Write("Levels/Level_701.dat", "rot");
        EXPECT_TRUE(Downloads().CheckIfAnyDownloadRequired());
    });
}
