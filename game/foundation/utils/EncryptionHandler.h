#pragma once

#include <string>
#include <string_view>

namespace Utils::EncryptionHandler {

// The cipher of Utils::FileHandler: Base64 text
std::string Encrypt(std::string_view inputData);
std::string Decrypt(std::string_view inputData);

}
