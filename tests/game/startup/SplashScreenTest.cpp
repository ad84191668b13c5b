#include "game/startup/SplashScreen.h"

#include <gtest/gtest.h>

#include "backend/Content.h"
#include "backend/Server.h"
#include "engine/Engine.h"
#include "engine/content/Templates.h"
#include "engine/data/Files.h"
#include "engine/data/Preferences.h"
#include "engine/data/Problem.h"
#include "engine/device/Device.h"
#include "engine/net/Http.h"
#include "engine/outside/Browser.h"
#include "game/analytics/AnalyticsSDK.h"
#include "game/analytics/SessionManager.h"
#include "game/board/BoardManager.h"
#include "game/developer/Words.h"
#include "game/foundation/FileHandler.h"
#include "game/foundation/constants/Server.h"
#include "game/match/GameManager.h"
#include "game/playerdata/FirebaseConfig.h"
#include "game/playerdata/GamePlayerPrefs.h"
#include "game/playerdata/ServerConfig.h"
#include "game/playerdata/ServerDataConfig.h"
#include "game/playerdata/record/ConstantUpdatedData.h"
#include "game/playerdata/record/DaviDailyPuzzleProgress.h"
#include "game/playerdata/record/JigsawThemeProgress.h"
#include "game/playerdata/record/PowersData.h"
#include "game/playerdata/record/ServerData.h"
#include "game/playerdata/remoteconfig/AllSections.h"
#include "game/playerdata/sync/SyncSnapshotStore.h"
#include "game/screens/Popups.h"
#include "game/screens/ProcessConfig.h"
#include "tests/FullDisk.h"
#include "tests/Game.h"
#include "tests/game/dashboard/AtHome.h"

using namespace Constants;

using ServerDataConfig::Player;

static bool IsInLevel() { return ProcessConfig::IsGameSceneActive(); }
static void ReachLevel(Game& game) { ASSERT_TRUE(game.Until(PassHome, 60)) << game.Seen(); }

// For starts on a device that is not as it should be
static void StartWith(const std::function<void(Game&)>& prepare, const std::function<void(Game&)>& life) {
    Game::Live(
        [&](Game& game) {
            prepare(game);
            Templates::MakeScene("Scenes/SplashScreen");
            life(game);
        },
        "");
}

static void PlayFirstTime() {
    Game::Live([](Game& game) {
        ReachLevel(game);
        Player().TotolCoins = 4321;
        Player().CurrentLevelIndex = 7;
        ServerConfig::Instance->SaveLocalData();
    });
}
static void ExpectSamePlayer() {
    EXPECT_EQ(Player().TotolCoins, 4321);
    EXPECT_EQ(Player().CurrentLevelIndex, 7);
}

TEST(SplashScreen, ANewPlayerStartsInTheFirstLevel) {
    Game game;
    ReachLevel(game);
    EXPECT_EQ(Player().CurrentLevelIndex, 1);
    EXPECT_EQ(Player().TotolCoins, FirebaseConfig::Instance->FirebaseStaticData->ConstantData->InitialCoins);
    EXPECT_EQ(ServerDataConfig::UndoData()->Counts, 3);
    EXPECT_TRUE(Dozarodev::Sync::SyncSnapshotStore::Load());
    EXPECT_EQ(Preferences::GetInt("isFirstOpen"), 1);
    EXPECT_EQ(API::TIMEOUT_IN_SECONDS, 30);
    EXPECT_EQ(AnalyticsSDK::Reported("dev_exception_event").size(), 0u);
    EXPECT_EQ(AnalyticsSDK::Reported("first_open").size(), 1u);
    auto permissions = AnalyticsSDK::Reported("notif");
    std::erase_if(permissions, [](const auto& event) { return event.Properties.kingdom != "permission"; });
    ASSERT_EQ(permissions.size(), 1u);
    EXPECT_EQ(permissions[0].Properties.value3, "False");
}

