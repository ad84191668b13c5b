#include "game/foundation/Extends.h"
#include "engine/data/Cipher.h"
#include "engine/data/Preferences.h"
#include "engine/draw/Bitmap.h"
#include "game/analytics/AnalyticsSDK.h"
#include "game/foundation/Settings.h"
#include "game/foundation/StaticData.h"
#include "game/foundation/constants/AnalyticsEvents.h"
#include "game/playerdata/EncryptionData.h"

namespace Extends {

std::string Encrypt(std::string_view plainText) { return EncryptionData::Encrypt(plainText); }
std::string Decipher(std::string_view cipherText) { return EncryptionData::Decrypt(cipherText); }

std::string Decrypt(std::string_view cipherText, std::string_view defaultValue) try {
    return Decipher(cipherText);
} catch (const std::exception& problem) {
    // The text itself stays here: it may be a player's record.
    AnalyticsSDK::LogActivityEvent(
        Constants::AnalyticsEvents::DEV_EXCEPTION_EVENT,
        {.kingdom = "Decrypt", .phylum = "Exception", .analyticsClass = problem.what(), .family = AnalyticsSDK::NowText()});
    return std::string(defaultValue);
}

std::string EncryptAssets(std::string_view data) {
    return Cipher::Encrypt(data, Settings::Text("save_key"), FromBase64(Settings::Text("save_iv")), Cipher::Padding::Zeros);
}

std::string DecryptAssets(std::string_view data) {
    return Cipher::Decrypt(data, Settings::Text("save_key"), FromBase64(Settings::Text("save_iv")), Cipher::Padding::Zeros);
}

Bitmap DecryptSprites(std::string_view data) {
    const std::string file = DecryptAssets(data);
    return Bitmap::Read(std::as_bytes(std::span(file)));
}

bool IsGameData() { return Preferences::GetInt(StaticData::GameDataStore) == 1; }
void SetGameData() { Preferences::SetInt(StaticData::GameDataStore, 1); }

}
