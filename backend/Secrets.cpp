#include "backend/Secrets.h"

#include <openssl/rand.h>

#include <stdexcept>

#include "engine/data/Cipher.h"

namespace Backend {

std::string RandomText(int length, std::string_view letters) {
    std::string text(length, ' ');
    if (RAND_bytes(reinterpret_cast<unsigned char*>(text.data()), length) != 1) throw std::runtime_error("no random bytes");
    for (char& letter : text) letter = letters[static_cast<unsigned char>(letter) % letters.size()];
    return text;
}

std::string NewToken() { return RandomText(40, "0123456789abcdefghijklmnopqrstuvwxyzABCDEFGHIJKLMNOPQRSTUVWXYZ-_"); }

std::string Fingerprint(std::string_view token) { return ToHex(Cipher::Sha256(token)); }

}
