/*
 * Brings up the analytics SDK on a running game and lets tests log numbered events, push them out,
 * and look at both ends of their path: what the backend got, and what lies encrypted in the event
 * files. Launch wraps this in a whole life of the app.
 */
#pragma once

#include "backend/Server.h"
#include "engine/data/Cipher.h"
#include "engine/data/Files.h"
#include "game/analytics/AnalyticsSDK.Extras.h"
#include "game/analytics/sdk/Constants.h"
#include "game/playerdata/NetworkData.h"
#include "tests/game/Await.h"
#include "tests/game/Wire.h"

// The analytics alone, started as the game starts them.
struct Reporting {
    static constexpr auto SignIn = "/analytics/user/initialize", Upload = "/analytics/event/add-v2";

    Game& game;
    Wire wire;

    // The status listener is registered before the result of Initialize becomes the online status,
    // so it is in place for that change.
    explicit Reporting(Game& in) : game(in) {
        AnalyticsSDK::RegisterOnOnlineStatusChanged();
        AnalyticsSDK::Init();
        NetworkData::SetIsOnline(Await(game, AnalyticsSDK::Initialize()));
    }

    // One run of the app, which is killed afterwards. `before` sets the device up.
    static void Launch(const std::function<void(Reporting&)>& life, const std::function<void()>& before = [] {}) {
        Game::Live(
            [&](Game& game) {
                before();
                Reporting reporting(game);
                life(reporting);
            },
            "");
    }

    static void Log(const char* name, int number = 0, bool isPriority = false) {
        AnalyticsSDK::LogActivityEvent(name, {.value = number}, isPriority);
    }
    // Unlike Send, this asks for nothing: what goes out is what the SDK sends by itself.
    void Drain() { game.Pass(2.1); }
    void Send() {
        AnalyticsSDK::SendEventsToServer(true);
        game.Pass(0.2);
    }
    std::vector<Json> Arrived(const char* name = "") { return game.Backend().Events(name); }

    static List<std::string> EventFiles() { return Files::FilesIn("Events"); }
    // `file` is a position in the listing, counted from 0, and must exist, as the read is
    // dereferenced unchecked.
    static Json Stored(int file) {
        using namespace HM::Tessary::Constants::File;
        return Json::Parse(Cipher::Decrypt(*Files::Read("Events/" + EventFiles()[file]), FromBase64(Key()), FromBase64(Iv())));
    }
};