TEST(SplashScreen, WhatItFoundOutOutlastsIt) {
    Game game;
    ReachLevel(game);
    game.Pass(1);
    ASSERT_FALSE(SplashScreen::Instance);
    FirebaseConfig::Instance->AssetBundleData->Areas.push_back({.BundleData = {.AreaId = 2, .BundleIndex = 2}});
    EXPECT_TRUE(ServerDataConfig::CanMoveToNextArea());
}

TEST(SplashScreen, TheFirstLaunchAsksForTheNetwork) {
    StartWith([](Game&) { Device::SetInternet(false); },
              [](Game& game) {
                  ASSERT_TRUE(game.Until([&] { return game.Sees("Try Now"); }));
                  game.Pass(0.5);
                  game.Picture("start-network.png");
                  game.Back();
                  game.Tap("Try Now");
                  game.Pass(1);
                  EXPECT_TRUE(game.Sees("Try Now"));
                  Device::SetInternet(true);
                  game.Tap("Try Now");
                  ReachLevel(game);
              });
}

TEST(SplashScreen, TheErrorPopupStaysUntilTheNetworkIsBack) {
    StartWith([](Game&) { Device::SetInternet(false); },
              [](Game& game) {
                  ASSERT_TRUE(game.Until([&] { return game.Sees("Try Now"); }));
                  game.Pass(0.5);
                  Extends::ClosePopup(SplashScreen::Instance->NewContent);
                  game.Pass(0.5);
                  SplashScreen::Instance->ExceptionRaise("", "other");
                  SplashScreen::Instance->ExceptionRaise("too late", "");
                  game.Pass(1);
                  game.Picture("start-error.png");
                  game.Back();
                  game.Tap("Try Again");
                  game.Pass(0.5);
                  EXPECT_TRUE(game.Sees("No Internet!") && game.Sees("Check your internet connection and try again later!"));
                  Device::SetInternet(true);
                  game.Tap("Try Again");
                  ReachLevel(game);
              });
}

TEST(SplashScreen, LaterLaunchesGoOnWithoutTheServer) {
    Problems::Expect("Exception: Decrypt");
    Problems::Expect("SplashScreen.GetExistingUserProfileData: No JSON");
    Problems::Expect("FirebaseConfig.SetData");
    Problems::Expect("GlobalLeaderboardSessionManager.FetchAndCacheFromApiAsync: No JSON");
    Problems::Expect(") (StampCollectionBundle.");  // a page in place of the season's bundle
    Problems::Expect("StampCollectionDownloadManager.Download");
    PlayFirstTime();
    const std::pair<int, std::string> answers[] = {{200, ""},
                                                   {200, "<html>Please sign in to the hotel's network</html>"},
                                                   {200, Backend::Enciphered(R"({"status":"Success","data":5})")},
                                                   {200, Backend::Enciphered(R"({"status":"Error"})")},
                                                   {503, "{}"}};
    auto play = [](Game& game) {
        ReachLevel(game);
        ExpectSamePlayer();
        EXPECT_EQ(API::TIMEOUT_IN_SECONDS, 15);
    };
    StartWith([](Game&) { Device::SetInternet(false); }, play);
    StartWith([](Game& game) { game.Backend().Stop(); }, play);
    for (const auto& [status, text] : answers) {
        SCOPED_TRACE(text);
        StartWith(
            [&](Game&) {
                Http::AnswerWith([=](const HttpRequest&) {
                    return Http::Reply{
                        {.Result = status < 400 ? HttpResult::Success : HttpResult::HttpError, .Status = status, .Text = text}};
                });
            },
            play);
    }
    Game::Live(play);
}

TEST(SplashScreen, WhoseLooksCouldNotBeFetchedGoesOnAsSoonAsTheNetworkIsBack) {
    PlayFirstTime();
    StartWith([](Game&) { Device::SetInternet(false); },
              [](Game& game) {
                  SessionManager::Instance->ShouldFetchProfileData = true;
                  ASSERT_TRUE(game.Until([&] { return game.Sees("Try Now"); }));
                  game.Pass(5);
                  Device::SetInternet(true);
                  game.Tap("Try Now");
                  ReachLevel(game);
                  ExpectSamePlayer();
              });
}

