#include "game/experiments/ExperimentHelper.h"

#include "engine/net/Http.h"
#include "game/foundation/constants/Server.h"
#include "game/playerdata/FirebaseConfig.h"
#include "game/playerdata/NetworkData.h"

using namespace Constants;

namespace ExperimentHelper {

static Task<> LoadRemoteData() {
    if (!NetworkData::IsOnline()) co_return;
    HttpAnswer answer =
        co_await Http::Send({.Url = API::BASE_URL() + "/game-config", .TimeoutSeconds = double(API::TIMEOUT_IN_SECONDS)});
    if (answer) FirebaseConfig::Instance->SetData(answer.Text);
}

Task<> Configure(bool /*isAuthSwitching*/, std::function<void()> updateProgress) {
    co_await LoadRemoteData();
    if (updateProgress) updateProgress();
    FirebaseConfig::Instance->SetRemoteConfigValueFromExperiment();
    FirebaseConfig::Instance->RestoreData();
}

}
