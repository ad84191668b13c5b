#include "engine/data/Cipher.h"

#include <openssl/err.h>
#include <openssl/evp.h>

#include <algorithm>
#include <memory>

#include "engine/data/Names.h"

namespace {

constexpr size_t Block = 16;

const unsigned char* Bytes(std::string_view text) { return reinterpret_cast<const unsigned char*>(text.data()); }
unsigned char* Bytes(std::string& text) { return reinterpret_cast<unsigned char*>(text.data()); }

std::string Run(std::string_view input, std::string_view key, std::string_view start, bool encrypt, Cipher::Padding padding) {
    const EVP_CIPHER* kind = key.size() == 32 ? EVP_aes_256_cbc() : key.size() == 16 ? EVP_aes_128_cbc() : nullptr;
    if (!kind) throw CipherError("A key has 16 or 32 bytes");
    if (start.size() != Block) throw CipherError("An initialisation vector has 16 bytes");

    std::string filled(input);
    bool zeros = padding == Cipher::Padding::Zeros;
    if (zeros && encrypt) filled.resize((input.size() + Block - 1) / Block * Block);

    std::unique_ptr<EVP_CIPHER_CTX, decltype(&EVP_CIPHER_CTX_free)> context(EVP_CIPHER_CTX_new(), EVP_CIPHER_CTX_free);
    std::string output(filled.size() + Block, '\0');
    int length = 0;
    int rest = 0;
    bool done = EVP_CipherInit_ex(context.get(), kind, nullptr, Bytes(key), Bytes(start), encrypt) == 1 &&
                EVP_CIPHER_CTX_set_padding(context.get(), !zeros) == 1 &&
                EVP_CipherUpdate(context.get(), Bytes(output), &length, Bytes(filled), static_cast<int>(filled.size())) == 1 &&
                EVP_CipherFinal_ex(context.get(), Bytes(output) + length, &rest) == 1;
    ERR_clear_error();
    if (!done) throw CipherError(encrypt ? "The data can't be enciphered" : "The data is damaged or has another key");
    output.resize(static_cast<size_t>(length + rest));
    return output;
}

}

std::string Cipher::Encrypt(std::string_view plain, std::string_view key, std::string_view start, Padding padding) {
    return Run(plain, key, start, true, padding);
}

std::string Cipher::Decrypt(std::string_view secret, std::string_view key, std::string_view start, Padding padding) {
    return Run(secret, key, start, false, padding);
}

std::string Cipher::Sha256(std::string_view content) {
    std::string digest(32, '\0');
    if (EVP_Digest(content.data(), content.size(), Bytes(digest), nullptr, EVP_sha256(), nullptr) != 1)
        throw CipherError("The digest can't be computed");
    return digest;
}

std::string ToBase64(std::string_view bytes) {
    std::string text((bytes.size() + 2) / 3 * 4 + 1, '\0');
    int length = EVP_EncodeBlock(Bytes(text), Bytes(bytes), static_cast<int>(bytes.size()));
    text.resize(static_cast<size_t>(length));
    return text;
}

std::string FromBase64(std::string_view text) {
    while (!text.empty() && (text.back() == '\n' || text.back() == '\r' || text.back() == ' ')) text.remove_suffix(1);
    size_t padding = text.ends_with("==") ? 2 : text.ends_with("=") ? 1 : 0;
    std::string bytes(text.size() / 4 * 3, '\0');
    int length = text.size() % 4 ? -1 : EVP_DecodeBlock(Bytes(bytes), Bytes(text), static_cast<int>(text.size()));
    if (length < 0 || text.substr(0, text.size() - padding).find('=') != std::string_view::npos)
        throw CipherError("The text is no Base64");
    bytes.resize(static_cast<size_t>(length) - padding);
    return bytes;
}

std::string ToHex(std::string_view bytes) {
    std::string text;
    for (unsigned char byte : bytes) {
        text += "0123456789abcdef"[byte >> 4];
        text += "0123456789abcdef"[byte & 15];
    }
    return text;
}

std::string FromHex(std::string_view text) {
    if (text.size() % 2 || std::ranges::any_of(text, [](char letter) { return HexDigit(letter) < 0; }))
        throw CipherError("The text is no hexadecimal number");
    std::string bytes;
    for (size_t i = 0; i < text.size(); i += 2) bytes += static_cast<char>(HexDigit(text[i]) << 4 | HexDigit(text[i + 1]));
    return bytes;
}
