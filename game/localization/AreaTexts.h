#pragma once

#include <optional>
#include <string>
#include <utility>
#include <vector>

// Where the names of castle areas and the texts of their tasks stand in the string tables. Areas go by their id, and tasks count
// from 1.

namespace AreaNameMapping {
std::optional<std::string> GetAreaNameKey(int areaIndex);
std::vector<int> GetAllAreaIndices();
}

namespace UpgradeTaskMapping {
std::optional<std::string> GetUpgradeTaskKey(int areaIndex, int taskIndex);
std::vector<std::pair<int, int>> GetAllUpgradeTasks();
}

namespace LocalizationData {
std::string GetAreaName(int areaIndex);                               // empty for an unknown area
std::string GetUpgradeTaskDescription(int areaIndex, int taskIndex);  // "Task 4" for one without a text
std::string GetAreaDescription(int areaIndex, int task);              // the same for a task that counts from 0

// The English, also of areas that are not drawn yet. Their tasks wait in content/defaults/planned_tasks.json, untranslated.
std::string GetEnglishFallback(int areaIndex);
std::string GetUpgradeTaskEnglishFallback(int areaIndex, int taskIndex);
}
