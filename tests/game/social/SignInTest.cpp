#include <gtest/gtest.h>

#include <filesystem>
#include <fstream>

#include "backend/Server.h"
#include "engine/Life.h"
#include "engine/data/Files.h"
#include "engine/data/Json.h"
#include "engine/data/JsonDocument.h"
#include "engine/data/Preferences.h"
#include "engine/device/Device.h"
#include "engine/device/Hardware.h"
#include "engine/outside/SignIn.h"
#include "game/analytics/AnalyticsSDK.h"
#include "game/developer/Words.h"
#include "game/events/stamps/StampCollectionEventUserProgress.h"
#include "game/experiments/StorePack.h"
#include "game/foundation/Extends.h"
#include "game/foundation/FileHandler.h"
#include "game/foundation/StaticData.h"
#include "game/playerdata/OneSave.h"
#include "game/playerdata/SavedRecord.h"
#include "game/playerdata/ServerConfig.h"
#include "game/playerdata/ServerDataConfig.h"
#include "game/playerdata/record/ConstantUpdatedData.h"
#include "game/playerdata/record/ServerData.h"
#include "game/playerdata/record/UserProfile.h"
#include "game/screens/ProcessConfig.h"
#include "game/social/LoginUserInfo.h"
#include "game/social/profile/ProfileScreens.h"
#include "game/social/signin/AppleLogin.h"
#include "game/social/signin/FBLogin.h"
#include "game/social/signin/GoogleLogin.h"
#include "tests/backend/GameClient.h"
#include "tests/game/dashboard/AtHome.h"
#include "tests/game/store/Shopping.h"

namespace {

using ServerDataConfig::LoginType;
using Texts = std::vector<std::string>;

constexpr auto Login = "/auth/v2/login", SignOut = "/users/v2/signoutAndSwitch", Save = "/users/v2/saveAdduser";
constexpr auto BensId = "ben@example.com";

// Trophies stand for all that a player has: nothing at home changes them.
struct Progress {
    int Level = 0, Trophies = 0;
    bool operator==(const Progress&) const = default;
};
void PrintTo(const Progress& progress, std::ostream* out) { *out << "level " << progress.Level << ", " << progress.Trophies; }
constexpr Progress Guests{5, 777}, Bens{3, 4321};

ServerConfig& Client() { return *ServerConfig::Instance; }
Progress Of(const ServerDataConfig::ServerData& record) {
    return {record.ConstantData->CurrentLevelIndex, record.ConstantData->TotolTroffe};
}
Progress Playing() { return Of(*Client().ServerData); }
bool IsChanging() { return Preferences::GetInt("IsUserInSignInProcess") == 1; }

Texts Statuses(const std::string& kingdom) {
    Texts all;
    for (const auto& event : AnalyticsSDK::Reported("ui_action"))
        if (const EventProperties& said = event.Properties; said.kingdom == kingdom && said.value3 != "button_click")
            all.push_back(said.order.value_or("") + " " + said.value3.value_or(""));
    return all;
}

// The whole game from its first screen, with a guest on this device and Ben, who plays on another.
struct Player {
    Game& game;

    void Finish(Task<> task) {
        const Running running = Start(std::move(task));
        ASSERT_TRUE(game.Until([&] { return !running; }, 120)) << game.Seen();
    }
    void Tap(const char* name) {
        ASSERT_TRUE(game.Until([&] { return game.Sees(name); })) << name << "\n" << game.Seen();
        game.Pass(0.4);
        game.Tap(name);
    }

    // What the server answers to a login, which leaves this device's own as it is.
    Progress OnServer(LoginType type, const std::string& id, const std::string& record = "") {
        std::vector<HttpField> form = Client().CreateForm(type, id, !record.empty(), record);
        if (type != LoginType::Guest) form.front().Value = "another device";
        const HttpCall call = Http::Send(ServerConfig::FormRequest(Client().API, form, 10));
        EXPECT_TRUE(game.Until([&] { return call.IsDone(); }));
        const auto saved = SavedRecord::From(ServerConfig::ReadAnswer(call.Answer().Text)["data"]["gameData"]);
        return saved ? Of(*saved) : Progress();
    }
    void ExpectBothOnServer(Progress bens = Bens) {
        EXPECT_EQ(OnServer(LoginType::Guest, ""), Guests);
        EXPECT_EQ(OnServer(LoginType::Google, BensId), bens);
    }

