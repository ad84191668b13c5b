#include "tests/game/experiments/Configured.h"

#include <gtest/gtest.h>

#include "backend/Content.h"
#include "backend/Server.h"
#include "engine/data/Files.h"
#include "engine/data/Preferences.h"
#include "engine/device/Device.h"
#include "game/analytics/AnalyticsSDK.h"
#include "game/experiments/ABTestHelper.h"
#include "game/experiments/ExperimentHelper.h"
#include "game/foundation/FileSystemManager.h"
#include "game/foundation/Launch.h"
#include "game/playerdata/FirebaseConfig.h"
#include "game/playerdata/NetworkData.h"
#include "game/startup/SplashScreen.h"
#include "tests/game/Watching.h"

namespace Configured {

void Live(const std::function<void(Game&)>& life) { Game::Live(life, "Startup/Persistent"); }

std::string Finish(Game& game, Task<> task) try {
    Await(game, std::move(task));
    return "";
} catch (const std::exception& problem) {
    return problem.what();
}

void Prepare(Game& game, bool isOnline) {
    FirebaseConfig::Instance->OnSplashSceneLoaded();
    SplashScreen::GetExperimentDataFromFile(Constants::ABTestVariables::slugs);
    Launch::Current = {.IsUnderWay = true, .isAppUpdate = SplashScreen::CheckIsAppVersionChanged()};
    Device::SetInternet(isOnline);
    NetworkData::SetIsOnline(isOnline);
    ExperimentHelper::Init();
    Await(game, ABTestHelper::Initialize());
}

std::string Start(Game& game, bool isOnline) {
    Prepare(game, isOnline);
    const std::string thrown = Finish(game, ExperimentHelper::Configure(false));
    Launch::Current.IsUnderWay = false;
    return thrown;
}

void InstallVersion(const char* appVersion) {
    DeviceFacts facts = Device::Facts();
    facts.AppVersion = appVersion;
    Device::Change(facts);
}

void FirstLife() {
    Live([](Game& game) { EXPECT_EQ(Start(game), ""); });
}

std::string PathOf(const std::string& slug) { return "ABTestData/" + slug + ".dat"; }
Json Copy(const std::string& slug) { return Json::Parse(FileSystemManager::DecryptFile(PathOf(slug))); }
void ReplaceCopy(const std::string& slug, const std::string& text) { FileSystemManager::EncryptStringToFile(PathOf(slug), text); }
void ForgetVariables() { EXPECT_TRUE(Files::Delete("Variables.dat")); }

Json Definition(const std::string& slug) { return Backend::ReadDocument("backend/experiments/" + slug + ".json"); }

void Publish(Game& game, const std::string& slug, int version, const std::string& patch) {
    Json definition = Definition(slug);
    definition.Set("older", Json::List({definition}));
    definition.Set("version", version);
    game.Backend().AddExperiment(slug, definition);
    game.Backend().PatchPayload(slug, Json::Parse(patch));
}

std::optional<EventProperties> Reported(const char* event, const std::string& kingdom, const std::string& phylum) {
    const std::vector<EventProperties> told = Told(event, kingdom, phylum);
    return told.empty() ? std::nullopt : std::optional(told.back());
}

std::optional<EventProperties> Assignment(const std::string& slug, const std::string& kingdom, const char* event) {
    return Reported(event, kingdom, Definition(slug)["id"].Text());
}

}
