#pragma once

#include <string>

#include "engine/data/Files.h"
#include "engine/data/Json.h"
#include "game/foundation/EncryptionandDecryption.h"
#include "game/foundation/FileHandler.h"

// Documents that lie straight in the data folder, in the cipher of times.
namespace Extends {

inline std::string GetFileText(const std::string& filePath) {
    return EncryptionandDecryption::getDecryptString(FileHandler::ReadFile(filePath));
}

template <class T>
void SaveToJSON(const T& toSave, const std::string& filename) {
    Files::Write(filename, EncryptionandDecryption::getEncryptString(ToJson(toSave)));
}

template <class T>
T ReadFromJSON(const std::string& filename) {
    const std::string text = FileHandler::ReadFile(filename);
    return text.empty() || text == "{}" ? T() : FromJson<T>(EncryptionandDecryption::getDecryptString(text));
}

}
