#include "game/localization/LocalizationManager.h"

#include <algorithm>
#include <string_view>

#include "engine/device/Device.h"
#include "game/foundation/Culture.h"

namespace {

// In the order of their ids
struct LocaleInfo {
    std::string_view Code;
    const char* Culture;
};
constexpr LocaleInfo LocaleInfos[] = {{"en", "en-US"}, {"fr", "fr-FR"}, {"pt", "pt-BR"}, {"de", "de-DE"},
                                      {"ja", "ja-JP"}, {"es", "es-ES"}, {"ru", "ru-RU"}, {"it", "it-IT"},
                                      {"nl", "nl-NL"}, {"tr", "tr-TR"}, {"pl", "pl-PL"}, {"ko", "ko-KR"}};

const LocaleInfo& Find(std::string_view code) {
    const auto found = std::ranges::find(LocaleInfos, code, &LocaleInfo::Code);
    return found == std::end(LocaleInfos) ? LocaleInfos[0] : *found;
}

}

Culture LocalizationManager::GetCultureInfo() const { return {Find(currentLanguageCode).Culture}; }

std::string LocalizationManager::GetLanguageCode(int languageId) {
    const bool isKnown = languageId >= 0 && languageId < static_cast<int>(std::size(LocaleInfos));
    return std::string(LocaleInfos[isKnown ? languageId : 0].Code);
}

std::string LocalizationManager::GetDeviceLanguageCode() {
    std::string code = Device::Facts().Language.substr(0, 2);
    for (char& letter : code) letter = static_cast<char>(std::tolower(static_cast<unsigned char>(letter)));
    return std::string(Find(code).Code);
}
