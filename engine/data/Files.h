#pragma once

#include <cstdint>
#include <functional>
#include <optional>
#include <stdexcept>
#include <string>
#include <string_view>

#include "engine/data/List.h"

struct FileError : std::runtime_error {
    using std::runtime_error::runtime_error;
};

// The files that the game keeps on the device. A path that isn't absolute lies in the app's data folder.
// A file is replaced whole or not at all, and the last copy that surely reached the disk stays beside it.
//
// On a full disk the player's record comes first. The game keeps a reserve of room, from which Write takes what it needs, and
// what can wait leaves the last few MB alone.
namespace Files {

// Set once at the start of the program.
void SetFolder(std::string_view path);
const std::string& Folder();
// Where a path leads on the device, for what opens files by itself.
std::string FullPath(std::string_view path);

// The whole content, or nothing when there is no such file. FileError when it can't be read.
std::optional<std::string> Read(std::string_view path);
// The same, asking `usable` about the content: when it says no, the last good copy takes its place if that is usable.
std::optional<std::string> Read(std::string_view path, const std::function<bool(const std::string&)>& usable);
// Makes missing folders as well. FileError when it fails; then the old file is still there.
void Write(std::string_view path, std::string_view content);
// The same for what can wait, as it can be fetched or made again: caches, pictures, reports. FileError already when the disk is
// almost full.
void WriteIfRoom(std::string_view path, std::string_view content);
bool HasRoomFor(uintmax_t bytes);  // whether something that can wait may take so much
// As Write, for what the game can go on without. Tells whether it went well: a failure, as on a full disk, is reported in place
// of thrown, once for each file until that can be written again.
bool TryWrite(std::string_view path, std::string_view content);
void Append(std::string_view path, std::string_view content);

bool Exists(std::string_view path);
bool FolderExists(std::string_view path);
void MakeFolder(std::string_view path);
// Both tell whether there was something to delete.
bool Delete(std::string_view path);
bool DeleteFolder(std::string_view path);
// Empties the app's data folder at once. What was in it lies aside until ClearAside, which may take its time on another thread;
// if the program ends before, the next start does it.
void PutAllAside();
void ClearAside();
// The names in a folder, sorted; none when it doesn't exist.
List<std::string> FilesIn(std::string_view folder);
List<std::string> FoldersIn(std::string_view folder);

// The path of `name` below `folder`, for names that come from outside. FileError when it would lead out of the folder.
std::string Inside(std::string_view folder, std::string_view name);

// Brings all that was written to the disk, so that it outlives an empty battery, and fills up the reserve. The engine calls it
// when the app pauses.
void Flush();

}
