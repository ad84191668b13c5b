/*
 * Answers for files from a list of root folders, the game's own first and the added ones behind
 * it. Read goes through the list from its end, so the latest root wins; ReadAll goes from the
 * front. Adding or removing a root also passes its folders on to Sprites and Sound, and raises
 * counters by which a change can be noticed.
 */
#include "engine/content/Content.h"

#include <algorithm>
#include <map>
#include <set>
#include <unordered_map>

#include "engine/data/Files.h"
#include "engine/draw/Sprites.h"
#include "engine/sound/Sound.h"
#include "engine/time/Workers.h"

namespace {

struct Root {
    std::filesystem::path folder;
    // Of a bundle: what that lacks is known without asking the disk. None where somebody still puts files in.
    std::vector<std::string> files;

    // Binary search relies on the order in which AllBelow sorts. With an empty list the answer is
    // true, and the disk decides.
    bool MayHave(std::string_view path) const { return files.empty() || std::ranges::binary_search(files, path); }
};

// The latest last.
std::vector<Root>& Roots() {
    static std::vector<Root> roots{{"content", {}}};
    return roots;
}

std::unordered_map<std::string, std::string> ahead;  // of the game's own

std::map<std::string, int, std::less<>> versions;  // by folder
int versionOfAll = 0;

void NoteChange(const Root& root) {
    // What a root without a list holds isn't known, so every folder counts as changed.
    if (root.files.empty()) ++versionOfAll;
    std::string_view last;
    // The list is sorted, so files of one top folder stand together, and a look at the last one is
    // enough to count it once: "levels/a", "levels/b" and "sounds/c" raise "levels" and "sounds"
    // by one each.
    for (const std::string_view file : root.files)
        if (const std::string_view folder = file.substr(0, file.find('/')); folder != last)
            ++versions[std::string(last = folder)];
}

std::optional<std::string> ReadFrom(const Root& root, std::string_view path) {
    // Texts read ahead belong to the front root alone; for a bundle they would hide its own file.
    // They are served without another look at the disk.
    if (&root == &Roots().front())
        if (const auto known = ahead.find(std::string(path)); known != ahead.end()) return known->second;
    return root.MayHave(path) ? Files::Read(std::filesystem::absolute(root.folder / path).string()) : std::nullopt;
}

}

void Content::ReadAhead(const std::string& folder) {
    // The folder is looked up before the work is handed over, since the list of roots has no lock.
    Workers::Do([folder, all = std::filesystem::absolute(Roots().front().folder)] {
        std::unordered_map<std::string, std::string> texts;
        for (const std::string& file : AllBelow(all / folder, ".xml")) {
            const std::string path = folder + "/" + file + ".xml";
            if (auto text = Files::Read((all / path).string())) texts[path] = std::move(*text);
        }
        // The worker fills a map of its own and leaves the merging to Later. Paths that `ahead`
        // knows already keep their text.
        Later([texts = std::move(texts)]() mutable { ahead.merge(texts); });
    });
}

std::optional<std::string> Content::Read(std::string_view path) {
    for (auto root = Roots().rbegin(); root != Roots().rend(); ++root)
        if (auto text = ReadFrom(*root, path)) return text;
    return std::nullopt;
}

std::vector<std::string> Content::ReadAll(std::string_view path) {
    std::vector<std::string> all;
    for (const Root& root : Roots())
        if (auto text = ReadFrom(root, path)) all.push_back(std::move(*text));
    return all;
}

bool Content::Exists(std::string_view path) {
    std::error_code none;
    return std::ranges::any_of(Roots(), [&](const Root& root) {
        return root.MayHave(path) && std::filesystem::is_regular_file(root.folder / path, none);
    });
}

std::vector<std::string> Content::AllBelow(const std::filesystem::path& folder, std::string_view ending) {
    std::vector<std::string> all;
    std::error_code none;
    // A folder that doesn't exist gives an empty list and no exception.
    for (const auto& entry : std::filesystem::recursive_directory_iterator(folder, none)) {
        const std::string path = entry.path().lexically_relative(folder).generic_string();
        if (path.ends_with(ending) && !entry.is_directory(none)) all.push_back(path.substr(0, path.size() - ending.size()));
    }
    std::sort(all.begin(), all.end());
    return all;
}

std::vector<std::string> Content::AllIn(std::string_view folder, std::string_view ending) {
    // The set lists a path once, however many roots have it, and sorts across roots.
    std::set<std::string> all;
    for (const Root& root : Roots())
        for (std::string& path : AllBelow(root.folder / folder, ending)) all.insert(std::move(path));
    return {all.begin(), all.end()};
}

void Content::AddRoot(const std::filesystem::path& folder) {
    // A folder that is already in moves to the end and so becomes the latest.
    RemoveRoot(folder);
    NoteChange(Roots().emplace_back(folder, AllBelow(folder, "")));
    Sprites::AddRoot(folder / "sprites");
    Sound::AddRoot(folder / "sounds");
}

void Content::RemoveRoot(const std::filesystem::path& folder) {
    const auto root = std::ranges::find(Roots(), folder, &Root::folder);
    if (root == Roots().end()) return;
    // Needs the root's list of files, so it comes before the erasing.
    NoteChange(*root);
    Roots().erase(root);
    Sprites::RemoveRoot(folder / "sprites");
    Sound::RemoveRoot(folder / "sounds");
}

int Content::Version(std::string_view folder) {
    const auto version = versions.find(folder);
    return versionOfAll + (version == versions.end() ? 0 : version->second);
}
