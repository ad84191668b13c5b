#include "game/experiments/ExperimentHelper.h"

#include "engine/data/Json.h"
#include "engine/data/Preferences.h"
#include "engine/device/Device.h"
#include "engine/net/Http.h"
#include "game/experiments/loading/Loader.h"
#include "game/experiments/loading/State.h"
#include "game/foundation/FileHandler.h"
#include "game/foundation/Launch.h"
#include "game/foundation/constants/Experiments.h"
#include "game/foundation/constants/PreferenceKeys.h"
#include "game/foundation/constants/Server.h"
#include "game/playerdata/FirebaseConfig.h"
#include "game/playerdata/NetworkData.h"
#include "game/playerdata/ServerConfig.h"

using namespace Constants;

namespace ExperimentHelper {

static Task<> LoadGameConfig() {
    if (!ShouldFetchData()) co_return;
    HttpAnswer answer =
        co_await Http::Send({.Url = API::BASE_URL() + "/game-config", .TimeoutSeconds = double(API::TIMEOUT_IN_SECONDS)});
    if (answer) FirebaseConfig::Instance->SetData(answer.Text);
}

static void LoadBuiltInPayloads() {
    for (const Loader& loader : Loaders())
        if (loader.IsWanted()) loader.Take(Json::Parse(FileHandler::ReadFileFromResources(loader.Of.DefaultFilePaths().front())));
    UpdateDataForNoBuyIn();
}

void Init() {
    _baseAppVersion = Preferences::GetText(PlayerPrefsKeys::BASE_APP_VERSION);
    SetIsBuyInUser(Preferences::GetInt(PlayerPrefsKeys::IS_BUY_IN_USER));
}
void SetBaseAppVersion(const std::string& baseAppVersion) { _baseAppVersion = baseAppVersion; }
void SetIsBuyInUser(int isBuyInUser) { _isBuyInUser = isBuyInUser == 1; }
Task<> FetchExperimentData() { co_return; }
Task<> LoadExperimentData() { co_return; }

Task<> Configure(bool /*isAuthSwitching*/, std::function<void()> updateProgress) {
    co_await LoadGameConfig();
    LoadBuiltInPayloads();
    Preferences::SetText(PlayerPrefsKeys::CURRENT_APP_VERSION, Device::Facts().AppVersion);
    if (updateProgress) updateProgress();
    FirebaseConfig::Instance->SetRemoteConfigValueFromExperiment();
    FirebaseConfig::Instance->RestoreData();
}

}
