/*
 * Turns variables into enciphered Base64 text and back, and unpacks values that came gzipped. Both
 * ways of reading strip a leading byte order mark, so that the JSON begins with the text's first
 * character.
 */
#include "game/abtest/PayloadCoding.h"

#include "engine/data/Cipher.h"
#include "engine/data/Packing.h"
#include "game/abtest/Constants.h"
#include "game/abtest/VariableDetails.h"

namespace ABTestSDK {

// The length is given because a view made from the bare literal would end at the first zero and be
// empty.
static constexpr std::string_view ZeroStart{"\0\0\0\0\0\0\0\0\0\0\0\0\0\0\0\0", 16};
// The bound given to Gunzip: 32 << 20 is 33,554,432 bytes.
static constexpr size_t LargestValue = 32 << 20;

static std::string WithoutByteOrderMark(std::string text) {
    if (text.starts_with("\xEF\xBB\xBF")) text.erase(0, 3);
    return text;
}

std::string EncryptionManager::Encrypt(std::string_view plainText) {
    if (plainText.empty()) throw std::invalid_argument("plainText");
    return ToBase64(Cipher::Encrypt(plainText, Constants::API::EncryptionKey(), ZeroStart));
}

std::string EncryptionManager::Decrypt(std::string_view cipherText) {
    if (cipherText.empty()) throw std::invalid_argument("cipherText");
    return WithoutByteOrderMark(Cipher::Decrypt(FromBase64(cipherText), Constants::API::EncryptionKey(), ZeroStart));
}

void CompressionManager::Decompress(VariableDetails& variable) {
    if (variable.ValueEncoding != "gzip" || !variable.Value || variable.Value->empty()) return;
    // Cleared before the attempt, so a variable is no longer marked as packed even if its value is
    // dropped below.
    variable.ValueEncoding.clear();
    try {
        variable.Value = WithoutByteOrderMark(Gunzip(FromBase64(*variable.Value), LargestValue));
    } catch (const std::exception&) {
        variable.Value.reset();
    }
}

}
