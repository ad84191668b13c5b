#include "game/foundation/FileSystemManager.h"

#include "engine/data/Cipher.h"
#include "engine/data/Files.h"
#include "engine/time/Workers.h"
#include "game/foundation/constants/Server.h"

namespace FileSystemManager {

static std::string Key() { return FromBase64(Constants::Encryption::key()); }
static std::string Start() { return FromBase64(Constants::Encryption::iv()); }

static std::string Enciphered(std::string_view text) { return Cipher::Encrypt(text, Key(), Start()); }

void EncryptStringToFile(const std::string& filepath, std::string_view text) { Files::WriteIfRoom(filepath, Enciphered(text)); }

bool TryEncryptStringToFile(const std::string& filepath, std::string_view text) {
    return Files::TryWrite(filepath, Enciphered(text));
}

std::string DecryptFile(const std::string& filepath) {
    std::string plain;
    bool isGood = false;
    const std::optional<std::string> content = Files::Read(filepath, [&](const std::string& bytes) {
        try {
            plain = Cipher::Decrypt(bytes, Key(), Start());
            return isGood = true;
        } catch (const CipherError&) {
            return false;
        }
    });
    if (content && !isGood) plain = Cipher::Decrypt(*content, Key(), Start());
    return plain;
}

Task<> EncryptStringToFileAsync(std::string filepath, std::string text) {
    return OnWorker([filepath, text = std::move(text)] { EncryptStringToFile(filepath, text); }, Workers::DoInOrder);
}

Task<bool> TryEncryptStringToFileAsync(std::string filepath, std::string text) {
    return OnWorker([filepath, text = std::move(text)] { return TryEncryptStringToFile(filepath, text); }, Workers::DoInOrder);
}

Task<std::string> DecryptFileAsync(std::string filepath) {
    return OnWorker([filepath] { return DecryptFile(filepath); }, Workers::DoInOrder);
}

}
