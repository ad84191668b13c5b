#include "game/playerdata/OneSave.h"

#include <utility>
#include <vector>

#include "engine/time/Wait.h"
#include "game/playerdata/ServerConfig.h"
#include "game/playerdata/ServerDataConfig.h"

static bool isUnderWay = false;
static std::vector<std::function<void()>> afterwards;

bool OneSave::IsUnderWay() { return isUnderWay; }

void OneSave::Of(const std::function<void()>& changes) {
    if (isUnderWay) return changes();
    afterwards.clear();
    {
        Hold together(isUnderWay);
        changes();
    }
    if (ServerDataConfig::IsGameActive())
        ServerConfig::Instance->SaveGlobalData();
    else
        ServerConfig::Instance->SaveLocalData();
    for (const auto& action : std::exchange(afterwards, {})) action();
}

void OneSave::Afterwards(std::function<void()> action) {
    if (isUnderWay)
        afterwards.push_back(std::move(action));
    else
        action();
}
