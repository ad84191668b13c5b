#include "game/experiments/ExperimentHelper.h"

#include "engine/data/Preferences.h"
#include "engine/device/Device.h"
#include "game/foundation/constants/PreferenceKeys.h"
#include "game/playerdata/FirebaseConfig.h"

namespace ExperimentHelper {

// Until experiments can be fetched, the config that the game came with is in force as it stands.
Task<> Configure(bool /*isAuthSwitching*/, std::function<void()> updateProgress) {
    NotBuiltYet();
    SetExperimentData();
    Preferences::SetText(Constants::PlayerPrefsKeys::CURRENT_APP_VERSION, Device::Facts().AppVersion);
    if (updateProgress) updateProgress();
    co_return;
}

void SetExperimentData() {
    FirebaseConfig::Instance->SetRemoteConfigValueFromExperiment();
    FirebaseConfig::Instance->RestoreData();
}

}