TEST(SplashScreen, AFirstLaunchWaitsForTheServer) {
    Problems::Expect("SplashScreen.Initilize");
    StartWith([](Game& game) { game.Backend().Stop(); },
              [](Game& game) { EXPECT_TRUE(game.Until([&] { return game.Sees("Try Now"); }, 40)) << game.Seen(); });
    bool isUp = false;
    StartWith(
        [&](Game&) {
            Http::AnswerWith([&](const HttpRequest&) -> std::optional<Http::Reply> {
                if (isUp) return {};
                return Http::Reply{{.Result = HttpResult::Success, .Status = 200, .Text = "nonsense"}};
            });
        },
        [&](Game& game) {
            ASSERT_TRUE(game.Until([&] { return game.Sees("Try Now"); }, 40)) << game.Seen();
            game.Pass(0.5);
            isUp = true;
            game.Tap("Try Now");
            ReachLevel(game);
        });
}

TEST(SplashScreen, TheBarShowsHowFarItIs) {
    StartWith(
        [](Game&) {
            Http::AnswerWith([](const HttpRequest& request) -> std::optional<Http::Reply> {
                if (request.Url.find("/analytics/") != std::string::npos) return {};  // they come before the login
                return Http::Reply{{.Result = HttpResult::Success, .Status = 200, .Text = "{}"}, 3};
            });
        },
        [](Game& game) {
            game.Pass(1.2);
            EXPECT_TRUE(game.Sees("24%")) << game.Seen();
            game.Picture("start-bar.png");
        });
}

// What the makers of the game have changed in its remote config
static std::function<void(Game&)> Publish(std::vector<std::pair<const char*, Json>> constants) {
    return [=](Game& game) {
        Json changes;
        for (const auto& [name, value] : constants) changes.Set(name, value);
        game.Backend().RestoreExperiments();
        game.Backend().PatchPayload("remote_config_v3", Json::Object({{"ConstantData", changes}}));
    };
}

TEST(SplashScreen, AFirstLaunchWaitsForTheExperiments) {
    StartWith([](Game& game) { game.Backend().Misbehave({.Path = "/experiments/user-experiment/v4/all", .Status = 500}); },
              [](Game& game) {
                  Problems::Expect("FetchAllVariables failed");
                  ASSERT_TRUE(game.Until([&] { return game.Sees("Try Now"); })) << game.Seen();
                  game.Pass(2);
                  EXPECT_FALSE(IsInLevel());
                  game.Tap("Try Now");
                  ReachLevel(game);
              });
}

TEST(SplashScreen, TheTermsAreAcceptedOnce) {
    const auto requireTerms = Publish({{"IsPrivacyPolicyEnabledV2", true}});
    StartWith(requireTerms, [](Game& game) {
        ASSERT_TRUE(game.Until([&] { return game.Sees("Accept"); })) << game.Seen();
        game.Pass(3);
        EXPECT_FALSE(IsInLevel());
        game.Picture("start-terms.png");
        game.Tap("Terms & Conditions");
        EXPECT_EQ(Browser::LastOpened(), URL::TERMS_AND_CONDITIONS_URL());
        game.Tap("Accept");
        ReachLevel(game);
    });
    StartWith(requireTerms, ReachLevel);
}

