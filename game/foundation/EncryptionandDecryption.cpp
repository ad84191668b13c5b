#include "game/foundation/EncryptionandDecryption.h"

#include "engine/data/Cipher.h"
#include "engine/data/Log.h"
#include "game/foundation/Settings.h"

namespace EncryptionandDecryption {

static const std::string start(16, '\0');

std::string getEncryptString(std::string_view plainText) {
    if (plainText.empty()) throw std::invalid_argument("plainText is empty");
    return ToBase64(Cipher::Encrypt(plainText, Settings::Text("timestamp_key"), start));
}

std::string getDecryptString(std::string_view cipherText) try {
    if (cipherText.empty()) return "0";
    return Cipher::Decrypt(FromBase64(cipherText), Settings::Text("timestamp_key"), start);
} catch (const CipherError& problem) {
    Log::Warn("A time among the preferences isn't enciphered: {}", problem.what());
    return std::string(cipherText);
}

std::string getEncryptString(int number) { return getEncryptString(std::to_string(number)); }
std::string getDecryptString(int number) { return getDecryptString(std::to_string(number)); }

}
