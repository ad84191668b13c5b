#include "engine/content/Content.h"

#include <algorithm>
#include <set>

#include "engine/data/Files.h"
#include "engine/draw/Sprites.h"
#include "engine/sound/Sound.h"

namespace {

int version = 0;

// The latest last.
std::vector<std::filesystem::path>& Roots() {
    static std::vector<std::filesystem::path> roots{"content"};
    return roots;
}

std::filesystem::path Find(std::string_view path) {
    std::error_code none;
    for (auto root = Roots().rbegin(); root != Roots().rend(); ++root)
        if (std::filesystem::is_regular_file(*root / path, none)) return *root / path;
    return {};
}

std::optional<std::string> ReadFile(const std::filesystem::path& path) {
    return Files::Read(std::filesystem::absolute(path).string());
}

}

std::optional<std::string> Content::Read(std::string_view path) {
    for (auto root = Roots().rbegin(); root != Roots().rend(); ++root)
        if (auto text = ReadFile(*root / path)) return text;
    return std::nullopt;
}

std::vector<std::string> Content::ReadAll(std::string_view path) {
    std::vector<std::string> all;
    for (const auto& root : Roots())
        if (auto text = ReadFile(root / path)) all.push_back(std::move(*text));
    return all;
}

bool Content::Exists(std::string_view path) { return !Find(path).empty(); }

std::vector<std::string> Content::AllBelow(const std::filesystem::path& folder, std::string_view ending) {
    std::vector<std::string> all;
    std::error_code none;
    for (const auto& entry : std::filesystem::recursive_directory_iterator(folder, none)) {
        const std::string path = entry.path().lexically_relative(folder).generic_string();
        if (path.ends_with(ending)) all.push_back(path.substr(0, path.size() - ending.size()));
    }
    std::sort(all.begin(), all.end());
    return all;
}

std::vector<std::string> Content::AllIn(std::string_view folder, std::string_view ending) {
    std::set<std::string> all;
    for (const auto& root : Roots())
        for (std::string& path : AllBelow(root / folder, ending)) all.insert(std::move(path));
    return {all.begin(), all.end()};
}

void Content::AddRoot(const std::filesystem::path& folder) {
    RemoveRoot(folder);
    Roots().push_back(folder);
    Sprites::AddRoot(folder / "sprites");
    Sound::AddRoot(folder / "sounds");
    ++version;
}

void Content::RemoveRoot(const std::filesystem::path& folder) {
    if (std::erase(Roots(), folder) == 0) return;
    Sprites::RemoveRoot(folder / "sprites");
    Sound::RemoveRoot(folder / "sounds");
    ++version;
}

int Content::Version() { return version; }
