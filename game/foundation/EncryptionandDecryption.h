#pragma once

#include <string>
#include <string_view>

// The cipher of times among the preferences.
namespace EncryptionandDecryption {

std::string getEncryptString(std::string_view plainText);
// "0" for an empty text. One that was never enciphered comes back as it is.
std::string getDecryptString(std::string_view cipherText);

// Whole numbers, as their digits
std::string getEncryptString(int number);
std::string getDecryptString(int number);

}
