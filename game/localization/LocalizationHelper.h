#pragma once

#include <functional>
#include <string>

#include "engine/time/Task.h"

// Texts by table and key, for those who have something to say where there is none: nothing is reported.
namespace LocalizationHelper {

std::string GetString(const std::string& tableName, const std::string& key, const std::string& fallback);

// The tables are read when they are first asked for, so this is only the frame in which a scene comes to stand.
Task<> WaitForInitialization();
Task<> GetStringAsync(std::string tableName, std::string key, std::string fallback, std::function<void(std::string)> callback);

}
