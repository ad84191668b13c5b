#pragma once

#include <vector>

#include "game/analytics/sdk/EventParams.h"

// The event files: each is one JSON list, enciphered, and named after the time at which it was begun: "1773133200000.dat". A
// ".json" beside them is read like one, and never written. These calls wait for the disk and take no lock.
namespace HM::Tessary::FileSystemManager {

std::vector<std::string> GetAllFilePaths(const std::string& folderPath);  // oldest first
int64_t GetTimestampFromFileName(const std::string& fileName);            // 0 when it is no number

struct FileInfo {
    std::string Path;
    uintmax_t Size = 0;
};
std::optional<FileInfo> GetLatestCreatedFileInfo(const std::string& folderPath);

// Adds to a file or begins it. False when the file is there and can't be read; FileError when it can't be written.
bool AppendObjectsToBinaryFile(const std::string& filePath, const std::vector<EventBaseParams>& events);
// The events as the service gets them. None in a file that is missing or beyond repair; FileError when the disk fails, which may
// pass.
std::vector<Json> ReadObjectsFromBinaryFile(const std::string& filePath);
void DeleteFile(const std::string& filePath);

}
