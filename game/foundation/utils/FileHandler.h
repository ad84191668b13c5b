#pragma once

#include <string>

#include "game/foundation/FileHandler.h"
#include "game/foundation/utils/EncryptionHandler.h"

// Documents and lists in a cipher of their own, for what isn't the player's. What goes wrong is for the caller; a file that isn't
// there gives an empty one.
namespace Utils::FileHandler {

template <class T>
void SaveToJSON(const T& toSave, const std::string& filename, const std::string& subFolderName) {
    ::FileHandler::SaveFile(EncryptionHandler::Encrypt(ToJson(toSave)), filename, subFolderName);
}

template <class T>
T ReadFromJSON(const std::string& filename, const std::string& subFolderName) {
    const std::string text = ::FileHandler::ReadFile(filename, subFolderName);
    return text.empty() || text == "{}" ? T() : FromJson<T>(EncryptionHandler::Decrypt(text));
}

template <class T>
void SaveListToJSON(const List<T>& toSave, const std::string& filename, const std::string& subFolderName) {
    SaveToJSON(JsonHelper::Wrapper<T>{toSave}, filename, subFolderName);
}

template <class T>
List<T> ReadListFromJSON(const std::string& filename, const std::string& subFolderName) {
    return ReadFromJSON<JsonHelper::Wrapper<T>>(filename, subFolderName).Items;
}

}
