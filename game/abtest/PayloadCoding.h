#pragma once

#include <string>
#include <string_view>

// How variables travel and are kept. Any thread may use these.
namespace ABTestSDK {

struct VariableDetails;

// AES-256 under the payload key with a start vector of zeros, as Base64. Both throw for an empty text; CipherError for a wrong
// one.
namespace EncryptionManager {
std::string Encrypt(std::string_view plainText);
std::string Decrypt(std::string_view cipherText);
}

namespace CompressionManager {
// Unpacks a value that came packed. One that can't be unpacked is dropped.
void Decompress(VariableDetails& variable);
}

}
