#pragma once

#include <optional>
#include <string>
#include <string_view>

#include "engine/data/Json.h"
#include "engine/data/Shared.h"
#include "game/foundation/Extends.h"
#include "game/foundation/JsonHelper.h"

struct Bitmap;

// The game's own files, each by its name in one of the folders below the data folder. The player's record and other documents are
// enciphered; a save that is cut short leaves the last good one in place.
namespace FileHandler {

std::string GetPath(const std::string& filename, const std::string& subFolderName);
bool FileExits(const std::string& filename, const std::string& FolderName);

// Plain texts. A file that isn't there reads as empty.
void SaveFile(std::string_view ToSave, const std::string& filename, const std::string& subFolderName);
std::string ReadFile(const std::string& filename, const std::string& subFolderName);
std::string ReadFile(const std::string& path);
// A text that comes with the game, by its path without the file's ending. Throws MissingReference when there is none.
std::string ReadFileFromResources(const std::string& filePath);

// Enciphered documents. False when it failed: that is reported, and the file stays as it was.
bool SaveDocument(const std::string& json, const std::string& filename, const std::string& subFolderName);
// None when there is no file; an empty one when neither the file nor its last good copy can be read
std::optional<Json> ReadDocument(const std::string& filename, const std::string& subFolderName);

void ReportFailedSave(const std::exception& problem);

template <class T>
bool SaveToJSON(const T& toSave, const std::string& filename, const std::string& subFolderName) try {
    return SaveDocument(ToJson(toSave), filename, subFolderName);
} catch (const std::exception& problem) {
    ReportFailedSave(problem);
    return false;
}

// Nothing when there is no file
template <class T>
Shared<T> ReadFromJSON(const std::string& filename, const std::string& subFolderName) {
    const std::optional<Json> document = ReadDocument(filename, subFolderName);
    if (!document) return nullptr;
    Shared<T> record = MakeShared<T>();
    FromJson(*document, *record);
    return record;
}

// Enciphered lists. What goes wrong is for the caller; a file that isn't there gives an empty list.
template <class T>
void SaveToJSON(const List<T>& toSave, const std::string& filename, const std::string& subFolderName) {
    SaveFile(Extends::Encrypt(JsonHelper::ToJson(toSave)), filename, subFolderName);
}

template <class T>
List<T> ReadListFromJSON(const std::string& filename, const std::string& subFolderName) {
    const std::string text = ReadFile(filename, subFolderName);
    return text.empty() || text == "{}" ? List<T>() : JsonHelper::FromJson<T>(Extends::Decrypt(text, "{}"));
}

// Pictures, in the cipher of ImageEncryption
void StoreEncryptImage(const Bitmap& image, const std::string& filename, const std::string& subFolderName);
Bitmap FetchDecryptImage(const std::string& filename, const std::string& subFolderName);

}
