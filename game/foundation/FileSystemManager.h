#pragma once

#include <string>
#include <string_view>

#include "engine/data/Json.h"
#include "engine/time/Task.h"

// Enciphered files that are written and read as a whole: experiments, the definitions of live events, downloaded levels.
// Failures go to the caller; a file that was cut short gives its last good content.
namespace FileSystemManager {

void EncryptStringToFile(const std::string& filepath, std::string_view text);
bool TryEncryptStringToFile(const std::string& filepath, std::string_view text);  // also on an almost full disk
// Empty when there is no file
std::string DecryptFile(const std::string& filepath);

// The same on another thread, one after the other as they were asked for.
Task<> EncryptStringToFileAsync(std::string filepath, std::string text);
Task<std::string> DecryptFileAsync(std::string filepath);

// For what can't be fetched again: the others wait while the disk is almost full. Tells whether it went well, as Files::TryWrite.
Task<bool> TryEncryptStringToFileAsync(std::string filepath, std::string text);
template <class Entries>
Task<bool> WriteObjectsToBinaryFileAsync(const std::string& filePath, const Entries& objects) {
    return TryEncryptStringToFileAsync(filePath, ToJson(objects));
}

// An empty list when there is no file or it can't be read
template <class T>
Task<List<T>> ReadObjectsFromBinaryFileAsync(std::string filePath) try {
    co_return FromJson<List<T>>(co_await DecryptFileAsync(filePath));
} catch (const std::exception&) {
    co_return List<T>();
}

}
