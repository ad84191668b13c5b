/*
 * Turns text into Base64 cipher text and back; both ways read the same two settings, so changing
 * either makes earlier output unreadable.
 */
#include "game/foundation/utils/EncryptionHandler.h"

#include "engine/data/Cipher.h"
#include "game/foundation/Settings.h"

namespace Utils::EncryptionHandler {

std::string Encrypt(std::string_view inputData) {
    return ToBase64(Cipher::Encrypt(inputData, Settings::Text("utils_key"), Settings::Text("utils_iv")));
}

std::string Decrypt(std::string_view inputData) {
    return Cipher::Decrypt(FromBase64(inputData), Settings::Text("utils_key"), Settings::Text("utils_iv"));
}

}