TEST(SplashScreen, ANewerVersionIsOfferedOrRequired) {
    auto seeOffer = [](Game& game) {
        ASSERT_TRUE(game.Until([&] { return game.Sees("BtnAppUpdate"); })) << game.Seen();
        game.Pass(0.5);
    };
    StartWith(Publish({{"AppUpdateVersion", 9.5}, {"IsForceUpdate", 1}}), [=](Game& game) {
        seeOffer(game);
        game.Picture("start-update.png");
        EXPECT_EQ(AnalyticsSDK::Reported("ui_viewed").back().Properties.kingdom, "app_update");
        EXPECT_FALSE(game.Sees("AppUpdated/CloseBtn"));
        game.Tap("BtnAppUpdate");
        EXPECT_EQ(Browser::LastOpened(), URL::APP_STORE());
        game.Pass(3);
        EXPECT_TRUE(game.Sees("BtnAppUpdate"));
        ASSERT_EQ(AnalyticsSDK::Reported("app_update_fail").size(), 1u);
        EXPECT_EQ(AnalyticsSDK::Reported("app_update_fail")[0].Properties.kingdom, "forced");
    });
    StartWith(Publish({{"AppUpdateVersion", 9.5}}), [=](Game& game) {
        seeOffer(game);
        game.Tap("AppUpdated/CloseBtn");
        ReachLevel(game);
    });
}

TEST(SplashScreen, AnInstalledUpdateIsReportedOnce) {
    StartWith(Publish({{"AppUpdateVersion", 9.5}}), [](Game& game) {
        ASSERT_TRUE(game.Until([&] { return game.Sees("BtnAppUpdate"); })) << game.Seen();
        game.Pass(0.5);
        game.Tap("BtnAppUpdate");
    });
    const auto startNewVersion = [](size_t reports) {
        return [=](Game& game) {
            ReachLevel(game);
            const auto successes = AnalyticsSDK::Reported("app_update_success");
            ASSERT_EQ(successes.size(), reports);
            if (reports == 0) return;
            EXPECT_EQ(successes[0].Properties.kingdom, "optional");
            EXPECT_EQ(successes[0].Properties.phylum, "1.80");
            EXPECT_EQ(successes[0].Properties.analyticsClass, "9.5");
        };
    };
    const auto install = [](Game&) {
        DeviceFacts facts = Device::Facts();
        facts.AppVersion = "9.5";
        Device::Change(facts);
    };
    StartWith(install, startNewVersion(1));
    StartWith(install, startNewVersion(0));
    const auto changeAccount = [=](Game& game) {
        install(game);
        GamePlayerPrefs::Read().Write();
    };
    StartWith(changeAccount, startNewVersion(0));
}

TEST(SplashScreen, AnUpdateThatWasPutOffCanStillBeForced) {
    StartWith(Publish({{"AppUpdateVersion", 9.5}, {"IsForceUpdate", 1}}), [](Game& game) {
        Preferences::SetInt("user_close_update", 1);
        EXPECT_TRUE(game.Until([&] { return game.Sees("BtnAppUpdate"); })) << game.Seen();
    });
}

TEST(SplashScreen, ThePuzzleHistoryHoldsNobodyUpAndIsAskedForOnce) {
    Problems::Expect("SplashScreen.FetchCompletedBundleNamesAsync");
    StartWith(
        [](Game& game) {
            game.Backend().PatchPayload("jigsaw_puzzle_instance", Json::Parse(R"({
                    "Instances": [{"BundleIdentifier": "Reef", "StartDate": "2026-03-09", "StartTime": "10:00", "Duration": 168}],
                    "ThemeDetails": [{"Identifier": "Voyage", "Puzzles": [{"BundleIdentifier": "Reef"}]}]})"));
        },
        [](Game& game) {
            ReachLevel(game);
            Player().hasSeenJigsawFTUIOnce = true;
            Player().CurrentLevelIndex = 7;
            ServerConfig::Instance->SaveLocalData();
        });
    const auto startsAndKnows = [](bool isKnown) {
        return [=](Game& game) {
            bool wasAsked = false;
            EXPECT_TRUE(game.Until([&] { return wasAsked |= game.Sees("Try Now"), !SplashScreen::Instance; }, 60));
            EXPECT_FALSE(wasAsked);
            EXPECT_EQ(Player().JigsawThemeProgress->FrameProgress.contains("Voyage"), isKnown);
        };
    };
    const auto goOffline = [](Game&) { Device::SetInternet(false); };
    StartWith(goOffline, startsAndKnows(false));
    StartWith(
        [](Game& game) {
            game.Backend().Misbehave({.Path = "/puzzle-history/get", .Times = 9, .Connection = Server::Cut::Before});
        },
        startsAndKnows(false));
    Game::Live(startsAndKnows(true));
    StartWith(goOffline, startsAndKnows(true));
}

