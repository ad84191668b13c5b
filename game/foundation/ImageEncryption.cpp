#include "game/foundation/ImageEncryption.h"

#include "engine/data/Cipher.h"
#include "game/foundation/Settings.h"

namespace ImageEncryption {

std::string Encrypt(std::string_view data) {
    return Cipher::Encrypt(data, FromBase64(Settings::Text("image_key")), FromBase64(Settings::Text("image_iv")),
                           Cipher::Padding::Zeros);
}

std::string Decrypt(std::string_view data) {
    return Cipher::Decrypt(data, FromBase64(Settings::Text("image_key")), FromBase64(Settings::Text("image_iv")),
                           Cipher::Padding::Zeros);
}

}
