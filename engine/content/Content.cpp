#include "engine/content/Content.h"

#include <algorithm>
#include <fstream>
#include <set>

#include "engine/draw/Sprites.h"

namespace {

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

}

std::optional<std::string> Content::Read(std::string_view path) {
    std::ifstream file(Find(path), std::ios::binary | std::ios::ate);
    if (!file) return std::nullopt;
    std::string text(static_cast<size_t>(file.tellg()), '\0');
    file.seekg(0);
    file.read(text.data(), static_cast<std::streamsize>(text.size()));
    return text;
}

bool Content::Exists(std::string_view path) { return !Find(path).empty(); }

bool Content::IsBuiltIn(std::string_view path) { return Find(path).string().starts_with("content/"); }

std::vector<std::string> Content::AllIn(std::string_view folder, std::string_view ending) {
    std::set<std::string> all;
    std::error_code none;
    for (const auto& root : Roots())
        for (const auto& entry : std::filesystem::recursive_directory_iterator(root / folder, none)) {
            std::string path = entry.path().lexically_relative(root / folder).generic_string();
            if (path.ends_with(ending)) all.insert(path.substr(0, path.size() - ending.size()));
        }
    return {all.begin(), all.end()};
}

void Content::AddRoot(const std::filesystem::path& folder) {
    RemoveRoot(folder);
    Roots().push_back(folder);
    Sprites::AddRoot(folder / "sprites");
}

void Content::RemoveRoot(const std::filesystem::path& folder) {
    if (std::erase(Roots(), folder) > 0) Sprites::RemoveRoot(folder / "sprites");
}
