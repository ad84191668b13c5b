#pragma once

#include <gtest/gtest.h>

#include "backend/Server.h"
#include "engine/content/Content.h"
#include "engine/data/Json.h"
#include "engine/device/Device.h"
#include "game/analytics/AnalyticsSDK.h"
#include "game/foundation/Launch.h"
#include "game/localization/LocalizedString.h"
#include "game/playerdata/FirebaseConfig.h"
#include "game/playerdata/NetworkData.h"
#include "game/playerdata/remoteconfig/AddressableUrlsConfig.h"
#include "game/playerdata/remoteconfig/StaticRemoteData.h"
#include "game/startup/SplashScreen.h"
#include "tests/Game.h"
#include "tests/game/Await.h"
#include "tests/game/Watching.h"

inline const std::string ContentServer = "https://content.hollowmint.example";
inline const std::string TestCatalog = ContentServer + "/content/test-catalog.json";
inline const std::string HarbourBundle = "/content/bundles/harbour.zip";

// The record "Harbour" in tests/downloads
struct HarbourTheme {
    LocalizedString Title;
    std::string Water;

    FIELDS(Title, Water)
};

// A game that stands still before its login, with the downloads of tests/downloads and the castle of tests/castle.
struct Downloading {
    Game& game;

    explicit Downloading(Game& game) : game(game) {
        SplashScreen::Instance->SetEnabled(false);
        game.Backend().ServeFiles("build/test-downloads");
        Content::AddRoot("tests/castle");
        FirebaseConfig::Instance->OnSplashSceneLoaded();
        CatalogUrls().Add(TestCatalog);
        NetworkData::SetIsOnline(true);
        game.Pass(0.1);
    }

    static List<std::string>& CatalogUrls() {
        return FirebaseConfig::Instance->FirebaseStaticData->AddressableUrls->Android.URLs;
    }

    template <class T>
    T Await(Task<T> task) {
        return ::Await(game, std::move(task));
    }
    template <class T>
    std::string FailureOf(Task<T> task) try {
        Await(std::move(task));
        return "none";
    } catch (const std::exception& error) {
        return error.what();
    }

    // The events of this name and kingdom so far, each as "phylum/class"
    static std::vector<std::string> Told(std::string_view name, std::string_view kingdom) {
        std::vector<std::string> all;
        for (const EventProperties& one : ::Told(name, std::string(kingdom)))
            all.push_back(one.phylum.value_or("") + "/" + one.analyticsClass.value_or(""));
        return all;
    }
};

struct WithGame {
    Game ownGame;
};
struct ContentTest : testing::Test, WithGame, Downloading {
    using Texts = std::vector<std::string>;
    ContentTest() : Downloading(ownGame) {}
};