TEST(SplashScreen, AnAccountDeletedElsewhereGivesANewPlayer) {
    PlayFirstTime();
    Game::Live([](Game& game) {
        ReachLevel(game);
        auto remove = []() -> Task<> { co_await ServerConfig::Instance->DeleteAccountV2("ann@example.com"); };
        const Running removing = Start(remove());
        EXPECT_TRUE(game.Until([&] { return !removing; }));
    });
    Game::Live([](Game& game) {
        ReachLevel(game);
        EXPECT_EQ(Player().CurrentLevelIndex, 1);
        EXPECT_EQ(Player().TotolCoins, FirebaseConfig::Instance->FirebaseStaticData->ConstantData->InitialCoins);
        for (const auto& assignment : AnalyticsSDK::Reported("experiment"))
            EXPECT_EQ(assignment.Properties.kingdom, "assigned") << "what the last player got is no news of this one";
        game.Pass(2);
    });
    StartWith([](Game&) { Device::SetInternet(false); },
              [](Game& game) {
                  EXPECT_FALSE(Files::FilesIn("catalogs").empty());
                  ReachLevel(game);
              });
}

// The game clears the device and starts anew in the same run.
TEST(SplashScreen, AfterADeletionTheNextStartNeedsNoNetwork) {
    PlayFirstTime();
    Game::Live([](Game& game) {
        ReachLevel(game);
        game.Pass(1);
        auto remove = []() -> Task<> { co_await ServerConfig::Instance->DeleteAccountV2("ann@example.com"); };
        Start(remove());
        EXPECT_TRUE(game.Until([] { return IsInLevel() && Player().CurrentLevelIndex == 1; }, 60)) << game.Seen();
        game.Pass(2);
    });
    StartWith([](Game&) { Device::SetInternet(false); },
              [](Game& game) {
                  ReachLevel(game);
                  EXPECT_FALSE(Files::FilesIn("catalogs").empty());
              });
}

// Wherever the first starts and a later one are cut off
TEST(SplashScreen, WhereverItIsEndedThePlayerStaysTheSame) {
    for (int frames : {1, 2, 3, 4, 5, 6, 8, 10, 13, 20, 40}) {
        Game::Live([=](Game& game) { game.Pass(frames / 60.0); });
        Game::Live([=](Game& game) {
            ReachLevel(game);
            EXPECT_EQ(Player().CurrentLevelIndex, 1) << frames;
            EXPECT_EQ(Player().TotolCoins, FirebaseConfig::Instance->FirebaseStaticData->ConstantData->InitialCoins) << frames;
            const std::string id = Preferences::GetText("user_unique_id");
            EXPECT_EQ(id, Preferences::GetText("id_before", id)) << frames;
            Preferences::SetText("id_before", id);
        });
    }
    PlayFirstTime();
    for (int frames : {1, 2, 3, 4, 5, 6, 8, 10, 13, 20, 40}) {
        Game::Live([=](Game& game) { game.Pass(frames / 60.0); });
        Game::Live([=](Game& game) {
            ReachLevel(game);
            ExpectSamePlayer();
        });
    }
}

TEST(SplashScreen, AfterASignInTheGameStartsAgainWithoutAsking) {
    Game game;
    ReachLevel(game);
    for (int level : {1, 5}) {
        Player().CurrentLevelIndex = level;
        Preferences::SetInt("IsSessionRestart", 1);
        Templates::MakeScene("Scenes/SplashScreen");
        ReachLevel(game);
        EXPECT_EQ(Player().CurrentLevelIndex, level);
        EXPECT_EQ(Preferences::GetInt("IsSessionRestart"), 0);
    }
}

