/*
 * Makes a GUID from a key, the first 32 hex digits of its SHA-256, and checks that form.
 */
#include "engine/content/Assets.h"

#include "engine/data/Cipher.h"

static constexpr size_t GuidDigits = 32;

AssetReference AssetReference::To(std::string_view key) { return {ToHex(Cipher::Sha256(key)).substr(0, GuidDigits)}; }

bool AssetReference::RuntimeKeyIsValid() const {
    return AssetGUID.size() == GuidDigits && AssetGUID.find_first_not_of("0123456789abcdef") == std::string::npos;
}
