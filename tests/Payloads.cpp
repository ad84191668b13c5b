#include "tests/Payloads.h"

#include <algorithm>

#include "backend/MergePatch.h"
#include "game/experiments/loading/Loader.h"
#include "game/experiments/loading/State.h"
#include "game/foundation/FileHandler.h"
#include "game/playerdata/FirebaseConfig.h"
#include "game/playerdata/remoteconfig/StaticRemoteData.h"

using ExperimentHelper::Loaders;

void UsePayload(std::string_view slug, std::string_view patch) {
    const auto loader = std::ranges::find_if(Loaders(), [&](const auto& one) { return one.Of.Slug == slug; });
    if (loader == Loaders().end()) throw std::invalid_argument("No loader for " + std::string(slug));
    Json payload = Json::Parse(FileHandler::ReadFileFromResources(loader->Of.DefaultFilePaths().front()));
    ApplyMergePatch(payload, Json::Parse(patch));
    loader->Take(payload);
    ExperimentHelper::UpdateDataForNoBuyIn();
    const Ref<FirebaseConfig>& config = FirebaseConfig::Instance;
    if (config && config->FirebaseStaticData->ConstantData) config->SetRemoteConfigValueFromExperiment();
}

void UseNoBuyIn(bool isNoBuyIn) { UsePayload(isNoBuyIn ? "no_buy_in_v2" : "no_buy_in"); }

void UseBuiltInRemoteConfig() {
    FirebaseConfig::Instance->SetData(FileHandler::ReadFileFromResources("ABTestDefaults/remote_config"));
}