TEST(SplashScreen, AFullDiskKeepsNobodyOut) {
    PlayFirstTime();
    StartWith([](Game&) { FillDisk(0); },
              [](Game& game) {
                  Problems::Expect("");  // all that can't be written is reported
                  ReachLevel(game);
                  ExpectSamePlayer();
                  FillDisk();
              });
}

// ---- Whatever is served, the player gets in ----

namespace {

struct Served {
    const char* name;
    const char* slug;
    const char* patch;              // of what is served otherwise, or:
    const char* payload = nullptr;  // all of it
};
void PrintTo(const Served& served, std::ostream* to) { *to << served.name; }

class Serving : public testing::TestWithParam<Served> {
protected:
    static void Publish(Game& game) {
        const Served& served = GetParam();
        if (served.payload)
            game.Backend().ReplacePayload(served.slug, served.payload);
        else
            game.Backend().PatchPayload(served.slug, Json::Parse(served.patch));
    }
    static void Walk(Game& game, Task<> way) {
        const Running walk = Start(std::move(way));
        EXPECT_TRUE(game.Until([&] { return !walk; }, 120)) << game.Seen();
    }
};

}

TEST_P(Serving, KeepsNobodyOut) {
    Problems::Expect("FirebaseConfig.SetData");
    Problems::Expect("Giving control value");
    StartWith(Publish, [](Game& game) {
        ReachLevel(game);
        Player().CurrentLevelIndex = 12;
        Player().DaviDailyPuzzleProgress->CurrentLevel = 400;
        ServerConfig::Instance->SaveLocalData();
    });
    Game::Live([](Game& game) {
        ASSERT_TRUE(game.Until(ProcessConfig::IsDashboardSceneActive, 60)) << game.Seen();
        Walk(game, Words::Home());
        Walk(game, Words::Enter());
        EXPECT_TRUE(IsInLevel());
    });
}

INSTANTIATE_TEST_SUITE_P(
    , Serving,
    testing::Values(Served{"ANotice", "remote_config_v3", nullptr, "<html>We'll be back soon</html>"},
                    Served{"ConstantsAlone", "remote_config_v3", nullptr, R"({"ConstantData": {"ConfigVersion": 2}})"},
                    Served{"NoAdverts", "remote_config_v3", R"({"GoogleADData": null})"},
                    Served{"EmptyTables", "remote_config_v3",
                           R"({"ED": {"l": []}, "BED": {"l": []}, "AreaDataV2": {"Areas": []}})"},
                    Served{"AWrongPrice", "remote_config_v3", R"({"ED": {"l": [{"lrange": [1, 14000], "lc": "many"}]}})"},
                    Served{"ADogsPackThatEndsBeforeItStarts", "remote_config_v3",
                           R"({"DaviDailyPuzzles": [{"start": 1, "end": 30}, {"start": 33, "end": 31}]})"},
                    Served{"AnEconomyOfAnotherKind", "no_buy_in_v2", nullptr, "[1]"}),
    [](const auto& served) { return served.param.name; });

TEST(SplashScreen, AnUnfinishedLevelGoesOn) {
    Game::Live([](Game& game) {
        ReachLevel(game);
        Player().CurrentLevelIndex = 12;
        ServerConfig::Instance->SaveLocalData();
    });
    auto isDealt = [] { return PassHome() && GameManager::Instance->Current_Game_State == Game_States::PLAY; };
    Game::Live([&](Game& game) {
        ASSERT_TRUE(game.Until(isDealt, 30)) << game.Seen();
        game.Picture("start-level12.png");
        Preferences::SetInt("cards", BoardManager::Instance->GetMapCardCount());
        Engine::Pause(true);
    });
    Game::Live([&](Game& game) {
        ASSERT_TRUE(game.Until(isDealt, 30)) << game.Seen();
        EXPECT_EQ(BoardManager::Instance->GetMapCardCount(), Preferences::GetInt("cards"));
    });
}