    // The guest's latest trophies are on the device only.
    void Begin(Progress bens = Bens) {
        Finish(Words::BecomePlayer(bens.Level));
        Client().ServerData->ConstantData->TotolTroffe = bens.Trophies;
        OnServer(LoginType::Google, BensId, ToJson(*Client().ServerData));
        Words::BringPlayerTo(Guests.Level);
        AtHome(game, Guests.Level);
        game.Until([] { return !Client().IsRequestActive; });
        Client().ServerData->ConstantData->TotolTroffe = Guests.Trophies;
        Client().SaveLocalData();
    }

    void SignInAs(const char* name) {
        GoogleLogin::OnSignIn();
        Tap(name);
    }
    void AwaitGame() {
        const auto isThere = [] {
            const bool isInGame = ProcessConfig::IsDashboardSceneActive() || ProcessConfig::IsGameSceneActive();
            return isInGame && !IsChanging() && !ProcessConfig::Instance->IsSceneUpdating;
        };
        ASSERT_TRUE(game.Until(isThere, 60)) << game.Seen();
    }
    void AwaitChange() {
        ASSERT_TRUE(game.Until(IsChanging)) << game.Seen();
        AwaitGame();
    }
    void BecomeBen() {
        SignInAs("Ben Baker");
        AwaitChange();
        Finish(Words::Home());
    }
};

struct SignIn : testing::Test, Player {
    SignIn() : Player{own} {}
    Game own;
};

TEST_F(SignIn, ForgetsThePlayerButNotTheDevice) {
    Begin();
    const std::string guestId = Preferences::GetText("user_unique_id");
    const float firstLaunch = Preferences::GetFloat("firstLaunchTimestamp");
    Preferences::SetInt("some_flag_of_the_guest", 1);
    BecomeBen();
    EXPECT_EQ(Playing(), Bens);
    EXPECT_EQ(ServerDataConfig::GetUserName(), "Ben Baker");
    EXPECT_NE(Preferences::GetText("user_unique_id"), guestId);
    EXPECT_FALSE(Preferences::Has("some_flag_of_the_guest"));
    EXPECT_EQ(Preferences::GetFloat("firstLaunchTimestamp"), firstLaunch);

    std::string request;
    Http::AnswerWith([&](const HttpRequest& asked) {
        if (asked.Url.ends_with(SignOut)) request = asked.Body;
        return std::nullopt;
    });
    Client().ServerData->ConstantData->TotolTroffe = 5000;
    Tap("SettingsBtn");
    Tap("GoogleLogoutBtn");
    AwaitChange();
    Http::AnswerWith(nullptr);
    EXPECT_TRUE(request.ends_with("&signoutType=gmail")) << request;
    EXPECT_EQ(Playing(), Guests);
    EXPECT_EQ(Preferences::GetText("user_unique_id"), guestId);
    EXPECT_EQ(Client().ServerData->UserProfileData->ImageURL, "");
    EXPECT_FALSE(SignInService::IsSignedIn(SignInProvider::Google));
    ExpectBothOnServer({Bens.Level, 5000});
}

TEST_F(SignIn, AnAccountOnItsFirstLevelKeepsWhatItHas) {
    Begin({1, 55});
    SignInAs("Ben Baker");
    AwaitChange();
    EXPECT_EQ(Playing(), (Progress{1, 55}));
    ExpectBothOnServer({1, 55});
}

TEST_F(SignIn, NothingChangesUntilTheServerHasTheProgress) {
    Begin();
    Device::SetInternet(false);
    GoogleLogin::OnSignIn();
    Tap("TryAgainButton");
    EXPECT_TRUE(game.Sees("NoInternet"));
    Device::SetInternet(true);
    Tap("TryAgainButton");
    Tap("Cancel");
    Tap("TryAgainButton");
    Tap("Fail");
    Problems::Expect("ServerConfig.CreateUpdateDataWebRequest");
    for (const Server::Trouble& trouble : {Server::Trouble{.Path = Save, .Status = 500}, {.Path = Save, .Nonsense = true}}) {
        game.Backend().Misbehave(trouble);
        Tap("TryAgainButton");
        Tap("Ben Baker");
    }
    EXPECT_TRUE(game.Until([&] { return game.Sees("Sign-in failed"); }));
    EXPECT_EQ(Statuses("signup"), (Texts{"google_plus cancelled", "google_plus failed", "google_plus successful",
                                         "google_plus failed", "google_plus successful", "google_plus failed"}));
    EXPECT_FALSE(GoogleLogin::IsSignedIn() || IsChanging());
    EXPECT_EQ(Playing(), Guests);
}

TEST_F(SignIn, AnAnswerForThePlayerWhoHasLeftIsDropped) {
    Begin();
    BecomeBen();
    Client().ServerData->PendingStampHistories.Add(MakeShared<StampCollectionEventUserProgress>());
    Http::SlowDown("/stamp-history/save", 12);
    Tap("SettingsBtn");
    Tap("GoogleLogoutBtn");
    AwaitChange();
    game.Pass(15);
}

TEST_F(SignIn, ASignOutThatCannotSaveIsOfferedAgainAndAgain) {
    Begin();
    BecomeBen();
    game.Backend().Misbehave({.Path = Save, .Times = 2, .Status = 500});
    Device::SetInternet(false);
    Tap("SettingsBtn");
    Tap("GoogleLogoutBtn");
    Tap("NoInternet/CloseBtn");
    Tap("GoogleLogoutBtn");
    EXPECT_TRUE(game.Until([&] { return game.Sees("NoInternet"); }));
    Device::SetInternet(true);
    for (int failures = 0; failures < 2; ++failures) {
        Tap("TryAgainButton");
        game.Pass(1);
        EXPECT_TRUE(game.Sees("Sign-out failed") && GoogleLogin::IsSignedIn()) << game.Seen();
    }
    Tap("TryAgainButton");
    AwaitChange();
    EXPECT_EQ(Playing(), Guests);
}

TEST_F(SignIn, EveryBadAnswerLeadsToAnotherTry) {
    Begin();
    Problems::Expect("Decrypt");
    Problems::Expect("ServerConfig.ReadAnswer");
    Texts answers = {R"({"status": "Failure"})", R"({"status": "Success"})", "[1",
                     R"({"status": "Success", "data": {"token": "t", "uniqueId": "X", "gameData": {"no": "record"}}})"};
    const std::vector<Server::Trouble> troubles = {
        {.Status = 500}, {.Nonsense = true}, {.Connection = Server::Cut::Before}, {.Connection = Server::Cut::After}};
    const size_t count = answers.size() + troubles.size();
    Http::AnswerWith([&](const HttpRequest& asked) -> std::optional<Http::Reply> {
        if (!asked.Url.ends_with(Login) || answers.empty()) return std::nullopt;
        const Http::Reply reply{{.Status = 200, .Text = Extends::Encrypt(answers.back())}};
        answers.pop_back();
        return reply;
    });
    for (Server::Trouble trouble : troubles) {
        trouble.Path = Login;
        game.Backend().Misbehave(trouble);
    }
    SignInAs("Ben Baker");
    for (size_t tries = 0; tries < count; ++tries) {
        ASSERT_TRUE(game.Until([&] { return game.Sees("NoInternetPopup"); })) << tries << game.Seen();
        Client().SaveGlobalData();  // must not reach the guest's account
        Tap("TryAgainButton");
        game.Pass(0.2);
    }
    AwaitGame();
    Http::AnswerWith(nullptr);
    EXPECT_EQ(Playing(), Bens);
    ExpectBothOnServer();
}

TEST_F(SignIn, AnAccountWithoutARecordBeginsAfresh) {
    Begin();
    Http::AnswerWith([](const HttpRequest& asked) -> std::optional<Http::Reply> {
        if (!asked.Url.ends_with(Login)) return std::nullopt;
        const auto answer = R"({"status": "Success", "data": {"token": "t", "uniqueId": "X", "gameData": {}}})";
        return Http::Reply{{.Status = 200, .Text = Extends::Encrypt(answer)}};
    });
    game.Backend().Misbehave({.Path = "/stamp-history/save", .Status = 500});
    Client().ServerData->PendingStampHistories.Add(MakeShared<StampCollectionEventUserProgress>());
    SignInAs("Cleo Carter");
    AwaitChange();
    EXPECT_EQ(Playing(), (Progress{1, 0}));
    EXPECT_TRUE(Client().ServerData->PendingStampHistories.empty()) << "the last player's stamps";
    EXPECT_EQ(Preferences::GetInt("user_data_need_to_upload_on_server"), 1);
}

TEST_F(SignIn, WhatArrivesDuringTheLastSaveIsSavedToo) {
    Begin();
    Client().ServerData->ConstantData->TotolTroffe = 1;
    Http::SlowDown(Save, 2);
    SignInAs("Ben Baker");
    ASSERT_TRUE(game.Until([] { return Client().IsRequestActive; }));
    Client().ServerData->ConstantData->TotolTroffe = Guests.Trophies;
    Client().SaveGlobalData();
    AwaitChange();
    ExpectBothOnServer();
}

TEST_F(SignIn, ADamagedSaveDoesNotBringTheLastPlayerIntoTheNextAccount) {
    Begin();
    Files::Flush();
    game.Backend().Misbehave({.Path = Login, .Status = 500});
    SignInAs("Ben Baker");
    ASSERT_TRUE(game.Until([&] { return game.Sees("NoInternetPopup"); }));
    Problems::Expect("SavedRecord");
    Problems::Expect("Decrypt");
    std::ofstream(Files::FullPath(FileHandler::GetPath(StaticData::ServerData, StaticData::ServerData))) << "damaged";
    Tap("TryAgainButton");
    AwaitGame();
    EXPECT_EQ(Playing(), Bens);
    ExpectBothOnServer();
}

TEST_F(SignIn, EndsWellWhenOnlyTheLoginIsAnswered) {
    Begin();
    Http::AnswerWith([](const HttpRequest& asked) -> std::optional<Http::Reply> {
        if (!IsChanging() || asked.Url.ends_with(Login)) return std::nullopt;
        return Http::Reply{{.Result = HttpResult::HttpError, .Status = 500}};
    });
    SignInAs("Ben Baker");
    AwaitChange();
    EXPECT_EQ(Playing(), Bens);
    ExpectBothOnServer();
}

TEST_F(SignIn, AChosenNameStaysWithItsAccount) {
    Begin();
    SignInAs("Ann Archer");
    AwaitChange();
    Finish(Words::Home());
    *Client().ServerData->UserProfileData = {.UserName = "Queenie", .UpdatedNamePostLogin = true};
    Client().ServerData->ConstantData->UserNameChangeCount = 1;
    Client().ServerData->LoginUserInfo->Apple.Email = "ann@example.com";
    GoogleLogin::OnSignOut();
    AwaitChange();
    EXPECT_EQ(ServerDataConfig::GetUserName(), "Queenie") << "Ann has taken over from the guest";

    Finish(Words::Home());
    SignInAs("Cleo Carter");
    AwaitChange();
    EXPECT_EQ(ServerDataConfig::GetUserName(), "Cleo Carter");
    EXPECT_EQ(Client().ServerData->LoginUserInfo->Apple.Email, "");
}

TEST_F(SignIn, FacebookNeedsTheNameButNotThePicture) {
    Begin();
    Problems::Expect("OnUserInfoGrabbed");
    Problems::Expect("DisplayProfilePic");
    SignInService::Withheld = "email";
    SignInService::Unavailable = "name";
    FBLogin::LogIn(true);
    game.Pass(0.1);
    game.BeAway(0.01);
    EXPECT_FALSE(ProcessConfig::Instance->IsLogging) << "the window may never answer";
    Tap("Ann Archer");
    game.Pass(0.5);
    EXPECT_EQ(Statuses("signup"), (Texts{"facebook successful", "facebook profile_fetch_failed"}));

    SignInService::Unavailable = "picture";
    Tap("TryAgainButton");
    Tap("Ann Archer");
    ASSERT_TRUE(game.Until(IsChanging));
    EXPECT_EQ(Client().LoginData.PhotoURL, "");
    SignInService::Unavailable = "";
    AwaitGame();
    game.Pass(0.1);
    EXPECT_EQ(Playing(), Guests) << "the first account on a device takes over from the guest";
    EXPECT_EQ(ServerDataConfig::GetUserName(), "Ann Archer");
    EXPECT_NE(Client().ServerData->UserProfileData->ImageURL, "") << "the home screen has asked again";
}

TEST_F(SignIn, AppleTellsTheNameOnceAndLeavesNoProofInTheRecord) {
    Begin();
    AppleLogin::SignInWithApple();
    game.Pass(0.1);
    EXPECT_FALSE(game.Sees("Ann Archer")) << "not on this device";
    HardwareFacts facts = Hardware::Facts();
    facts.Platform = "iOS";
    Hardware::Change(facts);

    game.Backend().Misbehave({.Path = Save, .Status = 500});
    AppleLogin::SignInWithApple();
    Tap("Ann Archer");
    Tap("TryAgainButton");
    Tap("Ann Archer");
    AwaitChange();
    EXPECT_TRUE(AppleLogin::IsSignedIn());
    EXPECT_EQ(ServerDataConfig::GetUserName(), "Ann Archer");
    const AppleUserLoginInfo& known = Client().ServerData->LoginUserInfo->Apple;
    EXPECT_EQ(known.Email, "ann@example.com");
    EXPECT_EQ(known.IdentityToken + known.AuthorizationCode, "");
}

// ---- The game is ended on the way ----

using Moment = bool (*)(const std::string& oldToken);

// Into Ben's account and out of it, each cut short at the same moment.
void EndAt(Moment hasCome) {
    const auto playUntilThen = [&](Game& game) {
        const std::string token = ServerConfig::GetAuthToken();
        // Much of it happens within one frame.
        OneSave::AroundWriting.Add([=] {
            if (!hasCome(token)) return;
            FailOnUnexpectedProblems();
            Life::LeaveClocks();
            Life::End(testing::Test::HasFailure());
        });
        ASSERT_TRUE(game.Until([&] { return hasCome(token); })) << game.Seen();
    };
    Game::Live([&](Game& game) {
        Player player{game};
        player.Begin();
        Http::SlowDown(Save, 0.5);
        player.SignInAs("Ben Baker");
        playUntilThen(game);
    });
    Game::Live([&](Game& game) {
        Player player{game};
        player.AwaitGame();
        player.Finish(Words::Home());
        if (!GoogleLogin::IsSignedIn()) {
            EXPECT_EQ(Playing(), Guests);
            player.BecomeBen();
        }
        EXPECT_EQ(Playing(), Bens);
        Client().ServerData->ConstantData->TotolTroffe = 5000;
        Client().SaveLocalData();
        Http::SlowDown(Save, 0.5);
        GoogleLogin::OnSignOut();
        playUntilThen(game);
    });
    Game::Live([&](Game& game) {
        Player player{game};
        player.AwaitGame();
        if (GoogleLogin::IsSignedIn()) {
            player.Finish(Words::Home());
            GoogleLogin::OnSignOut();
            player.AwaitChange();
        }
        EXPECT_EQ(Playing(), Guests);
        player.ExpectBothOnServer({Bens.Level, 5000});
    });
}

TEST(LongSignInEnded, WhileSaving) {
    EndAt([](auto&) { return Client().IsRequestActive; });
}
TEST(SignInEnded, BehindTheLeaves) {
    EndAt([](auto&) { return IsChanging(); });
}
TEST(LongSignInEnded, AfterTheReset) {
    EndAt([](auto&) { return ProcessConfig::Instance->IsRebooting; });
}
TEST(LongSignInEnded, WithTheNewToken) {
    EndAt([](auto& oldToken) { return ServerConfig::GetAuthToken() != oldToken; });
}
TEST(SignInEnded, WithTheNewRecord) {
    EndAt([](auto&) { return ProcessConfig::Instance->IsRebooting && Playing().Level > 1; });
}
TEST(LongSignInEnded, BeforeTheRestart) {
    EndAt([](auto&) { return Preferences::GetInt("IsSessionRestart") == 1; });
}

// A power cut may cost the end of the preferences' journal. On the first level, nothing else tells an emptied record from the
// player's own.
TEST(SignInEnded, WhereThePreferencesWereJustEmptied) {
    Game::Live([](Game& game) {
        Player player{game};
        player.Finish(Words::BecomePlayer(1));
        player.OnServer(LoginType::Google, BensId, ToJson(*Client().ServerData));
        AtHome(game, 1);
        game.Until([] { return !Client().IsRequestActive; });
        ProfileScreens::SetUserName("Queenie");
        Client().ServerData->ConstantData->TotolTroffe = Guests.Trophies;
        player.BecomeBen();
        GoogleLogin::OnSignOut();
        ASSERT_TRUE(game.Until([] { return ProcessConfig::Instance->IsRebooting; }));
        const std::string path = Files::Folder() + "/../preferences", emptied = " []\n";
        const size_t at = Files::Read(path)->rfind(emptied);
        if (at != std::string::npos) std::filesystem::resize_file(Files::FullPath(path), at + emptied.size());
    });
    Game::Live([](Game& game) {
        Player player{game};
        player.AwaitGame();
        EXPECT_EQ(Playing().Trophies, Guests.Trophies);
        EXPECT_EQ(ServerDataConfig::GetUserName(), "Queenie");
    });
}

// Ben also plays on a tablet, whose progress is newer: it takes the place of this phone's.
TEST(SignInTwoDevices, WhatWasBoughtHereGoesOnInTheRecordOfTheOther) {
    constexpr auto Pack = "dozarodev_dynasty_pack";
    constexpr Progress Here{5, 10}, OnTablet{5, 20};
    constexpr int CoinsOnTablet = 1000;
    Game::Live([=](Game& game) {
        Player player{game};
        player.Begin(Here);
        player.BecomeBen();
        EXPECT_TRUE(game.Until([] { return !Client().IsRequestActive; }));
        GameClient tablet{std::stoi(Client().API.substr(Client().API.rfind(':') + 1)), "tablet", ""};
        const Json account = tablet.Login(nullptr, "gmail", BensId);
        const auto record = SavedRecord::From(account["gameData"]);
        ASSERT_TRUE(record);
        record->ConstantData->TotolTroffe = OnTablet.Trophies;
        record->ConstantData->TotolCoins = CoinsOnTablet;
        EXPECT_EQ(tablet.SaveWhole(account["dataVersion"].AsInt(), ToDocument(*record)).Status, 200);

        Shopping::SetUpStore(game);
        for (const char* id : {Pack, "dozarodev_no_ads"}) {
            Shopping::Ask(game, id);
            Shopping::PayAndCollect(game);
        }
        game.Pass(2);
    });
    for (const bool isFirst : {true, false})
        Game::Live([=](Game& game) {
            Player player{game};
            player.AwaitGame();
            EXPECT_EQ(Playing(), OnTablet);
            EXPECT_TRUE(ServerDataConfig::Data()->ConstantData->hasPurchasedNoAdsPack);
            int coins = CoinsOnTablet;
            for (const char* id : {Pack, "dozarodev_no_ads"}) {
                if (isFirst) Shopping::TapWhenReady(game, "StoreSuccessContinueButton");
                game.Pass(5);
                const Shared<StorePack> pack = StoreConfig::FindPack(id);
                for (const PackItem& item : pack->items)
                    if (item.name.starts_with("coin")) coins += item.quantity;
            }
            EXPECT_EQ(ServerDataConfig::TotalCoins(), coins);
            EXPECT_TRUE(ServerDataConfig::Data()->ConstantData->PendingPurchasePack.empty());
        });
}

TEST(SignInEnded, JustAfterADeletionTheGuestIsLeft) {
    Game::Live([](Game& game) {
        Player player{game};
        player.Begin();
        player.BecomeBen();
        Start(AsTask(Client().DeleteAccountV2(BensId)));
        ASSERT_TRUE(game.Until([] { return Preferences::GetInt("isDeleteAccountReboot") == 1; }));
    });
    Game::Live([](Game& game) {
        Player player{game};
        player.AwaitGame();
        EXPECT_FALSE(GoogleLogin::IsSignedIn());
        EXPECT_EQ(Playing(), Guests);
        player.ExpectBothOnServer({});
    });
}

}
