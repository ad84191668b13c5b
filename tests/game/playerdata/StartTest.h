/*
 * Lets a test start the game's player data, end it abruptly and start it again on the same folder,
 * with a server that keeps running throughout. A usual life is Open, LogIn and later Kill; Begin
 * joins the first two and checks that the game became active. Time moves when Pass turns frames,
 * and Finish and FinishSaves use it to wait for a task or a save. Files and preferences outlast
 * Kill, so the next Open meets what the previous life left behind.
 */
#pragma once

#include <gtest/gtest.h>
#include <unistd.h>

#include <filesystem>
#include <fstream>

#include "backend/Content.h"
#include "backend/Server.h"
#include "engine/data/Files.h"
#include "engine/data/Json.h"
#include "engine/data/Preferences.h"
#include "engine/data/Problem.h"
#include "engine/device/Device.h"
#include "engine/net/Http.h"
#include "engine/scene/Stage.h"
#include "engine/time/Clock.h"
#include "engine/time/Workers.h"
#include "game/analytics/AnalyticsSDK.h"
#include "game/dashboard/DashboardConfig.h"
#include "game/foundation/Extends.h"
#include "game/foundation/GameClock.h"
#include "game/foundation/NetworkConfig.h"
#include "game/foundation/Settings.h"
#include "game/foundation/TimeManager.h"
#include "game/playerdata/FirebaseConfig.h"
#include "game/playerdata/NetworkData.h"
#include "game/playerdata/ServerConfig.h"
#include "game/playerdata/ServerDataConfig.h"
#include "game/playerdata/record/ConstantUpdatedData.h"
#include "game/playerdata/record/CurrentUpdatedData.h"
#include "game/playerdata/record/ServerData.h"
#include "game/playerdata/record/UserProfile.h"
#include "game/playerdata/remoteconfig/AllSections.h"
#include "game/screens/ProcessConfig.h"
#include "game/startup/SplashScreen.h"

// The start of the game as far as the player's data takes part in it, with a real server, over as many lives as a test wants.
// It is noon of 2026-03-10.
class StartTest : public testing::Test {
protected:
    // Must stay above server, whose initialiser already uses the folder; members are built in the
    // order they are declared.
    std::string folder;
    Server server{folder + "/server", TrueTime};

    // What the player can't turn
    static DateTime TrueTime() {
        // The server receives this function and not a fixed moment, so its time goes on with the
        // real clock whatever a test does to the device's date.
        return DateTime(2026, 3, 10, 12, 0, 0, DateTime::Kind::Utc) + TimeSpan::FromSeconds(Clock::RealNow());
    }

    // The process id in the default folder keeps test programs that run side by side out of each
    // other's data.
    explicit StartTest(std::string place = std::filesystem::temp_directory_path() / ("start-" + std::to_string(getpid())))
        : folder(std::move(place)) {
        Problems::Expect("HandleAreaMovement: FBLogin");  // no castle areas are loaded here
        Device::Open(folder);
        Device::GoByEngineClock(TrueTime());
        Settings::Set("game_server", "http://127.0.0.1:" + std::to_string(server.Start()));
    }
    ~StartTest() override {
        Http::AnswerWith(nullptr);
        // The game is ended before its folder is removed, so no routine is left that could still
        // write there.
        Kill();
        std::filesystem::remove_all(folder);
    }

    // Up to the moment before the login
    static void Open(bool isOnline = true) {
        auto object = SceneObject::Create("PlayerData");
        object->Add<ServerConfig>();
        object->Add<FirebaseConfig>();
        object->Add<GameClock>();
        object->Add<TimeManager>();
        object->Add<NetworkConfig>();
        SplashScreen::Instance = SceneObject::Create("Splash")->Add<SplashScreen>();
        // Disabled so that its frame updates don't run the start-up by themselves while the test
        // calls the same steps.
        SplashScreen::Instance->SetEnabled(false);  // the test takes its steps
        FirebaseConfig::Instance->OnSplashSceneLoaded();
        Device::SetInternet(isOnline);
        NetworkData::SetIsOnline(isOnline);
    }
    // What the start-up gets thrown, or nothing
    static std::string LogIn() {
        std::string thrown;
        // The lambda captures nothing and takes the address as a parameter, because parameters are
        // kept in the coroutine while captures would stay in the lambda object. Finish waits
        // before thrown goes out of scope.
        auto task = [](std::string* to) -> Task<> {
            try {
                co_await ServerConfig::Instance->RequestDataAsync();
            } catch (const std::exception& error) {
                *to = error.what();
            }
        };
        Finish(::Start(task(&thrown)));
        return thrown;
    }
    static void Begin(bool isOnline = true) {
        Open(isOnline);
        EXPECT_EQ(LogIn(), "");
        EXPECT_TRUE(ServerDataConfig::IsGameActive());
    }
    // Without a last word, as when the device runs out of power
    static void Kill() {
        // No save is asked for here. Objects are cleared first, then the routines are stopped, and
        // what was marked as destroyed is freed last.
        Stage::ClearAll();
        Routine::StopAll();
        Stage::FreeDestroyed();
    }

    static void Pass(double seconds) {
        // The fraction of a frame is cut off, but at least one frame runs. So 0.5 seconds is 30
        // frames, and the 1/60 passed by the waiting loops is one frame even if rounding puts the
        // product just below 1.
        for (int frames = std::max(1, static_cast<int>(seconds * 60)); frames > 0; --frames) {
            // Time moves first, so routines that fall due in this frame run in it. Work finished
            // by the workers is handed over before the routines and the scene get their turn.
            Clock::Step(1 / 60.0);
            Workers::Finish();
            Workers::RunQueued();
            Routine::RunDue();
            Stage::Frame();
            Stage::FreeDestroyed();
        }
    }
    static void Finish(const Running& running) {
        // The limit is 7200 frames, two minutes of game time, after which the check reports a task
        // that never ended.
        for (int frame = 0; running && frame < 7200; ++frame) Pass(1 / 60.0);
        EXPECT_FALSE(running);
    }
    static void FinishSaves() {
        // Waits on the request flag because the game starts saves itself, and the test holds no
        // task for those.
        for (int frame = 0; Player().IsRequestActive && frame < 7200; ++frame) Pass(1 / 60.0);
        EXPECT_FALSE(Player().IsRequestActive);
    }

    // Valid between Open and Kill, as it follows the current instance; don't keep the reference
    // over a restart.
    static ServerConfig& Player() { return *ServerConfig::Instance; }
    static ServerDataConfig::ConstantUpdatedData& Constant() { return *Player().ServerData->ConstantData; }

    static FirebaseData::StaticRemoteData& Config() { return *FirebaseConfig::Instance->FirebaseStaticData; }
    static std::string SavePath() { return Files::Folder() + "/ServerData/ServerData"; }

    static int Reported(const char* event, const std::string& kingdom, const std::string& phylum) {
        int count = 0;
        for (const auto& entry : AnalyticsSDK::Reported(event))
            count += entry.Properties.kingdom == kingdom && entry.Properties.phylum == phylum;
        return count;
    }
};
