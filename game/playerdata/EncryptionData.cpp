#include "game/playerdata/EncryptionData.h"

#include <stdexcept>

#include "engine/data/Cipher.h"
#include "engine/data/JsonText.h"
#include "game/foundation/Settings.h"

namespace EncryptionData {

static void Need(std::string_view argument, const char* name) {
    if (argument.empty()) throw std::invalid_argument(std::string(name) + " is empty");
}

std::string Encrypt(std::string_view plainText) {
    return AESEncrypt(plainText, Settings::Text("save_key"), FromBase64(Settings::Text("save_iv")));
}

std::string Decrypt(std::string_view cipherText) {
    return AESDecrypt(cipherText, Settings::Text("save_key"), FromBase64(Settings::Text("save_iv")));
}

std::string AESEncrypt(std::string_view plainText, std::string_view Key, std::string_view IV) {
    Need(plainText, "plainText");
    Need(Key, "Key");
    Need(IV, "Key");
    return ToBase64(Cipher::Encrypt(plainText, Key, IV));
}

std::string AESDecrypt(std::string_view cipherText, std::string_view Key, std::string_view IV) {
    Need(cipherText, "cipherText");
    Need(Key, "Key");
    Need(IV, "Key");
    std::string plainText = Cipher::Decrypt(FromBase64(cipherText), Key, IV);
    // The cipher has no check sum: one flipped bit garbles sixteen bytes, and what is left may still read as a document.
    if (!IsSoundText(plainText)) throw CipherError("The text is damaged");
    return plainText;
}

}
