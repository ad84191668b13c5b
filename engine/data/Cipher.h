#pragma once

#include <stdexcept>
#include <string>
#include <string_view>

// Thrown for a wrong key, damaged data or text that isn't what it should be.
struct CipherError : std::runtime_error {
    using std::runtime_error::runtime_error;
};

// Bytes are held in strings throughout.
namespace Cipher {

// How the last block of 16 bytes is filled up. Zeros stay in the plain text when it is deciphered.
enum class Padding { Pkcs7, Zeros };

// AES in CBC mode; a key of 16 bytes makes AES-128, one of 32 bytes AES-256. `start` is the initialisation vector of 16 bytes.
std::string Encrypt(std::string_view plain, std::string_view key, std::string_view start, Padding padding = Padding::Pkcs7);
std::string Decrypt(std::string_view secret, std::string_view key, std::string_view start, Padding padding = Padding::Pkcs7);

// The digest in 32 bytes.
std::string Sha256(std::string_view content);

}

std::string ToBase64(std::string_view bytes);
std::string FromBase64(std::string_view text);
std::string ToHex(std::string_view bytes);
std::string FromHex(std::string_view text);
