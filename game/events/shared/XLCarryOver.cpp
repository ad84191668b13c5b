#include "game/events/shared/XLCarryOver.h"

#include "game/experiments/ExperimentHelper.h"
#include "game/experiments/XLEventsConfigVariableValue.h"
#include "game/playerdata/ServerDataConfig.h"
#include "game/playerdata/record/ConstantUpdatedData.h"
#include "game/playerdata/record/XLEventUserProgressCollection.h"

namespace XLCarryOver {

static Shared<BaseXLEventUserProgress> RecordOf(const std::string& id) {
    const auto& all = ServerDataConfig::Player().XLUserEventProgressList;
    return all ? all->GetDetailsForEvent(id) : nullptr;
}

bool StartsInXL(const std::string& id) {
    const auto config = ExperimentHelper::GetXLEventsConfigForEvent(id);
    const auto record = RecordOf(id);
    const bool isSticky = config && config->IsXLEnabled && config->IsSticky;
    return isSticky && record && record->ShouldStartInXL;
}

void OnXLRunOver(const std::string& id, bool isFinished) {
    const auto record = RecordOf(id);
    if (!record) return;
    if (!isFinished) ++record->XLLossStreak;
    const auto config = ExperimentHelper::GetXLEventsConfigForEvent(id);
    record->ShouldStartInXL = config && config->IsSticky && record->XLLossStreak < config->XLChances;
}

void EndLossStreak(const std::string& id) {
    if (const auto record = RecordOf(id)) record->XLLossStreak = 0;
}

}
