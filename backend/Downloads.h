#pragma once
#include <mutex>
#include <optional>
#include <string>
#include <vector>

namespace Backend {

// The content server: it hands out the bundles, catalogs and level packs that the build has packed.
class Downloads {
public:
    // Another folder of packed files, searched first
    void Add(std::string folder) {
        std::lock_guard lock(mutex_);
        folders_.insert(folders_.begin(), std::move(folder));
    }

    // The file at a request's path; nothing when there is none, or the path leads elsewhere.
    std::optional<std::string> Read(const std::string& path) const;

    // What a bad line or a careless upload does to a file
    static void Damage(std::string& file);
    static void Restamp(std::string& zip);  // it stays sound and as long, but its checksum is another

private:
    std::vector<std::string> Folders() const {
        std::lock_guard lock(mutex_);
        return folders_;
    }

    mutable std::mutex mutex_;  // the game may be asking for something just then
    std::vector<std::string> folders_{"build/downloads", "build/level-packs"};
};

}
