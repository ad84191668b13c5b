#include "game/foundation/Extends.h"
#include "engine/data/Cipher.h"
#include "engine/data/Preferences.h"
#include "game/analytics/AnalyticsSDK.h"
#include "game/foundation/Settings.h"
#include "game/foundation/StaticData.h"
#include "game/foundation/constants/AnalyticsEvents.h"

namespace Extends {

std::string Encrypt(std::string_view plainText) {
    if (plainText.empty()) throw std::invalid_argument("plainText is empty");
    return ToBase64(Cipher::Encrypt(plainText, Settings::Text("save_key"), FromBase64(Settings::Text("save_iv"))));
}

std::string Decipher(std::string_view cipherText) {
    if (cipherText.empty()) throw std::invalid_argument("cipherText is empty");
    return Cipher::Decrypt(FromBase64(cipherText), Settings::Text("save_key"), FromBase64(Settings::Text("save_iv")));
}

std::string Decrypt(std::string_view cipherText, std::string_view defaultValue) try {
    return Decipher(cipherText);
} catch (const std::exception& problem) {
    // The text itself stays here: it may be a player's record.
    AnalyticsSDK::LogActivityEvent(Constants::AnalyticsEvents::DEV_EXCEPTION_EVENT,
                                   AnalyticsSDK::GetProperties("Decrypt", "Exception", problem.what(), {},
                                                               std::to_string(DateTime::UtcNow().ToUnixMilliseconds())));
    return std::string(defaultValue);
}

bool IsGameData() { return Preferences::GetInt(StaticData::GameDataStore) == 1; }
void SetGameData() { Preferences::SetInt(StaticData::GameDataStore, 1); }

}
