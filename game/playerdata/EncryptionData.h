#pragma once

#include <string>
#include <string_view>

// The cipher of the player's save, for texts that leave the device or come to it. Wrong arguments and damaged texts throw.
namespace EncryptionData {

std::string Encrypt(std::string_view plainText);
std::string Decrypt(std::string_view cipherText);

std::string AESEncrypt(std::string_view plainText, std::string_view Key, std::string_view IV);
std::string AESDecrypt(std::string_view cipherText, std::string_view Key, std::string_view IV);

}
