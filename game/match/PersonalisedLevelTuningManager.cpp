#include "game/match/PersonalisedLevelTuningManager.h"
#include "game/foundation/Enlist.h"
#include "game/match/PersonalizerConfigValue.h"
#include "game/playerdata/Ask.h"
#include "game/playerdata/ServerConfig.h"

ENLIST(ServerConfig::OnReinstall, [] {
    if (PersonalisedLevelTuningManager::Instance)
        PersonalisedLevelTuningManager::Instance->ZoneActionOccurred(ZoneAction::Reinstall);
});
ENLIST(Ask::TunedTalonKarma, [] {
    const auto& manager = PersonalisedLevelTuningManager::Instance;
    const auto tuning = manager ? manager->GetNextLevelConfigChange() : nullptr;
    return tuning ? tuning->TalonKarmaData : nullptr;
});
