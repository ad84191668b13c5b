#pragma once

#include <string>
#include <string_view>

#include "engine/data/Json.h"

// Enciphered files that are written and read as a whole: experiments, the definitions of live events, downloaded levels.
// Failures go to the caller; a file that was cut short gives its last good content.
namespace FileSystemManager {

void EncryptStringToFile(const std::string& filepath, std::string_view text);
// Empty when there is no file
std::string DecryptFile(const std::string& filepath);

template <class List>
void WriteObjectsToBinaryFile(const std::string& filePath, const List& objects) {
    EncryptStringToFile(filePath, ToJson(objects));
}

}
