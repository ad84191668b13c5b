#include "game/experiments/ExperimentHelper.h"

#include "engine/data/Json.h"
#include "engine/data/Preferences.h"
#include "engine/device/Device.h"
#include "engine/net/Http.h"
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

// A server that didn't even take the login isn't waited for again.
static bool ShouldFetchData() {
    const bool isStarting = Launch::Current.IsUnderWay;
    return NetworkData::IsOnline() &&
           (!isStarting || (Launch::Current.IsDataFetchMandatory && !ServerConfig::Instance->IsLoginFailed()));
}

static Task<> LoadRemoteData() {
    if (!ShouldFetchData()) co_return;
    HttpAnswer answer =
        co_await Http::Send({.Url = API::BASE_URL() + "/game-config", .TimeoutSeconds = double(API::TIMEOUT_IN_SECONDS)});
    if (answer) FirebaseConfig::Instance->SetData(answer.Text);
}

// A player whom the server remembers from the times of the fee has an experiment of their own.
static void LoadNoBuyInEconomy() {
    const bool isBuyInUser = Preferences::GetInt(PlayerPrefsKeys::IS_BUY_IN_USER) == 1;
    const ABTestVariables::Experiment& economy =
        isBuyInUser ? ABTestVariables::NoBuyInEconomy : ABTestVariables::NoBuyInEconomyV2;
    _noBuyInEconomyValue = FromJson<NoBuyInEconomyValue>(FileHandler::ReadFileFromResources(economy.DefaultFilePaths().front()));
}

Task<> Configure(bool /*isAuthSwitching*/, std::function<void()> updateProgress) {
    co_await LoadRemoteData();
    LoadNoBuyInEconomy();
    Preferences::SetText(PlayerPrefsKeys::CURRENT_APP_VERSION, Device::Facts().AppVersion);
    if (updateProgress) updateProgress();
    FirebaseConfig::Instance->SetRemoteConfigValueFromExperiment();
    FirebaseConfig::Instance->RestoreData();
}

}
