#pragma once

#include <string>
#include <string_view>

// The cipher of pictures that are kept on the device. Deciphered ones end in up to fifteen zeros, which a picture doesn't mind.
namespace ImageEncryption {

std::string Encrypt(std::string_view data);
std::string Decrypt(std::string_view data);

}
