#pragma once

#include <functional>
#include <string>

#include "engine/data/List.h"
#include "engine/data/NotBuiltYet.h"
#include "engine/data/Shared.h"
#include "engine/time/Task.h"

struct LevelOverrideConfig;
struct VezavOrerezEvent;

// What the experiments say for this player.
namespace ExperimentHelper {

inline void Init() { NotBuiltYet(); }
// Brings what is tuned without a new version of the game into force: the server's remote config, or the one that came with the
// game, and over it what the experiments say.
Task<> Configure(bool isAuthSwitching, std::function<void()> updateProgress = nullptr);
inline Task<> FetchExperimentData() {
    NotBuiltYet();
    co_return;
}
inline Task<> LoadExperimentData() {
    NotBuiltYet();
    co_return;
}
inline void SetBaseAppVersion(const std::string& /*version*/) { NotBuiltYet(); }
inline void SetIsBuyInUser(int /*isBuyInUser*/) { NotBuiltYet(); }
inline bool IsNoBuyInEconomyAssigned() { return NotBuiltYet(); }
inline bool CheckInExperiment(int /*level*/) { return NotBuiltYet(); }
inline std::string GetLevelData(int /*currentLevel*/) { return NotBuiltYet(); }
inline Shared<LevelOverrideConfig> GetLevelExperimentOverride(int /*level*/) { return NotBuiltYet(); }
inline List<std::string> GetEndlessTreasuresPackIds() { return NotBuiltYet(); }
inline Shared<VezavOrerezEvent> GetVezavOrerezEvent() { return NotBuiltYet(); }

}

namespace FailOfferExperimentHelper {

inline bool IsFailOfferPackId(const std::string& /*productId*/) { return NotBuiltYet(); }

}
