#pragma once

#include <filesystem>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

// The game's data: the folder content/, and before it the bundles that were downloaded, the latest first.
namespace Content {

// The file at "levels/Level_1.json", as it is used now.
std::optional<std::string> Read(std::string_view path);
bool Exists(std::string_view path);
// Another thread reads the game's own XML files below this folder, so that no frame has to.
void ReadAhead(const std::string& folder);
// All files at this path, for tables that add up: the game's own first.
std::vector<std::string> ReadAll(std::string_view path);

// The paths below a folder of all files with this ending, both left out: "Popups/SpinWheel". Sorted.
std::vector<std::string> AllIn(std::string_view folder, std::string_view ending);

// A folder with the same folders as content/, searched before all others from now on.
void AddRoot(const std::filesystem::path& folder);
void RemoveRoot(const std::filesystem::path& folder);

// Grows whenever a root comes or goes that has something in this folder, such as "templates".
int Version(std::string_view folder);

// The same for any folder.
std::vector<std::string> AllBelow(const std::filesystem::path& folder, std::string_view ending);

}
