#pragma once

#include <functional>
#include <stdexcept>
#include <string>
#include <string_view>

#include "engine/data/List.h"

// Thrown for data that isn't packed as it should be, is damaged, or unpacks to more than `most` bytes.
struct PackingError : std::runtime_error {
    using std::runtime_error::runtime_error;
};

inline constexpr size_t MostUnpacked = 512 << 20;
inline constexpr int MostZipEntries = 20000;  // empty files take room as well

std::string Gzip(std::string_view content);
std::string Gunzip(std::string_view packed, size_t most = MostUnpacked);

struct ZipEntry {
    std::string Name;
    std::string Content;
};

// The files of an archive in its order; folders are left out. The names are as the archive gives them: turn them into paths with
// Files::Inside.
List<ZipEntry> Unzip(std::string_view archive, size_t most = MostUnpacked);
std::string Zip(const List<ZipEntry>& entries);
