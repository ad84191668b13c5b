#include "game/developer/BuiltInPayloads.h"

#include "game/experiments/loading/Loader.h"
#include "game/experiments/loading/State.h"
#include "game/foundation/FileHandler.h"
#include "game/playerdata/FirebaseConfig.h"

void UseBuiltInPayloads() {
    for (const ExperimentHelper::Loader& loader : ExperimentHelper::Loaders())
        if (loader.IsWanted() && loader.Payload->IsEmpty())
            loader.Take(Json::Parse(FileHandler::ReadFileFromResources(loader.Of.DefaultFilePaths().front())));
    ExperimentHelper::UpdateDataForNoBuyIn();
    FirebaseConfig::Instance->SetRemoteConfigValueFromExperiment();
}
