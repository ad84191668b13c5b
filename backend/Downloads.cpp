#include "backend/Downloads.h"

#include <filesystem>

#include "engine/data/Files.h"

std::optional<std::string> Backend::Downloads::Read(const std::string& path) const try {
    if (!path.starts_with('/')) return std::nullopt;
    for (const std::string& folder : Folders()) {
        const std::string file = Files::Inside(std::filesystem::absolute(folder).string(), path.substr(1));
        if (Files::Exists(file)) return Files::Read(file);
    }
    return std::nullopt;
} catch (const FileError&) {
    return std::nullopt;
}

void Backend::Downloads::Damage(std::string& file) {
    for (size_t at : {file.size() / 4, file.size() / 2, file.size() * 3 / 4})
        if (at < file.size()) file[at] ^= 0x55;
}

void Backend::Downloads::Restamp(std::string& zip) {
    constexpr size_t timeOfFirstEntry = 10;
    if (zip.size() > timeOfFirstEntry) zip[timeOfFirstEntry] ^= 1;
}
