#pragma once

#include <functional>
#include <optional>
#include <string>

#include "engine/time/Task.h"

// What happens in a level, for analytics, with the level's number and the attempt's.
namespace LevelEvents {

struct Details {
    std::optional<std::string> phylum, analyticsClass;
    std::optional<int> value;
    std::optional<float> value2;
    std::optional<std::string> value3;
};

void Log(const char* event, const char* kingdom, const Details& details);
void LogMove(const char* kingdom, const Details& details);    // the player did it
void LogAction(const char* kingdom, const Details& details);  // it happened

// A problem that was noticed in the middle of a level: `what` in the routine `where`.
void LogTrouble(const char* where, const std::string& what, std::optional<std::string> family = {}, std::optional<int> value = {},
                std::optional<std::string> value3 = {});

// Waits while something goes on. Once that has taken more than `patience` seconds, `tell` gets how many.
Task<> WaitWhile(std::function<bool()> goesOn, float patience, std::function<void(const std::string& waited)> tell);

}
